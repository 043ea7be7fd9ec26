// Everything about unions: the tabs on the left are the player's own union, or founding one, and those on the
// right all others. It is opened by UnionManager::openUnionWindow(), maybe with a "tab".
#pragma once

#include <map>

#include "social/unions/windows/union_tab_icons.h"
#include "ui/panels/scrollable_panel.h"
#include "ui/windows/full_screen_frame.h"
#include "ui/windows/ui_window.h"
#include "ui/windows/window_part.h"

namespace wrenholt {

class UnionWindow : public UIWindow {
public:
    UnionWindow() : UIWindow({.resourcePath = "windows/QZUnionWindow.json", .needPlaySoundClose = false}) {}

    // What there is no such tab for changes nothing.
    void openTab(const std::string& tab);

    void alignWindowPosition() override;

private:
    struct TabColumn : ScrollablePanel<UnionWindowTabIcon> {
        explicit TabColumn(IParentPanel& window)
            : ScrollablePanel(
                  window,
                  {.tableSize = {5, 1}, .itemsCellSize = UnionWindowTabIcon::CELL_SIZE, .centerByY = true}) {}
    };

    void initWindowResources() override;
    void initBeforeShow() override;
    void onRefreshWindow() override;
    void onWindowAddToScene() override;

    void updateTabs();
    void showTabs();
    void markTab();
    void onTabChosen(const UnionWindowTabIcon& icon);
    void showPage(const std::string& tab);
    void showHelp();

    FullScreenFrame frame_;
    // Between the columns it is so much narrower than they are apart, and so much lower than the screen.
    Vec2 sheetMargins_{0};
    TabColumn leftTabs_{*this}, rightTabs_{*this};
    std::map<std::string, std::unique_ptr<WindowPart>> pages_;  // by the names of their tabs
    std::string currentTab_;
    std::optional<bool> hadUnion_;  // when the tabs were last made
};

}  // namespace wrenholt
