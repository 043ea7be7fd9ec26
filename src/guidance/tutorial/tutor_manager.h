// Leads a new player through the first steps.
// TODO(guidance/tutorial): everything but what others ask
#pragma once

#include "core/startup/singleton.h"

namespace wrenholt {

class TutorManager : public Singleton<TutorManager> {
public:
    bool isLoaded() const { return true; }
    bool isCompletedBaseTutor() const { return true; }
    bool tutorIsActive() const { return false; }
};

}  // namespace wrenholt
