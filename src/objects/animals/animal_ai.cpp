/*
 * Chooses what a farm animal does next and builds it as a schedule of clips, poses and strolls. A
 * fed animal that isn't held wanders; a hungry, finished or held one gets the idle schedule. Both
 * take the end of a drag from the same flag, so whichever is built first plays the landing.
 */
#include "objects/animals/animal_ai.h"

#include "display/models/animation_names.h"
#include "objects/animals/animal_base.h"

namespace wrenholt {

AnimalAi::Schedule AnimalAi::selectOwnSchedule() {
    using Save = AiTaskGoToPosition::SavePosition;
    if (!animal_.isFed() || animal_.isHeld()) return createIdleSchedule();
    return createWanderSchedule(hasLostHome() ? Save::yes : Save::no);
}

AnimalAi::Schedule AnimalAi::createWanderSchedule(AiTaskGoToPosition::SavePosition savePosition) {
    someThingDragged_ = false;
    const Schedule schedule = scheduleUntil({CONDITION_STATE_CHANGED, CONDITION_IN_DRAG, ON_DRAG_COLLIDE});
    // Reading the flag clears it, so the landing plays once. An animal just put down isn't asked
    // about a meal in this schedule.
    if (std::exchange(isCompletedAnimDragStart, false)) {
        addClip(*schedule, AnimationNames::DRAG_FINISH);
    } else if (takeMeal(AnimationNames::SLEEP_IDLE)) {
        addClip(*schedule, AnimationNames::EAT);
        addClip(*schedule, AnimationNames::JUMP, 2);
    }
    addClip(*schedule, AnimationNames::IDLE, 3);
    addStroll(*schedule, savePosition);
    return schedule;
}

AnimalAi::Schedule AnimalAi::createIdleSchedule() {
    // A held animal without a clip for hanging goes on below and is treated as if it stood on the
    // ground.
    if (animal_.isHeld() && animal_.hasAnimation(AnimationNames::DRAG_IDLE)) {
        const Schedule schedule = createHeldSchedule();
        addPose(*schedule, AnimationNames::DRAG_START, AnimationNames::DRAG_IDLE,
                AnimationPlayer::TAKE_FROM_CONFIG);
        return schedule;
    }
    const Schedule schedule = scheduleUntil({CONDITION_STATE_CHANGED, CONDITION_IN_DRAG, ON_DRAG_COLLIDE});
    if (std::exchange(isCompletedAnimDragStart, false)) addClip(*schedule, AnimationNames::DRAG_FINISH);
    // Without a sleep clip a tired animal stands like a hungry one. That idle clip has no end, so
    // it takes one of the conditions above to finish the schedule.
    const bool isTired = animal_.state() == AnimalBase::STATE_PRODUCT_COMPLETED;
    if (isTired && animal_.hasAnimation(AnimationNames::SLEEP_IDLE))
        addPose(*schedule, AnimationNames::SLEEP_START, AnimationNames::SLEEP_IDLE,
                AnimationPlayer::TAKE_FROM_CONFIG);
    else
        addClip(*schedule, AnimationNames::IDLE, AnimationPlayer::REPEAT_INFINITE);
    return schedule;
}

}  // namespace wrenholt
