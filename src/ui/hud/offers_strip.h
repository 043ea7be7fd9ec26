// The offers that a panel shows, two at a time: those that must stand first, those without a price in real
// money, and then the dearest. Every minute the strip shakes and turns by one place. It is a member of its
// panel:
//
//     OffersStrip<> offers_{*this, OfferPanelType::BottomPanel, Orientation::Horizontal, {140, 120}};
//
//     void initPanel() override { offers_.attach(getChild("offer_panel")); }
//     void refreshOffersPanel() override { offers_.refreshOffersPanel(); }
#pragma once

#include "economy/offers/windows/offer_icon.h"
#include "ui/panels/hud_panel.h"
#include "ui/panels/infinite_scrollable_panel.h"

namespace wrenholt {

class OffersStripBase : public tessel::Trackable {
public:
    static constexpr int SECONDS_TO_RESHUFFLE_OFFERS = 60;
    static constexpr std::string_view UNDEFINED_PAYMENT_COST = "undefined";

    // The box has "offer_anchor", "offer_arrow_left" and "offer_arrow_right". The minutes count from now.
    void attach(const Ref<IJXObject>& offerPanelView);
    // Asks the panel's sources anew. Nothing happens before it is attached.
    void refreshOffersPanel();
    const std::vector<SpecialOfferItem>& itemsData() const { return itemsData_; }

protected:
    OffersStripBase(const HUDPanel& panel, OfferPanelType type) : panel_(panel), type_(type) {}
    static InfinitePanelSettings settings(Orientation orientation, const Vec2& cellSize);

    virtual InfiniteScrollablePanelBase& offerPanel() = 0;
    virtual void show(const std::vector<SpecialOfferItem>& offers) = 0;

private:
    std::vector<OfferIcon*> iconsInOrder();
    void onTickHandler();
    void shake();
    void onCompleteShake();
    void autoScrollComplete();

    const HUDPanel& panel_;
    OfferPanelType type_;
    bool isAttached_ = false;
    std::vector<SpecialOfferItem> itemsData_;
    int tickTimeDelta_ = SECONDS_TO_RESHUFFLE_OFFERS;  // until the next turn
};

template <std::derived_from<OfferIcon> Icon = OfferIcon>
class OffersStrip final : public OffersStripBase {
public:
    OffersStrip(const HUDPanel& panel, OfferPanelType type, Orientation orientation, const Vec2& cellSize)
        : OffersStripBase(panel, type), offerPanel_(settings(orientation, cellSize)) {}

private:
    InfiniteScrollablePanelBase& offerPanel() override { return offerPanel_; }
    void show(const std::vector<SpecialOfferItem>& offers) override { offerPanel_.show(offers); }

    InfiniteScrollablePanel<Icon> offerPanel_;
};

}  // namespace wrenholt
