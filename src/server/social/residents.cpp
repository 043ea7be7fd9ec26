/*
 * Turns the residents of the settings into rows and estates. settle() gives each of them a
 * player's row once and writes the card anew at each call, and the contest scores are later
 * reckoned from the level on that card. plant() works on a field in memory: it clears the ground
 * that the resident's drawing covers, then lets EstatePlan set the things drawn there, with ids
 * that follow the highest one in the field.
 */
#include "server/social/residents.h"

#include <fmt/ranges.h>

#include "core/config/dynamic_config.h"
#include "core/startup/game_context.h"
#include "core/startup/shortcuts.h"
#include "objects/model/item_meta.h"
#include "server/players.h"

namespace wrenholt {

using namespace tessel;

namespace {

// Gives ids with commas between them, such as "12,40". A name that no item has is skipped, and
// without wishes the text is empty.
std::string wishesOf(const Json& resident) {
    std::vector<int> ids;
    for (const Json& name : resident["wishes"])
        if (const ItemMeta* item = itemNamed(name.asText())) ids.push_back(item->id);
    return fmt::format("{}", fmt::join(ids, ","));
}

// A drawing of an estate, with a sign for each tile. A thing fills all its tiles with its sign.
class EstatePlan {
public:
    // The drawing is read from the top, but y grows upwards, so each line goes in front of those
    // before it. Of the lines "AB" and "C", "C" becomes rows_[0] at y_, and "AB" lies at y_ + 1.
    EstatePlan(const Json& lines, const Json& key) : key_(key), x_(key["x"].asInt()), y_(key["y"].asInt()) {
        for (const Json& line : lines)
            rows_.insert(rows_.begin(), line.asText());
    }

    // Takes places on the field, not in the drawing. The row is checked before it is used as an
    // index, and rows may differ in length.
    bool covers(int x, int y) const {
        return y >= y_ && y - y_ < std::ssize(rows_) && x >= x_ && x - x_ < std::ssize(rows_[y - y_]);
    }

    // Goes upwards and to the right, so the first sign met of a thing is its lower left one. An
    // empty row ends the drawing, even if others lie above it. An id is used up only where
    // something was planted.
    void plant(XmlElement& field, int lastId) {
        for (int y = y_; covers(x_, y); y++)
            for (int x = x_; covers(x, y); x++)
                if (XmlElement object = plantAt(field, x, y)) object.setAttribute("id", ++lastId);
    }

private:
    XmlElement plantAt(XmlElement& field, int x, int y) {
        // Tiles already taken hold a blank, so the key must have no item for the blank sign.
        const Json thing = key_["signs"][rows_[y - y_].substr(x - x_, 1)];
        const ItemMeta* item = itemNamed(thing["item"].asText());
        if (!item) return {};
        XmlElement object = field.addChild(item->itemName);
        object.setAttribute("x", x);
        object.setAttribute("y", y);
        object.setAttribute("state", 0);
        // These come after the attributes above, so a sign's own "state" can replace the 0.
        for (const auto& [name, value] : thing.members())
            if (name != "item") object.setAttribute(name, value);
        // Blanks the thing's tiles so that it isn't planted again from its other signs. With an
        // item two wide and one high, "AAAA" gives two things, at the first and the third sign.
        // Tiles beyond the drawing are passed over.
        for (int row = y; row < y + item->height; row++)
            for (int column = x; column < x + item->width && covers(column, row); column++)
                rows_[row - y_][column - x_] = ' ';
        return object;
    }

    Json key_;
    int x_, y_;                      // of the lower left sign
    std::vector<std::string> rows_;  // from there upwards
};

}  // namespace

Json Residents::all() {
    return GameContext::dynamicConfig->gameSettingsData["residents"];
}

void Residents::settle(Players& players, int64_t now) {
    const Json residents = all();
    for (const auto& [farmID, resident] : residents.members()) {
        if (!players.get(farmID)) {
            players.run("INSERT INTO players (farm_id) VALUES (?)", {farmID});
            players.put({std::string(farmID), now, "<answer/>"});
        }
        players.run(
            R"(REPLACE INTO cards (farm_id, first_name, last_name, photo, level, vip_level, wish_items, seen_at)
                       VALUES (?, ?, ?, ?, ?, ?, ?, ?))",
            {farmID, resident["first_name"], resident["last_name"],
             "/assets/tilvane/users/" + resident["picture"].asText(), resident["level"],
             resident["vip_level"].asInt(), wishesOf(resident), now});
    }
}

void Residents::plant(XmlElement field, std::string_view farmID) {
    EstatePlan plan(all()[farmID]["estate"], GameContext::dynamicConfig->gameSettingsData["estate_plans"]);
    int lastId = 0;
    std::string around;
    for (const XmlElement& object : field.childrens()) {
        // Objects that are about to go count too, so that no new id equals one the field had
        // before.
        lastId = std::max(lastId, object.get("id", 0));
        if (object.hasAttribute("is_fog_object") || !plan.covers(object.get("x", 0), object.get("y", 0)))
            around += object.toString();
    }
    // The field must be rewritten before planting, or the new things would be lost with the old.
    field.setHtml(around);
    plan.plant(field, lastId);
}

}  // namespace wrenholt
