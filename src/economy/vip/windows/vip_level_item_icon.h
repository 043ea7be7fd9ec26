// The card of a VIP level, with a line for each of its bonuses. Only the player's own level is in color.
#pragma once

#include "economy/vip/vip_level_item.h"
#include "ui/panels/scrollable_panel.h"

namespace wrenholt {

// A single bonus on a card: its localized text and its value with a plus sign, in grey unless the
// bonus is active.
class VipAdvantageItemIcon final : public GameItemIcon<VipLevelItem::VipMastery> {
public:
    static constexpr const char* ACTIVE_DESC_COLOR = "#FFFFFF";
    static constexpr const char* ACTIVE_COUNT_COLOR = "#FAC32A";
    static constexpr const char* LOCKED_COLOR = "#aeb4b4";

    VipAdvantageItemIcon() : GameItemIcon("windows/QZVipAdvantageItemIcon.json", "VipAdvantageItemIcon") {}

private:
    void onRefresh() override;
};

// Holds a panel of bonus lines inside the card, so refreshing the card refills that panel too.
class VipLevelItemIcon final : public GameItemIcon<VipLevelItem> {
public:
    static constexpr const char* ACTIVE_TITLE_COLOR = "#f4eee8";
    // The same grey as LOCKED_COLOR above; change both together if titles and inactive lines are
    // to match.
    static constexpr const char* LOCKED_TEXT_COLOR = "#aeb4b4";

    VipLevelItemIcon() : GameItemIcon("windows/QZVipLevelItemIcon.json", "VipLevelItemIcon") {}

private:
    void initResourcesIcon() override;
    void onRefresh() override;
    std::string title() const;

    // Shows three lines at a time, one below the other; the card's up and down arrows, attached in
    // initResourcesIcon, lead to the rest.
    ScrollablePanel<VipAdvantageItemIcon> advantages_{*this,
                                                      {.tableSize = {3, 1},
                                                       .itemsCellSize = {487.26f, 122.09f},
                                                       .panelCorrection = {32.98f, 148.7f},
                                                       .name = "ScrollablePanelBase"}};
};

}  // namespace wrenholt
