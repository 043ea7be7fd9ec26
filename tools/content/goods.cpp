#include "goods.h"

#include <fmt/format.h>
#include <fmt/ranges.h>
#include <sstream>

namespace wrenholt {
namespace {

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

bool isOfUseAt(const Json& item, const std::string& location) {
    for (const char* everywhere : {"isBuff", "notShowInStorage"})
        if (item.value(everywhere, false)) return true;
    if (item.value("pseudoItem", false)) return isListed(item, "openOnLocations", location);
    return isListed(item, "availableOnLocations", location);
}

std::vector<std::string> costsOfBuilding(const Json& item) {
    std::vector<std::string> costs;
    for (const Json& state : item.value("objectStates", Json::array()))
        for (const Json& drop : state.value("drop", Json::object()).value("produce_build", Json::array()))
            for (const Json& entry : drop.value("items", Json::array()))
                for (const auto& [name, amount] : entry.items())
                    if (amount.value("min_quantity", 1.0) < 0) costs.push_back(name);
    return costs;
}

}  // namespace

void letGoodsTravel(Json& config) {
    const std::vector<std::string> abroad = locationsAbroad(config);
    for (Json& item : config["items_by_name"]) {
        if (!isStored(item) || item.value("canTrip", false) || item.contains("freeTripFrom")) continue;
        std::vector<std::string> useless = abroad;
        std::erase_if(useless, [&](const std::string& location) { return isOfUseAt(item, location); });
        if (!useless.empty())
            item["freeTripFrom"] = useless == abroad ? "all" : fmt::format("{}", fmt::join(useless, ","));
    }
}

std::vector<std::string> faultsOfGoods(const std::string& name, const Json& config) {
    const Json &items = config["items_by_name"], &item = items[name];
    std::vector<std::string> faults;
    for (const std::string& location : locationsAbroad(config)) {
        if (isStored(item) && !item.value("canTrip", false) && !isListed(item, "freeTripFrom", location) &&
            !isOfUseAt(item, location))
            faults.push_back(fmt::format(
                "\"{}\" can't leave location {}: it needs \"canTrip\" or \"freeTripFrom\"", name, location));
        if (!isListed(item, "availableOnLocations", location)) continue;
        for (const std::string& cost : costsOfBuilding(item))
            if (const Json good = items.value(cost, Json::object());
                isStored(good) && !good.value("canTrip", false))
                faults.push_back(fmt::format("\"{}\" takes \"{}\", which can't be brought to location {}",
                                             name, cost, location));
    }
    return faults;
}

}  // namespace wrenholt
