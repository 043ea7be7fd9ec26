/*
 * Loads the rating files of unions and keeps their rows by rating and language. startLoad asks for
 * a file once, processUnionsRatingsData turns it into rows, and the open windows are then
 * refreshed to read them through rows and place. tryCleanUnionsTop forgets the rows, the unions
 * and the marks of what was requested together, so that the next startLoad fetches anew. It has to
 * be called before startLoad, or an outdated top stays. The unions here are kept in a cache of
 * their own, apart from that of UnionManager.
 */
#include "social/unions/union_tops.h"

#include "core/config/dynamic_config.h"
#include "core/config/static_config.h"
#include "core/data/log.h"
#include "core/data/xml_document.h"
#include "core/resources/resource_manager.h"
#include "core/resources/resource_paths.h"
#include "core/startup/game_context.h"
#include "social/unions/union_manager.h"
#include "tessel/base/clock.h"
#include "ui/windows/windows_manager.h"

namespace wrenholt {

int64_t UnionTops::timeUntilNextTopUnionsRefresh() {
    return UnionManager::settings()["time_until_next_top_unions_refresh"].asLong() * 1000;
}

// The next contest has a top of its own, which must not be taken for that of the last one.
void UnionTops::tryCleanUnionsTop() {
    if (!updateUnionsTopTimeTick_.isUndefined() && !updateUnionsTopTimeTick_.isEllapsed()) return;
    const int64_t now = tessel::Clock::instance().utc();
    // The earliest moment wins. With now at 1000000 and a refresh time of 600000 this starts at
    // 1600000; a contest that ends at 1200000 brings it down to 1200001. Ends that are past, and
    // the 0 of an unknown contest, are passed over, as they would make the tick run out at once.
    int64_t outdated = now + timeUntilNextTopUnionsRefresh();
    for (const tessel::Json& each : ratesData()) {
        const std::string rateKey = each["rate_key"].asText();
        const int64_t end = contestEnd(rateKey, getCurrentContestIdByRateKey(rateKey));
        if (end >= now) outdated = std::min(outdated, end + 1);  // until then it is the running one
    }
    updateUnionsTopTimeTick_.updateTick(outdated);
    unionsTopCache_.clear();
    tops_.clear();
    // Without this startLoad would take the forgotten tops for loaded ones and leave them empty.
    requested_.clear();
}

// The ResourceManager would remember the old file.
void UnionTops::startLoad(const UnionTop& top) {
    // The mark is set before the file arrives and stays after a failure. Otherwise a window that
    // calls startLoad whenever it is refreshed would ask again after each error, without end.
    if (!requested_.insert(top).second) return;
    // The rating is copied, since the caller's top may be gone when the file comes.
    const auto take = [this, rateKey = top.rateKey](const XmlDocument& file) {
        processUnionsRatingsData(file, rateKey);
        WindowsManager::instance().refreshOpened();
    };
    GameContext::resourceManager->loadXml(fileUrl(top), this, take, Force::yes)
        .onError.add(this, [](const std::string&) { WindowsManager::instance().refreshOpened(); });
}

// The world is left out of the name in the general top and that of the cups, but written out for a
// contest. So the general top gives "top_unions.xml" for the world and "top_en_unions.xml" for
// "en", the cups give "top_win_cup_en_unions.xml", and contest 7 of a rating "fruit" gives
// "top_fruit_7_world_unions.xml".
std::string UnionTops::fileUrl(const UnionTop& top) {
    std::string name = top.language == UnionTop::WORLD ? "" : top.language + "_";
    if (top.rateKey == TOTAL_WIN_CUP)
        name = "win_cup_" + name;
    else if (!top.rateKey.empty())
        name = fmt::format("{}_{}_{}_", top.rateKey, getCurrentContestIdByRateKey(top.rateKey), top.language);
    return fmt::format("{}assets/tilvane/top_data/top_{}unions.xml",
                       StaticConfig::instance().LOADER_PARAMS.topUrl(), name);
}

// The reference points into tops_ unless the top is unknown, so it must not be kept beyond the
// next clean.
const std::vector<TopUnionsListItemData>& UnionTops::rows(const UnionTop& top) const {
    static const std::vector<TopUnionsListItemData> none;
    const auto known = tops_.find(top);
    return known == tops_.end() ? none : known->second;
}

int UnionTops::place(const UnionTop& top, const Union& unionModel) const {
    // Compared by key and not by pointer, because the same union is another object in the
    // manager's cache.
    for (const TopUnionsListItemData& row : rows(top))
        if (row.unionModel->uniqUnionID() == unionModel.uniqUnionID()) return row.currentPlace;
    return 0;
}

void UnionTops::processUnionsRatingsData(const XmlDocument& document, const std::string& rateKey) {
    const XmlElement unions = document.findElement("unions");
    if (!unions) return;
    const bool isContest = !rateKey.empty() && rateKey != TOTAL_WIN_CUP;
    // A contest's file names its own rating, and the argument only tells that it is a contest. The
    // other two take the argument, as their rows depend on it.
    const UnionTop top{isContest ? unions.get("rate_key", "unknown") : rateKey,
                       unions.get("language", UnionTop::WORLD)};
    // Starts empty, so reading a file again replaces the rows instead of adding to them.
    std::vector<TopUnionsListItemData>& rows = tops_[top] = {};
    std::set<std::pair<std::string, std::string>> read;
    for (const XmlElement& element : unions.childrens()) {
        // A union listed twice keeps its first row.
        if (!read.emplace(element.get("union_creator_id"), element.get("union_id")).second) continue;
        // The place is counted from the rows kept so far, so a skipped element leaves no gap:
        // after one row and a repeat of it, the next union is second.
        TopUnionsListItemData row =
            parseUnionRatingData(element, static_cast<int>(rows.size()) + 1, top.rateKey);
        if (row.unionModel) rows.push_back(std::move(row));
    }
}

// Without a union if its ids are missing. One that stands in several tops is the same in all of them.
TopUnionsListItemData UnionTops::parseUnionRatingData(const XmlElement& unionXml, int place,
                                                      const std::string& rateKey) {
    const std::string creatorId = unionXml.get("union_creator_id"), id = unionXml.get("union_id");
    if (creatorId.empty() || id.empty()) {
        Log::w("A union without its ids is left out of the top", LogTag::RATE);
        return {};
    }
    // A reference to the slot in the cache, so that a union made below is stored at once and the
    // next top finds the same object.
    UnionPointer& known = unionsTopCache_[UnionManager::getUniqUnionKey(creatorId, id)];
    if (!known) known = std::make_shared<Union>(creatorId, id);
    known->loadFromXmlForTop(unionXml);
    return {known, place, rateKey.empty() ? -1 : unionXml.get<int64_t>(rateKey), pointsIconUrl(rateKey)};
}

std::string UnionTops::pointsIconUrl(const std::string& rateKey) {
    const tessel::Json settings = GameContext::dynamicConfig->UnionsContestRateSettings();
    if (rateKey == TOTAL_WIN_CUP)
        return ResourcePaths::getGuiUrl("unions_tabs/" + settings["win_cup_icon_name"].asText());
    // The general top has no rating of its own to take an icon from, hence the default one.
    return ResourcePaths::getItemBundleSpecificUrl(
        (rateKey.empty() ? settings["default_icon_name"] : rate(rateKey)["icon_name"]).asText());
}

}  // namespace wrenholt
