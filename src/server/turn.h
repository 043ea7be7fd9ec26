// One request's turn at a player's game: plays the commands that the server hasn't had yet, saves, and
// answers. Meanwhile a feature's share finds here what no manager knows, the other players above all:
//
//     void sendGift(GameAction& action) {                                 // the `decide` of its writer
//         Turn& turn = Turn::current();
//         const std::optional<Player> receiver = turn.players.get(action.urlVars["friend_id"]);
//         if (!receiver) return turn.tell("neighbour_id_not_found");
//         turn.players.run("INSERT INTO gifts VALUES (?, ?, ?)", {turn.farmID(), receiver->farmID, item});
//     }
//
// All of it is in the request's transaction, and happens once however often the request comes. The state of
// the player himself is changed through his managers only.
#pragma once

#include <chrono>
#include <string>
#include <string_view>

#include "server/economy/ledger.h"
#include "server/players.h"
#include "server/server_options.h"
#include "server/social/cards.h"

namespace wrenholt {

enum class PaymentPlatform;
class PlayedGame;
class Session;
struct GameRequest;
struct SentCommand;

class Turn {
public:
    // Throws ApplicationError between two requests.
    static Turn& current();

    Players& players;
    Cards cards;
    const std::string& farmID() const { return player_.farmID; }
    // Adds a message to the answer, by one of the codes that the client's MessagesManager knows.
    void tell(std::string_view code, const tessel::Json& attributes = {});
    // Somebody else has changed what the command relies on, a moment before. The player reads so, by such a
    // code, and the answer brings how things stand. Whatever else in this request follows from it is no fault
    // either.
    void overrule(std::string_view code = {});
    bool hasOverruled() const { return hasOverruled_; }
    // What the client did can't have been at that time. It reads the whole state anew, and the player sees
    // his estate come again, without a word.
    void sendBack();
    // What the client has done a moment too early may wait until then. 0 if the time is the client's own.
    int64_t latest() const;
    // What the calendar shows, in milliseconds since 1970: for whatever he reads as a date. The ServerTime
    // may be another one.
    int64_t date() const;
    // When he was last heard before this request, in seconds since 1970.
    int64_t lastSeen() const { return player_.savedAt; }
    // False once he has deleted his account.
    bool hasEstate(const std::string& farmID) const;
    // Another player's home, as a visitor sees it.
    XmlElement fieldOf(const std::string& host) const;
    const PlayedGame& game() const { return game_; }

    // False for a command that only asks how things stand.
    bool decidesAfter(std::string_view command) const;

    // ---- For the GamePages ----
    Turn(Players& all, Session& session, PlayedGame& game, const GameRequest& request);
    Turn(const Turn&) = delete;
    ~Turn();

    // False if there are so many that others shall have their turn first.
    bool playCommands();
    void save();
    // What stands in the answer, once all is played and saved.
    std::string answer();

    const ServerOptions& options() const;

private:
    void play(const SentCommand& command);
    PaymentPlatform pricePlatform() const;
    void load(std::optional<int64_t> loginTime);
    void keepState();
    bool playRefused();
    bool isOver();
    void playBelated(const SentCommand& command, int64_t lastKnownId);
    XmlElement visitedField() const;

    static inline Turn* current_ = nullptr;

    Session& session_;
    PlayedGame& game_;
    const GameRequest& request_;
    Player player_;
    std::optional<Ledger> ledger_;  // once his game is loaded
    int64_t lastItemId_ = 0;        // before the commands
    bool isNew_;                    // this is the first that he has saved
    bool hasOverruled_;
    bool isSentBack_ = false;
    std::optional<std::chrono::steady_clock::time_point> begin_;  // of the first command
};

}  // namespace wrenholt
