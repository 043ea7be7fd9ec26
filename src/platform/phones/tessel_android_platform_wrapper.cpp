/*
 * Adapts the shared phone code to the Android store that the build is made for. One table ties the
 * store's setting to its platform code, payments and page, and the methods look their row up there
 * instead of comparing names themselves. Startup also arranges for the push token to reach the
 * auth server once the user's data is loaded. Restarting and measuring space catch the system's
 * errors, so that these don't stop the game.
 */
#include "platform/phones/tessel_android_platform_wrapper.h"

#include "core/config/dynamic_config.h"
#include "core/config/static_config.h"
#include "core/data/log.h"
#include "core/data/log_keeper.h"
#include "core/startup/game_context.h"
#include "core/startup/game_event_manager.h"
#include "core/startup/shortcuts.h"
#include "guidance/tutorial/tutor_manager.h"
#include "platform/adverts/mobile/mobile_ads_api_wrappers.h"
#include "platform/login/server_auth.h"
#include "platform/phones/firebase_wrapper.h"
#include "platform/phones/gp_social_wrapper.h"
#include "platform/services/phone_system.h"
#include "platform/stores/tessel_cafebazaar_payments_api_wrapper.h"
#include "platform/stores/tessel_huawei_payments_api_wrapper.h"
#include "platform/stores/tessel_iap_payments_api_wrapper.h"
#include "platform/stores/tessel_mobage_payments_api_wrapper.h"
#include "social/chat/chat_manager.h"
#include "tessel/data/format.h"
#include "tessel/platform/device.h"

