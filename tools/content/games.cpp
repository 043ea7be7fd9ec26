/*
 * Adds the mini games to the list of trades, with chance replaced by averages. A life becomes
 * pieces, pieces merge into higher ones, and a piece is turned in for its reward; a shooting range
 * becomes one trade for a whole series of shots.
 */
#include "games.h"

#include <algorithm>
#include <fmt/format.h>

namespace wrenholt {
namespace {

// Two pieces, or one and an upgrade, become the next one of their chain.
void addPieces(std::vector<Trade>& trades, const Json& items) {
    for (const auto& [name, item] : items.items()) {
        if (item.value("superClass", "") != "mini_game_combinations_object_base") continue;
        // The reference is good only until the next push_back, which may move the trades, so the
        // prize is finished first.
        Trade& prize = trades.emplace_back(Trade{.item = name, .action = "reward"});
        addDrops(prize.goods, item["objectStates"][0]["drop"].value("reward", Json::array()));
        prize.goods[name] -= 1;
        const std::string next = item.value("levelUpObject", "");
        if (next.empty()) continue;
        trades.push_back({.item = name, .action = "merge", .goods = {{name, -2}, {next, 1}}});
        trades.push_back({.item = name,
                          .action = "upgrade",
                          .goods = {{name, -1}, {"combination_game_buff_upgrade", -1}, {next, 1}}});
    }
}

// Each move brings a piece.
void addBoards(std::vector<Trade>& trades, const Json& settings) {
    for (const char* type : {"combinations_game_type1_settings", "combinations_game_type2_settings"})
        for (const Json& variant : settings.value(type, Json::array()))
            for (const Json& level : variant["levels"]) {
                // Steps and pieces add up: 20 and 5 turn one life into 25 of the first
                // spawn_object.
                const double pieces =
                    level["settings"].value("steps", 0.0) + level["settings"].value("pieces", 0.0);
                trades.push_back(
                    {.item = "combinations_game",
                     .action = "start_game",
                     .goods = {{"combination_game_lives", -1}, {level["spawn_object"][0], pieces}}});
            }
}

// The last two rungs that were reached are paid.
Goods prizeOf(const Json& range, int score, double promotion) {
    Goods prize;
    std::vector<Json> reached;
    for (const Json& rung : range["shootingRewards"])
        if (rung["required_score"] <= score) reached.push_back(rung["reward"]);
    // With rungs at 10, 20 and 30, a score of 25 pays those of 10 and 20, so the list must ascend.
    // The min keeps the unsigned index from wrapping when fewer than two are reached. The
    // promotion raises the last rung alone, and only at full score.
    for (size_t i = reached.size() - std::min<size_t>(reached.size(), 2); i < reached.size(); i++) {
        const bool isLast = i + 1 == reached.size() && score >= range["maxScore"];
        addDrops(prize, reached[i], isLast ? promotion : 1);
    }
    return prize;
}

// He shoots until he misses or the score is full. A score is reached with the chance of all ways to it.
void addShootingRange(std::vector<Trade>& trades, const std::string& name, const Json& range,
                      double promotion) {
    const int full = range["maxScore"];
    std::vector<double> chances(full + 1);
    chances[0] = 1;
    Trade series{.item = name, .action = promotion > 1 ? fmt::format("x{}", promotion) : "shoot"};
    // Going upward, chances[score] is complete before it is used, provided that each hit scores at
    // least 1. The cost of a shot counts with the chance that it is fired at all.
    for (int score = 0; score <= full; score++) {
        double missed = 1;
        if (score < full) {
            addDrops(series.goods, range["objectStates"][0]["drop"]["shooting_range_shoot"], chances[score]);
            Json hits;
            // The first band that reaches up to this score applies. Without one there are no hits,
            // and the series ends here.
            for (const auto& [last, numbers] : range["shootingScores"].items())
                if (hits.is_null() && std::stoi(last) >= score) hits = numbers;
            for (const Json& hit : hits) {
                // Both bounds belong to the hit: 1 to 30 are 30 numbers of 100, so 0.3. Hits
                // beyond the full score are counted as full.
                const double chance =
                    (hit["max_value"].get<double>() - hit["min_value"].get<double>() + 1) / 100;
                chances[std::min(full, score + hit["score"].get<int>())] += chances[score] * chance;
                missed -= chance;
            }
        }
        // The series ends here with the chance of getting here times that of missing. At full
        // score no shot follows, so missed is still 1.
        for (const auto& [good, amount] : prizeOf(range, score, promotion))
            if (score > 0) series.goods[good] += chances[score] * missed * amount;
    }
    trades.push_back(series);
}

}  // namespace

void addGames(std::vector<Trade>& trades, const Json& config) {
    const Json& items = config.at("items_by_name");
    const Json settings = config.value("game_settings", Json::object());
    addPieces(trades, items);
    addBoards(trades, settings);
    for (const auto& [name, item] : items.items())
        if (item.contains("shootingScores"))
            for (const double times : {1.0, promotionOf(config, "shooting_range_x")})
                addShootingRange(trades, name, item, times);
}

}  // namespace wrenholt
