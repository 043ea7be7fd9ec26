// The ratings that the game knows: which of a user's counters each of them shows, and by which picture.

#include "core/data/log.h"
#include "core/resources/resource_paths.h"
#include "core/startup/shortcuts.h"
#include "objects/model/item_meta.h"
#include "platform/users/game_user.h"
#include "social/ratings/contest_key_item.h"
#include "social/ratings/rate_item.h"
#include "social/ratings/rate_manager.h"

namespace wrenholt {
namespace {

using U = GameUser;

// One rating and the members of GameUser that count for it. A null counter means that the user's
// record has none, and the score is then sought elsewhere.
struct RateKind {
    using Counter = int64_t GameUser::*;

    std::string_view key;
    // The item whose picture stands for the score; empty if the table offers none.
    std::string_view symbolItem;
    Counter allTime = nullptr, week = nullptr, season = nullptr, bestSeason = nullptr;
};

// Best seasons of "mini_game_double_points" are named after "mini_game_points". That is why the
// latter has a row with the other's symbol, while its best season counter stays null: the counter
// is found through the row of "mini_game_double_points".
constexpr RateKind rateKinds[] = {
    {"earned_game_coins", "coins", &U::earnedGameCoins, &U::contestEarnedGameCoins, &U::earnedGameCoinsSeason,
     &U::earnedGameCoinsSeasonBest},
    {"union_score", "union_like", &U::unionScore, &U::contestUnionScore, &U::unionScoreSeason,
     &U::unionScoreSeasonBest},
    {"expedition_coins", "expedition_coins", &U::expeditionCoins, &U::contestExpeditionCoins,
     &U::expeditionCoinsSeason, &U::contestExpeditionCoinsBest},
    {"video_ticket", "video_ticket", &U::videoTicket, &U::contestVideoTicket, &U::videoTicketSeason,
     &U::videoTicketSeasonBest},
    {"mini_game_combination_points", "mini_game_combination_points", &U::miniGameCombinationPoints,
     &U::contestMiniGameCombinationPoints, &U::miniGameCombinationPointsSeason,
     &U::miniGameCombinationPointsSeasonBest},
    {"mini_game_double_points", "mini_game_double_points", &U::miniGameDoublesPoints,
     &U::contestMiniGamePoints, &U::miniGamesPointsSeason, &U::miniGamesPointsSeasonBest},
    {"mini_game_points", "mini_game_double_points", nullptr, &U::contestMiniGamePoints,
     &U::miniGamesPointsSeason},
    {"mini_game_bubble_points", "mini_game_bubble_points", &U::miniGameBubblesPoints,
     &U::contestMiniGameBubblePoints, &U::miniGameBubblePointsSeason, &U::miniGameBubblePointsSeasonBest},
    {"snowball_points", "snowball_points", &U::snowballPoints, &U::contestSnowballPoints,
     &U::snowballPointsSeason, &U::snowballPointsSeasonBest},
    {"shooting_range_score", "shooting_range_score", &U::shootingRangeScore, &U::contestShootingRangeScore,
     &U::shootingRangeScoreSeason, &U::shootingRangeScoreSeasonBest},
    {"shipment_points", "shipment_top_points", &U::shipmentTopPoints, &U::contestShipmentPoints,
     &U::shipmentTopPointsSeason, &U::shipmentPointsSeasonBest},
    {"trade_post_points", "trade_post_points", &U::tradePostPoints, &U::contestTradePostPoints,
     &U::tradePostPointsSeason, &U::tradePostPointsSeasonBest},
    {"hidden_decor_points", "hidden_decor_points", &U::hiddenDecorPoints, &U::contestHiddenDecorPoints,
     &U::hiddenDecorPointsSeason, &U::hiddenDecorPointsSeasonBest},
    {"game_coins", "coins", &U::game_coins},
    {"crop_points", {}, &U::contestCropPoints},
    {"shooting_range_last_jackpot_date", {}, &U::shootingRduruZestJackpotDate},
};

// The key of the rating to which a contest or a top of the best seasons belongs.
std::string_view ratingOf(std::string_view key) {
    // "contest_shipment_points" and "shipment_points_season_best" both give "shipment_points". The
    // result is a view into the key, so it mustn't outlive the string behind it.
    if (constexpr std::string_view week = "contest_"; key.starts_with(week)) return key.substr(week.size());
    for (const std::string_view ending : {"_season", "_season_best"})
        if (key.ends_with(ending)) return key.substr(0, key.size() - ending.size());
    return key;
}

// An unknown key gives a kind with an empty symbol and null counters, so callers test the member
// they need and nothing else.
RateKind kindOfRating(std::string_view key) {
    const auto kind = std::ranges::find(rateKinds, key, &RateKind::key);
    return kind == std::end(rateKinds) ? RateKind{} : *kind;
}

}  // namespace

std::string RateItem::rateSymbolUrl() const {
    const std::string key = rateKey();
    // Has to come before the table, whose row for crop points has no symbol: here the picture is
    // that of the product the contest is about.
    if (key == "contest_crop_points") return ResourcePaths::getUrlByResourceName(productName);
    const std::string_view symbol = kindOfRating(ratingOf(key)).symbolItem;
    if (symbol.empty()) {
        Log::w("Unknown rate key '" + key + "'. Unable to get rate symbol URL.", LogTag::RATE);
        return {};
    }
    if (symbol == "shooting_range_score")
        return ResourcePaths::getItemBundleSpecificUrl("tabs/icon_shooting_range_score.png");
    // If no item has this name, the usual way below is taken.
    if (symbol == "mini_game_bubble_points" && itemNamed(symbol))
        return ResourcePaths::getGuiUrl(itemNamed(symbol)->iconName);
    return ResourcePaths::getUrlByResourceName(symbol);
}

// Tries the counter for the running series, then the best season, then the all-time one, and falls
// back on the loaded top. For "shipment_points" with a week's series it gives
// contestShipmentPoints, and without a series shipmentTopPoints.
int64_t RateItem::getCurrentUserScore(const GameUser& user, const ContestKeyItem* currentContest,
                                      BestSeason isBestSeasonRate) const {
    const std::string key = rateKey();
    // The key is looked up as it is, without ratingOf. A contest's key such as
    // "contest_shipment_points" has no row, so its score comes from its own top.
    const RateKind kind = kindOfRating(key);
    if (currentContest && currentContest->isSeason() && kind.season) return user.*kind.season;
    if (currentContest && currentContest->isWeek() && kind.week) return user.*kind.week;
    // An item for best seasons has a key such as "mini_game_points_season_best", which no row
    // holds. So each row's name for it is built and compared; here "mini_game_double_points"
    // matches and gives miniGamesPointsSeasonBest.
    if (isBestSeasonRate == BestSeason::yes)
        for (const RateKind& other : rateKinds)
            if (other.bestSeason && RateManager::bestSeasonName(other.key) == key)
                return user.*other.bestSeason;
    return kind.allTime ? user.*kind.allTime : getTopUserScore(user);
}

}  // namespace wrenholt
