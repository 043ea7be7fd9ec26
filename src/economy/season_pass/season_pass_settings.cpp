// What "season_pass_settings" say, read anew each time.
#include "core/config/dynamic_config.h"
#include "core/startup/game_context.h"
#include "core/startup/seasons_manager.h"
#include "core/startup/shortcuts.h"
#include "economy/rewards/reward_manager.h"
#include "economy/season_pass/season_pass_manager.h"
#include "economy/shop/game_shop_manager.h"
#include "platform/adverts/rewarded_video_manager.h"
#include "platform/login/social_networks_helper.h"

namespace wrenholt {
namespace {

// Ids that no item has are left out and the others keep their order, so the result can be shorter
// than the list and its positions needn't match.
SeasonPassManager::Items knownItemsAmong(const tessel::Json& ids) {
    SeasonPassManager::Items items;
    for (const tessel::Json& id : ids)
        if (const ItemMeta* item = itemWithId(id.asInt())) items.push_back(item);
    return items;
}

}  // namespace

// Before the config is there, this gives an empty value, and the getters built on it find their
// keys missing.
tessel::Json SeasonPassManager::SeasonsPassSettings() {
    return GameContext::dynamicConfig ? GameContext::dynamicConfig->SeasonsPassSettings() : Json();
}

bool SeasonPassManager::seasonPassEnabled() {
    const Json networks = SeasonsPassSettings()["disabled_on_networks"];
    // Without a list the pass is enabled everywhere, which also holds while there is no config
    // yet.
    return !networks.exists() || !SocialNetworksHelper::isDisabledOnNetworks(networks);
}

bool SeasonPassManager::isVideoEnable() {
    return RewardedVideoManager::instance().adIsAvailableAndConfigAllows(SeasonsPassSettings(),
                                                                         "video_enable");
}

std::string SeasonPassManager::backgroundImageUrl() {
    return SeasonsManager::instance().giveCorrectSeasonPassWindowBackground(SeasonsPassSettings());
}

// The same requirements that processLocalChangeDailyTask() collects, but without a command to put
// them to. The caller reads the price from the rewards, and from the errors whether the player has
// enough.
ResourceRequirements SeasonPassManager::changeTaskRequirements() {
    return RewardManager::instance().collectAllRequirements(SeasonsPassSettings(),
                                                            "change_task_requirements");
}

std::optional<int> SeasonPassManager::changeTaskItemId() {
    const std::vector<RewardItem> costs = changeTaskRequirements().rewards;
    // Only the first item of the price is told. The test for an empty list must come first, as
    // front() needs an element.
    return costs.empty() ? std::nullopt : std::optional(costs.front().meta->id);
}

std::unique_ptr<ShopItem> SeasonPassManager::goldSeasonPassPackShopItem() {
    const ItemMeta* pack = itemWithId(goldSeasonPassPackId());
    // The caller owns the new shop item and has to test for null.
    return pack ? GameShopManager::instance().createShopItem(*pack) : nullptr;
}

SeasonPassManager::Items SeasonPassManager::getAdvantagesData() {
    return knownItemsAmong(advantagesConfig());
}

SeasonPassManager::Items SeasonPassManager::getBuyGoldSeasonPassData() {
    return knownItemsAmong(buyGoldSeasonPassData());
}

// Adds up the whole track, whether or not a reward has been reached or taken.
std::vector<SeasonPassRewardsListItemData> SeasonPassManager::getAllRewardsData() const {
    using Sum = SeasonPassRewardsListItemData;
    std::vector<Sum> sums;
    for (const SeasonPassPairRewardItemData& step : season_.rewardsData)
        for (const IsGolden track : {IsGolden::no, IsGolden::yes}) {
            const std::optional<RewardItem>& reward = step.on(track);
            if (!reward) continue;
            const bool isGold = track == IsGolden::yes;
            // Item and track together make an entry. If coins are given free as 100 and 100, and
            // golden as 50, there are two entries: 200 free and 50 golden.
            auto sum = std::ranges::find_if(sums, [&](const Sum& other) {
                return other.itemMeta == reward->meta && other.isGoldReward == isGold;
            });
            // A new entry goes to the end with a quantity of 0. The iterator is taken from
            // insert(), because growing the vector invalidates the old one.
            if (sum == sums.end()) sum = sums.insert(sum, {reward->meta, isGold});
            sum->quantity += static_cast<int64_t>(reward->requiredQuantity);
        }
    // Golden skins and premium currency rank 0, other golden rewards 1, free ones 2. The sort is
    // stable, so within a rank the items stay in the order in which the track first gives them.
    std::ranges::stable_sort(sums, {}, [](const Sum& sum) {
        if (!sum.isGoldReward) return 2;
        return sum.itemMeta->isSkinUnlock() || sum.itemMeta->isPremiumCurrency() ? 0 : 1;
    });
    return sums;
}

}  // namespace wrenholt
