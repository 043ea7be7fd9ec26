// The pages of the season's window that only show something: what the golden pass brings, and offers.
#pragma once

#include "economy/season_pass/windows/season_looks.h"
#include "economy/shop/windows/game_shop_icon.h"
#include "ui/windows/window_part.h"

namespace wrenholt {

// A card for one advantage. Its data is a pointer that onRefresh dereferences straight away, so
// the list must not be given null entries.
class SeasonPassAdvantageItemIcon : public GameItemIcon<const ItemMeta*> {
public:
    SeasonPassAdvantageItemIcon()
        : GameItemIcon("windows/SeasonPassAdvantageItemIcon.json", "SeasonPassAdvantageItemIcon") {}

private:
    void initResourcesIcon() override { setImageHolder(getChild("AdvantageItemImageAnchor")); }
    void onRefresh() override;
    void onRemoveFromScene() override;
};

class SeasonPassAdvantagesWindowPart : public WindowPart {
public:
    using WindowPart::WindowPart;

private:
    void initResources() override;
    void onRefresh() override;

    // Takes its cards from the page it belongs to, and is attached in initResources before the
    // first show. The table of {2, 2} holds four cells.
    InfiniteScrollablePanel<SeasonPassAdvantageItemIcon> advantagesList_{*this,
                                                                         seasonList({2, 2}, {721, 299})};
};

// Nothing is offered here so far.
class SeasonPassPaymentsWindowPart : public WindowPart {
public:
    using WindowPart::WindowPart;

private:
    // The prefix has to be the one onRefresh uses, as both build element names of the same view
    // from it.
    void initResources() override { attachWithArrows(itemsPanel_, movie(), "PaymentsList"); }
    void onRefresh() override;

    // The settings are written out instead of taken from seasonList, so centerByOrientation keeps
    // its default here.
    InfiniteScrollablePanel<GameShopIcon> itemsPanel_{
        *this, {.orientation = Orientation::Horizontal, .tableSize = {1, 4}, .itemsCellSize = {253, 382}}};
};

}  // namespace wrenholt
