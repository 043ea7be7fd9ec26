// Fills a location with as many objects of each kind as its "location_spread_tool_config" asks for:
//
//     "location_spread_tool_config": {"items": ["thistle,20", "bush_berry,5"]}

#include "core/commands/game_action_processor.h"
#include "core/data/log.h"
#include "core/data/string_helper.h"
#include "core/startup/game_context.h"
#include "core/startup/shortcuts.h"
#include "core/time/time_manager.h"
#include "display/world/world.h"
#include "display/world/world_objects_manager.h"
#include "objects/model/object_base.h"
#include "objects/model/object_manager.h"
#include "quests/locations/spread/spread_manager.h"
#include "tessel/data/numbers.h"

namespace wrenholt {
namespace {

// Caps one filling over all kinds together, with numbers from 0 to 200. What is still missing
// after that needs another run.
constexpr int mostInOneFilling = 201;
constexpr int filledState = 1;

struct Shortfall {
    std::shared_ptr<ObjectBase> sample;
    int count;
};

// The largest come first, while there still is room for them.
std::vector<Shortfall> shortfallsOf(const tessel::Json& entries) {
    // An entry "thistle,20" with 14 already standing gives a count of 6. The count is 0 or less
    // when enough are there, and the planning loop then places none. Malformed or unknown entries
    // are logged and the rest still go through.
    std::vector<Shortfall> shortfalls;
    for (const tessel::Json& entry : entries) {
        const std::vector<std::string> fields = StringHelper::splitList(entry.asText());
        const ItemMeta* item = fields.size() == 2 ? itemNamed(fields[0]) : nullptr;
        const auto sample = item ? ObjectManager::createNewObjectBase(*item) : nullptr;
        if (!sample) {
            Log::w("Skipping an item of the spread tool: " + entry.asText());
            continue;
        }
        const int there =
            WorldObjectsManager::instance().getWorldObjectsCountByTypeId(std::to_string(item->id));
        shortfalls.push_back({sample, tessel::readNumber<int>(fields[1]).value_or(0) - there});
    }
    // Sorted by the area covered, so 3 by 2 comes before 1 by 1; kinds of equal area keep the
    // order of the config.
    std::ranges::stable_sort(shortfalls, std::greater(), [](const Shortfall& shortfall) {
        return shortfall.sample->fieldWidth() * shortfall.sample->fieldHeight();
    });
    return shortfalls;
}

}  // namespace

void SpreadManager::fillLocationBySpreadTool() {
    if (hasSpreadTool())
        GameActionProcessor::actionsQueue().enqueueActionWithObject(Command::CREATE_ITEM_BY_SPREAD_TOOL,
                                                                    this);
}

// Its objects count from 0, so "spreadCount" is the number of the last one.
void SpreadManager::processLocalCreateItemBySpreadTool(GameAction& action) {
    // Only the client plans; the server takes the entries as the command brings them. A
    // "spreadCount" of 4 means five objects, and a missing one reads as -1 and so gives none.
    if (!TimeManager::instance().goesByCommands) planFilling(action.urlVars);
    const int count = std::min(action.urlVars.get("spreadCount", -1), mostInOneFilling - 1) + 1;
    for (int number = 0; number < count; number++)
        if (const auto sprout = Sprout::read(action.urlVars, number)) sprout->create(action, filledState);
}

void SpreadManager::planFilling(URLVariables& variables) {
    lockedPos_.clear();  // what the last one gave away stands on the map by now
    int number = 0;
    // The number runs on across kinds, so that entries do not overwrite each other. The sample and
    // count are copies, and counting down leaves in the log message how many could not be placed.
    for (auto [sample, missing] : shortfallsOf(config()["location_spread_tool_config"]["items"])) {
        std::vector<Point> places = Sprout::placesFor(*sample);
        for (; missing > 0 && number < mostInOneFilling; missing--, number++) {
            // Planned objects are not on the map yet, so placesFor cannot know of them. The list
            // is filtered again before each draw, because the previous one has locked more tiles.
            std::erase_if(places, [&](const Point& at) { return !canPlaceGhostObject(*sample, at.x, at.y); });
            if (places.empty()) {
                Log::w(fmt::format("not available pos for spread {}. Not created {} objects",
                                   sample->itemName(), missing));
                // Ends this kind only; a smaller one that follows may still find room.
                break;
            }
            const Point tile = places[drawIndexOf(places)];
            Sprout::of(sample->meta(), tile, GameContext::world->map.getMapElevation(tile.x, tile.y))
                .write(variables, number);
            variables.set(fmt::format("defaultState{}", number), filledState);
            addLockedPoss(*sample, tile.x, tile.y);
        }
    }
    if (number == 0) Log::w("SpreadManager: all objects are created");
}

// Looks at locked tiles alone, not at the map. The object reaches from (x, y) towards higher
// values: if a 2 by 2 object is locked at (5, 5), a 1 by 1 is refused at (6, 6) but fits at (7,
// 5).
bool SpreadManager::canPlaceGhostObject(const ObjectBase& obj, int x, int y) const {
    for (int column = x; column < x + obj.fieldWidth(); column++)
        for (int row = y; row < y + obj.fieldHeight(); row++)
            if (lockedPos_.contains({column, row})) return false;
    return true;
}

// Has to cover the same tiles as canPlaceGhostObject tests, or planned objects could overlap. The
// locks last until the next planning.
void SpreadManager::addLockedPoss(const ObjectBase& obj, int x, int y) {
    for (int column = x; column < x + obj.fieldWidth(); column++)
        for (int row = y; row < y + obj.fieldHeight(); row++)
            lockedPos_.emplace(column, row);
}

}  // namespace wrenholt
