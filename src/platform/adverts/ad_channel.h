// One kind of advert: whether its provider has one, and the one that is being shown. Whatever the provider
// does, a query ends once and so does a show: one that it keeps silent about has failed after a while, and
// what it says about a show that is over is ignored.
#pragma once

#include "core/time/game_frame_timer.h"
#include "platform/adverts/ad_providers.h"
#include "tessel/base/event.h"

namespace wrenholt {

class AdChannel : public tessel::Trackable {
public:
    enum class Kind { video, interstitial, survey };

    static constexpr float QUERY_LIMIT_SECONDS = 15;
    static constexpr float VIDEO_LIMIT_SECONDS = 180;
    static constexpr float SURVEY_LIMIT_SECONDS = 1800;

    explicit AdChannel(Kind kind);

    Kind kind() const { return kind_; }
    bool isSupported() const;
    bool hasFilms() const { return provider().hasFilms(); }
    bool isReady() const { return isReady_; }
    bool isQuerying() const { return !!onAnswer_; }
    bool isShowing() const { return !!onEnd_; }
    bool canShow() const { return isReady() && !isQuerying() && !isShowing(); }

    // Both are ignored while the one before goes on.
    void query(std::function<void()> onAnswer);
    void show(std::function<void(bool success)> onEnd);

    // The provider has one after all, or no longer, though nobody was asking.
    tessel::Event<> onLateAnswer;

private:
    IAdProvider& provider() const;
    void hear(int query, bool isReady);
    void endQuery(bool isReady);
    void endShow(bool success);

    Kind kind_;
    bool isReady_ = false;
    std::function<void()> onAnswer_;
    std::function<void(bool)> onEnd_;
    int queries_ = 0, shows_ = 0;
    GameFrameTimer queryLimit_{QUERY_LIMIT_SECONDS, 1};
    GameFrameTimer showLimit_{kind_ == Kind::survey ? SURVEY_LIMIT_SECONDS : VIDEO_LIMIT_SECONDS, 1};
};

}  // namespace wrenholt
