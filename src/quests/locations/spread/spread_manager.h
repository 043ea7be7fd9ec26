// Lets things grow on a location by themselves. "spread_config" names its kinds of spreading:
//
//     "location_1": {"enabled": true, "spread_types": {
//         "thistles": {"enabled": true, "spread_time": 20, "random_pos": true, "objects_pool": "22900",
//                      "spread_max_count": 12}}}
//
// Only what belongs to the location on which the player stands is kept here, and only that spreads.
#pragma once

#include <memory>
#include <set>

#include "core/startup/singleton.h"
#include "quests/locations/spread/spread_item.h"
#include "tessel/data/ordered_map.h"

namespace wrenholt {

class XmlElement;

class SpreadManager : public Singleton<SpreadManager>, public IQueuedActionObject, public tessel::Trackable {
public:
    static constexpr std::string_view INFO_ITEMS_DATA_ATTR = "it";

    // By the names of their types.
    using SpreadItems = tessel::OrderedMap<std::string, std::unique_ptr<SpreadItem>>;

    // Reads "spread_data". What is overdue spreads then.
    void loadState(const GameAction& action);
    void saveState(XmlElement& spreadData);

    std::string currentLocation() const;
    bool hasSpreadForCurrentLocation() const { return config()["enabled"].asBool(); }
    const SpreadItems& spreadItems();
    void tryTriggerSpread();
    // What spreads around the item of this name here; null for nothing.
    const SpreadItem* getItemWithAnchor(std::string_view anchorName);
    void processLocalSpreadItemCreate(GameAction& action);

    // ---- The developers' tool, which fills a location at once (spread_tool.cpp) ----
    bool hasSpreadTool() const { return config().has("location_spread_tool_config"); }
    void fillLocationBySpreadTool();
    void processLocalCreateItemBySpreadTool(GameAction& action);
    // The tiles that it has given away, before anything stands there.
    bool canPlaceGhostObject(const ObjectBase& obj, int x, int y) const;
    void addLockedPoss(const ObjectBase& obj, int x, int y);

    bool objectActionStatus(const ActionsQueue&, std::string_view) const override { return true; }

private:
    tessel::Json config() const;
    void planFilling(URLVariables& variables);

    SpreadItems spreadItems_;
    std::string itemsLocation_;  // for which they were made
    std::set<std::pair<int, int>> lockedPos_;
};

}  // namespace wrenholt
