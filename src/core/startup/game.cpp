/*
 * Takes the game from the splash screen to a running estate, and back again for a reload. The
 * steps call each other in a chain: configuration, adverts, login, texts, revision check, assets,
 * start. A step that fails goes to fail(), which tears the game down through reloadGame() and asks
 * the servers until they answer. state_ tells loading, running and waiting apart, and with
 * hasEstate_ decides what may be interrupted. The rest covers pauses, where a deadline decides
 * between going on and reloading, and quitting.
 */
#include "core/startup/game.h"

#include "core/commands/game_action_processor.h"
#include "core/config/dynamic_config.h"
#include "core/config/static_config.h"
#include "core/data/log.h"
#include "core/localization/localization_manager.h"
#include "core/resources/resource_manager.h"
#include "core/resources/resource_paths.h"
#include "core/sound/sound_manager.h"
#include "core/startup/executes_waiter.h"
#include "core/startup/game_context.h"
#include "core/startup/game_event_manager.h"
#include "core/startup/game_loading_state.h"
#include "core/startup/game_manager.h"
#include "core/startup/game_update_controller.h"
#include "core/startup/scene.h"
#include "core/startup/seasons_manager.h"
#include "core/storage/bundle_preloader.h"
#include "core/time/game_ticker.h"
#include "core/time/timer_helper.h"
#include "display/world/world_3d.h"
#include "economy/drops/drop_manager.h"
#include "economy/offers/offer_show_manager.h"
#include "economy/payments/payments_verification_manager.h"
#include "economy/rewards/level_up_manager.h"
#include "economy/shop/special_tooltip_manager.h"
#include "economy/vip/vip_manager.h"
#include "guidance/dialogs/dialog_manager.h"
#include "guidance/news/news_manager.h"
#include "guidance/notifications/notifications_manager.h"
#include "guidance/tutorial/tutor_manager.h"
#include "platform/adverts/rewarded_video_manager.h"
#include "platform/analytics/analytics.h"
#include "platform/login/api_manager.h"
#include "platform/users/social_users_manager.h"
#include "platform/users/user_manager.h"
#include "platform/wrappers/payments_api_wrapper.h"
#include "quests/locations/location_manager.h"
#include "social/chat/chat_manager.h"
#include "tessel/base/clock.h"
#include "tessel/data/format.h"
#include "ui/windows/message_box_util.h"
#include "ui/windows/ui_context.h"
#include "ui/windows/windows.h"
#include "ui/windows/windows_manager.h"

