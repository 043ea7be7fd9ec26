// A campaign as a path of steps, one for each task, with the time that is left and the rewards at its end. It
// is given the "taskEvent", or the name of a "taskGroup"; with "showRewardArrow" it points at the rewards.
//
// Its own map has six steps and the reward step, so it shows the first seven tasks and no more.
#pragma once

#include <memory>
#include <vector>

#include "minigames/speedrun/windows/speedrun_countdown.h"
#include "quests/campaigns/windows/task_event_map_icons.h"
#include "ui/controls/countdown_text.h"
#include "ui/controls/point_arrow.h"
#include "ui/windows/full_screen_frame.h"
#include "ui/windows/ui_window.h"

namespace wrenholt {

class TaskEventMapWindow : public UIWindow {
public:
    static constexpr int LAST_STEP_INDEX = 6;
    static constexpr Size BACK_ILLUSTRATION_SIZE{913, 629}, VIDEO_ICON_IMAGE_SIZE{74, 65};

    TaskEventMapWindow() : TaskEventMapWindow("windows/TaskEventMapWindow.json") {}

    void alignWindowPosition() override;

protected:
    struct Map {
        std::vector<std::unique_ptr<TaskEventMapStepIcon>> steps;  // the reward step last
        TaskEventMapRewardStepIcon* rewardStep = nullptr;
        std::vector<std::vector<TaskEventMapArrowIcon>> arrows;  // by the step that they leave
    };

    explicit TaskEventMapWindow(std::string resourcePath)
        : UIWindow({.resourcePath = std::move(resourcePath), .needPlaySoundClose = false}) {}

    // ---- What a window with other maps does otherwise ----
    virtual void initViews();                // once
    virtual void prepareMap();               // for each show
    virtual Map* map() { return &ownMap_; }  // null while there is none
    virtual void showStep(TaskEventMapStepIcon& step, int number, const TaskBase& task) const;
    virtual const TaskBase* illustratedTask() const { return getCurrentActiveTask(); }

    template <class Step>
    Step& addStep(Map& map, const Ref<IJXObject>& view) {
        auto& step = map.steps.emplace_back(std::make_unique<Step>(view));
        step->onClick.add(this, &TaskEventMapWindow::onTaskStepClick);
        return static_cast<Step&>(*step);
    }
    // If that was asked for.
    void showRewardArrow();
    TaskBase* taskAt(int index) const;  // null beyond the campaign
    TaskBase* getCurrentActiveTask() const;
    static TaskState stateOf(const TaskBase& task);
    static std::string stepTooltip(const TaskBase& task);
    static const ItemMeta* itemOnStep(const TaskBase& task);

    tessel::Handle<TaskEventBase> taskEvent_;
    std::string taskGroupName_;
    TaskManager::Ids taskIds_;

private:
    // Which of the settings' "add_event_time" a button buys
    static constexpr int BOUGHT_TIME = 0, VIDEO_TIME = 2;

    void initWindowResources() override;
    void initBeforeShow() override;
    void onRefreshWindow() override;
    void onWindowAddToScene() override;
    void onWindowRemoveFromScene() override;

    void refreshMap(Map& map) const;
    void showEventTimer();
    void updateSpeedrunButton(const TaskBase* task);
    std::string getGoToShopSpecialItem() const;

    void onTaskStepClick(TaskState state, int stepNumber);
    void onPlayButtonClick();
    void onGoToShopButtonClick();
    void onBuyTimeButtonClick();
    void onVideoButtonClickHandler();
    void onSpeedUpForVideoButtonClickHandler() { addTime(VIDEO_TIME); }
    void onSpeedrunClick();
    void addTime(int costIndex);

    FullScreenFrame frame_;
    Map ownMap_;
    ImageItem illustrationImageItem_, speedrunImage_;
    CountdownText eventTimer_;
    tessel::Handle<SpeedrunTask> speedrun_;
    SpeedrunCountdown speedrunTimer_;
    PointArrow rewardArrow_;
    bool isAtRest_ = false;  // the arrow can't follow it while it comes in
    bool needRewardArrow_ = false;
};

}  // namespace wrenholt
