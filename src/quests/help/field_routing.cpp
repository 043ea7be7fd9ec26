// Where the TaskHelper sends a player who looks for something that stands on the estate, or should: to an
// earlier stage of it, into the fog, to the shed, to the shop or to another location.
#include "core/startup/game_context.h"
#include "core/startup/shortcuts.h"
#include "core/time/timer_helper.h"
#include "display/world/world.h"
#include "economy/shop/game_shop_manager.h"
#include "economy/shop/shop_item.h"
#include "economy/storage/shed_manager.h"
#include "economy/storage/storage_manager.h"
#include "objects/farm/wild_object_base.h"
#include "objects/helpers/factory_helper_base.h"
#include "objects/model/object_manager.h"
#include "quests/help/task_helper.h"
#include "quests/locations/boat/boat_building.h"
#include "quests/locations/boat/boat_manager.h"
#include "quests/locations/location_manager.h"
#include "quests/tasks/task_goal.h"
#include "ui/windows/window_provider.h"
#include "ui/windows/windows_manager.h"

namespace wrenholt {
namespace {

ObjectBase* standing(std::string_view itemName) {
    return GameContext::world->objects.getFirstByItemName(itemName);
}

bool showUnderFog(const ItemMeta& item) {
    const PseudoFogItem* covered = GameContext::world->objects.getFirstFogObjectByItemName(item.itemName);
    if (covered) TaskHelper::highlightWay(*covered);
    return covered != nullptr;
}

bool showInShed(const ItemMeta& item) {
    if (!ShedManager::instance().hasObjectInShed(item)) return false;
    StorageManager::instance().openStorageWindow(&item);
    return true;
}

void showElsewhere(const ItemMeta& item, const Tip& tip) {
    tip.withText(TaskHelper::hintOf(item)).then([&item] {
        const bool isHome = LocationManager::instance().inHomeLocation();
        if (!isHome || !TaskHelper::showBoatBuilding(GameShopUtils::firstAvailableOnLocation(item)))
            explain("helpElsewhere", item.description);
    });
}

void showWithoutStages(const ItemMeta& item, const Tip& tip) {
    if (!GameShopUtils::isAvailableForCurrentLocation(item)) return showElsewhere(item, tip);
    if ((!item.shoppable() && showUnderFog(item)) || showInShed(item)) return;
    if (ObjectBase* own = item.shoppable() ? nullptr : standing(item.itemName))
        return TaskHelper::highlightObject(own);
    TaskHelper::showInShop(item);
}

void showStage(ObjectBase& stage) {
    if (stage.itemName() != "lighthouse_building1" || standing("bridge")) {
        TaskHelper::lookAt(&stage);
        return TaskHelper::activateObject(&stage);
    }
    Tip{localized("msgNeedBridgeToBuildLighthouse")}.then([] {
        ObjectBase* bridge = standing("bridge_building");
        TaskHelper::activateObject(bridge ? bridge : standing("bridge_building2"));
    });
}

bool showBegunStage(const ItemMeta* stage) {
    ObjectBase* begun = standing(stage->itemName);
    if (begun) showStage(*begun);
    return begun || showUnderFog(*stage);
}

bool showWayToStage(const ItemMeta& stage, const Tip& tip) {
    if (!GameShopUtils::isAvailableForCurrentLocation(stage)) {
        showElsewhere(stage, tip);
        return true;
    }
    if (showInShed(stage)) return true;
    if (!stage.shoppable()) return false;
    WindowsManager::instance().closeAll();
    TaskHelper::showInShop(stage);
    return true;
}

// The item itself, or what it has been built into.
ObjectBase* finished(const ItemMeta& item) {
    ObjectBase* own = standing(item.itemName);
    return own ? own : standing(item.produceBuild);
}

// Of all that share its limit, the kind of which he has most. Empty if there is none.
TaskHelper::Objects mostNumerousInPlaceOf(const ItemMeta& item) {
    std::map<int, TaskHelper::Objects> kinds;
    const std::string type = item.objectTypeLimit()["name"].asText();
    for (const auto& [id, object] : GameContext::world->objects.objects)
        if (!type.empty() && object->meta().objectTypeLimit()["name"].asText() == type)
            kinds[object->typeId()].push_back(object.get());
    const auto most =
        std::ranges::max_element(kinds, {}, [](const auto& kind) { return kind.second.size(); });
    return most == kinds.end() ? TaskHelper::Objects() : most->second;
}

// The shop would only tell him that it is sold out. False if he may have one more.
bool showWhatIsThereAlready(const ItemMeta& item) {
    if (!GameShopUtils::limitIsReached(item)) return false;
    for (const ItemMeta* stage = &item; stage; stage = itemNamed(stage->produceBuild))
        if (ObjectBase* own = standing(stage->itemName); own && GameShopUtils::objectLimitIsReached(item)) {
            TaskHelper::highlightObject(own);
            return true;
        }
    const TaskHelper::Objects inItsPlace = mostNumerousInPlaceOf(item);
    if (inItsPlace.empty()) return false;
    WindowsManager::instance().closeAll();
    TaskHelper::highlightClosestObject(
        inItsPlace, {GameShopUtils::limitReachedText(item) + "\n" + localized("helpMakeRoom")});
    return true;
}

}  // namespace

void TaskHelper::handleField(std::string_view className, const Tip& tip) {
    if (!canHelp() || explainIfVisiting()) return;
    if (className == "exchange_post_factory1") return searchExchangePostFactory(className);
    const ItemMeta* named = itemNamed(className);
    const Metas candidates = named ? Metas{named} : ObjectManager::getAllMetasByTaskTag(className);
    for (const ItemMeta* candidate : candidates)
        if (fieldSearch(*candidate, tip)) return;
    if (std::ranges::none_of(candidates, [](const ItemMeta* item) { return finished(*item); })) say(tip.text);
}

bool TaskHelper::fieldSearch(const ItemMeta& objectType, const Tip& tip) {
    // What is sold itself may also be left over from something dearer.
    const Metas stages =
        objectType.shoppable() ? Metas() : ObjectManager::getAllBuildingsStages(objectType.itemName);
    if (stages.empty()) {
        showWithoutStages(objectType, tip);
        return true;
    }
    for (const ItemMeta* stage : stages)
        if (showBegunStage(stage)) return true;
    for (const ItemMeta* stage : stages)
        if (showWayToStage(*stage, tip)) return true;
    if (tip.withMessageBox && !tip.text.empty()) {
        say(tip.text);
        return true;
    }
    activateObject(finished(objectType));
    return false;
}

void TaskHelper::showObjectByNameOrTag(const TaskGoal& goal, std::string_view tipShowingItemName) {
    ObjectBase* found = standing(tipShowingItemName);
    if (!found) found = GameContext::world->objects.getFirstByQuestTag(tipShowingItemName);
    found ? pointAt(found, {.shiftX = -20}) : handleField(tipShowingItemName, Tip::of(goal));
}

void TaskHelper::searchFieldObjectByTag(std::string_view tagName, const Tip& tip) {
    const Objects tagged = GameContext::world->objects.getObjectsByTaskTag(tagName);
    tagged.empty() ? handleField(tagName, tip) : activateObject(tagged.front());
}

void TaskHelper::searchExchangePostFactory(std::string_view className) {
    if (activateObjectByClass("exchange_post_base")) return;
    const ItemMeta* post = itemNamed(className);
    if (!post || !fieldSearch(*post, {})) say({});
}

void TaskHelper::showInShop(const ItemMeta& item) {
    if (showWhatIsThereAlready(item)) return;
    const ShopItem* card = GameShopManager::instance().getShopItemByName(item.itemName);
    if (card && card->canViewInShopNow())
        return GameShopManager::openShopWindow({{"itemName", item.itemName}});
    if (!showInShed(item)) explain(item.shoppable() ? "helpNotSoldNow" : "helpNoneHere", item.description);
}

// ---- Other looks ----

void TaskHelper::handleCustomize(std::string_view itemName) {
    const ItemMeta* base = itemNamed(ItemMeta::orNone(itemNamed(itemName)).baseShop());
    if (!base || tryActivateCustomizeObject(standing(base->itemName))) return;
    for (const ItemMeta* stage : ObjectManager::getAllBuildingsStages(base->itemName))
        if (tryActivateCustomizeObject(standing(stage->itemName))) return;
    if (!base->shoppable()) return;
    WindowsManager::instance().closeAll();
    showInShop(*base);
}

bool TaskHelper::tryActivateCustomizeObject(ObjectBase* fieldObject) {
    if (!fieldObject) return false;
    WindowsManager::instance().closeAll();
    if (fieldObject->z() < HIGH) lookAt(fieldObject);
    const auto open = [fieldObject] {
        fieldObject->meta().customizeEnabled ? fieldObject->openCustomizeWindow()
                                             : fieldObject->executeSmartAction();
    };
    TimerHelper::setTimeout(whileAlive(fieldObject, open), 1.2f);
    return true;
}

// ---- Somebody who clears it ----

void TaskHelper::startFactoryHelperRemove(WildObjectBase& targetObject) {
    if (FactoryHelperBase* hut = findFactoryHelper(targetObject.meta().rewardItem)) {
        activateObject(hut);
        return hut->startRemoveWildObject(targetObject);
    }
    const std::vector<std::string> able = getRemovingFactories(targetObject.meta());
    for (const int id : LocationManager::instance().currentLocation().getAvailableFactoryHelpers())
        if (const ItemMeta* hut = itemWithId(id); hut && std::ranges::count(able, hut->itemName) > 0)
            return handleField(hut->itemName, {});
    explain("haveNotHelpersOnLocation");
}

// ---- Other locations ----

void TaskHelper::handleLocation(const ItemMeta& meta) {
    const tessel::Handle<ObjectBase> pier = standing("landing_pier_building");
    if (!pier) return LocationManager::showLocationOnMap(meta.locationId());
    Tip{localized("msgLandingPierNotBuilded")}.then(
        [pier] { lookAt(pier.get(), 1.5f, [pier] { pier->executeSmartAction(); }); });
}

bool TaskHelper::showBoatBuilding(int locationNumber) {
    ObjectBase* boat = BoatManager::instance().boatBuilding();
    const bool leadsOn = locationNumber != 0 && LocationManager::instance().inHomeLocation();
    pointAt(boat, leadsOn ? Pointing{.then = [] { WindowProvider::showWindow(Windows::LocationMapWindow); }}
                          : Pointing());
    return boat != nullptr;
}

bool TaskHelper::showTripByClickObject() {
    ObjectBase* trip = getClosestObject(getObjectsOfClass("trip_by_click_object"));
    pointAt(trip);
    return trip != nullptr;
}

void TaskHelper::showWayTo(int locationNumber) {
    if (!showBoatBuilding(locationNumber)) explain("helpNoBoat");
}

}  // namespace wrenholt
