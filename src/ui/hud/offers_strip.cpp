#include "ui/hud/offers_strip.h"

#include "core/time/global_count_down_timer.h"
#include "display/tweens/jx_tween.h"
#include "economy/payments/payments_set_manager.h"
#include "economy/shop/ishop_item.h"

namespace wrenholt {
namespace {

// The smaller comes first. Offers of one price stay as they were collected.
std::tuple<bool, bool, bool, int, std::string> sortOrder(const SpecialOfferItem& offer) {
    if (!offer.offerItemParams) return {false, false, false, 0, offer.name};
    const bool isBehind = !OfferIcon::isFirstPlace(offer);
    const std::string cost = offer.offerItemParams->paymentCost();
    if (cost.empty() || cost == OffersStripBase::UNDEFINED_PAYMENT_COST)
        return {true, isBehind, false, 0, offer.name};
    return {true, isBehind, true, -PaymentsSetManager::instance().getCostValueByName(cost, 1), ""};
}

}  // namespace

InfinitePanelSettings OffersStripBase::settings(Orientation orientation, const Vec2& cellSize) {
    return {.orientation = orientation,
            .tableSize = orientation == Orientation::Horizontal ? Table{1, 2} : Table{2, 1},
            .itemsCellSize = cellSize,
            .scrollItemsCount = 2};
}

void OffersStripBase::attach(const Ref<IJXObject>& offerPanelView) {
    offerPanel().attachPanel(offerPanelView->getChild("offer_anchor"));
    offerPanel().attachArrows(offerPanelView->getChild("offer_arrow_left"),
                              offerPanelView->getChild("offer_arrow_right"));
    isAttached_ = true;
    refreshOffersPanel();
    GlobalCountDownTimer::instance().addMeOnTick(this, [this] { onTickHandler(); });
}

void OffersStripBase::refreshOffersPanel() {
    if (!isAttached_) return;
    itemsData_ = panel_.itemsData(type_);
    std::ranges::stable_sort(itemsData_, {}, sortOrder);
    show(itemsData_);
    // An empty list would still catch the drags that are meant for the estate.
    offerPanel().setActive(!itemsData_.empty());
}

// ---- The turn. It moves the icons' layouts, as their places belong to the list ----

std::vector<OfferIcon*> OffersStripBase::iconsInOrder() {
    std::vector<OfferIcon*> icons;
    for (GameItemIconBase* icon : offerPanel().objectsIcons())
        if (icon->visible()) icons.push_back(static_cast<OfferIcon*>(icon));
    std::ranges::sort(icons, {}, &OfferIcon::iconIndex);
    return icons;
}

void OffersStripBase::onTickHandler() {
    if (--tickTimeDelta_ > 0) return;
    tickTimeDelta_ = SECONDS_TO_RESHUFFLE_OFFERS;
    shake();
}

void OffersStripBase::shake() {
    const std::vector<OfferIcon*> icons = iconsInOrder();
    for (OfferIcon* icon : icons)
        icon->shake(1);
    if (!icons.empty()) JXTween::to(this, 1).onComplete([this] { onCompleteShake(); });
}

// Each icon goes to the place of the next one; the last goes to the first place, with the offer that comes.
void OffersStripBase::onCompleteShake() {
    constexpr float seconds = 0.2f;
    const std::vector<OfferIcon*> icons = iconsInOrder();
    if (icons.empty() || itemsData_.empty()) return;
    for (size_t place = 0; place < icons.size(); place++) {
        const Ref<IJXObject> layout = icons[place]->loadedView();
        const float way = icons[(place + 1) % icons.size()]->view()->y() - icons[place]->view()->y();
        JXTween::to(layout, seconds).y(0, way).onComplete([layout] { layout->setY(0); });
    }
    std::ranges::rotate(itemsData_, itemsData_.end() - 1);
    icons.back()->setup(itemsData_.at(icons.front()->iconIndex()));
    JXTween::to(this, seconds).onComplete([this] { autoScrollComplete(); });
}

void OffersStripBase::autoScrollComplete() {
    std::ranges::stable_partition(itemsData_, OfferIcon::isFirstPlace);
    show(itemsData_);
}

}  // namespace wrenholt
