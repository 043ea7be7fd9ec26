#include "core/commands/game_action_processor.h"

#include <thread>

#include "core/commands/messages_manager.h"
#include "core/config/dynamic_config.h"
#include "core/config/static_config.h"
#include "core/data/log.h"
#include "core/localization/localization_manager.h"
#include "core/startup/game.h"
#include "core/startup/game_context.h"
#include "core/startup/game_event_manager.h"
#include "core/time/frame_sheduler.h"
#include "core/time/time_manager.h"
#include "core/time/timer_helper.h"
#include "economy/drops/drop_manager.h"
#include "economy/shop/enough_resource_info_helper.h"
#include "economy/storage/storage_manager.h"
#include "guidance/tutorial/tutor_manager.h"
#include "objects/model/object_base.h"
#include "platform/analytics/analytics.h"
#include "platform/login/api_manager.h"
#include "platform/users/user_manager.h"
#include "quests/locations/location_manager.h"
#include "tessel/base/clock.h"
#include "tessel/base/errors.h"
#include "tessel/net/web_request.h"
#include "ui/windows/scene_game_progress_manager.h"
#include "ui/windows/ui_context.h"
#include "ui/windows/windows_manager.h"

namespace wrenholt {

GameActionProcessor::GameActionProcessor() {
    timerToFlush_.onTick.add(this, [this](GameFrameTimer&) {
        if (!pendingRequests_.empty()) queue_->enqueueAction(Command::SAVE_GAME);
    });
}

GameActionProcessor::~GameActionProcessor() = default;

void GameActionProcessor::initCommandsQueue(std::unique_ptr<ActionsQueue> queue) {
    queue_->clear(ActionsQueue::Remove::some);
    queue_ = std::move(queue);
}

void GameActionProcessor::startSync(std::shared_ptr<GameAction> action) {
    if (actionInSync_) throw tessel::ApplicationError("Already in sync");
    actionInSync_ = action;
    timerToFlush_.reset();
    action->onStartProcessAction();
    process(action);
}

void GameActionProcessor::process(const std::shared_ptr<GameAction>& action) {
    if (action->urlVars["command_location_number"].empty()) LocationManager::instance().tagCommand(*action);
    if (!action->play()) {
        reload(GameContext::text->get("UiServerErrorMessage"));
        return finishSync();
    }
    if (!action->errors.empty()) {
        EnoughResourceInfoHelper::showResourceMessage(action->errors,
                                                      dynamic_cast<ObjectBase*>(action->target()));
        stopGameActions(action.get());
    }
    if (action->shouldSkipRequest()) {
        Log::i(fmt::format("*** skip action {} sending to server {}", action->name(), action->refusal),
               LogTag::COMMANDS);
        startFlushTimer();
        return finishSync();
    }

    // The log tells who wrote the command of what the server won't hear.
    static_cast<void>(action->heard(action->urlVars));
    showChanges(*action);
    const int64_t now = tessel::Clock::instance().utc();
    if (action->needServerSyncRequest()) {
        action->urlVars.set("client_action_sync", "true");
        pendingRequests_.push_back({now, action->urlVars, action});
        return send();
    }
    pendingRequests_.push_back({now, action->urlVars});
    startFlushTimer();
    finishSync();
}

void GameActionProcessor::finishSync() {
    const std::shared_ptr<GameAction> action = std::move(actionInSync_);
    if (!action) return;
    Log::i(fmt::format("process queue finish command: {}", action->name()), LogTag::COMMANDS);
    action->onEndProcessAction();
    queue_->processQueue();
}

// While its rewards fly, the same command can't be given again.
void GameActionProcessor::showChanges(GameAction& action) {
    DropManager::instance().loadState(action);
    if (UIContext::exists()) UIContext::instance().updateGuiPanelsOnAction();
    const float seconds = action.refreshWindowTimeout();
    if (seconds > 0 && action.traits().canBeFrozen) {
        frozenGameActions_.push_back(action.name());
        const auto thaw = [this, name = action.name()] {
            frozenGameActions_.erase(std::ranges::find(frozenGameActions_, name));
        };
        TimerHelper::setTimeout(whileAlive(this, thaw), seconds);
    }
    const auto refresh = [] {
        if (WindowsManager::exists()) WindowsManager::instance().refreshOpened();
    };
    if (seconds > 0)
        TimerHelper::setTimeout(refresh, seconds);
    else
        refresh();
    action.rewards.clear();
    action.events.clear();
}

bool GameActionProcessor::isFrozen(const GameAction& action) const {
    return std::ranges::find(frozenGameActions_, action.name()) != frozenGameActions_.end();
}

// Through a tutorial, commands wait for the one that ends a part of it.
void GameActionProcessor::startFlushTimer() {
    if (TutorManager::instance().isInProgress()) return;
    timerToFlush_.init(static_cast<float>(GameContext::apiManager->platform->defaultMaxSyncDelay()), 1);
    timerToFlush_.start();
}

void GameActionProcessor::stopGameActions(const GameAction* failedAction) {
    queue_->clear(ActionsQueue::Remove::some, failedAction);
    GameContext::eventManager->onStopGameAction.raise(const_cast<GameAction*>(failedAction));
    if (!failedAction) timerToFlush_.reset();
}

void GameActionProcessor::forceStopGameAction() {
    queue_->clear(ActionsQueue::Remove::all);
}

void GameActionProcessor::abortLastLoader() {
    putBack();
    finishSync();
}

void GameActionProcessor::loadOldRequest() {
    if (TutorManager::instance().isInProgress()) pendingRequests_.clear();
    if (!pendingRequests_.empty())
        Log::i(fmt::format("found not saved game requests: {}", pendingRequests_.size()));
}

void GameActionProcessor::onAplicationQuit() {
    const bool maySend = GameContext::apiManager->loginInfo && !TutorManager::instance().isInProgress();
    if (maySend && !pendingRequests_.empty()) send();
}

void GameActionProcessor::sendBeforeQuit(double seconds) {
    isQuitting_ = true;
    const auto end = std::chrono::steady_clock::now() + std::chrono::duration<double>(seconds);
    onAplicationQuit();
    while (batch_ && std::chrono::steady_clock::now() < end) {
        std::this_thread::sleep_for(std::chrono::milliseconds(5));
        tessel::Web::instance().update();
        if (!batch_) onAplicationQuit();  // the server was away, or there is more
    }
}

void GameActionProcessor::send() {
    sendsAgain_ = batch_ != nullptr;
    if (sendsAgain_) return;
    batch_ = std::make_unique<Batch>();
    batch_->requests = std::move(pendingRequests_);
    pendingRequests_.clear();
    if (GameContext::apiManager->loginInfo) return load();
    FrameSheduler::instance().executeAfterFrames(whileAlive(this, [this] { giveUp("There is no login"); }),
                                                 1);
}

void GameActionProcessor::load() {
    const std::shared_ptr<GameAction>& waiting = batch_->requests.back().waiting;
    if (waiting && waiting->traits().timeoutProgress > 0) {
        const auto showThatItWaits = [&loader = batch_->loader] {
            SceneGameProgressManager::instance().showProgress(loader, WithText::yes);
        };
        TimerHelper::setTimeout(whileAlive(&batch_->loader, showThatItWaits),
                                static_cast<float>(waiting->traits().timeoutProgress) / 1000);
    }
    const std::string url = prepareUrl(waiting ? waiting->traits().controller : Controller::PROCESS_ACTION);
    Log::i("flushAllActions Url " + DownloaderBase::urlForLog(url));
    batch_->loader.load(
        {.url = url, .urlVars = form(), .retries = 0, .ownErrorTracker = true},
        [this](std::string& body) { onAnswer(body); },
        [this](const std::string& error) { onFlushRetry(error); });
}

URLVariables GameActionProcessor::form() const {
    const int64_t now = tessel::Clock::instance().utc();
    URLVariables form;
    int count = 0;
    if (const auto& last = batch_->requests.back(); last.waiting) {
        form = last.vars;
        form.set("client_time", last.time);
    }
    for (const GameCommandRequest& request : batch_->requests) {
        if (request.waiting) continue;
        const auto name = [&](std::string_view variable) {
            return fmt::format("data_cmd[{}][{}]", count, variable);
        };
        for (const auto& [variable, value] : request.vars)
            form.set(name(variable), value);
        form.set(name("ago"), (now - request.time) / 1000);
        // By whole seconds alone, a crop could be harvested before it is ripe on the estate server.
        form.set(name("client_time"), request.time);
        count++;
    }

    const UserManager& users = UserManager::instance();
    if (const GameUser& player = *users.player(); users.sceneOwner()->isPlayer()) {
        form.set("storage_size_was", StorageManager::instance().storageCurrentSize());
        form.set("user_exp_was", player.exp());
        form.set("user_game_balance_was", player.game_coins);
        form.set("user_real_balance_was", player.premium);
    }
    const ApiManager& api = *GameContext::apiManager;
    if (api.isAdmin()) form.set("admin_api", "true");
    form.set("sent_server_time", TimeManager::instance().currentServerTimeInSeconds(now));
    form.set("sent_server_time_f", TimeManager::instance().currentServerTimeInMilliseconds(now));
    form.set("without_xor", "true");
    form.set("auth_key", api.loginInfo->authKey);
    form.set("session_key", sessionKey_);
    form.set("server_user_id", api.loginInfo->farmID);
    form.set("game_family_name", StaticConfig::GAME_FAMILY_NAME);
    return form;
}

std::string GameActionProcessor::prepareUrl(std::string_view controller, URLVariables query) {
    const LoginInfo& login = *GameContext::apiManager->loginInfo;
    query.set("config_revision", DynamicConfig::instance().configRevision());
    query.set("asset_revision", DynamicConfig::instance().assetRevision());
    query.set("auth_key_cash", login.authKey);
    query.set("version", ++syncVersion_);
    query.set("session_key_cash", sessionKey_);
    query.set("server_user_id_cash", login.farmID);
    query.set("game_family_name_cash", StaticConfig::GAME_FAMILY_NAME);
    return fmt::format("{}{}?{}", StaticConfig::instance().LOADER_PARAMS.gameServerUrl(), controller,
                       query.toString());
}

void GameActionProcessor::onAnswer(std::string& body) {
    const XmlDocument answer = XmlDocument::fromText(std::move(body));
    const XmlElement gameData = answer.findElement("game_data");
    if (const XmlElement notice = answer.findElement("notice"); notice && !gameData)
        return giveUp("The server can't take commands", notice.text());
    if (!gameData) return onFlushRetry("This is no answer of the game server");
    if (MessagesManager::tellsOfOtherSession(answer)) {
        if (isQuitting_ && pendingRequests_.empty()) batch_.reset();  // the server keeps them
        putBack();                                                    // for the next login
        if (!isQuitting_) MessagesManager::instance().loadState(answer);
        return finishSync();
    }

    gameData.read("session_key", sessionKey_);
    DynamicConfig::instance().newInstall = gameData.get("userInstall") == "true";
    const std::shared_ptr<GameAction> action = batch_->requests.back().waiting;
    batch_.reset();
    MessagesManager::instance().loadState(answer);
    // Without a command that waits, an answer only matters if the server took offence. A message may have
    // ended the game.
    const bool isDone =
        action ? action != actionInSync_ || apply(*action, answer) : !answer.hasElementWithTag("error");
    if (!isDone) showServerError();
    if (action) finishSync();
    if (sendsAgain_) send();
}

// An answer that only some managers have read leaves a game that fits nothing, so that counts as an error.
bool GameActionProcessor::apply(GameAction& action, const XmlDocument& answer) const {
    try {
        return action.applyServerSyncXML(answer);
    } catch (const std::exception& error) {
        Log::e(fmt::format("The answer to {} can't be read: {}", action.name(), error.what()),
               LogTag::COMMANDS);
        return false;
    }
}

// Nothing more is played on a state that the server doesn't share.
void GameActionProcessor::showServerError() {
    PlatformApiWrapper& platform = *GameContext::apiManager->platform;
    if (isQuitting_ || !platform.supportsSupportCenter())
        return reload(GameContext::text->get("UiServerErrorMessage"));
    queue_->enable = false;
    forceStopGameAction();
    platform.showErrorMessage();
}

void GameActionProcessor::onFlushRetry(const std::string& error) {
    if (batch_->retryCount < MAX_RETRY_COUNT) {
        batch_->retryCount++;
        Log::i(fmt::format("*** Server response retry *** {}", batch_->retryCount), LogTag::COMMANDS);
        return load();
    }
    giveUp(error);
}

void GameActionProcessor::giveUp(const std::string& error, const std::string& message) {
    putBack();
    timerToFlush_.reset();
    const std::string text = "GameActionProcessor error. Flush failed due to error: " + error;
    Log::e(text, LogTag::COMMANDS);
    Analytics::trackClientException(text);
    reload(message.empty() ? GameContext::text->get("msgServerFailNeedRestart") : message);
    finishSync();
}

// Whatever the server may not have had waits for the next request, in the old order.
void GameActionProcessor::putBack() {
    if (batch_) {
        std::ranges::move(pendingRequests_, std::back_inserter(batch_->requests));
        pendingRequests_ = std::move(batch_->requests);
        batch_.reset();
    }
    sendsAgain_ = false;
    std::erase_if(pendingRequests_, [](const GameCommandRequest& request) {
        return request.waiting && !request.waiting->traits().isSentAgain;
    });
    for (GameCommandRequest& request : pendingRequests_)
        request.waiting.reset();
}

void GameActionProcessor::reload(const std::string& message) const {
    if (!isQuitting_) Game::instance().reloadGame(message);
}

void GameActionProcessor::invokeController(std::string_view controller,
                                           std::function<void(const std::string&)> onComplete,
                                           std::function<void(const std::string&)> onError,
                                           URLVariables urlVars) {
    if (!GameContext::apiManager->loginInfo) {
        if (onError)
            FrameSheduler::instance().executeAfterFrames([onError] { onError("There is no login"); }, 1);
        return;
    }
    const LoginInfo& login = *GameContext::apiManager->loginInfo;
    urlVars.set("without_xor", true);
    urlVars.set("assync_invoke", controller);
    urlVars.set("server_user_id", login.farmID);
    urlVars.set("location_id", LocationManager::instance().currentLocation().id);
    const std::string url = prepareUrl(Controller::PROCESS, urlVars);
    Log::i("invokeController Url " + DownloaderBase::urlForLog(url));
    urlVars.set("auth_key", login.authKey);
    urlVars.set("session_key", sessionKey_);
    urlVars.set("game_family_name", StaticConfig::GAME_FAMILY_NAME);

    const auto loader = invoked_.emplace(invoked_.end());
    loader->load(
        {.url = url, .urlVars = std::move(urlVars)},
        [this, loader, onComplete](std::string& body) {
            const std::string answer = std::move(body);
            invoked_.erase(loader);
            onComplete(answer);
        },
        [this, loader, onError](const std::string& error) {
            invoked_.erase(loader);
            if (onError) onError(error);
        });
}

}  // namespace wrenholt
