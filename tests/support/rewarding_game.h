// The whole game with its panels, in which a test hands out rewards as a command does. The server hears
// nothing of them.
#pragma once

#include "core/commands/game_actions.h"
#include "core/config/dynamic_config.h"
#include "economy/drops/drop_manager.h"
#include "platform/users/user_manager.h"
#include "support/running_game.h"
#include "ui/windows/ui_context.h"

namespace wrenholt {

// Brings a new game for each test to a quiet state, then passes rewards through the same action,
// "give". The test's rewards go into that action in command(); give() plays it, hands it to the
// drops and refreshes the panels. Drops may still be under way then, so landAll() runs frames
// until none is. The helpers reach the game through its singletons and need it running.
class RewardingGame : public testing::Test {
protected:
    RewardingGame() {
        game.start();
        game.save();
        // Waits for the panels, whose texts textOf() reads, and for the windows of the start to be
        // gone.
        game.runUntil([] {
            return ui().top->isInitialized() && ui().home->isInitialized() &&
                   WindowsManager::instance().openedWindows().empty();
        });
        GameActions::instance().add("give");
    }

    static UIContext& ui() { return UIContext::instance(); }
    static DropManager& drops() { return DropManager::instance(); }
    static GameUser& player() { return *UserManager::instance().player(); }
    static std::string textOf(const HUDPanel& panel, std::string_view name) {
        return panel.resourceView()->getChild<TesselTextFieldJXObject>(name)->text();
    }
    static RewardItem reward(std::string_view name, double quantity, DropParams params = {}) {
        return {.meta = GameContext::dynamicConfig->getItemMetaByName(name),
                .requiredQuantity = quantity,
                .dropParams = std::move(params)};
    }

    static std::shared_ptr<GameAction> command(std::vector<RewardItem> rewards) {
        const auto action = GameActions::instance().getAction("give");
        // Replaces whatever rewards the action held before.
        action->rewards = std::move(rewards);
        return action;
    }
    static void give(std::vector<RewardItem> rewards) {
        const auto action = command(std::move(rewards));
        action->play();
        // Takes the action after it has played, and before the panels are updated.
        drops().loadState(*action);
        ui().updateGuiPanelsOnAction();
    }
    void landAll() {
        game.runUntil([] { return !drops().dropInProgress(); });
    }

    RunningGame game;
};

}  // namespace wrenholt
