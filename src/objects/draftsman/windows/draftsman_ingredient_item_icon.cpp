/*
 * Draws one ingredient of a research, either as goods or as a task with its progress. Each refresh
 * reads the item's type, switches the matching children on or off, and then either fills in the
 * task or leaves the rest to the base icon. The help button passes the item's name and a hint to
 * TaskHelper.
 */
#include "objects/draftsman/windows/draftsman_ingredient_item_icon.h"

#include "objects/factories/windows/item_buttons.h"
#include "quests/help/task_helper.h"
#include "quests/tasks/task_base.h"
#include "quests/tasks/task_manager.h"
#include "tessel/data/numbers.h"

namespace wrenholt {

void DraftsmanIngredientItemIcon::initResourcesIcon() {
    FactoryIngredientItemIcon::initResourcesIcon();
    setupButton("ButtonHelp", &DraftsmanIngredientItemIcon::onHelpHandler);
}

void DraftsmanIngredientItemIcon::onRefresh() {
    const std::string type = rewardMeta().itemType();
    const bool isTask = type == ITEM_TYPE_TASK;
    getChild("Task")->setActive(isTask);
    // The two backgrounds and the task view exclude each other: "task" shows neither background,
    // "field" the yellow one, and any other type the plain one.
    getChild("BGProduct")->setActive(!isTask && type != ITEM_TYPE_FIELD);
    getChild("BGProductYellow")->setActive(type == ITEM_TYPE_FIELD);
    // showTask() hides this icon for a finished task, so it has to come back before the next
    // content is drawn.
    getChild("IconStorage")->setActive(true);
    imageHolder()->setActive(!isTask);
    isTask ? showTask() : FactoryIngredientItemIcon::onRefresh();
}

// The task that the cost asks for: an item without a "taskId" has the id of its task.
void DraftsmanIngredientItemIcon::showTask() {
    ItemButtons::show(*this, nullptr);
    const ItemMeta& item = rewardMeta();
    const TaskBase* task = TaskManager::instance().getTaskById(item.taskId() > 0 ? item.taskId() : item.id);
    const int total = task ? task->goalsCount() : 1;
    // A completed task counts as total, whatever completnessTask() says, so that the comparisons
    // below hold. With 3 goals and 1 reached the texts read 1 and /3; an unknown task reads 0 and
    // /1.
    const int done = !task ? 0 : task->isTaskCompleted() ? total : task->completnessTask();
    const Ref<TesselTextFieldJXObject> reached = getTextField("TextQurrentQuantity");
    reached->setText(tessel::numberText(done));
    reached->setColor(NOT_ENOUGH_COLOR);
    getTextField("TextRequiredQuantity")->setText("/" + tessel::numberText(total));
    getChild("IconStorage")->setActive(done != total);
    getChild("GoalDoneIcon")->setActive(done == total);

    const Ref<IJXObject> character = getChild("CharacterIconAnchor");
    // Whoever gives a task is drawn from head to foot.
    const float width = task && task->character() ? IMAGE_HEIGHT * 6 / 13 : IMAGE_WIDTH;
    // With a character the width is 97 * 6 / 13, about 44.8, against a height of 97. Without a
    // task the path is empty.
    characterImageItem_.show(task ? task->taskItemIcon() : "", character, {width, IMAGE_HEIGHT});
    goalImageItem_.show(task ? task->currentGoalIcon() : "", getChild("GoalIconAnchor"),
                        {GOAL_IMAGE_WIDTH, GOAL_IMAGE_HEIGHT});
    setItemTooltip(character, item);
}

void DraftsmanIngredientItemIcon::onHelpHandler() {
    TaskHelper::handleObject(rewardMeta().itemName, {TaskHelper::hintOf(rewardMeta())});
}

}  // namespace wrenholt
