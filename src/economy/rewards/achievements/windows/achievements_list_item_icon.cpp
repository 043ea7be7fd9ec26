/*
 * Shows an achievement as a card whose five faces are built once and then switched. A refresh
 * works out the state, activates the matching face, refreshes that one alone and renews the
 * medals. Turning the card over only sets a flag in the shared record and runs the same refresh.
 */
#include "economy/rewards/achievements/windows/achievements_list_item_icon.h"

#include "core/startup/shortcuts.h"
#include "economy/rewards/achievements/achievement_manager.h"
#include "economy/shop/game_shop_utils.h"
#include "platform/users/game_user.h"
#include "quests/tasks/task_base.h"
#include "tessel/data/format.h"
#include "ui/windows/message_box_util.h"

namespace wrenholt {

void AchievementsListItemIcon::initResourcesIcon() {
    using enum AchievementTaskState;
    // Each value of AchievementTaskState needs an entry here, because onRefresh looks the state up
    // with at(), which throws when there is none.
    containers_[ACTIVE] = std::make_unique<ActiveAchievementContainer>(*this);
    containers_[NEED_HELP] = std::make_unique<InfoAchievementContainer>(*this);
    containers_[LOCKED] = std::make_unique<LockedAchievementContainer>(*this);
    containers_[LOCKED_NEED_HELP] = std::make_unique<LockedInfoAchievementContainer>(*this);
    containers_[COMPLETE] = std::make_unique<CompleteAchievementContainer>(*this);
    achievementIconList_.attachPanel(getChild("AchievList"));
    setupButton("CheatButton", &AchievementsListItemIcon::onCheatClick)->setActive(player().isDeveloper);
}

void AchievementsListItemIcon::onRefresh() {
    using enum AchievementTaskState;
    AchievementIconData& achievement = *data();
    // Has to come before state() is read, which otherwise gives the result of an earlier refresh.
    achievement.updateCurrentTaskState();
    const AchievementTaskState state = achievement.state();
    for (const auto& [itsState, container] : containers_)
        container->setActive(itsState == state);
    containers_.at(state)->refresh();
    // The two locked faces are shown without medals.
    getChild("AchievList")->setActive(state != LOCKED && state != LOCKED_NEED_HELP);
    achievementIconList_.show(AchievementManager::instance().getAchievementTasksImageIconData(achievement));
}

void AchievementsListItemIcon::setNeedHelpParam(bool isNeedHelp) {
    data()->isNeedHelp = isNeedHelp;
    refresh();
}

void AchievementsListItemIcon::onCheatClick() {
    // Below the required level nothing is changed, only a message is shown.
    if (const int level = data()->requiredLevel(); player().level < level)
        return MessageBoxUtil::showMessage(tessel::formatText(localized("not_enough_level"), level));
    const TaskBase& tier = data()->getCurrentTask();
    const ItemMeta* goods = tier.isBarnGoal(0) ? tier.goal(0)->itemMeta : nullptr;
    // A goal that isn't a barn goal, or whose item can't be bought, goes up by one for each click.
    if (!goods || !goods->shoppable()) return tier.sendGoalIncCounter(0, 1);
    // Buys all that is missing at once: with 10 required and 4 there, 6. Nothing is bought when
    // the goal is reached.
    if (const int missing = tier.goalRequired(0) - tier.goalCurrent(0); missing > 0)
        GameShopUtils::buyPseudoItem(*goods, missing);
}

}  // namespace wrenholt
