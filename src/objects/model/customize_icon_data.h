// A skin in the list that a player chooses from: whether he can have it, and if not, what stands in the way.
// Some skins are unlocked by an item, which is bought with materials.
#pragma once

#include "economy/rewards/reward_manager.h"
#include "objects/model/customize_meta.h"
#include "objects/model/item_icon_data.h"

namespace wrenholt {

class CustomizeIconData : public GameItemIconBaseDataEntity {
public:
    explicit CustomizeIconData(const CustomizeMeta& customizeMeta);

    const CustomizeMeta customizeMeta;
    const ResourceRequirements resourceBuySkin;

    // Empty where there are no texts for it.
    std::string description() const override;
    std::string descriptionText() const override;

    bool isLockedByLevel() const { return resourceBuySkin.getLevelError() != nullptr; }
    int requiredLevel() const;  // 0 if it isn't locked by that
    bool isLockedByUnlock() const { return resourceBuySkin.firstUnlockerError() != nullptr; }
    bool isLocked() const { return isLockedByLevel() || isLockedByUnlock(); }
    // The player can pay for what unlocks it.
    bool isReadyToActivateCustomize() const { return unlocker().errors.empty(); }

    // What he gets for that besides, and what it costs.
    std::vector<ItemIconDataBase> rewardsData() const;
    std::vector<RewardItem> materialsData() const;

private:
    ResourceRequirements unlocker() const;
};

}  // namespace wrenholt
