// Who has offers for the panels around the estate: the shop, the sets of payments, the promoted games.
#pragma once

#include <string>
#include <vector>

#include "tessel/base/handle.h"

namespace wrenholt {

class IShopItem;
class IWindowLinkedObject;

// Which panel shows an offer.
enum class OfferPanelType { RightPanel, TopPanel, BottomPanel };

struct SpecialOfferItem {
    tessel::Handle<const IWindowLinkedObject> windowOpener;
    tessel::Handle<IShopItem> offerItemParams;  // null for what the shop doesn't sell
    std::string name;                           // begins with its opener's
    std::string imagePath;
    std::string descriptionTitle;
    std::string descriptionText = {};
    OfferPanelType offerPanelType = OfferPanelType::RightPanel;
    bool horizontalTitle = false;
    bool withWoodBack = false;
    int64_t finishStatusOfferTime = 0;
};

class IWindowLinkedObject : public tessel::Trackable {
public:
    virtual std::string name() const = 0;
    virtual std::vector<SpecialOfferItem> itemsData() const = 0;
    // The player has tapped one of them.
    virtual void openWindow(const SpecialOfferItem& offer) const = 0;
};

}  // namespace wrenholt
