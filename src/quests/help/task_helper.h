// The steps of which all help is made: they move the camera, point at objects, tap them for the player, and
// decide where an item can be had. Whoever shows an item that the player lacks may call them:
//
//     TaskHelper::handleObject(flour.itemName, {TaskHelper::hintOf(flour)});   // opens the mill
//
// A help ends at something that the player can do, or the foreman says why there is nothing. It locks no
// input, and takes its arrows and colours back by itself, whatever has become of its object. Several may
// overlap. Those that look for an item do nothing before the player has learnt to play, or without a screen.
#pragma once

#include <functional>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "core/data/geometry.h"
#include "core/data/parameters_collection.h"
#include "quests/help/help_words.h"

namespace wrenholt {

class FactoryHelperBase;
class ObjectBase;
class PseudoFogItem;
class WildObjectBase;
struct ItemMeta;

enum class CloseWindows { no, yes };

// Of an object's state, both included. Below 0 that side is open.
struct StateBounds {
    int min = -1, max = -1;

    static StateBounds of(const TaskGoal& goal);
    bool isOpen() const { return min < 0 && max < 0; }
    bool holds(int state) const { return (min < 0 || state >= min) && (max < 0 || state <= max); }
};

// An arrow over an object. It stays until it is followed, or for a moment if something comes after it.
struct Pointing {
    float seconds = 1;
    float shiftX = 0;
    std::function<void()> then = {};  // unless the object has gone
};

class TaskHelper {
public:
    using Objects = std::vector<ObjectBase*>;
    using FogItems = std::vector<PseudoFogItem*>;
    using Metas = std::vector<const ItemMeta*>;

    // Above the ground. To what stands so high the camera does not jump, and it looks at it from further
    // away.
    static constexpr float HIGH = 5, VERY_HIGH = 10;

    // ---- Searching (task_helper.cpp). What isn't found is null or empty. ----

    // In whole tiles.
    static int64_t getDistance(const Vec2& point, float xPos, float yPos);
    // Without a target, to where the avatar arrives. The bounds count only if they hold for one that is
    // nearer than the first of the list.
    static ObjectBase* getClosestObject(const Objects& objects, std::optional<Vec2> target = {},
                                        StateBounds bounds = {});
    // To the avatar. What he can't reach or what something hides comes last.
    static ObjectBase* getClosestInSight(Objects objects);
    static PseudoFogItem* getClosestFogObject(const FogItems& objects, std::optional<Vec2> target = {});
    // The avatar, and his tile.
    static ObjectBase* getTargetObject();
    static std::optional<Vec2> targetPosition();

    static const ItemMeta* getMetaByNameOrTag(std::string_view itemName);
    // Of just that "superClass".
    static Objects getObjectsOfClass(std::string_view superClass);
    static Objects getObjectsWithState(Objects objects, StateBounds bounds);
    static Objects getObjectsWithState(const Metas& objectMetas, StateBounds bounds);
    static Objects getObjectsInAnyState(const Metas& metas) { return getObjectsWithState(metas, {}); }
    static FogItems getPseudoFogItemWithState(const Metas& objectMetas, StateBounds bounds);
    static FogItems getPseudoFogItemsInAnyState(const Metas& metas) {
        return getPseudoFogItemWithState(metas, {});
    }
    // On land or on water, as the seed needs them.
    static Objects getBedsFor(const ItemMeta& seed);
    // Ripe or not
    static Objects getBedsWithCrop(const ItemMeta& seed);

    // The helpers that can clear it, by their names; the hut of one of them; of one for what yields the item.
    static std::vector<std::string> getRemovingFactories(const ItemMeta& wildObject);
    static FactoryHelperBase* getFactoryHelperOf(const std::vector<std::string>& factories);
    static FactoryHelperBase* findFactoryHelper(std::string_view itemName);

    // ---- Showing an object (world_steps.cpp). Without one nothing happens. ----

    static float getCameraMoveTime(const ObjectBase* obj);
    // As soon as the camera is free, it goes there. Calls back on arrival, unless the object has gone.
    static void lookAt(ObjectBase* obj, float seconds = 0, std::function<void()> onArrival = {});
    static void pointAt(ObjectBase* obj, Pointing pointing = {});

    // Marks it, and a moment later taps it for the player.
    static void activateObject(ObjectBase* obj, CloseWindows closeWindows = CloseWindows::yes,
                               const ParametersCollection& parameters = {});
    // False if there is none.
    static bool activateObjectByClass(std::string_view superClass,
                                      CloseWindows closeWindows = CloseWindows::yes);
    // The camera glides there, and for a while nothing hides it.
    static void highlightObject(ObjectBase* obj, CloseWindows closeWindows = CloseWindows::yes);
    static void highlightObjects(const Objects& objectsToHighlight);
    static void makeAllVisible();
    static void highlightWay(const PseudoFogItem& pseudoFogItem);

    // After the tip, the one that is nearest to the avatar.
    static void highlightClosestObject(const Objects& objects, const Tip& tip);
    static void activateClosestObject(const Objects& objects, const Tip& tip);
    static void highlightClosestFogItem(const FogItems& fogItems, const Tip& tip);

    // ---- The way to an item (item_routing.cpp) ----

    // Its name, and what it is for.
    static std::string hintOf(const ItemMeta& item);
    // For a button beside what the player lacks: the windows close, and he is shown how to have it.
    static void leadTo(const ItemMeta& item);
    // To have it, in whatever way.
    static void handleObject(std::string_view className, const Tip& createTip);
    // False for what is no counter of the player's that help knows.
    static bool tryHandleUserResource(std::string_view resourceName);
    // To make it. With bounds, the producer is only pointed at.
    static void handleCreate(std::string_view itemName, const Tip& createTip, StateBounds bounds = {});
    // The shelf of the shop with things of that class. False if it has none.
    static bool handleBaseClassCreate(std::string_view className);
    static bool highlightFirstProducer(const Objects& producers, std::string_view className);
    static void highlightFirstFogProducer(const FogItems& producers);
    // Opens the offer that brings the product; empty if the shop has none now.
    static std::function<void()> getHandlePayQuest(const ItemMeta& product);
    static void askFriends(std::string_view className, const ItemMeta* item);
    static void handleTask(int taskID, const std::string& message);

    // ---- The way to what stands on the estate, or should (field_routing.cpp) ----

    static void handleField(std::string_view className, const Tip& tip = Tip::none());
    // False if it found no way to get one.
    static bool fieldSearch(const ItemMeta& objectType, const Tip& tip);
    static void showObjectByNameOrTag(const TaskGoal& goal, std::string_view tipShowingItemName);
    static void searchFieldObjectByTag(std::string_view tagName, const Tip& tip);
    static void searchExchangePostFactory(std::string_view className);
    // Its card; or where else it is, if the shop has none now.
    static void showInShop(const ItemMeta& item);

    static void handleCustomize(std::string_view itemName);
    static bool tryActivateCustomizeObject(ObjectBase* fieldObject);
    static void startFactoryHelperRemove(WildObjectBase& targetObject);

    static void handleLocation(const ItemMeta& meta);
    // These two are false if there is none. For another location than 0, its map follows.
    static bool showBoatBuilding(int locationNumber);
    static bool showTripByClickObject();
    // The boat, or else the foreman says that the player needs one.
    static void showWayTo(int locationNumber);

private:
    static bool canHelp();
};

}  // namespace wrenholt
