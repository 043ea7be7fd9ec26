// The mind of a pet: it roams while it is fed and lies down when it is hungry. It comes when its house
// whistles, and runs to the wild growth that the player shows it as long as it has energy. A call is
// forgotten after a while.
#pragma once

#include "core/time/game_frame_timer.h"
#include "objects/animals/kept_animal_ai.h"

namespace wrenholt {

class PetAnimalBase;

class PetAi final : public KeptAnimalAi {
public:
    static constexpr const char* CONDITION_PET_HOUSE_PRESENT = "petHousePresent";
    static constexpr const char* CONDITION_GO_HOME = "goHome";
    static constexpr const char* CONDITION_GO_TO_PICK = "gotoPick";
    static constexpr const char* SOME_THING_DRAGGED = "someThingDragged";

    explicit PetAi(PetAnimalBase& pet);

private:
    void onAddedFoodToBowl(ObjectBase& house);
    void onCallPets(ObjectBase& house);
    void onCallPetsPick(ObjectBase& object);
    bool isCalledHome() const { return house_ && callPets_.isRunning(); }
    bool isCalledToPick() const;

    void gatherConditions(AiContext& context) override;
    Schedule selectOwnSchedule() override;
    Schedule createGoToPetHouseSchedule();
    void addRomp(AiSchedule& schedule) const;
    Schedule createGoToPickSchedule();
    void pick(ObjectBase* object);
    Schedule createWanderSchedule(AiTaskGoToPosition::SavePosition savePosition);
    Schedule createIdleSchedule();

    static constexpr float callSeconds = 15;

    PetAnimalBase& pet_;
    tessel::Handle<ObjectBase> house_, pickObject_;
    // A call holds while its timer runs.
    GameFrameTimer callPets_{callSeconds, 1}, callPetsToPick_{callSeconds, 1};
    bool foodJustAdded_ = false;
};

}  // namespace wrenholt
