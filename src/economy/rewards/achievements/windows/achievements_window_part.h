// The page of the achievements: a card for each one of this location. Its window refreshes it.
#pragma once

#include "economy/rewards/achievements/windows/achievements_list_item_icon.h"
#include "ui/help/help_window_part_base.h"
#include "ui/panels/infinite_scrollable_panel.h"
#include "ui/windows/full_screen_frame.h"

namespace wrenholt {

class AchievementsWindowPart : public WindowPart {
public:
    using WindowPart::WindowPart;

    void align() const;

private:
    static constexpr Vec2 ACHIEVEMENT_ITEM_SIZE{318, 452}, ACHIEVEMENTS_LIST_OFFSET{0, 20};

    bool needSubscribeForParentRefresh() const override { return false; }
    void initResources() override;
    void onRefresh() override;
    void onRemoveFromScene() override;

    InfiniteScrollablePanel<AchievementsListItemIcon> achievementsList_{
        *this,
        {.orientation = Orientation::Horizontal,
         .tableSize = {1, 4},
         .itemsCellSize = ACHIEVEMENT_ITEM_SIZE,
         .deltaPosition = ACHIEVEMENTS_LIST_OFFSET,
         .centerByOrientation = true,
         .fullScreen = {.x = 0}}};
    FullScreenFrame frame_;
    EdgePins arrows_;
};

// Explains achievements, for a help window.
class HelpAchievementsWindowPart : public HelpWindowPartBase {
public:
    using HelpWindowPartBase::HelpWindowPartBase;

private:
    void initResources() override;
};

}  // namespace wrenholt
