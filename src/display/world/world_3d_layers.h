// The display objects that the estate hangs on, and the order in which everything there is drawn: the greater
// number covers the smaller one.
#pragma once

#include "display/objects/ijx_object.h"

namespace wrenholt {

struct World3DLayers {
    static constexpr int SCENE = 0;
    static constexpr int DIRT = 20;
    static constexpr int BED = 30;
    static constexpr int SHADOW = 40;
    static constexpr int FOGS = 60;
    static constexpr int GAME_OBJECT = 100;
    static constexpr int GAME_OBJECT_GRASS = 101;
    static constexpr int AVATAR = 500;
    static constexpr int WATER = 700;
    static constexpr int WATER_WAVES = 770;
    static constexpr int SELECTION = 1100;
    static constexpr int VISUAL_EFFECT = 1120;
    static constexpr int DROP = 1200;
    // Comes on top while an object is transparent.
    static constexpr int ALPHA = 1000;

    Ref<IJXObject> world;          // holds all the others
    Ref<IJXObject> field;          // what stands on the estate
    Ref<IJXObject> drop;           // what flies out of it
    Ref<IJXObject> visualEffects;  // particles

    // On the field, what is drawn for many objects at once
    Ref<IJXObject> terrainLayer;
    Ref<IJXObject> shadowsLayer;
    Ref<IJXObject> bedLayer;
    Ref<IJXObject> fogLayer;
    Ref<IJXObject> staticDecorLayer;

    void initLayers();
    void initLayers(Ref<IJXObject> (*makeNode)(const char* name));
    void destroy() { world->destroy(); }
};

}  // namespace wrenholt
