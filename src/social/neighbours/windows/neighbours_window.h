// Where the player sees to his neighbours, the requests, and the search for more; and to the friends' club,
// which makes room for them.
//
//     "tab"        the page to open; with parameters, but without this one, it is TAB_SEARCH
//     "socialUID"  the suggested player to point at there
//
// Without any it shows the page that it showed last.
#pragma once

#include "social/neighbours/windows/circle_tabs.h"
#include "social/neighbours/windows/search_tab.h"
#include "ui/windows/ui_window.h"

namespace wrenholt {

enum class NeighboursWindowTabs { TAB_SEARCH, TAB_REQUESTS, TAB_NEIGHBOURS };

class NeighboursWindow : public UIWindow {
public:
    NeighboursWindow()
        : UIWindow({.resourcePath = "windows/QZNeighboursWindow.json", .needPlaySoundClose = false}) {}

private:
    void initWindowResources() override;
    void initBeforeShow() override;
    void onRefreshWindow() override { tabs_.refreshPageContent(); }  // their badges

    void askForNews();
    void showSelectedTab();
    void onUpgradeButtonClickHandler();
    void onRepaintButtonClickHandler();

    std::optional<NeighboursTab> neighbours_;
    std::optional<RequestsTab> requests_;
    std::optional<SearchTab> search_;
    TabRow<> tabs_{*this, 3};
};

}  // namespace wrenholt
