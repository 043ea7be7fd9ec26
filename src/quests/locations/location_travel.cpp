// The road of a trip, step by step:
//
//     setupNewLocationLoading()      the loader begins to cover the screen
//     setOut()                       it does, and the command is given
//     processLocalChangeUserField()  he pays, and the old field is left; the server does the same
//     onEndProcessAction()           its answer has brought the other field: the cargo is noted, and
//                                    what he has left for good is closed
//     offerToUnload()                the loader has gone, he has been greeted, and is asked about the cargo
//
// The note lies on the device, so whoever ends the game on the way is asked at his next start.

#include "core/commands/game_action_processor.h"
#include "core/data/string_helper.h"
#include "core/startup/game_context.h"
#include "core/startup/shortcuts.h"
#include "core/storage/local_storage_provider.h"
#include "core/time/game_ready_manager.h"
#include "core/time/game_ticker.h"
#include "core/time/timer_helper.h"
#include "display/world/world_3d.h"
#include "display/world/world_objects_manager.h"
#include "economy/drops/drop_manager.h"
#include "economy/offers/promotions/game_promo_manager.h"
#include "economy/rewards/level_up_manager.h"
#include "economy/rewards/reward_manager.h"
#include "economy/rewards/windows/level_up_celebration.h"
#include "economy/vip/vip_manager.h"
#include "minigames/speedrun/speedrun_manager.h"
#include "objects/model/item_meta.h"
#include "platform/users/user_manager.h"
#include "quests/locations/boat/boat_building.h"
#include "quests/locations/boat/boat_manager.h"
#include "quests/locations/location_bonus_manager.h"
#include "quests/locations/location_manager.h"
#include "tessel/data/numbers.h"
#include "ui/panels/hud_panel.h"
#include "ui/windows/message_box_util.h"
#include "ui/windows/ui_context.h"
#include "ui/windows/window_provider.h"
#include "ui/windows/windows_manager.h"

