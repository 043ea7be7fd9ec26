// What the next stage of a building takes and gives, and the button that builds it. Its "target" is the
// building. Opened for the same one again, it shows what it showed before.
#pragma once

#include "objects/buildings/windows/building_window_item_icon.h"
#include "objects/buildings/windows/building_window_reward_icon.h"
#include "ui/controls/point_arrow.h"
#include "ui/panels/infinite_scrollable_panel.h"
#include "ui/panels/scrollable_panel.h"
#include "ui/windows/ui_window.h"

namespace wrenholt {

class BuildingBase;

class BuildingWindow : public UIWindow {
public:
    BuildingWindow();

    // ---- For the tutorial and the helpers of tasks ----
    const ItemMeta* openedForBuilding() const;
    const Ref<IJXObject>& ButtonComplete() const { return buttonComplete_; }
    bool allIconsAreInited() const;
    bool isAnimationsCompleted = false;
    // An arrow points at a material, if it is in sight, or at the button.
    void accentOnItem(const ItemMeta& item);
    void resetAccentOnItem();
    void accentOnCompleteButton();
    void resetAccentOnCompleteButton();
    tessel::Handle<BuildingWindowItemIcon> accentedIcon;

protected:
    virtual void setupBeforeShow();
    virtual void refreshStep();
    virtual void onCompleteHandler(IJXObject& button);
    virtual void onDisabledCompleteButtonClickHandler();

    struct Content {
        std::string title, description, materialsCaption;
        std::string iconUrl;
        Size iconSize;
        std::vector<RewardItem> materials;
        std::vector<RewardData> rewards;
    };
    void show(Content content);
    // The player may have more or less of the materials by now.
    void refreshLists();

    Ref<IJXObject> buttonComplete_, disabledCompleteButton_;

private:
    void initWindowResources() override;
    void initBeforeShow() override;
    void onRefreshWindow() override { refreshStep(); }
    void onWindowAddToScene() override { isAnimationsCompleted = true; }
    void onWindowRemoveFromScene() override { resetAccentOnItem(); }

    void pointAt(const Ref<IJXObject>& element);

    tessel::Handle<BuildingBase> building_;
    InfiniteScrollablePanel<BuildingWindowItemIcon> itemsPanel_{*this,
                                                                {.orientation = Orientation::Horizontal,
                                                                 .tableSize = {1, 3},
                                                                 .itemsCellSize = {270, 352},
                                                                 .scrollItemsCount = 3,
                                                                 .deltaPosition = {-2, -31},
                                                                 .centerByOrientation = true}};
    ScrollablePanel<BuildingWindowRewardIcon> rewardPanel_{*this,
                                                           {.tableSize = {1, 3},
                                                            .itemsCellSize = {190, 100},
                                                            .panelCorrection = {-308.97f, 0},
                                                            .scrollItemsCount = 1,
                                                            .name = "ScrollablePanelBase"}};
    ImageItem image_;
    std::optional<PointArrow> pointArrow_;
};

}  // namespace wrenholt
