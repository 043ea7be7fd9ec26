/*
 * Keeps the purchase count, the offer status and the deadline of one shop item, and turns them
 * into JSON and back. Two timers share one deadline: a time offer runs offerEnd_, other items run
 * nextBuy_ while the player waits to buy again. Both end in onTick(), which clears the state and
 * then tells the offers and the open windows. Loading and starting an offer also begin with
 * reset(), so nothing of the previous round is counted.
 */
#include "economy/shop/shop_item_state.h"

#include "core/time/time_manager.h"
#include "economy/offers/offer_show_manager.h"
#include "economy/shop/game_shop_manager.h"
#include "objects/model/item_meta.h"
#include "ui/windows/windows_manager.h"

namespace wrenholt {

using tessel::Json;

namespace {

// These keys are the saved format: a renamed one would no longer find what was stored under the
// old name.
constexpr std::string_view INFO_JUST_STARTED_ATTR = "jsa";
constexpr std::string_view INFO_ITEM_BUY_COUNT_ATTR = "bc";
constexpr std::string_view INFO_OFFER_STORED_ENERGY = "se";
constexpr std::string_view INFO_ITEM_OFFER_STATUS = "ios";
constexpr std::string_view INFO_ITEM_OFFER_TIME = "ota";
constexpr std::string_view INFO_ITEM_NEXT_BUY_TIME_ATTR = "bt";

constexpr int64_t hour = 3600;

// A client waits a little longer, so that the time is surely over on the server, too.
void setFromServerTime(EntityTick& tick, int64_t time) {
    tick.createTickFromServerTime(time, WindowsManager::exists() ? 1500 : 0);
}

}  // namespace

// Both callbacks hold this, so the state must stay at its address while a timer can fire.
ShopItemState::ShopItemState(const ItemMeta& meta)
    : meta_(meta),
      nextBuy_([this] { onTick(); }, fmt::format("ShopItem_{}BuyInfo", meta.id)),
      offerEnd_([this] { onTick(); }, fmt::format("ShopItem_{}OfferInfo", meta.id)) {}

void ShopItemState::loadItemInfo(const Json& data) {
    reset();
    needShowOffer = data.has(INFO_JUST_STARTED_ATTR);
    currentPseudoCount_ = data[INFO_ITEM_BUY_COUNT_ATTR].asInt();
    serverDeadline_ =
        data[meta_.isTimeOffer() ? INFO_ITEM_OFFER_TIME : INFO_ITEM_NEXT_BUY_TIME_ATTR].asLong();
    // The stored energy and the status are read for time offers only. An offer that isn't active
    // gets no timer, but keeps its deadline for offerEndTime().
    if (!meta_.isTimeOffer()) return setFromServerTime(nextBuy_, serverDeadline_);
    storedEnergyAmount = data[INFO_OFFER_STORED_ENERGY].asFloat();
    offerStatus_ = static_cast<OfferStatus>(data[INFO_ITEM_OFFER_STATUS].asInt());
    if (isActiveOfferStatus()) awaitOfferEnd();
}

void ShopItemState::startOffer(int64_t endTime) {
    // Must come before the status is set, as reset() would undo it.
    reset();
    offerStatus_ = ACTIVE_OFFER_STATUS;
    serverDeadline_ = endTime;
    awaitOfferEnd();
}

void ShopItemState::awaitOfferEnd() {
    lastChanceToBuy = false;
    setFromServerTime(offerEnd_, serverDeadline_);
}

Json ShopItemState::saveItemInfo() const {
    Json data = Json::object();
    if (needShowOffer) data.set(INFO_JUST_STARTED_ATTR, 1);
    if (currentPseudoCount_ != 0) data.set(INFO_ITEM_BUY_COUNT_ATTR, currentPseudoCount_);
    if (storedEnergyAmount != 0) data.set(INFO_OFFER_STORED_ENERGY, storedEnergyAmount);
    if (offerStatus_ != UNDEFINED_OFFER_STATUS)
        data.set(INFO_ITEM_OFFER_STATUS, static_cast<int>(offerStatus_));
    // An ended offer still writes its deadline, while the wait for the next purchase is written
    // only as long as its timer exists.
    if (offerEndTime() > 0) data.set(INFO_ITEM_OFFER_TIME, serverDeadline_);
    if (!nextBuy_.isUndefined()) data.set(INFO_ITEM_NEXT_BUY_TIME_ATTR, serverDeadline_);
    return data;
}

int64_t ShopItemState::offerEndTime() const {
    return meta_.isTimeOffer() ? serverDeadline_ : 0;
}

// A limit below 1 means no limit. With a limit of 3, counts 0 to 2 are enough and 3 is not.
bool ShopItemState::isEnoughByPseudoCount() const {
    return meta_.pseudoLimited() < 1 || currentPseudoCount_ < meta_.pseudoLimited();
}

int ShopItemState::availableOfferCount() const {
    return meta_.limited() - currentPseudoCount_;
}

void ShopItemState::applyNewPseudoBuy(int quantity) {
    if (meta_.pseudoLimited() < 1) return;
    currentPseudoCount_ += quantity;
    if (isEnoughByPseudoCount()) return;
    offerStatus_ = UNDEFINED_OFFER_STATUS;
    offerEnd_.reset();
    // A time offer leaves here with its old deadline intact, and a wait that already runs isn't
    // prolonged. Otherwise a length of 2 at game time 10000 gives the deadline 17200. The count
    // stays full until onTick() clears it.
    if (meta_.isTimeOffer() || !nextBuy_.isUndefined() || meta_.nextBuyTimeLength() <= 0) return;
    serverDeadline_ = TimeManager::instance().gameTime() + meta_.nextBuyTimeLength() * hour;
    nextBuy_.createTickFromServerTime(serverDeadline_);
}

bool ShopItemState::isLimitedByTime() const {
    return meta_.nextBuyTimeLength() == 0 || !nextBuy_.isUndefined();
}

// Leaves serverDeadline_ and storedEnergyAmount alone: offerEndTime() and onTick() still read them
// afterwards.
void ShopItemState::reset() {
    nextBuy_.reset();
    offerEnd_.reset();
    currentPseudoCount_ = 0;
    offerStatus_ = UNDEFINED_OFFER_STATUS;
}

// A bank that holds too little is no chance.
void ShopItemState::onTick() {
    reset();
    lastChanceToBuy =
        !meta_.isEnergyBank() || storedEnergyAmount >= static_cast<float>(meta_.bankMinValueToBuy());
    // The end of a mere wait comes through here too, so a last chance is passed on only for time
    // offers.
    if (ShopItem* entry = GameShopManager::instance().getShopItemByName(meta_.itemName))
        OfferShowManager::instance().removeOffer(*entry, WithLastChance{meta_.isTimeOffer()});
    refreshOffers();
    if (WindowsManager::exists()) WindowsManager::instance().refreshOpened();
}

}  // namespace wrenholt
