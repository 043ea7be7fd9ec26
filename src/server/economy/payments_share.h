// What the developer console wants of the server's offers.
#pragma once

namespace wrenholt {

class GameAction;

// Offers the shop's item that "item_offer" names, by its name or its id, for a day.
void startOfferByCheat(GameAction& action);

}  // namespace wrenholt