namespace wrenholt {
namespace {

constexpr float restartDelay = 1.5f;
// A deadline that comes this soon after a pause is not worth keeping the game for, in seconds.
constexpr int soon = 10;

PlatformApiWrapper& platform() {
    return *GameContext::apiManager->platform;
}

void log(const std::string& line) {
    Log::i(line, LogTag::SYSTEM);
}

}  // namespace

Game::Game() {
    // Set when the player's data has come, which is later than State::running. endSession() and
    // tearDown() go by it.
    GameContext::eventManager->onGetUserDataLoadUpdate.add(this, [this] { hasEstate_ = true; });
}

void Game::loadGame() {
    state_ = State::loading;
    attempt_ = std::make_unique<tessel::Trackable>();
    enter("Game_loadGame", "loading game");
    Analytics::appOpen();
    // The configuration is on its way before there is anything to see.
    const auto ready = std::make_shared<ExecutesWaiter>(2, [this] { initAds(); });
    // Either may come first: the second execute() goes on to initAds(). Both callbacks share the
    // waiter, which keeps it alive after this returns.
    Scene::instance().showSplash(next([ready] { ready->execute(); }));
    loadConfig(next([ready] { ready->execute(); }));
}

void Game::loadConfig(const std::function<void()>& onLoaded) {
    enter("Game_loadConfig", "loading config");
    GameContext::dynamicConfig->loadAndInit(
        next([this, onLoaded](bool fresh) {
            // Kept for loadLocalization(), which loads the texts again after a fresh configuration
            // even if it has some.
            freshConfigLoading_ = fresh;
            SeasonsManager::instance().dressModels();
            onLoaded();
        }),
        next([this](const std::string& error) { fail("DynamicConfig.init error. msgString:" + error); }));
}

void Game::initAds() {
    enter("Game_initAds", "Game.initAds");
    platform().initAds(next([this] { login(); }), next([this](const std::string& error) {
                           fail("onInitAdsError error. msgString:" + error);
                       }));
}

void Game::login() {
    enter("Game_login", "Game.login");
    ApiManager& api = *GameContext::apiManager;
    // Carries out what endSession() asked for. Without loginInfo the shortcut below is not taken,
    // so managers, payments and the social part are set up again.
    if (std::exchange(needsNewLogin_, false)) api.loginInfo.reset();
    if (api.loginInfo) return loadLocalization();
    GameManager::instance().initManagers();
    api.initPayments();
    api.initSocialStuff(next([this](GameUser& user) { onLogin(user); }));
}

void Game::onLogin(GameUser& user) {
    // The farm that was played here is gone. Nothing that the managers know of it may reach the new one.
    const GameUser* before = UserManager::instance().player();
    // At the first login there is no player yet, so the game goes on. The same user may come back
    // too, but another one, or a new registration, needs a restart of the whole application.
    if (before && (before != &user || GameContext::apiManager->loginInfo->isNewRegistration)) {
        GameContext::apiManager->loginInfo.reset();
        return restartApplication();
    }
    UserManager::instance().setupSocialUserPlayer(user);
    loadLocalization();
}

void Game::loadLocalization() {
    // Loading is skipped only if all three agree: texts are there, the configuration is not fresh,
    // and the manager asks for none. At the first start no locale is loaded, so the texts are
    // fetched.
    const bool hasTexts = !GameContext::text->loadedLocale().empty();
    if (hasTexts && !freshConfigLoading_ && !GameContext::text->needLoadLocalization())
        return checkRevisions();
    enter("Game_loadLocalization", "loading localization");
    GameContext::text->loadAndInit(next([this] { checkRevisions(); }), next([this](const std::string& error) {
                                       fail("TranslationManager.init error. msgString:" + error);
                                   }));
}

// The server may have gone on to what this build doesn't understand.
void Game::checkRevisions() {
    const tessel::Json& revisions = GameContext::dynamicConfig->revisions();
    if (platform().revisionIsSupported(revisions)) return loadAssets();
    LocalizationManager& text = *GameContext::text;
    const int version = revisions["AndroidBundleVersionCode"].asInt();
    // Not every store has a page to open, so there is another way out.
    MessageBoxUtil::showAsk(tessel::formatText(text.get("msg_get_new_version"), version), text.get("btnOk"),
                            next([this] {
                                // The update may not have happened, so the check is repeated, and
                                // the question comes back until the revision is supported or the
                                // player closes the game.
                                platform().handleUpdate();
                                checkRevisions();
                            }),
                            text.get("btnClose"), [] { platform().closeApplication(); });
}

void Game::loadAssets() {
    enter("Game_loadAssets", "loading assets");
    BundlePreloader& bundles = BundlePreloader::instance();
    if (!bundles.needLoadBundles()) return startGame();
    bundles.loadAndInitAssets(next([this] { startGame(); }), next([this](const std::string& error) {
                                  fail("onResourceFailed error. msgString:" + error);
                              }));
}

void Game::startGame() {
    enter("Game_startGame", "starting game");
    GameContext::eventManager->onGameLoadingState.raise(
        {GameContext::text->getLoaderGoString(), 100, "loading_game_complete"});
    // Needs the texts, which loadLocalization() has seen to by now.
    GameContext::dynamicConfig->translateMetaData();
    Scene::instance().init();
    state_ = State::running;
    // Opens again what tearDown() closed.
    GameActionProcessor::actionsQueue().enable = true;
    enter("Game_loadUserServerData", "loading the player");
    UserManager::instance().loadUserServerData();
    // Most players are at home, and its land takes as long to come as they do.
    GameContext::resourceManager->load(
        {GameLocations::instance().HOME.locationModel(), ResourceType::MODEL, LoadPriority::HIGH});
    SocialUsersManager::instance().beginSocialFriendsLoad();
}

void Game::enter(std::string_view step, std::string_view line) {
    log(std::string(line));
    Analytics::trackLoadingGame(step);
}

// The error goes to the log only; the player reads the general text about the connection.
void Game::fail(const std::string& line) {
    Log::i(line);
    awaitServers(GameContext::text->getConnectionToTheServerString());
}

// The window gets the answer of reloadGame(), which is false while an advert, a payment, a login
// window or the base tutorial is in the way.
void Game::reloadAtLeisure(const std::string& reason) {
    WindowsManager::instance().showUnasked(
        {UnaskedWindow::Kind::gains, reason, [] { return instance().reloadGame({}, Reload::ifPossible); }});
}

bool Game::reloadGame(const std::string& message, Reload reload, AutoLoading autoLoading) {
    // Asked before the state changes, as isInterruptible() wants the game running. This is the
    // only way to get false back.
    if (reload == Reload::ifPossible && !isInterruptible()) return false;
    log(fmt::format("Restarting the game (force={})", reload == Reload::always ? "True" : "False"));
    state_ = State::waiting;
    attempt_ = std::make_unique<tessel::Trackable>();
    // A load that failed before the scene was set up has nothing to tear down.
    if (Scene::instance().isInitialized()) tearDown();
    GameContext::resourceManager->cleanAllErrorsLoaders();
    // It asks again by itself.
    if (GameUpdateController::instance().isWaitingForServers()) {
        GameUpdateController::showThatItWaits();
        return true;
    }

    // With AutoLoading::no the game stays in State::waiting after the message. Without a message
    // there is no button to wait for, and loading starts from here.
    const std::function<void()> load = next([this, autoLoading] {
        if (autoLoading == AutoLoading::yes) loadGame();
    });
    if (message.empty())
        load();
    else
        MessageBoxUtil::showMessage(message, "OK", load, GameContext::text->getMessageString());
    return true;
}

void Game::awaitServers(const std::string& message) {
    reloadGame(message);
    // There is nothing to ask if loading has already begun, or if GameUpdateController does the
    // waiting.
    if (!isLoading() && !GameUpdateController::instance().isWaitingForServers()) askServers();
}

// If they answer at once, something else is wrong, and the message stays for the player to read.
void Game::askServers(bool wereAway) {
    constexpr float pause = 3;
    // An answer to the first question changes nothing. If that question fails, the next one is
    // asked after the pause with wereAway true, and an answer then closes the message and loads
    // the game without the player.
    const auto comeBack = [this, wereAway](std::string&) {
        if (!wereAway) return;
        WindowsManager::instance().closeAllOfType(Windows::MessageWindow);
        loadGame();
    };
    const auto askAgain = [this](const std::string&) {
        TimerHelper::setTimeout(next([this] { askServers(true); }), pause);
    };
    const std::string url = ResourcePaths::getConfigUrl(StaticConfig::LOADER_CONFIG_FILE_NAME);
    // No retries of its own: a failure comes straight to askAgain(), and the pause sets the pace.
    question_.load({.url = url, .type = ResourceType::JSON, .retries = 0, .ownErrorTracker = true},
                   next(comeBack), next(askAgain));
}

// The old login is kept until the player goes on here: if he quits instead, it takes his last commands away.
void Game::endSession(const std::string& message, Login login) {
    // Adds to an earlier request instead of replacing it, so a second call without Login::anew
    // doesn't lose it.
    needsNewLogin_ |= login == Login::anew;
    if (state_ == State::waiting) return;  // he is reading a message already
    // While an advert, a payment or a login window is open, the same call is tried again after
    // 0.1, until the player is back.
    if (hasEstate_ && isPlayerElsewhere())
        TimerHelper::setTimeout(next([=, this] { endSession(message, login); }), 0.1f);
    else
        reloadGame(message);
}

void Game::tearDown() {
    // These end before their windows close: else they would take that for the player's answer.
    LevelUpManager::instance().stopCelebration();
    TutorManager::instance().interrupt();
    VipManager::instance().stopCelebration();
    DialogManager::instance().resetActiveDialog();
    WindowsManager& windows = WindowsManager::instance();
    windows.stopDisplayingWindows();
    if (!windows.hasOpenedWindow(Windows::LoaderWindow)) {
        windows.closeAll();
        if (!platform().externalSplashWindow()) Scene::instance().showSplash();
    }
    GameContext::eventManager->onGameLoadingState.raise({});
    // The next state gives the input back once, however many reloads it takes to get it.
    if (std::exchange(hasEstate_, false))
        GameContext::world3D->controller.setEnabledWorld(World3DController::Enabled::no, "reloadGame");
    GameActionProcessor& commands = GameActionProcessor::instance();
    // Closed before the running action and the last loader are stopped, and opened again by
    // startGame().
    commands.actionsQueue().enable = false;
    commands.forceStopGameAction();
    GameContext::world3D->actionManager.setDefaultAction();
    GameTicker::instance().clearAndStopTicks();
    GameTicker::instance().isActive = true;  // also after a visit
    commands.abortLastLoader();
    DropManager::instance().removeAllDrop();
    UIContext::instance().resetPanelsOnReload();
    UserManager& users = UserManager::instance();
    users.setupSceneOwnerInfo(users.player()->farmID());
    // This also empties the emitters, or SoundManager::onEnterFrame() would begin their sounds
    // again.
    GameContext::sound->stopAll();
    LocationManager::instance().removeTruck();
    LocationManager::instance().callOffArrival();
    // SoundManager may still hold handles to some of these; it drops the dead ones before it next
    // picks one.
    GameContext::world->destroyObjects();
    SpecialTooltipManager::instance().reset();
    OfferShowManager::instance().resetShowedOffers();
    PaymentsVerificationManager::instance().reset();
    NewsManager::instance().resetAttrs();
}

// Nobody plays on in a game that ends, and may have no login any more.
void Game::restartApplication(const std::string& message, const std::string& buttonText, Restart restart) {
    GameActionProcessor::actionsQueue().enable = false;
    const auto atOnce = [] { platform().restartApplication(); };
    const auto later = [atOnce] { TimerHelper::setTimeout(atOnce, restartDelay); };
    // Without a message the restart takes restartDelay; Restart::atOnce counts only for the
    // button.
    if (message.empty()) return later();
    const std::function<void()> action = restart == Restart::atOnce ? std::function(atOnce) : later;
    MessageBoxUtil::showMessage(message, buttonText.empty() ? "OK" : buttonText, action,
                                GameContext::text->getMessageString());
}

// Something on the estate changes while the player is away: if it has, the game loads the new state when the
// player comes back. Else it goes on as it was.
void Game::onGamePaused() {
    // Stays empty after both early returns below, and onGameUnPaused() takes that as a reason to
    // reload.
    away_.reset();
    NotificationsManager::instance().createAllNotifications();
    ChatManager::instance().pause(true);
    GameActionProcessor::instance().onAplicationQuit();
    if (!isInterruptible()) return log("onGamePaused->Will not restart game");
    const auto seconds = static_cast<int64_t>(GameTicker::instance().secondsToFinish());
    if (seconds < soon) return log("onGamePaused->Will restart game on nest unpause");
    const int64_t now = tessel::Clock::instance().utc();
    // In milliseconds: with 90 seconds to go, the deadline is now + 90000.
    away_ = {.unFocusStart = now, .nextTickTime = now + seconds * 1000};
    log(fmt::format("Going no restart game on resume until:{}",
                    tessel::dateText(tessel::toUtcDate(away_->nextTickTime))));
}

void Game::onGameUnPaused() {
    NotificationsManager::instance().cancelAllNotification();
    ChatManager::instance().pause(false);
    // One pause counts for one return: a second return finds away_ empty.
    const auto away = std::exchange(away_, {});
    const int64_t now = tessel::Clock::instance().utc();
    const bool isUnchanged = away && now < away->nextTickTime;
    // An empty away_ counts as changed. Take a pause with 90 seconds left: back after 60, the game
    // goes on and onGameWakeUp gets 60000; back after 100, it reloads. If the reload is refused,
    // the game goes on as well, and the event is raised only if away_ was set.
    if (!isUnchanged && reloadGame({}, Reload::ifPossible)) return;
    if (!away) return;
    log(fmt::format("onGameUnPaused->Will Fire WakeUp: {}", now - away->unFocusStart));
    GameContext::eventManager->onGameWakeUp.raise(now - away->unFocusStart);
}

bool Game::isPlayerElsewhere() {
    const ApiManager& api = *GameContext::apiManager;
    const RewardedVideoManager& adverts = RewardedVideoManager::instance();
    const bool hasAdvert =
        adverts.isRewardVideoOpened() || adverts.isInterstitialVideoOpened() || adverts.isSurveyOpened();
    const bool pays = api.payments() && api.payments()->isThirdPartyPaymentWindowActive;
    return hasAdvert || pays || api.platform->authWindowOpened();
}

bool Game::isInterruptible() const {
    return isRunning() && !isPlayerElsewhere() && TutorManager::instance().isCompletedBaseTutor();
}

// The end itself tries once more, as he may have put it right.
bool Game::mayQuit() {
    // Empty until the first call. After a failure it holds false while the message is open, so
    // asking again neither sends nor shows a second message; OK turns it to true.
    if (mayQuit_) return *mayQuit_;
    const std::string reason = GameActionProcessor::instance().sendBeforeQuit();
    mayQuit_ = reason.empty();
    if (!reason.empty())
        MessageBoxUtil::showMessage(
            GameContext::text->getUnsavedMovesString(reason), "OK", [this] { mayQuit_ = true; },
            GameContext::text->getMessageString());
    return *mayQuit_;
}

void Game::onGameQuit() {
    NotificationsManager::instance().createAllNotifications();
    // The returned reason is dropped here, as the game ends whatever it says.
    GameActionProcessor::instance().sendBeforeQuit();
}

}  // namespace wrenholt
