/*
 * Shows a campaign on a map layout of its own, loaded on demand and kept in maps_ under the
 * campaign's name. prepareMap picks the kept map by eventName_ or asks for the layout; when that
 * arrives, onLoadContainerView builds the steps and arrows from it and has the window refreshed.
 * Until then map() is null, which the base class takes as nothing to draw.
 */
#include "quests/campaigns/windows/custom_task_event_map_window.h"

#include "core/resources/resource_manager.h"
#include "core/resources/resource_paths.h"
#include "core/startup/game_context.h"
#include "core/startup/shortcuts.h"
#include "quests/campaigns/task_event_base.h"
#include "quests/tasks/task_base.h"

namespace wrenholt {

void CustomTaskEventMapWindow::prepareMap() {
    const std::string former =
        std::exchange(eventName_, taskEvent_ ? taskEvent_->eventName() : taskGroupName_);
    // Kept views all stay children of the same anchor, so the former campaign's map has to be
    // hidden or two would lie on top of each other.
    for (const auto& [name, loaded] : maps_)
        loaded.view->setActive(name == eventName_);
    if (!map()) return loadMap();
    if (former != eventName_) showRewardArrow();
}

TaskEventMapWindow::Map* CustomTaskEventMapWindow::map() {
    const auto found = maps_.find(eventName_);
    return found == maps_.end() ? nullptr : &found->second;
}

std::string CustomTaskEventMapWindow::mapPath() const {
    if (taskEvent_) return taskEvent_->customTaskEventMap();
    return taskAt(0) ? taskAt(0)->taskData().customTaskEventMap : "";
}

// A map that comes when another campaign is shown is asked for again the next time.
void CustomTaskEventMapWindow::loadMap() {
    if (mapPath().empty()) return;
    GameContext::resourceManager->loadWindowView(ResourcePaths::getGuiUrl(mapPath()), this,
                                                 [this, name = eventName_](const IJXObject& layout) {
                                                     // Opening a campaign twice before its layout arrives
                                                     // sends two requests; the second answer finds a map
                                                     // and is dropped, so no step is built twice.
                                                     if (name == eventName_ && !map())
                                                         onLoadContainerView(layout);
                                                 });
}

void CustomTaskEventMapWindow::onLoadContainerView(const IJXObject& layout) {
    LoadedMap& loaded = maps_[eventName_];
    loaded.view = layout.clone();
    loaded.view->setName(eventName_);
    loaded.view->setActive(true);
    getChild("NewTaskMapAnchor")->addChild(loaded.view);
    // The last task gets no numbered view, as the RewardPanel stands for it. With 4 tasks the loop
    // takes task0 to task2, each with its arrows, and the reward step comes fourth.
    for (int index = 0; index + 1 < std::ssize(taskIds_); index++) {
        addStep<CustomTaskEventMapStepIcon>(loaded, loaded.view->getChild(fmt::format("task{0}", index)));
        std::vector<TaskEventMapArrowIcon>& group = loaded.arrows.emplace_back();
        for (const Ref<IJXObject>& arrow : loaded.view->findAllChildsByName(fmt::format("arrow{0}", index)))
            group.emplace_back(arrow);
    }
    loaded.rewardStep =
        &addStep<CustomTaskEventMapRewardStepIcon>(loaded, loaded.view->getChild("RewardPanel"));
    showRewardArrow();
    refreshWindow();
}

// Locked steps have their number too, so they can tell what opens them.
void CustomTaskEventMapWindow::showStep(TaskEventMapStepIcon& step, int number, const TaskBase& task) const {
    const std::string& help = task.taskData().helpTooltipOnMap;
    step.setStepNumber(number);
    step.setTooltip(stateOf(task) == TaskState::Locked && !help.empty() ? localized(help)
                                                                        : stepTooltip(task));
}

const TaskBase* CustomTaskEventMapWindow::illustratedTask() const {
    const TaskBase* current = getCurrentActiveTask();
    return current ? current : taskAt(0);
}

}  // namespace wrenholt
