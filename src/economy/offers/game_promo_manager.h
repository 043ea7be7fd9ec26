// Other games that the player is rewarded for trying.
// TODO(economy/offers): everything but what the settings ask
#pragma once

#include <string>
#include <vector>

#include "core/startup/singleton.h"
#include "economy/rewards/reward_item.h"

namespace wrenholt {

struct PromoData {
    int id = 0;
    std::string horizontalImageLink;
    std::string appLink;
};

class GamePromoManager : public Singleton<GamePromoManager> {
public:
    std::vector<PromoData> allPromoDataList;

    bool IsPromoValid(const PromoData& promo) const { return false; }
    bool isPromoRewardReceived(const PromoData& promo) const { return false; }
    std::vector<RewardItem> getPromoRewards() const { return {}; }
};

}  // namespace wrenholt
