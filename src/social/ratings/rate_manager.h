// The ratings that the server has named, each with a second item for its best seasons. None is ever removed,
// so they may be kept by their addresses. A feature shows its own in a line:
//
//     RateManager::openRateWindow(RateManager::instance().findRate("shipment_points"));
#pragma once

#include <deque>

#include "core/startup/singleton.h"
#include "social/ratings/rate_item.h"

namespace wrenholt {

class GameAction;

class RateManager : public Singleton<RateManager>, public tessel::Trackable {
public:
    using Items = std::deque<RateItem>;

    static constexpr std::string_view INFO_RATES_ATTR = "r";
    static constexpr const char* paramRateItemId = "rate_item";
    static constexpr const char* paramRateKeyId = "rate_key";

    void loadState(const GameAction& action);
    // The "value" of "rate_data".
    void loadRates(const tessel::Json& data);

    // In the order in which they came.
    Items& rateItems() { return rateItems_; }
    Items& bestSeasonsRateItems() { return bestSeasonsRateItems_; }
    // Both by the rating's key. Null if there is none.
    RateItem* findRate(std::string_view rateKey);
    RateItem* findBestSeasons(std::string_view rateKey);
    // Its contests and its best seasons go by this name, which isn't always the rating's own.
    static std::string contestName(std::string_view rateKey);
    static std::string bestSeasonName(std::string_view rateKey) {
        return contestName(rateKey) + "_season_best";
    }

    static void openRateWindow(RateItem* item = nullptr);

    // Prizes are shown one after the other, in the order in which they came.
    void requestRewardWindow(ContestKeyItem& series);
    void forgetRewards();
    void processLocalReceiveContestReward(GameAction& action);

private:
    void announceReward();
    bool showFirstReward();
    void onGetReward();

    Items rateItems_, bestSeasonsRateItems_;
    std::deque<ContestKeyItem*> rewardWindowRequests_;
    ContestKeyItem* openedRewardWindowForContest_ = nullptr;
};

}  // namespace wrenholt
