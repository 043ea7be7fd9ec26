// The estate's year, by dates in UTC. The files of the content are those of summer. In other seasons the
// server serves them with settings and revisions of their own, so whoever has kept a copy gets a new one when
// the season turns.
#pragma once

#include <cstdint>
#include <string>

#include "tessel/data/json.h"

namespace wrenholt {

// "seasons_settings" as SeasonsManager reads them. Feasts come on top of the season that they fall into.
tessel::Json seasonsAt(int64_t time);
// The same in place of the seasons that the content's settings name. What else these say, holds all year.
tessel::Json seasonsAt(int64_t time, const tessel::Json& settings);

// Whether a file differs from season to season, and how it reads then.
bool isSeasonal(const std::string& path);
std::string inSeason(const std::string& path, std::string file, int64_t time);

}  // namespace wrenholt
