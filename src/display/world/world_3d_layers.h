// The drawing order of the estate: the greater number covers the smaller one.
// TODO(display/world): the tree of the world's nodes
#pragma once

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
};

}  // namespace wrenholt
