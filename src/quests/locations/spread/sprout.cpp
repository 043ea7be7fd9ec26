/*
 * Carries a spread object through a command's variables. of() settles the random part once,
 * write() stores the outcome under keys that end in the sprout's number, read() takes it back out
 * and create() puts the object into the world. As the turn is drawn in of() alone, whoever reads
 * the same variables builds the same object. placesFor() stands apart from this path and finds the
 * tiles on which an object could stand.
 */
#include "quests/locations/spread/sprout.h"

#include "core/commands/game_action.h"
#include "core/data/string_helper.h"
#include "core/startup/game_context.h"
#include "core/startup/shortcuts.h"
#include "display/world/world.h"
#include "objects/model/object_base.h"
#include "objects/model/object_manager.h"
#include "quests/locations/location_manager.h"
#include "tessel/data/numbers.h"

namespace wrenholt {

Sprout Sprout::of(const ItemMeta& item, const Point& tile, std::optional<float> z) {
    const std::vector<std::string> rotations = StringHelper::splitList(item.spreadRotations());
    // Without a list the rotation stays unset: write() then leaves its key out and create()
    // doesn't turn the object.
    if (rotations.empty()) return {&item, tile, z};
    // The remainder keeps the index inside the list: a draw of 7 among 4 rotations gives 7 % 4 =
    // 3, the last one.
    return {&item, tile, z, tessel::readNumber<int>(rotations[tessel::randomInt(0, 10) % rotations.size()])};
}

std::optional<Sprout> Sprout::read(const URLVariables& variables, int number) {
    // The number is the suffix of each key, so sprout 2 is read from "x2", "y2", "spreadItem2" and
    // so on.
    const auto told = [&](const char* name) { return variables[fmt::format("{}{}", name, number)]; };
    const auto whole = [&](const char* name) { return tessel::readNumber<int>(told(name)); };
    // A missing item or coordinate becomes -1 and is left to the check below. A missing z or
    // rotation stays unset, as both may rightly be absent.
    const Sprout sprout{itemWithId(whole("spreadItem").value_or(-1)),
                        {whole("x").value_or(-1), whole("y").value_or(-1)},
                        tessel::readNumber<float>(told("z")),
                        whole("rotation")};
    if (!sprout.item || !GameContext::world->map.getTileSafe(sprout.tile)) return {};
    return sprout;
}

void Sprout::write(URLVariables& variables, int number) const {
    const auto tell = [&](const char* name, const tessel::Json& value) {
        variables.set(fmt::format("{}{}", name, number), value);
    };
    tell("x", tile.x);
    tell("y", tile.y);
    if (z) tell("z", tessel::numberText(*z));
    // Each write replaces the count, so sprouts must be numbered from 1 upwards and written in
    // that order: after 1, 2 and 3 it stands at 3.
    variables.set("spreadCount", number);
    tell("spreadItem", item->id);
    if (rotation) tell("rotation", *rotation);
}

void Sprout::create(GameAction& action, std::optional<int> state) const {
    const std::shared_ptr<ObjectBase> object = ObjectManager::createNewObjectBase(*item);
    if (!object) return;
    if (rotation) object->setRotation(*rotation);
    // Rotation and position are set before processCreateSelf(), so the object is already in its
    // place when its creation is processed.
    object->setPosition(tile.x, tile.y, z.value_or(GameContext::world->map.getMapElevation(tile.x, tile.y)));
    object->processCreateSelf(action, state);
}

std::vector<Point> Sprout::placesFor(const ObjectBase& object,
                                     const std::optional<std::vector<std::string>>& regions) {
    const WorldMap& map = GameContext::world->map;
    std::vector<Point> places;
    for (const WorldMapRegion& region : LocationManager::instance().currentLocation().regions) {
        // No list lets every region through, while an empty list lets none through. A tile covered
        // by two regions is listed twice.
        if (regions && std::ranges::count(*regions, region.name) == 0) continue;
        map.withTiles(region.rect, [&](const WorldMapTile& tile) {
            if (map.canPlaceObject(object, tile.x, tile.y)) places.push_back(tile.position());
        });
    }
    return places;
}

}  // namespace wrenholt
