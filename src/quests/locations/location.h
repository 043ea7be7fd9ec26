// One map on which the player can stand: the home estate or an island that is reached by travel. One tile is
// one unit of the world's ground.
//
// GameLocations has them all. What the configuration says of a location is read anew each time that somebody
// asks, so it always is what the servers said last; the land itself stays as it was made.
#pragma once

#include <optional>
#include <string>
#include <vector>

#include "display/camera/zoom_info.h"
#include "display/world/world_map_region.h"
#include "tessel/data/json.h"
#include "tessel/math/box.h"

namespace wrenholt {

class SpeedrunTask;
class ObjectBase;

class Location {
public:
    // Fog spreads over the regions in which the game is played, up to the walls.
    Location(int id, std::string name, int worldSizeX, int worldSizeY, std::vector<WorldMapRegion> regions,
             std::vector<WorldMapRegion> fogWalls, Point spawnFogPoint);
    // As the configuration describes it.
    explicit Location(int id);

    int id;
    std::string name;
    int worldSizeX, worldSizeY;           // in tiles
    std::vector<WorldMapRegion> regions;  // a later one covers those before it
    std::vector<WorldMapRegion> fogPathRegions;
    std::vector<WorldMapRegion> fogTileRegions;  // where fog is seen
    Point spawnFogPoint;                         // the opened land starts here

    // The camera's, in tiles. Without steps of its own it has the usual ones.
    std::vector<Vec2> locationBounds;
    std::vector<ZoomInfo> initialCameraZooms;
    Vec3 defaultPosition = Vec3(0);  // of the player's avatar; z is its height
    Vec3 backModelShift = Vec3(0);   // where its scenery stands in the world

    // The tolerance widens the regions to the left and the top.
    bool isInGameRegion(int x, int y, int tolerance = 0) const;
    // Objects with the same number stand close together, and can be drawn as one.
    int getMergeGroup(const ObjectBase& obj) const;
    std::string locationModel() const;  // the address of its scenery
    // What is said of the part of the scenery that the player looks at. Empty for most of it.
    std::string landmarkText(const tessel::Ray& sight) const;

    // ---- What the configuration says ----
    tessel::Json config() const;
    // Null counts as missing.
    tessel::Json setting(std::string_view key) const;
    // The same for keys that may differ from platform to platform: "next_location_AN_".
    tessel::Json platformSetting(std::string_view key) const;

    std::string description() const;
    std::string descriptionText() const;
    std::string iconName() const { return "locations/" + name + ".png"; }
    std::string iconBigName() const { return "locations/" + name + "_big.png"; }
    int iconSizeX() const { return setting("icon_size_x").orElse(-1).asInt(); }  // -1: as usual
    int iconSizeY() const { return setting("icon_size_y").orElse(-1).asInt(); }
    std::string nameBgName() const { return setting("name_bg_image_title").asText(); }
    int nameTextOffsetX() const { return setting("name_text_offset")[0].asInt(); }
    int nameTextOffsetY() const { return setting("name_text_offset")[1].asInt(); }
    bool dontShowOnMapWindow() const { return setting("dont_show_on_map_window").asBool(); }

    std::vector<std::string> playList() const;
    bool animated() const { return setting("animated").asBool(); }
    bool isClusterEnabled() const { return setting("cluster_enabled").asBool(); }
    bool needWarmClothes() const { return setting("need_warm_clothes") == tessel::Json(true); }
    std::vector<int> getAvailableFactoryHelpers() const;

    // ---- Who may travel there ----
    int requiredLevel() const;
    int requiredTask() const;  // -1 if none is, as of the next one
    int requiredLocation() const;
    std::vector<int> requiredTasks() const;  // in ascending order
    int getFirstUncompletedTask() const;     // -1 if none is left
    bool isTaskReady() const { return getFirstUncompletedTask() < 1; }
    // It is there only while this event lasts.
    std::string requiredEvent() const { return setting("required_event").asText(); }
    bool isEventlocation() const { return !requiredEvent().empty(); }
    bool isRequiredEventEmptyOrInTime() const;
    int64_t secondsToEndOfEvent() const;  // 0 without one that runs
    bool isAvailableOnNetworks() const;
    bool canViewLocation() const { return isAvailableOnNetworks() && isRequiredEventEmptyOrInTime(); }
    int needCalories() const { return setting("need_calories").asInt(); }
    bool isNewLocation() const;  // the player has never been there

    // ---- How it closes again ----
    int lastTask() const { return setting("last_task").orElse(-1).asInt(); }
    bool dontCloseThisLocation() const { return setting("dont_close_this_location").asBool(); }
    bool dontCloseLocationForUserId() const;  // for this player
    int closeLocationId() const { return platformSetting("close_location").orElse(-1).asInt(); }
    int nextLocationId() const { return platformSetting("next_location").orElse(-1).asInt(); }
    bool needShowCompleteWindow() const { return platformSetting("need_show_complete_window").asBool(); }
    std::string timeForClose() const { return setting("time_for_close").orElse("-1").asText(); }
    int64_t timeForCloseLocation() const;  // in the client's time; -1 if it stays open
    bool isLocationClosed() const;
    bool isLocationComplete() const;

    // ---- Its race ----
    SpeedrunTask* linkedSpeedrun() const;  // null if it has none
    std::string startSpeedrunName() const { return setting("speedrun_name").asText(); }
    bool hasSpeedrun() const { return !startSpeedrunName().empty(); }
    bool shouldStartSpeedrunOnFirstVisit() const { return setting("start_speedrun").asBool(); }

private:
    void addFogPassableZone();
};

}  // namespace wrenholt
