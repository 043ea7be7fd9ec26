// The players of the estate server, as they stand in its one file. An object of this class is a transaction,
// however many players that touches; every request has one:
//
//     Players players(folder);
//     Player player = *players.get(farmID);
//     player.state = ...;
//     players.put(player);
//     players.commit();
//
// What passes between players has tables of its own, in players.cpp. Their rows name their players with
// "REFERENCES players ON DELETE CASCADE", so that nothing outlives an account.
#pragma once

#include <optional>
#include <string>
#include <string_view>

#include "server/database.h"

namespace wrenholt {

struct Player {
    std::string farmID;
    int64_t savedAt = 0;     // in seconds since 1970. The times in the state count from there
    std::string state = {};  // as the first answer of a game has it. Empty before he has played
};

// What a player's client shall hear at once, if it is connected: a service message of the chat.
struct Notice {
    std::string farmID;
    std::string_view type;  // of ServiceMessageTypes
    tessel::Json details = tessel::Json::object();
};

class Players : public Database {
public:
    static constexpr const char* fileName = "players.sqlite";

    explicit Players(const std::filesystem::path& folder);

    std::optional<Player> get(std::string_view farmID);
    void put(const Player& player);
    // With an id that no farm ever had. Those up to 1000 are the residents'.
    Player add(int64_t time);
    // With all that belongs to him.
    void remove(std::string_view farmID);
    // In a table that only grows: of his rows so many stay, the last ones.
    void keepLast(std::string_view table, std::string_view farmID, int most);

    // Leaves once all this counts. Of each kind he gets one, as it makes him ask for all that is new.
    void tell(Notice notice);
    std::vector<Notice> takeNotices() { return std::exchange(notices_, {}); }

    struct KnownKey {
        std::string key, farmID;
    };
    std::optional<KnownKey> knownKey;  // of the player who asks, once he has proved who he is

private:
    std::vector<Notice> notices_;
};

}  // namespace wrenholt
