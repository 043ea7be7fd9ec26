// What the player has to do with one item of the shop: how often he has bought it, when he may again, how
// long it is still offered. All entries of the item share it.
#pragma once

#include <cstdint>

#include "core/time/entity_tick.h"
#include "economy/shop/ishop_item.h"
#include "tessel/data/json.h"

namespace wrenholt {

class ShopItemState : public OfferNews {
public:
    enum OfferStatus : int {
        UNDEFINED_OFFER_STATUS,
        ACTIVE_OFFER_STATUS,
        ROLLBACK_OFFER_STATUS,
        FINISHED_OFFER_STATUS
    };

    explicit ShopItemState(const ItemMeta& meta);

    const ItemMeta& meta() const { return meta_; }

    // Its member of "it" in "shop_manager_data".
    void loadItemInfo(const tessel::Json& data);
    tessel::Json saveItemInfo() const;

    // ---- What can be bought only so often ----
    int currentPseudoCount() const { return currentPseudoCount_; }
    bool isEnoughByPseudoCount() const;
    int availableOfferCount() const;
    // The last one ends an offer, or begins the wait for the next ones.
    void applyNewPseudoBuy(int quantity);
    bool isLimitedByTime() const;
    int64_t finishStatusNextBuyTime() const { return nextBuy_.evalSecondsToFinish(); }

    // ---- Offers for a time ----
    OfferStatus offerStatus() const { return offerStatus_; }
    bool isActiveOfferStatus() const { return offerStatus_ == ACTIVE_OFFER_STATUS; }
    int64_t finishStatusOfferTime() const { return offerEnd_.evalSecondsToFinish(); }
    // In the server's seconds. It stays when the offer is over or sold out; 0 if there never was one.
    int64_t offerEndTime() const;
    // For the server. What was bought of it before no longer counts.
    void startOffer(int64_t endTime);

private:
    void awaitOfferEnd();
    void reset();
    void onTick();

    const ItemMeta& meta_;
    int currentPseudoCount_ = 0;
    OfferStatus offerStatus_ = UNDEFINED_OFFER_STATUS;
    EntityTick nextBuy_;
    EntityTick offerEnd_;
    int64_t serverDeadline_ = 0;  // of the one of these that runs, in the server's seconds
};

}  // namespace wrenholt
