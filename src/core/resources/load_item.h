// One resource by its address: whether it is there, what it became, and who waits for it. The ResourceManager
// makes one for each address and gives it to whoever asks, to hear of more than the success:
//
//     LoadItem& item = GameContext::resourceManager->loadText(url, this, &Terms::show);
//     item.onError.add(this, &Terms::showNothing);
//     item.onProgress.add(this, &Terms::showProgress);
//
// Handlers are for the load that they were added to: each is forgotten once it was called.
#pragma once

#include <optional>

#include "core/resources/load_request.h"
#include "core/resources/resource_data.h"
#include "core/time/game_frame_timer.h"
#include "tessel/base/event.h"

namespace wrenholt {

struct LoadProgress;

class LoadItem : public tessel::Trackable {
public:
    enum class State { LOADING, LOADED, ERROR, EXPIRED };

    // `lifeTimeExpired` is how long it is kept while nobody uses it, in seconds; 0 keeps it for good.
    LoadItem(LoadRequest request, float lifeTimeExpired, bool needSelfClearOnComplete);

    tessel::Event<const ResourceData&> onComplete;
    tessel::Event<const std::string&> onError;  // with the reason
    tessel::Event<const LoadProgress&> onProgress;
    // After all of them, however it ended.
    tessel::Event<LoadItem&> onEnd;

    const LoadRequest& request() const { return request_; }
    const std::string& url() const { return request_.url; }
    State state() const { return state_; }
    bool isLoading() const { return state_ == State::LOADING; }
    bool isLoaded() const { return state_ == State::LOADED; }
    bool isError() const { return state_ == State::ERROR; }
    bool isCompleted() const { return isLoaded() || isError(); }
    bool isExpired() const { return state_ == State::EXPIRED; }
    // It failed only because nobody answered.
    bool serverIsAway() const { return isError() && serverIsAway_; }

    template <class T>
    T& data() const {
        return *data_.get<T>();
    }

    // For whoever loads it
    void setExpired() { state_ = State::EXPIRED; }
    void setData(ResourceData data);
    void setError(std::string message, bool serverIsAway = false);

    // Tells those who wait.
    void dispatch();

    // It is released when its time is over, unless somebody asks for it before.
    void startAsyncReleaseIfNeeded();
    void stopAsyncRelease();
    // Lets go of the object; whoever holds it keeps it. The next request loads it anew.
    void forceRelease();

private:
    friend class ResourceManager;

    LoadRequest request_;
    float lifeTimeExpired_;
    bool needSelfClearOnComplete_;
    State state_ = State::LOADING;
    ResourceData data_;
    std::string msgError_;
    bool serverIsAway_ = false;
    std::optional<GameFrameTimer> lifeTimeExpiredTimer_;
    bool inPendingItems_ = false;
};

}  // namespace wrenholt

template <>
inline constexpr auto tessel::enumNames<wrenholt::LoadItem::State> =
    std::to_array<tessel::EnumName<wrenholt::LoadItem::State>>({
        {wrenholt::LoadItem::State::LOADING, "LOADING"},
        {wrenholt::LoadItem::State::LOADED, "LOADED"},
        {wrenholt::LoadItem::State::ERROR, "ERROR"},
        {wrenholt::LoadItem::State::EXPIRED, "EXPIRED"},
    });
