// The steps of the helps in mill_help_chains.h.
#pragma once

#include <span>
#include <string_view>

#include "quests/help/handlers/goal_custom_handler_base.h"

namespace wrenholt {

class BuildingWindow;
class UIWindow;
class WishHelpPostGiftControl;
struct ItemMeta;

// Points at the nearest object of the first of some kinds that the estate has.
class WildObjectStep final : public GoalCustomHandlerBase {
public:
    using Kinds = std::span<const std::string_view>;
    static constexpr std::string_view CLAY[] = {"clay_small", "clay_regular", "clay_big"};
    static constexpr std::string_view LINDEN_TREES[] = {"tree_new_linden", "tree_linden", "tree_high_linden",
                                                        "tree_old_linden"};
    static constexpr std::string_view STONES[] = {"stone_small2", "stone_small1", "stone_regular",
                                                  "stone_medium", "stone_big"};

    WildObjectStep(int taskId, int goalIndex, IGoalHelpResultListener& taskHandler, Kinds kinds)
        : GoalCustomHandlerBase(taskId, goalIndex, taskHandler), kinds_(kinds) {}

private:
    void onHandle() override;
    void onHandleAgain() override { accent_.object() ? accent_.showAgain() : onHandle(); }

    const Kinds kinds_;
};

// One that only shows the player how to get clay: if he has it already, or has built on, it counts as done.
class StepBeforeClay : public GoalCustomHandlerBase {
public:
    using GoalCustomHandlerBase::GoalCustomHandlerBase;

protected:
    void beforeCheck() override;
    const ItemMeta& goalItem() const;

private:
    bool isForced_ = false;
};

// Points at the goal's building.
class Task6Goal0Handler final : public StepBeforeClay {
public:
    using StepBeforeClay::StepBeforeClay;

private:
    void onHandle() override;
    void onHandleAgain() override { accent_.object() ? accent_.showAgain() : onHandle(); }
};

// In the mill's window, points at the goal's material, and when that is tapped at its button for help. It
// fails when the window is closed.
class Task6Goal1Handler final : public StepBeforeClay {
public:
    using StepBeforeClay::StepBeforeClay;

private:
    void onHandle() override;
    void onHandleAgain() override;
    void onComplete() override;
    void cleanUp() override;

    void checkWindow();
    void onControlShowed(const ItemMeta& item);
    void updateAccent();
    void onWindowClosed(const UIWindow& window);

    tessel::Handle<BuildingWindow> buildingWindow_;
    tessel::Handle<WishHelpPostGiftControl> whpgControl_;
};

// Points at the mill, or at the button in its window while that is open.
class Task206Goal2Handler final : public GoalCustomHandlerBase {
public:
    using GoalCustomHandlerBase::GoalCustomHandlerBase;

private:
    void onHandle() override;
    void onHandleAgain() override;
    void cleanUp() override;
    void checkWindow();

    tessel::Handle<BuildingWindow> buildingWindow_;
};

}  // namespace wrenholt
