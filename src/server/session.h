// A player's time with the server, from one login to the next. Only his newest session is listened to.
//
// A client that gets no answer sends the same commands again, with others behind them; it can't know whether
// they arrived. So every answer brings a new session key, and of what comes again under an old one only the
// new commands count. That holds across logins too: a client that another one has pushed aside logs in again,
// and brings what it could not get rid of under the key that it had.
//
// No key is kept, only its digest.
#pragma once

#include <optional>
#include <string>
#include <string_view>

#include "server/game_time.h"
#include "tessel/data/json.h"

namespace wrenholt {

class Players;
struct GameRequest;

class Session {
public:
    // Gives the key that every request of the new session has to carry.
    static std::string begin(Players& players, std::string_view farmID);
    // Whether it is the key of one of his sessions. Enough to speak for him where nothing is played.
    static bool isKeyOf(Players& players, std::string_view farmID, std::string_view authKey);
    // Nothing for a stranger, or for one who has logged in elsewhere since.
    static std::optional<Session> of(Players& players, const GameRequest& request);
    // For the latter: the session in which he was last heard.
    static std::optional<Session> formerOf(Players& players, const GameRequest& request);

    int64_t id() const { return row_["id"].asLong(); }
    std::string farmID() const { return row_["farm_id"].asText(); }  // in its true form

    // False for a request that the client gave up long ago: its commands have come in another one.
    bool accept(const GameRequest& request);
    void save() const;

    std::string nextKey;  // for the answer

    // What became of the request, if it has come before
    int64_t played = 0;   // so many of the commands that the client sends again
    std::string asked;    // the last of those that it doesn't
    std::string remarks;  // errors and messages, as they stand in the answer

    // Of the session in which the commands were given. Nothing before its login.
    std::optional<GameTime> gameTime;

    // The commands were given in an earlier session, and another client may have played since.
    bool isBelated = false;
    // Of the objects that the client knew of after the last answer.
    int64_t lastItemId = 0;
    void becomeBelated(int64_t lastKnownItem) {
        isBelated = true;
        lastItemId = lastKnownItem;
    }

private:
    Session(Players& players, tessel::Json row);

    bool follow(const tessel::Json& row, const std::string& key);

    Players* players_;
    tessel::Json row_;
    std::string lastKey_;
};

}  // namespace wrenholt
