// An object that is about to spread: what, where and how turned. Only the client draws that, by luck of its
// own. It writes the outcome into its command, and both sides make the objects out of what stands there:
//
//     Sprout::of(thistle, tile).write(action.urlVars, 1);            // the client
//     Sprout::read(action.urlVars, 1)->create(action, state);        // client and server
#pragma once

#include <optional>
#include <string>
#include <vector>

#include "core/data/geometry.h"
#include "tessel/data/random.h"

namespace wrenholt {

class GameAction;
class ObjectBase;
class URLVariables;
struct ItemMeta;

struct Sprout {
    const ItemMeta* item;
    Point tile;
    std::optional<float> z = {};  // else on the ground
    std::optional<int> rotation = {};

    // Turned as one of the item's "spreadRotations" says.
    static Sprout of(const ItemMeta& item, const Point& tile, std::optional<float> z = {});
    // Nothing for an unknown item, or a place outside the map.
    static std::optional<Sprout> read(const URLVariables& variables, int number);
    // Its number becomes the command's "spreadCount".
    void write(URLVariables& variables, int number) const;
    void create(GameAction& action, std::optional<int> state = {}) const;

    // The tiles of the location's regions on which the object could stand: of all, or of those named.
    static std::vector<Point> placesFor(const ObjectBase& object,
                                        const std::optional<std::vector<std::string>>& regions = {});
};

// Of a list that isn't empty.
inline size_t drawIndexOf(const auto& list) {
    return static_cast<size_t>(tessel::randomInt(0, static_cast<int>(list.size())));
}

}  // namespace wrenholt
