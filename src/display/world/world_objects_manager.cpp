/*
 * Gives out ids and keeps running counts of objects by key. Ids that the server will hear of go up
 * from the last known one, while local ones go down from -1 and are used again. Each object counts
 * under several keys at once, and registering and unregistering must come in pairs for the sums to
 * hold. Searches read these sums first and turn to the world's task tags for a key that was never
 * counted.
 */
#include "display/world/world_objects_manager.h"

#include <ranges>

#include "core/commands/actions_queue.h"
#include "core/commands/game_action_processor.h"
#include "core/config/dynamic_config.h"
#include "core/data/log.h"
#include "core/startup/game_context.h"
#include "display/world/world.h"
#include "objects/model/object_manager.h"
#include "tessel/data/numbers.h"

namespace wrenholt {
namespace {

// "5,7" gives "5" and "7". Blanks are not trimmed, so "5, 7" gives " 7", and an empty list gives
// no part.
template <class Action>
void forEachPart(std::string_view list, Action action) {
    for (const auto part : std::views::split(list, ','))
        action(std::string_view(part.begin(), part.end()));
}

// Registering and unregistering both take their keys from here, so they change the same sums.
// Empty keys are dropped, or all items without a class or limit would share one count.
std::vector<std::string> countKeys(const ItemMeta& item) {
    std::vector<std::string> keys{std::to_string(item.id), item.superClass,
                                  item.objectTypeLimit()["name"].asText()};
    std::erase(keys, "");
    return keys;
}

}  // namespace

// The server may not know yet of the latest objects, and their ids stay taken. Only a game that starts anew
// has none of them.
void WorldObjectsManager::loadState(const GameAction& action) {
    const int lastItemId = action.gameDataXml.get("last_game_item_id", lastItemId_);
    const bool startsAnew = !GameContext::world || GameContext::world->forceFieldUpdate;
    // If the server says 40 while 43 is already given out, 43 stays and the next id is 44. A game
    // that starts anew goes back to 40.
    lastItemId_ = startsAnew ? lastItemId : std::max(lastItemId, lastItemId_);
    // Only adds, so what onPlaceItemOnField has noted meanwhile is kept.
    for (const tessel::Json& id : action.gameDataXml.get<tessel::Json>("placed_items"))
        placedItems_.insert(id.asInt());
}

int WorldObjectsManager::getNextFreeId() {
    if (releasedIds_.empty()) return --lastFreeId_;
    // The set is sorted downwards, so the id nearest to zero goes first: of -2 and -5 it is -2.
    return releasedIds_.extract(releasedIds_.begin()).value();
}

void WorldObjectsManager::releaseFreeId(int id) {
    // Takes back only what getNextFreeId can have given: if the last was -3, then -3 to -1. Server
    // ids pass through here without effect.
    if (id < 0 && id >= lastFreeId_) releasedIds_.insert(id);
}

// ---- Counts ----

void WorldObjectsManager::registerObject(const ObjectBase& obj) {
    for (const std::string& key : countKeys(obj.meta()))
        counts_[key]++;
}

void WorldObjectsManager::unRegisterObject(const ObjectBase& obj) {
    for (const std::string& key : countKeys(obj.meta())) {
        // A key that is not there, as after a reset, is passed over. A count that falls to 0 keeps
        // its entry, so later searches answer 0 from it and don't turn to the tags.
        const auto count = counts_.find(key);
        if (count == counts_.end()) continue;
        if (count->second > 0)
            count->second--;
        else
            Log::e("remove duplicate object id hash", LogTag::WORLD);
    }
}

int WorldObjectsManager::getWorldObjectsCountByTypeId(std::string_view typeId) const {
    // Before anything is registered the answer is 0, and the world isn't asked.
    if (counts_.empty()) return 0;
    const auto count = counts_.find(typeId);
    if (count != counts_.end()) return count->second;
    return GameContext::world->objects.countByTaskTag(typeId);
}

int WorldObjectsManager::getWorldObjectsCountByTypeIds(std::string_view typeIds) const {
    int total = 0;
    forEachPart(typeIds, [&](std::string_view typeId) {
        total += getWorldObjectsCountByTypeId(typeId);
        // Fog items are added only for a part that is a number and has an entry in the counts.
        // Classes and tags count standing objects alone.
        if (const auto id = tessel::readNumber<int>(typeId); id && counts_.contains(typeId))
            total += static_cast<int>(GameContext::world->objects.getFogObjectsByTypeId(*id).size());
    });
    return total;
}

int WorldObjectsManager::getWorldObjectsCountWithFutureStages(const ItemMeta& item) const {
    int total = getWorldObjectsCountByTypeId(std::to_string(item.id));
    for (const ItemMeta* stage : ObjectManager::getAllBuildingsFutureStages(item))
        total += getWorldObjectsCountByTypeId(std::to_string(stage->id));
    return total;
}

int WorldObjectsManager::countOf(const ItemMeta& item, Queued queued) const {
    const int standing = getWorldObjectsCountByTypeId(std::to_string(item.id));
    if (queued == Queued::ignored) return standing;
    return standing + GameActionProcessor::actionsQueue().getClassCommandsCount(item);
}

int WorldObjectsManager::getTotalObjectsCountByTypeId(int typeId, Queued queued, Produced produced) const {
    const DynamicConfig& config = *GameContext::dynamicConfig;
    int total = 0;
    std::set<const ItemMeta*> counted;
    const ItemMeta* item = config.getItemMetaById(typeId);
    // Follows the chain of produceBuild and stops at an item seen before, so A that leads to B and
    // back to A is counted once each. Without Produced::counted it ends after the first item.
    while (item && counted.insert(item).second) {
        total += countOf(*item, queued);
        if (const ItemMeta* equivalent = config.getItemMetaByName(item->equivalent))
            total += countOf(*equivalent, queued);
        if (!item->objectTypes.empty())
            forEachPart(item->objectTypes,
                        [&](std::string_view type) { total += getWorldObjectsCountByTypeId(type); });
        const bool goesOn = produced == Produced::counted && item->needCountProduce;
        item = goesOn ? config.getItemMetaByName(item->produceBuild) : nullptr;
    }
    return total;
}

void WorldObjectsManager::onPlaceItemOnField(const ItemMeta& item) {
    if (item.postOnCreate) placedItems_.insert(item.id);
}

}  // namespace wrenholt
