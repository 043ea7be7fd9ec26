/*
 * Takes one command at a time from its start to its end. startSync() puts it into actionInSync_,
 * which holds back all others, and process() plays it, shows what it changed and gives its
 * variables to sender_. A command that needs no answer is finished at once. Any other stays in
 * actionInSync_ until the sender brings its answer, the news of another session or a failure, or
 * until abortLastLoader() gives up on it. finishSync() then frees the place and lets the queue
 * start the next. invokeController() stands beside all this and uses neither queue nor sender.
 */
#include "core/commands/game_action_processor.h"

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
#include "ui/windows/scene_game_progress_manager.h"
#include "ui/windows/ui_context.h"
#include "ui/windows/windows_manager.h"

namespace wrenholt {

GameActionProcessor::GameActionProcessor() {
    sender_.onTimeToSave.add(this, &GameActionProcessor::save);
    sender_.onAnswer.add(this, &GameActionProcessor::readAnswer);
    sender_.onOtherSession.add(this, &GameActionProcessor::endSession);
    sender_.onFailure.add(this, &GameActionProcessor::showFailure);
}

// The old queue is destroyed here, so a reference that actionsQueue() gave before is no longer
// valid. The new one must not be null, as nobody checks for that later.
void GameActionProcessor::initCommandsQueue(std::unique_ptr<ActionsQueue> queue) {
    queue_->clear(ActionsQueue::Remove::some);
    queue_ = std::move(queue);
}

// ---- Playing ----

void GameActionProcessor::startSync(std::shared_ptr<GameAction> action) {
    // The queue has to wait for finishSync(). A second command would push the first out of
    // actionInSync_, and the answer to that one would then be ignored.
    if (actionInSync_) throw tessel::ApplicationError("Already in sync");
    actionInSync_ = action;
    // Some commands fill their urlVars only in here, as GetUserData does, so it has to come before
    // process() hands them to the sender.
    action->onStartProcessAction();
    process(action);
}

void GameActionProcessor::process(const std::shared_ptr<GameAction>& action) {
    if (action->urlVars["command_location_number"].empty()) LocationManager::instance().tagCommand(*action);
    // Before it is played: the one with which a tutorial begins is none of the tutorial's.
    const bool isForAStep = TutorManager::instance().isInProgress();
    // False means that the local effect broke, so the command isn't sent: the game is loaded again
    // instead.
    if (!action->play()) {
        reload(GameContext::text->get("UiServerErrorMessage"));
        return finishSync();
    }
    // The cast gives null for a command without a target or with one that is no ObjectBase. There
    // is no return here: whether the command is sent is decided by shouldSkipRequest() below.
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
    if (waits) {
        // Has to be set before add(), which gets a copy of the variables. What is written to
        // urlVars after that doesn't reach the server.
        action->urlVars.set("client_action_sync", "true");
        showThatItWaits(action->traits().timeoutProgress);
    }
    // The sender gives the pointer in "waiting" back to readAnswer(). It is null for a command
    // that is finished right here, so nothing is applied to it later.
    sender_.add({.time = tessel::Clock::instance().utc(),
                 .vars = action->urlVars,
                 .waiting = waits ? action : nullptr,
                 .isHalfAStep = isForAStep});
    if (!waits) finishSync();
}

// The next command begins in here, so whatever ends the game comes first.
void GameActionProcessor::finishSync() {
    wait_.reset();
    // Emptied before the queue goes on, for processQueue() may call startSync(), which throws
    // while a command is still in here. It also makes a call without a command in sync harmless,
    // as when a request fails for which nobody waits.
    const std::shared_ptr<GameAction> action = std::move(actionInSync_);
    if (!action) return;
    Log::i(fmt::format("process queue finish command: {}", action->name()), LogTag::COMMANDS);
    // Called after a failure too, when no answer was applied. A command that needs to know the
    // difference must remember it, as GetUserData does with isLoaded_.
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
        // The name is copied because the command may be gone when the timer fires. If a name
        // stands in the list twice, each timer takes out one entry, so it stays frozen until the
        // last has fired.
        const auto thaw = [this, name = action.name()] {
            frozenGameActions_.erase(std::ranges::find(frozenGameActions_, name));
        };
        TimerHelper::setTimeout(whileAlive(this, thaw), seconds);
    }
    // Open windows show the new amounts only when the rewards have landed. The manager is looked
    // up at that moment, as it may be gone by then.
    const auto refresh = [] {
        if (WindowsManager::exists()) WindowsManager::instance().refreshOpened();
    };
    if (seconds > 0)
        TimerHelper::setTimeout(refresh, seconds);
    else
        refresh();
    // The answer to a waiting command is read later, with both lists empty, so what has been shown
    // here isn't there a second time.
    action.rewards.clear();
    action.events.clear();
}

