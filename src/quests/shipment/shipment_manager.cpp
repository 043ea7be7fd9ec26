/*
 * Holds the orders at the piers and keeps boats, timers and saved state in step with them.
 * loadState takes in an answer in a fixed order: first the fields, then the boats, which are
 * matched against the new orders, then the timers. The day's tick and the next ship's timer queue
 * commands instead of acting at once. A pier's number, its place in "piers_ids", joins orders,
 * boats and waiting times, and is also the order's id.
 */
#include "quests/shipment/shipment_manager.h"

#include "core/commands/game_action_processor.h"
#include "core/config/dynamic_config.h"
#include "core/startup/game_context.h"
#include "core/startup/game_event_manager.h"
#include "core/startup/shortcuts.h"
#include "core/time/time_manager.h"
#include "display/world/world.h"
#include "economy/storage/storage_manager.h"
#include "economy/vip/vip_manager.h"
#include "platform/adverts/rewarded_video_manager.h"
#include "platform/users/user_manager.h"
#include "quests/locations/location_manager.h"
#include "quests/shipment/ship_object_base.h"
#include "quests/tasks/task_manager.h"
#include "social/unions/union_manager.h"
#include "tessel/base/clock.h"
#include "tessel/data/numbers.h"
#include "ui/windows/window_provider.h"

