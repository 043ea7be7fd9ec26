/*
 * Makes objects from item definitions and answers questions about those definitions. The
 * constructor hands the manager to one function per feature, and the makers in kinds_ and pieces_
 * are later looked up by the class name worked out from a definition. The queries read
 * GameContext::dynamicConfig, which must be set before they are called, and return pointers to its
 * definitions. Most go by the definitions alone, but finding producers may build an object just to
 * ask it. The check at the end counts names in the definitions that no item bears.
 */
#include "objects/model/object_manager.h"

#include "core/config/dynamic_config.h"
#include "core/data/log.h"
#include "core/data/string_helper.h"
#include "core/startup/game_context.h"
#include "objects/model/i_can_produce.h"
#include "objects/model/produce_build.h"

namespace wrenholt {

// Each stands in the folder of its feature.
using AddObjects = void(ObjectManager& kinds);
// AddObjects is a function type, so these lines declare functions. A new feature needs a line here
// and a call in the constructor, or its objects can't be made.
AddObjects addAnimalObjects;
AddObjects addBoatObjects;
AddObjects addBubblesObjects;
AddObjects addBuildingObjects;
AddObjects addCharacterObjects;
AddObjects addCombinationsObjects;
AddObjects addDoublesObjects;
AddObjects addDecorObjects;
AddObjects addDraftsmanObjects;
AddObjects addFactoryObjects;
AddObjects addFarmObjects;
AddObjects addHelperObjects;
AddObjects addModelObjects;
AddObjects addPostObjects;
AddObjects addShipmentObjects;
AddObjects addSpecialObjects;

ObjectManager::ObjectManager() {
    addModelObjects(*this);
    addFarmObjects(*this);
    addBuildingObjects(*this);
    addBoatObjects(*this);
    addDecorObjects(*this);
    addDraftsmanObjects(*this);
    addFactoryObjects(*this);
    addPostObjects(*this);
    addShipmentObjects(*this);
    addHelperObjects(*this);
    addSpecialObjects(*this);
    addCharacterObjects(*this);
    addAnimalObjects(*this);
    addCombinationsObjects(*this);
    addDoublesObjects(*this);
    addBubblesObjects(*this);
}

namespace {

// Some items have a class of their own, whatever their definitions say.
std::string classNameOf(const ItemMeta& meta) {
    // The id is looked at first, so item 30100 is a "LandingPier" even if its superClass says
    // otherwise.
    switch (meta.id) {
        case 150002:
            return "BoatBuilding";
        case 30100:
            return "LandingPier";
        case 150010:
            return "LandingPierBig";
        case 150003:
            return "LandingPierSmall";
        default:
            return StringHelper::toCamelCase(meta.superClass, FirstLetter::upperCase);
    }
}

}  // namespace

// Null, with a warning in the log, when no maker is known for the class. Callers have to check.
std::shared_ptr<ObjectBase> ObjectManager::createNewObjectBase(const ItemMeta& meta) {
    const auto kind = instance().kinds_.find(classNameOf(meta));
    if (kind != instance().kinds_.end()) return kind->second(meta);
    Log::w(fmt::format("{} can't stand anywhere: its class is \"{}\"", meta.itemName, meta.superClass),
           LogTag::WORLD);
    return nullptr;
}

// Null without a warning, unlike createNewObjectBase(), when the class has no piece.
std::shared_ptr<MiniObjectBase> ObjectManager::createNewMiniObjectBase(const ItemMeta& meta) {
    const auto piece = instance().pieces_.find(classNameOf(meta));
    return piece == instance().pieces_.end() ? nullptr : piece->second(meta);
}

// ---- Items ----

namespace {

// Walks through all items on each call, so it is better not used every frame. The result keeps the
// order of allItemsByName.
template <class Test>
ObjectManager::Metas allWith(Test test) {
    ObjectManager::Metas metas;
    for (const auto& [name, meta] : GameContext::dynamicConfig->allItemsByName)
        if (test(*meta)) metas.push_back(meta);
    return metas;
}

// "First" means first in the order the list was gathered, and null stands for an empty list.
const ItemMeta* firstOf(const ObjectManager::Metas& metas) {
    return metas.empty() ? nullptr : metas.front();
}

// Definitions refer to items by name while callers ask by id. A name that no item bears simply
// doesn't match.
bool hasId(std::string_view itemName, int id) {
    const ItemMeta* meta = GameContext::dynamicConfig->getItemMetaByName(itemName);
    return meta && meta->id == id;
}

}  // namespace

ObjectManager::Metas ObjectManager::getAllMetasByTaskTag(std::string_view taskTag) {
    const DynamicConfig& config = *GameContext::dynamicConfig;
    Metas metas;
    // Uses the index by tag instead of a walk through all items. An unknown tag gives an empty
    // list, and names without an item are left out.
    if (const auto* names = config.optimizedTaskTags.find(taskTag))
        for (const std::string& name : *names)
            if (const ItemMeta* meta = config.getItemMetaByName(name)) metas.push_back(meta);
    return metas;
}

const ItemMeta* ObjectManager::getFirstMetaByTaskTag(std::string_view taskTag) {
    return firstOf(getAllMetasByTaskTag(taskTag));
}

ObjectManager::Metas ObjectManager::getAllMetasByClassName(std::string_view className) {
    // Compares superClass as it is written, not the result of classNameOf(). Items given a class
    // by their id are still found under their superClass.
    return allWith([&](const ItemMeta& meta) { return meta.superClass == className; });
}

const ItemMeta* ObjectManager::getFirstMetaByClassName(std::string_view className) {
    return firstOf(getAllMetasByClassName(className));
}

// ---- Producers ----

ObjectManager::Metas ObjectManager::getAllProducerTypes(int productId) {
    return allWith([&](const ItemMeta& meta) {
        // Without canProduce the definition is enough to answer: the product is sold by the item
        // or given as a reward.
        if (!meta.canProduce) return canCreateItem(meta, productId) || canGiveItemAsReward(meta, productId);
        // Made only to be asked and dropped when the test returns. This happens for each item with
        // canProduce, which makes the query a costly one.
        const std::shared_ptr<ObjectBase> object = createNewObjectBase(meta);
        const auto* producer = dynamic_cast<const ICanProduce*>(object.get());
        return producer && producer->canProduce(productId);
    });
}

bool ObjectManager::canCreateItem(const ItemMeta& producer, int productId) {
    return hasId(producer.shopProduct, productId);
}

// True if the product is the main reward or any one of the names listed in otherRewardItems.
bool ObjectManager::canGiveItemAsReward(const ItemMeta& producer, int productId) {
    return hasId(producer.rewardItem, productId) ||
           std::ranges::any_of(ProduceBuild(producer.otherRewardItems).names(),
                               [&](const std::string& name) { return hasId(name, productId); });
}

// ---- Stages of buildings ----

const ItemMeta* ObjectManager::getBuildingPreviousStage(std::string_view buildingItemName) {
    // A produceBuild may name several buildings, so its list of names is searched. If several
    // items lead to the same building, the first in allItemsById is taken.
    for (const auto& [id, meta] : GameContext::dynamicConfig->allItemsById)
        if (!meta->produceBuild.empty() &&
            std::ranges::count(ProduceBuild(meta->produceBuild).names(), buildingItemName) > 0)
            return meta;
    return nullptr;
}

// Definitions may lead round in a circle, so each stage counts once.
ObjectManager::Metas ObjectManager::getAllBuildingsStages(std::string_view buildingItemName) {
    Metas stages;
    const ItemMeta* stage = getBuildingPreviousStage(buildingItemName);
    // Goes backwards, nearest stage first: if A becomes B and B becomes C, asking for C gives B,
    // then A. The building asked about is never in the list itself.
    while (stage && stage->itemName != buildingItemName && std::ranges::count(stages, stage) == 0) {
        stages.push_back(stage);
        stage = getBuildingPreviousStage(stage->itemName);
    }
    return stages;
}

ObjectManager::Metas ObjectManager::getAllBuildingsFutureStages(const ItemMeta& item) {
    Metas stages;
    const ItemMeta* stage = &item;
    // Goes forwards: with A, B and C as above, asking for A gives B, then C. It ends at a stage
    // that needs no count, at a name without an item, or on coming back to the start or to a stage
    // already listed.
    while (stage->needCountProduce) {
        stage = GameContext::dynamicConfig->getItemMetaByName(stage->produceBuild);
        if (!stage || stage == &item || std::ranges::count(stages, stage) > 0) break;
        stages.push_back(stage);
    }
    return stages;
}

// ---- Checking the definitions ----

namespace {

// {"drop": {"pick": [{"items": [{"coins": {}}]}]}} names "coins".
void addItemNames(const tessel::Json& state, std::vector<std::string>& names) {
    // Names are gathered as often as they occur, without sorting out repeats.
    for (const auto& [key, rules] : state.members())
        for (const auto& [command, groups] : rules.members())
            for (const tessel::Json& group : groups)
                for (const tessel::Json& items : group["items"])
                    for (const auto& [name, amount] : items.members())
                        names.push_back(name);
}

int checkUnexistanceItems(const ItemMeta& meta) {
    std::vector<std::string> names;
    for (const tessel::Json& state : meta.objectStates)
        addItemNames(state, names);
    // Takes out the names that have an item, so what remains is missing. One missing name used in
    // two places is logged twice and counts as 2.
    std::erase_if(
        names, [](const std::string& name) { return GameContext::dynamicConfig->getItemMetaByName(name); });
    for (const std::string& name : names)
        Log::e(fmt::format("missed item : {}; from config of {}", name, meta.itemName));
    return static_cast<int>(names.size());
}

}  // namespace

// Returns the number of missing uses over all items, so 0 means that each name found in the object
// states has its item. Nothing is changed or stopped by a miss.
int ObjectManager::checkItems() {
    const auto& items = GameContext::dynamicConfig->allItemsByName;
    Log::w("start check items");
    int missing = 0;
    for (const auto& [name, meta] : items)
        missing += checkUnexistanceItems(*meta);
    Log::w(fmt::format("checked {} names.", items.size()));
    return missing;
}

}  // namespace wrenholt
