/*
 * Tells what a skin requires and, where an item must unlock it, what that item costs and brings.
 * The skin's requirements are gathered once in the constructor, the unlocking item's anew at each
 * call of unlocker(). Its rewards are split by sign: above 0 is gained, below 0 is paid.
 */
#include "objects/model/customize_icon_data.h"

#include "core/commands/command.h"
#include "core/localization/localization_manager.h"
#include "core/startup/game_context.h"

namespace wrenholt {
namespace {

std::string textOf(const std::string& key) {
    return key.empty() ? key : GameContext::text->get(key);
}

}  // namespace

CustomizeIconData::CustomizeIconData(const CustomizeMeta& customizeMeta)
    : customizeMeta(customizeMeta),
      resourceBuySkin(RewardManager::instance().collectAllRequirements(customizeMeta.drop(), "buy_skin")) {}

std::string CustomizeIconData::description() const {
    return textOf(customizeMeta.descriptionKey);
}

std::string CustomizeIconData::descriptionText() const {
    return textOf(customizeMeta.descriptionTextKey);
}

int CustomizeIconData::requiredLevel() const {
    const ResourceError* error = resourceBuySkin.getLevelError();
    return error ? static_cast<int>(std::abs(error->requiredErrorQuantity)) : 0;
}

ResourceRequirements CustomizeIconData::unlocker() const {
    const ResourceError* error = resourceBuySkin.firstUnlockerError();
    // Nothing to unlock gives no errors, so isReadyToActivateCustomize() is true then.
    if (!error) return {};
    return RewardManager::instance().collectAllRequirements(error->unlockerMeta()->objectStates[0]["drop"],
                                                            Command::CREATE);
}

std::vector<ItemIconDataBase> CustomizeIconData::rewardsData() const {
    std::vector<ItemIconDataBase> rewards;
    for (const RewardItem& reward : unlocker().rewards)
        if (reward.requiredQuantity > 0 &&
            reward.meta != resourceBuySkin.firstUnlockerError()->unlockerMeta())
            rewards.emplace_back(*reward.meta, static_cast<int64_t>(reward.requiredQuantity));
    return rewards;
}

std::vector<RewardItem> CustomizeIconData::materialsData() const {
    std::vector<RewardItem> materials = unlocker().rewards;
    // Costs keep their minus sign: of -3, 0 and 2 only -3 stays.
    std::erase_if(materials, [](const RewardItem& material) { return material.requiredQuantity >= 0; });
    return materials;
}

}  // namespace wrenholt
