// The card of one achievement: the face for its state, and below it the medals of its tiers.
#pragma once

#include <map>

#include "economy/rewards/achievements/windows/achievement_containers.h"

namespace wrenholt {

class AchievementsListItemIcon : public GameItemIcon<std::shared_ptr<AchievementIconData>> {
public:
    AchievementsListItemIcon()
        : GameItemIcon("windows/AchievementsListItemIcon.json", "AchievementsListItemIcon") {}

    // Turns it over to what tells more, or back.
    void setNeedHelpParam(bool isNeedHelp);

private:
    static constexpr Vec2 ACHIEVEMENT_ITEM_SIZE{61, 66}, ACHIEVEMENTS_PANEL_CORRECTION{24, -13};

    void initResourcesIcon() override;
    void onRefresh() override;
    void onCheatClick();

    std::map<AchievementTaskState, std::unique_ptr<AchievementContainer>> containers_;
    ScrollablePanel<AchievementTaskItemIcon> achievementIconList_{
        *this,
        {.tableSize = {1, 5},
         .itemsCellSize = ACHIEVEMENT_ITEM_SIZE,
         .panelCorrection = ACHIEVEMENTS_PANEL_CORRECTION,
         .centerByX = true}};
};

}  // namespace wrenholt
