/*
 * Keeps the player's place among the locations, and his opened and closed ones, in step with the
 * server. loadState() takes an answer, goTo() decides whether the place has changed, and
 * setCurrentLocation() swaps the scenery; saveState() writes the same four values back. A new
 * combo or a closing goes through the command queue: one method enqueues it, and its processLocal
 * counterpart alters the state when the command is run. The rest picks locations to close or to
 * announce, and opens the windows about them.
 */
#include "quests/locations/location_manager.h"

#include "core/commands/game_action_processor.h"
#include "core/commands/game_actions.h"
#include "core/config/dynamic_config.h"
#include "core/data/log.h"
#include "core/data/number_helper.h"
#include "core/data/string_helper.h"
#include "core/startup/game_context.h"
#include "core/startup/game_event_manager.h"
#include "core/startup/scene.h"
#include "core/startup/seasons_manager.h"
#include "core/time/time_manager.h"
#include "display/world/world_3d.h"
#include "display/world/world_objects_manager.h"
#include "economy/drops/drop_manager.h"
#include "economy/rewards/achievements/achievement_manager.h"
#include "platform/analytics/analytics.h"
#include "platform/login/api_manager.h"
#include "platform/users/user_manager.h"
#include "quests/expeditions/private_car.h"
#include "quests/locations/building_progress_manager.h"
#include "quests/locations/location_bonus_manager.h"
#include "quests/locations/location_scenery.h"
#include "quests/tasks/task_manager.h"
#include "tessel/base/clock.h"
#include "tessel/data/numbers.h"
#include "ui/panels/hud_panel.h"
#include "ui/windows/ui_context.h"
#include "ui/windows/window_provider.h"
#include "ui/windows/windows_manager.h"

