// The game's program: the engine drives it, and it drives everything else. It makes the services that the
// game needs before anything else, puts them into the GameContext, chooses what is right for this platform
// and starts the game. When it is destroyed, nothing of the game is left, so another one can begin.
#pragma once

#include <memory>
#include <optional>

#include "core/data/log_keeper.h"
#include "core/resources/resource_manager.h"
#include "core/startup/resolution_provider.h"
#include "core/startup/tessel_url_transport_provider.h"
#include "core/storage/local_storage_provider.h"
#include "display/objects/tessel_game_object_provider.h"
#include "platform/login/api_manager.h"
#include "tessel/engine.h"

namespace wrenholt {

class WrenholtLoader : public tessel::Program {
public:
    WrenholtLoader();
    ~WrenholtLoader() override;

    void start() override;
    void frame(float frameTime) override { onUpdate_.tell("A step of the frame failed", frameTime); }
    void drawLines() override { onRender_.tell("Drawing lines failed"); }
    void pause(bool paused) override;
    void focus(bool focused) override;
    bool mayQuit() override;
    void quit() override;

protected:
    // Everything is there now.
    virtual void startGame();

private:
    void startAnalytics();
    void handleCloseGame();

    // Leaves the place empty again in the end.
    template <class Service>
    void provide(Service*& place, std::type_identity_t<Service>& service) {
        place = &service;
        places_.push_back([&place] { place = nullptr; });
    }

    std::vector<std::function<void()>> places_;
    LogKeeper logKeeper_;
    tessel::Event<float> onUpdate_;
    tessel::Event<> onRender_;
    LocalStorageProvider localStorage_;
    TesselUrlTransportProvider transport_;
    std::unique_ptr<PlatformApiWrapper> platform_;
    ApiManager apiManager_;
    std::optional<ResolutionProvider> resolution_;
    std::optional<ResourceManager> resources_;
    TesselGameObjectProvider gameObjects_;
};

}  // namespace wrenholt
