/*
 * Lays out the day's chests in one row and, once all are received, counts down to the end of the
 * day. The row carries only names and tooltip handlers: each icon asks TimeRewardManager for its
 * own state. Hovering over a closed chest calls back into this window, which fills and places the
 * one tooltip that they share.
 */
#include "economy/timed_rewards/windows/time_reward_window.h"

#include "core/localization/localization_manager.h"
#include "core/startup/game_context.h"
#include "core/startup/shortcuts.h"
#include "economy/timed_rewards/time_reward_manager.h"
#include "ui/windows/ui_align_helper.h"

namespace wrenholt {

void TimeRewardWindow::initWindowResources() {
    getTextField("TitleText")->setText(localized("timeRewardWindowTitle"));
    getTextField("GetAllRewardText")->setText(localized("timeRewardWindowGetAllRewardText"));
    getTextField("DescriptionText")->setText(localized("timeRewardWindowDescription"));
    if (GameContext::text->isJapaneseLanguage())
        UIAlignHelper::changeFontSize(getTextField("DescriptionText"), JAPANESE_LANGUAGE_DESC_TEXT_FONT_SIZE);
    setupButton("CloseButton", &TimeRewardWindow::closeWindowHandler);
    clock_.attach(getChild("ClockIcon"), "TimerToRefreshText");
    tooltipViewRewards_.attachPanel(getChild("RewardsAnchor"));

    // As many as any day can have.
    const int columns = std::max(static_cast<int>(TimeRewardManager::checkpointsConfig().size()), 1);
    // Built here because the number of columns comes from the config, with one as the least for an
    // empty config. It has to exist before the first refresh, which uses it without a check.
    checkpointsPanel_.emplace(
        *this, PanelSettings{.tableSize = {1, columns}, .itemsCellSize = ICON_SIZE, .centerByX = true});
    checkpointsPanel_->attachPanel(getChild("CheckpointsAnchor"));
}

void TimeRewardWindow::onRefreshWindow() {
    const TimeRewardManager& chests = TimeRewardManager::instance();
    const bool isOver = chests.isAllCheckpointsReceived();
    // Asks the manager on each call, so the clock gets the time left at that moment and not the
    // one at the refresh.
    const auto timeRefresh = [&chests] { return chests.endOfDayTick().evalSecondsToFinish(); };
    for (const char* name : {"DescriptionText", "LeftEffectPanel", "RightEffectPanel"})
        getChild(name)->setActive(!isOver);
    // The line about having got everything shows only while there is still time to wait.
    getChild("GetAllRewardText")->setActive(isOver && timeRefresh() > 0);
    isOver ? clock_.start(timeRefresh) : clock_.stop();

    std::vector<TimeRewardWindowIconData> row;
    for (const auto& [name, state] : chests.checkpoints())
        row.push_back(
            {name, std::bind_front(&TimeRewardWindow::showTooltip, this), [this] { hideTooltip(); }});
    checkpointsPanel_->show(std::move(row));
    // The row has just been filled anew, so a tooltip for a chest of the old one must not stay.
    hideTooltip();
}

void TimeRewardWindow::showTooltip(const std::vector<RewardItem>& gains, IJXObject& chest) {
    // Filled first, so that the height read below is that of the tooltip with its new gains.
    tooltipViewRewards_.show(linesOfGains(gains));
    const Ref<IJXObject> tooltip = getChild("Tooltip");
    // The chest and the tooltip can have different parents, so the place goes through global
    // coordinates: out of the chest's parent and into the tooltip's.
    const Vec3 place = tooltip->parent()->globalToLocal(chest.parent()->localToGlobal(chest.getPosition()));
    // The shift is half of both heights: a chest of 200 and a tooltip of 100 give 150. If
    // positions are centres, their edges just meet.
    tooltip->setPosition(place.x, place.y + (chest.height() + tooltip->height()) / 2);
    tooltip->setActive(true);
}

}  // namespace wrenholt
