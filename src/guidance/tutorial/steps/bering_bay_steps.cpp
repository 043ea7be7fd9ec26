#include "guidance/tutorial/steps/wrenholt_tutor_steps_provider.h"

namespace wrenholt {

TutorSteps WrenholtTutorStepsProvider::getBeringTutorSteps() {
    // TODO(quests/locations): the bay's four steps
    return {};
}

}  // namespace wrenholt
