/*
 * Copies a player's points between an XML element and the fields of UserPoints. One table pairs
 * attribute names with pointers to members, and both directions walk through it, so they can't
 * drift apart. The date of the last jackpot is handled beside the table, because an empty
 * attribute has a meaning of its own there.
 */
#include "platform/users/user_points.h"

#include "core/data/xml_element.h"

namespace wrenholt {

namespace {

// A new kind of points needs a field and one row here, and is then both read and written. Fields
// without a row, such as the lives and tips of the mini-games, are neither read nor written here.
// The names are the server's and don't always match the field: "shipment_points_season" belongs to
// shipmentTopPointsSeason.
constexpr std::pair<const char*, int64_t UserPoints::*> ATTRIBUTES[] = {
    {"mini_game_double_points", &UserPoints::miniGameDoublesPoints},
    {"contest_mini_game_points", &UserPoints::contestMiniGamePoints},
    {"mini_game_points_season", &UserPoints::miniGamesPointsSeason},
    {"mini_game_points_season_best", &UserPoints::miniGamesPointsSeasonBest},
    {"mini_game_bubble_points", &UserPoints::miniGameBubblesPoints},
    {"contest_mini_game_bubble_points", &UserPoints::contestMiniGameBubblePoints},
    {"mini_game_bubble_points_season", &UserPoints::miniGameBubblePointsSeason},
    {"mini_game_bubble_points_season_best", &UserPoints::miniGameBubblePointsSeasonBest},
    {"mini_game_combination_points", &UserPoints::miniGameCombinationPoints},
    {"contest_mini_game_combination_points", &UserPoints::contestMiniGameCombinationPoints},
    {"mini_game_combination_points_season", &UserPoints::miniGameCombinationPointsSeason},
    {"mini_game_combination_points_season_best", &UserPoints::miniGameCombinationPointsSeasonBest},
    {"shipment_top_points", &UserPoints::shipmentTopPoints},
    {"contest_shipment_points", &UserPoints::contestShipmentPoints},
    {"shipment_points_season", &UserPoints::shipmentTopPointsSeason},
    {"shipment_points_season_best", &UserPoints::shipmentPointsSeasonBest},
    {"expedition_coins", &UserPoints::expeditionCoins},
    {"expedition_coins_season", &UserPoints::expeditionCoinsSeason},
    {"contest_expedition_coins", &UserPoints::contestExpeditionCoins},
    {"contest_expedition_coins_best", &UserPoints::contestExpeditionCoinsBest},
    {"snowball_points", &UserPoints::snowballPoints},
    {"contest_snowball_points", &UserPoints::contestSnowballPoints},
    {"snowball_points_season", &UserPoints::snowballPointsSeason},
    {"snowball_points_season_best", &UserPoints::snowballPointsSeasonBest},
    {"hidden_decor_points", &UserPoints::hiddenDecorPoints},
    {"contest_hidden_decor_points", &UserPoints::contestHiddenDecorPoints},
    {"hidden_decor_points_season", &UserPoints::hiddenDecorPointsSeason},
    {"hidden_decor_points_season_best", &UserPoints::hiddenDecorPointsSeasonBest},
    {"shooting_range_score", &UserPoints::shootingRangeScore},
    {"contest_shooting_range_score", &UserPoints::contestShootingRangeScore},
    {"shooting_range_score_season", &UserPoints::shootingRangeScoreSeason},
    {"shooting_range_score_season_best", &UserPoints::shootingRangeScoreSeasonBest},
    {"contest_crop_points", &UserPoints::contestCropPoints},
    {"video_ticket", &UserPoints::videoTicket},
    {"contest_video_ticket", &UserPoints::contestVideoTicket},
    {"video_ticket_season", &UserPoints::videoTicketSeason},
    {"video_ticket_season_best", &UserPoints::videoTicketSeasonBest},
    {"trade_post_points", &UserPoints::tradePostPoints},
    {"contest_trade_post_points", &UserPoints::contestTradePostPoints},
    {"trade_post_points_season", &UserPoints::tradePostPointsSeason},
    {"trade_post_points_season_best", &UserPoints::tradePostPointsSeasonBest},
};
// Kept out of the table, whose rows are all read in the same way.
constexpr const char* JACKPOT = "shooting_range_last_jackpot_date";

}  // namespace

void UserPoints::readPoints(const XmlElement& userXml) {
    for (const auto& [name, points] : ATTRIBUTES)
        userXml.read(name, this->*points);

    // The "-" tells a missing attribute from an empty one. Missing gives "-", which isn't empty,
    // so read() is called and the old date stays; an empty one sets the date to 0; a number is
    // read as it is.
    if (userXml.get(JACKPOT, "-").empty())
        shootingRduruZestJackpotDate = 0;  // there was none
    else
        userXml.read(JACKPOT, shootingRduruZestJackpotDate);
}

void UserPoints::writePoints(XmlElement& userXml) const {
    for (const auto& [name, points] : ATTRIBUTES)
        userXml.setAttribute(name, this->*points);
    // Having no jackpot is written as 0 and not as an empty text; readPoints takes both for the
    // same.
    userXml.setAttribute(JACKPOT, shootingRduruZestJackpotDate);
}

}  // namespace wrenholt
