// What the estate has though the server never tells of it: the places for its great buildings, and squares of
// fog over the closed land.
#include <ranges>

#include "core/config/dynamic_config.h"
#include "core/startup/game_context.h"
#include "display/world/world.h"
#include "display/world/world_objects_manager.h"
#include "economy/shop/game_shop_utils.h"
#include "guidance/cheats/cheat_manager.h"
#include "objects/model/object_manager.h"
#include "objects/model/pseudo_fog_item.h"
#include "platform/users/user_manager.h"
#include "quests/locations/cluster_manager.h"
#include "quests/locations/location_manager.h"
#include "tessel/data/numbers.h"
#include "tessel/data/random.h"

namespace wrenholt {

// Returns null if no object can be made from the meta. Id, rotation and position are set before
// registerObject(), so that the world takes in an object that already has its place. The pointer
// returned does not own the object.
ObjectBase* World::registerNewObject(const ItemMeta& meta, const Point& place, float z, int rotation) {
    const std::shared_ptr<ObjectBase> object = ObjectManager::createNewObjectBase(meta);
    if (!object) return nullptr;
    object->init(WorldObjectsManager::instance().getNextFreeId());
    object->setRotation(rotation);
    object->setPosition(place.x, place.y, z);
    registerObject(object);
    object->updateAll();
    object->onFinishLoadObjectInfo();
    return object.get();
}

void World::createTestObject() {
    const ItemMeta* meta = GameContext::dynamicConfig->getItemMetaByName("farmer_avatar");
    const Point place{tessel::randomInt(20, 30), tessel::randomInt(20, 30)};
    if (ObjectBase* object = meta ? registerNewObject(*meta, place, 0) : nullptr) object->setState(1);
}

// ---- Building places ----

namespace {

// The item ids of the places.
constexpr int buildingPlaces[] = {150001, 150002, 150003, 150009, 150010, 150013,
                                  150014, 150015, 150020, 150021, 150022};

// From "0:5,3:7", where each location's id has a value; 0 for others.
float valueOnLocation(const std::string& values, int location) {
    // For location 3, "0:5,3:7" passes over the first pair and gives 7; for location 4 it gives 0.
    // A part without a colon or with an unreadable id is skipped, an unreadable value counts as 0,
    // and of two pairs for one location the first wins.
    for (const auto part : std::views::split(std::string_view(values), ',')) {
        const std::string_view pair(part.begin(), part.end());
        const size_t colon = pair.find(':');
        if (colon == pair.npos || tessel::readNumber<int>(pair.substr(0, colon)) != location) continue;
        return tessel::readNumber<float>(pair.substr(colon + 1)).value_or(0);
    }
    return 0;
}

}  // namespace

void World::loadBuildingPlaces() {
    for (const int id : buildingPlaces)
        if (const ItemMeta* meta = GameContext::dynamicConfig->getItemMetaById(id)) loadBuildingPlace(*meta);
}

void World::loadBuildingPlace(const ItemMeta& meta) {
    using Produced = WorldObjectsManager::Produced;
    using Queued = WorldObjectsManager::Queued;
    const WorldObjectsManager& counts = WorldObjectsManager::instance();
    const int location = map.location().id;
    const auto here = [&](const char* key) { return valueOnLocation(meta.data[key].asText(), location); };

    if (!meta.isAvailableForCurrentLocation(std::to_string(location))) return;
    const int required = static_cast<int>(here("requiredBuilding"));
    // A missing entry reads as 0, which means that no other building is needed.
    if (required > 0 && counts.getWorldObjectsCountByTypeId(std::to_string(required)) < 1) return;
    const bool isPlayers = UserManager::instance().sceneOwner()->isPlayer();
    // On somebody else's estate a place appears only if its meta allows it, or while maps are
    // being generated.
    if (!isPlayers && !meta.visibleOnFriendsFarm && !CheatManager::instance().mapGenerationMode()) return;
    // One that is already counted, even if only queued or produced, keeps a second from being
    // made.
    if (counts.getTotalObjectsCountByTypeId(meta.id, Queued::counted, Produced::counted) != 0) return;

    // Tile coordinates lose their fraction, so 12.7 becomes 12, while the height keeps it.
    const Point place{static_cast<int>(here("positionPlaceX")), static_cast<int>(here("positionPlaceY"))};
    registerNewObject(meta, place, here("positionPlaceZ"), static_cast<int>(here("defaultRotation")));
}

// ---- Fog ----

void World::updateFog() {
    if (map.isEmpty()) return;
    // The clusters call again when they are there.
    const bool hasClusters = GameContext::dynamicConfig->LocationConfig()["cluster_enabled"].asBool() &&
                             map.location().isClusterEnabled();
    if (hasClusters && ClusterManager::instance().needRecreateClusterData()) return;

    // The spread goes first, because the steps after it work with the layers it sets. Handles that
    // are empty are skipped.
    for (const auto& square : map.fog.updateWorldFog())
        if (square) removeObject(*square);
    // The loop walks a copy, so that it holds even if openFog() takes items out of the original.
    for (const auto& [id, item] : std::map(objects.objectsFogItems))
        if (item->canOpenFog()) item->openFog();
    makeWorldFogObjects();
}

namespace {

// A tile off the map is not closed, so squares end at its edge. One that has a fog object is not
// closed either, so a repeated call fills only the gaps.
bool isClosed(const WorldMapTile* tile) {
    return tile && !tile->isActiveTileFog() && tile->fogLayer != WorldMapTile::WALL && !tile->hasFogObject();
}

// How long the sides of a closed square are that starts on this tile, if that is no more than `most`.
int closedSquare(const WorldMap& map, const Point& corner, int most) {
    // The corner itself is not tested here; the caller has done that.
    int size = 1;
    const auto isNextRingClosed = [&] {
        // A ring is the next column and the next row, with their common corner. From (5,5) with
        // size 2, these are (7,5) to (7,7) and (5,7) to (7,7); if they are closed, the size
        // becomes 3.
        for (int i = 0; i <= size; i++)
            if (!isClosed(map.getTileSafe(corner.x + size, corner.y + i)) ||
                !isClosed(map.getTileSafe(corner.x + i, corner.y + size)))
                return false;
        return true;
    };
    while (size < most && isNextRingClosed())
        size++;
    return size;
}

// The squares of fog that there are, the greatest first, each with its looks.
using FogSquares = std::map<int, std::vector<const ItemMeta*>, std::greater<>>;

// What shows through the fog may be a palm or a fir.
bool belongsElsewhere(const ItemMeta* fog) {
    // An empty list of locations means that the fog fits anywhere.
    return !fog->availableOnLocations.empty() && !GameShopUtils::isAvailableForCurrentLocation(*fog);
}

FogSquares findFogSquares() {
    FogSquares squares;
    const auto add = [&](int size) {
        auto looks = ObjectManager::getAllMetasByTaskTag(fmt::format("fog{0}x{0}", size));
        std::erase_if(looks, belongsElsewhere);
        // A size without looks for this location gets no entry, so a square that is found has at
        // least one look to choose from.
        if (!looks.empty()) squares[size] = std::move(looks);
    };
    // Size 1 is tried whatever the config lists, to fill the gaps that greater squares leave.
    add(1);
    for (const tessel::Json& size : GameContext::dynamicConfig->LocationConfig()["available_fog_sizes"])
        add(size.asInt());
    return squares;
}

}  // namespace

// Each square is as great as possible.
void World::makeWorldFogObjects() {
    const FogSquares squares = findFogSquares();
    // The greatest size is read from the first entry below, so there has to be one.
    if (squares.empty()) return;
    const auto cover = [&](const WorldMapTile& tile) {
        if (!isClosed(&tile)) return;
        // As the sizes run downwards, lower_bound() finds the greatest that is not above the room:
        // with 4, 2 and 1 and room for 3, it is 2. If even the least is too great, the tile stays
        // without a square.
        const auto square = squares.lower_bound(closedSquare(map, tile.position(), squares.begin()->first));
        if (square == squares.end()) return;
        const auto& looks = square->second;
        const int look = tessel::randomInt(0, static_cast<int>(looks.size()));
        registerNewObject(*looks[look], tile.position(), tile.mapElevation);
    };
    for (const WorldMapRegion& region : map.location().fogTileRegions)
        if (region.passable) map.withTiles(region.rect, cover);
}

}  // namespace wrenholt
