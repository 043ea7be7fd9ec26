/*
 * Chooses and starts the social network of a platform and supplies defaults for what a platform
 * doesn't do itself, some of which only log a warning. The list of supported networks has to be
 * filled before initSocial, which picks the stored or the default one from it. The wrapper that
 * starts becomes the current one, and if it fails the fallback network is tried. Support mails,
 * the splash and the back button are handled here too, through the window manager and the hooks
 * that platforms override.
 */
#include "platform/wrappers/platform_api_wrapper.h"

#include <array>

#include "core/config/dynamic_config.h"
#include "core/config/static_config.h"
#include "core/data/log.h"
#include "core/data/log_keeper.h"
#include "core/localization/localization_manager.h"
#include "core/startup/game.h"
#include "core/startup/game_context.h"
#include "core/startup/game_event_manager.h"
#include "core/startup/resolution_provider.h"
#include "core/startup/shortcuts.h"
#include "core/storage/local_storage_provider.h"
#include "display/world/world_3d.h"
#include "platform/adverts/ad_providers.h"
#include "platform/login/api_manager.h"
#include "platform/users/user_manager.h"
#include "platform/wrappers/payments_api_wrapper.h"
#include "platform/wrappers/social_api_wrapper.h"
#include "tessel/base/errors.h"
#include "tessel/data/digests.h"
#include "tessel/data/format.h"
#include "tessel/data/unicode.h"
#include "tessel/platform/device.h"
#include "tessel/platform/screen.h"
#include "ui/windows/message_box_util.h"
#include "ui/windows/ui_context.h"
#include "ui/windows/window_provider.h"
#include "ui/windows/windows_manager.h"

