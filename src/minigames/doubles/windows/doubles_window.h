// The game of doubles: the levels of the day, and the board while one is played or stands still. It follows
// the manager's status, and changes nothing itself.
#pragma once

#include "minigames/doubles/doubles_game_manager.h"
#include "minigames/doubles/windows/doubles_icons.h"
#include "minigames/doubles/windows/doubles_timer.h"
#include "minigames/doubles/windows/doubles_word.h"
#include "ui/panels/infinite_scrollable_panel.h"
#include "ui/windows/ad_ui_window.h"
#include "ui/windows/full_screen_frame.h"
#include "ui/windows/ui_layout_helper.h"

namespace wrenholt {

class DoublesWindow : public AdUIWindow {
public:
    DoublesWindow();

    void alignWindowPosition() override;

private:
    void initWindowResources() override;
    void onRefreshWindow() override;
    void onWindowRemoveFromScene() override;
    BannerPosition adBannerPosition() const override { return BannerPosition::TopCenter; }
    Size adBannerSize() const override { return {330, 65}; }

    void showTop();
    void setCommonGameState();
    void setLevelsMenuGameState();
    void showDayTime();
    void fitField();
    void setPlayGameState();
    void setPauseGameState();
    void showMoreTime();
    void updateBoosterCounters();
    void setBooster(std::string_view button, const ItemMeta& item, const std::string& icon, int64_t count);

    InfiniteScrollablePanel<DoublesLevelItemIcon> levelsPanel_{
        *this, {.tableSize = {2, 5}, .itemsCellSize = {258, 373}, .scrollItemsCount = 10}};
    DoublesTimer timer_;
    DoublesWord word_;
    ImageItem videoIcon_;
    EdgePins arrows_, panelPins_;
};

}  // namespace wrenholt
