// What stands on the map of a campaign: its steps, the stretches of path between them, and the last step with
// the main rewards. Steps and stretches work on views of a layout that somebody else has loaded.
#pragma once

#include <functional>

#include "quests/tasks/task_base_model.h"
#include "quests/tasks/task_manager.h"
#include "ui/icons/game_item_icon_base.h"
#include "ui/panels/scrollable_panel.h"

namespace wrenholt {

class TaskEventMapArrowIcon {
public:
    explicit TaskEventMapArrowIcon(const Ref<IJXObject>& view) : view_(view) {}

    void setState(TaskState state) const;

private:
    Ref<IJXObject> view_;
};

class TaskEventMapStepIcon : public tessel::Trackable, public IParentPanel {
public:
    // The names of its pictures in the layout.
    struct Look {
        std::string_view doneImage, lockImage;
        std::vector<std::string_view> activeViews;
        bool showsNumber;
        float itemSize;
    };

    explicit TaskEventMapStepIcon(const Ref<IJXObject>& view) : TaskEventMapStepIcon(view, numbered()) {}
    TaskEventMapStepIcon(const Ref<IJXObject>& view, Look look);

    // On the map that every campaign may use, and on one that is made for it.
    static Look numbered();
    static Look custom();

    const Ref<IJXObject>& view() const { return view_; }
    bool isActive() const override { return true; }
    Ref<IJXObject> resourceView() const override { return view_; }

    // Hides the item's picture, too.
    void setState(TaskState state);
    // From 1 on; 0 for none.
    void setStepNumber(int number);
    virtual void setTooltip(const std::string& text);
    // What is won on this step.
    void loadStepRewardIcon(const ItemMeta& item);

    tessel::Event<TaskState, int> onClick;  // with its number

protected:
    void click() { onClick.raise(currentState_, stepNumber_); }

private:
    Ref<IJXObject> view_;
    Look look_;
    TaskState currentState_ = TaskState::Undefined;
    int stepNumber_ = 0;
    ImageItem stepRewardIcon_;
};

struct TaskEventMapRewardData {
    TaskEventRewardInfo rewardInfo;
    std::function<void()> onClickCallback;
};

class TaskEventMapRewardIcon : public GameItemIcon<TaskEventMapRewardData> {
public:
    static constexpr float ITEM_IMAGE_WIDTH = 100, ITEM_IMAGE_HEIGHT = 100;

    TaskEventMapRewardIcon()
        : GameItemIcon("windows/TaskEventMapRewardIcon.json", "TaskEventMapRewardIcon") {}

private:
    void initResourcesIcon() override;
    void onRefresh() override;
    void onMouseOver() override { view()->setScale(1.05f, 1.05f, 1); }
    void onMouseOut() override { view()->setScale(1, 1, 1); }
    void onMouseClick() override { data().onClickCallback(); }
};

// A click on one of its rewards is a click on the step.
class TaskEventMapRewardStepIcon : public TaskEventMapStepIcon {
public:
    static constexpr int REWARDS_PER_ROW = 2, TOTAL_REWARD_ROWS = 1;
    static constexpr float REWARD_ICON_SIZE = 196;

    // With a highlight, and with arrows that turn the rewards' pages.
    explicit TaskEventMapRewardStepIcon(const Ref<IJXObject>& view);
    TaskEventMapRewardStepIcon(const Ref<IJXObject>& view, Look look);

    void updateRewardsData(const std::vector<TaskEventRewardInfo>& rewards);
    void setTooltip(const std::string&) override {}

private:
    ScrollablePanel<TaskEventMapRewardIcon> rewardsList_{*this,
                                                         {.tableSize = {TOTAL_REWARD_ROWS, REWARDS_PER_ROW},
                                                          .itemsCellSize = Vec2(REWARD_ICON_SIZE),
                                                          .centerByX = true}};
};

struct CustomTaskEventMapStepIcon : TaskEventMapStepIcon {
    explicit CustomTaskEventMapStepIcon(const Ref<IJXObject>& view) : TaskEventMapStepIcon(view, custom()) {}
};

struct CustomTaskEventMapRewardStepIcon : TaskEventMapRewardStepIcon {
    explicit CustomTaskEventMapRewardStepIcon(const Ref<IJXObject>& view)
        : TaskEventMapRewardStepIcon(view, custom()) {}
};

}  // namespace wrenholt
