// An object that goes over the map, tile by tile: people, animals, cars and ships.
//
//     truck->moveToTarget(*store, [this](bool success, const Point& place) { unload(); });
//
// At the start of a step it stands on the next tile already, as far as the map knows, while its view glides
// there. A new walk takes the place of the old one, which is then forgotten: each callback is called once at
// most, and possibly before the call that starts the walk returns.
#pragma once

#include "display/world/pathfinder.h"
#include "objects/model/object_base.h"

namespace wrenholt {

class MobileObjectBase : public ObjectBase {
public:
    // Whether it arrived, and the tile where it stands now.
    using OnMoveCompleteDelegate = std::function<void(bool success, const Point& place)>;
    enum class Collision { no, yes };  // yes: it makes room for another object
    enum class Occupied { goBeside, goInto };

    using ObjectBase::ObjectBase;

    // To a tile beside the object.
    virtual bool moveToTarget(const ObjectBase& target, OnMoveCompleteDelegate onComplete = {},
                              Collision collision = Collision::no);
    virtual bool moveToPosition(const Point& place, OnMoveCompleteDelegate onComplete = {},
                                Occupied occupied = Occupied::goBeside, Collision collision = Collision::no);
    // It goes to the end of the step. The walk has failed.
    virtual void stop();
    // It stands on its tile at once.
    virtual void forceStop();
    // The same, but only the walk ends: whoever has a mind of his own keeps it.
    enum class Arrived { no, yes };
    virtual void stopMove(Arrived arrived);

    bool isMoving() const { return isMoving_; }
    bool isCollisionMoving() const { return isCollisionMoving_; }
    // The last place that it was sent to.
    const Point& destination() const { return destination_; }

    // How long a step takes, in seconds.
    virtual float speed() const { return speed_; }
    virtual void setSpeed(float secondsPerTile) { speed_ = secondsPerTile; }
    // Above 0 it starts and stops gently, and turns by and by.
    float inertia = 0;
    bool reverseSpeed = false;  // it goes backwards
    tessel::Event<> onAboutToStop;

    void lookAtTarget(const ObjectBase& target);
    void lookAtPosition(const Vec2& point);

    void onRemove() override;
    int selectionRotation() const override { return static_cast<int>(view->rotationY()); }

    MergeType merge() const override { return MergeType::NONE; }
    bool hasGrass() const override { return false; }
    bool hasDirt() const override { return false; }
    bool hasShadow() const override { return false; }

protected:
    // Longer ways are cut short: it fades away and comes back near the end. Below 5 it never does.
    virtual int teleportThreshold() const { return 0; }
    virtual void startMoving();
    virtual void animateStand() {}
    virtual void animateMove() {}
    // Where the way ends that it is about to take.
    const Point& endOfPath() const { return path_.back(); }

    float rotationCorrection_ = -90;  // models look along the x axis
    bool simplePathFinding_ = false;  // straight through everything

private:
    void moveAlong(Pathfinder::Path path, OnMoveCompleteDelegate onComplete, float fadeTime);
    void teleport(float fadeTime);
    void jumpAhead();
    void moveOneStep();
    void glide(const Vec2& place);
    void halt();
    void onMoveComplete(bool success);
    void correctRotation(const Vec2& point);
    void announceStop();
    Vec2 halfSize() const { return Vec2(baseWidth(), baseHeight()) * 0.5f; }

    float speed_ = 0.2f;
    bool isMoving_ = false;
    bool isCollisionMoving_ = false;
    Point destination_{-1, -1};
    Pathfinder::Path path_;  // from its own tile on
    size_t currentStep_ = 0;
    OnMoveCompleteDelegate onMoveComplete_;
    std::string teleportTimeout_;
    // What the tweens of its place and its rotation belong to.
    tessel::Trackable step_, turn_;
};

}  // namespace wrenholt
