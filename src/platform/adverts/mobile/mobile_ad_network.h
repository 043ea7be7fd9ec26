// One kind of advert at one network of the phones. This is its stand-in, which shows nothing: an advert is
// over as soon as it has begun. Until it is started with a key it has none.
#pragma once

#include "platform/services/service_stand_in.h"
#include "tessel/base/event.h"

namespace wrenholt {

class MobileAdNetwork : public ServiceStandIn {
public:
    enum class Notice {
        available,
        unavailable,
        completed,  // the view has earned its reward. It may come just after `closed`
        closed,
        showFailed,  // of a survey: the player isn't eligible
        rejected,    // only of a survey
    };

    explicit MobileAdNetwork(std::string name) : ServiceStandIn(std::move(name)) {}

    void start(const tessel::Json& account);
    void setPaused(bool paused) const { call("pause", paused); }
    bool isAvailable() const { return isLoaded_; }
    void load(const std::string& zone = {});
    void show();

    tessel::Event<Notice> onNotice;

private:
    bool isStarted_ = false, isLoaded_ = false;
};

}  // namespace wrenholt
