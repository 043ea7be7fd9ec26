/*
 * Takes a player from the social network to a farm, and later lets him move to another network. A
 * login runs from initSocialStuff() through loadProfile() and login() to onLoggedIn(), each step
 * begun by the callback of the one before. A switch asks the server what farm the new credentials
 * have, then restarts, binds or lets the player choose. loginInfo and currentCredentials, set by a
 * login, are what a switch compares and binds with. The choice of network outlives a restart
 * through the credentials in local storage.
 */
#include "platform/login/api_manager.h"

#include "core/config/static_config.h"
#include "core/data/log.h"
#include "core/data/parameters_collection.h"
#include "core/localization/localization_manager.h"
#include "core/startup/game.h"
#include "core/startup/game_context.h"
#include "core/startup/game_event_manager.h"
#include "core/startup/window_event_args.h"
#include "core/storage/local_storage_provider.h"
#include "platform/analytics/analytics.h"
#include "platform/users/social_profile.h"
#include "platform/users/user_manager.h"
#include "platform/wrappers/social_api_wrapper.h"
#include "tessel/base/clock.h"
#include "tessel/data/format.h"
#include "ui/windows/message_box_util.h"

namespace wrenholt {

using tessel::enumText;

namespace {

// The login is reported each time, the registration and the first load only for a new farm, and
// appLoad() comes last.
void trackLogin(const LoginInfo& info) {
    Analytics::sendAuthLogin();
    if (info.isNewRegistration) {
        Analytics::sendRegistrationLogin();
        Analytics::firstAppLoad();
    }
    Analytics::appLoad();
}

}  // namespace

bool ApiManager::mayKeepFiles() const {
    return platform->isEnabledStorage() && !StaticConfig::instance().LOADER_PARAMS.isVisitor();
}

bool ApiManager::isAdmin() const {
    // Before there is a social wrapper nobody is an admin.
    return social() && social()->isAdmin();
}

bool ApiManager::isMobileVkWebGL() const {
    return platform->isMobileWebglDevice() && socialPlatform() == SocialPlatform::VK;
}

bool ApiManager::isJapanMBNetwork() const {
    return gamePlatform() == GamePlatform::_MB_ || gamePlatform() == GamePlatform::_MBWG_;
}

void ApiManager::initPayments() {
    Log::i("Initializing API manager payments " + platform->name(), LogTag::SOCIAL);
    if (paymentsInitializationWasInited_) return;
    // Goes up before the call, so a second call does nothing, whether the first is still under
    // way, has worked or has failed.
    paymentsInitializationWasInited_ = true;
    platform->initPayments([] { Log::i("Payments initialized successfully", LogTag::PAYMENTS); },
                           [](const std::string& message) {
                               Log::e("Payments initialization error: " + message, LogTag::PAYMENTS);
                           });
}

void ApiManager::initSocialStuff(OnLogin onComplete) {
    Log::i("Initializing API manager for " + platform->name(), LogTag::SOCIAL);
    // Each attempt gets a new tracker. Replacing the old one destroys it, and with it the object
    // that the callbacks of an earlier attempt are tied to.
    login_ = std::make_unique<tessel::Trackable>();
    platform->initSocial(
        GameContext::localStorageProvider->socialPlatformCredentials(),
        whileAlive(login_.get(),
                   [this, onComplete](SocialApiWrapper& social) { loadProfile(social, onComplete); }),
        whileAlive(login_.get(), [](const std::string& message) {
            Log::e("Loading stopped. Cant initialize social api wrapper (" + message + ")", LogTag::SOCIAL);
            MessageBoxUtil::showMessage(
                "Can't login user", GameContext::text->getBtnOkText(), [] { Game::instance().reloadGame(); },
                GameContext::text->getMessageString());
        }));
}

void ApiManager::loadProfile(SocialApiWrapper& social, const OnLogin& onComplete) {
    Log::i(fmt::format("Social api initialized for {0}", enumText(social.socialPlatform())), LogTag::SOCIAL);
    // The network's marker only fills a gap: one that is already known and not empty stays.
    if (Analytics::advMarker().value_or("").empty()) Analytics::setAdvMarker(social.marker());
    social.getPlayerData(
        whileAlive(login_.get(), [this, onComplete](SocialProfile& profile) { login(profile, onComplete); }));
}

void ApiManager::login(SocialProfile& profile, const OnLogin& onComplete) {
    if (social()->supportsProfileEditing()) {
        // Has to come before loadJSON(), which lays the player's saved changes over the profile
        // that the network gave.
        profile.storeDefaultState();
        profile.loadJSON(GameContext::localStorageProvider->userProfile());
    }
    // A copy, so that the credentials recorded after the login are the very ones that were sent to
    // the server.
    const Credentials credentials = social()->credentials();
    // onLoggedIn() runs first, so loginInfo is already set when onComplete gets the user. The
    // profile is held by reference and must live until the server answers.
    const auto take =
        whileAlive(login_.get(), [this, credentials, &profile, onComplete](const LoginInfo& info) {
            onLoggedIn(info, credentials);
            onComplete(GameUser::get(info.farmID, profile));
        });
    const auto fail = whileAlive(login_.get(), [](const std::string& message) {
        Log::e("Login failed: " + message, LogTag::SOCIAL);
        // A notice from the server takes the place of the general error text; either way the game
        // reloads.
        const std::string& notice = ServerAuth::instance().notice();
        Game::instance().reloadGame(notice.empty() ? GameContext::text->getServerErrorMessageString()
                                                   : GameContext::text->getNoticeString(notice));
    });
    ServerAuth& server = ServerAuth::instance();
    if (socialPlatform() == SocialPlatform::ADMIN)
        server.adminLogin(credentials, *platform, take, fail);
    else
        server.login(credentials, paymentPlatform(), gamePlatform(), take, fail);
}

void ApiManager::onLoggedIn(const LoginInfo& info, const Credentials& credentials) {
    loginInfo = info;
    currentCredentials = credentials;
    Log::i("Login successful, farmID '" + info.farmID + "' obtained", LogTag::SOCIAL);
    // Logins of admins are kept out of the statistics.
    if (!isAdmin()) trackLogin(info);

    LocalStorageProvider& storage = *GameContext::localStorageProvider;
    const LoaderParams& servers = StaticConfig::instance().LOADER_PARAMS;
    if (!servers.estateServer().empty() && !servers.isVisitor()) storage.setHasPlayedHere();
    // If another network has failed today, the player's farm there must not be forgotten.
    const std::optional<Credentials> stored = storage.socialPlatformCredentials();
    // True only if credentials of a different network are stored and this platform still supports
    // it. With VK stored and a login through another network, the VK credentials stay; if VK isn't
    // supported here, they are replaced.
    const bool anotherFailed = stored && stored->socialPlatform != credentials.socialPlatform &&
                               platform->supports(stored->socialPlatform);
    if (!anotherFailed) storage.setSocialPlatformCredentials(credentials);
}

void ApiManager::trySwitchSocialPlatform(SocialPlatform newPlatform, OnSwitched onComplete) {
    // Stores no credentials at all, so the next start finds none.
    if (newPlatform == SocialPlatform::NONE) return restartWith({}, "msg_reload_to_continue_with_new_farm");

    // Makes an empty onComplete harmless, so the steps below, chooseFarm() among them, can call it
    // without a test.
    const auto answer = [onComplete = std::move(onComplete)](bool worked) {
        if (onComplete) onComplete(worked);
    };
    // Put together now, while socialPlatform() still names the network that the player is leaving.
    const std::string change =
        fmt::format("switch from {0} to {1}", enumText(socialPlatform()), enumText(newPlatform));
    // Holds only copies and not this, so it can be passed on without whileAlive().
    const auto fail = [answer, change](const std::string& message) {
        Log::e(fmt::format("Cant {}: {}", change, message), LogTag::SOCIAL);
        answer(false);
    };
    Log::i("Trying to " + change, LogTag::SOCIAL);
    // Turned down before any wrapper is made for the new network.
    if (!platform->supports(newPlatform) || newPlatform == socialPlatform())
        return fail("it is no other one");
    const auto check = [this, answer, fail](SocialApiWrapper& social) {
        const Credentials credentials = social.credentials();
        const auto take = [this, credentials, answer, fail](const std::optional<FarmInfo>& farm) {
            // The answer comes later, and the lines below read loginInfo, so it is tested again
            // here.
            if (!loginInfo) return fail("the session has ended");
            // The new credentials already lead to this farm, so there is nothing to bind and a
            // restart with them is enough.
            if (farm && farm->farmID == loginInfo->farmID) {
                answer(true);
                return restartWith(credentials, "msg_reload_to_continue_with_new_farm");
            }
            // Another farm makes the player choose between the two; with no farm yet, the new
            // credentials are bound to the current one.
            farm ? chooseFarm(*farm, credentials, answer)
                 : bind(loginInfo->farmID, *currentCredentials, credentials, answer);
        };
        ServerAuth::instance().check(credentials, whileAlive(this, take), fail);
    };
    platform->initSocialApiWrapperForPlatform(newPlatform, whileAlive(this, check), fail);
}

// otherFarm is taken by value, because its name and onSelect are filled in here before it moves
// into the window's arguments.
void ApiManager::chooseFarm(FarmInfo otherFarm, const Credentials& newCredentials,
                            const OnSwitched& onComplete) {
    LocalizationManager& text = *GameContext::text;
    const GameUser& player = *UserManager::instance().player();
    // Keeping the current farm means binding the new credentials to it; bind() then reports the
    // result.
    const auto keepFarm = [this, newCredentials, onComplete] {
        bind(loginInfo->farmID, *currentCredentials, newCredentials, onComplete);
    };
    // The current farm is described from the running game and dated now, while the other one comes
    // as the server told it.
    const FarmInfo farm{.farmID = loginInfo->farmID,
                        .level = player.level,
                        .gold = player.premium,
                        .coins = player.game_coins,
                        .exp = static_cast<int>(player.exp()),
                        .lastUpdatedAtMs = tessel::Clock::instance().utc(),
                        .onSelect = whileAlive(this, keepFarm),
                        .name = text.get("farm_select_local")};
    otherFarm.name = tessel::formatText(text.get("farm_select_social"),
                                        SocialApiWrapper::getLocalizedName(newCredentials.socialPlatform));
    // Nothing is bound here: the new credentials belong to that farm already, so storing them and
    // restarting opens it.
    otherFarm.onSelect = whileAlive(this, [this, newCredentials, onComplete] {
        onComplete(true);
        restartWith(newCredentials, "msg_reload_to_continue_with_new_farm_2");
    });
    GameContext::eventManager->OnOpenWindow.raise(
        {"SelectFarmWindow",
         {{"farms", std::vector<FarmInfo>{farm, std::move(otherFarm)}},
          {"onCancel", std::function<void()>([onComplete] { onComplete(false); })}}});
}

void ApiManager::bind(const std::string& farmID, const Credentials& oldCredentials,
                      const Credentials& newCredentials, OnSwitched onComplete) {
    // The new credentials are stored only once the server has accepted the binding, so a failure
    // leaves the next start with the old ones.
    const auto take = [this, newCredentials, onComplete] {
        if (onComplete) onComplete(true);
        restartWith(newCredentials, "msg_reload_to_continue_with_new_farm");
    };
    const std::string network = SocialApiWrapper::getLocalizedName(newCredentials.socialPlatform);
    // The player sees the network's name and goes on with his current farm; the server's own
    // message goes only to the log.
    const auto fail = [onComplete, network](const std::string& message) {
        Log::e("Auth server bind error: " + message, LogTag::SOCIAL);
        LocalizationManager& text = *GameContext::text;
        MessageBoxUtil::showMessage(tessel::formatText(text.get("msg_bind_failed"), network),
                                    text.getBtnOkText(), {}, text.getMessageString());
        if (onComplete) onComplete(false);
    };
    ServerAuth::instance().bind(farmID, oldCredentials, newCredentials, whileAlive(this, take), fail);
}

// The login stays until the application is gone: the player's last commands still need it.
void ApiManager::restartWith(const std::optional<Credentials>& credentials, std::string_view messageKey) {
    // Must be done before the restart, since initSocialStuff() reads the credentials from there.
    // An empty optional leaves no network chosen.
    GameContext::localStorageProvider->setSocialPlatformCredentials(credentials);
    Game::instance().restartApplication(GameContext::text->get(messageKey), {}, Game::Restart::withDelay);
}

void ApiManager::logout() {
    // The application closes only after the network has confirmed the logout; a failure is logged
    // and the game goes on.
    platform->logoutSocial(whileAlive(this, [this] { platform->closeApplication(); }),
                           [](const std::string& message) { Log::e("Cant log out: " + message); });
}

}  // namespace wrenholt
