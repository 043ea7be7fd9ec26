/*
 * Picks a help by the name written in the goal and runs it. Helps that must remember something
 * between calls are objects, made on first use and kept in handlers_, so that they can carry on or
 * be stopped later. All others are plain functions from a table, often wrapped so that a tip is
 * said or the windows are closed first. handle() asks for an object first and turns to the table
 * only when there is none.
 */
#include "quests/help/handlers/task_help_custom_handler.h"

#include "core/startup/shortcuts.h"
#include "economy/shop/game_shop_manager.h"
#include "platform/users/game_user.h"
#include "quests/help/handlers/garden_bed_help.h"
#include "quests/help/handlers/mill_help_chains.h"
#include "quests/help/handlers/search_handlers.h"
#include "quests/help/task_help_controller.h"
#include "quests/help/task_helper.h"
#include "quests/tasks/task_base.h"
#include "quests/tasks/task_manager.h"
#include "social/unions/union_manager.h"
#include "tessel/platform/screen.h"
#include "ui/controls/point_arrow.h"
#include "ui/panels/hud_panel.h"
#include "ui/windows/message_box_util.h"
#include "ui/windows/ui_context.h"
#include "ui/windows/windows_manager.h"

namespace wrenholt {
namespace {

using Help = std::function<void(const TaskGoal& goal)>;

void sayTip(const TaskGoal& goal) {
    // The help text is a key and has to be localized, while the tip is said as it stands.
    say(goal.helpText.empty() ? goal.tip : localized(goal.helpText));
}

Help withWindowsClosed(Help help) {
    // The help is copied into the closure, since the wrapped function is called after this one has
    // returned.
    return [help](const TaskGoal& goal) {
        WindowsManager::instance().closeAll();
        help(goal);
    };
}

// The windows close when it has been read.
Help afterTip(Help help) {
    return [help = withWindowsClosed(help)](const TaskGoal& goal) {
        // The goal is captured by copy, because the help runs only after the tip, when the
        // caller's reference may no longer hold.
        Tip::of(goal).then([help, goal] { help(goal); });
    };
}

Help showObject(std::string_view name) {
    // Only a view of the name is kept, so the text must outlive the closure. String literals, as
    // in the table below, do.
    return [name](const TaskGoal& goal) { TaskHelper::showObjectByNameOrTag(goal, name); };
}

Help findRemains(std::string_view name) {
    constexpr int FIRST_ISLAND = 1;
    // The search is made only when the player is at location 1. Anywhere else
    // findConcreteObjectUnderFog() just says the tip.
    return [name](const TaskGoal& goal) { findConcreteObjectUnderFog(goal, name, FIRST_ISLAND); };
}

void helpWithEvent(const TaskGoal& goal) {
    TaskHelpController::instance().handleEvent(goal);
}

void showDeedsButton(const TaskGoal&) {
    UIContext::instance().top->accentOnDailyButton();
}

void showVideoButton(const TaskGoal&) {
    // When explainIfAway() returns true it has dealt with the request, and the home panel is left
    // alone.
    if (!explainIfAway()) UIContext::instance().home->accentOnVideoButton();
}

void showField(const TaskGoal& goal) {
    TaskHelper::handleField(goal.className, Tip::of(goal));
}

void showVipPack(const TaskGoal& goal) {
    // One tip is said now, and another made from the same goal is carried along for
    // handleObject().
    Tip::of(goal).then([tip = Tip::of(goal)] { TaskHelper::handleObject("vip_free_pack1", tip); });
}

void showTarget(const TaskGoal& goal) {
    TaskHelper::showObjectByNameOrTag(goal, goal.targetObject);
}

void showDepartment(const TaskGoal& goal) {
    GameShopManager::openShopWindow({{"department", goal.targetObject}});
}

// ---- Unions ----

void showUnionButton(const TaskGoal&) {
    if (explainIfAway()) return;
    // The button is accented only when the HUD has finished coming in, and the panel is looked up
    // at that moment.
    TaskHelpController::instance().doOnShowHudCompleted(
        [] { UIContext::instance().home->accentOnUnionButton(); });
}

void showUnionFounding(const TaskGoal& goal) {
    // Someone who is in a union can't be led to founding one, so the tip is all that is said. The
    // help for assistance tests the opposite.
    if (player().hasUnion()) return say(goal.tip);
    UnionManager::instance().openUnionWindow({{"tab", "create_union"}});
}

void showUnionAssistance(const TaskGoal& goal) {
    if (!player().hasUnion()) return say(goal.tip);
    UnionManager::instance().openUnionWindow({{"tab", "union_assistance"}});
}

// ---- A place on the screen ----

class Task280Goal1Handler final : public ITaskHelpHandler {
public:
    void handle(const TaskGoal& goal) override {
        // The height is a share of the screen: at 800 high the arrow stands at y = 680. It goes
        // when the player taps or when stop() is called, so the arrow has to be a member that
        // outlives this call.
        pointArrow_.showByCoords({190, 0.85f * tessel::Screen::instance().size().y}, AlignPointArrow::Bottom,
                                 {.untilTap = true});
        const TaskBase* task = TaskManager::instance().getTaskById(goal.parentTaskId);
        // The goal's own tip stands in when its task can't be found.
        MessageBoxUtil::showMessage(task ? task->getGoalObjectHint(goal.index) : goal.tip);
    }
    void stop() override { pointArrow_.hide(); }

private:
    PointArrow pointArrow_;
};

// ---- By their names ----

Help plainHelp(std::string_view handlerName) {
    // The names must match exactly. A name that createHandlerByName() knows would never be looked
    // up here, because handle() asks there first.
    const std::pair<std::string_view, Help> helps[] = {
        {"AchievementCoinsHandler", sayTip},
        {"AchievementDailyDeedsHandler", afterTip(showDeedsButton)},
        {"AchievementDraftsmanHandler", afterTip(showObject("draftsman_factory"))},
        {"AchievementFactorySlotHandler", sayTip},
        {"AchievementGamerHandler", sayTip},
        {"AchievementGardenBedHandler", afterTip(showField)},
        {"AchievementHedgehogCatcherHandler", afterTip(showObject("hedgehog_glade"))},
        {"AchievementHiddenDecorHandler", afterTip(showDeedsButton)},
        {"AchievementLevelUserHandler", sayTip},
        {"AchievementMovieHandler", afterTip(showVideoButton)},
        {"AchievementShipOrderHandler", withWindowsClosed(helpWithEvent)},
        {"AchievementTradePostHandler", afterTip(helpWithEvent)},
        {"AchievementVipUserHandler", showVipPack},
        {TaskHelpCustomHandler::BUY_CROPS_SHOP_HANDLER, findBedForSeed},
        {"Task1000378Handler", findRemains("archeology_remains_mammont1")},
        {"Task221Goal0Handler", showUnionButton},
        {"Task221Goal1Handler", showUnionFounding},
        {"Task222Goal0Handler", showUnionAssistance},
        {"Task4Handler", findBabyChicken},
        {"Task63Handler", findRemains("archeology_remains_mammont2")},
        {"Task91Handler", findRemains("archeology_remains_mammont3")},
        {"Task97Handler", findRemains("archeology_remains_mammont4")},
        {"TaskFindObjectHandler", afterTip(findTargetUnderFog)},
        {"TaskFindObjectOnSceneThanUnderFogHandler", afterTip(showTarget)},
        {"TaskRelicHandler", afterTip(findRelicPart)},
        {"TaskSpendCurrencyInShop", afterTip(showDepartment)},
    };
    for (const auto& [name, help] : helps)
        if (name == handlerName) return help;
    // This also serves goals without a handler name, for which handle() passes an empty one.
    return sayTip;
}

// Null means that the name needs no object of its own, and the caller then goes to the table. A
// new help that keeps state between calls belongs here, or stopAllBut() won't reach it.
std::unique_ptr<ITaskHelpHandler> createHandlerByName(std::string_view handlerName) {
    using Bed = GardenBedHelp::Bed;
    if (handlerName == "Task3Goal0Handler") return std::make_unique<GardenBedHelp>(Bed::dirty, 0);
    if (handlerName == "Task3Goal1Handler") return std::make_unique<GardenBedHelp>(Bed::empty, 0);
    if (handlerName == "Task3Goal2Handler") return std::make_unique<GardenBedHelp>(Bed::ripeWheat, 1);
    if (handlerName == "Task6Handler") return std::make_unique<Task6Handler>();
    if (handlerName == "Task206Handler") return std::make_unique<Task206Handler>();
    if (handlerName == "Task280Goal1Handler") return std::make_unique<Task280Goal1Handler>();
    return nullptr;
}

}  // namespace

void TaskHelpCustomHandler::handle(const TaskGoal& goal) {
    const std::string name = goal.customTaskHelpHandlerName.value_or("");
    ITaskHelpHandler* handler = getHandler(name);
    // The object stays in handlers_, so a second request for the same name reaches the same one
    // with its progress intact.
    handler ? handler->handle(goal) : plainHelp(name)(goal);
}

void TaskHelpCustomHandler::stopAllBut(const std::string& handlerName) {
    // The others are stopped but not destroyed, so they can be asked again. An empty name, or that
    // of a plain help, matches none of them and stops them all.
    for (const auto& [name, handler] : handlers_)
        if (name != handlerName) handler->stop();
}

ITaskHelpHandler* TaskHelpCustomHandler::getHandler(const std::string& handlerName) {
    // Looked up with find() because the square brackets would add a null entry for an unknown
    // name, and stopAllBut() calls stop() on every entry.
    if (const auto known = handlers_.find(handlerName); known != handlers_.end()) return known->second.get();
    std::unique_ptr<ITaskHelpHandler> made = createHandlerByName(handlerName);
    return made ? (handlers_[handlerName] = std::move(made)).get() : nullptr;
}

}  // namespace wrenholt
