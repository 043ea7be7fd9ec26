#include "core/commands/game_action_processor.h"

#include <thread>

#include "core/commands/messages_manager.h"
#include "core/config/dynamic_config.h"
#include "core/data/log.h"
#include "core/localization/localization_manager.h"
#include "core/startup/game.h"
#include "core/startup/game_context.h"
#include "core/startup/game_event_manager.h"
#include "core/time/frame_sheduler.h"
#include "core/time/timer_helper.h"
#include "economy/drops/drop_manager.h"
#include "economy/shop/enough_resource_info_helper.h"
#include "guidance/tutorial/tutor_manager.h"
#include "objects/model/object_base.h"
#include "platform/analytics/analytics.h"
#include "platform/login/api_manager.h"
#include "quests/locations/location_manager.h"
#include "tessel/base/clock.h"
#include "tessel/base/errors.h"
#include "tessel/net/web_request.h"
#include "ui/windows/scene_game_progress_manager.h"
#include "ui/windows/ui_context.h"
#include "ui/windows/windows_manager.h"

namespace wrenholt {

GameActionProcessor::GameActionProcessor() {
    timerToFlush_.onTick.add(this, &GameActionProcessor::flush);
}

GameActionProcessor::~GameActionProcessor() = default;

void GameActionProcessor::initCommandsQueue(std::unique_ptr<ActionsQueue> queue) {
    queue_->clear(ActionsQueue::Remove::some);
    queue_ = std::move(queue);
}

void GameActionProcessor::startSync(std::shared_ptr<GameAction> action) {
    if (actionInSync_) throw tessel::ApplicationError("Already in sync");
    actionInSync_ = action;
    action->onStartProcessAction();
    process(action);
}

void GameActionProcessor::process(const std::shared_ptr<GameAction>& action) {
    if (action->urlVars["command_location_number"].empty()) LocationManager::instance().tagCommand(*action);
    // Before it is played: the one with which a tutorial begins is none of the tutorial's.
    const bool isForAStep = TutorManager::instance().isInProgress();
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
        return finishSync();
    }

