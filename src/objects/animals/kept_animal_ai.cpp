/*
 * Turns what happens to an animal into what it does next. The event handlers only raise flags;
 * gatherConditions offers these as named conditions that can break off the running schedule, and
 * selectNewSchedule uses them up when the next one is chosen. It sends a fed animal out of the way
 * first and otherwise leaves the choice to selectOwnSchedule. The builders below it put schedules
 * together from clips, poses and walks.
 */
#include "objects/animals/kept_animal_ai.h"

#include "core/data/log.h"
#include "core/startup/game_context.h"
#include "core/startup/game_event_manager.h"
#include "display/world/world.h"
#include "objects/animals/kept_animal.h"
#include "tessel/data/random.h"

namespace wrenholt {
namespace {

// The list must hold at least one place, since the draw is used as an index at once.
Point anyOf(const std::vector<Point>& places) {
    return places[tessel::randomInt(0, static_cast<int>(places.size()))];
}

}  // namespace

// ---- What it notices ----

KeptAnimalAi::KeptAnimalAi(KeptAnimal& animal) : animal_(animal) {
    animal.onStateChanged.add(this, &KeptAnimalAi::onStateChanged);
    animal.onDragCollide.add(this, &KeptAnimalAi::onDragCollide);
    GameContext::eventManager->onSomeThingDragged.add(this, &KeptAnimalAi::onSomeThingDragged);
}

void KeptAnimalAi::cleanUp() {
    AiBase::cleanUp();
    markGone();  // it hears nothing any more
}

void KeptAnimalAi::onStateChanged() {
    isStateChanged_ = true;
    // True after a change from waiting to fed, false after the way back, so takeMeal can tell a
    // fresh meal from other changes.
    prevStateWait_ = animal_.previousState() == KeptAnimal::STATE_WAIT;
}

void KeptAnimalAi::gatherConditions(AiContext& context) {
    if (animal_.isHeld()) context.conditions.push_back(CONDITION_IN_DRAG);
    if (isStateChanged_) context.conditions.push_back(CONDITION_STATE_CHANGED);
    // A hungry animal is not disturbed by a collision; its flag stays up until the next choice of
    // a schedule clears it.
    if (onDragCollide_ && animal_.isFed()) context.conditions.push_back(ON_DRAG_COLLIDE);
}

bool KeptAnimalAi::hasLostHome() const {
    if (!someThingDragged_ || !animal_.needChangeHome()) return false;
    Log::d(fmt::format("Current Home settings: ({}, {}) True", animal_.home().x, animal_.home().y));
    return true;
}

bool KeptAnimalAi::takeMeal(std::string_view clip) {
    // The flag is exchanged last, so it is used up only if the animal is fed and has the clip.
    return animal_.isFed() && animal_.hasAnimation(clip) && std::exchange(prevStateWait_, false);
}

// ---- What it does ----

KeptAnimalAi::Schedule KeptAnimalAi::selectNewSchedule(AiContext&) {
    // Without a model nothing is used up: the flags wait until there is one.
    if (!animal_.model) return nullptr;
    if (std::exchange(isStateChanged_, false) && animal_.isMoving()) animal_.stop();
    // Cleared even if the animal is hungry or held, so an old collision can't send it away later.
    if (std::exchange(onDragCollide_, false)) {
        if (animal_.isMoving()) animal_.stopMove(MobileObjectBase::Arrived::no);
        if (animal_.isFed() && !animal_.isHeld()) return createAwaySchedule();
    }
    return selectOwnSchedule();
}

KeptAnimalAi::Schedule KeptAnimalAi::scheduleUntil(const Conditions& interrupts) {
    auto schedule = std::make_shared<AiSchedule>();
    schedule->addInterrupts(interrupts);
    return schedule;
}

KeptAnimalAi::Schedule KeptAnimalAi::createHeldSchedule() {
    isCompletedAnimDragStart = true;
    auto schedule = std::make_shared<AiSchedule>();
    // Turned round: the schedule ends as soon as the condition is no longer gathered, that is,
    // when the player lets go.
    schedule->addInterrupts({CONDITION_IN_DRAG}, AiSchedule::Interrupt::ifNotTrue);
    return schedule;
}

KeptAnimalAi::Schedule KeptAnimalAi::createAwaySchedule() const {
    const Schedule schedule = scheduleUntil({CONDITION_STATE_CHANGED, CONDITION_IN_DRAG, ON_DRAG_COLLIDE});
    schedule->add<AiTaskGoToPosition>(animal_, anyOf(placesAround()), AiCharacterTask::Pace::run,
                                      MobileObjectBase::Occupied::goInto);
    return schedule;
}

void KeptAnimalAi::addClip(AiSchedule& schedule, std::string_view pattern, int repeats) const {
    // Zero repeats add nothing, so a caller may pass a drawn number unchecked.
    if (repeats != 0) schedule.add<AiCharacterPlayAnimation>(animal_, std::string(pattern), 0, repeats);
}

void KeptAnimalAi::addPose(AiSchedule& schedule, std::string_view start, std::string_view pose,
                           int repeats) const {
    schedule.add<AiCharacterPlayAnimation>(animal_, std::string(start), 0, 1, std::string(pose));
    addClip(schedule, pose, repeats);
}

void KeptAnimalAi::addStroll(AiSchedule& schedule, AiTaskGoToPosition::SavePosition savePosition) const {
    using Pace = AiCharacterTask::Pace;
    const std::vector<Point> places = placesAround();
    // A single place is its own tile, so there is nowhere to stroll.
    if (places.size() < 2) return;
    schedule.add<AiTaskGoToPosition>(animal_, anyOf(places),
                                     tessel::randomShare() <= 0.2f ? Pace::run : Pace::walk,
                                     MobileObjectBase::Occupied::goInto, savePosition);
}

std::vector<Point> KeptAnimalAi::placesAround() const {
    std::vector<Point> places;
    const int radius = animal_.meta().movementsRadius();
    for (const auto& cell : GameContext::world->map.findContinuousPassableCellsInARadius(animal_, radius))
        places.push_back({cell.x, cell.y});
    return places;
}

}  // namespace wrenholt
