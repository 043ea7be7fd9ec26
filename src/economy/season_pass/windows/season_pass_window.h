// The season's own window: the player's points, the time that is left, the way to the golden pass, and a page
// for each tab of the settings. It is opened with the "seasonModel", and maybe an "activeTab".
//
// It follows the season: when that is over only the rewards are left, and after them it closes.
#pragma once

#include "economy/season_pass/windows/season_pass_advantages.h"
#include "economy/season_pass/windows/season_pass_rewards.h"
#include "economy/season_pass/windows/season_pass_tasks.h"
#include "ui/controls/point_arrow.h"
#include "ui/icons/picture_tab_icon.h"
#include "ui/panels/tab_row.h"
#include "ui/windows/full_screen_frame.h"
#include "ui/windows/ui_window.h"

namespace wrenholt {

struct SeasonPassWindowTabIcon : PictureTabIcon {
    static constexpr Vec2 CELL_SIZE{162, 130};

    SeasonPassWindowTabIcon()
        : PictureTabIcon("windows/SeasonPassWindowTabIcon.json", "SeasonPassWindowTabIcon", {75, 75}) {}
};

class SeasonPassWindow : public UIWindow {
public:
    SeasonPassWindow()
        : UIWindow({.resourcePath = "windows/SeasonPassWindow.json", .needPlaySoundClose = false}) {}

    // For its cards. Null unless it is open.
    static SeasonPassWindow* opened();
    // As long as the pointer is over the view, the window tells this description and this quantity.
    using Explanation = std::optional<std::pair<std::string, std::string>>;
    static void explain(const Ref<IJXObject>& view, GameItemIconBase* card, std::function<Explanation()> ask);

    void showTooltip(const std::string& desc, const std::string& quantity, const IJXObject& obj);
    void hideTooltip();
    void pointAtActivateButton();

    void alignWindowPosition() override;

private:
    static constexpr Size BACKGROUND_IMAGE_SIZE{1670, 730};
    static constexpr Size SEASON_PASS_POINTS_ICON_SIZE{70, 69};
    static constexpr int SYMBOLS_LIMIT_FOR_TOOLTIP = 70;

    void initWindowResources() override;
    void initBeforeShow() override;
    void onRefreshWindow() override;
    void onWindowAddToScene() override { updateDropPosition(); }
    void onWindowRemoveFromScene() override;

    void initButtons();
    void showTabs();
    void showPage();
    void showPass();
    void activateGoldPass();
    void updateDropPosition() const;

    tessel::Handle<SeasonModel> seasonModel_;
    std::map<std::string, std::unique_ptr<WindowPart>> pages_;  // by the names of their tabs
    TabRow<SeasonPassWindowTabIcon> tabs_{*this, 4};
    FullScreenFrame frame_;
    ImageItem backgroundImage_, seasonPassPointsIcon_;
    DeadlineWatch timer_;
    PointArrow arrow_;
    bool wasSoundEmitted_ = false;
};

}  // namespace wrenholt
