/*
 * Keeps paid purchases as the server's JSON until they are granted. loadState replaces the storage
 * and shows its first entry; when that window closes, USE_PAYMENT is queued, and
 * processLocalUsePayment grants the entry and takes it out. Two things hold back a second window:
 * currentUsePayment_ while one is open, and the queue while its command waits.
 */
#include "economy/payments/payments_rewards_storage_manager.h"

#include "core/commands/game_action_processor.h"
#include "core/data/log.h"
#include "core/startup/shortcuts.h"
#include "economy/offers/offer_show_manager.h"
#include "economy/payments/payer_manager.h"
#include "economy/payments/payment_set.h"
#include "economy/payments/payments_set_manager.h"
#include "economy/payments/purchase_steps.h"
#include "economy/rewards/windows/reward_window.h"
#include "economy/shop/transaction_manager.h"
#include "platform/analytics/analytics.h"
#include "platform/users/game_user.h"
#include "ui/windows/windows_manager.h"

namespace wrenholt {

using namespace tessel;

namespace {

// An entry of the storage. The window and the grant both ask it, so what is shown is what is granted.
struct Purchase {
    // A quantity below 1 is raised to 1, so that a paid entry is never worth nothing.
    explicit Purchase(const Json& entry)
        : set(entry["name"].asText()),
          quantity(std::max(entry["quantity"].asInt(), 1)),
          saleMultiplier(entry["sale_multiplier"].orElse(1).asDouble()) {
        Json data = entry["set"];
        data.remove(PaymentSet::INFO_PAYMENT_SET_TIME_ATTR);  // what is paid has no deadline
        set.loadItemInfo(data);
    }

    int money() const { return set.getCostValue(quantity); }

    // Each reward carries the price of the whole purchase, not a share of it: if 499 was paid for
    // three items, all three say 499. Don't add them up.
    std::vector<RewardItem> items() const {
        std::vector<RewardItem> rewards = set.gains(quantity, saleMultiplier);
        for (RewardItem& reward : rewards) {
            reward.transactionType = TransactionManager::USE_PAYMENT_TRANSACTION;
            reward.money = money();
            reward.trackLabelStatsItem = set.name();
        }
        return rewards;
    }

