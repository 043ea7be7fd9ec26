// The mind of a farm animal: it eats and strolls about while it is fed, sleeps when its product is ready, and
// stands waiting when it is hungry.
#pragma once

#include "objects/animals/kept_animal_ai.h"

namespace wrenholt {

class AnimalAi final : public KeptAnimalAi {
public:
    using KeptAnimalAi::KeptAnimalAi;

private:
    Schedule selectOwnSchedule() override;
    Schedule createWanderSchedule(AiTaskGoToPosition::SavePosition savePosition);
    Schedule createIdleSchedule();
};

}  // namespace wrenholt
