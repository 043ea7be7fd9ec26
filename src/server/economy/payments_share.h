// What the developer console wants of the server's offers.
#pragma once

namespace wrenholt {

class GameAction;

// Offers the shop's item that "item_offer" names, by its name or its id, for a day.
void startOfferByCheat(GameAction& action);

// After every command: while one is on offer it saves as much energy as the player spends, until it is full.
void fillPiggyBanks(const GameAction& action);

}  // namespace wrenholt
