// Who has offers for the panels around the estate: the shop, the sets of payments, the promoted games.
#pragma once

#include <string>
#include <vector>

#include "tessel/base/handle.h"

namespace wrenholt {

// Which panel shows an offer.
enum class OfferPanelType { RightPanel, TopPanel, BottomPanel };

// TODO(economy/shop): everything but what the panels choose by
struct SpecialOfferItem {
    OfferPanelType offerPanelType = OfferPanelType::RightPanel;
};

class IWindowLinkedObject : public tessel::Trackable {
public:
    virtual std::string name() const = 0;
    virtual std::vector<const SpecialOfferItem*> itemsData() const = 0;
};

}  // namespace wrenholt