namespace wrenholt {

using tessel::enumText;

// Both start with a wrapper that stands for no adverts, so neither pointer is null before a
// platform sets its own.
PlatformApiWrapper::PlatformApiWrapper()
    : ads_(std::make_unique<NullAdsApiWrapper>()), survey_(std::make_unique<NullAdsApiWrapper>()) {}

// Defined here because a unique_ptr needs the complete type of what it deletes.
PlatformApiWrapper::~PlatformApiWrapper() = default;

// Links come from servers and tables, so only those to the web are followed.
void PlatformApiWrapper::redirectToUrl(const std::string& url) {
    if (!tessel::equalIgnoringCase(url.substr(0, 4), "http"))
        return Log::w("This link is not opened: " + url, LogTag::PLATFORM);
    if (!tessel::Device::instance().openAddress(url))
        MessageBoxUtil::showMessage(tessel::formatText(localized("openAddressYourself"), url));
}

// The largest number means that no limit is known, so a comparison with it finds room enough.
int64_t PlatformApiWrapper::getAwailableSpace() const {
    return std::numeric_limits<int64_t>::max();
}

void PlatformApiWrapper::handleUpdate() {
    Log::w("handleUpdate is not implemented for " + name(), LogTag::PLATFORM);
}

// The build's key stands in front, so a change of that key gives the same device another id.
std::string PlatformApiWrapper::deviceID() const {
    if (!tessel::Device::running()) return {};
    return StaticConfig::instance().additionalDeviceKey + tessel::Device::instance().id();
}

// Made once from a digest of the device's id, cut to 32 characters, and stored. Later calls return
// the stored one even if the device's id has changed, so the player's profile and statistics keep
// their id. Without a storage it is empty and nothing is kept, so a later call can still make it.
std::string PlatformApiWrapper::analyticsID() const {
    LocalStorageProvider* storage = GameContext::localStorageProvider;
    if (!storage) return {};
    if (!storage->analyticsID())
        storage->setAnalyticsID(tessel::sha256("analytics " + deviceID()).substr(0, 32));
    return *storage->analyticsID();
}

std::string PlatformApiWrapper::advMarker() const {
    return GameContext::localStorageProvider->storedAdvMarker().value_or("");
}

void PlatformApiWrapper::setAdvMarker(const std::string& marker) {
    Log::i("Saving advMarker " + marker + " to localStorage", LogTag::PLATFORM);
    GameContext::localStorageProvider->setStoredAdvMarker(marker);
}

std::string PlatformApiWrapper::systemLanguage() const {
    // The country of the Arabic one is of no matter: its texts are Persian.
    constexpr std::array<std::string_view, 8> locales = {"ar_DZ", "fr_FR", "de_DE", "it_IT",
                                                         "ja_JP", "lv_LV", "ru_RU", "es_ES"};
    // Compared with the part before the "_": "de" gives "de_DE", and a language that isn't listed,
    // such as "pt", gives "en_US".
    const std::string language = tessel::Device::instance().language();
    for (std::string_view locale : locales)
        if (locale.substr(0, locale.find('_')) == language) return std::string(locale);
    return "en_US";
}

SocialPlatform PlatformApiWrapper::socialPlatform() const {
    return social_ ? social_->socialPlatform() : SocialPlatform::NONE;
}

// Before there is a store this is _AN_, so callers have no null to deal with.
PaymentPlatform PlatformApiWrapper::paymentPlatform() const {
    return payments_ ? payments_->paymentPlatform() : PaymentPlatform::_AN_;
}

bool PlatformApiWrapper::supports(SocialPlatform network) const {
    return std::ranges::count(supportedSocialPlatforms_, network) > 0;
}

// Their order is always the same, however the setting names them.
void PlatformApiWrapper::initAvailableSocialNetwork(const std::string& setting) {
    // The commas at both ends let whole names be found: "FB,MB" becomes ",FB,MB,", which contains
    // ",FB,". Spaces aren't removed, so "FB, GP" names FB only. An empty setting counts as "NONE".
    const std::string names = "," + (setting.empty() ? "NONE" : setting) + ",";
    const auto isNamed = [&](SocialPlatform network) {
        return names.find(fmt::format(",{},", enumText(network))) != names.npos;
    };
    supportedSocialPlatforms_.clear();
    // The array sets the order and the choice: "MB,NONE" gives NONE, then MB, and a name outside
    // these four is ignored.
    std::ranges::copy_if(
        std::array{SocialPlatform::NONE, SocialPlatform::FB, SocialPlatform::GP, SocialPlatform::MB},
        std::back_inserter(supportedSocialPlatforms_), isNamed);
    // A single network has to be both default and fallback, so that its failure is reported and no
    // unsupported one is tried. With several, or none, both stay as they were.
    if (supportedSocialPlatforms_.size() != 1) return;
    defaultSocialPlatform_ = supportedSocialPlatforms_[0];
    fallbackSocialPlatform_ = supportedSocialPlatforms_[0];
}

void PlatformApiWrapper::initSocial(const std::optional<Credentials>& storedCredentials,
                                    OnSocialApi onComplete, OnError onError) {
    if (supportedSocialPlatforms_.empty())
        throw tessel::ApplicationError("There are no supported social platforms for " + name() + "!");
    // A stored login counts only while its network is still supported. If FB was stored and the
    // list now holds just NONE, the default is used.
    const bool isStored = storedCredentials && supports(storedCredentials->socialPlatform);
    const SocialPlatform network = isStored ? storedCredentials->socialPlatform : defaultSocialPlatform_;
    Log::i(fmt::format("Using {} social platform '{}'", isStored ? "stored" : "default", enumText(network)),
           LogTag::PLATFORM);
    tryInitSocialApiWrapper(network, std::move(onComplete), std::move(onError));
}

// Makes two tries at most. If FB fails and the fallback is NONE, it calls itself with NONE; if
// that fails as well, the network equals the fallback and onError ends it.
void PlatformApiWrapper::tryInitSocialApiWrapper(SocialPlatform network, OnSocialApi onComplete,
                                                 OnError onError) {
    const std::shared_ptr<SocialApiWrapper> wrapper = getSocialApiWrapper(network);
    // The callback shares the wrapper, which keeps it alive until the answer comes. It is made the
    // current one before the event is raised, so listeners that ask for socialPlatform() get the
    // new network.
    const auto take = [this, wrapper, onComplete] {
        social_ = wrapper;
        GameContext::eventManager->onSocialApiIninited.raise();
        onComplete(*wrapper);
    };
    const auto fallBack = [this, network, onComplete, onError](const std::string& message) {
        const std::string failure = fmt::format("{0}({1})", enumText(network), message);
        if (network == fallbackSocialPlatform_)
            return onError("Failed to initialize social api " + failure + " and no fallback is available");
        Log::w(fmt::format("Failed to initialize {0}, falling back to '{1}'", failure,
                           enumText(fallbackSocialPlatform_)),
               LogTag::PLATFORM);
        tryInitSocialApiWrapper(fallbackSocialPlatform_, onComplete, onError);
    };
    wrapper->init(*this, onceClosed(take), onceClosed(fallBack));
}

// Starts a second network beside the current one: social_ stays as it is, no event is raised, and
// a failure goes to the caller without a fallback.
void PlatformApiWrapper::initSocialApiWrapperForPlatform(SocialPlatform newSocialPlatform,
                                                         OnSocialApi onComplete, OnError onError) {
    const std::shared_ptr<SocialApiWrapper> wrapper = getSocialApiWrapper(newSocialPlatform);
    const auto take = [wrapper, onComplete = std::move(onComplete)] { onComplete(*wrapper); };
    wrapper->init(*this, onceClosed(take), onceClosed(std::move(onError)));
}

// There must be a current network, since the pointer is used unchecked.
void PlatformApiWrapper::logoutSocial(OnComplete onComplete, OnError onError) {
    social_->logout(onceClosed(std::move(onComplete)), onceClosed(std::move(onError)));
}

// One press does one thing. It goes to the open window, then to one that is about to open, then to
// the world, then to the bottom HUD, and the first that takes it ends the matter. If none does,
// the player is asked about leaving the game.
void PlatformApiWrapper::handleBackButtonClick() {
    UIWindow* window = WindowsManager::instance().activeWindow();
    if (window) {
        // A window that may not be closed this way still uses up the press, so nothing behind it
        // reacts.
        if (window->settings().canHideOnEsp) window->closeWindow();
        return;
    }
    if (WindowsManager::instance().callOffOpening()) return;
    if (GameContext::world3D && GameContext::world3D->actionManager.goBack()) return;
    if (UIContext::instance().currentBottomHUD->goBack()) return;
    const LocalizationManager& text = *GameContext::text;
    MessageBoxUtil::askAreYouSure(
        text.getCloseAppString(), [this] { closeApplication(); }, {}, text.getBtnOkText(),
        text.getBtnNoText(), text.getMessageString());
}

// If the loader window is open already, the flag and the event are left alone, but onShow is still
// passed on to wait for it.
void PlatformApiWrapper::showSplash(const OnComplete& onShow) {
    if (!WindowsManager::instance().hasOpenedWindow(Windows::LoaderWindow)) {
        isSplashActive_ = true;
        onSplashShow.raise();
        WindowProvider::showWindow(Windows::LoaderWindow);
    }
    if (onShow) WindowsManager::instance().doWhenOpened(Windows::LoaderWindow, this, onShow);
}

// The flag is cleared before the event, so listeners find the splash inactive. The event comes
// even if no splash was up.
void PlatformApiWrapper::hideSplash() {
    isSplashActive_ = false;
    onSplashHide.raise();
    WindowProvider::closeWindow(Windows::LoaderWindow);
}

void PlatformApiWrapper::handlePositiveFeedBack() {
    Log::w("handling positive feedback is not implemented for " + name(), LogTag::PLATFORM);
}

void PlatformApiWrapper::handleNegativeFeedBack() {
    Log::w("handling negative feedback is not implemented for " + name(), LogTag::PLATFORM);
}

void PlatformApiWrapper::openSupportCenter(const OnComplete& onComplete, std::string_view additionalText) {
    LocalizationManager& text = *GameContext::text;
    // The address from the server's settings goes first, and the build's own is used when that is
    // empty.
    const std::string email = GameContext::dynamicConfig->supportEmail();
    // The additional text is appended after the template has been filled in, so placeholders in it
    // stay plain text.
    sendEmail({.receiver = email.empty() ? StaticConfig::instance().SUPPORT_MAIL : email,
               .subject = text.get("support_email_subject"),
               .body = tessel::formatText(text.get("support_email_template"), text.get("uiGameName"),
                                          readableUserData())
                           .append(additionalText),
               .attachmentName = "log.txt",
               .attachmentContent = GameContext::logKeeper->getFilteredLog()});
    // Called as soon as sendEmail returns, which says nothing of whether a mail was sent.
    if (onComplete) onComplete();
}

void PlatformApiWrapper::sendEmail(const Email&) {
    Log::w("should implement send email for " + name(), LogTag::PLATFORM);
}

void PlatformApiWrapper::openSupportCenterFromWindow(const std::string&, const OnComplete& onComplete) {
    Log::w("support center is not implemented for " + name(), LogTag::PLATFORM);
    // Called though nothing opens, so that a window waiting for it can go on.
    if (onComplete) onComplete();
}

// A login without a network is its own secret, so the farm stands for the player there.
std::string PlatformApiWrapper::readableUserData() const {
    const ApiManager& api = *GameContext::apiManager;
    std::string result;
    // Writes a label, its value and a line break. The break matters, since overrides append their
    // own lines to the result.
    const auto addLine = [&](std::string_view key, const auto&... value) {
        result += fmt::format("{} {}\n", localized(key, ':'), value...);
    };
    // Before a login there is no id line. Where loginInfo is set, currentCredentials has to be set
    // as well. A network's player is written like "FB::123", for ids are only unique within their
    // network.
    if (api.loginInfo && api.currentCredentials->socialPlatform == SocialPlatform::NONE)
        addLine("user_data_id", api.loginInfo->farmID);
    else if (api.loginInfo)
        addLine("user_data_id", fmt::format("{0}::{1}", enumText(api.currentCredentials->socialPlatform),
                                            api.currentCredentials->userID));
    // There is no player before the game has loaded one, and the line is then left out.
    if (const GameUser* player = UserManager::instance().player()) addLine("user_data_level", player->level);
    const tessel::Screen& screen = tessel::Screen::instance();
    addLine("user_data_screen_resolution", fmt::format("{0}x{1}", screen.width(), screen.height()));
    addLine("user_data_scale_factor", GameContext::resolutionProvider->scaleFactor());
    return result;
}

// Both buttons end in a reload: the first at once, the second with a message once
// openSupportCenter has called back.
void PlatformApiWrapper::showErrorMessage() {
    LocalizationManager& text = *GameContext::text;
    const auto askSupport = [this] {
        openSupportCenter(
            [] { Game::instance().reloadGame(GameContext::text->get("UiGameWillReloadMessage")); });
    };
    MessageBoxUtil::showAsk(
        text.get("UiServerErrorMessage"), text.get("btnReload"), [] { Game::instance().reloadGame(); },
        text.get("btnSupport"), whileAlive(this, askSupport));
}

// Reports failure at once and never calls the first callback, so a platform that has a game centre
// must override it.
void PlatformApiWrapper::connectToGameCenter(const OnComplete&, const OnError& onFail) {
    if (onFail) onFail("not supported");
}

}  // namespace wrenholt
