/*
 * Settles which stored goods can be taken between locations. letGoodsTravel fills in the travel
 * fields that the definitions leave open, and faultsOfGoods then tells what is still stuck in a
 * place or can't be brought where it is needed. Both measure use by the same isOfUseAt, so they
 * agree on where a good may stay.
 */
#include "goods.h"

#include <fmt/format.h>
#include <fmt/ranges.h>
#include <sstream>

namespace wrenholt {
namespace {

// Entries are compared as they stand, so a space after a comma would keep one from matching. A
// missing key lists nothing.
bool isListed(const Json& item, const char* key, const std::string& location) {
    std::istringstream list(item.value(key, ""));
    for (std::string entry; std::getline(list, entry, ',');)
        if (entry == "all" || entry == location) return true;
    return false;
}

// The ids of all but the home estate and the friends' ones.
std::vector<std::string> locationsAbroad(const Json& config) {
    const Json::json_pointer place("/game_settings/tilvane_locations_config/location");
    std::vector<std::string> ids;
    if (!config.contains(place)) return ids;
    for (const auto& [id, location] : config[place].items())
        if (std::stoi(id) > 0) ids.push_back(id);
    return ids;
}

bool isStored(const Json& item) {
    return item.value("itemType", "") == "inventory";
}

// What isn't shown in the storage counts as of use everywhere, so it needs no way out.
bool isOfUseAt(const Json& item, const std::string& location) {
    if (item.value("notShowInStorage", false)) return true;
    if (item.value("pseudoItem", false)) return isListed(item, "openOnLocations", location);
    return isListed(item, "availableOnLocations", location);
}

// A negative min_quantity is a cost. Without the field an entry counts as a gain.
void gatherCosts(const Json& drops, std::vector<std::string>& costs) {
    for (const Json& drop : drops)
        for (const Json& entry : drop.value("items", Json::array()))
            for (const auto& [name, amount] : entry.items())
                if (amount.value("min_quantity", 1.0) < 0) costs.push_back(name);
}

// What it takes to build it there, or to make it in a building that stands there.
std::vector<std::string> costsAt(const std::string& location, const Json& item, const Json& items) {
    constexpr std::string_view recipe = "craft_";
    std::vector<std::string> costs;
    for (const Json& state : item.value("objectStates", Json::array())) {
        const Json actions = state.value("drop", Json::object());
        for (const auto& [action, drops] : actions.items()) {
            // Building is tied to the item's own locations, a recipe to those of the building
            // named behind "craft_". Other actions get an empty object, which is listed nowhere,
            // so their costs are left out.
            const Json building = action == "produce_build" ? item
                                  : action.starts_with(recipe)
                                      ? items.value(action.substr(recipe.size()), Json::object())
                                      : Json::object();
            if (isListed(building, "availableOnLocations", location)) gatherCosts(drops, costs);
        }
    }
    return costs;
}

}  // namespace

void letGoodsTravel(Json& config) {
    const std::vector<std::string> abroad = locationsAbroad(config);
    for (Json& item : config["items_by_name"]) {
        // A bottle can be opened anywhere, so it goes along with him.
        if (isStored(item) && item.value("isBuff", false)) {
            // emplace leaves a field that is already there, so an explicit "canTrip" of false
            // holds, and such an item goes on to the step below.
            item.emplace("canTrip", true);
            item.emplace("weight", 1);
        }
        if (!isStored(item) || item.value("canTrip", false) || item.contains("freeTripFrom")) continue;
        // Of locations 1, 2 and 3, an item available on 2 may leave 1 and 3 freely and gets "1,3".
        // If it is of use in none of them it gets "all", and if in each, no field.
        std::vector<std::string> useless = abroad;
        std::erase_if(useless, [&](const std::string& location) { return isOfUseAt(item, location); });
        if (!useless.empty())
            item["freeTripFrom"] = useless == abroad ? "all" : fmt::format("{}", fmt::join(useless, ","));
    }
}

// After letGoodsTravel, the first fault is left for items whose own "freeTripFrom" omits a
// location where they are of no use. For costs "freeTripFrom" doesn't help, as it lets goods out
// but not in.
std::vector<std::string> faultsOfGoods(const std::string& name, const Json& config) {
    const Json &items = config["items_by_name"], &item = items[name];
    std::vector<std::string> faults;
    for (const std::string& location : locationsAbroad(config)) {
        if (isStored(item) && !item.value("canTrip", false) && !isListed(item, "freeTripFrom", location) &&
            !isOfUseAt(item, location))
            faults.push_back(fmt::format(
                "\"{}\" can't leave location {}: it needs \"canTrip\" or \"freeTripFrom\"", name, location));
        for (const std::string& cost : costsAt(location, item, items))
            if (const Json good = items.value(cost, Json::object());
                isStored(good) && !good.value("canTrip", false))
                faults.push_back(fmt::format("\"{}\" takes \"{}\", which can't be brought to location {}",
                                             name, cost, location));
    }
    return faults;
}

}  // namespace wrenholt
