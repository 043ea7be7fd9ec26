// Offers that the player can have for a number of videos instead of money. The number is the first cost in a
// shop currency of "rv_create" in the offer's first state; what else stands there is the purchase.
#pragma once

#include <functional>
#include <string>

#include "core/startup/singleton.h"
#include "tessel/data/json.h"

namespace wrenholt {

class GameAction;
class XmlElement;
struct ItemMeta;

class RVMonetizationManager : public Singleton<RVMonetizationManager> {
public:
    static constexpr const char* INFO_AD_VIEWS_DATA = "avd";

    void loadState(const GameAction& action);
    void saveState(XmlElement& data) const;

    bool rvCostAvailable(const ItemMeta& offer) const {
        return requiredViewedAdQuantityForOffer(offer) != -1;
    }
    // -1 if it can't be had for videos.
    int requiredViewedAdQuantityForOffer(const ItemMeta& offer) const;
    int currentViewedAdQuantityForOffer(const ItemMeta& offer) const;
    // "2/5", for its button.
    std::string progressText(const ItemMeta& offer) const;

    // Each view and each purchase changes it.
    std::string progress() const { return adViewsData_.write(); }

    // Shows the next video or, after the last one, buys the offer. Only then onComplete runs.
    void onRVMonetizationButtonClick(const ItemMeta& offer,
                                     const std::function<void()>& onComplete = {}) const;
    static void adViewSuccess(const std::string& offerName);
    static void buy(const std::string& offerName);

    void processLocalAdViewSuccess(GameAction& action);
    void processLocalBuy(GameAction& action);

private:
    tessel::Json adViewsData_ = tessel::Json::object();
};

}  // namespace wrenholt
