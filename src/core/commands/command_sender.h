// Brings the player's commands to the game server: at once if one waits for the answer, else together with
// others, so long after the first of them as the platform says, and whenever the player leaves.
//
// No command is lost and none counts twice, whatever happens on the way. There is only one request at a time,
// and what was in one that got no answer stands first in the next one. By the session key, which changes with
// every answer, the server knows what it has had before.
#pragma once

#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "core/commands/unsent_commands.h"
#include "core/data/xml_document.h"
#include "core/resources/tessel_data_downloader.h"
#include "core/time/game_frame_timer.h"
#include "tessel/base/event.h"

namespace wrenholt {

class RequestWriter;

class CommandSender : public tessel::Trackable {
public:
    static constexpr int MAX_RETRY_COUNT = 6;

    explicit CommandSender(RequestWriter& writer);

    void add(GameCommandRequest command);
    // Doesn't wait for more of them.
    void sendNow();
    // Waits no longer for the answer. The commands go with the next request.
    void takeBack();
    // Before the player's state is fetched, when the game starts anew. What a tutorial's step had begun
    // counts no more.
    void forgetHalfAStep();
    // Stays until the server has everything, so many seconds at most. Gives nothing, or what to tell the
    // player if something is left.
    std::string sendBeforeQuit(double seconds);

    // Commands have waited long enough. Raised again and again until they are sent, be it by sendNow() or
    // with one that waits for the answer.
    tessel::Event<> onTimeToSave;

    // Each request that isn't taken back ends with one of these. After the last two, no command waits for an
    // answer any more.

    // The server has played it: the answer, and the command that waited for it, if one did.
    tessel::Event<const XmlDocument&, const std::shared_ptr<GameAction>&> onAnswer;
    // Somebody else has logged in, and the server has played nothing.
    tessel::Event<const XmlDocument&> onOtherSession;
    // The error, and what the server wants the player to read, if it could say so.
    tessel::Event<const std::string&, const std::string&> onFailure;

private:
    struct Batch {
        std::vector<GameCommandRequest> commands;
        int retryCount = 0;
        GameFrameTimer pause{0};  // before it is sent again
        TesselDataDownloader loader;
    };

    bool hasToSend(UnsentCommands::Which which) const { return !areKept_ && unsent_.any(which); }
    void send(UnsentCommands::Which which);
    void load();
    void onLoaded(std::string& body);
    void retry(const std::string& error);
    void giveUp(const std::string& error, const std::string& notice = {});

    RequestWriter& writer_;

    UnsentCommands unsent_;
    bool areKept_ = false;            // by the server, until the player logs in again
    GameFrameTimer timerToFlush_{0};  // from the first command that waits until all are sent or taken back
    std::unique_ptr<Batch> batch_;    // under way
    std::optional<UnsentCommands::Which> sendsNext_;  // as soon as that is answered
    std::string notice_;  // why the server can't take any, in words for the player
};

}  // namespace wrenholt
