/*
 * Keeps the sets and promotions that the server lists, and leads from a tap to the store's box.
 * The buying methods queue a question; its answer reaches loadState, which rebuilds the sets
 * through setState and calls invokePayment for the set that the answer names. The objects are
 * built from state_, so whoever removes a set or counts a purchase must change both. Whether a
 * question is open is read from the queue, not kept in a flag.
 */
#include "economy/payments/payments_set_manager.h"

#include "core/commands/game_action_processor.h"
#include "core/data/log.h"
#include "core/startup/game_context.h"
#include "core/startup/shortcuts.h"
#include "economy/offers/offer_show_manager.h"
#include "economy/payments/payments_rewards_storage_manager.h"
#include "economy/payments/promotions.h"
#include "economy/payments/purchase_steps.h"
#include "economy/shop/special_tooltip_manager.h"
#include "platform/login/api_manager.h"
#include "platform/wrappers/payments_api_wrapper.h"
#include "ui/hud/bottom/gui_bottom_panel_home.h"
#include "ui/windows/message_box_util.h"
#include "ui/windows/ui_context.h"
#include "ui/windows/windows_manager.h"

namespace wrenholt {

using namespace tessel;

namespace {

// Serves for commands that wait in the queue and for the one whose answer is being read.
bool asksForSet(const GameAction& action) {
    const std::string& command = action.urlVars["command"];
    return command == Command::PAYMENTS_BUY_INVOKE || command == Command::PAYMENTS_ADD_SET_BY_ITEM_AND_INVOKE;
}

}  // namespace

PaymentsSetManager::PaymentsSetManager() = default;
PaymentsSetManager::~PaymentsSetManager() = default;

// ---- The state ----

void PaymentsSetManager::loadState(const GameAction& action) {
    if (const XmlElement element = action.xml.findElement("payments_set_data")) {
        if (const Json value = element.get<Json>("value"); value.exists()) {
            // Must be read before setState replaces it. If the former order was "A7", and the
            // answer names no set to pay but gives "A7" as the last purchase, the first try was
            // paid.
            const std::string formerOrder = state_[INFO_DEVELOPER_PAYLOAD_ID_ATTR].asText();
            setState(value);
            // A second try is refused if the first was paid after all: then the purchase comes instead.
            const bool wasPaid = !payInvokeInstance() && formerOrder == lastPurchaseUniqueId();
            // Only the answer to a question opens the box; other loads just renew the sets. If
            // nothing is named and nothing was paid, invokePayment tells the player that the set
            // is gone.
            if (asksForSet(action) && !wasPaid) invokePayment();
        }
        if (UIContext::exists()) UIContext::instance().addDataSourceInPanels(*this);
        refreshOffers();
    }
    // Raised even if the answer had no sets, and once only until resetInitizalization.
    if (!std::exchange(initialized_, true)) onReneitilized.raise();
}

// Anything but an object counts as an empty state, which leaves no sets and no promotions.
void PaymentsSetManager::setState(Json state) {
    state_ = state.isObject() ? std::move(state) : Json::object();
    // loadPaySet moves the sets that are listed again back out of here. The others are destroyed
    // when this method returns, so a pointer from findSet must not be kept across a load unless
    // its set is known to be listed still.
    Sets formerSets = std::exchange(paymentSetItems_, {});
    paymentSetPromotionItems_.clear();
    for (const auto& [payName, data] : state_[INFO_PAYMENT_ITEMS_DATA_ATTR].members())
        loadPaySet(payName, data, formerSets);
    // Only after the loop, because the set to pay is looked up among those just loaded.
    if (PaymentSet* set = payInvokeInstance())
        set->developerPayloadId = state_[INFO_DEVELOPER_PAYLOAD_ID_ATTR].asText();
    markSale();
}

// Sorts one entry into promotions or sets. A promotion never gets into paymentSetItems_, so
// findSet can't find it and it can't become the set to pay.
void PaymentsSetManager::loadPaySet(const std::string& payName, const Json& data, Sets& formerSets) {
    if (GameContext::apiManager->socialPlatform() == SocialPlatform::GD) return;
    if (std::unique_ptr<PaymentSet> promotion = Promotion::tryCreatePromotion(payName)) {
        promotion->loadItemInfo(data);
        // Read before the promotion is moved into the map, where it is kept by its kind and not by
        // its set name.
        const std::string kind = promotion->promotionName();
        if (promotion->isActiveOfferStatus()) paymentSetPromotionItems_.set(kind, std::move(promotion));
        return;
    }
    // A name that is new gives null here, and the next line makes its object. A known one keeps
    // its object and only has its data loaded anew.
    std::unique_ptr<PaymentSet>& set = paymentSetItems_[payName] = std::move(formerSets[payName]);
    if (!set) set = std::make_unique<PaymentSet>(payName);
    set->loadItemInfo(data);
    SpecialTooltipManager::instance().addItem(*set);
}

// ---- Sets ----

PaymentSet* PaymentsSetManager::findSet(std::string_view name) const {
    const auto* set = paymentSetItems_.find(name);
    return set ? set->get() : nullptr;
}

OrderedMap<int, PaymentSet*> PaymentsSetManager::sortedActivePaymentSetItems() const {
    OrderedMap<int, PaymentSet*> sets;
    int key = 0;
    // The key counts hidden sets too, so a set keeps its place whatever the others do: of three
    // sets with the second hidden, the keys are -1 and -3.
    for (const auto& [name, set] : paymentSetItems_)
        if (--key; set->isActiveOfferStatus() && set->isVisible()) sets.add(key, set.get());
    return sets;
}

// Its window closes by itself when it finds it gone.
void PaymentsSetManager::removeSet(std::string_view name) {
    if (!findSet(name)) return;
    state_.child(INFO_PAYMENT_ITEMS_DATA_ATTR).remove(name);
    // Destroys the set. If it was the one to be paid, payInvokeInstance gives null from here on.
    paymentSetItems_.remove(name);
    refreshOffers();
    if (WindowsManager::exists()) WindowsManager::instance().refreshOpened();
}

// Counts in the object and writes the result to state_, so that state() has it as well. A set with
// a negative count is left alone.
void PaymentsSetManager::countPurchase(const std::string& name, const Json& bought, int quantity) {
    constexpr auto end = PaymentSet::INFO_PAYMENT_SET_TIME_ATTR;
    PaymentSet* set = findSet(name);
    if (!set || set->currentPseudoCount() < 0) return;
    Json& data = state_.child(INFO_PAYMENT_ITEMS_DATA_ATTR).child(name);
    // The deadline tells one run of a set from the next: bought with the end 1000 and listed now
    // with 2000, the purchase doesn't count against the new run.
    if (data[end].asLong() != bought[end].asLong()) return;
    set->countPurchase(quantity);
    data.set(PaymentSet::INFO_BOUGHT_QUANTITY_ATTR, set->currentPseudoCount());
}

// ---- Promotions ----

std::unique_ptr<PaymentSet> PaymentsSetManager::takePromotion(std::string_view promotionName) {
    // Hands the promotion over to the caller; who ignores the result destroys it, as
    // resetDiscountAction does. For a kind that isn't there, the lookup gives null and the entry
    // it may leave is removed below.
    std::unique_ptr<PaymentSet> promotion = std::move(paymentSetPromotionItems_[promotionName]);
    paymentSetPromotionItems_.remove(promotionName);
    // After the removal, since the mark follows from what discountAction still finds.
    markSale();
    return promotion;
}

const PaymentSetDiscount* PaymentsSetManager::discountAction() const {
    const auto* sale = paymentSetPromotionItems_.find(PaymentSetDiscount::PROMOTION_NAME);
    // The cast holds because loadPaySet files promotions under their own promotionName, and only
    // PaymentSetDiscount has this one.
    return sale ? static_cast<const PaymentSetDiscount*>(sale->get()) : nullptr;
}

void PaymentsSetManager::resetDiscountAction() {
    takePromotion(PaymentSetDiscount::PROMOTION_NAME);
}

int64_t PaymentsSetManager::getTimeToFinishSale() const {
    return discountAction() ? discountAction()->finishStatusOfferTime() : -1;
}

bool PaymentsSetManager::canDiscountPaySet(const std::string& paySetName) const {
    return discountAction() && ItemMeta::orNone(itemNamed(paySetName)).canDiscount();
}

double PaymentsSetManager::discountMultiplierByAction() const {
    return discountAction() ? discountAction()->discountMultiplier() : 1;
}

// Also while the player is away from home, so that the mark is right when he is back.
void PaymentsSetManager::markSale() const {
    if (!UIContext::exists()) return;
    // The panel may be missing or of another kind; then there is nothing to mark.
    if (auto* home = dynamic_cast<GuiBottomPanelHome*>(UIContext::instance().home.get()))
        discountAction() ? home->showShopDiscount() : home->hideShopDiscount();
}

// ---- Buying ----

bool PaymentsSetManager::invokePaymentInstance(const PaymentSet& paySet, int payQuantity) {
    if (isGettingInvokeInstance() || !paySet.isForSale() || !paySet.isEnoughByPseudoCount()) return false;
    // A set that is paid but not yet granted can't be bought again until its reward has been
    // taken.
    if (PaymentsRewardsStorageManager::instance().isInProcessOfBuy(paySet.name())) return false;
    GameActionProcessor::actionsQueue().enqueueActionWithObject(
        Command::PAYMENTS_BUY_INVOKE, this, {{"set_name", paySet.name()}, {"pay_quantity", payQuantity}});
    // The queue may not have taken the command, so it is asked instead of returning true.
    return isGettingInvokeInstance();
}

bool PaymentsSetManager::addSetByItemAndInvoke(const ItemMeta& paymentItem) {
    if (isGettingInvokeInstance()) return false;
    if (!GameShopUtils::isEnoughToBuy(paymentItem, Command::CREATE, ShowMessage::yes)) return false;
    // Checked before the question, so that the server isn't asked in vain. invokePayment checks
    // again, as the answer comes later.
    if (!readyStore()) {
        Log::w("Payment api is not initialized. Can not invoke SET ITEM", LogTag::PAYMENTS);
        MessageBoxUtil::showMessage(localized("msgStoreIsNotReady"));
        return false;
    }
    GameActionProcessor::actionsQueue().enqueueActionWithObject(Command::PAYMENTS_ADD_SET_BY_ITEM_AND_INVOKE,
                                                                this, {{"item_name", paymentItem.itemName}});
    return isGettingInvokeInstance();
}

// The queue knows it, so no failure can leave the game waiting.
bool PaymentsSetManager::isGettingInvokeInstance() const {
    return GameActionProcessor::actionsQueue().countCommandsInQueueByFilter(asksForSet) > 0;
}

PaymentSet* PaymentsSetManager::payInvokeInstance() const {
    return findSet(state_[INFO_PAYMENT_NAME_ATTR].asText());
}

std::string PaymentsSetManager::lastPurchaseUniqueId() const {
    // Reads "0" until the state has a confirmed purchase; loadState compares the former order with
    // it.
    return state_[INFO_PAYMENT_LAST_PURCHASE_ID].orElse("0").asText();
}

// All that the player did before went to the server with the question.
void PaymentsSetManager::invokePayment() const {
    PaymentsApiWrapper* store = readyStore();
    if (!store) {
        Log::e("Payment api is not initialized. Cant invoke payment.", LogTag::PAYMENTS);
        return MessageBoxUtil::showMessage(localized("msgStoreIsNotReady"));
    }
    const PaymentSet* set = payInvokeInstance();
    if (!set || !set->isForSale()) return MessageBoxUtil::showMessage(localized("msgPaymentSetIsGone"));
    // A sale changes the title only. The price given to the store below is the set's cost for the
    // quantity, without the multiplier.
    const std::string title =
        set->getPaymentTitle(canDiscountPaySet(set->name()) ? discountMultiplierByAction() : 1);
    Log::i("Invoking payment '" + title + "'", LogTag::PAYMENTS);
    GameActionProcessor::instance().stopGameActions();
    // The box gets a bare pointer to the set, which is good only as long as the set stays listed.
    store->showNewPaymentBox({.votes = static_cast<double>(set->getCostValue(payInvokeQuantity())),
                              .productId = set->paymentCost(),
                              .productType = std::to_string(ApiManager::PAY_SET_TYPE),
                              .message = title,
                              .serviceID = set->getServiceValue(),
                              .setName = set->name(),
                              .payInvokeInstance = set},
                             {}, {});
}

// Repeats the checks of addSetByItemAndInvoke when the command is handled, since the player's
// state can have changed by then. This time no message is asked for.
void PaymentsSetManager::processLocaAddSetByItemAndInvoke(GameAction& action) {
    const ItemMeta* item = itemNamed(action.urlVars["item_name"]);
    if (!item || !item->paymentItem() || !GameShopUtils::isEnoughToBuy(*item)) action.skip();
}

void PaymentsSetManager::processloacalRefreshGameBalance(GameAction& action) {
    PaymentSet* set = payInvokeInstance();
    // The receipt of an earlier purchase empties no bank.
    const std::string& receipt = action.urlVars["signed_request"];
    if (!set || (action.urlVars["test_payment"] == "true" && receipt != set->developerPayloadId)) return;
    // Cleared in the set only; state_ keeps the id, which loadState needs as the former order. A
    // test receipt that comes twice no longer matches and ends above.
    set->developerPayloadId.clear();
    set->news().storedEnergyAmount = 0;
    // Whether another store was paid, only the server knows: portals also ask after a cancelled purchase.
    if (action.urlVars["test_payment"] == "true") emptyEnergyBank(set->meta());
}

// True if no such command of this object waits. A name other than these three is an error of the
// caller and throws.
bool PaymentsSetManager::objectActionStatus(const ActionsQueue& queue, std::string_view actionName) const {
    if (actionName != Command::PAYMENTS_ADD_SET_BY_ITEM_AND_INVOKE &&
        actionName != Command::PAYMENTS_BUY_INVOKE && actionName != Command::REFRESH_GAME_BALANCE)
        throw ArgumentError(fmt::format("Unknown command {}", actionName));
    return queue.getQuantityCmdCountWithObject(this, actionName) == 0;
}

// ---- The panels of offers ----

std::vector<SpecialOfferItem> PaymentsSetManager::itemsData() const {
    // Only the first collection of offers counts as the first initing; the flag is mutable because
    // this method is const.
    const IsFirstIniting isFirst{std::exchange(is_first_offer_initing, false)};
    std::vector<SpecialOfferItem> offers;
    for (const auto& [setName, set] : paymentSetItems_) {
        if (!set->canViewInShopNow()) continue;
        // The name is prefixed, so the set "purse" becomes "PaymentsSetspurse". The item points to
        // the set without owning it: collect the offers anew after sets have gone.
        offers.push_back({.windowOpener = this,
                          .offerItemParams = set.get(),
                          .name = name() + setName,
                          .imagePath = set->iconBundleUrl(),
                          .descriptionTitle = set->textTitle(),
                          .offerPanelType = set->offerPanelType()});
        OfferShowManager::instance().addOffer(*set, isFirst);
    }
    return offers;
}

void PaymentsSetManager::openWindow(const SpecialOfferItem& offer) const {
    if (offer.offerItemParams) offer.offerItemParams->openSpecificShopWindow();
}

}  // namespace wrenholt
