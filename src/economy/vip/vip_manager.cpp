/*
 * Reads the VIP levels from the dynamic settings, adds up the experience they need and looks up
 * their bonuses, keeping no copy of them. A rise goes through the command queue: checkOnLevelUp
 * starts a celebration, acceptLevel enqueues the command, and processLocalVipLevelUp ends the
 * celebration and adds the rewards. The only state held here is celebration_, which also tells
 * whether a rise is under way.
 */
#include "economy/vip/vip_manager.h"

#include "core/commands/game_action_processor.h"
#include "core/commands/game_actions.h"
#include "core/config/dynamic_config.h"
#include "core/startup/game_context.h"
#include "core/startup/game_event_manager.h"
#include "core/startup/resource_names.h"
#include "core/startup/shortcuts.h"
#include "economy/rewards/reward_manager.h"
#include "economy/rewards/windows/level_up_celebration.h"
#include "platform/analytics/analytics.h"
#include "platform/users/user_manager.h"
#include "ui/windows/window_provider.h"

namespace wrenholt {
namespace {

constexpr int64_t experienceBeyondTable = 300000;  // for each level
constexpr std::string_view rewardAction = "level_up";

tessel::Json levels() {
    return GameContext::dynamicConfig->VipSettings()["vip_levels"];
}

}  // namespace

void addVipCommands(GameActions& commands) {
    // The handler reads neither "level" nor "withAdsGold" itself; it works from the player's level
    // at the time it runs.
    commands.add(Command::VIP_LEVEL_UP, &VipManager::processLocalVipLevelUp,
                 {.takes = {Variable::unheard("level"), Variable::unheard("withAdsGold")},
                  .needServerSyncRequest = true,
                  .canBeFrozen = false,
                  .timeoutProgress = 1500});
}

VipManager::VipManager() = default;
// Defined here because the header only declares LevelUpCelebration, and unique_ptr needs the whole
// type to delete it.
VipManager::~VipManager() = default;

std::vector<VipLevelItem> VipManager::levelEntities() const {
    std::vector<VipLevelItem> items;
    for (const tessel::Json& entry : levels())
        items.emplace_back(items.size(), entry);
    return items;
}

VipLevelItem VipManager::getLevelEntity(int64_t level) const {
    // maxLevel() is never below 0, so the bounds are in order even for an empty table. With levels
    // 0 to 10, 15 gives 10 and -1 gives 0.
    const int64_t nearest = std::clamp<int64_t>(level, 0, maxLevel());
    return {nearest, levels()[nearest]};
}

VipLevelItem VipManager::currentLevelEntity() const {
    return getLevelEntity(player().vipLevel);
}

int64_t VipManager::maxLevel() const {
    return std::max<int64_t>(static_cast<int64_t>(levels().size()) - 1, 0);
}

bool VipManager::isLevelReached() const {
    return isCustomLevelReached(player().vipLevel);
}

int64_t VipManager::getVipExpRequiredForLevel(int64_t level) const {
    // Each entry holds only its own step, so the steps up to the level are summed. With steps 0,
    // 100 and 200, level 2 begins at 300, and level 3, one beyond the table, at 300300.
    int64_t sum = std::max<int64_t>(level - maxLevel(), 0) * experienceBeyondTable;
    for (const VipLevelItem& item : levelEntities())
        if (item.level() <= level) sum += item.needExp();
    return sum;
}

int64_t VipManager::currentLevelVipExp() const {
    return getVipExpRequiredForLevel(player().vipLevel);
}

int64_t VipManager::vipExpToNextLevel() const {
    return getVipExpRequiredForLevel(player().vipLevel + 1);
}

std::vector<RewardItem> VipManager::getVipLevelUpRewards(int64_t level) const {
    std::vector<RewardItem> rewards =
        RewardManager::instance().getDropsBonusesRewards(getLevelEntity(level).rewards(), rewardAction);
    std::erase_if(rewards, [](const RewardItem& reward) { return reward.requiredQuantity <= 0; });
    return rewards;
}

int VipManager::bonus(VipLevelItem::Mastery mastery) const {
    // Bonuses don't add up: the search goes down from the player's level and takes the first
    // positive value. At level 5, if 5 and 4 have none and 3 has 20, the result is 20.
    for (int64_t level = std::min(player().vipLevel, maxLevel()); level >= 0; level--)
        if (const int value = static_cast<int>(getLevelEntity(level).getMasteryValue(mastery)); value > 0)
            return value;
    return 0;
}

void VipManager::openHelpWindow() {
    WindowProvider::showWindow(Windows::VipHelpWnd);
}

// ---- A new level ----

bool VipManager::hasEarnedNextLevel() const {
    // The threshold is at least 1, so a next level that costs nothing still needs some experience.
    // At the highest level the answer is no, however much there is.
    return player().vipLevel != GameUser::UNINITIALIZED && !isLevelReached() &&
           player().vipExp() >= std::max<int64_t>(vipExpToNextLevel(), 1);
}

// The answer to each new level tells the experience again, so levels follow each other as far as it reaches.
void VipManager::checkOnLevelUp() {
    if (!LevelUpCelebration::canStart() || !hasEarnedNextLevel()) return;
    celebration_ =
        std::make_unique<LevelUpCelebration>(LevelUpCelebration::Occasion{.window = Windows::VipLevelUpWindow,
                                                                          .command = Command::VIP_LEVEL_UP,
                                                                          .accept = acceptLevel,
                                                                          .zoomIndex = 4});
    // Started only once it is stored, so isInProcess() is already true for whatever the start sets
    // off.
    celebration_->start();
}

void VipManager::acceptLevel(ParametersCollection dropParams) {
    // "level" is the one being left: 4 on the way to 5.
    GameActionProcessor::actionsQueue().enqueueAction(
        Command::VIP_LEVEL_UP, {{"level", player().vipLevel}, {"withAdsGold", false}}, std::move(dropParams));
}

void VipManager::stopCelebration() {
    if (const auto celebration = std::move(celebration_)) celebration->end();
}

void VipManager::processLocalVipLevelUp(GameAction& action) {
    // Whatever comes of it, the player gets his estate back.
    if (const auto celebration = std::move(celebration_)) {
        // celebration_ is already empty here, so listeners to the event below find isInProcess()
        // false.
        celebration->complete();
        GameContext::eventManager->onVipLevelUpCompleted.raise();
    }
    const ItemMeta* level = GameContext::dynamicConfig->getItemMetaByName(ResourceNames::VIP_LEVEL);
    // Checked again because the command may have waited in the queue; without enough experience by
    // now it is skipped.
    if (!level || !hasEarnedNextLevel()) return action.skip();
    // The new level is itself a reward, one piece of the VIP_LEVEL item. Until it is applied,
    // currentLevelEntity() is still the level being left, whose rewards are due, and the analytics
    // must add 1.
    action.rewards.push_back({.meta = level, .requiredQuantity = 1});
    RewardManager::instance().collectAllRequirements(currentLevelEntity().rewards(), rewardAction, action);
    action.applyDropIconType(DropParams::icon2dType2, DropParams::icon3dTypeUndefined);
    Analytics::trackVipLevel(player().vipLevel + 1);
}

}  // namespace wrenholt
