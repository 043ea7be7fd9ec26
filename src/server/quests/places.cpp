/*
 * Keeps the locations where the player isn't as rows of the table "places", each with a digest of
 * its text and the second from which its times count. On a trip exchange() lays the old location
 * aside, moves the other into the state and deletes its row. barePlace() decides which elements
 * take part: whatever it doesn't list stays in the state and travels with the player.
 */
#include "server/quests/places.h"

#include "economy/storage/storage_manager.h"
#include "server/players.h"
#include "tessel/data/digests.h"

namespace wrenholt {

using namespace tessel;

namespace {

// What each location has for itself, as it is where the location's first state says nothing.
XmlDocument barePlace() {
    const bool hasOwnBarn = !StorageManager::instance().commonStorageEnabled();
    // Braces are doubled in the format text only. The barn text is an argument, which fmt doesn't
    // parse, so its braces are single.
    return XmlDocument::fromText(fmt::format(
        R"(<place><field/><location_bonus_manager_data value='{{"cbs": 0}}'/>)"
        R"(<spread_data value='{{"it": {{}}}}'/>{}</place>)",
        hasOwnBarn ? R"(<storage_data all="true"/><shed_data value='{"shed_items": {}}'/>)" : ""));
}

void overwrite(XmlElement parent, const XmlElement& source) {
    if (const XmlElement old = parent.getChildByName(source.name())) parent.remove(old);
    XmlElement element = parent.addChild(source.name());
    for (const auto& [name, value] : source.attributes())
        element.setAttribute(name, value);
    element.setHtml(source.html());
}

// Objects tell how long they still have to wait. What has run out meanwhile is due at once, and overdue for
// so long.
void letTimePass(const XmlElement& field, int64_t seconds) {
    const int64_t passed = std::max<int64_t>(seconds, 0) * 1000;
    for (XmlElement& object : field.childrens()) {
        // Must come before the loop below overwrites next_tick_time. With 5000 left and 8000
        // passed, overdue_time becomes 3000 and next_tick_time 1. It isn't set to 0, since values
        // that aren't above 0 are passed over here as no wait.
        if (const auto left = object.get<int64_t>("next_tick_time"); left > 0 && left < passed)
            object.setAttribute("overdue_time", passed - left);
        for (const char* span : {"next_tick_time", "life_time_value"})
            if (const int64_t left = object.get<int64_t>(span); left > 0)
                object.setAttribute(span, std::max<int64_t>(left - passed, 1));
    }
}

}  // namespace

std::optional<Places::Place> Places::get(int location) {
    for (const Json& row :
         players_.run("SELECT * FROM places WHERE farm_id = ? AND location_id = ?", {farmID_, location})) {
        // Checked before parsing, so a row whose text doesn't match its digest is never used.
        if (sha256(row["state"].asText()) != row["digest"].asText()) throw DamagedFile(players_.file());
        return Place{XmlDocument::fromText(row["state"].asText()), row["left_at"].asLong()};
    }
    return {};
}

void Places::put(int location, const Place& place) {
    const std::string state = place.elements.toString();
    players_.run("INSERT OR REPLACE INTO places VALUES (?, ?, ?, ?, ?)",
                 {farmID_, location, place.leftAt, sha256(state), state});
}

void Places::exchange(XmlElement state, int from, int to, const XmlDocument& first, int64_t second) {
    const std::optional<Place> known = get(to);
    const XmlDocument& coming = known ? known->elements : first;
    if (known) letTimePass(coming.findElement("field"), second - known->leftAt);

    const Place left{barePlace(), second};
    for (const XmlElement& bare : barePlace().findElement("place").childrens()) {
        // The state's own element has to be copied out first, because overwrite() then replaces it
        // with the one that comes.
        if (const XmlElement own = state.getChildByName(bare.name()))
            overwrite(left.elements.findElement("place"), own);
        const XmlElement other = coming.findElement(bare.name());
        overwrite(state, other ? other : bare);
    }
    // After the loop, so that the new objects land in the field that has just been swapped in.
    if (!known) plantField(state, first.findElement("field"));
    put(from, left);
    players_.run("DELETE FROM places WHERE farm_id = ? AND location_id = ?", {farmID_, to});
}

// So a command that comes late finds no other object under the id of its own.
void Places::plantField(XmlElement state, const XmlElement& firstField) {
    XmlElement gameData = state.getChildByName("game_data"), field = state.getChildByName("field");
    int lastId = gameData.get("last_game_item_id", 0);
    // If the last id was 40, three objects get 41 to 43, and 43 is stored as the last.
    field.setHtml(firstField.html());
    for (XmlElement& object : field.childrens())
        object.setAttribute("id", ++lastId);
    gameData.setAttribute("last_game_item_id", lastId);
}

void Places::edit(int location, std::string_view element, const std::function<void(XmlElement)>& change) {
    // An existing row keeps its leftAt, so its waiting times still count from when he left.
    const Place place = get(location).value_or(Place{barePlace(), 0});
    if (!place.elements.hasElementWithTag(element))
        overwrite(place.elements.findElement("place"), barePlace().findElement(element));
    change(place.elements.findElement(element));
    put(location, place);
}

XmlElement Places::homeField(int64_t second) {
    std::optional<Place> home = get(0);
    // Without a row for location 0 the home is looked for in the player's saved state. The aged
    // field isn't written back, so asking again doesn't age it twice.
    if (!home)
        if (const std::optional<Player> owner = players_.get(farmID_))
            home = {XmlDocument::fromText(owner->state), owner->savedAt};
    if (!home) return {};
    const XmlElement field = home->elements.findElement("field");
    letTimePass(field, second - home->leftAt);
    return field;
}

}  // namespace wrenholt
