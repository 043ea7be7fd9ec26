// An offer of the exchange post, and the lines of its price.
#pragma once

#include "objects/model/item_icon_data.h"
#include "quests/shipment/exchange_post_base.h"
#include "ui/panels/scrollable_panel.h"

namespace wrenholt {

// One of several things that an offer costs: how many the player has, and how many it takes.
class ExchangePriceSmallItemIcon : public GameItemIcon<RewardItemData> {
public:
    static constexpr std::string_view ENOUGH_TEXT_COLOR = "#6ead00", NOT_ENOUGH_TEXT_COLOR = "#ff0000";

    ExchangePriceSmallItemIcon() : ExchangePriceSmallItemIcon("ExchangePriceSmallItemIcon") {}

protected:
    explicit ExchangePriceSmallItemIcon(const std::string& name)
        : GameItemIcon("windows/" + name + ".json", name) {}

private:
    void initResourcesIcon() override { setImageHolder(getChild("ImageAnchor")); }
    void onRefresh() override;
};

// The only one.
struct ExchangePriceBigItemIcon : ExchangePriceSmallItemIcon {
    ExchangePriceBigItemIcon() : ExchangePriceSmallItemIcon("ExchangePriceBigItemIcon") {}
};

class ShipmentExchangeIcon : public GameItemIcon<ExchangeItem> {
public:
    ShipmentExchangeIcon() : GameItemIcon("windows/ExchangeItemIcon.json", "ExchangeItemIcon") {}

private:
    void initResourcesIcon() override;
    void onRefresh() override;
    void showLevel(std::string_view textKey, int level);
    void showPrice();
    void showExchangesOfToday();
    void exchange();

    ScrollablePanel<ExchangePriceSmallItemIcon> priceSmallIconsPanel_{
        *this, {.tableSize = {1, 3}, .itemsCellSize = {92, 90}, .centerByX = true}};
    ScrollablePanel<ExchangePriceBigItemIcon> priceBigIconsPanel_{
        *this, {.tableSize = {1, 1}, .itemsCellSize = {240, 90}, .centerByX = true}};
};

}  // namespace wrenholt
