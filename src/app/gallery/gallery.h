// Pages that show what the game is made of in all its states, for the eyes of whoever builds it:
//
//     build/default/wrenholt-client --gallery eases --offscreen --data DIR --steps FILE
//
// A new page is a function in a file of its own here, and a line in gallery.cpp. It finds the GameContext
// that display objects need.
#pragma once

#include "core/resources/resource_manager.h"
#include "core/startup/resolution_provider.h"
#include "display/objects/tessel_game_object_provider.h"
#include "platform/login/api_manager.h"
#include "tessel/engine.h"

namespace wrenholt {

class Gallery : public tessel::Program {
public:
    // Throws ArgumentError, with the names of all pages, if there is no such page.
    explicit Gallery(std::string_view page);
    ~Gallery() override;

    void start() override { show_(); }
    void frame(float frameTime) override { onUpdate_.raise(frameTime); }

private:
    void (*show_)();
    tessel::Event<float> onUpdate_;
    PlatformApiWrapper platform_;
    ApiManager api_{&platform_};
    std::optional<ResolutionProvider> resolution_;
    std::optional<ResourceManager> resources_;
    TesselGameObjectProvider objects_;
};

// The pages.
void showShaders();
void showEases();
void showAnimations();
void showTexts();
void showLists();
void showPopUps();
void showModels();
void showEstate();

}  // namespace wrenholt
