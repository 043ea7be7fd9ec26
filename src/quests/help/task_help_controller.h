// Leads the player to where a goal of a task can be reached. Whoever shows a goal gives it a button:
//
//     help_->setActive(TaskHelpController::canProcess(goal));
//     TaskHelpController::instance().process(goal);            // on its click
//
// The goal goes to one handler, by its type or by the name in its "task_helper_handler", and need not outlive
// the call. Help with an item that is no goal is the TaskHelper's.
#pragma once

#include <functional>
#include <memory>
#include <set>
#include <string>
#include <vector>

#include "core/startup/singleton.h"
#include "quests/help/lasting_arrow.h"
#include "tessel/base/handle.h"

namespace wrenholt {

class TaskHelpCustomHandler;
class TaskHelpEventHandler;
class TaskHelpHudPanelData;
enum class TaskHelpHudPanelAlign;
struct TaskGoal;

class TaskHelpController : public Singleton<TaskHelpController>, public tessel::Trackable {
public:
    TaskHelpController();
    ~TaskHelpController() override;

    // Never before the player has learnt to play.
    static bool canProcess(const TaskGoal& goal);
    void process(const TaskGoal& goal);
    // The help for its "action", whatever handler it names.
    void handleEvent(const TaskGoal& goal);

    LastingArrow arrow;
    // What the foreman has said on the way to something. He says it once.
    std::set<std::string> saidTips;

    // Once, when the bar of the home estate has come in the next time.
    void doOnShowHudCompleted(std::function<void()> action);

    // ---- The card on the screen ----

    // Of the first running task that has help there.
    static TaskHelpHudPanelData* getTaskHelpHudPanelData();
    // The bar along the bottom is unfolded, and the card makes room; or it is folded again.
    static void onBottomPanelOpened();
    static void onBottomPanelClosed();
    static void updateTaskHelpHudPanelAlign(TaskHelpHudPanelAlign newAlign);

    // A help that stays until its goal is reached begins, and ends.
    static void onHelpRunned();
    static void onHelpCompleted();
    static bool isHelpRunned();

private:
    void onShowHudCompleted();

    const std::unique_ptr<TaskHelpEventHandler> eventHandler_;
    const std::unique_ptr<TaskHelpCustomHandler> customHandler_;
    std::vector<std::function<void()>> showHudCompletedActionsList_;
};

}  // namespace wrenholt
