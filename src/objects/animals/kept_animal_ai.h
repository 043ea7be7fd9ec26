// What the minds of farm animals and pets have in common. They notice when their animal is fed or gets
// hungry, is picked up, or is in the way, and they send it only where it can get step by step: one that is
// fenced in stays. Their chances are their own; the server draws none of them.
#pragma once

#include "objects/characters/ai_character_tasks.h"

namespace wrenholt {

class KeptAnimal;

class KeptAnimalAi : public AiBase {
public:
    static constexpr const char* CONDITION_IN_DRAG = "inDrag";
    static constexpr const char* CONDITION_STATE_CHANGED = "stateChanged";
    static constexpr const char* ON_DRAG_COLLIDE = "onDragCollide";

    // The animal has this mind, so it lives as long.
    explicit KeptAnimalAi(KeptAnimal& animal);
    void cleanUp() override;

    // It was seen in the player's hand, and has yet to shake itself.
    bool isCompletedAnimDragStart = false;

protected:
    using Schedule = std::shared_ptr<AiSchedule>;
    using Conditions = std::vector<std::string>;

    void gatherConditions(AiContext& context) override;
    Schedule selectNewSchedule(AiContext& context) final;
    // When nothing is about to be put on it.
    virtual Schedule selectOwnSchedule() = 0;

    static Schedule scheduleUntil(const Conditions& interrupts);
    // As long as the player holds it.
    Schedule createHeldSchedule();
    void addClip(AiSchedule& schedule, std::string_view pattern, int repeats = 1) const;
    // Gets into a pose, unless it is in it already, and keeps it.
    void addPose(AiSchedule& schedule, std::string_view start, std::string_view pose, int repeats) const;
    // Now and then it runs.
    void addStroll(AiSchedule& schedule, AiTaskGoToPosition::SavePosition savePosition) const;

    // Something has been put where the server thinks that it stands.
    bool hasLostHome() const;
    // True once after it has been fed, if its model has the clip.
    bool takeMeal(std::string_view clip);

    KeptAnimal& animal_;
    bool someThingDragged_ = false;

private:
    void onStateChanged();
    void onDragCollide() { onDragCollide_ = true; }
    void onSomeThingDragged() { someThingDragged_ = true; }
    Schedule createAwaySchedule() const;
    // Its own tile is always among them.
    std::vector<Point> placesAround() const;

    bool isStateChanged_ = false;
    bool prevStateWait_ = false;
    bool onDragCollide_ = false;
};

}  // namespace wrenholt
