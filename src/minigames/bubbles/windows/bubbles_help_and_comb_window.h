// How bubbles are played, on three pages, and all figures that multiply the points.
#pragma once

#include "minigames/bubbles/bubbles_figures.h"
#include "ui/panels/infinite_scrollable_panel.h"
#include "ui/panels/tab_row.h"
#include "ui/windows/ui_window.h"
#include "ui/windows/window_part.h"

namespace wrenholt {

// Hands the base class the layout and the names of its children for the selected and the
// unselected state; the names must match those in the JSON.
struct WindowBubblesTabIcon : WrenholtWindowSimpleTabIcon {
    static constexpr Vec2 CELL_SIZE{320, 84};

    WindowBubblesTabIcon()
        : WrenholtWindowSimpleTabIcon(
              "windows/WindowBubblesTabIcon.json", "WindowBubblesTabIcon",
              {.select = "TabOn", .selectText = "TabOnText", .off = "TabOff", .offText = "TabOffText"}) {}
};

class BubblesHelpWindPart : public WindowPart {
public:
    using WindowPart::WindowPart;

private:
    void initResources() override;
    void onRefresh() override;
    void turnOn();
    void turnBack();

    // Counted from 0. Changing tabs doesn't reset it, so the player comes back to the page that
    // was left.
    int page_ = 0;
};

// A cell of a figure's board.
struct BubblesCell {
    // Chooses the picture: a red bubble for a cell of the figure, a yellow one for the rest of the
    // board.
    bool isOfFigure = false;
    bool isLocked = false;

    bool operator==(const BubblesCell&) const = default;
};

class BubblesObjectIcon : public GameItemIcon<BubblesCell> {
public:
    BubblesObjectIcon() : GameItemIcon("windows/BubblesObjectIcon.json", "BubblesObjectIcon") {}

private:
    void initResourcesIcon() override { setImageHolder(getChild("BubbleAnchor")); }
    void onRefresh() override;
};

// A figure, what it is worth, and the way to get one that is locked.
class BubblesCombIcon : public GameItemIcon<BubblesFigure> {
public:
    // Columns and rows of the board. cellsCombination builds its list from them and bubblesField_
    // its table, so the two stay in step at 35 cells.
    static constexpr int X_PANEL = 7, Y_PANEL = 5;

    BubblesCombIcon() : GameItemIcon("windows/BubblesCombIcon.json", "BubblesCombIcon") {}

    // The board with the figure in its middle, row by row.
    static std::vector<BubblesCell> cellsCombination(const BubblesFigure& figure);

private:
    void initResourcesIcon() override;
    void onRefresh() override;
    // Called for locked figures; it alone decides between the button and the text about levels.
    void showWayToUnlock(const ItemMeta& unlockItem);
    // Uses the figure's unlockItem without a check, which holds because the button is shown for
    // locked figures alone.
    void unlock();

    // The table size is given as rows, then columns, to fit a list that runs row by row.
    ScrollablePanel<BubblesObjectIcon> bubblesField_{
        *this,
        {.tableSize = {Y_PANEL, X_PANEL}, .itemsCellSize = {60, 59}, .centerByX = true, .centerByY = true}};
};

class BubblesCombWindPart : public WindowPart {
public:
    using WindowPart::WindowPart;

private:
    void initResources() override;
    void onRefresh() override;

    // One figure fills the view, and the arrows lead to its neighbours.
    InfiniteScrollablePanel<BubblesCombIcon> figures_{
        *this, {.orientation = Orientation::Horizontal, .tableSize = {1, 1}, .itemsCellSize = {700, 640}}};
};

class BubblesHelpAndCombWindow : public UIWindow {
public:
    BubblesHelpAndCombWindow()
        : UIWindow({.resourcePath = "windows/BubblesHelpAndCombWindow.json", .needPlaySoundClose = false}) {}

    void alignWindowPosition() override;

private:
    void initWindowResources() override;
    void showPage();

    TabRow<WindowBubblesTabIcon> tabs_{*this, 2};
    // Empty until initWindowResources, as the parts need children of the loaded layout.
    std::optional<BubblesHelpWindPart> helpWindPart_;
    std::optional<BubblesCombWindPart> combWindPart_;
};

}  // namespace wrenholt
