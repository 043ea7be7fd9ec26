// The menu of all mini-games. Each opens by itself, and decides by itself whether the player may play it yet.
// The settings say which there are:
//
//     "mini_games_options": {"mini_games": [{"name": "bubbles"}, {"name": "doubles", "enabled": false}]}
#pragma once

#include "ui/icons/game_item_icon_base.h"
#include "ui/panels/infinite_scrollable_panel.h"
#include "ui/windows/full_screen_frame.h"
#include "ui/windows/ui_window.h"

namespace wrenholt {

// A game, by its name.
class MiniGameIcon : public GameItemIcon<std::string> {
public:
    MiniGameIcon() : GameItemIcon("windows/MiniGameIcon.json", "MiniGameIcon") {}

private:
    void initResourcesIcon() override;
    void onRefresh() override;
    void play();
    void showHelp();
};

class MenuMiniGameWindow : public UIWindow {
public:
    MenuMiniGameWindow()
        : UIWindow({.resourcePath = "windows/MenuMiniGameWindow.json", .needPlaySoundClose = false}) {}

    // Those that the settings allow here, in their order.
    static std::vector<std::string> getGamesData();

    void alignWindowPosition() override;

private:
    void initWindowResources() override;
    void onRefreshWindow() override;
    void onWindowRemoveFromScene() override;
    void showDayTime();

    FullScreenFrame frame_;
    EdgePins arrows_;
    InfiniteScrollablePanel<MiniGameIcon> games_{*this,
                                                 {.orientation = Orientation::Horizontal,
                                                  .tableSize = {1, 3},
                                                  .itemsCellSize = {500, 700},
                                                  .centerByOrientation = true}};
    int64_t askedForDay_ = 0;  // the end of the day after which new data were asked for
};

}  // namespace wrenholt
