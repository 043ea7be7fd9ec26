/*
 * Adapts the small icons on an achievement's card. Reward icons follow the interactive flag of
 * their panel, and medals take their picture, size and height from the data made for each tier.
 */
#include "economy/rewards/achievements/windows/achievement_icons.h"

#include "quests/tasks/task_base.h"

namespace wrenholt {

void AchievementRewardItemIcon::setRewardTooltip() {
    // Null when the icon sits in another kind of panel, and it then counts as interactive.
    const auto* rewards = dynamic_cast<const AchievementRewardPanel*>(panel());
    const bool isInteractive = !rewards || rewards->interactive;
    view()->setEnable(isInteractive);
    if (isInteractive)
        TaskRewardItemIcon::setRewardTooltip();
    else
        resetTooltip(loadedView());
}

void AchievementTaskItemIcon::initResourcesIcon() {
    setImageHolder(getChild("ImageAnchor"));
    ButtonHelper::setupButtonExt(imageHolder(), {});
    // The text is asked for later, so the data and the task are tested again each time.
    setTooltip(imageHolder(), [this] { return hasData() && data().task ? data().task->taskTitle() : ""; },
               {Align::UpperRight});
}

void AchievementTaskItemIcon::onRefresh() {
    using enum AchievementTaskIconDataState;
    // ACTIVE_SIMPLE isn't among these: its medal is big, like the golden ones, and is shifted by
    // -3.
    const bool isSimple = data().state == COMPLETED_SIMPLE || data().state == DISABLED_SIMPLE;
    loadImage(data().iconImagePath, data().iconImageSize);
    loadedView()->setY(isSimple ? SIMPLE_STATE_SHIFT_Y : BIG_STATE_SHIFT_Y);
}

}  // namespace wrenholt
