// The players that the server keeps itself, so that somebody who plays alone has company. They are made from
// the setting "residents", by their farm ids, and have rows in "players" and "cards" like everybody else.
// They never take a turn: what one of them does, a share decides at once for the player who is concerned.
//
//     if (Residents::has(receiver)) turn.players.run("INSERT INTO gifts ...");   // he gives one back
//     for (const auto& [farmID, resident] : Residents::all().members()) ...      // with the keys of any
//     feature
#pragma once

#include <cstdint>
#include <string_view>

#include "core/data/xml_element.h"
#include "tessel/data/json.h"

namespace wrenholt {

class Players;

struct Residents {
    // No other player has a farm id as low as this.
    static constexpr int LAST_FARM_ID = 1000;
    // SQL for the score of one in a contest: so many points a day for each level, in good contests half as
    // many again, in bad ones only half. It takes those points, the contest's seconds so far and its luck.
    static constexpr std::string_view CONTEST_SCORE =
        "? * level * ? * (50 + (farm_id * ? + farm_id * 37) % 97) / 8640000";
    // By the contest's number. Between two that follow each other there is no rule that a player could see.
    static constexpr int64_t luckOf(int64_t number) { return number * number % 10007 * number % 10007; }

    static tessel::Json all();
    static bool has(std::string_view farmID) { return all().has(farmID); }

    // Gives them their rows, or brings these up to date.
    static void settle(Players& players, int64_t now);
    // Lays out his estate on a field as a new player has it. None is ever stored.
    static void plant(XmlElement field, std::string_view farmID);
};

}  // namespace wrenholt