namespace wrenholt {

using tessel::Json;

// The names in takes are those under which the handlers read their values: closeLocation()
// enqueues location_id, and processLocalCloseLocation() reads it from urlVars. A rename has to
// reach all three places.
void addLocationCommands(GameActions& commands) {
    commands.add(Command::CHANGE_USER_COMBO, &LocationManager::processLocalChangeUserCombo,
                 {.takes = {Variable::text("comboValue")}});
    commands.add(Command::CLOSE_LOCATION, &LocationManager::processLocalCloseLocation,
                 {.takes = {Variable::id("location_id")}, .needServerSyncRequest = true});
    commands.add(Command::LOCATION_BONUS_GIVE_REWARD, &LocationBonusManager::processLocalGiveReward,
                 {.needServerSyncRequest = true});
    commands.add(Command::OPEN_LOCATION_BUILDING, &BuildingProgressManager::processLocalOpenBuilding,
                 {.takes = {Variable::id("location"), Variable::id("buildingID")}});
}

LocationManager::LocationManager() {
    GameLocations& locations = GameLocations::instance();
    // Locations that GameLocations knows already keep their object; the config adds only the
    // others. Keys that are no positive number are passed over.
    for (const auto& [key, entry] : GameContext::dynamicConfig->LocationConfig()["location"].members()) {
        const auto id = tessel::readNumber<int>(key);
        if (id && *id > 0 && !locations.getLocationById(*id)) locations.LOCATIONS.emplace_back(*id);
    }
    GameContext::eventManager->onGetUserDataLoadUpdate.add(this, &LocationManager::askAgainAboutCargo);
}

LocationManager::~LocationManager() {
    removeTruck();
}

void LocationManager::createTruck(const Point& position) {
    if (car_) return;
    car_ = std::make_shared<PrivateCar>();
    car_->init(WorldObjectsManager::instance().getNextFreeId());
    car_->setPosition(position.x, position.y,
                      GameContext::world->map.getMapElevation(position.x, position.y));
    car_->setScale(0.8f);
    car_->setState(0);
    // Comes last, so that the world gets an avatar whose id, place, scale and state are set.
    GameContext::world3D->addAvatar(*car_);
}

void LocationManager::removeTruck() {
    // Taken out of the member first, so that car() gives null while the avatar goes and a second
    // call finds nothing to do. The local pointer keeps the truck alive until destroy() has run.
    const std::shared_ptr<PrivateCar> car = std::move(car_);
    if (!car || !GameContext::world3D) return;
    GameContext::world3D->removeAvatar(*car);
    car->destroy();
}

// ---- The server's answer ----

void LocationManager::loadState(const GameAction& action) {
    std::string value;
    if (const XmlElement element = action.xml.findElement("location_data"); !element.read("value", value))
        return;
    const Json data = Json::parse(value);
    goTo(data["cla"].asInt());
    // A full load starts afresh. Clearing locationsClosed_ also lets readClosed() work, as it
    // takes nothing while there are entries; other answers just add to locationsOpened.
    if (action.name() == Command::GET_USER_DATA) {
        locationsClosed_.clear();
        locationsOpened.clear();
    }
    readClosed(data["lc"]);
    for (const Json& id : data["opl"])
        locationsOpened.insert(id.asInt());
    comboValue_ = data["cca"].orElse("1").asText();
    if (WindowsManager::exists()) showPanels();
}

void LocationManager::saveState(XmlElement& element) const {
    // Client times go back to server time here, the reverse of toClientTime() in readClosed().
    // Left unconverted, each closing would shift by the difference between the clocks at the next
    // load.
    Json closed = Json::object();
    for (const auto& [id, time] : locationsClosed_)
        closed.set(std::to_string(id), TimeManager::instance().currentServerTimeInSeconds(time));
    element.setAttribute("value", Json::object({{"cla", currentLocation_->id},
                                                {"cca", comboValue_},
                                                {"lc", closed},
                                                {"opl", Json::array(locationsOpened)}})
                                      .write());
}

void LocationManager::goTo(int id) {
    Location* next = GameLocations::instance().getLocationById(id);
    if (!next) Log::e(fmt::format("The player is on an unknown location, {}", id), LogTag::WORLD);
    // True again after forgetScenery(), so that even the same location is built anew.
    const bool needsScenery = GameContext::world3D && !scenery_;
    // Where scenery is built, hiding the splash is left to it, once it has finished. The line
    // below serves the case where nothing is built, an unknown id included.
    if (next && (next != currentLocation_ || needsScenery)) return setCurrentLocation(*next);
    if (GameContext::world3D) Scene::instance().hideSplash();
}

void LocationManager::setCurrentLocation(Location& location) {
    currentLocation_ = &location;
    if (DropManager::exists()) DropManager::instance().removeAllDrop();
    // Assignment alone would build the new scenery while the old one still stands. The old
    // destructor, which removes effects by location, would then run after the new constructor, and
    // the two may share a location.
    scenery_.reset();  // before the next one comes
    if (GameContext::world3D) scenery_ = std::make_unique<LocationScenery>(location);
    if (AchievementManager::exists()) AchievementManager::instance().recreateAchievementData();
    Analytics::setCurrentLocation(location.name);
}

void LocationManager::forgetScenery() {
    scenery_.reset();
}

// What the player has closed himself since is newer than any answer.
void LocationManager::readClosed(const Json& closed) {
    if (!locationsClosed_.empty()) return;
    for (const auto& [key, time] : closed.members())
        if (const auto id = tessel::readNumber<int>(key))
            locationsClosed_[*id] = TimeManager::instance().toClientTime(time.asLong());
}

void LocationManager::showPanels() {
    UIContext& ui = UIContext::instance();
    ui.updateGuiOnChangeLocation(*UserManager::instance().sceneOwner());
    // leaveField() has switched the views off, so they are switched on again even where the scene
    // hides panels; only the animation is left out then.
    const bool isCovered = Scene::hidesPanels();
    for (HUDPanel* panel :
         {ui.currentLeftPanel, ui.currentRightPanel, ui.currentBottomHUD, ui.currentTopHUD}) {
        if (!isCovered) panel->animateGuiOnWindowsChanges(false);
        panel->view()->setActive(true);
    }
}

bool LocationManager::isWinterOnCurrentLocation() const {
    return inHomeLocation() && SeasonsManager::instance().isGlobalWinter();
}

void LocationManager::tagCommand(GameAction& action) const {
    // Until the first location is set there is no place to name, and the variable stays out.
    if (!inUndefinedLocation()) action.urlVars.set("command_location_number", currentLocation_->id);
}

// ---- The combo ----

void LocationManager::changeUserCombo(const std::string& comboValue) {
    // Enqueued with this object, so that objectActionStatus() can find it in the queue.
    // currentCombo() gives the old value until the command has been processed.
    GameActionProcessor::actionsQueue().enqueueActionWithObject(Command::CHANGE_USER_COMBO, this,
                                                                {{"comboValue", comboValue}});
}

void LocationManager::processLocalChangeUserCombo(GameAction& action) {
    comboValue_ = action.urlVars["comboValue"];
}

bool LocationManager::objectActionStatus(const ActionsQueue& queue, std::string_view actionName) const {
    // setupNewLocationLoading() relies on this to refuse a second trip while one is still queued.
    return queue.getQuantityCmdCountWithObject(this, actionName) == 0;
}

// ---- Closing ----

void LocationManager::closeLocation(int id) {
    // onEndProcessAction() passes on closeLocationId() unchecked; zero or less ends here without a
    // command.
    if (id > 0)
        GameActionProcessor::actionsQueue().enqueueAction(Command::CLOSE_LOCATION, {{"location_id", id}});
}

// Once, and then for good.
void LocationManager::processLocalCloseLocation(GameAction& action) {
    const int id = action.urlVars.get("location_id", 0);
    const Location* location = GameLocations::instance().getLocationById(id);
    // A repeated closing is skipped, so the time that the first one set is not moved.
    if (id < 1 || !location || locationsClosed_.contains(id)) return action.skip();
    locationsClosed_[id] =
        tessel::Clock::instance().utc() + NumberHelper::stageLengthToTime(location->timeForClose());
}

int LocationManager::getFirstUnclosedLocationId() const {
    // The set runs through ascending ids, so of several candidates the lowest is returned. A
    // location whose last task is below 1 does not qualify.
    for (const int id : locationsOpened) {
        const Location* location = GameLocations::instance().getLocationById(id);
        if (!location || locationsClosed_.contains(id) || location->dontShowOnMapWindow() ||
            location->dontCloseThisLocation())
            continue;
        const int task = location->lastTask();
        if (task >= 1 && TaskManager::instance().isTaskCompleted(task)) return id;
    }
    return -1;
}

// ---- What the player is told ----

void LocationManager::tryShowCompleteWindow(int taskId) const {
    GameLocations& locations = GameLocations::instance();
    for (const Location& location : locations.LOCATIONS) {
        if (!location.needShowCompleteWindow()) continue;
        const Location* next = locations.getLocationById(location.nextLocationId());
        // The first match ends the search, whether a window opens or not. If the next location
        // needs tasks 4 and 7 and 4 is done first, it is found, but isTaskReady() holds the window
        // back until 7 is done too.
        if (next && std::ranges::count(next->requiredTasks(), taskId) > 0)
            return tryShowCompleteWindowByNextLocationId(next->id);
    }
}

void LocationManager::tryShowCompleteWindowByNextLocationId(int nextLocationId) const {
    Location* next = GameLocations::instance().getLocationById(nextLocationId);
    if (nextLocationId < 1 || !next || !next->isTaskReady()) return;
    // Only after the checks, so that a task which makes no location ready leaves the open windows
    // alone.
    WindowsManager::instance().closeAll();
    showLocationCompleteWindow(*next);
}

void LocationManager::showLocationCompleteWindow(Location& nextLocation) {
    WindowProvider::showWindow(Windows::LocationCompleteWindow, {{"location", &nextLocation}});
}

void LocationManager::showLocationCloseWindow(Location& nextLocation, Location* oldLocation) {
    WindowProvider::showWindow(Windows::LocationCloseWindow,
                               {{"nextLocation", &nextLocation}, {"oldLocation", oldLocation}});
}

void LocationManager::showLocationOnMap(int locationId) {
    WindowsManager::instance().closeAll();
    WindowProvider::showWindow(Windows::LocationMapWindow, {{"show_location_id", locationId}});
}

std::vector<int> LocationManager::locationsForNotifications() {
    const Json config = GameContext::dynamicConfig->LocationConfig();
    const std::string key = "locations_for_notifications";
    const std::string own = key + std::string(tessel::enumText(GameContext::apiManager->gamePlatform()));
    std::vector<int> ids;
    // A list for the player's platform replaces the general one and is not merged with it. Parts
    // that are no number are dropped, and the rest keep their order.
    for (const std::string& part : StringHelper::splitList(config[own].orElse(config[key]).asText()))
        if (const auto id = tessel::readNumber<int>(part)) ids.push_back(*id);
    return ids;
}

int LocationManager::getFirstAvailableNewLocationsId() const {
    const int level = UserManager::instance().player()->level;
    for (const int id : locationsForNotifications()) {
        const Location* location = GameLocations::instance().getLocationById(id);
        // The order of the list decides, not the level: if a player of level 10 qualifies for an
        // entry of level 8 and a later one of level 5, he gets the first. A level equal to the
        // required one is enough.
        if (location && location->isNewLocation() && location->requiredLevel() <= level &&
            !location->isLocationClosed() && location->isTaskReady() && location->canViewLocation())
            return id;
    }
    return -1;
}

}  // namespace wrenholt
