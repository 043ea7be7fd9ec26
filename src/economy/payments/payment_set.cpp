/*
 * Holds one set that is sold for real money: what it contains, whom it is for, when it ends and
 * how the shop shows it. loadItemInfo takes in the server's entry, and nearly everything else is
 * worked out from that entry when asked. Prices, store ids and the payment itself come from
 * PaymentsSetManager through the name of the cost, and PayerManager says what kind of payer the
 * player is. A timer marks the end, after which the set can still be seen as a last chance.
 */
#include "economy/payments/payment_set.h"

#include <fmt/ranges.h>

#include "core/data/string_helper.h"
#include "core/localization/language_helper.h"
#include "core/startup/shortcuts.h"
#include "core/time/time_manager.h"
#include "economy/offers/offer_show_manager.h"
#include "economy/payments/payer_manager.h"
#include "economy/payments/payments_set_manager.h"
#include "economy/shop/transaction_manager.h"
#include "guidance/tutorial/tutor_manager.h"
#include "platform/users/game_user.h"
#include "tessel/base/clock.h"
#include "tessel/data/numbers.h"
#include "ui/windows/window_provider.h"
#include "ui/windows/windows_manager.h"

namespace wrenholt {

using namespace tessel;

namespace {

// A pair that can't be read stays as an item that nobody knows, so that less than was meant is never sold.
std::vector<PaymentSet::Item> readItems(std::string_view list) {
    std::vector<PaymentSet::Item> items;
    const std::vector<std::string> numbers = StringHelper::splitList(list);
    // Reads pairs: "11,50,10,2000" gives 50 of item 11 and 2000 of item 10. An id without a
    // partner gets quantity 0.
    for (size_t i = 0; i < numbers.size(); i += 2) {
        const auto id = readNumber<int>(numbers[i]);
        const int64_t quantity = i + 1 < numbers.size() ? readNumber<int64_t>(numbers[i + 1]).value_or(0) : 0;
        // A quantity below 1 spoils the pair just as an unreadable id does. The -1 stays in the
        // list so that isForSale finds it and refuses the whole set.
        items.push_back({id && quantity > 0 ? *id : -1, quantity});
    }
    return items;
}

}  // namespace

// The name is looked up before it is moved, as the base is built first, and tickerID can use name_
// because that is declared before the timer. The callback holds this set's address, so the set
// must stay where it was made.
PaymentSet::PaymentSet(std::string setName)
    : IShopItem(ItemMeta::orNone(itemNamed(setName))),
      name_(std::move(setName)),
      timeFinish_([this] { onTick(); }, tickerID() + "TimeFinish") {}

// The server lists it for a while after its end, for whoever takes his last chance.
void PaymentSet::loadItemInfo(const Json& data) {
    // Compared before data_ is replaced. The last chance outlives a reload only while the end is
    // the same; a new end starts the offer afresh.
    const bool isSame = data[INFO_PAYMENT_SET_TIME_ATTR] == data_[INFO_PAYMENT_SET_TIME_ATTR];
    news_ = {.lastChanceToBuy = isSame && news_.lastChanceToBuy};
    data_ = data;
    items_ = readItems(data[INFO_PAYMENT_SET_ITEMS_ATTR].asText());
    developerPayloadId.clear();
    const int64_t end = TimeManager::instance().toClientTime(data[INFO_PAYMENT_SET_TIME_ATTR].asLong());
    // An end that has already passed gives a value below 1, which stops the timer without onTick.
    // A set without an end doesn't depend on the timer, since isActiveOfferStatus asks isTimeless
    // first.
    setTime(end - Clock::instance().utc());
}

// ---- What it is ----

std::string PaymentSet::paymentGroup() const {
    return data_[INFO_PAYMENT_SET_GROUP_ATTR].orElse("default").asText();
}

std::string PaymentSet::availableOnLocations() const {
    return data_[INFO_PAYMENT_SET_OFFER_AVAILABLE_ON_LOCATIONS_ATTR].orElse("0").asText();
}

const ItemMeta* PaymentSet::getItemOwner() const {
    return itemNamed(data_[INFO_PAYMENT_SET_ITEM_ATTR].asText());
}

std::vector<RewardItem> PaymentSet::gains(int quantity, double saleMultiplier) const {
    std::vector<RewardItem> rewards = itemRequirements().rewards;
    for (RewardItem& reward : rewards) {
        // The quantity comes before the sale, so that a fraction is cut off only once: 3 sets of 5
        // diamonds at 1.5 give 22, whereas cutting each set first would give 21.
        reward.requiredQuantity *= quantity;
        if (reward.meta->itemName == ResourceNames::PREMIUM_CURRENCY)
            reward.requiredQuantity = std::trunc(reward.requiredQuantity * saleMultiplier);
    }
    return rewards;
}

std::string PaymentSet::getPaymentTitle(double saleMultiplier) const {
    std::vector<std::string> names;
    for (const RewardItem& gain : gains(1, saleMultiplier))
        names.push_back(
            LanguageHelper::getObjectsPluralFormWithQuantity(*gain.meta, wholePieces(gain.requiredQuantity)));
    return fmt::format("{}", fmt::join(names, ","));
}

bool PaymentSet::hasPayerStartOptionMatches() const {
    const Json flags = data_[INFO_PAYMENT_SET_PAYER_SETTINGS_ATTR];
    // Without an object of flags the set is for everyone, but an object in which no flag is true
    // matches nobody.
    if (!flags.isObject()) return true;
    // Until the payment record is loaded everyone counts as not a payer. PayerManager refreshes
    // the offers once it has read it.
    const PayerManager& payer = PayerManager::instance();
    const std::pair<Key, bool> audiences[] = {
        {"not_a_payer", !payer.isPayer()},
        {"active_payer", payer.isActivePayer()},
        {"week_one_two", payer.isPayer1to2WeekAgo()},
        {"week_two_three", payer.isPayer2to3WeekAgo()},
        {"week_three_four", payer.isPayer3to4WeekAgo()},
        {"month_one_two", payer.isPayer1to2MonthAgo()},
        {"month_two_three", payer.isPayer2to3MonthAgo()},
        {"month_three", payer.isPayer3MonthAgo()},
    };
    return std::ranges::any_of(audiences,
                               [&](const auto& it) { return it.second && flags[it.first].asBool(); });
}

bool PaymentSet::isForSale() const {
    // The check for emptiness is needed because all_of is true for an empty list. One unknown item
    // is enough to keep the whole set from sale.
    return getCostValue(1) > 0 && !items_.empty() && std::ranges::all_of(items_, itemWithId, &Item::id);
}

// ---- Its cost ----

int PaymentSet::getCostValue(int quantity) const {
    return PaymentsSetManager::instance().getCostValueByName(paymentCost(), quantity);
}

std::string PaymentSet::getServiceValue() const {
    return PaymentsSetManager::instance().getServiceValueByName(paymentCost());
}

Json PaymentSet::rewardRoot() const {
    return PaymentsSetManager::instance().getRewardRoot(paymentCost());
}

// ---- Its end ----

void PaymentSet::setTime(int64_t millisecondsToTick) {
    millisecondsToTick < 1 ? timeFinish_.reset() : timeFinish_.createTickFromNow(millisecondsToTick);
}

int64_t PaymentSet::finishStatusOfferTime() const {
    // Once the end has passed the answer is 0 and not a negative time.
    return std::max<int64_t>(timeFinish_.evalSecondsToFinish(), 0);
}

void PaymentSet::onTick() {
    timeFinish_.reset();
    // Set before the check for windows, so the last chance is remembered even when there is no
    // interface to refresh.
    news_.lastChanceToBuy = true;
    if (!WindowsManager::exists()) return;
    // The offer is withdrawn first, and only then are the offers and the open windows drawn up
    // again.
    OfferShowManager::instance().removeOffer(*this, WithLastChance::yes);
    refreshOffers();
    WindowsManager::instance().refreshOpened();
}

// ---- As an entry of the shop ----

int PaymentSet::level() const {
    // A set has no level of its own, so it follows the player at one below his.
    return player().level - 1;
}

ResourceRequirements PaymentSet::itemRequirements() const {
    ResourceRequirements requirements;
    for (const auto& [id, quantity] : items_)
        if (const ItemMeta* item = itemWithId(id))
            requirements.rewards.push_back(
                {.meta = item,
                 .requiredQuantity = static_cast<double>(quantity),
                 .transactionType = TransactionManager::CREATE_PAYMENT_TRANSACTION});
    return requirements;
}

bool PaymentSet::buy(ProcessActionWindow processActionWindow, TryVideoCreate) {
    // A set of the action list opens its window first, and the payment starts when buy is called
    // with ProcessActionWindow::no. Other sets go straight to the payment.
    if (!inActionList() || processActionWindow == ProcessActionWindow::no)
        return PaymentsSetManager::instance().invokePaymentInstance(*this, 1);
    openSpecificShopWindow();
    // True doesn't mean that a payment has begun, nor that the window was shown.
    return true;
}

int PaymentSet::currentPseudoCount() const {
    const int count = data_[INFO_BOUGHT_QUANTITY_ATTR].orElse(-1).asInt();
    // A limited set for which the server sent no count starts at 0. An unlimited one without a
    // count stays at -1, which countPurchase takes as not counted.
    return data_.has(INFO_PSEUDO_LIMITED_ATTR) ? std::max(count, 0) : count;
}

void PaymentSet::countPurchase(int quantity) {
    // The new count is written into the server's entry, so the next loadItemInfo replaces it with
    // what the server says.
    if (currentPseudoCount() >= 0) data_.set(INFO_BOUGHT_QUANTITY_ATTR, currentPseudoCount() + quantity);
}

bool PaymentSet::isAvailableForCurrentLocation() const {
    // A shop item of the same name decides by its own rules, and only without one does the set's
    // list of locations apply.
    return hasMeta() ? GameShopUtils::isAvailableForCurrentLocation(meta())
                     : GameShopUtils::isAvailableOnLocations({}, availableOnLocations());
}

bool PaymentSet::canViewInShopNow() const {
    return isAvailableForCurrentLocation() && hasPayerStartOptionMatches() &&
           (isActiveOfferStatus() || news_.lastChanceToBuy) && isEnoughByPseudoCount() && inActionList() &&
           isForSale();
}

bool PaymentSet::canShowOfferWindowNow() const {
    return !TutorManager::instance().tutorIsActive() && canViewInShopNow();
}

bool PaymentSet::inActionList() const {
    const std::string group = paymentGroup();
    // The group "default", given to a set that names none, isn't among these, so such a set
    // doesn't show up in the shop through canViewInShopNow.
    return group == "today_set" || group == "shipment_set" || group == "bubble_pop_set";
}

OfferPanelType PaymentSet::offerPanelType() const {
    return static_cast<OfferPanelType>(data_[INFO_PAYMENT_SET_OFFER_PANEl_TYPE_ATTR].asInt());
}

Json PaymentSet::specialTooltipForObjects() const {
    return data_[INFO_PAYMENT_SET_SPECIAL_TOOLTIP_TYPE_ATTR];
}

void PaymentSet::openSpecificShopWindow() {
    // The conditions are checked again at the moment of opening, since a set may have ended or
    // reached its limit after it was drawn.
    if (!canShowOfferWindowNow()) return;
    // The window gets a pointer to this very set, which therefore has to live for as long as the
    // window uses it.
    WindowProvider::showWindow(Windows::OfferActionWindowBase,
                               {{"shopItem", this}, {"windowType", OfferWindowType::Products}});
}

// ---- Texts ----

std::string PaymentSet::iconBundleUrl() const {
    return ResourcePaths::getItemBundleSpecificUrl("payment_sets/base.png");
}

std::string PaymentSet::description() const {
    // Here the title stands in when the item's text is empty, while descriptionText below falls
    // back only when there is no item at all.
    return meta().description.empty() ? textTitle() : meta().description;
}

std::string PaymentSet::descriptionText() const {
    return hasMeta() ? meta().descriptionText : getTooltip();
}

std::string PaymentSet::textTitle() const {
    return localized("uiPaymentSetTitle");
}

std::string PaymentSet::getTooltip() const {
    return localized("uiActionPaymentSetText");
}

std::string PaymentSet::extraItemHelpText() const {
    return localized("extraShopIconDescKeyDefault");
}

std::string PaymentSet::vipSplash() const {
    // The value belongs to the cost, so sets with the same cost show the same one.
    return PaymentsSetManager::instance().getVipValueByName(paymentCost());
}

}  // namespace wrenholt
