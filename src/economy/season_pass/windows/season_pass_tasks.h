// The page with the season's tasks: a large card for those of the day, of each week so far and of the next,
// and on it a small one for each task.
#pragma once

#include "economy/season_pass/windows/season_looks.h"
#include "ui/controls/progress_bar_base.h"
#include "ui/panels/scrollable_panel.h"
#include "ui/windows/window_part.h"

namespace wrenholt {

// Shows a single task of the season. SeasonPassTaskGroupIcon below holds these cards, either in
// its scrollable panel or in a list of its own for the daily ones.
class SeasonPassTaskIcon : public GameItemIcon<SeasonTaskModel> {
public:
    SeasonPassTaskIcon() : GameItemIcon("windows/SeasonPassTaskIcon.json", "SeasonPassTaskIcon") {}

private:
    // Equal parts of red, green and blue give a neutral grey: 0x66 is 102 of 255, so 40 percent of
    // full brightness.
    static constexpr uint32_t COMPLETE_ICON_COLOR = 0x666666;
    static constexpr Size ICON_SIZE{150, 150}, REWARD_ICON_SIZE{55, 55}, BUTTON_ICON_SIZE{60, 60};

    void initResourcesIcon() override;
    void onRefresh() override;
    void onRemoveFromScene() override;

    void showRunning(const TaskBase& task);
    void showProgress(const TaskBase& task);
    void greyIfCompleted();
    void complete();
    void change();

    ImageItem rewardImage_;
    // Empty until a bar is put in, so test it before use.
    std::optional<ProgressBarBase> progressBar_;
};

class SeasonPassTaskGroupIcon : public GameItemIcon<SeasonTaskGroupModel> {
public:
    SeasonPassTaskGroupIcon()
        : GameItemIcon("windows/SeasonPassTaskGroupIcon.json", "SeasonPassTaskGroupIcon") {}

private:
    void initResourcesIcon() override;
    void onRefresh() override;
    void onRemoveFromScene() override;
    void showDailyTasks();

    ScrollablePanel<SeasonPassTaskIcon> tasksPanel_{*this,
                                                    {.tableSize = {2, 3}, .itemsCellSize = {286, 246}}};
    // The group owns these cards. They are held by pointer, so their addresses stay the same when
    // the vector grows.
    std::vector<std::unique_ptr<SeasonPassTaskIcon>> dailyIcons_;
    DeadlineWatch timer_;
};

class SeasonPassTasksWindowPart : public WindowPart {
public:
    using WindowPart::WindowPart;

private:
    void initResources() override;
    void onRefresh() override;

    // Two cells of 835 make 1670, the width of SeasonPassWindow's BACKGROUND_IMAGE_SIZE; check
    // both when changing either.
    InfiniteScrollablePanel<SeasonPassTaskGroupIcon> taskGroupPanel_{
        *this,
        {.orientation = Orientation::Horizontal, .tableSize = {1, 2}, .itemsCellSize = {835, 730.46f}}};
};

}  // namespace wrenholt
