// The estate as the player sees it.
#pragma once

#include "display/camera/tessel_3d_camera_manager.h"
#include "display/input/world_3d_controller.h"
#include "display/tools/world_user_action_manager.h"
#include "display/world/merge_layers.h"
#include "display/world/world.h"
#include "display/world/world_3d_layers.h"

namespace wrenholt {

class World3D final : public World {
public:
    World3D();
    ~World3D() override;

    World3DLayers layers;
    Tessel3DCameraManager camera;
    World3DController controller{*this};
    WorldUserActionManager actionManager;

    void destroyObjects() override;
    // Objects fade away first, if they are told to.
    void removeObject(ObjectBase& obj, Farewell farewell = Farewell::none) override;
    void addObjectViewToField(ObjectBase& obj) override;
    void removeObjectViewFromField(ObjectBase& obj) override;
    void updateLayers(ObjectBase& forObject) override { merged_.updateObject(forObject); }

    // Avatars live there without being objects of the estate.
    void addAvatar(ObjectBase& avatar);
    void removeAvatar(ObjectBase& avatar);

    // In the middle of the screen, if it fits there, or else as near to it as possible.
    std::optional<Point> getNearestFreePlaceForScreenCenter(const ObjectBase& obj, int minRadius,
                                                            int maxRadius) const;
    // So that nothing is hidden behind them
    void hideAllHighObjects() { setAlphaOfHighObjects(0.22f); }
    void showAllHighObjects() { setAlphaOfHighObjects(1); }

protected:
    void onNewField() override;

private:
    static World3DLayers makeLayers();
    void setAlphaOfHighObjects(float alpha);

    MergeLayers merged_{layers};
};

}  // namespace wrenholt
