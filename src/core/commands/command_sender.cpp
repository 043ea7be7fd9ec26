#include "core/commands/command_sender.h"

#include <thread>

#include "core/commands/game_action.h"
#include "core/commands/messages_manager.h"
#include "core/commands/request_writer.h"
#include "core/data/log.h"
#include "core/localization/localization_manager.h"
#include "core/startup/game_context.h"
#include "core/time/frame_sheduler.h"
#include "platform/login/api_manager.h"
#include "tessel/net/web_request.h"

namespace wrenholt {

CommandSender::CommandSender(RequestWriter& writer) : writer_(writer) {
    timerToFlush_.onTick.add(this, [this] { onTimeToSave.raise(); });
}

void CommandSender::add(GameCommandRequest command) {
    const bool waits = command.waiting != nullptr;
    unsent_.add(std::move(command));
    areKept_ = false;
    if (waits) return send(UnsentCommands::Which::all);
    // It counts from the first command that waits, however many follow.
    if (timerToFlush_.isRunning() || !unsent_.any(UnsentCommands::Which::thatCount)) return;
    timerToFlush_.init(static_cast<float>(GameContext::apiManager->platform->defaultMaxSyncDelay()), 0);
    timerToFlush_.start();
}

void CommandSender::sendNow() {
    if (GameContext::apiManager->loginInfo) send(UnsentCommands::Which::thatCount);
}

void CommandSender::send(UnsentCommands::Which which) {
    if (!hasToSend(which)) return;
    timerToFlush_.reset();
    if (batch_) {
        sendsNext_ = std::max(which, sendsNext_.value_or(which));
        return;
    }
    batch_ = std::make_unique<Batch>();
    batch_->commands = unsent_.take(which);
    if (unsent_.any(which)) sendsNext_ = which;
    batch_->pause.onTick.add(this, &CommandSender::load);
    if (GameContext::apiManager->loginInfo) return load();
    const auto fail = [this] { giveUp("There is no login"); };
    FrameSheduler::instance().executeAfterFrames(whileAlive(&batch_->loader, fail), 1);
}

void CommandSender::load() {
    const std::shared_ptr<GameAction>& waiting = batch_->commands.back().waiting;
    const std::string url = writer_.url(waiting ? waiting->traits().controller : Controller::PROCESS_ACTION);
    Log::i("flushAllActions Url " + DownloaderBase::urlForLog(url));
    batch_->loader.load(
        {.url = url, .urlVars = writer_.form(batch_->commands), .retries = 0, .ownErrorTracker = true},
        [this](std::string& body) { onLoaded(body); }, [this](const std::string& error) { retry(error); });
}

void CommandSender::onLoaded(std::string& body) {
    const XmlDocument answer = XmlDocument::fromText(std::move(body));
    const XmlElement gameData = answer.findElement("game_data");
    if (const XmlElement notice = answer.findElement("notice"); notice && !gameData)
        return giveUp("The server can't take commands", GameContext::text->getNoticeString(notice.text()));
    if (!gameData) return retry("This is no answer of the game server");
    if (MessagesManager::tells(answer, MessagesManager::OTHER_SESSION)) {
        // If something has come since, all must go once more: each request holds those that the last one
        // held.
        areKept_ = !unsent_.any(UnsentCommands::Which::thatCount);
        takeBack();
        return onOtherSession.raise(answer);
    }

    gameData.read("session_key", writer_.sessionKey);
    const std::shared_ptr<GameAction> waiting = batch_->commands.back().waiting;
    batch_.reset();
    onAnswer.raise(answer, waiting);
    // Not before: the answer may end the game, or start a command that takes them along.
    if (const auto next = std::exchange(sendsNext_, {})) send(*next);
}

void CommandSender::retry(const std::string& error) {
    if (batch_->retryCount == MAX_RETRY_COUNT) return giveUp(error);
    batch_->retryCount++;
    Log::i(fmt::format("*** Server response retry *** {}", batch_->retryCount), LogTag::COMMANDS);
    // A server that is just being started again refuses at once, and is there some seconds later.
    batch_->pause.init(static_cast<float>(batch_->retryCount), 1);
    batch_->pause.start();
}

void CommandSender::giveUp(const std::string& error, const std::string& notice) {
    notice_ = notice;
    takeBack();
    onFailure.raise(error, notice);
}

// Whatever the server may not have had waits for the next request, in the old order.
void CommandSender::takeBack() {
    timerToFlush_.reset();
    sendsNext_.reset();
    if (batch_) unsent_.putBack(std::move(batch_->commands));
    batch_.reset();
}

void CommandSender::forgetHalfAStep() {
    unsent_.forgetHalfAStep();
    if (unsent_.size() > 0) Log::i(fmt::format("found not saved game requests: {}", unsent_.size()));
}

std::string CommandSender::sendBeforeQuit(double seconds) {
    const auto end = std::chrono::steady_clock::now() + std::chrono::duration<double>(seconds);
    notice_.clear();
    sendNow();
    while (batch_ && notice_.empty() && std::chrono::steady_clock::now() < end) {
        if (batch_->pause.isRunning()) {  // no frame comes any more to end it
            batch_->pause.reset();
            load();
        }
        std::this_thread::sleep_for(std::chrono::milliseconds(5));
        tessel::Web::instance().update();
        if (!batch_ && notice_.empty()) sendNow();  // the server was away, or there is more
    }
    if (!batch_ && !hasToSend(UnsentCommands::Which::thatCount)) return {};
    return notice_.empty() ? GameContext::text->get("msgServerFailNeedRestart") : notice_;
}

}  // namespace wrenholt
