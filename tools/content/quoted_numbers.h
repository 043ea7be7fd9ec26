// Numbers that texts quote from the definitions, so that no text tells another one than the game goes by:
//
//     "tea_table:descriptionText": "One cup brings {=pick energy} energy."
//     "season_day_wheat:descriptionText": "Harvest {=goal 0 count} beds of wheat."
//     "piggyBankEmpty": "From {=@piggy_bank bankMinValueToBuy} you can open it."
//
// The words lead into the definition of the item or the task whose text it is, or into that of another one,
// which begins with @, as does @game_settings. An action and what it brings or takes are enough for an
// amount.
#pragma once

#include "json.h"
#include "source.h"

namespace wrenholt {

void quoteNumbers(std::map<std::string, Json>& languages, const Json& config, Faults& faults);

}  // namespace wrenholt
