/*
 * Keeps the player's payment record up to date and reports from it to the statistics. loadState
 * fills the record, updatePays adds a purchase, and the two premium methods keep a list of diamond
 * parcels, from which it is known whether spent diamonds were bought or were a bonus. The audience
 * checks and the daily reports read the same record, so a report has to come after the change it
 * tells of. Some reports are held back for players who can't be tracked, but the parcels are kept
 * for them as well.
 */
#include "economy/payments/payer_manager.h"

#include "core/commands/game_action.h"
#include "core/data/log.h"
#include "core/data/math_helper.h"
#include "core/startup/game_context.h"
#include "core/startup/game_event_manager.h"
#include "core/startup/shortcuts.h"
#include "core/time/time_manager.h"
#include "economy/offers/offer_show_manager.h"
#include "economy/payments/payment_set.h"
#include "economy/payments/payments_set_manager.h"
#include "economy/shop/game_shop_manager.h"
#include "platform/analytics/analytics.h"
#include "platform/login/api_manager.h"
#include "platform/users/game_user.h"
#include "tessel/data/numbers.h"

namespace wrenholt {

using namespace tessel;

namespace {

int64_t weeksAgo(int weeks) {
    // The cast makes the product 64 bits wide, like the game time from which it is taken. The
    // result is in seconds, as lastPayTime is.
    return TimeManager::instance().gameTime() - weeks * static_cast<int64_t>(TimeManager::WEEKS_SECONDS);
}

}  // namespace

void PayerManager::loadState(const GameAction& action) {
    const XmlElement element = action.xml.findElement("payer_data");
    // Without the element nothing changes, and isLoaded stays as it was.
    if (!element) return;
    if (const Json value = element.get<Json>("value"); value.exists()) {
        payerData_ = PayerData::read(value);
        log("PayerData->loadState");
    }
    // The statistics come after the record is read, since they report its group and its highest
    // cost.
    if (element.get("sent_stats") == "true") {
        sentDailyPayerStats(FirstPurchase::no);
        sentDailyDauStats();
        sentDailyActionStatus();
    }
    // The flag is set before the event, so that a listener who asks isLoaded gets true. Offers are
    // refreshed last, because a set can be meant for one kind of payer and the record may just
    // have changed that.
    isLoaded_ = true;
    GameContext::eventManager->onPayerSettingsLoaded.raise();
    refreshOffers();
}

void PayerManager::log(std::string_view start) const {
    Log::i(fmt::format("{} {} {} {} {}", start, payerData_.payGroup, payerData_.periodPaysSum,
                       payerData_.lastPayCost, payerData_.totalPaysSum.value_or(0)),
           LogTag::PAYMENTS);
}

bool PayerManager::paidBefore(int weeks) const {
    // The test for a payer is needed because the -1 of a player who never paid is smaller than a
    // real time. Somebody who paid ten days ago gives true for 1 and false for 2, which puts him
    // in the band of one to two weeks. At exactly one week he still counts as active.
    return isPayer() && payerData_.lastPayTime < weeksAgo(weeks);
}

bool PayerManager::isDauFirstWeeks(int weeks) {
    // The creation time is divided by 1000 to compare it with seconds. A player without one fits
    // no age.
    return player().createdAt && *player().createdAt / 1000 <= weeksAgo(weeks);
}

// ---- Payments ----

void PayerManager::updatePays(int money) {
    // Without tracking the purchase leaves no trace here: even lastPayTime stays, so such a player
    // can go on counting as one who never paid.
    if (!player().canTrackPremiumValues()) return;
    // This has to be asked before lastPayTime is set below, as that makes him a payer.
    const bool isFirst = !isPayer();
    PayerData& data = payerData_;
    data.lastPayTime = TimeManager::instance().gameTime();
    data.lastPayLevel = player().level;
    // The group must include this purchase before the statistics below are sent under it.
    updatePayerGroup(money);

    const std::string level = std::to_string(player().level);
    if (isFirst) {
        Analytics::firstUniquePayment(money);
        Analytics::trackActivePayerStats(data.payGroup, "fs_purchase_level", level);
    }
    Analytics::trackActivePayerStats(data.payGroup, "purchase_level", level);

    data.lastPayCost = money;
    data.maxPayCost = std::max<double>(data.maxPayCost, money);
    // An unknown count of -1 is lifted to 0 first, so the first purchase gives 1 and not 0.
    data.totalPaysCount = std::max(data.totalPaysCount, 0) + 1;
    data.totalPaysSum = data.totalPaysSum.value_or(0) + money;
    // This waits until maxPayCost is updated, because the report goes out under that cost too.
    if (isFirst) sentDailyPayerStats(FirstPurchase::yes);
    log("PayerManager->");
}

void PayerManager::updatePayerGroup(int money) {
    const PaymentsSetManager& costs = PaymentsSetManager::instance();
    std::vector<int> prices;
    for (const std::string& name : costs.getCostNames())
        prices.push_back(costs.getCostValueByName(name, 1));
    // The settings give the costs in their own order, while the search below needs rising prices.
    std::ranges::sort(prices);

    const double sum = std::max(payerData_.periodPaysSum, 0.0) + money;
    int lower = 0, upper = 0;
    // Finds the neighbouring prices around the sum. With prices 99, 199 and 499 a sum of 250 gives
    // "199_499", a sum of 50 gives "0_99", and a sum of exactly 199 already belongs to "199_499".
    // Above the highest price both ends are the same, "499_499", and without prices the group is
    // "0_0".
    for (const int price : prices) {
        upper = price;
        if (price > sum) break;
        lower = price;
    }
    payerData_.payGroup = fmt::format("{}_{}", lower, upper);
    payerData_.periodPaysSum = sum;
}

// ---- Diamonds ----

void PayerManager::addPremiumHashValue(float amount, std::string_view label, std::string_view source,
                                       float money, int transactionType) {
    // The parcel is stored before the tracking check, so that later spending finds it. It goes to
    // the back as the newest, and a negative transaction type becomes 0.
    payerData_.premiumHashValue.push_back(
        {.gold = amount, .money = money, .transactionType = std::max(transactionType, 0)});
    if (!player().canTrackPremiumValues()) return;
    money > 0 ? Analytics::trackPremiumInCurrency(label, source, amount)
              : Analytics::trackPremiumInBonusses(label, source, amount);
}

void PayerManager::removePremiumHashValue(float amount, std::string_view label, std::string_view source) {
    std::vector<PremiumHashValueItem>& parcels = payerData_.premiumHashValue;
    // The sign of the amount doesn't matter: -70 and 70 both spend 70.
    float left = std::abs(amount);
    // Walks from the newest parcel to the oldest until nothing is left to take. Say 100 diamonds
    // were bought for 199 and 50 came later as a bonus: spending 70 takes the 50 first, then 20 of
    // the bought ones. If the parcels hold less than the amount, the rest is dropped. The
    // comparison is rounded because the amounts are floats.
    for (auto parcel = parcels.rbegin(); parcel != parcels.rend() && !isRoundEqual(left, 0); ++parcel) {
        const float taken = std::min(left, parcel->gold - parcel->spendGold);
        parcel->spendGold += taken;
        left -= taken;
        // A parcel with nothing left is passed over here, which also keeps an empty one, with 0
        // gold, away from the division below.
        if (taken <= 0 || !player().canTrackPremiumValues()) continue;
        if (parcel->money > 0) {
            // The money goes out in proportion to the diamonds taken: 20 of 100 that cost 199
            // report -39.8.
            Analytics::trackCurrency(label, source, -taken * parcel->money / parcel->gold);
            Analytics::trackPremiumInCurrency(label, source, -taken);
        } else {
            Analytics::trackPremiumInBonusses(label, source, -taken);
        }
    }
    // Used up parcels are removed only after the walk, since erasing within it would invalidate
    // its iterators.
    std::erase_if(parcels,
                  [](const PremiumHashValueItem& parcel) { return parcel.spendGold >= parcel.gold; });
}

// ---- Once a day ----

void PayerManager::sendAuthStats() {
    Analytics::trackEventByPath(
        {"auth", "social_platform", enumText(GameContext::apiManager->socialPlatform())});
}

void PayerManager::sentDailyPayerStats(FirstPurchase firstPurchase) const {
    // This comes before the checks, so it is also sent for players who never paid or can't be
    // tracked.
    sendAuthStats();
    if (!player().canTrackPremiumValues() || !isPayer()) return;
    // Each report goes out twice, once under the price group and once under the highest single
    // cost.
    const auto track = [&](std::string_view kind, std::string_view group, std::string_view maxGroup) {
        Analytics::trackActivePayerStats(payerData_.payGroup, kind, group);
        Analytics::trackActivePayerStats(numberText(payerData_.maxPayCost), kind, maxGroup);
    };
    if (isActivePayer() || firstPurchase == FirstPurchase::yes)
        return track("active_payers", "current_group", "max_group");
    // The bands join without gaps and active payers have left above, so the last case means twelve
    // weeks or more.
    const std::string since = isPayer1to2WeekAgo()    ? "1to2weekago"
                              : isPayer2to3WeekAgo()  ? "2to3weekago"
                              : isPayer3to4WeekAgo()  ? "3to4weekago"
                              : isPayer1to2MonthAgo() ? "1to2monthago"
                              : isPayer2to3MonthAgo() ? "2to3monthago"
                                                      : "3monthago";
    track("not_active_payers", since, since + "maxgroup");
}

void PayerManager::sentDailyDauStats() {
    // The ages add up: an estate of 13 weeks is reported for 1, 4 and 12 weeks.
    for (const int weeks : {1, 4, 12, 24, 36, 48, 60, 80})
        if (isDauFirstWeeks(weeks))
            Analytics::trackActiveDauStats(std::to_string(player().level),
                                           fmt::format("first_{}weeks", weeks));
}

void PayerManager::sentDailyActionStatus() {
    // Takes the common interface, because shop offers and payment sets both pass through it.
    const auto track = [](const IShopItem& offer) {
        if (!offer.isEnoughByPseudoCount()) Analytics::trackOffer(offer.name(), "pseudo_limit_reached");
    };
    for (const ShopItem* offer : GameShopManager::instance().shopItemsOffer())
        track(*offer);
    const PaymentsSetManager& payments = PaymentsSetManager::instance();
    // Pointers are listed so that neither map is copied.
    for (const auto* sets : {&payments.paymentSetItems(), &payments.paymentSetPromotionItems()})
        for (const auto& [name, set] : *sets)
            track(*set);
}

}  // namespace wrenholt
