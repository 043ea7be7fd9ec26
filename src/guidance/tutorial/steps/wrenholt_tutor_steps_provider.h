// The steps of the three tutorials, newly made and in their order. Making them touches nothing of the game.
#pragma once

#include "guidance/tutorial/tutor_step.h"

namespace wrenholt {

struct WrenholtTutorStepsProvider {
    static TutorSteps getBaseTutorSteps();
    static TutorSteps getBeringTutorSteps();
    static TutorSteps getRelicTutorSteps();
};

template <class... Steps>
TutorSteps makeSteps() {
    TutorSteps steps;
    (steps.push_back(std::make_unique<Steps>()), ...);
    return steps;
}

}  // namespace wrenholt
