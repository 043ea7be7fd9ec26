// Joins the texts of all features into one table for each language: FEATURE/texts/LANGUAGE.json holds keys
// and texts. English is complete; what another language lacks is shown in English.
#pragma once

#include <map>
#include <vector>

#include "json.h"
#include "source.h"

namespace wrenholt {

// Texts are written with what a keyboard has, and shown as a printer sets them: ' and " become ’ and “”, and
// French signs keep to their words.
std::string typeset(std::string_view language, std::string_view text);

// The languages of the game, each with its whole table. Keys that stand twice, or in another language only,
// become faults.
std::map<std::string, Json> joinTexts(const std::vector<const Source*>& sources, Faults& faults);

}  // namespace wrenholt