    // The log tells who wrote the command of what the server won't hear.
    static_cast<void>(action->heard(action->urlVars));
    showChanges(*action);
    const bool waits = action->needServerSyncRequest();
    if (waits) action->urlVars.set("client_action_sync", "true");
    unsent_.add({.time = tessel::Clock::instance().utc(),
                 .vars = action->urlVars,
                 .waiting = waits ? action : nullptr,
                 .isHalfAStep = isForAStep});
    if (action->name() == Command::FINISH_TUTOR_STEP) unsent_.completeStep();
    if (waits) return send(UnsentCommands::Which::all);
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

void GameActionProcessor::stopGameActions(const GameAction* failedAction) {
    queue_->clear(ActionsQueue::Remove::some, failedAction);
    GameContext::eventManager->onStopGameAction.raise(const_cast<GameAction*>(failedAction));
}

void GameActionProcessor::forceStopGameAction() {
    queue_->clear(ActionsQueue::Remove::all);
}

void GameActionProcessor::abortLastLoader() {
    putBack();
    finishSync();
}

void GameActionProcessor::loadOldRequest() {
    unsent_.forgetHalfAStep();
    if (unsent_.size() > 0) Log::i(fmt::format("found not saved game requests: {}", unsent_.size()));
}

// ---- When it is sent ----

// It counts from the first command that waits, however many follow.
void GameActionProcessor::startFlushTimer() {
    if (timerToFlush_.isRunning() || !unsent_.any(UnsentCommands::Which::thatCount)) return;
    timerToFlush_.init(static_cast<float>(GameContext::apiManager->platform->defaultMaxSyncDelay()), 0);
    timerToFlush_.start();
}

// What the server answers to "save_game" would undo a step that is half done.
void GameActionProcessor::flush() {
    if (actionInSync_) return;  // all that waited has gone with it
    if (TutorManager::instance().isInProgress())
        send(UnsentCommands::Which::thatCount);
    else
        queue_->enqueueAction(Command::SAVE_GAME);
}

void GameActionProcessor::onAplicationQuit() {
    if (GameContext::apiManager->loginInfo) send(UnsentCommands::Which::thatCount);
}

std::string GameActionProcessor::sendBeforeQuit(double seconds) {
    isQuitting_ = true;
    notice_.clear();
    if (batch_ && batch_->retryCount > 0) {  // no frame comes any more to end its pause
        batch_->loader.abort();
        load();
    }
    const auto end = std::chrono::steady_clock::now() + std::chrono::duration<double>(seconds);
    onAplicationQuit();
    while (batch_ && notice_.empty() && std::chrono::steady_clock::now() < end) {
        std::this_thread::sleep_for(std::chrono::milliseconds(5));
        tessel::Web::instance().update();
        if (!batch_ && notice_.empty()) onAplicationQuit();  // the server was away, or there is more
    }
    if (!batch_ && !unsent_.any(UnsentCommands::Which::thatCount)) return {};
    return notice_.empty() ? GameContext::text->get("msgServerFailNeedRestart") : notice_;
}

void GameActionProcessor::send(UnsentCommands::Which which) {
    if (!unsent_.any(which)) return;
    if (batch_) {
        sendsNext_ = std::max(which, sendsNext_.value_or(which));
        return;
    }
    batch_ = std::make_unique<Batch>();
    batch_->requests = unsent_.take(which);
    timerToFlush_.reset();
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
    const std::string url = writer_.url(waiting ? waiting->traits().controller : Controller::PROCESS_ACTION);
    Log::i("flushAllActions Url " + DownloaderBase::urlForLog(url));
    batch_->loader.load(
        {.url = url, .urlVars = writer_.form(batch_->requests), .retries = 0, .ownErrorTracker = true},
        [this](std::string& body) { onAnswer(body); },
        [this](const std::string& error) { onFlushRetry(error); });
}

void GameActionProcessor::onAnswer(std::string& body) {
    const XmlDocument answer = XmlDocument::fromText(std::move(body));
    const XmlElement gameData = answer.findElement("game_data");
    if (const XmlElement notice = answer.findElement("notice"); notice && !gameData) {
        notice_ = GameContext::text->getNoticeString(notice.text());
        return giveUp("The server can't take commands", notice_);
    }
    if (!gameData) return onFlushRetry("This is no answer of the game server");
    if (MessagesManager::tells(answer, MessagesManager::OTHER_SESSION)) {
        // The server keeps them for the next login.
        if (isQuitting_ && !unsent_.any(UnsentCommands::Which::all)) batch_.reset();
        putBack();
        if (!isQuitting_) MessagesManager::instance().loadState(answer);
        return finishSync();
    }

    gameData.read("session_key", writer_.sessionKey);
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
    if (const auto next = std::exchange(sendsNext_, {})) send(*next);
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
        if (isQuitting_) return load();
        // A server that is just being started again refuses at once, and is there some seconds later.
        TimerHelper::setTimeout(whileAlive(&batch_->loader, [this] { load(); }),
                                static_cast<float>(batch_->retryCount));
        return;
    }
    giveUp(error);
}

void GameActionProcessor::giveUp(const std::string& error, const std::string& message) {
    putBack();
    const std::string text = "GameActionProcessor error. Flush failed due to error: " + error;
    Log::e(text, LogTag::COMMANDS);
    Analytics::trackClientException(text);
    if (!message.empty())
        reload(message);
    else if (!isQuitting_)
        Game::instance().awaitServers(GameContext::text->get("msgServerFailNeedRestart"));
    finishSync();
}

// Whatever the server may not have had waits for the next request, in the old order: the one with which the
// game starts anew.
void GameActionProcessor::putBack() {
    timerToFlush_.reset();
    sendsNext_.reset();
    if (batch_) unsent_.putBack(std::move(batch_->requests));
    batch_.reset();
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
    urlVars.set("without_xor", true);
    urlVars.set("assync_invoke", controller);
    urlVars.set("server_user_id", GameContext::apiManager->loginInfo->farmID);
    urlVars.set("location_id", LocationManager::instance().currentLocation().id);
    const std::string url = writer_.url(Controller::PROCESS, urlVars);
    Log::i("invokeController Url " + DownloaderBase::urlForLog(url));
    writer_.sign(urlVars);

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
