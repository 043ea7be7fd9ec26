// What characters do by themselves. A walk that fails ends its task.
#pragma once

#include <optional>

#include "objects/characters/ai_base.h"
#include "objects/characters/character_object_base.h"

namespace wrenholt {

class AiCharacterTask : public AiTask {
public:
    enum class Pace { walk, run };

    // The character has this mind, so it lives as long.
    explicit AiCharacterTask(CharacterObjectBase& character) : character_(character) {}

protected:
    void setPace(Pace pace) {
        character_.setSpeed(pace == Pace::run ? character_.runSpeed() : character_.walkSpeed());
    }
    // Sets `isReached_` at the end of the way.
    void walkTo(const Point& place, Pace pace);

    CharacterObjectBase& character_;
    bool isReached_ = false;
};

// Any clip whose name begins like the animation. It ends after `duration` seconds, or by itself if that is 0.
class AiCharacterPlayAnimation final : public AiCharacterTask {
public:
    // While a clip is played that has `noInterrupt` in its name, nothing else begins.
    AiCharacterPlayAnimation(CharacterObjectBase& character, std::string animation, float duration = 0,
                             int repeats = 1, std::string noInterrupt = {})
        : AiCharacterTask(character),
          animation_(std::move(animation)),
          noInterrupt_(std::move(noInterrupt)),
          duration_(duration),
          repeat_(repeats) {}

    bool execute(AiContext& context) override;

private:
    void start();

    std::string animation_, noInterrupt_;
    float duration_;
    int repeat_;
    std::optional<double> startTime_;
    bool isFinished_ = false;
};

class AiTaskGoToObject final : public AiCharacterTask {
public:
    // Calls back once, when it has arrived.
    AiTaskGoToObject(CharacterObjectBase& character, const ObjectBase& object, Pace pace = Pace::walk,
                     std::function<void()> onMoveToTargetComplete = {})
        : AiCharacterTask(character),
          object_(const_cast<ObjectBase*>(&object)),
          pace_(pace),
          onMoveToTargetComplete_(std::move(onMoveToTargetComplete)) {}

    bool execute(AiContext& context) override;

private:
    void arrive();

    tessel::Handle<ObjectBase> object_;
    Pace pace_;
    std::function<void()> onMoveToTargetComplete_;
};

class AiTaskGoToPosition final : public AiCharacterTask {
public:
    // The server may be told where it is then, so that it is still there the next time.
    enum class SavePosition { no, yes };

    AiTaskGoToPosition(CharacterObjectBase& character, const Point& place, Pace pace = Pace::walk,
                       MobileObjectBase::Occupied occupied = MobileObjectBase::Occupied::goBeside,
                       SavePosition savePosition = SavePosition::no)
        : AiCharacterTask(character),
          place_(place),
          pace_(pace),
          occupied_(occupied),
          savePosition_(savePosition) {}

    bool execute(AiContext& context) override;

private:
    void onWayPoint(bool success, const Point& place);

    Point place_;
    Pace pace_;
    MobileObjectBase::Occupied occupied_;
    SavePosition savePosition_;
};

// To one of the places that the context has as "waypoints". The chosen one is its "currentWayPoint" from then
// on. Without any, there is nothing to do.
class AiTaskGoToWayPoint final : public AiCharacterTask {
public:
    using WayPoints = std::vector<Point>;
    enum class WayPointTraversalMode { Nearest, Random };

    AiTaskGoToWayPoint(CharacterObjectBase& character, WayPointTraversalMode mode, Pace pace = Pace::walk)
        : AiCharacterTask(character), mode_(mode), pace_(pace) {}

    bool execute(AiContext& context) override;

private:
    std::optional<Point> choose(const WayPoints& wayPoints) const;

    WayPointTraversalMode mode_;
    Pace pace_;
    std::optional<Point> currentWayPoint_;
};

// To some place in the area; without one, around the context's "pivotPoint" or the character itself.
class AiTaskWander final : public AiCharacterTask {
public:
    AiTaskWander(CharacterObjectBase& character, int radius, std::optional<Rectangle> area = {})
        : AiCharacterTask(character), radius_(radius), area_(area) {}

    bool execute(AiContext& context) override;

private:
    int radius_;
    std::optional<Rectangle> area_;
};

}  // namespace wrenholt
