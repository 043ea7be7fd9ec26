// A relic, or a part of one, as far as the player has come with it. It keeps nothing: every answer comes from
// the definition, the barn and the unlocks as they are at that moment.
//
// A relic is an unlock that is bought with its parts. "rewards" is only what the windows show; what is given
// stands in the setting "relic_bonuses" (relic_manager.h).
//
//     "relic_jug": {"itemType": "unlock", "pseudoItem": true, "pseudoLimited": 1, "allowedToCraft": true,
//                   "objectStates": [{"drop": {
//                       "create": [{"items": [{"relic_shard": {"min_quantity": -3}}, {"relic_jug": {}}]}],
//                       "rewards": [{"items": [{"coins": {"min_quantity": 300}}]}]}}]}
#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

#include "ui/icons/game_item_icon_base_data_entity.h"

namespace wrenholt {

struct RelicRewardData : GameItemIconBaseDataEntity {
    RelicRewardData(const ItemMeta& item, int64_t quantity)
        : GameItemIconBaseDataEntity(item), requiredQuantity(quantity) {}

    int64_t requiredQuantity;
};

class RelicItem {
public:
    // Where parts are made, if they aren't found.
    static constexpr std::string_view PARTS_FACTORY = "farmhouse_factory";

    RelicItem() = default;
    // A part is completed when so many of it lie in the barn. What nobody has defined is locked.
    explicit RelicItem(std::string_view itemName, int64_t requiredQuantity = 0);

    const ItemMeta& itemMeta() const { return *itemMeta_; }
    bool isDefined() const { return itemMeta_ != &ItemMeta::none(); }

    int requiredLevel() const;
    bool isLevelEnough() const;
    bool isDialogCompleted() const;
    bool isEnoughQuantity() const;
    bool isCompleted() const;
    bool isLocked() const;
    bool isActive() const { return !isLocked() && !isCompleted(); }
    bool canTakeReward() const;
    bool canBeCrafted() const;

    // Of the state that it is in.
    const std::string& descriptionText() const;
    const std::string& descriptionTextScroll() const { return itemMeta_->descriptionTextScroll; }
    // Its name over that.
    std::string hint() const { return itemMeta_->description + "\n" + descriptionText(); }
    void showLockedMessage() const;

    const ItemMeta& mainReward() const;
    std::vector<RelicRewardData> getRewards() const;

private:
    const ItemMeta* itemMeta_ = &ItemMeta::none();
    int64_t requiredQuantity_ = 0;
};

}  // namespace wrenholt
