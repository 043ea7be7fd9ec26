/*
 * Runs the game on a desktop, with local classes for adverts, payments and the test network. The
 * adverts exist from the constructor on, so initAds() has only to answer; the payments are made in
 * initPayments().
 */
#include "platform/wrappers/tessel_local_platform_wrapper.h"

#include <malloc.h>
#include <sys/resource.h>

#include "core/data/log.h"
#include "guidance/tutorial/tutor_manager.h"
#include "platform/adverts/ad_providers.h"
#include "platform/phones/fb_sdk_social_wrapper.h"
#include "platform/phones/gp_social_wrapper.h"
#include "platform/wrappers/local_payments_api_wrapper.h"
#include "platform/wrappers/local_social_api_wrapper.h"
#include "platform/wrappers/none_social_api_wrapper.h"
#include "tessel/base/errors.h"
#include "tessel/engine.h"

namespace wrenholt {

TesselLocalPlatformWrapper::TesselLocalPlatformWrapper() {
    supportedSocialPlatforms_ = {SocialPlatform::LOCAL, SocialPlatform::NONE};
    // ads() and survey() dereference these pointers without a check, so neither may be left null.
    ads_ = std::make_unique<LocalAdsApiWrapper>();
    survey_ = std::make_unique<LocalAdsApiWrapper>();
}

void TesselLocalPlatformWrapper::init(const OnComplete& onComplete) {
    tessel::Device::instance().setRunsInBackground(true);
    if (onComplete) onComplete();
}

void TesselLocalPlatformWrapper::restartApplication() {
    tessel::Engine::instance().restart();
}

int64_t TesselLocalPlatformWrapper::getAwailableSpace() const {
    return tessel::Device::instance().freeSpace();
}

// Makes a new wrapper at each call. FB and GP can be built here although the constructor doesn't
// list them as supported; another network needs its own branch, or it ends in the exception.
std::shared_ptr<SocialApiWrapper> TesselLocalPlatformWrapper::getSocialApiWrapper(
    SocialPlatform network) const {
    if (network == SocialPlatform::LOCAL) return std::make_shared<LocalSocialApiWrapper>();
    if (network == SocialPlatform::NONE) return std::make_shared<NoneSocialApiWrapper>();
    if (network == SocialPlatform::FB) return std::make_shared<FBSDKSocialWrapper>();
    if (network == SocialPlatform::GP) return std::make_shared<GPSocialWrapper>();
    throw tessel::ApplicationError(fmt::format("Unknown social platform: {0}", tessel::enumText(network)));
}

void TesselLocalPlatformWrapper::initPayments(const OnComplete& onComplete, const OnError& onError) {
    // Set before init(), so that the callbacks already find payments(). A second call destroys the
    // former object, and pointers taken from payments() earlier are then invalid.
    payments_ = std::make_unique<LocalPaymentsApiWrapper>();
    payments_->init(*this, onComplete, onError);
}

void TesselLocalPlatformWrapper::initAds(const OnComplete& onComplete, const OnError&) {
    if (onComplete) onComplete();
}

tessel::Vec2 TesselLocalPlatformWrapper::getIUScale(int screenWidth, int screenHeight) const {
    const tessel::Vec2 least(1920, 1080);
    // Width and height are clamped each on its own, between 1920x1080 and 2304x1296. A screen of
    // 1280x720 gives 1920x1080, one of 2560x1440 gives 2304x1296, and 3440x1080 gives 2304x1080,
    // so the proportions may change.
    return glm::clamp(tessel::Vec2(screenWidth, screenHeight), least, least * 1.2f);
}

// Nobody shall leave a tutorial by accident.
void TesselLocalPlatformWrapper::handleBackButtonClick() {
    constexpr size_t mega = 1 << 20;
    const auto memory = mallinfo2();
    rusage used{};
    getrusage(RUSAGE_SELF, &used);
    // The figures are logged at each press, during a tutorial too. mallinfo2() counts in bytes,
    // but ru_maxrss is in kilobytes on Linux, hence the other divisor. Whole-number division
    // rounds all three down.
    Log::i(fmt::format("Memory usage: heap={0}mb, reserved={1}mb, max={2}", memory.uordblks / mega,
                       (memory.arena + memory.hblkhd) / mega, used.ru_maxrss / 1024),
           LogTag::PLATFORM);
    if (!TutorManager::instance().tutorIsActive()) PlatformApiWrapper::handleBackButtonClick();
}

void TesselLocalPlatformWrapper::openSupportCenterFromWindow(const std::string&,
                                                             const OnComplete& onComplete) {
    // The window's name is dropped, so the support center isn't told where the player came from.
    openSupportCenter(onComplete);
}

}  // namespace wrenholt
