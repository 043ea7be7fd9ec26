/*
 * Adds farm animals and pets to the mix as two separate features. Each move looks at what lives in
 * the world now, buys an animal or a house if one is wanting, and otherwise does one thing with
 * what is there. Feed that runs out is got by a cheat command, which uses up the move. The notes
 * put names, places and counts into the keys, so that a difference in any of them shows as well as
 * one in the state.
 */
#include "core/commands/game_action_processor.h"
#include "core/startup/game_context.h"
#include "core/startup/shortcuts.h"
#include "display/world/world.h"
#include "economy/shop/game_shop_utils.h"
#include "economy/storage/storage_manager.h"
#include "guidance/cheats/cheat_manager.h"
#include "mix.h"
#include "objects/animals/animal_base.h"
#include "objects/animals/pet_animal_base.h"
#include "objects/animals/pet_house_base.h"
#include "objects/animals/wild_animal_base.h"
#include "objects/farm/wild_object_base.h"
#include "objects/model/object_commands.h"

namespace wrenholt {
namespace {

// Leaves out those already being removed, which are still among the world's objects but must not
// be given further commands.
template <class Kind>
std::vector<Kind*> living() {
    std::vector<Kind*> all = GameContext::world->objects.getAllByClass<Kind>();
    std::erase_if(all, [](const Kind* one) { return one->inProcessRemoving; });
    return all;
}

void buyIfPossible(const char* name) {
    if (GameShopUtils::isEnoughToBuy(*itemNamed(name), Command::CREATE, ShowMessage::no))
        buy(*itemNamed(name));
}

// False if he had to get some first.
bool hasFeedFor(const KeptAnimal& animal) {
    if (StorageManager::instance().hasItemInStorage(animal.feedProduct().id)) return true;
    CheatManager::instance().performCustomCommand("addItem", {animal.feedProduct().itemName, "5"});
    return false;
}

void seeToAnimals(std::mt19937& random) {
    const auto luck = random() % 100;
    // Luck from 0 to 4 goes to a wild animal. If there is none, it falls through to buying, as 5
    // to 9 do: a chicken if odd, a cow if even.
    const auto wild = living<WildAnimalBase>();
    if (luck < 5 && !wild.empty()) return wild[0]->executeSmartAction();
    const auto animals = living<AnimalBase>();
    if (animals.empty() || luck < 10) return buyIfPossible(luck % 2 ? "baby_chicken" : "cow");
    AnimalBase& animal = *animals[random() % animals.size()];
    // From 10 to 12 the animal is sold and from 13 to 24 it is moved. The rest depends on its
    // state: work is sped up, and a finished product is looked at before the feed, so that none is
    // fetched for an animal that does not need it yet.
    if (luck < 13)
        sendCommand(Command::SELL, animal);
    else if (luck < 25)
        sendCommand(Command::MOVE, animal, animal.getMoveAction());
    else if (animal.isWorking())
        luck % 2 ? animal.speedUpByPremiumCurrency() : animal.speedUpBySpeedMixture();
    else if (animal.isProductCompleted() || hasFeedFor(animal))
        animal.executeSmartAction();
}

void seeToPets(std::mt19937& random) {
    const auto houses = living<PetHouseBase>();
    if (houses.empty()) return buyIfPossible("pet_house");
    const auto pets = living<PetAnimalBase>();
    if (pets.empty()) return buyIfPossible(random() % 2 ? "dog" : "cat");
    const auto wild = living<WildObjectBase>();
    // The second draw is made only if the pet has energy and something wild is there. Half of
    // these moves send it picking, the others go on below.
    if (pets[0]->petEnergy() > 0 && !wild.empty() && random() % 2)
        return wild[random() % wild.size()]->petPick(*pets[0]);
    if (pets[0]->isWALKING()) return pets[0]->speedUpByPremiumCurrency();
    // With feed at hand, three draws in four go to the pet and one to the bowl. houses[0] exists,
    // since an empty list has returned above.
    if (hasFeedFor(*pets[0])) random() % 4 ? pets[0]->executeSmartAction() : houses[0]->onAddFoodAction();
}

void notePets(std::map<std::string, int64_t>& has) {
    for (const PetAnimalBase* pet : living<PetAnimalBase>())
        has[fmt::format("{} with {} energy", pet->itemName(), pet->petEnergy())] = pet->state();
    for (const PetHouseBase* house : living<PetHouseBase>())
        has["bowls"] = house->hasFood() + house->foolFood();
}

void noteAnimals(std::map<std::string, int64_t>& has) {
    for (const AnimalBase* animal : living<AnimalBase>())
        has[fmt::format("{} {} after {} meals at home in {}, {}", animal->itemName(), animal->objectDBID(),
                        animal->madeFeeds(), animal->home().x, animal->home().y)] = animal->state();
}

const Mix animalsInMix(seeToAnimals, noteAnimals), petsInMix(seeToPets, notePets);

}  // namespace
}  // namespace wrenholt
