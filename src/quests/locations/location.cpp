/*
 * Turns a location's configuration into its land, and answers questions about who may go there and
 * when it closes. The constructors fix the regions, the fog zones and the camera once, whereas the
 * later questions go through setting(), which looks the entry up by id at each call. Answers that
 * depend on the player's progress come from the managers of tasks, events, speedruns and
 * locations, so those must have their state before the answers mean anything. Text that can't be
 * read as a region, a landmark or a helper's number is left out, and the rest of its list still
 * counts.
 */
#include "quests/locations/location.h"

#include "core/config/dynamic_config.h"
#include "core/data/array_helper.h"
#include "core/data/log.h"
#include "core/data/string_helper.h"
#include "core/localization/localization_manager.h"
#include "core/resources/resource_paths.h"
#include "core/startup/game_context.h"
#include "minigames/speedrun/speedrun_manager.h"
#include "objects/model/object_base.h"
#include "platform/analytics/ab_test_manager.h"
#include "platform/login/api_manager.h"
#include "platform/users/social_profile.h"
#include "platform/users/user_manager.h"
#include "quests/campaigns/task_event_manager.h"
#include "quests/locations/location_manager.h"
#include "quests/tasks/task_manager.h"
#include "tessel/base/clock.h"
#include "tessel/data/numbers.h"

