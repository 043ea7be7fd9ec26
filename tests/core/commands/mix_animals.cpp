#include "core/commands/game_action_processor.h"
#include "core/startup/game_context.h"
#include "core/startup/shortcuts.h"
#include "display/world/world.h"
#include "economy/shop/game_shop_utils.h"
#include "economy/storage/storage_manager.h"
#include "mix.h"
#include "objects/animals/animal_base.h"
#include "objects/animals/wild_animal_base.h"
#include "objects/model/object_commands.h"

namespace wrenholt {
namespace {

template <class Kind>
std::vector<Kind*> living() {
    std::vector<Kind*> all = GameContext::world->objects.getAllByClass<Kind>();
    std::erase_if(all, [](const Kind* one) { return one->inProcessRemoving; });
    return all;
}

void buyIfPossible(const char* name, int x) {
    if (GameShopUtils::isEnoughToBuy(*itemNamed(name), Command::CREATE, ShowMessage::no))
        GameActionProcessor::actionsQueue().enqueueAction(Command::CREATE,
                                                          {{"className", name}, {"x", x}, {"y", 300}});
}

// The hedgehog and the first egg need nothing; feed is made or bought by others.
void seeToAnimals(std::mt19937& random) {
    const auto luck = random() % 100;
    if (const auto wild = living<WildAnimalBase>(); luck < 5 && !wild.empty())
        return wild[0]->executeSmartAction();
    const std::vector<AnimalBase*> animals = living<AnimalBase>();
    if (animals.empty() || luck < 10) return buyIfPossible(luck % 2 ? "baby_chicken" : "cow", 337);
    AnimalBase& animal = *animals[random() % animals.size()];
    if (luck < 13)
        sendCommand(Command::SELL, animal);
    else if (luck < 25)
        sendCommand(Command::MOVE, animal, animal.getMoveAction());
    else if (animal.isWorking())
        luck % 2 ? animal.speedUpByPremiumCurrency() : animal.speedUpBySpeedMixture();
    else if (animal.isProductCompleted() ||
             StorageManager::instance().getItemQuantity(animal.feedProduct().id) > 0)
        animal.executeSmartAction();
}

void noteAnimals(std::map<std::string, int64_t>& has) {
    for (const AnimalBase* animal : living<AnimalBase>())
        has[fmt::format("{} {} after {} meals at home in {}, {}", animal->itemName(), animal->objectDBID(),
                        animal->madeFeeds(), animal->home().x, animal->home().y)] = animal->state();
}

const Mix animalsInMix(seeToAnimals, noteAnimals);

}  // namespace
}  // namespace wrenholt
