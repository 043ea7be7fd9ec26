// The classes of animals, pets and their house, and their commands.

#include "core/commands/game_actions.h"
#include "objects/animals/animal_base.h"
#include "objects/animals/pet_animal_base.h"
#include "objects/animals/pet_house_base.h"
#include "objects/animals/wild_animal_base.h"
#include "objects/farm/wild_object_base.h"
#include "objects/model/object_commands.h"
#include "objects/model/object_manager.h"

namespace wrenholt {

void addAnimalObjects(ObjectManager& kinds) {
    kinds.add<AnimalBase>("AnimalBase");
    kinds.add<PetAnimalBase>("PetAnimalBase");
    kinds.add<PetHouseBase>("PetHouseBase");
    kinds.add<WildAnimalBase>("WildAnimalBase");
}

void addAnimalCommands(GameActions& commands) {
    commands.add(Command::PETS_ADD_FOOD_TO_BOWL, {}, forObject(&PetHouseBase::processLocalOnAddFoodAction));
    commands.add(Command::PETS_ANIMAL_FEED, {}, forObject(&PetAnimalBase::processLocalOnPetsAnimalFeed));
    commands.add(Command::PET_TIME_LIFE_FINISH, {.takes = {Variable::unheard("quantity")}},
                 forObject(&PetAnimalBase::processLocalPetTimeLifeFinish));
    // Does nothing here, and no window sends it: the names that pets have on other servers are only kept.
    commands.add(Command::PET_CHANGE_NAME, {});
    commands.add(Command::PET_PICK,
                 {.takes = {Variable::id("pet"), Variable::id("chops"), Variable::unheard("icd"),
                            Variable::unheard("quantity")},
                  .canBeFrozen = false},
                 forObject(&WildObjectBase::processLocalPetPick));
}

}  // namespace wrenholt
