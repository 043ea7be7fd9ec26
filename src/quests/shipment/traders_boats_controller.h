// Keeps a boat at each pier that has an order. Only one of them moves at a time; the others wait for their
// turn, and those that leave go first. A boat that was sent away no longer counts as its pier's.
#pragma once

#include <deque>
#include <map>
#include <memory>
#include <vector>

namespace wrenholt {

class ShipObjectBase;

class TradersBoatsController {
public:
    // A pier that has a boat keeps it. An item that is no ship is left out with a line in the log.
    void addBoatToDock(int pierID, int boatID);
    void addAlreadyStandBoat(int pierID, int boatID);
    // These do nothing at a pier without one.
    void sailAwayBoat(int pierID);
    void captureBoatByPirates(int pierID);
    // But for one that is under way to the open sea.
    void destroyAllShips();

    ShipObjectBase* getBoatById(int pierID) const;
    std::vector<ShipObjectBase*> boats() const;
    // Or waits to.
    bool isDocking(const ShipObjectBase* ship) const;
    bool isSailingAway(const ShipObjectBase* ship) const;

private:
    using Ship = std::shared_ptr<ShipObjectBase>;

    Ship createNewBoat(int pierID, int boatID);
    void startNextMove();
    void onShipDockComplete();
    void onShipSailAwayComplete();

    std::map<int, Ship> boats_;
    Ship dockingShip_, sailingAwayShip_;
    std::deque<Ship> waitingDockShips_, waitingSailAwayShips_;
};

}  // namespace wrenholt