namespace wrenholt {

using tessel::Json;

namespace {

// "meadow,280,263,350,315,true,0.5" for the ground that is played on. Walls of fog have a colour before the
// height, which nobody sees.
enum class RegionKind { ground, fogWall };

// The fields are a name, four edges, the passable flag and then, for a wall, a colour. The height
// comes last and may be missing: "meadow,280,263,350,315,true" has six fields, enough for ground,
// while a wall needs at least seven.
std::optional<WorldMapRegion> regionFromText(const std::string& text, RegionKind kind) {
    const std::vector<std::string> fields = StringHelper::splitList(text);
    const size_t heightPlace = kind == RegionKind::ground ? 6 : 7;
    int edges[4];
    for (size_t i = 0; i < 4; i++) {
        const auto edge = i + 1 < fields.size() ? tessel::readNumber<int>(fields[i + 1]) : std::nullopt;
        // The count is tested along with the edges, so a short text is refused in the first round
        // and fields[5] exists further down.
        if (!edge || fields.size() < heightPlace) {
            Log::w("Skipping a region of a location: " + text);
            return {};
        }
        edges[i] = *edge;
    }
    WorldMapRegion region{.name = fields[0],
                          .rect = Rectangle::fromLTRB(edges[0], edges[1], edges[2], edges[3]),
                          .passable = tessel::equalIgnoringCase(fields[5], "true")};
    // Without this field the region keeps its default height; a field that is no number gives 0.
    if (fields.size() > heightPlace)
        region.mapElevation = tessel::readNumber<float>(fields[heightPlace]).value_or(0);
    return region;
}

// Keeps the order of the configuration, which matters because a later region covers those before
// it.
std::vector<WorldMapRegion> regionsFrom(const Json& texts, RegionKind kind) {
    std::vector<WorldMapRegion> regions;
    for (const Json& text : texts)
        if (auto region = regionFromText(text.asText(), kind)) regions.push_back(std::move(*region));
    return regions;
}

}  // namespace

Location::Location(int id, std::string name, int worldSizeX, int worldSizeY,
                   std::vector<WorldMapRegion> regions, std::vector<WorldMapRegion> fogWalls,
                   Point spawnFogPoint)
    : id(id),
      name(std::move(name)),
      worldSizeX(worldSizeX),
      worldSizeY(worldSizeY),
      regions(std::move(regions)),
      fogPathRegions(std::move(fogWalls)),
      spawnFogPoint(spawnFogPoint) {
    // The parameters of the same names have been moved from by now. The zone is built from the
    // members, which a method sees and this body would not.
    addFogPassableZone();
}

// The id must be set before anything else, since setting() finds the entry by it. The fog zone in
// turn needs the map's size, the regions and the walls, so it is added after them.
Location::Location(int id) : id(id) {
    name = setting("name").asText();
    worldSizeX = setting("size_x").asInt();
    worldSizeY = setting("size_y").asInt();
    regions = regionsFrom(setting("regions"), RegionKind::ground);
    fogPathRegions = regionsFrom(setting("fog_wall_regions"), RegionKind::fogWall);
    const Vec2 spawn = ArrayHelper::vec2FromString(setting("spawn_fog_point").asText());
    // The cast cuts off fractions: 44.7 becomes tile 44.
    spawnFogPoint = {static_cast<int>(spawn.x), static_cast<int>(spawn.y)};
    addFogPassableZone();

    const auto place = [&](const char* key, const char* what) {
        const std::string text = setting(key).asText();
        // A missing place is only logged. The location is still made, with whatever the empty text
        // converts to.
        if (text.empty()) Log::e(fmt::format("Location {} with id {} don't have {}", this->name, id, what));
        return ArrayHelper::vec3FromString(text);
    };
    defaultPosition = place("default_avatar_position", "default avatar position");
    backModelShift = place("back_model_shift", "back model shift");
    for (const Json& corner : setting("camera_bounds"))
        locationBounds.push_back(ArrayHelper::vec2FromString(corner.asText()));
    for (const Json& step : setting("camera_zooms")) {
        const Vec2 zoom = ArrayHelper::vec2FromString(step.asText());
        initialCameraZooms.push_back({.angleX = zoom.x, .y = zoom.y});
    }
}

// The least rectangle around all regions, as far as they lie on the map.
void Location::addFogPassableZone() {
    // The zone is appended even if no region lies on the map; its rectangle then stays as it
    // began.
    WorldMapRegion zone{.name = "fog_passable_zone", .passable = true, .color = 0x00FF00};
    const Rectangle map{0, 0, worldSizeX, worldSizeY};
    for (const WorldMapRegion& region : regions) {
        // Clipping comes first, so a region that sticks out can't carry the zone over the map's
        // edge. On a map 390 wide, a region from 380 to 400 counts as 380 to 390.
        const Rectangle part = region.rect.intersect(map);
        // The first part is taken as it is, so the result doesn't depend on what uniting with an
        // empty rectangle would give.
        if (!part.isEmpty()) zone.rect = zone.rect.isEmpty() ? part : zone.rect.unite(part);
    }
    fogPathRegions.push_back(zone);
    // Copied only after the zone has been added, so that fog is seen over the walls and the zone
    // alike.
    fogTileRegions = fogPathRegions;
}

// Asks every region, whether it is passable or not, so water and beach count as well.
bool Location::isInGameRegion(int x, int y, int tolerance) const {
    return std::ranges::any_of(regions, [&](const WorldMapRegion& region) {
        return region.rect.containsWithTolerance(x, y, tolerance);
    });
}

int Location::getMergeGroup(const ObjectBase& obj) const {
    constexpr int size = 20;
    // The map is cut into squares of 20 by 20 tiles. An object at 305, 291 is in column 15 and row
    // 14, which gives 150014. Numbers of different columns stay apart as long as the row is below
    // 10000.
    return obj.x() / size * 10000 + obj.y() / size;
}

std::string Location::locationModel() const {
    return ResourcePaths::get2dModelUrl("world/" + name + "_location.fbx");
}

// "landmarks" has a box for the key of each text: "left,bottom,near,right,top,far", in the world's units.
std::string Location::landmarkText(const tessel::Ray& sight) const {
    std::string nearest;
    float nearestWay = std::numeric_limits<float>::infinity();
    for (const auto& [textKey, text] : setting("landmarks").members()) {
        const std::vector<float> edges = ArrayHelper::numberArrayFromString(text.asText());
        if (edges.size() != 6) {
            Log::w("Skipping a landmark: " + text.asText(), LogTag::WORLD);
            continue;
        }
        // The first three numbers are one corner of the box and the last three the opposite one.
        const tessel::Box box{{edges[0], edges[1], edges[2]}, {edges[3], edges[4], edges[5]}};
        const std::optional<float> way = hit(sight, box);
        // Only a strictly nearer box replaces the one found so far, so of two at the same distance
        // the first in the configuration wins.
        if (!way || *way >= nearestWay) continue;
        nearestWay = *way;
        nearest = textKey;
    }
    return nearest.empty() ? "" : GameContext::text->get(nearest);
}

// ---- What the configuration says ----

Json Location::config() const {
    return GameContext::dynamicConfig->LocationConfig()["location"][std::to_string(id)];
}

Json Location::setting(std::string_view key) const {
    const Json value = config()[key];
    // With null turned into a missing value, the defaults that callers give to orElse() apply to
    // both.
    return value.isNull() ? Json() : value;
}

Json Location::platformSetting(std::string_view key) const {
    const std::string_view platform = tessel::enumText(GameContext::apiManager->gamePlatform());
    // The platform's text is appended without a separator, so it has to bring its own underscores.
    // A null under the platform's key falls back to the plain key as well.
    return setting(fmt::format("{}{}", key, platform)).orElse(setting(key));
}

std::string Location::description() const {
    return GameContext::text->get("Location_" + name + "_Description");
}
std::string Location::descriptionText() const {
    return GameContext::text->get("Location_" + name + "_DescriptionText");
}

std::vector<std::string> Location::playList() const {
    std::vector<std::string> sounds;
    for (const Json& sound : setting("play_list"))
        sounds.push_back(sound.asText());
    return sounds;
}

std::vector<int> Location::getAvailableFactoryHelpers() const {
    std::vector<int> items;
    // A list in one text: "12,x,15" gives 12 and 15.
    for (const std::string& item : StringHelper::splitList(setting("available_factory_helpers").asText()))
        if (const auto itemId = tessel::readNumber<int>(item)) items.push_back(*itemId);
    return items;
}

// ---- Who may travel there ----

int Location::requiredLevel() const {
    // This and the next two hand over the whole entry rather than one value, so that the test
    // manager decides which requirement holds for the player.
    return ABTestManager::instance().requiredLevel(config());
}

int Location::requiredTask() const {
    return ABTestManager::instance().requiredTask(config());
}

int Location::requiredLocation() const {
    return ABTestManager::instance().requiredLocation(config());
}

// Joins the configured list with the single required task, which counts only above 0. The list 40,
// 12 with the task 25 gives 12, 25, 40. A task named in both places appears twice, which does no
// more than ask about it again.
std::vector<int> Location::requiredTasks() const {
    std::vector<int> tasks;
    for (const Json& task : setting("required_tasks"))
        tasks.push_back(task.asInt());
    if (const int task = requiredTask(); task > 0) tasks.push_back(task);
    std::ranges::sort(tasks);
    return tasks;
}

// As the tasks are sorted, this is the unfinished one with the lowest id, not the first in the
// configuration.
int Location::getFirstUncompletedTask() const {
    for (const int task : requiredTasks())
        if (!TaskManager::instance().isTaskCompleted(task)) return task;
    return -1;
}

SpeedrunTask* Location::linkedSpeedrun() const {
    return hasSpeedrun() ? SpeedrunManager::instance().getByName(startSpeedrunName()) : nullptr;
}

bool Location::isRequiredEventEmptyOrInTime() const {
    return !isEventlocation() || TaskEventManager::instance().isInEventTime(requiredEvent());
}

int64_t Location::secondsToEndOfEvent() const {
    return isEventlocation() ? TaskEventManager::instance().secondsToFinish(requiredEvent()) : 0;
}

bool Location::isAvailableOnNetworks() const {
    const std::string_view platform = tessel::enumText(GameContext::apiManager->gamePlatform());
    // One match is enough to shut the location out, and "all" matches on whichever platform the
    // game runs.
    return std::ranges::none_of(
        StringHelper::splitList(setting("disabled_on_networks").asText()),
        [&](const std::string& network) { return network == "all" || network == platform; });
}

bool Location::isNewLocation() const {
    return !LocationManager::instance().locationsOpened.contains(id);
}

// ---- How it closes again ----

bool Location::dontCloseLocationForUserId() const {
    const SocialProfile& profile = UserManager::instance().player()->profile();
    // The list holds the platform and the player's id there, joined by a colon. The whole entry
    // must match, so the same id on another platform doesn't count.
    const std::string player = fmt::format("{}:{}", tessel::enumText(profile.platform), profile.socialUID);
    const auto players = StringHelper::splitList(setting("dont_close_location_for_user_id").asText());
    return std::ranges::count(players, player) > 0;
}

int64_t Location::timeForCloseLocation() const {
    const auto& closed = LocationManager::instance().locationsClosed();
    const auto entry = closed.find(id);
    return entry == closed.end() ? -1 : entry->second;
}

bool Location::isLocationClosed() const {
    const int64_t time = timeForCloseLocation();
    // Both -1, for no entry, and 0 mean that no closing is set. At the very moment of closing the
    // location still counts as open; it is closed once the clock has passed it.
    return time >= 1 && time < tessel::Clock::instance().utc();
}

bool Location::isLocationComplete() const {
    return LocationManager::instance().isLocationCompleteById(id);
}

}  // namespace wrenholt
