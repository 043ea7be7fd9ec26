/*
 * Brings the traders' boats to their piers and away again, one move at a time. boats_ holds the
 * boat that belongs to each pier; a new one also waits in a line to dock, and one that is sent off
 * leaves the map and waits in a line to sail. Each finished move frees its slot and calls
 * startNextMove(), which picks the next. Whoever adds to a line has to call it too, or the boat
 * may wait forever.
 */
#include "quests/shipment/traders_boats_controller.h"

#include "core/data/log.h"
#include "core/sound/sound_manager.h"
#include "core/startup/game_context.h"
#include "core/startup/shortcuts.h"
#include "display/world/world.h"
#include "display/world/world_objects_manager.h"
#include "objects/model/object_manager.h"
#include "quests/shipment/ship_object_base.h"

namespace wrenholt {
namespace {

void destroyShip(ShipObjectBase& ship) {
    // A ship can be reached by more than one path, so a second call does nothing.
    if (ship.destroyed()) return;
    if (GameContext::world) GameContext::world->removeObjectViewFromField(ship);
    ship.destroy();
}

template <class Line>
bool isInLine(const Line& line, const ShipObjectBase* ship) {
    return std::ranges::any_of(line, [ship](const auto& waiting) { return waiting.get() == ship; });
}

}  // namespace

// ---- They come ----

TradersBoatsController::Ship TradersBoatsController::createNewBoat(int pierID, int boatID) {
    // One boat for each pier. A boat that was sent off has already left the map, so its successor
    // can be made while it is still on its way out.
    if (boats_.contains(pierID)) return nullptr;
    const Ship ship = std::dynamic_pointer_cast<ShipObjectBase>(
        ObjectManager::createNewObjectBase(ItemMeta::orNone(itemWithId(boatID))));
    // Null both when no object was made and when it is no ship.
    if (!ship) {
        Log::w(fmt::format("Item {} is no ship", boatID), LogTag::WORLD);
        return nullptr;
    }
    ship->pierID = pierID;
    ship->init(WorldObjectsManager::instance().getNextFreeId());
    ship->setPosition(-1000, -1000);  // out of sight
    GameContext::world->addObjectViewToField(*ship);
    ship->setState(0);
    return boats_[pierID] = ship;
}

void TradersBoatsController::addAlreadyStandBoat(int pierID, int boatID) {
    if (const Ship ship = createNewBoat(pierID, boatID)) ship->setStaticPosition();
}

// It needn't wait for its model: that is there long before it comes into sight.
void TradersBoatsController::addBoatToDock(int pierID, int boatID) {
    const Ship ship = createNewBoat(pierID, boatID);
    if (!ship) return;
    waitingDockShips_.push_back(ship);
    startNextMove();
}

// ---- They take turns ----

void TradersBoatsController::startNextMove() {
    // Nothing starts while a boat is moving; the end of that move calls this again.
    if (dockingShip_ || sailingAwayShip_) return;
    // Leaving goes before docking, so that an old boat clears its pier before the next one comes
    // in.
    if (!waitingSailAwayShips_.empty()) {
        // The slot is filled before the move starts, because the callback takes the ship from
        // there.
        sailingAwayShip_ = waitingSailAwayShips_.front();
        waitingSailAwayShips_.pop_front();
        sailingAwayShip_->startSailAway([this] { onShipSailAwayComplete(); });
    } else if (!waitingDockShips_.empty()) {
        dockingShip_ = waitingDockShips_.front();
        waitingDockShips_.pop_front();
        dockingShip_->startDock([this] { onShipDockComplete(); });
    }
}

void TradersBoatsController::onShipDockComplete() {
    if (GameContext::sound) GameContext::sound->playSound(Sounds::shipmentShipArrive);
    // Has to be cleared before the next call, which would otherwise return at once. The ship
    // itself stays in boats_.
    dockingShip_ = nullptr;
    startNextMove();
}

void TradersBoatsController::onShipSailAwayComplete() {
    destroyShip(*std::exchange(sailingAwayShip_, nullptr));
    startNextMove();
}

bool TradersBoatsController::isDocking(const ShipObjectBase* ship) const {
    return ship && (dockingShip_.get() == ship || isInLine(waitingDockShips_, ship));
}

bool TradersBoatsController::isSailingAway(const ShipObjectBase* ship) const {
    return ship && (sailingAwayShip_.get() == ship || isInLine(waitingSailAwayShips_, ship));
}

// ---- They go ----

// One that nobody has seen yet doesn't come at all.
void TradersBoatsController::sailAwayBoat(int pierID) {
    // Taken out of the map at once, so getBoatById() no longer finds it even if its turn to sail
    // comes later.
    const auto boat = boats_.extract(pierID);
    if (!boat) return;
    if (std::erase(waitingDockShips_, boat.mapped()) > 0) return destroyShip(*boat.mapped());
    // A boat that is docking right now ends up here too, and leaves only after it has arrived.
    waitingSailAwayShips_.push_back(boat.mapped());
    startNextMove();
}

void TradersBoatsController::captureBoatByPirates(int pierID) {
    if (ShipObjectBase* boat = getBoatById(pierID)) boat->captureByPirates();
}

// The one that is leaving ends its way unseen: on another map it might sail over land.
void TradersBoatsController::destroyAllShips() {
    // It isn't destroyed here and keeps its slot, so new boats wait until onShipSailAwayComplete()
    // has removed it.
    if (sailingAwayShip_) sailingAwayShip_->setActive(false);
    for (const auto& [pierID, boat] : std::exchange(boats_, {}))
        destroyShip(*boat);
    for (const Ship& boat : std::exchange(waitingSailAwayShips_, {}))
        destroyShip(*boat);
    // These ships were in boats_ as well and are destroyed by now; only the references are
    // dropped.
    waitingDockShips_.clear();
    dockingShip_ = nullptr;
}

ShipObjectBase* TradersBoatsController::getBoatById(int pierID) const {
    return boats_.contains(pierID) ? boats_.at(pierID).get() : nullptr;
}

// The pointers don't own the ships, so they shouldn't be kept beyond the next change to the boats.
std::vector<ShipObjectBase*> TradersBoatsController::boats() const {
    std::vector<ShipObjectBase*> all;
    for (const auto& [pierID, boat] : boats_)
        all.push_back(boat.get());
    return all;
}

}  // namespace wrenholt
