/*
 * Decides what a pet does, from calls and from its own state. Whistles and things to pick start
 * timers, and gatherConditions reports them as conditions while they run, so that they break off
 * whatever the pet is doing. selectOwnSchedule then ranks the wishes: the house first, then
 * picking, then a stroll, and rest if nothing else applies. A schedule made for a call also
 * watches that its condition still holds, and ends with it.
 */
#include "objects/animals/pet_ai.h"

#include "core/data/log.h"
#include "core/startup/game_context.h"
#include "core/startup/game_event_manager.h"
#include "display/models/animation_names.h"
#include "objects/animals/pet_animal_base.h"
#include "objects/animals/pet_house_base.h"
#include "objects/farm/wild_object_base.h"
#include "tessel/data/random.h"

namespace wrenholt {
namespace {

constexpr std::string_view joy = "specialIdle1";

}  // namespace

// ---- What it notices ----

PetAi::PetAi(PetAnimalBase& pet) : KeptAnimalAi(pet), pet_(pet) {
    startDelay_ = 1.8f;
    GameEventManager& events = *GameContext::eventManager;
    events.onAddedFoodToBowl.add(this, &PetAi::onAddedFoodToBowl);
    events.onCallPets.add(this, &PetAi::onCallPets);
    events.onCallPetsPick.add(this, &PetAi::onCallPetsPick);
}

// The event names one house, and other pets' houses are ignored. Until gatherConditions has found
// this pet's house, house_ is empty and nothing matches. Food takes the place of a whistle that is
// still running.
void PetAi::onAddedFoodToBowl(ObjectBase& house) {
    if (&house != house_.get()) return;
    callPets_.reset();
    foodJustAdded_ = true;
}

void PetAi::onCallPets(ObjectBase& house) {
    if (&house != house_.get()) return;
    // Reset before the start, so that a repeated whistle counts from the beginning again.
    callPets_.reset();
    callPets_.start();
}

void PetAi::onCallPetsPick(ObjectBase& object) {
    if (pet_.petEnergy() <= 0) return;
    // The latest object replaces an earlier one; there is no queue.
    pickObject_ = object;
    callPetsToPick_.reset();
    callPetsToPick_.start();
}

bool PetAi::isCalledToPick() const {
    // Energy is asked for again, because it may be used up while the timer still runs.
    return callPetsToPick_.isRunning() && pet_.petEnergy() > 0;
}

void PetAi::gatherConditions(AiContext& context) {
    // Looked up only while none is known, so the condition is raised just in the round that finds
    // the house.
    if (PetHouseBase* found = house_ ? nullptr : pet_.getHouse()) {
        house_ = *found;
        context.conditions.push_back(CONDITION_PET_HOUSE_PRESENT);
    }
    KeptAnimalAi::gatherConditions(context);
    if (someThingDragged_) context.conditions.push_back(SOME_THING_DRAGGED);
    // A whistle raises this as long as its timer runs, but fresh food only once, as the flag is
    // cleared here. Nothing is raised while the house itself is being dragged.
    if (house_ && !house_->isInDrag && (isCalledHome() || (pet_.isHUNGRY() && foodJustAdded_))) {
        foodJustAdded_ = false;
        context.conditions.push_back(CONDITION_GO_HOME);
    }
    if (isCalledToPick()) context.conditions.push_back(CONDITION_GO_TO_PICK);
}

// ---- What it does ----

PetAi::Schedule PetAi::selectOwnSchedule() {
    using Save = AiTaskGoToPosition::SavePosition;
    if (!pet_.isHeld()) {
        if (isCalledHome()) return createGoToPetHouseSchedule();
        if (isCalledToPick()) return createGoToPickSchedule();
        // Asked before the flag is cleared below or in createWanderSchedule, since hasLostHome
        // depends on it. A hungry pet gets up only if its home is lost, and then the walk saves
        // the new position.
        const bool isHomeless = hasLostHome();
        if (pet_.isWALKING() || (pet_.isHUNGRY() && isHomeless))
            return createWanderSchedule(isHomeless ? Save::yes : Save::no);
    }
    // Left standing, it would break off the rest of a hungry pet again and again.
    someThingDragged_ = false;
    return createIdleSchedule();
}

// Needs house_, which isCalledHome has checked. A pet that is far off runs there; one beside the
// house ends the call if it is hungry, and otherwise romps or sits, with even chances.
PetAi::Schedule PetAi::createGoToPetHouseSchedule() {
    Log::d("PetAI->createGoToPetHouseSchedule");
    const Schedule schedule =
        scheduleUntil({CONDITION_STATE_CHANGED, CONDITION_IN_DRAG, CONDITION_GO_TO_PICK});
    schedule->addInterrupts({CONDITION_GO_HOME}, AiSchedule::Interrupt::ifNotTrue);
    if (!pet_.isNeighbourToObject(*house_)) {
        schedule->add<AiTaskGoToObject>(pet_, *house_, AiCharacterTask::Pace::run);
        // An errand still running would break off this run through CONDITION_GO_TO_PICK.
        callPetsToPick_.reset();
    } else if (pet_.isHUNGRY()) {
        callPets_.reset();
    } else if (tessel::randomShare() <= 0.5f) {
        addRomp(*schedule);
        callPets_.reset();
    } else {
        addPose(*schedule, AnimationNames::SIT_DOWN, AnimationNames::SIT_RELAX, 7);
    }
    return schedule;
}

// Two to four wanders with clips between them, depending on the draws.
void PetAi::addRomp(AiSchedule& schedule) const {
    const auto wander = [&] { schedule.add<AiTaskWander>(pet_, 3); };
    wander();
    if (tessel::randomShare() < 0.3f) {
        // Cut down to a whole number: a draw of 0.2 gives 0.62 and so no clip, 0.5 gives 1.55 and
        // one clip, and only draws from about 0.97 give three.
        addClip(schedule, AnimationNames::IDLE_SPECIAL, static_cast<int>(tessel::randomShare() * 3.1f));
        wander();
    }
    if (tessel::randomShare() < 0.2f) {
        addClip(schedule, AnimationNames::IDLE_SPECIAL, 2);
        wander();
    }
    wander();
    addClip(schedule, AnimationNames::IDLE);
}

PetAi::Schedule PetAi::createGoToPickSchedule() {
    Log::d("PetAI->createGoToPickchedule");
    const Schedule schedule = scheduleUntil({CONDITION_GO_HOME, CONDITION_STATE_CHANGED, CONDITION_IN_DRAG});
    schedule->addInterrupts({CONDITION_GO_TO_PICK}, AiSchedule::Interrupt::ifNotTrue);
    // If the object is gone, the schedule stays empty and the call ends, so the next choice falls
    // on something else. The callback holds its own handle, because pickObject_ may change during
    // the run.
    if (pickObject_)
        schedule->add<AiTaskGoToObject>(
            pet_, *pickObject_, AiCharacterTask::Pace::run,
            whileAlive(this, [this, object = pickObject_] { pick(object.get()); }));
    else
        callPetsToPick_.reset();
    return schedule;
}

// It may have been shown something else on its way; that comes next.
void PetAi::pick(ObjectBase* object) {
    // Sent to one bush and shown another on the way, the pet still picks the first, and the timer
    // keeps running for the second.
    if (object == pickObject_.get()) callPetsToPick_.reset();
    if (auto* wild = dynamic_cast<WildObjectBase*>(object)) wild->petPick(pet_);
}

PetAi::Schedule PetAi::createWanderSchedule(AiTaskGoToPosition::SavePosition savePosition) {
    Log::d("PetAI->createWanderSchedule");
    someThingDragged_ = false;
    const Schedule schedule = scheduleUntil({CONDITION_GO_HOME, CONDITION_STATE_CHANGED, CONDITION_IN_DRAG,
                                             ON_DRAG_COLLIDE, CONDITION_GO_TO_PICK});
    // The shake comes before the meal. As takeMeal is not asked in that case, the meal stays noted
    // for a later schedule.
    if (std::exchange(isCompletedAnimDragStart, false)) {
        addClip(*schedule, joy);
    } else if (takeMeal(AnimationNames::EAT)) {
        addClip(*schedule, AnimationNames::EAT);
        addClip(*schedule, joy, 2);
    }
    // Three chances in ten for the special idle, four for sitting and three for searching: a mood
    // of 0.5 sits down.
    if (const float mood = tessel::randomShare(); mood <= 0.3f)
        addClip(*schedule, AnimationNames::IDLE_SPECIAL, 3);
    else if (mood < 0.7f)
        addPose(*schedule, AnimationNames::SIT_DOWN, AnimationNames::SIT_RELAX, 4);
    else
        addClip(*schedule, AnimationNames::ANIMAL_SEARCH, 3);
    addStroll(*schedule, savePosition);
    return schedule;
}

PetAi::Schedule PetAi::createIdleSchedule() {
    Log::d("PetAi->createIdleSchedule");
    if (pet_.isHeld()) {
        const Schedule schedule = createHeldSchedule();
        addClip(*schedule, AnimationNames::IDLE, AnimationPlayer::TAKE_FROM_CONFIG);
        return schedule;
    }
    const Schedule schedule = scheduleUntil({CONDITION_IN_DRAG, CONDITION_GO_HOME, CONDITION_STATE_CHANGED,
                                             ON_DRAG_COLLIDE, CONDITION_GO_TO_PICK});
    if (std::exchange(isCompletedAnimDragStart, false)) addClip(*schedule, joy);
    // A model without the clip for lying down gets the endless idle below, which only an interrupt
    // ends.
    if (pet_.isHUNGRY() && pet_.hasAnimation(AnimationNames::LAY_START)) {
        // Only a resting hungry pet needs this, to check whether its home was taken.
        schedule->addInterrupts({SOME_THING_DRAGGED});
        addPose(*schedule, AnimationNames::LAY_START, AnimationNames::LAY_DOWN,
                AnimationPlayer::TAKE_FROM_CONFIG);
    } else {
        addClip(*schedule, AnimationNames::IDLE_SPECIAL, AnimationPlayer::REPEAT_INFINITE);
    }
    return schedule;
}

}  // namespace wrenholt
