// The order board from nearby: its slots on the left, and beside them the chosen one's order, or how long it
// waits. The foreman reads out what the customer has written.
//
// It is given the board as "target", and as "lastCameraZoomIndex" the step that the camera goes back to.
#pragma once

#include "quests/orders/windows/order_icons.h"
#include "ui/controls/speech_bubble.h"
#include "ui/panels/infinite_scrollable_panel.h"
#include "ui/panels/resizable_scrollable_panel.h"
#include "ui/windows/full_screen_frame.h"
#include "ui/windows/nearby_window.h"
#include "ui/windows/ui_window.h"

namespace wrenholt {

class OrderWindow : public UIWindow {
public:
    OrderWindow() : UIWindow({.resourcePath = "windows/QZOrderWindow.json", .needPlaySoundClose = false}) {}

    // For the tutorial
    InfiniteScrollablePanel<OrderItemIcon>& ordersList() { return ordersList_; }
    Ref<IJXObject> closeButtonView() const { return getChild("CloseButton"); }
    Ref<IJXObject> characterPanelView() const { return getChild("CharacterPanel"); }
    Ref<IJXObject> completeOrderButtonView() const { return getChild("CompleteOrderButton"); }

    void alignWindowPosition() override;

private:
    static constexpr int NO_ORDER = std::numeric_limits<int>::min();

    void initWindowResources() override;
    void initLists();
    void initBeforeShow() override;
    void onRefreshWindow() override;
    void onWindowAddToScene() override;
    void onWindowRemoveFromScene() override;

    void hideAllDetails();
    void showSlotAt(int index);
    void updateOrder(const std::shared_ptr<OrderDetailBase>& order);
    void showWait();
    void showOrder();
    void showTimeRewards();

    void completeOrder();
    void declineOrder();
    void watchVideo();
    void speedUp();
    void explainTimeRewards();

    InfiniteScrollablePanel<OrderItemIcon> ordersList_{
        *this,
        {.tableSize = {6, 1}, .itemsCellSize = {477, 155}, .scrollItemsCount = 1, .fullScreen = {.y = 60}}};
    ScrollablePanel<OrderDetailItemIcon> orderDetailsList_{
        *this, {.tableSize = {2, 3}, .itemsCellSize = {190, 190}, .centerByX = true, .centerByY = true}};
    InfiniteScrollablePanel<OrderDetailRewardItemIcon> rewardsList_{*this,
                                                                    {.orientation = Orientation::Horizontal,
                                                                     .tableSize = {1, 2},
                                                                     .itemsCellSize = {220, 95},
                                                                     .scrollItemsCount = 1,
                                                                     .centerByOrientation = true}};
    ResizableScrollablePanel<OrderDetailRewardItemIcon> additionalRewardsList_{
        *this, {.tableSize = {1, 1}, .itemsCellSize = {216, 95}, .centerByX = true}};

    Ref<IJXObject> descriptionPanel_, waitPanel_;
    SpeechBubble popup_;
    FullScreenFrame frame_;
    CountdownText wait_, timeRewards_;
    ImageItem characterImage_, videoIcon_;
    EdgePins arrowPins_;

    std::shared_ptr<OrderDetailBase> lastSelectedOrderData_;  // what the buttons are for
    int selectedOrder_ = NO_ORDER;                            // whose words were read out last
    CameraWayBack wayBack_;
    bool isOnScene_ = false;
    bool shouldShowTooltipAnim_ = false;
};

}  // namespace wrenholt
