/*
 * Holds the state and the result of one load and passes them on to those who wait. setData() and
 * setError() only record how it ended; nobody hears of it until dispatch(). After that the timer
 * may release the data, which leaves the item expired.
 */
#include "core/resources/load_item.h"

namespace wrenholt {

LoadItem::LoadItem(LoadRequest request, float lifeTimeExpired, bool needSelfClearOnComplete)
    : request_(std::move(request)),
      lifeTimeExpired_(lifeTimeExpired),
      needSelfClearOnComplete_(needSelfClearOnComplete) {}

void LoadItem::setData(ResourceData data) {
    data_ = std::move(data);
    state_ = State::LOADED;
}

void LoadItem::setError(std::string message, bool serverIsAway) {
    serverIsAway_ = serverIsAway;
    msgError_ = std::move(message);
    state_ = State::ERROR;
}

void LoadItem::dispatch() {
    // Who asks again from a handler waits for the next time.
    auto complete = std::exchange(onComplete, {});
    auto error = std::exchange(onError, {});
    auto end = std::exchange(onEnd, {});
    onProgress.clear();

    constexpr std::string_view what = "A loaded resource was not handled";
    if (isLoaded())
        complete.tell(what, ResourceData(data_));  // a copy, for a handler may release it
    else
        error.tell(what, msgError_);
    end.tell(what, *this);
    // Comes after the handlers, so the time starts to run only once they are done. It does nothing
    // if the load failed or a handler has released the data.
    if (needSelfClearOnComplete_) startAsyncReleaseIfNeeded();
}

void LoadItem::startAsyncReleaseIfNeeded() {
    if (!isLoaded() || lifeTimeExpired_ <= 0) return;
    if (!lifeTimeExpiredTimer_) {
        lifeTimeExpiredTimer_.emplace(lifeTimeExpired_, 1);
        lifeTimeExpiredTimer_->onTick.add(this, [this](GameFrameTimer&) { forceRelease(); });
    }
    // Starts the full time again, even if part of it had already passed.
    lifeTimeExpiredTimer_->reset();
    lifeTimeExpiredTimer_->start();
}

void LoadItem::stopAsyncRelease() {
    if (lifeTimeExpiredTimer_) lifeTimeExpiredTimer_->reset();
}

void LoadItem::forceRelease() {
    if (!isLoaded()) return;
    // Taking the data away now would leave them with nothing, so the release is put off by another
    // full lifetime.
    if (!onComplete.empty() || !onEnd.empty()) return startAsyncReleaseIfNeeded();  // somebody waits for it
    stopAsyncRelease();
    data_ = {};
    state_ = State::EXPIRED;
}

}  // namespace wrenholt
