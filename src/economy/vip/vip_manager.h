// Leads the player from one VIP level to the next, and tells what his level is good for:
//
//     const int limit = usualLimit + VipManager::instance().additionalNeighboursLimit();
//
// Purchases bring "vip_exp". Enough of it starts a celebration; the level itself rises by the command
// "vip_level_up", which ends that. The levels are always those of the settings as they are now.
#pragma once

#include <memory>

#include "core/startup/singleton.h"
#include "economy/rewards/reward_item.h"
#include "economy/vip/vip_level_item.h"

namespace wrenholt {

class GameAction;
class LevelUpCelebration;
class ParametersCollection;

class VipManager : public Singleton<VipManager> {
public:
    VipManager();
    ~VipManager();

    // ---- The levels, from 0 on ----
    std::vector<VipLevelItem> levelEntities() const;
    // The nearest one that there is.
    VipLevelItem getLevelEntity(int64_t level) const;
    VipLevelItem currentLevelEntity() const;
    int64_t maxLevel() const;
    // Whether the player's level, or this one, is the highest.
    bool isLevelReached() const;
    bool isCustomLevelReached(int64_t level) const { return level >= maxLevel(); }

    // The experience at which this level begins.
    int64_t getVipExpRequiredForLevel(int64_t level) const;
    int64_t currentLevelVipExp() const;
    int64_t vipExpToNextLevel() const;
    // What the player is sure to get for leaving this level.
    std::vector<RewardItem> getVipLevelUpRewards(int64_t level) const;

    // ---- What the player has of it ----
    int additionalEnergy() const { return bonus(VipLevelItem::ENERGY); }
    int additionalWorldEnergy() const { return bonus(VipLevelItem::WORLD_ENERGY); }
    int additionalAllianceEnergy() const { return bonus(VipLevelItem::ALLIANCE_ENERGY); }
    int additionalArenaEnergy() const { return bonus(VipLevelItem::ARENA_ENERGY); }
    int additionalPostLimit() const { return bonus(VipLevelItem::POST_LIMIT); }
    int additionalNeighboursLimit() const { return bonus(VipLevelItem::NEIGHBOURS_LIMIT); }
    int shipmentProlongates() const { return bonus(VipLevelItem::SHIPMENT_PROLONGATES); }
    int additionalShipmentCoins() const { return bonus(VipLevelItem::SHIPMENT_COINS); }  // in percent
    int additionalShipmentExp() const { return bonus(VipLevelItem::SHIPMENT_EXP); }      // too
    int additionalExchanges() const { return bonus(VipLevelItem::EXCHANGES); }

    static void openHelpWindow();

    // ---- A new level ----
    // Whether one is being celebrated.
    bool isInProcess() const { return celebration_ != nullptr; }
    // After every change of the player's VIP experience.
    void checkOnLevelUp();
    // Gives the command. The parameters tell from where the rewards fly.
    static void acceptLevel(ParametersCollection dropParams);
    void processLocalVipLevelUp(GameAction& action);
    // Before the game is loaded anew or the player travels; it begins again afterwards.
    void stopCelebration();

private:
    // Of the highest level that is reached and has any.
    int bonus(VipLevelItem::Mastery mastery) const;
    bool hasEarnedNextLevel() const;

    std::unique_ptr<LevelUpCelebration> celebration_;
};

}  // namespace wrenholt
