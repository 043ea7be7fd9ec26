// A flat world, in which the columns of the map go along x and its rows along y. Every object is drawn by
// itself. No location of this game is flat.
#pragma once

#include "display/camera/tessel_2d_camera_manager.h"
#include "display/input/world_2d_controller.h"
#include "display/world/world.h"
#include "display/world/world_3d_layers.h"

namespace wrenholt {

struct World2DLayers : World3DLayers {
    static constexpr int VISUAL_EFFECT = 1050;

    World2DLayers();
};

class World2D final : public World {
public:
    ~World2D() override { layers.destroy(); }

    World2DLayers layers;
    Tessel2DCameraManager camera;
    World2DController controller{*this};

    Vec3 getCorrectCoordinates(const Vec2& onMap, float height) const override { return Vec3(onMap, height); }

private:
    void addObjectViewToField(ObjectBase& obj) override;
    void removeObjectViewFromField(ObjectBase& obj) override;
    void onNewField() override;
};

}  // namespace wrenholt
