// Plays the commands that the queue hands it, one after the other, and shows what they change. The
// CommandSender brings them to the game server. If one waits for the answer, so do all behind it.
//
// Where client and server no longer agree, or the server is gone, the game begins anew.
#pragma once

#include <functional>
#include <list>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "core/commands/actions_queue.h"
#include "core/commands/command_sender.h"
#include "core/commands/request_writer.h"
#include "core/resources/tessel_data_downloader.h"
#include "core/startup/singleton.h"

namespace wrenholt {

class GameActionProcessor : public Singleton<GameActionProcessor>, public tessel::Trackable {
public:
    GameActionProcessor();

    static ActionsQueue& actionsQueue() { return *instance().queue_; }
    void initCommandsQueue(std::unique_ptr<ActionsQueue> queue);

    // For the queue
    void startSync(std::shared_ptr<GameAction> action);
    const GameAction* actionInSync() const { return actionInSync_.get(); }
    bool isFrozen(const GameAction& action) const;

    // Drops what the player had begun, as when a tutorial or a new level takes over, or a command failed.
    void stopGameActions(const GameAction* failedAction = nullptr);
    // Drops all that hasn't run yet.
    void forceStopGameAction();
    // Waits no longer for the answer. The commands go with the next request.
    void abortLastLoader();
    // Before the player's state is fetched, when the game starts anew.
    void loadOldRequest() { sender_.forgetHalfAStep(); }

    // The player leaves, and may never come back: sends what waits.
    void onAplicationQuit() { sender_.sendNow(); }
    // The same when the program ends: stays until the server has everything, so many seconds at most. Gives
    // nothing, or what to tell the player if something is left.
    std::string sendBeforeQuit(double seconds = 3);

    // Asks the server something that is no command. Calls one of the two in a later frame.
    void invokeController(std::string_view controller,
                          std::function<void(const std::string& body)> onComplete,
                          std::function<void(const std::string& message)> onError = {},
                          URLVariables urlVars = {});
    // A secret: nobody but the server is told.
    const std::string& sessionKey() const { return writer_.sessionKey; }

private:
    void process(const std::shared_ptr<GameAction>& action);
    void finishSync();
    void showChanges(GameAction& action);
    void showThatItWaits(int milliseconds);

    void save();
    void readAnswer(const XmlDocument& answer, const std::shared_ptr<GameAction>& waiting);
    static bool apply(GameAction& action, const XmlDocument& answer);
    void showServerError();
    void endSession(const XmlDocument& answer);
    void showFailure(const std::string& error, const std::string& notice);
    void reload(const std::string& message) const;

    std::unique_ptr<ActionsQueue> queue_ = std::make_unique<ActionsQueue>();
    std::shared_ptr<GameAction> actionInSync_;
    std::optional<tessel::Trackable> wait_;  // for the answer. The player sees it if it is long
    std::vector<std::string> frozenGameActions_;
    bool isQuitting_ = false;  // the game begins anew no more, whatever happens

    RequestWriter writer_;
    CommandSender sender_{writer_};
    std::list<TesselDataDownloader> invoked_;
};

}  // namespace wrenholt
