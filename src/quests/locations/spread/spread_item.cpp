/*
 * Carries one kind of spreading from its deadline to new objects on the map. When the tick fires
 * on the client, the conditions are checked and a command is queued; processing it draws kinds and
 * tiles, writes them into the command's variables and creates objects from what is read back. The
 * server follows the same path without drawing, so both work from the same numbered entries. A
 * command that is not skipped sets the next deadline. Tiles, pool and limit come from the settings
 * unless an anchor is named, whose values then replace them.
 */
#include "quests/locations/spread/spread_item.h"

#include <numeric>

#include "core/commands/game_action_processor.h"
#include "core/data/string_helper.h"
#include "core/startup/game_context.h"
#include "core/startup/game_event_manager.h"
#include "core/startup/seasons_manager.h"
#include "core/startup/shortcuts.h"
#include "core/time/time_manager.h"
#include "display/world/world.h"
#include "display/world/world_objects_manager.h"
#include "guidance/tutorial/tutor_manager.h"
#include "objects/model/object_base.h"
#include "objects/model/object_manager.h"
#include "platform/login/social_networks_helper.h"
#include "platform/users/game_user.h"
#include "quests/locations/location_manager.h"
#include "tessel/data/numbers.h"

namespace wrenholt {

using tessel::Json;

namespace {

int wholeOf(const std::string& text) {
    return tessel::readNumber<int>(text).value_or(0);
}

// Turns an anchor's offsets into map coordinates, kept as text like those from the settings:
// "1,-2" around an origin of 10 gives "11" and "8".
std::vector<std::string> shiftedBy(const std::string& offsets, int origin) {
    std::vector<std::string> places = StringHelper::splitList(offsets);
    for (std::string& place : places)
        place = std::to_string(wholeOf(place) + origin);
    return places;
}

}  // namespace

SpreadItem::SpreadItem(const std::string& typeName, const Json& settings)
    : typeName_(typeName),
      settings_(settings),
      spreadTime_(settings["spread_time"].asFloat()),
      spreadAnchor_(settings["spread_params_from_anchor"].asText()),
      positionsX_(StringHelper::splitList(settings["spread_positionX"].asText())),
      positionsY_(StringHelper::splitList(settings["spread_positionY"].asText())),
      objectIDS_(settings["objects_pool"].asText() + "," + settings["objects_pool_winter_season"].asText()),
      maxCount_(settings["spread_max_count"].orElse(-1).asInt()),
      nextTickTime_([this] { onTick(); }, "SpreadItem_" + typeName) {
    // Has to come last, since a named anchor overwrites the tiles, ids and limit just read from
    // the settings; an empty name leaves them.
    tryLoadParamsFromSpreadAnchor(spreadAnchor_);
}

void SpreadItem::loadItemInfo(const Json& entry) {
    // The saved time lacks the client's extra delay. It is added here and taken off again in
    // saveItemInfo, so repeated loading and saving does not push the deadline back.
    nextTickTime_.createTickFromServerTime(entry[INFO_NEXT_SPREAD_TIME_ATTR].asLong(), TIMER_TIME_DELAY,
                                           EntityTick::IfPassed::ignore);
}

Json SpreadItem::saveItemInfo() const {
    Json entry = Json::object();
    if (!nextTickTime_.isUndefined())
        entry.set(std::string(INFO_NEXT_SPREAD_TIME_ATTR),
                  TimeManager::instance().currentServerTimeInSeconds(nextTickTime_.milliseconds() -
                                                                     TIMER_TIME_DELAY));
    return entry;
}

// ---- What it is ----

bool SpreadItem::enabled() const {
    return settings_["enabled"].asBool() && spreadTime_ > 0 &&
           !SocialNetworksHelper::isDisabledOnNetworks(settings_["disabled_on_networks"]);
}

std::vector<std::string> SpreadItem::spreadPositionsZ() const {
    return StringHelper::splitList(settings_["spread_positionZ"].asText());
}

void SpreadItem::tryLoadParamsFromSpreadAnchor(const std::string& itemName) {
    if (itemName.empty()) return;
    // The first object of this name decides. Without one, the values of ItemMeta::none() replace
    // the old ones, so the tiles of an anchor that has gone do not linger.
    const ObjectBase* anchor = GameContext::world->objects.getFirstByItemName(itemName);
    const ItemMeta& meta = anchor ? anchor->meta() : ItemMeta::none();
    const Point origin = anchor ? anchor->getPosition2D() : Point();
    positionsX_ = shiftedBy(meta.relatedSpreadPositionX(), origin.x);
    positionsY_ = shiftedBy(meta.relatedSpreadPositionY(), origin.y);
    objectIDS_ = meta.relatedSpreadObjectsPool();
    maxCount_ = meta.relatedSpreadCount();
}

std::vector<const ItemMeta*> SpreadItem::pool() const {
    // Only what may be sown now. Counting and checking use objectIDS_ instead, which without an
    // anchor joins the ordinary and the winter list.
    return itemsIn(hasAnchor() ? objectIDS_
                               : SeasonsManager::instance().giveCorrectSpreadObjectsPool(settings_));
}

std::vector<const ItemMeta*> SpreadItem::itemsIn(std::string_view pool) {
    std::vector<const ItemMeta*> items;
    for (const std::string& id : StringHelper::splitList(pool))
        if (const ItemMeta* item = itemWithId(wholeOf(id))) items.push_back(item);
    return items;
}

// ---- Whether it may spread ----

bool SpreadItem::isEnoughLevel() const {
    return player().level >= settings_["level"].asInt();
}

int SpreadItem::countAvailableSpread() const {
    // With a limit of 12 and 9 standing this gives 3. Without a limit the result means nothing, so
    // maxCount_ has to be tested first.
    return maxCount_ - WorldObjectsManager::instance().getWorldObjectsCountByTypeIds(objectIDS_);
}

bool SpreadItem::isPosBusy(const std::vector<Point>& points, int x, int y) {
    return std::ranges::count(points, Point{x, y}) > 0;
}

// ---- Spreading ----

// The server keeps a deadline that has passed: by it the client knows how much there is to make up for.
void SpreadItem::onTick() {
    if (TimeManager::instance().goesByCommands) return;
    nextTickTime_.reset();
    trySpreads();
}

void SpreadItem::trySpreads() {
    const auto anchors = GameContext::world->objects.getObjectsByItemName(spreadAnchor_);
    if (std::ranges::none_of(anchors, &ObjectBase::isInDrag)) return spreadItemCreate();
    // Removed before it is added, so that repeated calls while the anchor is carried leave one
    // subscription.
    GameContext::eventManager->onSomeThingDragged.remove(this, &SpreadItem::spreadItemCreate);
    GameContext::eventManager->onSomeThingDragged.add(this, &SpreadItem::spreadItemCreate);
}

void SpreadItem::spreadItemCreate() {
    // This also runs as the drag handler, so it unsubscribes first; otherwise later drags would
    // keep calling it.
    GameContext::eventManager->onSomeThingDragged.remove(this, &SpreadItem::spreadItemCreate);
    if (!isSpreadAvailableByTime() || !enabled() || !isEnoughLevel()) return;
    if (TutorManager::instance().tutorIsActive()) {
        GameContext::eventManager->onTutorFinished.addOnce(this, [this] { spreadItemCreate(); });
        return;
    }
    GameActionProcessor::actionsQueue().enqueueActionWithObject(Command::SPREAD_ITEM_CREATE, this,
                                                                {{"spreadType", typeName_}});
}

bool SpreadItem::objectActionStatus(const ActionsQueue& queue, std::string_view actionName) const {
    return queue.getQuantityCmdCountWithObject(this, actionName) == 0;
}

// A command that has waited while an answer replaced its item, as that of a journey does, is dropped.
void SpreadItem::processLocalSpreadItemCreate(GameAction& action) {
    const bool isServer = TimeManager::instance().goesByCommands;
    // The tick stands 1500 ms after the plain deadline. With a deadline at 10000, the server
    // accepts from 10000 on, when 1500 ms remain, while the client waits until 11500.
    const bool isDue = isServer ? nextTickTime_.evalMillisecondsToFinish() <= TIMER_TIME_DELAY
                                : isSpreadAvailableByTime() && action.target() == this;
    if (!isDue || !enabled() || !isEnoughLevel()) return action.skip();
    // The anchor may have moved while the command waited, so its values are read anew before
    // anything is drawn or counted.
    tryLoadParamsFromSpreadAnchor(spreadAnchor_);

    // At the limit or with an empty pool nothing is drawn, yet the command goes on: the list read
    // back is empty and the deadline is still renewed. The empty pool must be ruled out here, as
    // the drawing methods index into it.
    if (!isServer && isSpreadAvailableByCount() && !pool().empty())
        for (int number = 1; const Sprout& sprout : isRandomSpread() ? drawRandomPlace() : drawListedPlaces())
            sprout.write(action.urlVars, number++);

    const auto sprouts = sproutsIn(action.urlVars);
    if (!sprouts) return action.skip();
    for (const Sprout& sprout : *sprouts) {
        const int state = sprout.item->defaultSpreadState();
        sprout.create(action, isRandomSpread() && state >= 0 ? std::optional(state) : std::nullopt);
    }
    // Set last, because attempts() measures from the old deadline. The new one counts from now: 20
    // minutes give 1200 * 1000 + 1500 = 1201500 ms.
    nextTickTime_.createTickFromNow(intervalInSeconds() * 1000 + TIMER_TIME_DELAY);
}

// How many may appear now.
int SpreadItem::attempts() const {
    if (!isSpreadAvailableByCount()) return 0;
    if (isRandomSpread() || nextTickTime_.isUndefined()) return 1;
    // Counts the full intervals since the deadline: 50 minutes overdue at 20 minutes each is 2.5,
    // cut to 2, which without a limit allows 3. A deadline still ahead counts as none missed, and
    // the upper bound keeps the cast to int in range. The division relies on enabled() having
    // ruled out a time of 0.
    const auto overdue = static_cast<float>(-nextTickTime_.evalMillisecondsToFinish());
    const int missed = static_cast<int>(std::clamp(overdue / (spreadTime_ * 60 * 1000), 0.0f, 1e6f));
    return maxCount_ < 0 ? missed + 1 : std::min(missed + 2, countAvailableSpread());
}

std::vector<Sprout> SpreadItem::drawRandomPlace() const {
    const std::vector<const ItemMeta*> items = pool();
    const ItemMeta& item = *items[drawIndexOf(items)];
    const std::shared_ptr<ObjectBase> sample = ObjectManager::createNewObjectBase(item);
    if (!sample) return {};

    std::optional<std::vector<std::string>> regions;
    if (settings_.has("regions")) regions.emplace();
    for (const Json& name : settings_["regions"])
        regions->push_back(name.asText());
    const std::vector<Point> places = Sprout::placesFor(*sample, regions);
    if (places.empty()) return {};
    return {Sprout::of(item, places[drawIndexOf(places)])};
}

// A tile on which one of its own kind stands costs no attempt; away from home, one that is taken does. At
// home finds lie wherever they are listed, but nothing grows through what the player has put up.
std::vector<Sprout> SpreadItem::drawListedPlaces() const {
    if (positionsX_.size() != positionsY_.size()) return {};
    const World& world = *GameContext::world;
    const std::vector<const ItemMeta*> items = pool();
    const std::vector<std::string> heights = spreadPositionsZ();
    std::vector<Point> busy;
    for (const ItemMeta* item : itemsIn(objectIDS_))
        for (const ObjectBase* object : world.objects.getAllByTypeID(item->id))
            busy.push_back(object->getPosition2D());

    const bool isHome = LocationManager::instance().inHomeLocation();
    const bool grows = std::ranges::count(items, "wild_object_base", &ItemMeta::superClass) > 0;
    // Indices are drawn rather than tiles, so that x, y and z stay matched. Each pass removes one,
    // which ends the loop even if no attempt is used up.
    std::vector<size_t> untried(positionsX_.size());
    std::iota(untried.begin(), untried.end(), 0);
    std::vector<Sprout> sprouts;
    for (int left = attempts(); left > 0 && !untried.empty();) {
        const size_t place = untried[drawIndexOf(untried)];
        std::erase(untried, place);
        const Point tile{wholeOf(positionsX_[place]), wholeOf(positionsY_[place])};
        // Away from home with 2 attempts, a tile with its own kind is passed over freely, a taken
        // one uses up the first attempt, and a free one takes the second and is planted.
        if (isPosBusy(busy, tile.x, tile.y) || !world.map.getTileSafe(tile)) continue;
        const bool isFree = world.map.isPosFree(tile.x, tile.y);
        if (isHome && grows && !isFree) continue;
        left--;
        if (!isHome && !isFree) continue;
        const float z = place < heights.size() ? tessel::readNumber<float>(heights[place]).value_or(0) : 0;
        sprouts.push_back(Sprout::of(*items[drawIndexOf(items)], tile, z));
        busy.push_back(tile);
    }
    return sprouts;
}

// Nothing if the command tells of more than are due, or of what no season sows. The tiles are the client's to
// choose: it may see an anchor stand where the server has yet to hear of.
std::optional<std::vector<Sprout>> SpreadItem::sproutsIn(const URLVariables& variables) const {
    // A missing count gives an empty list, which is accepted and lets the deadline be renewed. No
    // value at all refuses the whole command, so a single bad entry means that nothing is created.
    const int count = variables.get("spreadCount", 0);
    if (count > attempts()) return {};
    std::vector<Sprout> sprouts;
    for (int number = 1; number <= count; number++) {
        const std::optional<Sprout> sprout = Sprout::read(variables, number);
        if (!sprout || std::ranges::count(itemsIn(objectIDS_), sprout->item) == 0) return {};
        sprouts.push_back(*sprout);
    }
    return sprouts;
}

}  // namespace wrenholt
