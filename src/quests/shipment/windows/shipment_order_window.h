// A trader's order: what he asks for and pays, how long he waits, and how his faction thinks of the player.
//
// It is given the id of the order as "order", and closes when that is gone.
#pragma once

#include "quests/shipment/shipment_order_item.h"
#include "ui/controls/countdown_text.h"
#include "ui/controls/progress_bar_base.h"
#include "ui/icons/reward_icon_base.h"
#include "ui/panels/scrollable_panel.h"
#include "ui/windows/ui_window.h"

namespace wrenholt {

// Goods that are ordered: how many the barn has, and how many it takes.
class ShipmentOrderItemIcon : public GameItemIcon<ShipmentOrderData> {
public:
    static constexpr std::string_view RED_TEXT_COLOR = "#E11F0B", GREEN_TEXT_COLOR = "#6B9800";

    ShipmentOrderItemIcon()
        : GameItemIcon("windows/ShipmentOrderWindowIcon.json", "ShipmentOrderWindowIcon") {}

private:
    void initResourcesIcon() override;
    void onRefresh() override;
    void onMouseClick() override;
};

struct ShipmentRewardItemIcon : RewardIconBase {
    ShipmentRewardItemIcon()
        : RewardIconBase("windows/RewardItemIcon.json", "RewardItemIcon",
                         {.imageSize = {60, 60},
                          .shortNumbersFormat = true,
                          .imageAnchor = "ImageAnchor",
                          .quantityText = "Text"}) {}
};

class ShipmentOrderWindow : public UIWindow {
public:
    static constexpr float VIDEO_ICON_IMAGE_WIDTH = 74, VIDEO_ICON_IMAGE_HEIGHT = 65;
    static constexpr std::string_view CAN_GIVE_URGENCY_REWARD_COLOR = "#218E3C",
                                      CAN_NOT_GIVE_URGENCY_REWARD_COLOR = "#2192A6";

    ShipmentOrderWindow()
        : UIWindow({.resourcePath = "windows/ShipmentOrderWindow.json", .needPlaySoundClose = false}) {}

private:
    void initWindowResources() override;
    void initBeforeShow() override;
    void onRefreshWindow() override;
    void onWindowAddToScene() override;
    void onWindowRemoveFromScene() override { countdown_.stop(); }

    const ShipmentOrderItem* order() const;
    void showTrader(const ShipmentOrderItem& order);
    void showLoyalty(const ShipmentOrderItem& order);
    int64_t showTimeLeft();
    void showProlongation(const ShipmentOrderItem& order);

    void complete();
    void decline();
    void askToProlong();
    void prolong(std::string_view source);
    void prolongForVideo();
    void watchVideo();
    void openLoyalty();
    void openRates();
    void showHelp();

    ScrollablePanel<ShipmentOrderItemIcon> wndPanel_{
        *this, {.tableSize = {2, 2}, .itemsCellSize = {210, 213}, .centerByX = true, .centerByY = true}};
    ScrollablePanel<ShipmentRewardItemIcon> rewardsPanel_{*this,
                                                          {.tableSize = {2, 3},
                                                           .itemsCellSize = {170, 66},
                                                           .centerByX = true,
                                                           .centerByY = true,
                                                           .scrollItemsCount = 2}};
    std::optional<ProgressBarBase> loyaltyProgressBar_;
    CountdownText countdown_;
    ImageItem customerImage_, videoImage_;

    int orderID_ = -1;
    const ItemMeta* shownTrader_ = nullptr;
};

// The points against those of the next level, or alone at the highest.
void showLoyaltyPoints(ProgressBarBase& bar, int points);

}  // namespace wrenholt
