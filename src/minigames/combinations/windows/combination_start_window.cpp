/*
 * Shows the shop items from the current game's settings and starts that game. Closing has two
 * outcomes, told apart by isStarting_: after a start the board's window stays, and without one it
 * closes together with this window. start() therefore has to set the flag before it calls
 * closeWindow().
 */
#include "minigames/combinations/windows/combination_start_window.h"

#include "core/startup/shortcuts.h"
#include "minigames/combinations/combinations_game_manager.h"
#include "ui/windows/window_provider.h"

namespace wrenholt {

void CombinationStartWindow::initWindowResources() {
    setupButton("CloseButton", &CombinationStartWindow::closeWindowHandler);
    setupButton("StartButton", &CombinationStartWindow::start, localized("btnStart"), {.slowTaps = true});
    items_.attachPanel(getChild("ItemsListAnchor"));
    items_.attachArrows(getChild("ItemsListLeftArrow"), getChild("ItemsListRightArrow"));
}

void CombinationStartWindow::initBeforeShow() {
    isStarting_ = false;
    getTextField("TitleText")->setText(CombinationsGameManager::gameMeta().description);
    getTextField("HintText")->setText(CombinationsGameManager::gameMeta().descriptionText);
    onRefreshWindow();
    items_.scrollAtDataIndex(0);
}

void CombinationStartWindow::onRefreshWindow() {
    std::vector<const ItemMeta*> items;
    // Names that belong to no item are left out of the list.
    for (const tessel::Json& name : currentCombinationsGame().config()["shop_items"])
        if (const ItemMeta* item = itemNamed(name.asText())) items.push_back(item);
    items_.show(std::move(items));
}

// While a new day's lives are on their way, no game can start.
void CombinationStartWindow::start() {
    // During a daily update the flag stays false, so closing takes the board's window along unless
    // a game is being played.
    isStarting_ = currentCombinationsGame().status != CombinationsGameStatus::DailyUpdate;
    currentCombinationsGame().startGame();
    closeWindow();
}

void CombinationStartWindow::closeWindow(const Ref<IJXObject>& caller) {
    UIWindow::closeWindow(caller);
    // A running game keeps its board even if this window is closed without a start.
    if (!isStarting_ && !currentCombinationsGame().isPlayed())
        WindowProvider::closeWindow(Windows::CombinationsWindow);
}

}  // namespace wrenholt
