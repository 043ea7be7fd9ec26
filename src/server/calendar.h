// The estate's year, by dates in UTC. The files of the content are those of summer. The server serves them with
// settings and revisions of the day, so whoever has kept a copy gets a new one when the season turns.
#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "tessel/data/json.h"

namespace wrenholt {

// "seasons_settings" as SeasonsManager reads them. Feasts come on top of the season that they fall into.
tessel::Json seasonsAt(int64_t time);
// The same in place of the seasons that the content's settings name. What else these say, holds all year.
tessel::Json seasonsAt(int64_t time, const tessel::Json& settings);

// Another one whenever the files below read otherwise: "is_winter is_valentines_season".
std::string calendarMark(int64_t time);

// The paths of the files that differ from season to season, and how one reads then.
const std::vector<std::string>& seasonalFiles();
std::string inSeason(const std::string& path, std::string file, int64_t time);

}  // namespace wrenholt
