// Where the TaskHelper sends a player who wants an item: to the shop, to his friends, or to what makes it.
#include "core/data/string_helper.h"
#include "core/startup/game_context.h"
#include "core/startup/resource_names.h"
#include "core/startup/shortcuts.h"
#include "display/world/world.h"
#include "economy/shop/enough_resource_info_helper.h"
#include "economy/shop/game_shop_departments.h"
#include "economy/shop/game_shop_manager.h"
#include "economy/shop/shop_item.h"
#include "economy/storage/shed_manager.h"
#include "economy/storage/storage_manager.h"
#include "guidance/notifications/notify_manager.h"
#include "objects/buildings/building_base.h"
#include "objects/farm/garden_bed_base.h"
#include "objects/model/object_manager.h"
#include "quests/campaigns/task_event_manager.h"
#include "quests/help/handlers/search_handlers.h"
#include "quests/help/task_help_controller.h"
#include "quests/help/task_helper.h"
#include "quests/tasks/task_base.h"
#include "quests/tasks/task_manager.h"
#include "social/neighbours/neighbors_manager.h"
#include "ui/panels/hud_panel.h"
#include "ui/windows/ui_context.h"
#include "ui/windows/window_provider.h"
#include "ui/windows/windows_manager.h"

namespace wrenholt {
namespace {

// Goods have no cards in the shop's window.
bool hasShelf(const ItemMeta& item) {
    const std::string department = item.shopDepartment();
    return department != GameShopDepartments::COMMON && department != GameShopDepartments::PRODUCTS;
}

void sayElsewhere(const ItemMeta& item, const std::string& tip) {
    // The name is copied into the lambda, which may run only after the window, when the caller has
    // long returned.
    Tip{tip}.then([name = item.description] { explain("helpElsewhere", name); });
}

void showOffer(const ItemMeta& item) {
    // The item names its offer by the name of another item, and the id of that one is the key in
    // the shop's list. An unknown name, an id without an entry and an entry that can't be viewed
    // now all end in the same words.
    const ItemMeta* offer = itemNamed(item.offerAction());
    const auto* entry = offer ? GameShopManager::instance().shopItems().find(offer->id) : nullptr;
    entry && (*entry)->canViewInShopNow() ? (*entry)->openSpecificShopWindow()
                                          : explain("helpNotSoldNow", item.description);
}

void showWayToExperience() {
    const ItemMeta& experience = ItemMeta::orNone(itemNamed(ResourceNames::EXPERIENCE));
    // The first active hero task with experience in its reward wins, and the return ends the
    // search there.
    for (const TaskBase* task : TaskManager::instance().heroActiveTasks())
        if (task->rewardTaskItems().getResourceByMeta(experience))
            return WindowProvider::showWindow(Windows::TaskWindow, {{"task_id", task->taskId()}});
    // Without such a task the closest wild object is highlighted. Only if there is none of those
    // either is the player left with the description of experience.
    ObjectBase* wild = TaskHelper::getClosestObject(TaskHelper::getObjectsOfClass("wild_object_base"));
    wild ? TaskHelper::highlightObject(wild) : say(experience.descriptionText);
}

// Whoever has been asked today isn't asked again.
void askNeighbours(const ItemMeta& item) {
    NotifyManager& notify = NotifyManager::instance();
    const std::string name = fmt::format(WallPostNames::ASK, item.itemName);
    // One neighbour who gets the request is enough for the good news at the end. With five
    // neighbours of whom four are skipped, it is still "asked"; with all five skipped there is
    // nobody to ask.
    bool isAnyAsked = false;
    for (GameUser* neighbour : NeighborsManager::instance().realNeighbours()) {
        if (!neighbour->isGameNeighbour() ||
            !notify.isAvailableForRequest(neighbour->profile(), notify.gameRequests()[name]))
            continue;
        notify.sendGameRequest(name, {.user = neighbour, .param = {{"itemID", item.id}}});
        isAnyAsked = true;
    }
    explain(isAnyAsked ? "helpNeighboursAsked" : "helpNobodyToAsk");
}

// ---- What makes a product ----

bool showRewardOfTasks(const ItemMeta& product) {
    // A campaign goes before a single task, so tasks aren't looked through once a campaign with
    // this reward is found. False means that neither gives the product and nothing has been
    // opened.
    if (TaskEventBase* campaign = TaskEventManager::instance().firstEventWithReward(product.itemName)) {
        TaskEventManager::openEventWindow(*campaign, TaskEventManager::AccentOnReward::yes);
        return true;
    }
    TaskBase* task = TaskManager::instance().firstTaskWithReward(product.itemName);
    if (task) task->openMapWindow(TaskBase::AccentOnReward::yes);
    return task != nullptr;
}

// Its base shop, or what that has been built into.
ObjectBase* standingShopOf(const ItemMeta& item) {
    // Follows produceBuild from the base shop on. If A is built into B and B into C, and only C
    // stands on the estate, A and B find nothing and C is returned. The walk ends at a name that
    // itemNamed doesn't find, so such a chain must not lead back into itself.
    for (const ItemMeta* shop = itemNamed(item.baseShop()); shop; shop = itemNamed(shop->produceBuild))
        if (ObjectBase* own = GameContext::world->objects.getFirstByItemName(shop->itemName)) return own;
    return nullptr;
}

void showWayToBaseShop(const ItemMeta& product, const Tip& tip) {
    WindowsManager::instance().closeAll();
    // An empty function means that no paid offer can be viewed now, and then the base shop itself
    // is what the player is led to. Its name is captured by value for the time after the tip.
    const std::function<void()> offer = TaskHelper::getHandlePayQuest(product);
    tip.then(offer ? offer : [baseShop = product.baseShop()] { TaskHelper::handleField(baseShop); });
}

void showCollection(const ItemMeta& collection) {
    WindowsManager::instance().closeAll();
    Tip{collection.descriptionText}.then([] {
        // Asked inside the action and not before the tip, so it is the place where the player is
        // after reading that counts.
        if (!explainIfAway()) UIContext::instance().home->accentOnCollectionsButton();
    });
}

void showCrop(const ItemMeta& seed, const ItemMeta& firstProducer, const Tip& tip) {
    // Ripe beds come first, then growing ones, then free ones. Take three beds, two of them sown
    // with this seed and not ripe: if the third waits, the code falls through to the last line, so
    // that he can sow there; if it is busy with something else, the closest of the two growing
    // beds is shown.
    const TaskHelper::Objects beds = TaskHelper::getBedsFor(seed);
    if (beds.empty()) return TaskHelper::handleField(GardenBedBase::bedOf(seed));
    const TaskHelper::Objects sown = TaskHelper::getBedsWithCrop(seed);
    const auto among = [](const TaskHelper::Objects& some, int state) {
        // Both bounds are the same state, which narrows the range to that one.
        return TaskHelper::getObjectsWithState(some, {state, state});
    };
    if (const auto ripe = among(sown, GardenBedBase::STATE_COMPLETED); !ripe.empty())
        return TaskHelper::highlightObject(TaskHelper::getClosestInSight(ripe));
    if (!sown.empty() && among(beds, GardenBedBase::STATE_WAIT).empty())
        return TaskHelper::highlightObject(TaskHelper::getClosestInSight(sown));
    // Only the text is emptied and withMessageBox is kept. A tip without text runs its action at
    // once, so nothing is said here.
    TaskHelper::handleField(firstProducer.itemName, tip.withText(""));
}

// None of them is at hand on the opened land.
void showProducerTypes(const TaskHelper::Metas& types, std::string_view itemName, const Tip& tip) {
    const WorldObjects& estate = GameContext::world->objects;
    // The first type that can be shown ends the search: a collection, a crop, or one with objects
    // on the estate. Fog is looked at only after the whole list has passed, so a later type in
    // this loop wins over an earlier one that is covered.
    for (const ItemMeta* type : types) {
        if (type->isCollection()) return showCollection(*type);
        if (GardenBedBase::isCrop(*type)) return showCrop(*type, *types.front(), tip);
        // It only turns up there now and then, which has to be said.
        if (!estate.getAllByTypeID(type->id).empty())
            return tip.then([id = type->id, name = std::string(itemName)] {
                // The objects are looked up again after the tip, since those found before it may
                // have gone by then. The id and the name are copies for the same reason.
                TaskHelper::highlightFirstProducer(GameContext::world->objects.getAllByTypeID(id), name);
            });
    }
    for (const ItemMeta* type : types)
        if (const TaskHelper::FogItems covered = estate.getFogObjectsByTypeId(type->id); !covered.empty())
            return TaskHelper::highlightClosestFogItem(covered, {tip.text});
    WindowsManager::instance().closeAll();
    // front() needs at least one type; handleCreate keeps to this by saying the tip itself when
    // the list is empty.
    tip.then([name = types.front()->itemName] { TaskHelper::handleField(name); });
}

// ---- The ways to have an item. Each is false if it leads nowhere. ----

struct Wanted {
    // Two references and a view, good only while the handleObject call that made them runs. A way
    // that puts something off until a tip is read must copy what it needs, as findPart does with
    // the name.
    const ItemMeta& item;
    std::string_view className;  // by which it was asked for: a tag may stand for several items
    const Tip& tip;
};

bool isForHere(const ItemMeta& item) {
    return GameShopUtils::isAvailableForCurrentLocation(item);
}

bool showInBarn(const Wanted& wanted) {
    // The barn is asked only about items that can be placed there at all.
    const bool isThere = wanted.item.canPlaceToShed && ShedManager::instance().hasObjectInShed(wanted.item);
    if (isThere) StorageManager::instance().openStorageWindow(&wanted.item);
    return isThere;
}

bool askForGift(const Wanted& wanted) {
    // A requestable item ends the search here even if no neighbour could be asked, because
    // askNeighbours says so itself.
    if (wanted.item.requestable()) askNeighbours(wanted.item);
    return wanted.item.requestable();
}

bool showOnShelf(const Wanted& wanted) {
    const ItemMeta& item = wanted.item;
    // Without a department, a card or a sale the next way gets its turn. Past this line the answer
    // is true, also for an item of another location, where words take the place of the shop.
    if (item.shopDepartment().empty() || !hasShelf(item) || !item.shoppable()) return false;
    if (!isForHere(item)) {
        sayElsewhere(item, TaskHelper::hintOf(item));
    } else {
        WindowsManager::instance().closeAll();
        TaskHelper::showInShop(item);
    }
    return true;
}

bool showItsOffer(const Wanted& wanted) {
    // The name of an offer alone decides. If that offer can't be viewed now, showOffer says so,
    // and the later ways are not tried.
    const bool hasOffer = !wanted.item.offerAction().empty();
    if (hasOffer) showOffer(wanted.item);
    return hasOffer;
}

bool makeGoods(const Wanted& wanted) {
    // The name that was asked for is passed on, not that of the item found. For a class or a tag
    // handleCreate can then still open the shelf of the whole class.
    if (wanted.item.isProduct()) TaskHelper::handleCreate(wanted.className, wanted.tip);
    return wanted.item.isProduct();
}

bool showItsCounter(const Wanted& wanted) {
    return TaskHelper::tryHandleUserResource(wanted.item.itemName);
}

bool showOnTheField(const Wanted& wanted) {
    const bool belongsThere = wanted.item.itemType() == "field";
    if (belongsThere) TaskHelper::handleField(wanted.item.itemName, wanted.tip);
    return belongsThere;
}

bool sayItIsAfar(const Wanted& wanted) {
    // Comes after the shelf and the field, so it only catches what those two have let pass.
    const bool isAfar = !isForHere(wanted.item) && !wanted.item.superClass.empty();
    if (isAfar) sayElsewhere(wanted.item, wanted.tip.text);
    return isAfar;
}

bool findPart(const Wanted& wanted) {
    if (!wanted.item.isRelic() || wanted.item.baseShop().empty()) return false;
    // The search takes a goal, so one is put together on the spot with the name of the part in it.
    wanted.tip.then([name = wanted.item.itemName] { findRelicPart({"barn", 1, name, "", 0, 0, ""}); });
    return true;
}

bool makeOtherThings(const Wanted& wanted) {
    // The last way, for what is no product by type but still has something that produces it.
    // Products never get this far, since makeGoods has taken them.
    const bool canBeMade = !ObjectManager::getAllProducerTypes(wanted.item.id).empty();
    if (canBeMade) TaskHelper::handleCreate(wanted.className, wanted.tip);
    return canBeMade;
}

}  // namespace

std::string TaskHelper::hintOf(const ItemMeta& item) {
    return item.description + "\n" + item.descriptionText;
}

// ---- Having it ----

void TaskHelper::leadTo(const ItemMeta& item) {
    if (!canHelp()) return;
    // Windows are closed before a way is chosen: some ways open a window of their own, and closing
    // later would take it away again.
    WindowsManager::instance().closeAll();
    handleObject(item.itemName, {hintOf(item)});
}

// What is nearest comes first: his own things, then those of others, then what he has to make.
void TaskHelper::handleObject(std::string_view className, const Tip& createTip) {
    if (!canHelp() || explainIfVisiting()) return;
    // A tag may lead to an item with another name, which is why both the item and the asked name
    // travel on in Wanted.
    const ItemMeta* item = getMetaByNameOrTag(className);
    if (!item) return say(createTip.text);
    // The order is the priority. A way that returns true has already shown something, and none_of
    // stops there: an item that lies in the barn is shown there even if the shop sells it too. The
    // tip is said only when all ten have returned false.
    static constexpr bool (*ways[])(const Wanted&) = {
        showInBarn,     askForGift,     showOnShelf, showItsOffer, makeGoods,
        showItsCounter, showOnTheField, sayItIsAfar, findPart,     makeOtherThings};
    const Wanted wanted{*item, className, createTip};
    if (std::ranges::none_of(ways, [&](const auto way) { return way(wanted); })) say(createTip.text);
}

bool TaskHelper::tryHandleUserResource(std::string_view resourceName) {
    // Names are compared exactly. One that isn't in the table gives false, and handleObject goes
    // on to its next way.
    static constexpr std::pair<std::string_view, void (*)()> helps[] = {
        {ResourceNames::EXPERIENCE, showWayToExperience},
        {ResourceNames::LEVEL, showWayToExperience},
        {ResourceNames::GAME_COINS, EnoughResourceInfoHelper::showCoinsWindow},
        {ResourceNames::PREMIUM_CURRENCY, EnoughResourceInfoHelper::showGoldWindow},
        {ResourceNames::ENERGY, EnoughResourceInfoHelper::showEnergyWindow},
        {ResourceNames::VIP_LEVEL, EnoughResourceInfoHelper::showVipWindow}};
    for (const auto& [name, help] : helps)
        if (name == resourceName) {
            help();
            return true;
        }
    return false;
}

void TaskHelper::askFriends(std::string_view className, const ItemMeta* item) {
    GameRequestOptions options;
    // Without an item the request goes out with no itemID at all.
    if (item) options.param.set("itemID", item->id);
    NotifyManager::instance().sendGameRequest(fmt::format(WallPostNames::ASK, className), options);
}

void TaskHelper::handleTask(int taskID, const std::string& message) {
    // The task is wrapped in a goal of its own, so it passes the same checks in process as a goal
    // that the player has clicked.
    if (canHelp()) TaskHelpController::instance().process({"task", 1, "", "complete", taskID, 0, message});
}

// ---- Making it ----

void TaskHelper::handleCreate(std::string_view itemName, const Tip& createTip, StateBounds bounds) {
    // Goes from the plainest way to the vaguest: shelf of a class, gifts, card in the shop,
    // producers on opened land, producers in the fog, rewards, base shop, and last the types that
    // could make it. A step that settles the matter returns, so moving one changes what players
    // are shown first.
    if (!canHelp() || explainIfVisiting()) return;
    const ItemMeta* product = getMetaByNameOrTag(itemName);
    // The first item of a class may be one that nobody sells.
    if (!ItemMeta::orNone(product).shoppable() && handleBaseClassCreate(itemName)) return;
    // Only now, because the name of a class such as "AnimalBase" may have a shelf without being an
    // item.
    if (!product) return say(createTip.text);
    if (product->freeGift()) return WindowProvider::showWindow(Windows::GiftsHelpWindow);
    // A product that needs an extra shop icon passes by its card here. Unless a step in between
    // settles it, it ends at showWayToBaseShop.
    if (product->shoppable() && hasShelf(*product) && !product->needExtraShopIcon()) {
        if (GameShopUtils::isAvailableForCurrentLocation(*product)) return showInShop(*product);
        return sayElsewhere(*product, createTip.text);
    }

    const WorldObjects& estate = GameContext::world->objects;
    const Objects producers = estate.getProducers(product->id, WorldObjects::Land::opened);
    // Bounds are a wish and not a condition. With three producers of which one fits, that one is
    // highlighted; if none fits, the closest of all three is. With open bounds the code below
    // decides.
    if (!bounds.isOpen() && !producers.empty()) {
        const Objects fitting = getObjectsWithState(producers, bounds);
        return highlightClosestObject(fitting.empty() ? producers : fitting, createTip);
    }
    // Called with an empty list too, since the base shop of the product may be standing even if no
    // producer is.
    const bool isShown = highlightFirstProducer(producers, itemName);
    // A caller's own text goes first. The description fills only an empty one, and withMessageBox
    // stays as it was.
    const Tip tip = createTip.text.empty() ? createTip.withText(product->descriptionText) : createTip;
    if (const FogItems covered = estate.getFogProducers(product->id); !isShown && !covered.empty())
        return highlightClosestFogItem(covered, {tip.text});
    // Rewards are looked for even when a producer has been highlighted, because showRewardOfTasks
    // is the left operand. isShown by itself then ends the search.
    if (showRewardOfTasks(*product) || isShown) return;
    if (product->needExtraShopIcon()) return showWayToBaseShop(*product, {tip.text});
    const Metas types = ObjectManager::getAllProducerTypes(product->id);
    types.empty() ? say(tip.text) : showProducerTypes(types, itemName, tip);
}

bool TaskHelper::handleBaseClassCreate(std::string_view className) {
    using Shop = GameShopDepartments;
    using Shelf = GameShopSubDepartments;
    // Rows with two entries leave the third an empty view, so they open the department without
    // naming a part of it.
    static constexpr std::string_view shelves[][3] = {{"GardenBedBase", Shop::FARM, Shelf::CROPS},
                                                      {"FruitTreeBase", Shop::FARM, Shelf::TREES},
                                                      {"WildObjectBase", Shop::FARM, Shelf::TREES},
                                                      {"AnimalBase", Shop::FARM, Shelf::ANIMALS},
                                                      {"BuildingBase", Shop::BUILDINGS},
                                                      {"FactoryBase", Shop::BUILDINGS},
                                                      {"FactoryHelperBase", Shop::BUILDINGS},
                                                      {"DecorObjectBase", Shop::DECOR}};
    // The table has class names with a capital first letter, so the name is brought into that form
    // before it is compared: "animal_base" becomes "AnimalBase" and opens the animals of the farm.
    const std::string wanted = StringHelper::toCamelCase(className, FirstLetter::upperCase);
    for (const auto& [kind, department, subDepartment] : shelves)
        if (kind == wanted && canHelp()) {
            WindowsManager::instance().closeAll();
            EnoughResourceInfoHelper::showShopWindow(department, subDepartment);
            return true;
        }
    return false;
}

bool TaskHelper::highlightFirstProducer(const Objects& producers, std::string_view className) {
    ObjectBase* closest = getClosestObject(producers);
    // With no producer in the list, the building that the item is made in or bought from can stand
    // in for it.
    if (!closest) closest = standingShopOf(ItemMeta::orNone(itemNamed(className)));
    // A building is activated and told for which class, while anything else is just highlighted.
    // dynamic_cast turns null into null, so when nothing was found the second branch runs and the
    // result is false.
    if (dynamic_cast<BuildingBase*>(closest))
        activateObject(closest, CloseWindows::yes, {{"executedForClass", std::string(className)}});
    else
        highlightObject(closest);
    return closest != nullptr;
}

void TaskHelper::highlightFirstFogProducer(const FogItems& producers) {
    // Tip::none has neither text nor message box, so no words come before the highlight.
    highlightClosestFogItem(producers, Tip::none());
}

std::function<void()> TaskHelper::getHandlePayQuest(const ItemMeta& product) {
    // The first name goes before the full offer, and one that isn't in the shop or can't be viewed
    // now is skipped. The returned function holds its own copy of the name and outlives the loop.
    for (const std::string& name : {product.payQuestOfferShop(), product.payQuestOfferFullShop()}) {
        const ShopItem* offer = GameShopManager::instance().getShopItemByName(name);
        if (offer && offer->canViewInShopNow())
            return [name] { GameShopManager::openShopWindow({{"itemName", name}}); };
    }
    // An empty function counts as false, which is how showWayToBaseShop tells that there is no
    // offer.
    return {};
}

}  // namespace wrenholt