namespace wrenholt {
namespace {

constexpr float LOADER_STAYS_SECONDS = 1;

// "12:3,15:1"
std::string foodText(const LocationManager::FoodTable& food) {
    std::string text;
    for (const auto& [id, quantity] : food)
        text += fmt::format("{}{}:{}", text.empty() ? "" : ",", id, quantity);
    return text;
}

// False if it is too little, or no food. Who takes none along travels for nothing.
bool chargeFood(GameAction& action, const Location& location) {
    const std::string& text = action.urlVars["food_data"];
    if (text.empty() || location.needCalories() <= 0) return true;
    int64_t calories = 0;
    for (const std::string& pair : StringHelper::splitList(text)) {
        const size_t colon = pair.find(':');
        if (colon == pair.npos) return false;
        const ItemMeta* food = itemWithId(tessel::readNumber<int>(pair.substr(0, colon)).value_or(-1));
        const int quantity = tessel::readNumber<int>(pair.substr(colon + 1)).value_or(0);
        if (!food || !food->isFood() || quantity < 1) return false;
        action.rewards.push_back({.meta = food, .requiredQuantity = -static_cast<double>(quantity)});
        calories += static_cast<int64_t>(quantity) * food->calories();
    }
    return calories >= location.needCalories();
}

bool isOpenToPlayer(const Location& location) {
    return player().level >= location.requiredLevel() && location.isTaskReady() &&
           !location.isLocationClosed() && location.canViewLocation();
}

void rememberBoatToUnload(const std::string& boat) {
    LocalStorageProvider& storage = *GameContext::localStorageProvider;
    if (storage.boatToUnload().value_or("") == boat) return;
    storage.setBoatToUnload(boat);
    storage.save();
}

// By the command, as the server shows no estate.
void countVisit(GameAction& action, int targetId) {
    GameUser* host = GameUser::getByFarmIdOrReturnNull(action.urlVars["view_friend_id"]);
    if (!host || !std::exchange(host->visitRewardAvailable, false)) return;
    action.events.push_back({"visit_friend", std::to_string(targetId), 0, 1});
    action.urlVars.set("with_goal_check", "true");
}

// Nothing of the old field goes on behind the loader.
void leaveField() {
    GameUser& owner = *UserManager::instance().sceneOwner();
    GameTicker::instance().clearAndStopTicks();
    GameTicker::instance().isActive = owner.isPlayer();
    DropManager::instance().removeAllDrop();
    WorldObjectsManager::instance().reset();
    GameContext::world->forceFieldUpdate = true;
    const UIContext& ui = UIContext::instance();
    for (HUDPanel* panel : {ui.currentLeftPanel, ui.currentRightPanel, ui.currentBottomHUD, ui.currentTopHUD})
        panel->view()->setActive(false);
}

}  // namespace

void LocationManager::viewPlayerLocation(Location* location) {
    if (location && location->requiredLevel() > player().level) return;
    setupNewLocationLoading(location, player(), foodTable_);
}

void LocationManager::viewFriendLocation(GameUser& user) {
    setupNewLocationLoading(&GameLocations::instance().HOME, user);
}

void LocationManager::returnOnPlayerCurrentLocation() {
    const UIContext& ui = UIContext::instance();
    for (HUDPanel* panel : {ui.currentTopHUD, ui.currentBottomHUD})
        panel->animateGuiOnWindowsChanges(true);
    viewPlayerLocation(nullptr);
}

void LocationManager::setupNewLocationLoading(Location* location, GameUser& user, const FoodTable& foodData,
                                              std::optional<Vec3> newAvatarPosition) {
    if (location == currentLocation_ && user.isSceneOwner()) return;
    if (!objectActionStatus(GameActionProcessor::actionsQueue(), Command::CHANGE_USER_FIELD)) return;
    GameActionProcessor::instance().stopGameActions();
    // Nobody could give back on another's estate what a celebration has locked.
    LevelUpManager::instance().stopCelebration();
    VipManager::instance().stopCelebration();
    trip_.emplace(location, user, *UserManager::instance().sceneOwner(), foodData, newAvatarPosition);
    callOffArrival();
    WindowsManager::instance().closeAll();
    const std::function<void(const ParametersCollection&)> onShowed =
        whileAlive(this, [this](const ParametersCollection&) { setOut(); });
    WindowProvider::showWindow(Windows::FarmFriendLoaderWindow, {{"onWindowShowed", onShowed}});
}

// The loader covers the field.
void LocationManager::setOut() {
    ActionsQueue& queue = GameActionProcessor::actionsQueue();
    if (!queue.enable || !trip_) {
        trip_.reset();
        return WindowProvider::closeWindow(Windows::FarmFriendLoaderWindow);
    }
    UserManager::instance().setupSceneOwnerInfo(trip_->owner.farmID());
    URLVariables variables;
    if (trip_->target) {
        variables.set("view_location_id", trip_->target->id);
        variables.set("food_data", foodText(trip_->food));
    }
    ParametersCollection arrival;
    if (trip_->avatarPosition) arrival.set("avatarPosition", *trip_->avatarPosition);
    queue.enqueueActionWithObject(Command::CHANGE_USER_FIELD, this, variables, arrival);
}

// There is nobody to visit any more.
void LocationManager::turnBack() {
    UserManager::instance().setupSceneOwnerInfo(player().farmID());
    GameTicker::instance().isActive = true;
    trip_.reset();
}

GameUser* LocationManager::currentLocationSceneOwnerUser() const {
    return trip_ ? &trip_->owner : UserManager::instance().sceneOwner();
}

void LocationManager::processLocalChangeUserField(GameAction& action) {
    const int targetId = action.urlVars.get("view_location_id", GameLocations::instance().HOME.id);
    if (targetId != GameLocations::instance().HOME.id) {
        const Location* target = GameLocations::instance().getLocationById(targetId);
        if (!target || !isOpenToPlayer(*target) || !chargeFood(action, *target)) return action.skip();
        RewardManager::instance().checkCosts(action);
        if (target->shouldStartSpeedrunOnFirstVisit())
            SpeedrunManager::instance().start(target->startSpeedrunName(),
                                              "task event " + target->startSpeedrunName());
    }
    countVisit(action, targetId);
    if (GameContext::world3D) leaveField();
    GamePromoManager::instance().reset();
    action.events.push_back({action.name(), std::to_string(targetId), 0, 1});
    foodTable_.clear();
}

// Also that of a trip which never began, because the queue dropped its command.
void LocationManager::onEndProcessAction(GameAction& action) {
    if (action.name() != Command::CHANGE_USER_FIELD) return;
    const bool stays = !action.gameDataXml && !GameContext::world->forceFieldUpdate;
    if (stays && trip_) UserManager::instance().setupSceneOwnerInfo(trip_->leftOwner.farmID());
    trip_.reset();
    if (player().isSceneOwner() && BoatManager::instance().storageCurrentSize() > 0)
        rememberBoatToUnload(LocationBonusManager::guestHere());
    if (player().isSceneOwner() && action.gameDataXml) closeLocation(currentLocation_->closeLocationId());
    const auto arrive = [this] {
        WindowProvider::closeWindow(Windows::FarmFriendLoaderWindow);
        WindowsManager::instance().doWhenAllWindowsClosed(this, LevelUpCelebration::startDue);
        offerToUnload();
    };
    arrivalTimeout_ = TimerHelper::setTimeout(whileAlive(this, arrive), LOADER_STAYS_SECONDS);
}

void LocationManager::callOffArrival() {
    TimerHelper::clearTimeout(arrivalTimeout_);
}

void LocationManager::askAgainAboutCargo() {
    if (GameContext::localStorageProvider->boatToUnload() == LocationBonusManager::guestHere())
        offerToUnload();
}

// It waits until the player has been greeted, and nothing else is on the screen. If the game ends before he
// has answered, he is asked at the next start.
void LocationManager::offerToUnload() {
    const BoatManager& boat = BoatManager::instance();
    if (!player().isSceneOwner()) return;
    if (!boat.canUseBoat() || boat.storageCurrentSize() == 0) return rememberBoatToUnload({});
    if (WindowsManager::instance().activeWindow() || LocationBonusManager::instance().isGreeting() ||
        !GameReadyManager::instance().isGameReady()) {
        arrivalTimeout_ = TimerHelper::setTimeout(whileAlive(this, [this] { offerToUnload(); }), 0.1f);
        return;
    }
    GameContext::world3D->camera.centerCameraOnObject(*boat.boatBuilding());
    const auto unload = [] {
        rememberBoatToUnload({});
        BoatManager::instance().removeAllItems();
    };
    MessageBoxUtil::askAreYouSure(localized(inHomeLocation() ? "msgUnloadBoatAll" : "msgUnloadBoatAllLoc"),
                                  unload, [] { rememberBoatToUnload({}); });
}

}  // namespace wrenholt
