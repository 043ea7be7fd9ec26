/*
 * Turns a goal into the help for its type: a highlight, a shop entry, a window or the way to
 * another place. Most handlers pass the goal's name and tip straight on. handleTask is the
 * longest, as it tests step by step whether the other task can be opened here and now.
 */
#include "quests/help/handlers/goal_type_handlers.h"

#include "core/startup/shortcuts.h"
#include "core/time/timer_helper.h"
#include "economy/shop/game_shop_manager.h"
#include "economy/shop/shop_item.h"
#include "quests/help/task_helper.h"
#include "quests/tasks/task_base.h"
#include "quests/tasks/task_manager.h"
#include "social/neighbours/windows/neighbours_window.h"
#include "ui/windows/message_box_util.h"
#include "ui/windows/window_provider.h"
#include "ui/windows/windows_manager.h"

namespace wrenholt {
namespace {

// An item's name is one of its tags.
const ItemMeta* firstUnlockedBy(const std::string& className) {
    // Just the first unlocker that an item lacks is compared, so an item held back first by
    // something else is passed over. The first match in the shop's order wins.
    for (const auto& [id, entry] : GameShopManager::instance().shopItems()) {
        const ResourceRequirements requirements = entry->itemRequirements();
        const ResourceError* lock = requirements.firstUnlockerError();
        const ItemMeta* unlocker = lock ? lock->unlockerMeta() : nullptr;
        if (unlocker && std::ranges::count(unlocker->taskTagsAsList, className) > 0) return &entry->meta();
    }
    return nullptr;
}

}  // namespace

void handleBarn(const TaskGoal& goal) {
    TaskHelper::handleObject(goal.className, Tip::of(goal));
}

void handleField(const TaskGoal& goal) {
    TaskHelper::handleField(goal.className, Tip::of(goal));
}

bool isAboutNeighbours(const TaskGoal& goal) {
    return goal.className == "invitees" || goal.className == "neighbors";
}

void showWhereToAsk() {
    WindowProvider::showWindow(Windows::NeighboursWindow, {{"tab", NeighboursWindowTabs::TAB_SEARCH}});
}

void handleUser(const TaskGoal& goal) {
    if (isAboutNeighbours(goal)) showWhereToAsk();
}

void handleUnlock(const TaskGoal& goal) {
    const ItemMeta* locked = firstUnlockedBy(goal.className);
    // If the match isn't available at this location, no other is sought; the player gets the
    // goal's tip or a general message.
    if (locked && GameShopUtils::isAvailableForCurrentLocation(*locked))
        return TaskHelper::showInShop(*locked);
    MessageBoxUtil::showMessage(goal.tip.empty() ? localized("helpNothingToShow") : goal.tip);
}

void handleLocation(const TaskGoal& goal) {
    Tip::of(goal).then([] { TaskHelper::showWayTo(0); });
}

void handleTask(const TaskGoal& goal) {
    WindowsManager::instance().closeAll();
    const TaskManager& tasks = TaskManager::instance();
    // The other task's id is minRequired if set, else count: an unset minRequired with a count of
    // 6 means task 6.
    TaskBase* task = tasks.getTaskById(goal.minRequired.value_or(goal.count));
    if (!task) return say(goal.tip);
    if (!task->isAvailableForCurrentNetwork()) return;

    const Tip tip = Tip::of(goal);
    if (!task->isAvailableForCurrentLocation())
        return tip.then(
            [location = task->getFirstAvailableLocationId()] { TaskHelper::showWayTo(location); });
    // The order of the checks matters: the location comes before the group's map, and both before
    // the test for an active task. The callbacks hold a bare pointer, so whileAlive drops them if
    // the task goes in the meantime.
    if (!task->hasNotTaskGroup() && tasks.hasTaskGroupItems(task->taskData().taskGroup))
        return tip.then(whileAlive(task, [task] { task->openMapWindow(); }));
    if (!task->isActiveTask())
        return goal.tip.empty() ? explain("helpTaskLater", task->taskTitle()) : say(goal.tip);

    const auto open = whileAlive(task, [task] { task->openTaskWindow(); });
    // With a message box the window opens as the tip's follow-up, and needs no delay of its own.
    if (tip.withMessageBox && !tip.text.empty()) return tip.then(open);
    TimerHelper::setTimeout(open, 0.3f);  // the window that it was asked from is still on its way out
}

}  // namespace wrenholt
