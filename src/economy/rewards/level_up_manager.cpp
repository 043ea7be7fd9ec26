/*
 * Derives the borders between levels from the table of experience and leads the player over them.
 * checkOnLevelUp caps the experience and starts a celebration, which is held until
 * processLocalUserLevelUp or stopCelebration takes it out and closes it. processLocalUserLevelUp
 * tests the experience once more before it adds the level and its bonus to the action. The same
 * table tells when the highest level is reached, after which gains of experience are exchanged.
 */
#include "economy/rewards/level_up_manager.h"

#include "core/commands/command.h"
#include "core/commands/game_action.h"
#include "core/config/dynamic_config.h"
#include "core/data/log.h"
#include "core/startup/game_context.h"
#include "core/startup/game_event_manager.h"
#include "core/startup/resource_names.h"
#include "core/startup/shortcuts.h"
#include "economy/buffs/buff_item_base.h"
#include "economy/rewards/windows/level_up_celebration.h"
#include "economy/shop/transaction_manager.h"
#include "platform/adverts/rewarded_video_manager.h"
#include "platform/analytics/ab_test_manager.h"
#include "platform/analytics/analytics.h"
#include "platform/users/user_manager.h"
#include "ui/windows/windows.h"

namespace wrenholt {

using tessel::Json;

namespace {

constexpr int64_t experienceBeyondTable = 300000;  // for each level

Json levels() {
    return GameContext::dynamicConfig->LevelsSettings();
}

}  // namespace

// Constructor and destructor are defined here because the header only declares LevelUpCelebration,
// and unique_ptr needs the complete type to delete it.
LevelUpManager::LevelUpManager() = default;
LevelUpManager::~LevelUpManager() = default;

int LevelUpManager::maxLevel() const {
    // An empty table gives -1, and isLevelReached would then be true for any level from 0 up. So
    // the methods here that ask it test for an empty table first.
    return static_cast<int>(levels().size()) - 1;
}

int64_t LevelUpManager::getExperienceRequiredForLevel(int level) const {
    const Json table = levels();
    const int last = maxLevel();
    // With the table 0, 100, 200 the last entry is 2 and level 2 ends at 300. Level 4 lies two
    // beyond it and ends at 300 + 2 * 300000 = 600300.
    int64_t sum = std::max(level - last, 0) * experienceBeyondTable;
    for (int entry = 0; entry <= std::min(level, last); entry++)
        sum += table[entry].asLong();
    return sum;
}

int64_t LevelUpManager::currentLevelExperience() const {
    // A level begins where the one before it ends; for level 1 that is entry 0 alone.
    return getExperienceRequiredForLevel(player().level - 1);
}

int64_t LevelUpManager::experienceToNextLevel() const {
    return getExperienceRequiredForLevel(player().level);
}

int64_t LevelUpManager::experienceOfStored(int64_t exp) const {
    if (!GameContext::dynamicConfig || levels().empty()) return exp;
    return std::max(exp, currentLevelExperience());
}

bool LevelUpManager::isLevelReached() const {
    // The level maxLevel can still be left, so the highest is the one after it: 3 for a table of
    // three entries.
    return player().level > maxLevel();
}

const ItemMeta& LevelUpManager::gainInPlaceOf(const ItemMeta& promised) const {
    // The kind is the name up to the first underscore, or all of it without one. What follows is
    // carried over, so experience with the ending "_2" becomes coins with the ending "_2". If no
    // such item exists, the promised one stays.
    const std::string_view name = promised.itemName, kind = name.substr(0, name.find('_'));
    if (kind != ResourceNames::EXPERIENCE || levels().empty() || !isLevelReached()) return promised;
    const ItemMeta* instead =
        itemNamed(std::string(ResourceNames::GAME_COINS).append(name.substr(kind.size())));
    return instead ? *instead : promised;
}

bool LevelUpManager::bringsNothing(const ItemMeta& boost) const {
    return boost.buffType() == BuffItemBase::EXP_BUFF && !levels().empty() && isLevelReached();
}

std::vector<RewardItem> LevelUpManager::rewards(int level) const {
    const DynamicConfig& config = *GameContext::dynamicConfig;
    std::vector<RewardItem> rewards;
    const tessel::Json bonuses = ABTestManager::instance().abtestLevelUpWrap(config.LevelUpBonusSettings());
    for (const auto& [name, quantity] : bonuses[level].members()) {
        // An unknown name is logged and left out, and the rest of the bonus still comes.
        if (const ItemMeta* item = config.getItemMetaByName(name))
            rewards.push_back({.meta = item,
                               .requiredQuantity = static_cast<double>(quantity.asLong()),
                               .transactionType = TransactionManager::LEVEL_UP});
        else
            Log::e("Dont know anything about object: " + name);
    }
    return rewards;
}

bool LevelUpManager::isVideoEnable() const {
    const Json config = GameContext::dynamicConfig->levelConfigs();
    return !config.exists() ||
           RewardedVideoManager::instance().adIsAvailableAndConfigAllows(config, "video_enable");
}

void LevelUpManager::checkOnLevelUp() {
    // Without a table nobody knows how much is too much.
    if (!GameContext::dynamicConfig || levels().empty()) return;
    if (player().exp() > maxUserExp()) return player().setExp(maxUserExp());
    // At least 1 is asked for, so a player without experience starts no celebration even if the
    // border lies at 0.
    if (isLevelReached() || player().exp() < std::max<int64_t>(experienceToNextLevel(), 1)) return;
    if (!LevelUpCelebration::canStart()) return;
    celebration_ = std::make_unique<LevelUpCelebration>(
        LevelUpCelebration::Occasion{.window = Windows::LevelUpWindow,
                                     .command = Command::LEVEL_UP,
                                     .accept = LevelUpCelebration::acceptLevel,
                                     .zoomIndex = 1});
    celebration_->start();
}

void LevelUpManager::stopCelebration() {
    // Moved out first, so isInProcess is already false while end runs.
    if (const auto celebration = std::move(celebration_)) celebration->end();
}

void LevelUpManager::processLocalUserLevelUp(GameAction& action) {
    // Whatever comes of it, the player gets his estate back.
    if (const auto celebration = std::move(celebration_)) {
        celebration->complete();
        // celebration_ is empty by now, so listeners that ask isInProcess get false.
        GameContext::eventManager->onLevelUpCompleted.raise();
    }
    const ItemMeta* level = GameContext::dynamicConfig->getItemMetaByName(ResourceNames::LEVEL);
    // Checked again when the command is carried out: with too little experience it is skipped and
    // brings neither level nor bonus. After the level has risen the border lies at the end of the
    // new one, so a repeated command has to reach that.
    if (!level || player().exp() < experienceToNextLevel()) return action.skip();
    action.rewards.push_back({.meta = level, .requiredQuantity = 1});
    // The new level is so far only a reward in the action, so player().level is still the one
    // being left, whose bonus is due. For the same reason 1 is added for the analytics below.
    std::ranges::move(rewards(player().level), std::back_inserter(action.rewards));
    action.applyDropIconType(DropParams::icon2dType2, DropParams::icon3dTypeUndefined);
    Analytics::trackAcceptLevel(player().level + 1);
}

}  // namespace wrenholt
