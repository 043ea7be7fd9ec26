// Which offers run when. "offer_rounds" of "payments_settings" are rounds in which offers take turns, each
// for so many days, from a level on and after certain tasks:
//
//     {"days": 2, "level": 5, "after_tasks": [340], "turns": [
//         {"set": "builders_set", "items": {"gold": 40}, "sc": "cost2", "sg": "today_set", "spl": 1},
//         {"item": "garden_offer"},                      a time offer of the shop
//         {"set": "action_discount_1.5"},                a promotion
//         {}]}                                           a pause
//
// A set has the keys of a PaymentSet, but its items by their names. Beside the rounds, "ship_offer" is for
// whoever can't serve a trader: all that the one asks for who sails first, and whatever its "set" adds.
//
// Nothing is stored but what was bought, so the offers are right on any day.
#pragma once

#include <cstdint>

#include "tessel/data/json.h"

namespace wrenholt {

// The sets of now by their names, with the purchases that the former ones have counted.
tessel::Json runningSets(const tessel::Json& formerSets);
// Starts the shop's offers whose turn has come.
void startShopOffers();

}  // namespace wrenholt
