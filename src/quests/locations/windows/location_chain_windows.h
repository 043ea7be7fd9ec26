// Locations follow one another. One window tells the player that he is done with a location and shows him the
// next; the other asks whether he will leave it for good, as the trip to the next one closes it.
#pragma once

#include "ui/windows/ui_window.h"

namespace wrenholt {

class Location;

class LocationChainWindow : public UIWindow {
protected:
    explicit LocationChainWindow(std::string resourcePath)
        : UIWindow({.resourcePath = std::move(resourcePath), .needPlaySoundClose = false}) {}

    // None without a location.
    void showIcon(const Location* location);

private:
    static constexpr float IMAGE_WIDTH = 155, IMAGE_HEIGHT = 155;

    ImageItem locationIcon_;
};

// Opened with the "location" that comes next.
class LocationCompleteWindow : public LocationChainWindow {
public:
    LocationCompleteWindow() : LocationChainWindow("windows/LocationCompleteWindow.json") {}

private:
    void initWindowResources() override;
    void initBeforeShow() override;
    void showOnMap();

    Location* showLocation_ = nullptr;
};

// Opened with the "nextLocation". What it closes is the one that this requires.
class LocationCloseWindow : public LocationChainWindow {
public:
    LocationCloseWindow() : LocationChainWindow("windows/LocationCloseWindow.json") {}

private:
    void initWindowResources() override;
    void initBeforeShow() override;
    void goOn(IJXObject& button);

    Location* location_ = nullptr;
    Location* oldLocation_ = nullptr;
};

}  // namespace wrenholt
