/*
 * Sets up a help window with two tabs and shows the page of the selected one. The container names
 * double as the tabs' values, so the tab row's selection can be compared directly with a page
 * name. A tab change asks for a refresh, and the refresh switches pages and pictures.
 */
#include "minigames/combinations/windows/combinations_help_window.h"

#include "core/startup/shortcuts.h"
#include "minigames/combinations/combinations_game_manager.h"

namespace wrenholt {

static constexpr const char* CONTROL_PAGE = "ControlHelpContainer";
static constexpr const char* COMBINATIONS_PAGE = "CombinationsHelpContainer";

void CombinationsHelpWindow::initWindowResources() {
    setupButton("CloseButton", &CombinationsHelpWindow::closeWindowHandler);
    setupButton("OkButton", &CombinationsHelpWindow::closeWindowHandler, localized("btnGood"));
    getTextField("MessageText")->setWrapAndFitText(localized("controlHelpText"));
    tabs_.attachPanel(getChild("TabsPanelAnchor"));
    tabs_.show({{localized("controlHelpTabTitle"), CONTROL_PAGE},
                {localized("combinationsHelpTabTitle"), COMBINATIONS_PAGE}});
    tabs_.onTabChanged.add(this, &CombinationsHelpWindow::refreshWindow);
}

void CombinationsHelpWindow::onRefreshWindow() {
    for (const char* page : {CONTROL_PAGE, COMBINATIONS_PAGE})
        getChild(page)->setActive(tabs_.selected() == page);
    const bool isNormal = CombinationsGameManager::instance().currentGameType() == MiniGameType::NORMAL;
    // "Control" gives GameType1ControlHelpImage and GameType2ControlHelpImage, of which exactly
    // one is active, whatever page is open.
    for (const char* page : {"Control", "Combinations"}) {
        getChild(fmt::format("GameType1{}HelpImage", page))->setActive(isNormal);
        getChild(fmt::format("GameType2{}HelpImage", page))->setActive(!isNormal);
    }
}

}  // namespace wrenholt
