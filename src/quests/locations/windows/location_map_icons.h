// The tiles of the map of locations: large ones for those that stay, joined by routes, and small ones for
// those of events. A tap leads to the trip, or tells why there is none.
#pragma once

#include "ui/controls/countdown_text.h"
#include "ui/icons/game_item_icon_base.h"

namespace wrenholt {

class Location;

struct LocationIconData {
    Location* location;
    bool isTop = false;  // in the upper row
};

class LocationTile : public GameItemIcon<LocationIconData> {
public:
    using GameItemIcon::GameItemIcon;

protected:
    static constexpr int IMAGE_WIDTH = 400, IMAGE_HEIGHT = 400;

    Location& location() const { return *data().location; }
    void initTile(std::string_view imageAnchor);
    void showState(float hintDelay);

private:
    void startCountdown();
    void onMouseClick() override;
    void onRemoveFromScene() override { countdown_.stop(); }

    // A layout may do without these three.
    Ref<TesselTextFieldJXObject> name_;
    Ref<IJXObject> timer_, completeIcon_;
    CountdownText countdown_;
};

class LocationMapBigIcon : public LocationTile {
public:
    LocationMapBigIcon() : LocationTile("windows/QZLocationMapBigIcon.json", "LocationMapBigIcon") {}

private:
    static constexpr float TOP_ICON_ANCHOR_Y = 77, BOTTOM_ICON_ANCHOR_Y = -185;
    static constexpr float NAME_TEXT_DEFAULT_X = 0, NAME_TEXT_DEFAULT_Y = 172;
    static constexpr Size NAME_BG_IMAGE_SIZE{297, 187};

    void initResourcesIcon() override;
    void onRefresh() override;
    void showRoute();

    ImageItem nameBackground_, route_;
};

class LocationMapIcon : public LocationTile {
public:
    LocationMapIcon() : LocationTile("windows/LocationMapIcon.json", "LocationMapIcon") {}

private:
    void initResourcesIcon() override { initTile("ImageAnchorView"); }
    void onRefresh() override { showState(0); }
};

}  // namespace wrenholt
