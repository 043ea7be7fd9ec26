/*
 * Asks one provider of adverts or surveys whether something is ready, and shows it. Each query and
 * each showing has a time limit and a number: the limit ends it as a failure if the provider stays
 * silent, and the number tells an answer to an older round from a current one. The callback is
 * taken out of its field before it is called, so that it can start the next round.
 */
#include "platform/adverts/ad_channel.h"

#include "core/data/log.h"
#include "core/startup/game_context.h"
#include "platform/login/api_manager.h"
#include "platform/wrappers/platform_api_wrapper.h"

namespace wrenholt {

AdChannel::AdChannel(Kind kind) : kind_(kind) {
    queryLimit_.onTick.add(this, [this] { endQuery(false); });
    showLimit_.onTick.add(this, [this] { endShow(false); });
}

IAdProvider& AdChannel::provider() const {
    const PlatformApiWrapper& platform = *GameContext::apiManager->platform;
    if (kind_ == Kind::video) return *platform.ads().video;
    if (kind_ == Kind::interstitial) return *platform.ads().interstitial;
    return *platform.survey().surveys;
}

// provider() follows both pointers without a check, so they are tested first.
bool AdChannel::isSupported() const {
    return GameContext::apiManager && GameContext::apiManager->platform && provider().isSupported();
}

// While a query runs, another is dropped along with its callback.
void AdChannel::query(std::function<void()> onAnswer) {
    if (isQuerying()) return;
    constexpr std::string_view names[] = {"reward video ads", "interstitial video ads", "survey"};
    Log::d(fmt::format("checking for {} availability", names[static_cast<int>(kind_)]));
    onAnswer_ = std::move(onAnswer);
    queryLimit_.start();
    // The callback and the limit are in place before the provider is asked, so an answer given
    // within this very call is handled as well.
    provider().queryIsReady(
        whileAlive(this, [this, query = ++queries_](bool isReady) { hear(query, isReady); }));
}

// An answer that comes late, or a second time, is still news. Only the "no" to an older query is none: it
// says that a newer one has taken its place.
void AdChannel::hear(int query, bool isReady) {
    const bool isNewest = query == queries_;
    if (isNewest && isQuerying()) return endQuery(isReady);
    if (!isNewest && !isReady) return;
    // Once the limit has ended a query with a no, a late yes to it changes isReady_ and raises the
    // event; a late no changes nothing.
    if (std::exchange(isReady_, isReady) != isReady) onLateAnswer.raise();
}

void AdChannel::endQuery(bool isReady) {
    isReady_ = isReady;
    queryLimit_.reset();
    if (const auto onAnswer = std::exchange(onAnswer_, nullptr)) onAnswer();
}

void AdChannel::show(std::function<void(bool)> onEnd) {
    if (isShowing()) return;
    onEnd_ = std::move(onEnd);
    showLimit_.start();
    const std::function<void(bool)> end = whileAlive(this, [this, number = ++shows_](bool success) {
        if (number == shows_ && isShowing()) endShow(success);
    });
    provider().show([end] { end(true); }, [end](const std::string&) { end(false); });
}

void AdChannel::endShow(bool success) {
    Log::i(success ? "Ad view success" : "Ad view failed");
    // What was ready counts as used up even after a failure, so a new query has to find the next.
    isReady_ = false;
    showLimit_.reset();
    std::exchange(onEnd_, nullptr)(success);
}

}  // namespace wrenholt
