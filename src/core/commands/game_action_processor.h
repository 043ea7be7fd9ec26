// Talks to the game server about commands. It runs the local effect of each command that the queue hands it,
// and sends it: at once if it waits for the answer, else together with others, so long after the first of
// them as the platform says, and whenever the player leaves.
//
// No command is lost and none counts twice, whatever happens on the way. There is only one request at a time,
// and what was in one that got no answer stands first in the next one. By the session key, which changes with
// every answer, the server knows what it has had before.
#pragma once

#include <functional>
#include <list>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "core/commands/actions_queue.h"
#include "core/commands/request_writer.h"
#include "core/commands/unsent_commands.h"
#include "core/resources/tessel_data_downloader.h"
#include "core/startup/singleton.h"
#include "core/time/game_frame_timer.h"

namespace wrenholt {

class GameActionProcessor : public Singleton<GameActionProcessor>, public tessel::Trackable {
public:
    static constexpr int MAX_RETRY_COUNT = 6;

    GameActionProcessor();
    ~GameActionProcessor();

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
    void loadOldRequest();

    // The player leaves, and may never come back: sends what waits.
    void onAplicationQuit();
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
    struct Batch {
        std::vector<GameCommandRequest> requests;
        int retryCount = 0;
        TesselDataDownloader loader;
    };

    void process(const std::shared_ptr<GameAction>& action);
    void finishSync();
    void showChanges(GameAction& action);

    void startFlushTimer();
    void flush();
    void send(UnsentCommands::Which which);
    void load();

    void onAnswer(std::string& body);
    bool apply(GameAction& action, const XmlDocument& answer) const;
    void onFlushRetry(const std::string& error);
    void showServerError();
    // The message is for the player, in place of the usual one.
    void giveUp(const std::string& error, const std::string& message = {});
    void putBack();
    void reload(const std::string& message) const;

    std::unique_ptr<ActionsQueue> queue_ = std::make_unique<ActionsQueue>();
    std::shared_ptr<GameAction> actionInSync_;
    std::vector<std::string> frozenGameActions_;

    UnsentCommands unsent_;
    GameFrameTimer timerToFlush_{0};                  // runs while there is something to save
    std::unique_ptr<Batch> batch_;                    // under way
    std::optional<UnsentCommands::Which> sendsNext_;  // as soon as that is answered
    bool isQuitting_ = false;
    std::string notice_;  // why the server can't take any, in words for the player
    RequestWriter writer_;

    std::list<TesselDataDownloader> invoked_;
};

}  // namespace wrenholt
