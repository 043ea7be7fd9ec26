// Pages that show what the game is made of in all its states, for the eyes of whoever builds it:
//
//     build/default/wrenholt-client --gallery eases --offscreen --data DIR --steps FILE
//
// A new page is a function in a file of its own here, and a line in gallery.cpp. It finds everything that the
// game has before it begins to load; or, if its line says so, the player's estate.
#pragma once

#include "core/startup/wrenholt_loader.h"

namespace wrenholt {

class Gallery : public WrenholtLoader {
public:
    // Throws ArgumentError, with the names of all pages, if there is no such page.
    explicit Gallery(std::string_view page);

    static bool needsServer(std::string_view page);

private:
    void startGame() override;

    std::string page_;
};

// The pages.
void showShowcase();
void showShaders();
void showEffects();
void showEases();
void showAnimations();
void showAnimatedPictures();
void showTexts();
void showLists();
void showPopUps();
void showModels();
void showControls();
void showTooltips();
void showDialogs();
void showAdverts();
void showHomeBar();
void showFriendBar();
void showLocationBar();
void showPanels();

}  // namespace wrenholt
