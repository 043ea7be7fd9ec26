/*
 * Keeps an arrow on a garden bed and checks one goal of the task through the frame listener until
 * it is reached. Asking again while it runs moves the arrow to a newly chosen bed without starting
 * a second watch. Reaching the goal, or the task's end, leads to stop, which drops both owners of
 * handlers.
 */
#include "quests/help/handlers/garden_bed_help.h"

#include "core/startup/game_context.h"
#include "display/world/world_3d.h"
#include "objects/farm/garden_bed_base.h"
#include "quests/help/task_helper.h"
#include "quests/tasks/task_base.h"
#include "quests/tasks/task_manager.h"

namespace wrenholt {

void GardenBedHelp::handle(const TaskGoal& goal) {
    taskId_ = goal.parentTaskId;
    accentOnGardenBed(getGardenBed());
    if (running_) return;
    running_ = std::make_unique<Trackable>();
    GameContext::framesListener->add(running_.get(), [this] { checkGoal(); });
    beginGuidedHelp();
}

void GardenBedHelp::stop() {
    // The exchange lets just the first call through, so each begun help is ended once.
    if (!std::exchange(running_, nullptr)) return;
    pointing_.reset();
    accent_.hide();
    endGuidedHelp();
}

bool GardenBedHelp::qualifies(const ObjectBase& object) const {
    const auto* bed = dynamic_cast<const GardenBedBase*>(&object);
    if (!bed) return false;
    if (wanted_ == Bed::ripeWheat) return bed->isCOMPLETED() && bed->plant().itemName == "wheat";
    return wanted_ == Bed::dirty ? bed->isDirty() : bed->isWait();
}

// If no bed qualifies, the closest of all is taken, so the result is null just when there is none
// to choose.
ObjectBase* GardenBedHelp::getGardenBed() const {
    const TaskHelper::Objects all = GameContext::world->objects.getObjectsByItemName("garden_bed");
    TaskHelper::Objects fitting = all;
    std::erase_if(fitting, [this](const ObjectBase* bed) { return !qualifies(*bed); });
    return TaskHelper::getClosestObject(fitting.empty() ? all : fitting);
}

void GardenBedHelp::accentOnGardenBed(ObjectBase* gardenBed) {
    accent_.show(gardenBed);
    // Replacing the owner drops the handler on the former bed; otherwise a change there would hide
    // the arrow over the new one.
    pointing_ = std::make_unique<Trackable>();
    if (!gardenBed) return explain("helpPlantCropToAbsentBedText");
    gardenBed->onStateChanged.addOnce(pointing_.get(), [this] { accent_.hide(); });
}

void GardenBedHelp::checkGoal() {
    const TaskBase* task = TaskManager::instance().getTaskById(taskId_);
    // A task that is gone or no longer active ends the help without the foreman's farewell.
    if (!task || !task->isActiveTask()) return stop();
    if (!task->isReadyGoal(taskGoalIndex_)) return;
    task->isReadyTask() ? hideVuzuvu() : returnVuzuvuToStartPos();
    if (wanted_ == Bed::ripeWheat) GameContext::world3D->controller.zoomOut(CameraDragStrategy::AllowDrag);
    stop();
}

}  // namespace wrenholt
