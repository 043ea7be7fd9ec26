// One tile of the estate: its ground, its fog and what stands on it.
#pragma once

#include <memory>
#include <vector>

#include "core/data/geometry.h"

namespace wrenholt {

class ObjectBase;
class PseudoFogItem;

// What is on one tile, in the order in which it came. Most tiles of a map are bare, and fresh memory is most
// of what a map costs, so an empty list takes no more room than a pointer.
template <class Thing>
class TileList {
public:
    auto begin() const { return all().begin(); }
    auto end() const { return all().end(); }
    size_t size() const { return all().size(); }
    bool empty() const { return all().empty(); }
    Thing* front() const { return all().front(); }

    void push_back(Thing* thing) {
        if (!things_) things_ = std::make_unique<Things>();
        things_->push_back(thing);
    }
    // False if it wasn't there.
    bool erase(const Thing* thing) { return things_ && std::erase(*things_, thing) > 0; }

private:
    using Things = std::vector<Thing*>;

    const Things& all() const {
        static const Things none;
        return things_ ? *things_ : none;
    }

    std::unique_ptr<Things> things_;
};

struct WorldMapTile {
    // Values of fogLayer. All but NO_FOG and ACTIVE_FOG are closed.
    static constexpr int FOG = -1;
    static constexpr int NO_FOG = 0;      // the opened land
    static constexpr int ACTIVE_FOG = 1;  // its edge: what the fog covered here is seen and can be removed
    static constexpr int WAIT_ACTIVE_FOG = 2;  // the next one after the edge
    static constexpr int WALL = 2147483647;    // the opened land ends here

    int x = 0, y = 0;
    float mapElevation = 0;
    float objectElevation = 0;  // of the highest object
    int fogLayer = ACTIVE_FOG;
    bool passable = false;       // the ground can be walked and built on
    bool waterPassable = false;  // it is water, for what belongs on water
    bool visited = false;        // the opened land has been spread here

    TileList<ObjectBase> objects;
    ObjectBase* lastNonPassable = nullptr;
    TileList<PseudoFogItem> fogItems;

    Point position() const { return {x, y}; }
    bool isActiveTileFog() const { return fogLayer == NO_FOG || fogLayer == ACTIVE_FOG; }
    bool isFreeForWalk() const {
        return (passable || waterPassable) && !lastNonPassable && isActiveTileFog();
    }
    // Whether this one could stand here, whatever else it would cover.
    bool canObjectWalk(const ObjectBase* obj) const {
        return passable && isActiveTileFog() && (!lastNonPassable || lastNonPassable == obj);
    }
    // Animals step on grass and nothing else.
    bool isFreeForAnimalsWalk() const;

    bool hasFogObject() const;
    bool hasActiveObject(const ObjectBase& obj) const;
    // The one that blocks it, or else any.
    ObjectBase* firstObject() const;

    void addObject(ObjectBase& obj);
    void removeObject(const ObjectBase& obj);
};

}  // namespace wrenholt
