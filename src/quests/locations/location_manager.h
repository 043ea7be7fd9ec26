// Knows on which location the player is, which ones he has opened, and which ones are closed to him again. A
// new location comes with an answer of the server, and is read before all that stands there:
//
//     if (LocationManager::instance().inHomeLocation()) ...
//
// It also takes him there, and to the estates of others. A trip that is refused leaves him where he was.
//
//     LocationManager::instance().viewPlayerLocation(GameLocations::instance().getLocationById(1));
#pragma once

#include <map>
#include <optional>
#include <set>
#include <string>
#include <vector>

#include "core/commands/queued_action_object.h"
#include "core/startup/singleton.h"
#include "quests/locations/game_locations.h"
#include "tessel/base/handle.h"
#include "tessel/data/ordered_map.h"

namespace tessel {
class Json;
}

namespace wrenholt {

class GameAction;
class GameUser;
class LocationScenery;
class PrivateCar;
class XmlElement;

class LocationManager : public Singleton<LocationManager>,
                        public IQueuedActionObject,
                        public tessel::Trackable {
public:
    ~LocationManager() override;

    // Reads "location_data".
    void loadState(const GameAction& action);
    void saveState(XmlElement& element) const;

    Location& currentLocation() const { return *currentLocation_; }
    // Shows its scenery, if anybody sees the game.
    void setCurrentLocation(Location& location);
    bool inHomeLocation() const { return currentLocation_->id == GameLocations::instance().HOME.id; }
    bool inUndefinedLocation() const { return currentLocation_ == &GameLocations::instance().UNDEFINED; }
    bool isWinterOnCurrentLocation() const;
    // Tells the server where the player was when he did it.
    void tagCommand(GameAction& action) const;

    // ---- Trips ----
    using FoodTable = tessel::OrderedMap<int, int>;  // quantities by item ids
    // With the food that he has packed. Without a location, to the one where the server has him.
    void viewPlayerLocation(Location* location);
    void viewFriendLocation(GameUser& user);
    void returnOnPlayerCurrentLocation();
    // Home again, before he has arrived.
    void turnBack();
    void setupNewLocationLoading(Location* location, GameUser& user, const FoodTable& foodData = {},
                                 std::optional<Vec3> newAvatarPosition = {});
    void processLocalChangeUserField(GameAction& action);
    // Whose estate is shown, or about to be.
    GameUser* currentLocationSceneOwnerUser() const;

    // ---- The truck that brings a new player ----
    // Nothing happens while there is one.
    void createTruck(const Point& position);
    void removeTruck();
    // Nobody is asked about his cargo in a game that ends; the next one asks again.
    void callOffArrival();
    PrivateCar* car() const { return car_.get(); }

    // ---- Food for the way ----
    static std::vector<int> allFoodData();  // the lightest first
    // Nothing is added to what is enough.
    void changeFoodQuantity(int itemID, int difference, const Location& location);
    int itemQuantityInFoodSet(int itemID) const;
    // The calories of what is packed, as far as the barn still has it.
    int currentLoad();
    bool isEnoughFoodToTrip(const Location& location) { return currentLoad() >= location.needCalories(); }
    void autoChooseFood(const Location& location);
    void clearFoodTable() { foodTable_.clear(); }

    // How often a tap strikes a wild object: "1", "3" or "5". At home always once.
    std::string currentCombo() const { return inHomeLocation() ? "1" : comboValue_; }
    void changeUserCombo(const std::string& comboValue);
    void processLocalChangeUserCombo(GameAction& action);

    std::set<int> locationsOpened;
    // With the time at which each closes, in the client's time.
    const std::map<int, int64_t>& locationsClosed() const { return locationsClosed_; }
    bool isLocationCompleteById(int id) const { return locationsClosed_.contains(id); }
    void closeLocation(int id);
    void processLocalCloseLocation(GameAction& action);
    // The first one that is done with and still open; -1 if there is none.
    int getFirstUnclosedLocationId() const;

    // What the player is told when he has done all that another location asks for: by the task that he has
    // just completed, or by somebody who speaks of the location.
    void tryShowCompleteWindow(int taskId) const;
    void tryShowCompleteWindowByNextLocationId(int nextLocationId) const;
    static void showLocationCompleteWindow(Location& nextLocation);
    static void showLocationCloseWindow(Location& nextLocation, Location* oldLocation = nullptr);
    static void showLocationOnMap(int locationId);

    // Locations that are announced as new, in the order in which the player comes to them.
    static std::vector<int> locationsForNotifications();
    // The first one of them to which he may travel now; -1 if there is none.
    int getFirstAvailableNewLocationsId() const;
    bool isAvailableNewLocation() const { return getFirstAvailableNewLocationsId() > 0; }

    // The next answer that tells where the player is brings it anew.
    void forgetScenery();

    bool objectActionStatus(const ActionsQueue& queue, std::string_view actionName) const override;
    void onEndProcessAction(GameAction& action) override;

private:
    friend class Singleton<LocationManager>;
    LocationManager();

    void goTo(int id);
    void readClosed(const tessel::Json& closed);
    static void showPanels();
    void setOut();
    void offerToUnload();
    void askAgainAboutCargo();

    Location* currentLocation_ = &GameLocations::instance().UNDEFINED;
    std::unique_ptr<LocationScenery> scenery_;
    std::string comboValue_ = "1";
    std::map<int, int64_t> locationsClosed_;
    FoodTable foodTable_;
    std::shared_ptr<PrivateCar> car_;

    struct Trip {
        Location* target;  // null for the one where the server has him
        GameUser& owner;   // of the estate there
        GameUser& leftOwner;
        FoodTable food;
        std::optional<Vec3> avatarPosition;
    };
    std::optional<Trip> trip_;  // until its command has ended
    std::string arrivalTimeout_;
};

}  // namespace wrenholt
