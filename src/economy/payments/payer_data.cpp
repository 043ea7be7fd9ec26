/*
 * Turns the record of a player's payments into JSON and back, under short keys that both
 * directions share. PayerManager takes its whole state from read when the game loads. A value that
 * is absent or unknown has to survive the round trip as such, since the payer checks tell it from
 * a real zero.
 */
#include "economy/payments/payer_data.h"

namespace wrenholt {

using tessel::Json;

namespace {

constexpr char INFO_LAST_PAY_TIME_ATTR[] = "lpt";
constexpr char INFO_LAST_PAY_LEVEL_ATTR[] = "lpl";
constexpr char INFO_LAST_PAY_COST_ATTR[] = "lpc";
constexpr char INFO_MAX_PAY_COST_ATTR[] = "mpc";
constexpr char INFO_PERIOD_PAYS_SUM_ATTR[] = "tpers";
constexpr char INFO_PAY_GROUP_ATTR[] = "pg";
constexpr char INFO_TOTAL_PAYS_COUNT_ATTR[] = "tpc";
constexpr char INFO_TOTAL_PAYS_SUM_ATTR[] = "tps";
constexpr char INFO_PREMIUM_HASH_VALUE_ATTR[] = "phv";
constexpr char INFO_PREMIUM_HASH_GOLD_ATTR[] = "pv";
constexpr char INFO_PREMIUM_HASH_SPEND_GOLD_ATTR[] = "psv";
constexpr char INFO_PREMIUM_HASH_MONEY_ATTR[] = "mv";
constexpr char INFO_PREMIUM_HASH_TRANS_TYPE_ATTR[] = "tt";

}  // namespace

PayerData PayerData::read(const Json& data) {
    PayerData payer;
    // The braces fill PremiumHashValueItem by position, so these four values must keep the order
    // of its fields. Parcels keep their order too, because spending starts from the back.
    for (const Json& parcel : data[INFO_PREMIUM_HASH_VALUE_ATTR])
        payer.premiumHashValue.push_back({parcel[INFO_PREMIUM_HASH_GOLD_ATTR].asFloat(),
                                          parcel[INFO_PREMIUM_HASH_SPEND_GOLD_ATTR].asFloat(),
                                          parcel[INFO_PREMIUM_HASH_MONEY_ATTR].asFloat(),
                                          parcel[INFO_PREMIUM_HASH_TRANS_TYPE_ATTR].asInt()});
    // A missing time has to become -1, which isPayer tests. As 0 it would make someone who never
    // paid look like a payer of more than twelve weeks ago.
    payer.lastPayTime = data[INFO_LAST_PAY_TIME_ATTR].orElse(-1).asLong();
    payer.lastPayLevel = data[INFO_LAST_PAY_LEVEL_ATTR].asInt();
    payer.lastPayCost = data[INFO_LAST_PAY_COST_ATTR].asInt();
    payer.payGroup = data[INFO_PAY_GROUP_ATTR].asText();
    payer.maxPayCost = data[INFO_MAX_PAY_COST_ATTR].orElse(-1).asDouble();
    payer.periodPaysSum = data[INFO_PERIOD_PAYS_SUM_ATTR].orElse(-1).asDouble();
    payer.totalPaysCount = data[INFO_TOTAL_PAYS_COUNT_ATTR].orElse(-1).asInt();
    // The total stays empty when the key is missing, so an unknown sum differs from a sum of 0.
    if (data.has(INFO_TOTAL_PAYS_SUM_ATTR)) payer.totalPaysSum = data[INFO_TOTAL_PAYS_SUM_ATTR].asDouble();
    return payer;
}

Json PayerData::write() const {
    Json parcels = Json::array();
    for (const PremiumHashValueItem& parcel : premiumHashValue)
        parcels.add(Json::object({{INFO_PREMIUM_HASH_GOLD_ATTR, parcel.gold},
                                  {INFO_PREMIUM_HASH_SPEND_GOLD_ATTR, parcel.spendGold},
                                  {INFO_PREMIUM_HASH_MONEY_ATTR, parcel.money},
                                  {INFO_PREMIUM_HASH_TRANS_TYPE_ATTR, parcel.transactionType}}));
    // A -1 is written out as it is and read again as the same mark.
    Json data = Json::object({{INFO_PREMIUM_HASH_VALUE_ATTR, parcels},
                              {INFO_LAST_PAY_TIME_ATTR, lastPayTime},
                              {INFO_LAST_PAY_LEVEL_ATTR, lastPayLevel},
                              {INFO_LAST_PAY_COST_ATTR, lastPayCost},
                              {INFO_PAY_GROUP_ATTR, payGroup},
                              {INFO_MAX_PAY_COST_ATTR, maxPayCost},
                              {INFO_PERIOD_PAYS_SUM_ATTR, periodPaysSum},
                              {INFO_TOTAL_PAYS_COUNT_ATTR, totalPaysCount}});
    // The key is left out for an empty total, which is what read looks for.
    if (totalPaysSum) data.set(INFO_TOTAL_PAYS_SUM_ATTR, *totalPaysSum);
    return data;
}

}  // namespace wrenholt
