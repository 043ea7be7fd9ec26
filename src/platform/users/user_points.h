// What a player has collected in the mini-games and for the tops: all in all, in the contest that runs, in
// the season that runs, and in the best season. The server tells them of every player; rewards change the
// player's own at once.
#pragma once

#include <cstdint>

namespace wrenholt {

class XmlElement;

struct UserPoints {
    int64_t contestCropPoints = 0;

    // What the pair-connect game and the bubbles game are played with
    int64_t miniGameDoublesLives = 0;
    int64_t miniGameDoublesTips = 0;
    int64_t miniGameDoublesPauses = 0;
    int64_t miniGameBubblesLives = 0;
    int64_t miniGameBubblesTime = 0;
    int64_t miniGameBubblesReshuffle = 0;
    int64_t miniGameBubblesUniversalBall = 0;
    int64_t miniGameBubblesStepBack = 0;
    int64_t miniGameCombinationsLives = 0;

    int64_t miniGameDoublesPoints = 0;
    int64_t contestMiniGamePoints = 0;
    int64_t miniGamesPointsSeason = 0;
    int64_t miniGamesPointsSeasonBest = 0;

    int64_t miniGameBubblesPoints = 0;
    int64_t contestMiniGameBubblePoints = 0;
    int64_t miniGameBubblePointsSeason = 0;
    int64_t miniGameBubblePointsSeasonBest = 0;

    int64_t miniGameCombinationPoints = 0;
    int64_t contestMiniGameCombinationPoints = 0;
    int64_t miniGameCombinationPointsSeason = 0;
    int64_t miniGameCombinationPointsSeasonBest = 0;

    int64_t hiddenDecorPoints = 0;
    int64_t contestHiddenDecorPoints = 0;
    int64_t hiddenDecorPointsSeason = 0;
    int64_t hiddenDecorPointsSeasonBest = 0;

    int64_t expeditionCoins = 0;
    int64_t contestExpeditionCoins = 0;
    int64_t expeditionCoinsSeason = 0;
    int64_t contestExpeditionCoinsBest = 0;

    int64_t shipmentTopPoints = 0;
    int64_t contestShipmentPoints = 0;
    int64_t shipmentTopPointsSeason = 0;
    int64_t shipmentPointsSeasonBest = 0;

    int64_t snowballPoints = 0;
    int64_t contestSnowballPoints = 0;
    int64_t snowballPointsSeason = 0;
    int64_t snowballPointsSeasonBest = 0;

    int64_t shootingRangeScore = 0;
    int64_t contestShootingRangeScore = 0;
    int64_t shootingRangeScoreSeason = 0;
    int64_t shootingRangeScoreSeasonBest = 0;
    int64_t shootingRduruZestJackpotDate = 0;  // of the last jackpot, in seconds of the server's time

    int64_t videoTicket = 0;
    int64_t contestVideoTicket = 0;
    int64_t videoTicketSeason = 0;
    int64_t videoTicketSeasonBest = 0;

    int64_t tradePostPoints = 0;
    int64_t contestTradePostPoints = 0;
    int64_t tradePostPointsSeason = 0;
    int64_t tradePostPointsSeasonBest = 0;

    // What the element lacks stays as it is.
    void readPoints(const XmlElement& userXml);
    // All of them, as they are read.
    void writePoints(XmlElement& userXml) const;
};

}  // namespace wrenholt
