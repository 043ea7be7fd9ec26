// The estate, or whatever location is on the screen: what stands there, and on which tiles. The game's server
// has one too, which nobody sees; World3D shows it.
//
// Objects come and go by registerObject() and removeObject(), and know for themselves when they move:
//
//     auto house = ObjectManager::createNewObjectBase(meta);
//     house->init(WorldObjectsManager::instance().getNextItemId());
//     house->setPosition(300, 270);
//     GameContext::world->registerObject(house);
#pragma once

#include <set>

#include "display/world/world_map.h"
#include "display/world/world_objects.h"
#include "tessel/base/handle.h"

namespace wrenholt {

class GameAction;
class XmlElement;

class World : public tessel::Trackable {
public:
    World();
    ~World() override;

    WorldMap map;
    WorldObjects objects;
    // The next answer with a field replaces everything. Otherwise it only adds to what is there.
    bool forceFieldUpdate = true;

    // Reads the "field" of an answer: an element for each object, with the name of its item. What makes
    // no sense is left out, with a line in the log.
    void loadState(const GameAction& action);
    virtual void destroyObjects();

    // False if it is there already.
    bool registerObject(const std::shared_ptr<ObjectBase>& obj);
    enum class Farewell { none, fadeOut };
    virtual void removeObject(ObjectBase& obj, Farewell farewell = Farewell::none);

    // For developers: a farmer of whom the server never hears.
    void createTestObject();

    // Opens the land as far as possible, and covers the rest.
    void updateFog();
    void updateRegionsPassability();

    ObjectBase* getObjectMainAtPosition(int x, int y) const;
    ObjectBase* getFirstObjectAtPosition(int x, int y) const;

    // What is shown before it exists, as a house that the player still looks for a place for. It stays until
    // it is taken off, or the player's commands are stopped.
    void addGhostObject(const std::shared_ptr<ObjectBase>& ghost);
    // To whoever holds it, to make it real.
    void removeGhostObject(ObjectBase& ghost);
    // Destroys it, unless it has become real.
    void discardGhostObject(ObjectBase& ghost);
    // When the player's commands were stopped.
    void restoreUnfinishedMovedObjects();

    // Where in the scene a place of the map is.
    virtual Vec3 getCorrectCoordinates(const Vec2& onMap, float height) const {
        return {onMap.x, height, onMap.y};
    }
    // Shows what has changed of the object. Whoever moves it, drags it or changes its model says so.
    virtual void updateLayers(ObjectBase& forObject) {}
    // By itself this only shows an object, as a boat that sails away: it takes no tiles, has no shadow and is
    // never found. Whoever shows it keeps it.
    virtual void addObjectViewToField(ObjectBase& obj) { map.placeObject(obj); }
    virtual void removeObjectViewFromField(ObjectBase& obj) { map.removeObject(obj); }

protected:
    // Another location or another player's estate is there.
    virtual void onNewField() {}

private:
    bool loadObject(const XmlElement& element, std::set<int>& takenIds);
    void forgetFogItem(int id);
    void loadBuildingPlaces();
    void loadBuildingPlace(const ItemMeta& meta);
    void makeWorldFogObjects();
    ObjectBase* registerNewObject(const ItemMeta& meta, const Point& place, float z, int rotation = 0);
    void discardGhostObjects();

    std::vector<std::shared_ptr<ObjectBase>> ghostObjects_;
};

}  // namespace wrenholt
