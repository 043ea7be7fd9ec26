/*
 * Tells the season of a moment and rewrites the two content files to suit it. The flags in the
 * settings and the mark in the revisions both come from seasonsAt, so they turn at the same
 * midnight.
 */
#include "server/calendar.h"

#include <array>

#include "tessel/data/dates.h"
#include "tessel/data/gzip.h"

namespace wrenholt {

using namespace tessel;

namespace {

const std::string configFile = "/assets/tilvane/config/client.qzgp.prod.gz";
const std::string revisionsFile = "/assets/tilvane/config/revisions.qzgp.prod.json";

struct Day {
    int month, day;
    auto operator<=>(const Day&) const = default;
};

struct Feast {
    const char* key;
    Day first, last;
};

// Both end days belong to the feast. Days compare by month and then day, so a range that runs over
// New Year would never match.
constexpr Feast feasts[] = {{"is_valentines_season", {2, 7}, {2, 15}},
                            {"is_halloween_season", {10, 22}, {11, 2}}};

const char* seasonIn(int month) {
    constexpr std::array seasons = {"is_winter", "is_spring", "is_summer", "is_autumn"};
    // December goes with January: 12 % 12 / 3 is 0, winter. March gives 1 and November 11 / 3 = 3,
    // autumn.
    return seasons[month % 12 / 3];
}

}  // namespace

Json seasonsAt(int64_t time) {
    const DateTime date = toUtcDate(time);
    const Day today{date.month, date.day};
    Json seasons = Json::object({{seasonIn(date.month), true}});
    for (const Feast& feast : feasts)
        if (feast.first <= today && today <= feast.last) seasons.set(feast.key, true);
    return seasons;
}

Json seasonsAt(int64_t time, const Json& settings) {
    Json seasons = seasonsAt(time);
    // The content's own "is_" flags are dropped, since the date decides those.
    for (const auto& [key, value] : settings.members())
        if (!key.starts_with("is_")) seasons.set(key, value);
    return seasons;
}

std::string calendarMark(int64_t time) {
    std::string mark;
    for (const auto& [key, isOn] : seasonsAt(time).members())
        mark += (mark.empty() ? "" : " ") + key;
    return mark;
}

const std::vector<std::string>& seasonalFiles() {
    static const std::vector<std::string> files = {configFile, revisionsFile};
    return files;
}

std::string inSeason(const std::string& path, std::string file, int64_t time) {
    const std::string mark = calendarMark(time);
    // Summer content goes out byte for byte. A feast would lengthen the mark and so not stop here.
    if (mark == "is_summer") return file;
    const auto renew = [&](Json& revisions, const char* name) {
        // The mark is added to the old revision, so new content still shows as well: "r1" becomes
        // "r1 is_winter".
        revisions.set(name, revisions[name].asText() + ' ' + mark);
    };
    Json content = Json::parse(path == configFile ? gunzip(file).value_or("") : file);
    if (path == configFile) {
        renew(content, "config_file_revision");
        Json& settings = content.child("game_settings");
        settings.set("seasons_settings", seasonsAt(time, settings["seasons_settings"]));
        return gzip(content.write());
    }
    // Every path other than the config file's is read as the revisions.
    renew(content, "config");
    renew(content, "clientConfig");
    return content.write();
}

}  // namespace wrenholt