void GameActionProcessor::showThatItWaits(int milliseconds) {
    wait_.emplace();
    if (milliseconds == 0 || isQuitting_) return;
    const auto show = [this] { SceneGameProgressManager::instance().showProgress(*wait_, WithText::yes); };
    // The timer is bound to the life of wait_, which finishSync() ends, so a quick answer shows no
    // progress. The cast comes before the division: 3500 gives 3.5 seconds, and 1 gives 0.001
    // where whole numbers would give 0.
    TimerHelper::setTimeout(whileAlive(&*wait_, show), static_cast<float>(milliseconds) / 1000);
}

bool GameActionProcessor::isFrozen(const GameAction& action) const {
    // Goes by the name alone, so the same command for another target is frozen as well.
    return std::ranges::find(frozenGameActions_, action.name()) != frozenGameActions_.end();
}

// Touches only what is queued. The command in sync goes on to its end in process(). Listeners get
// null if no command has failed.
void GameActionProcessor::stopGameActions(const GameAction* failedAction) {
    queue_->clear(ActionsQueue::Remove::some, failedAction);
    GameContext::eventManager->onStopGameAction.raise(const_cast<GameAction*>(failedAction));
}

void GameActionProcessor::forceStopGameAction() {
    queue_->clear(ActionsQueue::Remove::all);
}

// ---- Sending ----

void GameActionProcessor::abortLastLoader() {
    // Comes first, because finishSync() may start a command that gives the sender something new.
    sender_.takeBack();
    finishSync();
}

// What the server answers to "save_game" would undo a step that is half done.
void GameActionProcessor::save() {
    if (TutorManager::instance().isInProgress())
        sender_.sendNow();
    else
        queue_->enqueueAction(Command::SAVE_GAME);
}

std::string GameActionProcessor::sendBeforeQuit(double seconds) {
    // Never set back. Answers and failures may still come in while the sender waits, and from here
    // on they neither reload the game nor show progress.
    isQuitting_ = true;
    wait_.reset();  // the player may have to read why he had better stay
    return sender_.sendBeforeQuit(seconds);
}

void GameActionProcessor::readAnswer(const XmlDocument& answer, const std::shared_ptr<GameAction>& waiting) {
    DynamicConfig::instance().newInstall = answer.findElement("game_data").get("userInstall") == "true";
    MessagesManager::instance().loadState(answer);
    if (!waiting) {
        if (answer.hasElementWithTag("error")) showServerError();
        return;
    }
    // This also keeps a late answer, to a command that was given up, from finishing the one that
    // is in sync now.
    if (waiting != actionInSync_) return;  // a message has ended the game
    if (!apply(*waiting, answer)) showServerError();
    finishSync();
}

// An answer that only some managers have read leaves a game that fits nothing, so that counts as an error.
bool GameActionProcessor::apply(GameAction& action, const XmlDocument& answer) {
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
    // When the player is leaving, reload() does nothing either, so he sees no message at all.
    // Otherwise the queue is turned off before it is emptied, and finishSync() can't start
    // anything from it.
    if (isQuitting_ || !platform.supportsSupportCenter())
        return reload(GameContext::text->get("UiServerErrorMessage"));
    queue_->enable = false;
    forceStopGameAction();
    platform.showErrorMessage();
}

void GameActionProcessor::endSession(const XmlDocument& answer) {
    if (!isQuitting_) MessagesManager::instance().loadState(answer);
    finishSync();
}

void GameActionProcessor::showFailure(const std::string& error, const std::string& notice) {
    const std::string text = "GameActionProcessor error. Flush failed due to error: " + error;
    Log::e(text, LogTag::COMMANDS);
    Analytics::trackClientException(text);
    // A notice is meant for the player and reloads the game with that text. Without one the game
    // waits for the servers.
    if (!notice.empty())
        reload(notice);
    else if (!isQuitting_)
        Game::instance().awaitServers(GameContext::text->get("msgServerFailNeedRestart"));
    finishSync();
}

void GameActionProcessor::reload(const std::string& message) const {
    if (!isQuitting_) Game::instance().reloadGame(message);
}

void GameActionProcessor::invokeController(std::string_view controller,
                                           std::function<void(const std::string&)> onComplete,
                                           std::function<void(const std::string&)> onError,
                                           URLVariables urlVars) {
    // The error is put off by a frame, so the caller is never called back before this method has
    // returned. onError may be empty, onComplete may not.
    if (!GameContext::apiManager->loginInfo) {
        if (onError)
            FrameSheduler::instance().executeAfterFrames([onError] { onError("There is no login"); }, 1);
        return;
    }
    urlVars.set("without_xor", true);
    urlVars.set("assync_invoke", controller);
    urlVars.set("server_user_id", GameContext::apiManager->loginInfo->farmID);
    urlVars.set("location_id", LocationManager::instance().currentLocation().id);
    // The address is made, and logged, before sign() changes the variables, so what that adds
    // doesn't stand in it.
    const std::string url = writer_.url(Controller::PROCESS, urlVars);
    Log::i("invokeController Url " + DownloaderBase::urlForLog(url));
    writer_.sign(urlVars);

    // Several requests may be under way. In a list the iterator of each stays valid while others
    // come and go, so each can remove itself.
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
