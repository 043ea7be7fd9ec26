// A trader's ship. It sails along its routes and lies at its pier, where a tap opens its order; pirates may
// turn it into a ship of theirs. It is only seen: it takes no tiles, and the server never hears of it.
// The TradersBoatsController says when it moves.
#pragma once

#include "objects/model/object_base.h"
#include "quests/shipment/ship_routes.h"

namespace wrenholt {

class ShipObjectBase : public ObjectBase {
public:
    using ObjectBase::ObjectBase;

    int pierID = 0;
    float speed = 20;  // the seconds that each step of a route takes

    ShipRoute getDockPoints() const { return dockRoute(kind(), pierID); }
    ShipRoute getSailAwayPoints() const { return sailAwayRoute(kind(), pierID); }
    // At the end of its way in.
    void setStaticPosition();
    // Each calls back once, at the end of the route: at once if the ship is there already or has none.
    void startDock(std::function<void()> onComplete) { startMoving(getDockPoints(), std::move(onComplete)); }
    void startSailAway(std::function<void()> onComplete) {
        startMoving(getSailAwayPoints(), std::move(onComplete));
    }
    bool isMoving() const { return isMoving_; }
    // The route ends here, and that is told. The first lets the ship glide to the end of its step.
    void stop();
    void forceStop();

    bool capturedByPirates() const { return capturedByPirates_; }
    void captureByPirates();

    void executeSmartAction(const ParametersCollection& parameters = {}) override;
    void onRemove() override;
    std::string model3dName() const override;
    std::string model3dPath() const override { return capturedByPirates_ ? "" : "ships/"; }
    int selectionRotation() const override { return rotation(); }

private:
    int kind() const { return capturedByPirates_ ? PIRATES_SHIP : typeId(); }
    void placeAt(const TraderBoatMovePoint& point);
    void startMoving(ShipRoute route, std::function<void()> onComplete);
    void moveOneStep();
    void onMoveComplete();

    bool capturedByPirates_ = false;
    bool isMoving_ = false;
    ShipRoute path_;
    size_t currentStep_ = 0;
    tessel::Trackable sailing_;  // the target of its tweens
    std::function<void()> onMoveCompleteHandler_;
};

}  // namespace wrenholt