namespace wrenholt {
namespace {

// One row of the store table. An empty page means that the store's page can't be opened from the
// game, and supportsFeedback is then false.
struct AndroidStore {
    std::string_view mobilePaymentSystem;
    GamePlatform gamePlatform;
    // A plain function pointer, so the table can be constexpr and a payments object is made only
    // for the store in use.
    std::unique_ptr<PaymentsApiWrapper> (*makePayments)();
    std::string_view page = {};  // of the game there, up to its id
};

// Gives each payments class a function of the same signature, which the table can point to.
template <class Store>
std::unique_ptr<PaymentsApiWrapper> newStore() {
    return std::make_unique<Store>();
}

// The first column must equal the setting mobilePaymentSystem exactly. A new store needs a row
// here, and its page can be left out.
constexpr AndroidStore ANDROID_STORES[] = {
    {"google_play", GamePlatform::_AN_, newStore<TesselGooglePlayPaymentsApiWrapper>, "market://details?id="},
    {"galaxy_store", GamePlatform::_GS_, newStore<TesselGalaxyStorePaymentsApiWrapper>},
    {"huawei", GamePlatform::_HW_, newStore<TesselHuaweiPaymentsApiWrapper>},
    {"mobage", GamePlatform::_MB_, newStore<TesselMobagePaymentsApiWrapper>},
    {"amazon", GamePlatform::_AZ_, newStore<TesselAmazonPaymentsApiWrapper>},
    {"cafebazaar", GamePlatform::_CB_, newStore<TesselCafebazaarPaymentsApiWrapper>, "bazaar://details?id="},
};

const AndroidStore* storeOfBuild() {
    for (const AndroidStore& store : ANDROID_STORES)
        if (store.mobilePaymentSystem == StaticConfig::instance().mobilePaymentSystem) return &store;
    // No row fits the setting. Callers have to check for null: gamePlatform throws, whereas
    // marketPage returns an empty text.
    return nullptr;
}

}  // namespace

// The token waits for the player's state: before his first login the auth server doesn't know him.
void TesselAndroidPlatformWrapper::init(const OnComplete& onComplete) {
    tessel::Device::instance().setScreenMaySleep(false);
    // Added before the base class's init, which calls onComplete: loading could begin there, and
    // the event might be missed. A token that is known by then is registered at once, and later
    // ones as they come, for as long as nobody else takes over the listener.
    GameContext::eventManager->onGetUserDataLoadUpdate.addOnce(this, [this] {
        FirebaseWrapper::instance().getMessagingToken(
            whileAlive(this, [this](const std::string& token) { registerMessagingToken(token); }));
    });
    PhonePlatformWrapper::init(onComplete);
}

void TesselAndroidPlatformWrapper::registerMessagingToken(const std::string& token) const {
    // The token travels as JSON text beside the player's present credentials. A failure is only
    // logged, and nothing here repeats the request before another token arrives.
    ServerAuth::instance().updateCredentials(
        social()->credentials(), tessel::Json::object({{"firebase_messaging_token", token}}).write(),
        [] { Log::i("Firebase messaging token was updated", LogTag::PLATFORM); },
        [](const std::string& message) {
            Log::e("Firebase messaging token was not updated: $" + message, LogTag::PLATFORM);
        });
}

GamePlatform TesselAndroidPlatformWrapper::gamePlatform() const {
    if (!storeOfBuild()) throw tessel::ApplicationError("Dont support Android game Platform");
    return storeOfBuild()->gamePlatform;
}

// Adds the two networks that only Android has. The base class handles NONE and FB and throws for
// others, so these must be picked out first.
std::shared_ptr<SocialApiWrapper> TesselAndroidPlatformWrapper::getSocialApiWrapper(
    SocialPlatform network) const {
    if (network == SocialPlatform::MB) return std::make_shared<MBSDKSocialWrapper>();
    if (network == SocialPlatform::GP) return std::make_shared<GPSocialWrapper>();
    return PhonePlatformWrapper::getSocialApiWrapper(network);
}

void TesselAndroidPlatformWrapper::initPayments(const OnComplete& onComplete, const OnError& onError) {
    if (!storeOfBuild()) return;
    // Stored before init, so the object stays alive while its initialization is still under way.
    payments_ = storeOfBuild()->makePayments();
    payments_->init(*this, onComplete, onError);
}

void TesselAndroidPlatformWrapper::makeAdWrappers() {
    // The _CB_ store gets a different advert network and no survey wrapper. The others take the
    // shared pair.
    if (gamePlatform() != GamePlatform::_CB_) return PhonePlatformWrapper::makeAdWrappers();
    ads_ = std::make_unique<TesselTapsellApiWrapper>(gamePlatform());
}

std::string TesselAndroidPlatformWrapper::marketPage() const {
    const AndroidStore* store = storeOfBuild();
    if (!store || store->page.empty()) return {};
    // The table's page ends just before the id, so the package id is simply appended.
    return std::string(store->page) + tessel::Device::instance().packageId();
}

void TesselAndroidPlatformWrapper::restartApplication() {
    // The chat connection is closed before the restart. Asking exists() first avoids touching a
    // chat that was never started.
    if (ChatManager::exists()) ChatManager::instance().closeSocket();
    try {
        PhoneSystem::instance().restartApp();
    } catch (const tessel::ApplicationError& error) {
        Log::e(fmt::format("Android restart application error.\n{}", error.what()), LogTag::SYSTEM);
    }
}

int64_t TesselAndroidPlatformWrapper::getAwailableSpace() const {
    try {
        return PhoneSystem::instance().availableMemory();
    } catch (const tessel::ApplicationError& error) {
        Log::e(fmt::format("Android get awailable space error.\n{}", error.what()), LogTag::SYSTEM);
        // If the system can't tell, the general answer of the base class is used, so the caller
        // still gets a number.
        return PlatformApiWrapper::getAwailableSpace();
    }
}

void TesselAndroidPlatformWrapper::redirectToUrl(const std::string& url) {
    // This one text is a command, not an address: it opens the community page of the current
    // social network. It goes to social() directly, because this class's own openCommunityPage
    // works only for the _MB_ store.
    if (url != "open_via_social_api") return PhonePlatformWrapper::redirectToUrl(url);
    if (social()) social()->openCommunityPage();
}

bool TesselAndroidPlatformWrapper::createCommunityButtonOnLoaderScreen() const {
    return storeOfBuild() && storeOfBuild()->gamePlatform == GamePlatform::_MB_;
}

void TesselAndroidPlatformWrapper::openCommunityPage() {
    // Uses the same condition as the button on the loader screen, so that the two agree about
    // where a community page is offered.
    if (createCommunityButtonOnLoaderScreen() && social()) social()->openCommunityPage();
}

void TesselAndroidPlatformWrapper::handleBackButtonClick() {
    // The button is ignored while the tutorial is active, and also as long as there is no
    // TutorManager to ask.
    if (TutorManager::exists() && !TutorManager::instance().tutorIsActive())
        PlatformApiWrapper::handleBackButtonClick();
}

void TesselAndroidPlatformWrapper::openSupportCenterFromWindow(const std::string& windowName,
                                                               const OnComplete& onComplete) {
    const std::string email = GameContext::dynamicConfig->supportEmail();
    // The address from the dynamic configuration wins, and the built-in one serves when that is
    // empty.
    sendEmail({.receiver = email.empty() ? StaticConfig::instance().SUPPORT_MAIL : email,
               .subject = localized("support_email_subject"),
               .body = tessel::formatText(localized("support_email_template_from_wnd"),
                                          localized("uiGameName"), readableUserData(), windowName),
               .attachmentName = "log.txt",
               .attachmentContent = GameContext::logKeeper->getFilteredLog()});
    // Runs as soon as sendEmail returns, so it doesn't tell whether the player really sent the
    // mail.
    if (onComplete) onComplete();
}

}  // namespace wrenholt
