// The windows around the game of doubles: before a level, after it, and its rules.
#pragma once

#include "minigames/doubles/windows/doubles_icons.h"
#include "ui/panels/infinite_scrollable_panel.h"
#include "ui/panels/scrollable_panel.h"
#include "ui/windows/ui_window.h"

namespace wrenholt {

// These windows share one pattern: the base class loads a layout, initWindowResources wires
// buttons and panels once, and onRefreshWindow fills the panels with fresh lists. The panels are
// members built on the window itself, so they live exactly as long as it does. Only the completion
// window keeps state of its own, for its advert offer and the place of its buttons. It also
// changes how closing works, since its rewards must not be passed over.
class DoublesStartGameWindow : public UIWindow {
public:
    DoublesStartGameWindow()
        : UIWindow({.resourcePath = "windows/QZDoublesStartGameWindow.json", .needPlaySoundClose = false}) {}

private:
    void initWindowResources() override;
    void onRefreshWindow() override;
    void start();

    // One row of three, for the lives, tips and pauses that getStatsData gives.
    ScrollablePanel<DoublesStatItemIcon> stats_{
        *this, {.tableSize = {1, 3}, .itemsCellSize = {105, 125}, .panelCorrection = {-105, 0}}};
    InfiniteScrollablePanel<DoublesShopItemIcon> shop_{*this,
                                                       {.orientation = Orientation::Horizontal,
                                                        .tableSize = {1, 4},
                                                        .itemsCellSize = {233, 415},
                                                        .deltaPosition = {0, -70}}};
};

// What it shows stays until it is gone, though the rewards are taken before and the next level waits already.
class DoublesCompleteLevelWindow : public UIWindow {
public:
    DoublesCompleteLevelWindow()
        : UIWindow(
              {.resourcePath = "windows/QZDoublesCompleteLevelWindow.json", .needPlaySoundClose = false}) {}

    // Overridden because closing with untaken rewards must also close the doubles window behind
    // it.
    void closeWindow(const Ref<IJXObject>& caller = nullptr) override;

private:
    void initWindowResources() override;
    // Renews the advert offer before a showing, since watchVideo may have used it up in an earlier
    // one.
    void initBeforeShow() override { bonusAvailable_ = true; }
    void onRefreshWindow() override;
    void showVideoButton();
    void watchVideo();
    void takeRewards();

    InfiniteScrollablePanel<DoublesRewardItemIcon> rewards_{*this,
                                                            {.orientation = Orientation::Horizontal,
                                                             .tableSize = {1, 3},
                                                             .itemsCellSize = {248, 289},
                                                             .deltaPosition = {-15, -50},
                                                             .centerByOrientation = true}};
    ImageItem videoIcon_;
    // False once viewAd has called back. It keeps later refreshes from bringing the video button
    // up again.
    bool bonusAvailable_ = true;
    // Set in initWindowResources, before the buttons are first moved. Both are placed from it.
    float defaultPosX_ = 0;  // of the only button
};

// The table is one by one, so a single page of the rules is seen at a time.
class DoublesTutorialWindow : public UIWindow {
public:
    DoublesTutorialWindow()
        : UIWindow({.resourcePath = "windows/QZDoublesTutorialWindow.json", .needPlaySoundClose = false}) {}

private:
    void initWindowResources() override;
    void onRefreshWindow() override { pages_.show(DoublesTutorialItemData::getTutorialData()); }

    InfiniteScrollablePanel<DoublesTutorialItemIcon> pages_{
        *this, {.orientation = Orientation::Horizontal, .tableSize = {1, 1}, .itemsCellSize = {564, 721}}};
};

}  // namespace wrenholt
