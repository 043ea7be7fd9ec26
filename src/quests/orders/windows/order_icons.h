// The icons of the order board's windows.
#pragma once

#include "quests/orders/order_detail_base.h"
#include "ui/controls/countdown_text.h"
#include "ui/icons/reward_icon_base.h"
#include "ui/panels/scrollable_panel.h"

namespace wrenholt {

// A reward of the order that is shown.
class OrderDetailRewardItemIcon : public RewardIconBase {
public:
    using Data = OrderRewardsInfo;

    OrderDetailRewardItemIcon()
        : RewardIconBase("windows/QZOrderDetailRewardItemIcon.json", "OrderDetailRewardItemIcon",
                         {.imageSize = {95, 95}, .shortNumbersFormat = true}) {}

protected:
    using RewardIconBase::RewardIconBase;

    void onRefresh() override;
    std::string getRequiredQuantityText(const std::string& number) const override {
        return "+" + number + " ";
    }
};

// A small one, in a row of the list.
class OrderItemRewardIcon : public OrderDetailRewardItemIcon {
public:
    OrderItemRewardIcon();

private:
    void initResourcesIcon() override;
    void onMouseClick() override;
};

// Goods that are ordered: how many the barn has, and how many it takes.
class OrderDetailItemIcon : public GameItemIcon<OrderItemBase> {
public:
    static constexpr Size IMAGE_SIZE = {150, 150};
    static constexpr std::string_view COLOR_RED = "#F2210B", COLOR_BROWN = "#5C3826";

    OrderDetailItemIcon() : GameItemIcon("windows/QZOrderDetailItemIcon.json", "OrderDetailItemIcon") {}

private:
    void initResourcesIcon() override;
    void onRefresh() override;
    void onMouseClick() override;
    void showHelp();
};

// A row of the list: who orders and what he pays, or how long the slot waits. An empty slot shows nothing.
class OrderItemIcon : public GameItemIcon<std::shared_ptr<OrderDetailBase>> {
public:
    static constexpr Size ORDER_SOURCE_IMAGE_SIZE = {133, 133};

    OrderItemIcon() : GameItemIcon("windows/QZOrderItemIcon.json", "OrderItemIcon") {}

    const OrderDetailBase& orderDetailsData() const { return *data(); }
    // The tutorial taps it for the player.
    void onTutorIconClick();

private:
    void initResourcesIcon() override;
    void onRefresh() override;
    void onAddToScene() override { refresh(); }
    void onRemoveFromScene() override;
    void onSelect() override;
    void onUnSelect() override { showBackground(); }
    void onMouseOver() override;
    void onMouseOut() override { loadedView()->setScale(1, 1, 1); }
    void onMouseClick() override;

    void showBackground();
    void showOrder();
    void showMarks();

    ScrollablePanel<OrderItemRewardIcon> rewardsList_{
        *this, {.tableSize = {2, 1}, .itemsCellSize = {153, 65}, .centerByY = true}};
    CountdownText wait_;
    float posYIconBlueClock_ = 0, posYDoneIcon_ = 0;
};

}  // namespace wrenholt