namespace wrenholt {

using tessel::Json;

namespace {

// Keys of a JSON object are text; one that isn't a number becomes -1.
int idOfKey(const std::string& key) {
    return tessel::readNumber<int>(key).value_or(-1);
}

// Keys that aren't numbers all fall on -1, where the last one stays.
template <class Number>
std::map<int, Number> readNumbersById(const Json& numbers) {
    std::map<int, Number> read;
    for (const auto& [key, number] : numbers.members())
        read[idOfKey(key)] = static_cast<Number>(number.asLong());
    return read;
}

// The counterpart of readNumbersById: ids go back to text, as JSON keys must be.
Json writeNumbersById(const auto& numbers) {
    Json written = Json::object();
    for (const auto& [id, number] : numbers)
        written.set(std::to_string(id), number);
    return written;
}

}  // namespace

// A new object may be a pier, and an empty pier can be the next to wait for a ship.
ShipmentManager::ShipmentManager() {
    GameEventManager::instance().onNewObjectBaseCreated.add(this, &ShipmentManager::awaitNextShip);
}

// ---- What the server tells ----

void ShipmentManager::loadState(const GameAction& action) {
    forgetArrivals();
    const XmlElement element = action.xml.findElement("shipment_manager_data");
    // An answer without shipment data leaves orders and boats as they are; the arrivals are
    // forgotten and the timers set all the same.
    if (const Json value = element.get<Json>("value"); value.isObject()) {
        loadValue(value);
        updateBoats(element.get<Json>("create_ships"));
        tryShowPirateChestReward();
    }
    awaitDeadlines();  // every answer sets the clock anew
}

// Must read what saveState writes, under the same names. The loyalty points aren't read here, as
// ShipmentLoyaltyManager::loadState takes them from the same value.
void ShipmentManager::loadValue(const Json& value) {
    if (value.has(INFO_ORDERS_ATTR)) loadOrders(value[INFO_ORDERS_ATTR]);
    if (value.has(INFO_PIERS_EMPTY_SINCE_ATTR))
        emptySince_ = readNumbersById<int64_t>(value[INFO_PIERS_EMPTY_SINCE_ATTR]);
    // A missing field keeps the present value, as with the free prolongations and the pirate
    // tutorial below.
    dayEnd_ = value[INFO_DAY_UPDATE_TIME_ATTR].orElse(dayEnd_).asLong();
    prolongationHistory_ = readNumbersById<int>(value[INFO_PROLONGATED_ORDER_TYPES_ATTR]);
    freeProlongatesToday_ = value[INFO_FREE_PROLONGATES_ATTR].orElse(freeProlongatesToday_).asInt();

    // Cleared only when the answer names the chests, so that the loop replaces the whole list and
    // types no longer named don't linger.
    if (value.has(INFO_PIRATE_CHEST_REWARDS_ATTR)) pirateChestRewards_.clear();
    for (const auto& [key, sets] : value[INFO_PIRATE_CHEST_REWARDS_ATTR].members())
        (pirateChestRewards_[idOfKey(key)] = {idOfKey(key)}).loadState(sets);
    if (value.has(INFO_CURRENT_PIRATE_REWARD_ATTR))
        pirateCurrentReward_ = ShipmentRewardData::read(value[INFO_CURRENT_PIRATE_REWARD_ATTR]);
    pirateTutorCompleted_ = value[INFO_PIRATE_TUTOR_COMPLETED].orElse(pirateTutorCompleted_).asBool();
}

// Of two orders for one pier the first counts.
void ShipmentManager::loadOrders(const Json& entries) {
    orders_.clear();
    for (const Json& entry : entries)
        if (!getOrder(entry[ShipmentOrderItem::INFO_OBJECT_ID_ATTR].asInt()))
            orders_.emplace_back(std::make_unique<ShipmentOrderItem>())->loadObjectInfo(entry);
}

// A field added here needs its line in loadValue too, or it is lost on the next load.
void ShipmentManager::saveState(XmlElement& element) const {
    Json orders = Json::array(), chests = Json::object();
    for (const auto& order : orders_)
        orders.add(order->toJSON());
    for (const auto& [type, prepared] : pirateChestRewards_)
        chests.set(std::to_string(type), prepared.toJSON());

    Json value;
    value.set(INFO_ORDERS_ATTR, orders);
    value.set(INFO_PIERS_EMPTY_SINCE_ATTR, writeNumbersById(emptySince_));
    value.set(INFO_DAY_UPDATE_TIME_ATTR, dayEnd_);
    value.set(INFO_PROLONGATED_ORDER_TYPES_ATTR, writeNumbersById(prolongationHistory_));
    value.set(INFO_FREE_PROLONGATES_ATTR, freeProlongatesToday_);
    value.set(INFO_LOYALTY_DATA_ATTR, loyaltyManager().toJSON());
    value.set(INFO_PIRATE_CHEST_REWARDS_ATTR, chests);
    value.set(INFO_CURRENT_PIRATE_REWARD_ATTR, ShipmentRewardData::write(pirateCurrentReward_));
    value.set(INFO_PIRATE_TUTOR_COMPLETED, pirateTutorCompleted_);
    element.setAttribute("value", value);
    // Kept apart from "value" because it tells of this answer alone: updateBoats lets these boats
    // sail in, while the others lie at their piers at once.
    element.setAttribute("create_ships", Json::array(arrivingAt_));
}

// A captured boat stays until its pirate has had his say.
void ShipmentManager::updateBoats(const Json& arriving) {
    if (!GameContext::world3D) return;
    // On a journey or a visit the boats vanish at once, without sailing away.
    if (!isAtOwnPiers()) return boatsController_.destroyAllShips();
    for (const ShipObjectBase* boat : boatsController_.boats()) {
        const ShipmentOrderItem* order = getOrder(boat->pierID);
        // A boat leaves when its pier has no order any more, or when the new order there belongs
        // to another kind of ship.
        if (!boat->capturedByPirates() && (!order || order->boatID() != boat->typeId()))
            boatsController_.sailAwayBoat(boat->pierID);
    }
    for (const auto& order : orders_) {
        const int pierID = order->orderID();
        if (std::ranges::count(arriving, pierID, &Json::asInt) > 0)
            boatsController_.addBoatToDock(pierID, order->boatID());
        else
            boatsController_.addAlreadyStandBoat(pierID, order->boatID());
    }
}

// Takes boats away but brings none back; that is left to updateBoats, with the next answer that
// has shipment data.
void ShipmentManager::onFieldChanged() {
    if (!isAtOwnPiers()) boatsController_.destroyAllShips();
}

// Never inside this call, as an answer is being read.
void ShipmentManager::awaitDeadlines() {
    for (const auto& order : orders_)
        order->awaitDeadline();
    const int64_t dayEnd = TimeManager::instance().toClientTime(dayEnd_);
    // A day that is over already gets a time just past the present, so its tick can't fire while
    // the answer is read. A negative time is passed on unchanged.
    dayTick_.updateTick(dayEnd < 0 ? dayEnd : std::max(dayEnd, tessel::Clock::instance().utc() + 1));
    awaitNextShip();
}

// Ships come only with an answer, and a player who just waits on his pier gives no command.
void ShipmentManager::awaitNextShip() {
    // Away from the own piers, or without a 3D world, no pier counts as waiting.
    const std::map<int, int64_t> piers =
        GameContext::world3D && isAtOwnPiers() ? piersThatWaitForShips() : std::map<int, int64_t>();
    // 0 stands for no waiting pier, so a pier that may get its ship at once, whose time is also 0,
    // is passed as 1. Of several piers the earliest counts.
    nextShip_.await(piers.empty() ? 0 : std::max<int64_t>(std::ranges::min(piers | std::views::values), 1));
}

// A save makes the server answer, and new orders come with that answer.
void ShipmentManager::askForShips() {
    GameActionProcessor::actionsQueue().enqueueAction(Command::SAVE_GAME);
}

// Only queues the command; the day itself changes when processLocalDayTick runs.
void ShipmentManager::onTick() {
    GameActionProcessor::actionsQueue().enqueueAction(Command::SHIPMENT_DAY_TICK);
}

// The order stays owned by orders_. Don't keep the pointer past closeOrder or loadOrders, which
// destroy orders.
ShipmentOrderItem* ShipmentManager::getOrder(int orderID) const {
    const auto order = std::ranges::find(orders_, orderID, &ShipmentOrderItem::orderID);
    return order == orders_.end() ? nullptr : order->get();
}

std::vector<FactionItem> ShipmentManager::factionsData() {
    std::vector<FactionItem> factions;
    for (const Json& id : GameContext::dynamicConfig->FactionLoyaltySettings()["factions"])
        factions.emplace_back(id.asInt());
    return factions;
}

// ---- What the server decides ----

void ShipmentManager::bringOrder(const Json& info) {
    orders_.emplace_back(std::make_unique<ShipmentOrderItem>())->loadObjectInfo(info);
    // Goes out as "create_ships" with saveState, so that the client lets this boat sail in;
    // forgetArrivals drops it later.
    arrivingAt_.push_back(orders_.back()->orderID());
}

void ShipmentManager::closeOrdersThatRanOut() {
    // Runs from the back because closeOrder erases from the list. An erase shifts only the orders
    // behind it, which have been looked at already.
    for (size_t index = orders_.size(); index-- > 0;)
        if (orders_[index]->hasRunOut()) closeOrder(*orders_[index]);
}

std::map<int, int64_t> ShipmentManager::piersThatWaitForShips() const {
    // Minutes to seconds, as emptySince_ counts in seconds.
    const int64_t pause = config()["new_orders"]["pause_minutes"].asLong() * 60;
    std::map<int, int64_t> piers;
    for (int pierID = 0; pierID < std::ssize(config()["piers_ids"]); pierID++)
        if (!getOrder(pierID) && pier(pierID))
            piers[pierID] = emptySince_.contains(pierID) ? emptySince_.at(pierID) + pause : 0;
    return piers;
}

// Starts a new day of prolongations once the old one is over. dayEnd_ begins at 0, so without a
// loaded value the first call starts one.
void ShipmentManager::beginDayIfOver() {
    constexpr int64_t day = 24 * 3600;
    const int64_t now = TimeManager::instance().gameTime();
    if (now < dayEnd_) return;
    prolongationHistory_.clear();
    freeProlongatesToday_ = 0;
    // Reckoned from now and not from the old end, so days without play are skipped in one step. At
    // 200000 the division gives 2, and the day ends at 3 * 86400 = 259200. Exactly at midnight it
    // is the following midnight.
    dayEnd_ = (now / day + 1) * day;
}

// ---- Settings ----

Json ShipmentManager::config() {
    return GameContext::dynamicConfig->ShipmentSettings();
}

bool ShipmentManager::isAtOwnPiers() {
    return UserManager::instance().sceneOwner()->isPlayer() && LocationManager::instance().inHomeLocation();
}

// Turns the pier's number into the id of its building. Null both for a number outside the list and
// for a pier that isn't built.
ObjectBase* ShipmentManager::pier(int pierID) {
    const Json id = config()["piers_ids"][pierID];
    return id.exists() ? GameContext::world->objects.getFirstByTypeID(id.asInt()) : nullptr;
}

// If several posts stand, the one named first in the settings is taken.
ObjectBase* ShipmentManager::exchangeFactory() {
    for (const Json& id : config()["exchange_post_ids"])
        if (ObjectBase* post = GameContext::world->objects.getFirstByTypeID(id.asInt())) return post;
    return nullptr;
}

bool ShipmentManager::isTradersTutorCompleted() {
    return TaskManager::instance().isTaskCompleted(config()["traders_tutor_last_task"].asInt());
}

float ShipmentManager::getDecilnePenalty(std::string_view factionName) {
    const float percent =
        config()["decline_penalty"].asFloat() + loyaltyManager().getAdditionalDeclinePenalty(factionName);
    // The faction's part may be negative and lower the penalty, but not below nothing: 10 and -4
    // give 0.06, 10 and -15 give 0.
    return std::max(percent, 0.0f) / 100;
}

bool ShipmentManager::isVideoEnable() {
    return RewardedVideoManager::instance().adIsAvailableAndConfigAllows(config(), "video_enable");
}

int ShipmentManager::prolongationForVideoItemId() {
    return ItemMeta::orNone(itemNamed(config()["prolongation_for_video_item"].asText())).id;
}

bool ShipmentManager::hasProlongationForVideo() {
    // At least one item is asked for, so a cost of 0 doesn't pass with an empty storage.
    return StorageManager::instance().isEnoughItem(prolongationForVideoItemId(),
                                                   std::max(prolongationForVideoCost(), 1));
}

int ShipmentManager::prologationsCount(int orderType) const {
    return prolongationHistory_.contains(orderType) ? prolongationHistory_.at(orderType) : 0;
}

int ShipmentManager::maxFreeProlongatesPerDay() {
    return VipManager::instance().shipmentProlongates();
}

// ---- Bonuses ----

int ShipmentManager::processItemRewardOnLoyaltyBonus(std::string_view itemName, int quantity,
                                                     std::string_view factionName) {
    float share = 0;
    if (itemName == ResourceNames::GAME_COINS) share = loyaltyManager().getAdditionalCoins(factionName);
    if (itemName == ResourceNames::EXPERIENCE) share = loyaltyManager().getAdditionalExp(factionName);
    // Other items have a share of 0 and keep their quantity. The cast drops the fraction of the
    // bonus.
    return quantity + static_cast<int>(share * static_cast<float>(quantity));
}

int ShipmentManager::processItemRewardOnVipBonus(std::string_view itemName, int quantity) {
    int percent = 0;
    if (itemName == ResourceNames::GAME_COINS) percent = VipManager::instance().additionalShipmentCoins();
    if (itemName == ResourceNames::EXPERIENCE) percent = VipManager::instance().additionalShipmentExp();
    // Whole-number division rounds the bonus down: 10 percent of 136 adds 13.
    return quantity + quantity * percent / 100;
}

int ShipmentManager::processCoinsRewardOnUnionBuffBonus(std::string_view itemName, int quantity) {
    if (itemName != ResourceNames::GAME_COINS) return quantity;
    const float factor = UnionManager::instance().unionBuff("coins_union_buff").currentLevelAsFloatEffect();
    // The effect is the whole factor and not an extra share, so 1 leaves the coins as they are.
    return static_cast<int>(factor * static_cast<float>(quantity));
}

// Each bonus builds on the one before and cuts its fraction, so the order matters. 130 coins with
// 5 percent for loyalty, 10 percent for VIP and a union factor of 1.1 become 136, 149 and 163. The
// lines are taken by value, so the order's own pay stays as it was.
ShipmentManager::Lines ShipmentManager::withBonuses(Lines pay, std::string_view factionName) {
    for (ShipmentRewardData& line : pay) {
        const std::string& name = line.ItemName();
        const int loyal = processItemRewardOnLoyaltyBonus(name, static_cast<int>(line.quantity), factionName);
        line.quantity = processCoinsRewardOnUnionBuffBonus(name, processItemRewardOnVipBonus(name, loyal));
    }
    return pay;
}

// ---- A pier is tapped, or a boat ----

void ShipmentManager::openPierWindow(int pierMetaID) const {
    const Json piers = config()["piers_ids"];
    const auto found = std::ranges::find(piers, pierMetaID, &Json::asInt);
    if (found == piers.end()) return WindowProvider::showVuzuvuDialogWindow(localized("pierIsEmptyText"));
    const int pierID = static_cast<int>(std::ranges::distance(piers.begin(), found));
    const ShipObjectBase* boat = boatsController_.getBoatById(pierID);
    // While the boat is still coming in or already leaving, the order's window stays shut. Without
    // an order the check is passed over, and openPierWindowByID tells that the pier is empty.
    if (getOrder(pierID) && (boatsController_.isDocking(boat) || boatsController_.isSailingAway(boat)))
        return WindowProvider::showVuzuvuDialogWindow(localized("msgEmptyPier"));
    openPierWindowByID(pierID);
}

// Takes the pier's number and doesn't look at the boat's movement. The window gets the number, not
// the order.
void ShipmentManager::openPierWindowByID(int pierID) const {
    if (!getOrder(pierID)) return WindowProvider::showVuzuvuDialogWindow(localized("pierIsEmptyText"));
    WindowProvider::showWindow(Windows::ShipmentOrderWindow, {{"order", pierID}});
}

}  // namespace wrenholt
