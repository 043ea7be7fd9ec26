// A tutorial with a step that the player never completes.
#pragma once

#include "guidance/tutorial/tutor_manager.h"

namespace wrenholt {

inline void beginEndlessTutorial() {
    struct EndlessStep : ITStep {
        std::string_view id() const override { return "endless"; }
        void start() override {}
        void stop() override {}
    };
    TutorSteps steps;
    steps.push_back(std::make_unique<EndlessStep>());
    TutorManager::instance().addTutor(TutorManager::BASE_TUTOR_TYPE, std::move(steps));
    TutorManager::instance().executeTutor(TutorManager::BASE_TUTOR_TYPE);
}

}  // namespace wrenholt
