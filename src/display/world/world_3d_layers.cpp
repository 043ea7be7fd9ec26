/*
 * Builds the tree of nodes on which the scene hangs: world at the top, then field, drop and
 * visualEffects below it, and five more layers below field.
 */
#include "display/world/world_3d_layers.h"

#include "display/objects/tessel_3d_jx_object.h"

namespace wrenholt {

void World3DLayers::initLayers() {
    initLayers([](const char* name) -> Ref<IJXObject> { return IJXObject::make<Tessel3DJXObject>(name); });
}

// The tree is the same whatever makeNode makes, so a flat world can pass its own kind of node. A
// parent must be made before its children.
void World3DLayers::initLayers(Ref<IJXObject> (*makeNode)(const char* name)) {
    world = makeNode("world");
    world->object().detach();  // nothing is above it
    const auto makeBelow = [&](const Ref<IJXObject>& parent, const char* name) {
        const Ref<IJXObject> node = makeNode(name);
        parent->addChild(node);
        return node;
    };
    field = makeBelow(world, "field");
    drop = makeBelow(world, "drop");
    visualEffects = makeBelow(world, "visualEffect");
    terrainLayer = makeBelow(field, "terrainLayer");
    shadowsLayer = makeBelow(field, "shadowsLayer");
    bedLayer = makeBelow(field, "bedLayer");
    fogLayer = makeBelow(field, "fogLayer");
    staticDecorLayer = makeBelow(field, "staticDecorLayer");
}

}  // namespace wrenholt
