// The players of the estate server, and all that it remembers of them. Each is a JSON object in a file of its
// own, which always holds the last state that was put, whole:
//
//     Json player = players.get(farmID);                     // missing for an unknown farm
//     player.child("user").set("game_coins", 500);
//     players.put(player);
//
// Its members: "farm_id", "created_at" and "last_updated_at" in seconds; "logins" and "auth_key", by which
// LoginPages knows the player; "user_lang"; and "user", the player's own values under the names by which the
// client gets them: "level", "exp", "gold", "game_coins".
#pragma once

#include <filesystem>
#include <map>
#include <string>
#include <string_view>

#include "tessel/data/json.h"

namespace wrenholt {

class Players {
public:
    explicit Players(std::filesystem::path folder);

    tessel::Json get(std::string_view farmID) const;
    // For a player whom get() or add() gave. Throws ApplicationError if the disk does not take it: whoever
    // asked for the change must not believe that it happened.
    void put(const tessel::Json& player);
    // Gives the new player a farm's id, and gives it back so.
    tessel::Json add(tessel::Json player);

    // By the ids of their farms.
    const std::map<std::string, tessel::Json, std::less<>>& all() const { return players_; }

private:
    std::filesystem::path folder_;
    std::map<std::string, tessel::Json, std::less<>> players_;
};

}  // namespace wrenholt
