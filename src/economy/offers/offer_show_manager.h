// Opens the windows of offers without a tap: one when the game starts or wakes from a long pause, each that
// comes up later, and each once more when its time runs out. Whoever lists offers tells it of them:
//
//     OfferShowManager::instance().addOffer(offer, IsFirstIniting::no);
//
// They wait their turn among all that nobody has asked for, see WindowsShowQueue, so they never come in a
// pile and none comes again that was closed. One that can't be shown then is passed over and takes nobody's
// turn.
#pragma once

#include <set>
#include <string>

#include "core/startup/singleton.h"
#include "tessel/base/handle.h"
#include "tessel/data/ordered_map.h"

namespace wrenholt {

class IShopItem;

enum class IsFirstIniting : bool { no, yes };
enum class WithLastChance : bool { no, yes };

// So long after its end an offer is still sold to whoever was shown his last chance.
constexpr int64_t lastChanceSeconds = 3600;

// Offers may have come or gone: the panels and the bubbles over the estate follow.
void refreshOffers();

class OfferShowManager : public Singleton<OfferShowManager>, public tessel::Trackable {
public:
    static constexpr int MAX_FORCE_SHOWED_WINDOWS = 1;

    OfferShowManager();

    // Offers are told apart by their uniqItemID(). One that is known opens nothing.
    void addOffer(IShopItem& offer, IsFirstIniting isFirstIniting);
    void removeOffer(IShopItem& offer, WithLastChance withLastChance);
    // At once. False if it was shown before, is shown now, or can't be.
    bool showOffer(IShopItem& offer);
    void resetShowedOffers();

    // For the windows of offers, when they have come and when they have gone.
    void openWindowCallback(const IShopItem& item);
    void closeWindowCallback(const std::string& uniqItemID) { windows_.erase(uniqItemID); }

private:
    void onGameWakeUp(int64_t pauseLengthMs);
    void onPaymentsApiWrapperInitialized();
    // One that is forced comes also after another.
    void showSoon(IShopItem& offer, bool isForced);

    tessel::OrderedMap<std::string, tessel::Handle<IShopItem>> offers_;
    std::set<std::string> showedOffers_;
    std::set<std::string> windows_;
    int countShowed_ = 0;
};

}  // namespace wrenholt
