// The shooting range. A series of shots goes on until one misses or the score is full; then the player takes
// the prizes of the last two rungs that he has reached, and begins anew.
//
// The server rolls a number for each coming shot, and the item says what that number scores at which score:
//
//     "ammo": "shooting_range_shot", "maxScore": 100,
//     "shootingScores": {"20": [{"min_value": 10, "max_value": 99, "score": 7}], "100": [...]},
//     "shootingRewards": [{"required_score": 5, "reward": [{"items": [{"coins": {"min_quantity": 40}}]}]}]
//
// A bracket of scores is named by its last one, and a number that stands nowhere in it is a miss. What a shot
// costs is the drop "shooting_range_shoot" of the first state.
#pragma once

#include "objects/buildings/building_base.h"

namespace wrenholt {

class RateItem;
class ShootingRangePromotion;
struct RateUserItem;

// A rung of the ladder of prizes.
struct ShootingRangeRewardMeta {
    tessel::Json jsonMeta;  // the prize is its drop "reward"
    int requiredScore = 0;

    // The lowest first.
    static std::vector<ShootingRangeRewardMeta> load(const tessel::Json& rungs);
    // Without what comes by chance.
    ResourceRequirements rewards() const;
};
using ShootingRangeRewardMetaList = std::vector<ShootingRangeRewardMeta>;

class ShootingRangeBase : public BuildingBase {
public:
    using BuildingBase::BuildingBase;

    Windows::Name openingWindowName() const override { return Windows::ShootingRangeWindow; }
    void loadObjectInfo(const XmlElement& element) override;
    void saveObjectInfo(XmlElement& element) const override;
    void executeSmartAction(const ParametersCollection& parameters = {}) override;
    bool objectActionStatus(const ActionsQueue& queue, std::string_view actionName) const override;

    // ---- The series ----
    int shootingRangeScore() const { return shootingRangeScore_; }
    int lastShotScore() const { return lastShotScore_; }
    int maxScore() const { return meta().maxScore(); }
    bool canShoot() const;
    // The player can't pay for a shot.
    bool isNeedShot() const;
    const ItemMeta* shotAmmoMeta() const;
    int64_t currentShotAmmo() const;
    // There must be one.
    int nextProbability() const { return sequenceRollOfShots_.front(); }
    // What a shot with this number scores now; 0 is a miss.
    int nextShootScore(int probability) const;
    void shootingRangeShoot();

    // For the server, which rolls them.
    bool hasShots() const { return !sequenceRollOfShots_.empty(); }
    void setSequenceRollOfShots(std::vector<int> numbers) { sequenceRollOfShots_ = std::move(numbers); }

    // ---- The prizes ----
    const ShootingRangeRewardMetaList& rewardsMetaList() const;
    // The first rung that isn't reached; how many there are, if all are.
    int findFirstNotReadyRewardIndex() const;
    // What the player gets, the lower rung first; before the first hit the rung that he aims at.
    ShootingRangeRewardMetaList readyRewardsMeta() const;
    // The parameters say from where each item flies, by its id.
    void shootingRangeTakeReward(ParametersCollection clientParams);

    // ---- While a promotion runs, the full score pays a multiple ----
    const ShootingRangePromotion* promotion() const;
    int multiplierByPromotion() const;
    int64_t getTimeToFinishPromotion() const;  // in seconds; -1 without one
    int64_t superPrizeCount() const;

    // ---- Who had the full score last ----
    void loadRateTop() const;
    std::vector<RateUserItem> rateTopUsers() const;
    bool isRateLoaded() const;
    void showTopWindow() const;

    // ---- Commands ----
    void processLocalShootingRangeGenerateShots(GameAction& action);
    void processLocalShootingRangeShoot(GameAction& action);
    void processLocalShootingRangeTakeReward(GameAction& action);

private:
    void tryGenerateSequenceRollOfShots();
    RateItem* jackpotTop() const;

    int shootingRangeScore_ = 0;
    int lastShotScore_ = 0;
    std::vector<int> sequenceRollOfShots_;  // the next shot's first
    mutable std::optional<ShootingRangeRewardMetaList> rewardsMetaList_;
};

}  // namespace wrenholt