    PaymentSet set;
    int quantity;
    double saleMultiplier;
};

void trackPurchase(const Purchase& purchase, const std::vector<RewardItem>& items) {
    const PaymentsApiWrapper* store = GameContext::apiManager->payments();
    // The event is named after the first item only, so an empty list can't be tracked.
    if (!store || items.empty() || !player().canTrackPremiumValues()) return;
    Analytics::trackReal("payment_item", purchase.set.paymentGroup(), purchase.set.name(),
                         items.front().meta->itemName, store->currencyDetermination() * purchase.money(),
                         store->analyticCurrency());
}

// Between the closing of the window and the handling of its command, the entry is still stored
// while currentUsePayment_ is empty again. Without this check the same purchase would be shown a
// second time.
bool isUseQueued() {
    return GameActionProcessor::actionsQueue().countCommandsInQueueByFilter(
               [](const GameAction& action) { return action.name() == Command::USE_PAYMENT; }) > 0;
}

}  // namespace

void PaymentsRewardsStorageManager::loadState(const GameAction& action) {
    const XmlElement element = action.xml.findElement("payments_rewards_storage");
    const Json value = element ? element.get<Json>("value") : Json();
    // Without a proper value the storage stays as it was; with one it is replaced as a whole.
    if (!value.isObject()) return;
    storageData_ = value;
    if (!WindowsManager::exists()) return;
    Log::i("Got some payments data from server", LogTag::PAYMENTS);
    tryShowRewardsWindow();
}

void PaymentsRewardsStorageManager::saveState(XmlElement& element) const {
    element.setAttribute("value", storageData_.write());
}

// Only stores the entry. Its window comes with the next tryShowRewardsWindow.
void PaymentsRewardsStorageManager::addPurchase(const std::string& paymentID, Json purchase) {
    storageData_.child(INFO_PAYMENT_SET_DATA_ATTR)
        .child(INFO_PAYMENT_ITEMS_ATTR)
        .set(paymentID, std::move(purchase));
}

// The entries are keyed by payment ID, so a name has to be searched for among them.
bool PaymentsRewardsStorageManager::isInProcessOfBuy(std::string_view name) const {
    return std::ranges::any_of(purchases(),
                               [&](const Json& entry) { return entry["name"].asText() == name; });
}

// ---- Showing ----

void PaymentsRewardsStorageManager::tryShowRewardsWindow() {
    showPaymentSetsRewardWindow();
    if (!storageData_[INFO_CURRENCY_ATTR][INFO_CURRENCY_ITEMS_ATTR].empty())
        Log::i("A bought currency waits, which this client can't grant", LogTag::PAYMENTS);
    // Stays set: a later storage without a subscription doesn't clear it.
    currentUseSubscription_ |= storageData_[INFO_SUBSCRITION_ATTR][INFO_SUBSCRITION_ITEMS_ATTR].has("name");
}

void PaymentsRewardsStorageManager::showPaymentSetsRewardWindow() {
    const Json::Members waiting = purchases().members();
    if (waiting.begin() == waiting.end() || !currentUsePayment_.empty() || isUseQueued()) return;
    const auto& [paymentID, entry] = *waiting.begin();
    // Set before the window is built, so that a storage read while it is open shows no other.
    currentUsePayment_ = paymentID;

    const Purchase purchase(entry);
    std::vector<RewardItem> rewards = purchase.items();
    // The drops under "rewards" are added to the list as the grant adds them, from the same root
    // and key. Change both places together.
    std::ranges::copy(RewardManager::instance().getDropsBonusesRewards(purchase.set.rewardRoot(), "rewards",
                                                                       {.multiplier = purchase.quantity}),
                      std::back_inserter(rewards));
    const auto take = [this](ParametersCollection flights) { onUsePaymentHandler(std::move(flights)); };
    showRewardWindow({.type = VisitFriendBonusWindowType::PAYMENT_REWARD_TYPE,
                      .rewards = itemCounts(rewards),
                      .closeHandler = whileAlive(this, take)});
}

// If the command can't be given now, as during a reload, the next storage shows the purchase again.
void PaymentsRewardsStorageManager::onUsePaymentHandler(ParametersCollection clientParams) {
    // The ID is cleared while the arguments are built, before the command is queued. From then on
    // isUseQueued holds back the next window.
    GameActionProcessor::actionsQueue().enqueueAction(Command::USE_PAYMENT,
                                                      {{"paymentID", std::exchange(currentUsePayment_, {})}},
                                                      std::move(clientParams));
}

// ---- Granting ----

void PaymentsRewardsStorageManager::processLocalUsePayment(GameAction& action) {
    const std::string paymentID = action.urlVars["paymentID"];
    const Json entry = purchases()[paymentID];
    // An ID that is no longer stored is skipped, so a repeated command grants nothing.
    if (!entry.exists()) return action.skip();
    const Purchase purchase(entry);
    const PaymentSet& set = purchase.set;

    action.rewards = purchase.items();
    // The raised quantity, as it is granted: an entry with 0 puts 1 into the command.
    action.urlVars.set("quantity", purchase.quantity);
    RewardManager::instance().processActionRewards(set.rewardRoot(), "rewards", action);
    action.applyDropIconType(DropParams::icon2dType2, DropParams::icon3dTypeUndefined);

    // Taken out in the same step as the grant, and only after the purchase has been read from it.
    storageData_.child(INFO_PAYMENT_SET_DATA_ATTR).child(INFO_PAYMENT_ITEMS_ATTR).remove(paymentID);
    if (const ItemMeta* owner = set.getItemOwner()) GameShopManager::instance().processItemOnPayment(*owner);
    // Passes the set as stored, not the one in the purchase: that one has lost its deadline, which
    // countPurchase compares.
    PaymentsSetManager::instance().countPurchase(set.name(), entry["set"], purchase.quantity);
    PayerManager::instance().updatePays(purchase.money());
    trackPurchase(purchase, action.rewards);
    emptyEnergyBank(set.meta());
    refreshOffers();
}

}  // namespace wrenholt
