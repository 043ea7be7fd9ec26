/*
 * Answers searches over the objects that stand on the estate and the items under its fog. Two maps
 * from id to shared pointer own them, and most searches walk one of these with a small test, so
 * their results come by rising ids. Beside them a second index leads from each task tag to plain
 * pointers, in the order of adding, and serves the searches by tag and the first one by name. Add
 * and Remove keep the index in step with the map of objects, so an object put straight into that
 * public map is not found by its tags.
 */
#include "display/world/world_objects.h"

#include "core/config/dynamic_config.h"
#include "core/startup/game_context.h"
#include "economy/shop/game_shop_utils.h"
#include "objects/model/i_can_produce.h"
#include "objects/model/object_base.h"
#include "objects/model/pseudo_fog_item.h"

namespace wrenholt {
namespace {

// Among several matches the lowest id wins, because the map is walked by key. Negative ids, which
// objects unknown to the server have, therefore come before positive ones.
template <class Thing, class Test>
Thing* firstOf(const std::map<int, std::shared_ptr<Thing>>& things, Test test) {
    for (const auto& [id, thing] : things)
        if (test(*thing)) return thing.get();
    return nullptr;
}

template <class Thing, class Test>
std::vector<Thing*> allOf(const std::map<int, std::shared_ptr<Thing>>& things, Test test) {
    std::vector<Thing*> found;
    for (const auto& [id, thing] : things)
        if (test(*thing)) found.push_back(thing.get());
    return found;
}

// Tests of objects and of fog items alike
auto hasType(int id) {
    return [=](const auto& thing) { return thing.meta().id == id; };
}
// The test holds the view and not the text, so it must not outlive the name it was made from.
auto hasName(std::string_view name) {
    return [=](const auto& thing) { return thing.meta().itemName == name; };
}
auto hasTag(std::string_view tag) {
    return [=](const auto& thing) { return std::ranges::count(thing.meta().taskTagsAsList, tag) > 0; };
}

// A standing object is asked itself. The cast gives null for whatever doesn't produce, and that
// counts as no.
bool makes(const ObjectBase& obj, int typeId) {
    const auto* factory = dynamic_cast<const ICanProduce*>(&obj);
    return factory && factory->isFactory() && factory->canProduce(typeId);
}
// An item under fog has no factory to ask yet, so its class and the shop's data decide.
bool makes(const PseudoFogItem& item, int typeId) {
    return item.meta().superClass == "factory_base" &&
           GameShopUtils::getFactoryProduceItem(item.meta().id, typeId);
}
// Three ways count: the thing makes the item, has it as its shop product or leaves it as its
// reward. The last two are names, and one that the config doesn't know matches nothing.
auto gives(int typeId) {
    return [=](const auto& thing) {
        const auto isIt = [&](const std::string& name) {
            const ItemMeta* meta = GameContext::dynamicConfig->getItemMetaByName(name);
            return meta && meta->id == typeId;
        };
        return makes(thing, typeId) || isIt(thing.meta().shopProduct) || isIt(thing.meta().rewardItem);
    };
}

}  // namespace

// The typeid of a reference is that of the object's real class, and equality leaves out derived
// ones. The static_cast in getAllByClass relies on this.
bool WorldObjects::isOfClass(const ObjectBase& object, const std::type_info& kind) {
    return typeid(object) == kind;
}

bool WorldObjects::isOn(const ObjectBase& obj, Land land) {
    return land == Land::any || obj.isInReach();
}

bool WorldObjects::Contains(const ObjectBase& obj) const {
    return objects.contains(obj.objectDBID());
}

void WorldObjects::Add(std::shared_ptr<ObjectBase> obj) {
    const auto [place, isNew] = objects.try_emplace(obj->objectDBID(), obj);
    // Without this return the tags would lead to an object that the map doesn't own, and adding
    // the same object twice would count it twice.
    if (!isNew) return;
    for (const std::string& tag : obj->taskTagsAsList())
        objectsByTaskTag_[tag].push_back(obj.get());
}

void WorldObjects::Remove(const ObjectBase& obj) {
    // Compares the object and not just its id, so another one that has the same id stays.
    if (getById(obj.objectDBID()) != &obj) return;
    // The tags go first, since erasing from the map may destroy the object that obj refers to.
    // They must still be the tags it was added with, or a dead pointer stays in the index.
    for (const std::string& tag : obj.taskTagsAsList())
        std::erase(objectsByTaskTag_[tag], &obj);
    objects.erase(obj.objectDBID());
}

ObjectBase* WorldObjects::getById(int id) const {
    const auto found = objects.find(id);
    return found == objects.end() ? nullptr : found->second.get();
}

ObjectBase* WorldObjects::getFirstByTypeID(int typeID) const {
    // The id is turned into a name so that the tag index can be used instead of a walk through all
    // objects.
    const ItemMeta* item = GameContext::dynamicConfig->getItemMetaById(typeID);
    return item ? getFirstByItemName(item->itemName) : nullptr;
}

WorldObjects::Objects WorldObjects::getAllByTypeID(int typeID) const {
    return allOf(objects, hasType(typeID));
}

ObjectBase* WorldObjects::getFirstByCoords(int x, int y) const {
    return firstOf(objects, [&](const ObjectBase& obj) { return obj.getPosition2D() == Point{x, y}; });
}

// The name of an item is one of its tags.
ObjectBase* WorldObjects::getFirstByItemName(std::string_view name, Land land) const {
    // The tagged ones lie in order of adding, so all are looked at to find the lowest id: of 12, 7
    // and 9 it is 7. The name is compared as well, since an object may bear this tag without being
    // that item.
    ObjectBase* first = nullptr;
    for (ObjectBase* obj : tagged(name))
        if ((!first || obj->objectDBID() < first->objectDBID()) && obj->itemName() == name &&
            isOn(*obj, land))
            first = obj;
    return first;
}

WorldObjects::Objects WorldObjects::getObjectsByItemName(std::string_view name, Land land) const {
    return allOf(objects, [&](const ObjectBase& obj) { return obj.itemName() == name && isOn(obj, land); });
}

ObjectBase* WorldObjects::getFirstByQuestTag(std::string_view tag, Land land) const {
    return firstOf(objects, [&](const ObjectBase& obj) { return hasTag(tag)(obj) && isOn(obj, land); });
}

WorldObjects::Objects WorldObjects::getObjectsByTaskTag(std::string_view tag, Land land) const {
    Objects found;
    for (ObjectBase* obj : tagged(tag))
        if (isOn(*obj, land)) found.push_back(obj);
    return found;
}

int WorldObjects::countByTaskTag(std::string_view tag) const {
    return static_cast<int>(tagged(tag).size());
}

// The view points into the index and holds only until the objects of this tag change. A lookup
// with find adds no entry for an unknown tag.
std::span<ObjectBase* const> WorldObjects::tagged(std::string_view tag) const {
    const auto found = objectsByTaskTag_.find(tag);
    if (found == objectsByTaskTag_.end()) return {};
    return found->second;
}

WorldObjects::Objects WorldObjects::getProducers(int typeId, Land land) const {
    return allOf(objects, [&](const ObjectBase& obj) { return gives(typeId)(obj) && isOn(obj, land); });
}

WorldObjects::Objects WorldObjects::getHighObjects() const {
    return allOf(objects, [](const ObjectBase& obj) { return obj.meta().isHighObject; });
}

// ---- Under the fog ----

PseudoFogItem* WorldObjects::getFirstFogObjectByItemName(std::string_view itemName) const {
    return firstOf(objectsFogItems, hasName(itemName));
}

WorldObjects::FogItems WorldObjects::getFogObjectsByItemName(std::string_view itemName) const {
    return allOf(objectsFogItems, hasName(itemName));
}

PseudoFogItem* WorldObjects::getFirstFogObjectsByTaskTag(std::string_view tag) const {
    return firstOf(objectsFogItems, hasTag(tag));
}

WorldObjects::FogItems WorldObjects::getFogObjectsByTaskTag(std::string_view tag) const {
    return allOf(objectsFogItems, hasTag(tag));
}

WorldObjects::FogItems WorldObjects::getFogObjectsByTypeId(int metaID) const {
    return allOf(objectsFogItems, hasType(metaID));
}

WorldObjects::FogItems WorldObjects::getFogProducers(int typeId) const {
    return allOf(objectsFogItems, gives(typeId));
}

}  // namespace wrenholt
