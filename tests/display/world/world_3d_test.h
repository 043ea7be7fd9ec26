// The home estate as the player sees it, without its scenery. The hen's model can be loaded.
#pragma once

#include "core/startup/game_event_manager.h"
#include "core/startup/resolution_provider.h"
#include "display/models/model_test.h"
#include "display/world/world_3d.h"
#include "platform/login/api_manager.h"
#include "platform/wrappers/tessel_local_platform_wrapper.h"
#include "quests/locations/location_manager.h"
#include "tessel/platform/input.h"
#include "tessel/scene/camera.h"
#include "tessel/ui/canvas.h"
#include "tessel/ui/pointer.h"

namespace wrenholt {

// The order in the constructor matters: the platform, the context, the canvas and the camera are
// there before the world is made, and the world goes first at the end.
struct World3DTest : ModelTest {
    World3DTest() {
        api.platform = &platform;
        GameContext::apiManager = &api;
        GameContext::eventManager = &GameEventManager::instance();
        GameContext::gameObjectProvider = &provider;
        tessel::Object::make("canvas").add<tessel::Canvas>(screen.size(), screen.size());
        GameContext::resolutionProvider = &resolution.emplace();
        tessel::Object::make("eye").add<tessel::Camera>();
        estate3D.emplace();
        estate3D->map.init(GameLocations::instance().HOME);
        estate3D->camera.updateCameraZooms({}, 3, {320, 0, 290});
    }
    ~World3DTest() override {
        // Done by hand, because members are destroyed only after this body, when the context is
        // already empty.
        estate3D.reset();
        GameContext::resolutionProvider = nullptr;
        GameContext::gameObjectProvider = nullptr;
        GameContext::eventManager = nullptr;
        GameContext::apiManager = nullptr;
    }

    // Ids count up from 1. The place is set before the object is registered, and the reference
    // stays good as long as the world keeps the object, since the pointer here ends with the call.
    ObjectBase& put(const ItemMeta& meta, int x, int y) {
        const auto object = std::make_shared<ObjectBase>(meta);
        object->init(++lastId);
        object->setPosition(x, y);
        estate3D->registerObject(object);
        return *object;
    }

    tessel::Input input;
    tessel::Pointer pointer;
    TesselLocalPlatformWrapper platform;
    ApiManager api;
    // Optional, so that these two are made in the middle of the constructor and not before it.
    std::optional<ResolutionProvider> resolution;
    std::optional<World3D> estate3D;
    int lastId = 0;
};

}  // namespace wrenholt
