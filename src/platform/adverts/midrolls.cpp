// The interstitials that come by the clock, where "midroll" of the section "ads_settings" wants them.
#include "core/config/dynamic_config.h"
#include "core/data/number_helper.h"
#include "core/startup/game_context.h"
#include "core/startup/game_event_manager.h"
#include "core/startup/shortcuts.h"
#include "guidance/dialogs/characters_helper.h"
#include "guidance/tutorial/tutor_manager.h"
#include "platform/adverts/rewarded_video_manager.h"
#include "platform/analytics/analytics.h"
#include "platform/login/api_manager.h"
#include "platform/login/social_networks_helper.h"
#include "platform/users/game_user.h"
#include "platform/wrappers/platform_api_wrapper.h"
#include "ui/windows/window_provider.h"
#include "ui/windows/windows_manager.h"

namespace wrenholt {

// Read anew at each call, so a change of the config counts from the next tick on. The key within
// the section is chosen by SocialNetworksHelper, not fixed here.
tessel::Json RewardedVideoManager::midrollSettings() const {
    const tessel::Json settings = GameContext::dynamicConfig->adsSettings();
    return settings[SocialNetworksHelper::getKeyForPaymentPlatform(settings, "midroll")];
}

bool RewardedVideoManager::isMidrollEnabled() const {
    const tessel::Json settings = midrollSettings();
    return settings["enabled"].asBool() &&
           SocialNetworksHelper::isAvailableOnNetworks(settings["available_on_networks"]) &&
           !isHaveAdvertisingSubscriptionFor(MIDROLL_ADS_TRIGGER);
}

// Says whether this is a fit moment, but not whether midrolls are switched on: that is for
// isMidrollEnabled, and callers ask both. The level is a minimum, so with 10 in the settings a
// player of level 10 gets them and one of level 9 doesn't.
bool RewardedVideoManager::canShowMidrollAds() const {
    const tessel::Json settings = midrollSettings();
    return !interstitial_.isShowing() && !video_.isShowing() &&
           TutorManager::instance().isCompletedBaseTutor() && settings.exists() &&
           player().level >= settings["level"].asInt() &&
           !isHaveAdvertisingSubscriptionFor(MIDROLL_ADS_TRIGGER);
}

void RewardedVideoManager::startMidrolls() {
    if (!WindowsManager::exists() || !isMidrollEnabled()) return resetMidrollTicker();
    // The flag is set only once canShowMidrollAds() has said yes, since && stops before the
    // exchange otherwise. A player still in the tutorial thus keeps his first midroll for a later
    // call. On the mobile platforms tested below the flag is used up without a show, and the clock
    // alone brings midrolls.
    if (canShowMidrollAds() && !std::exchange(isMidrollFirstStarted_, true)) {
        const PlatformApiWrapper& platform = *GameContext::apiManager->platform;
        if (!platform.isMobileBuild() && !platform.isMobileWebglDevice() &&
            !platform.isMobileWebglIOSDevice())
            requestViewMidroll();
    }
    createNewMidrollTick();
}

void RewardedVideoManager::createNewMidrollTick() {
    if (!midrollSettings().exists()) return;
    // A cooldown of zero or less sets no new tick and leaves the ticker as it was.
    const int64_t cooldown = NumberHelper::stageLengthToTime(midrollSettings()["cooldown_time"].asText());
    if (cooldown > 0) tickerMidroll_.createTickFromNow(cooldown);
}

// The player isn't warned of one that isn't there.
void RewardedVideoManager::onMidrollTick() {
    if (!isMidrollEnabled()) return resetMidrollTicker();
    // If the moment is wrong or nothing is loaded, this turn is skipped and the next comes after a
    // whole cooldown, not sooner.
    if (canShowMidrollAds() && interstitial_.isReady()) viewMidrollAd();
    createNewMidrollTick();
}

// Shows the warning only. The advert itself is asked for by closeCallback, when that window
// closes.
void RewardedVideoManager::viewMidrollAd() {
    if (!isMidrollEnabled()) return;
    WindowProvider::showWindow(
        Windows::MidrollWindow,
        {{"text", localized("advertisingWarningTimeText")},
         {"character", CharactersHelper::TASK_SUPPLIER_ID},
         {"timeToClose", midrollSettings()["warning_show_time"].asText()},
         {"closeCallback", Action(whileAlive(this, [this] { requestViewMidroll(); }))}});
}

void RewardedVideoManager::requestViewMidroll() {
    // Makes a callback that tracks one step and raises its event. The event is held by reference,
    // which works because it belongs to the event manager and not to this call.
    const auto tell = [this](const char* what, tessel::Event<>& event) {
        return whileAlive(this, [what, &event] {
            Analytics::trackEvent(what, "ad_midroll");
            event.raise();
        });
    };
    GameEventManager& events = *GameContext::eventManager;
    Analytics::trackEvent("triger_midroll", "ad_midroll");
    // A failure raises onMidrollClosed too, so that whatever waits for the end goes on. Listeners
    // may hear it without an onMidrollStarted before, as when the provider refuses at once.
    GameContext::apiManager->platform->ads().interstitial->showMidroll(
        tell("ad_started", events.onMidrollStarted), tell("ad_success", events.onMidrollClosed),
        tell("ad_failed", events.onMidrollClosed));
}

}  // namespace wrenholt
