// Which offers are advertised over which objects of the estate. An offer names their items in its
// "specialTooltipForObjects"; whoever sells it tells the manager, and the objects' bubbles follow:
//
//     SpecialTooltipManager::instance().addItem(offer);            // its state has been read
//     SpecialTooltipManager::instance().refreshSpecialTooltip();   // some may be sold out, or over
//
// Offers are told apart by their names, and stay in the order in which they first came.
#pragma once

#include <map>
#include <string>
#include <vector>

#include "core/startup/singleton.h"
#include "tessel/base/handle.h"

namespace wrenholt {

class IShopItem;

class SpecialTooltipManager : public Singleton<SpecialTooltipManager> {
public:
    using Offers = std::vector<tessel::Handle<IShopItem>>;

    static bool canShow(const IShopItem& shopItem);
    // One that can't be shown is deleted instead.
    void addItem(IShopItem& offer);
    void deleteItem(const IShopItem& offer);
    // Drops those that can't be shown any more.
    void refreshSpecialTooltip();
    // The game is loaded anew, perhaps for another player.
    void reset() { tooltipForObjects_.clear(); }

    // Without those that are gone since.
    Offers tooltipForObjects(std::string_view itemName) const;

private:
    std::map<std::string, Offers, std::less<>> tooltipForObjects_;
};

}  // namespace wrenholt
