// The part of the rule book that says when, where and as what an item is on offer.
#include <algorithm>

#include "core/config/dynamic_config.h"
#include "core/data/date.h"
#include "core/data/string_helper.h"
#include "core/startup/game_context.h"
#include "core/time/time_manager.h"
#include "display/world/world.h"
#include "economy/rewards/level_up_manager.h"
#include "economy/shop/game_shop_manager.h"
#include "economy/shop/game_shop_utils.h"
#include "guidance/cheats/cheat_manager.h"
#include "platform/analytics/ab_test_manager.h"
#include "platform/login/api_manager.h"
#include "quests/campaigns/task_event_manager.h"
#include "quests/locations/location_manager.h"
#include "quests/tasks/task_manager.h"
#include "tessel/data/numbers.h"

namespace wrenholt {

using namespace tessel;

namespace {

// Lists are texts with commas.
template <class Test>
bool anyOf(std::string_view list, Test test) {
    return std::ranges::any_of(StringHelper::splitList(list), test);
}

// Whole entries are compared, so "1" isn't found in "10,11", as a plain text search would find it.
bool isListed(std::string_view list, std::string_view entry) {
    return anyOf(list, [&](std::string_view listed) { return listed == entry; });
}

bool isActiveEvent(std::string_view name) {
    return TaskEventManager::instance().isActiveEvent(name);
}

// A finished event counts too, so what hides behind one in hideIf doesn't come back when the event
// is over.
bool hasEventBegun(std::string_view name) {
    return isActiveEvent(name) || TaskEventManager::instance().isCompleteEvent(name);
}

bool hasTaskBegun(std::string_view name) {
    const TaskManager& tasks = TaskManager::instance();
    const TaskMeta* task = GameContext::dynamicConfig->getTaskByName(name);
    return task && (tasks.isTaskActive(task->id) || tasks.isTaskCompleted(task->id));
}

// Puts the full question to the other entry, which may look at its own hideIfItem and come back
// here. ShopItem::isHidden ends such a ring. A name that has no entry hides nothing.
bool isInTheShop(std::string_view itemName) {
    const ShopItem* entry = GameShopManager::instance().getShopItemByName(itemName);
    return entry && entry->canViewInShopNow();
}

std::string currentLocationId() {
    return std::to_string(LocationManager::instance().currentLocation().id);
}

std::string currentNetwork() {
    return std::string(enumText(GameContext::apiManager->gamePlatform()));
}

bool makesAMap() {
    return CheatManager::instance().mapGenerationMode();
}

// Free, but only every so many hours.
bool isRationed(const ItemMeta& item) {
    return item.shoppable() && GameShopManager::isLimitedByPseudo(item) && item.nextBuyTimeLength() > 0;
}

}  // namespace

// ---- When ----

bool GameShopUtils::isForSale(const ItemMeta& item, std::string_view command) {
    if (makesAMap()) return true;
    if (item.paymentItem() || !getStartFinishDateResult(item)) return false;
    if (!hasPrice(item, command) && !isRationed(item)) return false;
    // Looked up for timed offers only, as the state of the offer is kept by the entry and not by
    // the definition. A timed offer without an entry isn't for sale.
    const ShopItem* entry =
        item.isTimeOffer() ? GameShopManager::instance().getShopItemByName(item.itemName) : nullptr;
    return !item.isTimeOffer() || (entry && entry->state().isActiveOfferStatus());
}

bool GameShopUtils::getShowIfResult(const ItemMeta& item) {
    if (LevelUpManager::instance().bringsNothing(item)) return false;
    // A task group decides alone: showIf isn't read for an item that has one, whatever events are
    // running.
    if (const std::string group = item.showIfTaskGroup(); !group.empty())
        return TaskManager::instance().hasTaskGroupItems(group);
    const std::string showIf = item.showIf();
    // These two words are never looked up as events but keep the item out altogether. Otherwise an
    // empty showIf lets it through, and a list needs one active event.
    return showIf != "miniEventOrReward" && showIf != "miniEventThisTarget" && isInActiveEvent(item);
}

// One hit in any of the three lists hides the item. With the items last, the whole check of
// another entry is spared if an event or a task already decides.
bool GameShopUtils::getHideIfResult(const ItemMeta& item) {
    return anyOf(item.hideIf(), hasEventBegun) || anyOf(item.hideIfTask(), hasTaskBegun) ||
           anyOf(item.hideIfItem(), isInTheShop);
}

bool GameShopUtils::isInEventTime(const ItemMeta& item) {
    const auto isInTime = [](std::string_view name) {
        return TaskEventManager::instance().isInEventTime(name);
    };
    return item.showIf().empty() || anyOf(item.showIf(), isInTime);
}

bool GameShopUtils::isInActiveEvent(const ItemMeta& item) {
    return item.showIf().empty() || anyOf(item.showIf(), isActiveEvent);
}

// From a list as "easter:3,fair:5".
int GameShopUtils::correctActiveEventLevel(const ItemMeta& item) {
    // Events can only lower this level. From 8, with both events of the example active, it goes to
    // 3 and stays there, as min(3, 5) is 3; with the fair alone it is 5, and with neither 8.
    int level = ABTestManager::instance().requiredLevel(item);
    for (const std::string& pair : StringHelper::splitList(item.activeEventLevel()))
        if (const size_t colon = pair.find(':'); colon != pair.npos && isActiveEvent(pair.substr(0, colon)))
            level = std::min(level, parseNumber<int>(pair.substr(colon + 1)));
    return level;
}

bool GameShopUtils::getStartFinishDateResult(const ItemMeta& item) {
    return isInATimeFrame(item.shoppableTimeStart(), item.shoppableTimeEnd());
}

// Both ends count as inside: a frame with just an end at second 1000 is open at 1000 and closed at
// 1001.
bool GameShopUtils::isInATimeFrame(std::string_view start, std::string_view end) {
    if (start.empty() && end.empty()) return true;
    const int64_t now = TimeManager::instance().currentServerTimeInSeconds();
    // A missing date, or one that can't be read, becomes the present second and so passes its own
    // comparison: that side stays open. Parsed dates are in milliseconds and the server's clock is
    // in seconds, hence the division.
    const auto secondsOf = [&](std::string_view date) {
        const std::optional<int64_t> time = date.empty() ? std::nullopt : Date::parse(date);
        return time ? *time / 1000 : now;
    };
    return secondsOf(start) <= now && now <= secondsOf(end);
}

// ---- Where ----

bool GameShopUtils::isAvailableOnLocations(std::string_view disabledOnLocations,
                                           std::string_view availableOnLocations) {
    if (disabledOnLocations.empty() && availableOnLocations.empty()) return true;
    const std::string here = currentLocationId();
    // A ban outweighs the permission: with "3" disabled and "all" available, location 3 is refused
    // and 5 allowed. The one exception is location 0, if the available list is exactly "0".
    if (isListed(disabledOnLocations, here)) return availableOnLocations == "0" && here == "0";
    return availableOnLocations.empty() || availableOnLocations == "all" ||
           isListed(availableOnLocations, here);
}

bool GameShopUtils::isAvailableForCurrentLocation(const ItemMeta& item) {
    return item.isAvailableForCurrentLocation(currentLocationId()) || makesAMap();
}

bool GameShopUtils::isAvailableForCurrentNetwork(const ItemMeta& item) {
    return item.isAvailableForCurrentNetwork(currentNetwork()) || makesAMap();
}

bool GameShopUtils::isDisabledForCurrentNetwork(const ItemMeta& item) {
    return item.isDisabledForCurrentNetwork(currentNetwork()) && !makesAMap();
}

int GameShopUtils::firstAvailableOnLocation(const ItemMeta& item) {
    // The view is taken of a field and so stays valid for the next line; a string returned by
    // value would be gone by then.
    const std::string_view locations = item.availableOnLocations;
    // "3,7" gives 3, and a list without a comma is read whole. What isn't a number, such as "all"
    // or an empty list, gives 0.
    return readNumber<int>(locations.substr(0, locations.find(','))).value_or(0);
}

bool GameShopUtils::canMoveToFreeToHomeLocation(const ItemMeta& item) {
    if (LocationManager::instance().inHomeLocation() || item.canTrip()) return false;
    return isListed(item.freeTripFrom(), "all") || isListed(item.freeTripFrom(), currentLocationId());
}

// An item's name is one of its task tags.
bool GameShopUtils::isNeededByByildingsArray(const Json& names) {
    return GameContext::world && std::ranges::any_of(names, [](const Json& name) {
               return GameContext::world->objects.countByTaskTag(name.asText()) > 0;
           });
}

bool GameShopUtils::isNeededByBuildingResult(const ItemMeta& item) {
    return isNeededByByildingsArray(item.requiredForBuildings());
}

// ---- As what ----

bool GameShopUtils::isShoppableItem(const ItemMeta& item) {
    // What lies in the shed gets past the shoppable flag, yet not past the department: without
    // one, or in COMMON or PRODUCTS, nothing counts as a shop item.
    const std::string department = item.shopDepartment();
    return !department.empty() && department != GameShopDepartments::COMMON &&
           department != GameShopDepartments::PRODUCTS && (item.shoppable() || isFreeAfford(item)) &&
           !item.needExtraShopIcon();
}

// Each filter name is tied to the question it puts to the definition. One filter that the item
// meets is enough. Names outside the table match nothing, so an empty set of filters refuses every
// item.
bool GameShopUtils::checkProductByFilterFlags(int itemId, std::span<const std::string> filters) {
    static constexpr std::pair<std::string_view, bool (ItemMeta::*)() const> flags[] = {
        {"is_wild_product", &ItemMeta::isWildProduct},
        {"is_plant_product", &ItemMeta::isPlantProduct},
        {"is_fruit_tree_product", &ItemMeta::isFruitTreeProduct},
        {"is_animal_product", &ItemMeta::isAnimalProduct},
        {"is_base_material", &ItemMeta::isBaseMaterial},
        {"is_building_product", &ItemMeta::isBuildingProduct},
        {"is_food", &ItemMeta::isFood},
        {"is_flower_collection", &ItemMeta::isFlowerCollection},
    };
    const ItemMeta* item = GameContext::dynamicConfig->getItemMetaById(itemId);
    return item && std::ranges::any_of(flags, [&](const auto& flag) {
               return std::ranges::count(filters, flag.first) > 0 && (item->*flag.second)();
           });
}

bool GameShopUtils::getFactoryProduceItem(int factoryId, int productId) {
    const ItemMeta* factory = GameContext::dynamicConfig->getItemMetaById(factoryId);
    const ItemMeta* product = GameContext::dynamicConfig->getItemMetaById(productId);
    if (!factory || !product) return false;
    const auto holdsIt = [&](const Json& names) {
        return std::ranges::any_of(names,
                                   [&](const Json& name) { return name.asText() == product->itemName; });
    };
    if (holdsIt(factory->craftItems())) return true;
    const Json steps = factory->allStepsCraftItems();
    // Steps are numbered from 1, so the last one is size() itself.
    for (size_t step = 1; step <= steps.size(); ++step)
        if (holdsIt(steps[step])) return true;
    return false;
}

// Groups the ids by level and counts how often each was met, so one that is listed in two
// departments under the same level gets 2.
std::map<int, OrderedMap<int, int>> GameShopUtils::getObjectsSplitOnLevel() {
    using Shop = GameShopDepartments;
    const DynamicConfig& config = *GameContext::dynamicConfig;
    std::map<int, OrderedMap<int, int>> items;
    for (const std::string_view department :
         {Shop::BUILDINGS, Shop::COMMON, Shop::PRODUCTS, Shop::FARM, Shop::DECOR, Shop::OTHER})
        for (const Json& id : config.shopDepartments[department]) {
            const ItemMeta* item = config.getItemMetaById(id.asInt());
            if (!item || !item->shoppable()) continue;
            // The second branch gets the level as a negative requirement: -12 becomes 12, and what
            // asks for no level gives 0 and is left out.
            if (item->isProduct() && getShowIfResult(*item))
                items[item->requiredLevel()][item->id]++;
            else if (const int level = static_cast<int>(-getRequiredLevel(*item)); level > 0)
                items[level][item->id]++;
        }
    return items;
}

}  // namespace wrenholt
