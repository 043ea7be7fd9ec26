/*
 * Does the platform work that Android and iOS share: display and notification setup, social
 * networks, adverts and the way to the store page. The subclasses supply the platform's identity
 * and the store page, and may replace the choice of social and advert wrappers. Startup runs
 * through init, whereas adverts are made later, on the first initAds.
 */
#include "platform/phones/phone_platform_wrapper.h"

#include "core/config/static_config.h"
#include "core/data/log.h"
#include "platform/adverts/mobile/mobile_ads_api_wrappers.h"
#include "platform/phones/fb_sdk_social_wrapper.h"
#include "platform/services/phone_system.h"
#include "platform/wrappers/none_social_api_wrapper.h"

namespace wrenholt {

void PhonePlatformWrapper::init(const OnComplete& onComplete) {
    constexpr int framesPerSecond = 60, qualityLevel = 6;
    const StaticConfig& config = StaticConfig::instance();
    PhoneSystem::instance().setUpDisplay(framesPerSecond, qualityLevel);
    PhoneSystem::instance().createNotificationChannel(
        tessel::Json::object({{"id", config.packageName},
                              {"name", "Notifications"},
                              {"description", "Corvanel: Wrenholt notifications"},
                              {"badge", true},
                              {"lights", true},
                              {"vibration", true},
                              {"priority", "high"},
                              {"lock_screen", "public"}}));
    initAvailableSocialNetwork(config.availableSocialNetwork);
    // Called directly at the end of the setup, so the caller may be running again before init
    // returns.
    if (onComplete) onComplete();
}

bool PhonePlatformWrapper::isOnlyNoneSocialPlatform() const {
    // An empty list counts as having no real network as well, since all_of is true for it.
    return std::ranges::all_of(supportedSocialPlatforms_,
                               [](SocialPlatform network) { return network == SocialPlatform::NONE; });
}

// Knows only the networks common to both systems. A subclass with more of them handles its own
// first and leaves the rest to this, where an unknown one throws.
std::shared_ptr<SocialApiWrapper> PhonePlatformWrapper::getSocialApiWrapper(SocialPlatform network) const {
    if (network == SocialPlatform::NONE) return std::make_shared<NoneSocialApiWrapper>();
    if (network == SocialPlatform::FB) return std::make_shared<FBSDKSocialWrapper>();
    throw tessel::ApplicationError(fmt::format("Unknown social platform: {0}", tessel::enumText(network)));
}

void PhonePlatformWrapper::initAds(const OnComplete& onComplete, const OnError&) {
    // The wrappers are made once, however often this is called, but each call completes.
    // makeAdWrappers is virtual, so a subclass can choose other networks.
    if (!std::exchange(hasAdWrappers_, true)) makeAdWrappers();
    if (onComplete) onComplete();
}

void PhonePlatformWrapper::makeAdWrappers() {
    ads_ = std::make_unique<TesselIronSourceApiWrapper>(gamePlatform());
    survey_ = std::make_unique<TesselPollfishApiWrapper>(gamePlatform());
}

void PhonePlatformWrapper::redirectToUrl(const std::string& url) {
    if (!url.empty()) PhoneSystem::instance().openUrl(url);
}

void PhonePlatformWrapper::openMarketPage() const {
    const std::string page = marketPage();
    // A store without a page makes this do nothing, so update and feedback requests can come here
    // unchecked.
    if (page.empty()) return;
    Log::i("redirecting player to " + page, LogTag::PLATFORM);
    PhoneSystem::instance().openUrl(page);
}

void PhonePlatformWrapper::connectToGameCenter(const OnComplete&, const OnError& onFail) {
    if (onFail) onFail("not implemented");
}

}  // namespace wrenholt
