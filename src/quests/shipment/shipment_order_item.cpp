/*
 * Holds one trader's order: reads it from the server's JSON and writes it back, watches its
 * deadline, and works out what it demands, pays and costs to decline. Loading fills the fields and
 * then sets a tick for the deadline; when that fires, it only queues a command. What a piece
 * brings comes from the item's own data, while times and fees are looked up through Config() at
 * each call. Amounts are computed anew from the parts each time, so nothing has to be refreshed
 * when a part changes.
 */
#include "quests/shipment/shipment_order_item.h"

#include "core/commands/game_action_processor.h"
#include "core/startup/resource_names.h"
#include "core/startup/shortcuts.h"
#include "core/time/time_manager.h"
#include "economy/storage/storage_manager.h"
#include "quests/shipment/shipment_manager.h"
#include "tessel/base/clock.h"

namespace wrenholt {

using tessel::Json;

namespace {

// The client waits so much longer, so that the server surely finds the deadline passed.
constexpr int64_t graceSeconds = 3;

}  // namespace

// ---- A part ----

void ShipmentOrderPartItem::loadObjectInfo(const Json& info) {
    // orNone gives a reference, so itemMeta is never null after loading, and the other methods use
    // it unchecked.
    itemMeta = &ItemMeta::orNone(itemWithId(info[INFO_ORDER_ITEM_ID_ATTR].asInt()));
    // A negative quantity would turn the pay negative, so it counts as 0.
    requiredQuantity = std::max(info[INFO_ORDER_ITEM_QUANTITY_ATTR].asInt(), 0);
    friendHelped = info[INFO_ORDER_ITEM_FRIEND_ATTR].asBool();
}

Json ShipmentOrderPartItem::toJSON() const {
    Json info;
    info.set(INFO_ORDER_ITEM_ID_ATTR, itemMeta->id);
    info.set(INFO_ORDER_ITEM_QUANTITY_ATTR, requiredQuantity);
    // Left out when false, so a reader must take a missing flag as false.
    if (friendHelped) info.set(INFO_ORDER_ITEM_FRIEND_ATTR, true);
    return info;
}

int64_t ShipmentOrderPartItem::barnCount() const {
    return StorageManager::instance().getItemQuantity(itemMeta->id);
}

// Each "min_quantity" is for one piece: with 12 coins in the drop and 4 pieces ordered, the line
// says 48. An item that occurs in several entries ends up on one line, because add sums them.
ShipmentRewardData::Lines ShipmentOrderPartItem::pay() const {
    ShipmentRewardData::Lines lines;
    for (const Json& items : itemMeta->objectStates[0]["drop"]["shipment_sell"][0]["items"])
        for (const auto& [name, drop] : items.members())
            ShipmentRewardData::add(lines, itemNamed(name), drop["min_quantity"].asLong() * requiredQuantity);
    return lines;
}

// ---- What the server tells ----

void ShipmentOrderItem::loadObjectInfo(const Json& info) {
    orderBaseType = info[INFO_TYPE_ATTR].asInt();
    customerID_ = info[INFO_OBJECT_ID_ATTR].orElse(-1).asInt();
    meta = &ItemMeta::orNone(itemWithId(info[INFO_META_ID_ATTR].asInt()));
    // The same object can be loaded again; without this the new parts would join the old ones.
    orderItems.clear();
    for (const Json& part : info[INFO_ITEMS_ATTR])
        orderItems.emplace_back().loadObjectInfo(part);
    additionalRewards = ShipmentRewardData::read(info[INFO_ADDITIONAL_REWARD_ATTR]);
    deadline_ = std::max<int64_t>(info[INFO_TIME_ATTR].asLong(), 0);
    // Comes last, since the tick is named after customerID_ and timed by deadline_.
    awaitDeadline();
}

Json ShipmentOrderItem::toJSON() const {
    Json parts = Json::array();
    for (const ShipmentOrderPartItem& part : orderItems)
        parts.add(part.toJSON());
    Json info;
    info.set(INFO_TYPE_ATTR, orderBaseType);
    info.set(INFO_OBJECT_ID_ATTR, customerID_);
    info.set(INFO_META_ID_ATTR, meta->id);
    info.set(INFO_ITEMS_ATTR, parts);
    info.set(INFO_ADDITIONAL_REWARD_ATTR, ShipmentRewardData::write(additionalRewards));
    if (deadline_ > 0) info.set(INFO_TIME_ATTR, deadline_);
    return info;
}

Json ShipmentOrderItem::Config() const {
    // An unknown type falls through to a default Json.
    for (const Json& type : ShipmentManager::config()["base_order_types"])
        if (type["id"].asInt() == orderBaseType) return type;
    return {};
}

const ItemMeta& ShipmentOrderItem::loyaltyPointsMeta() const {
    return ItemMeta::orNone(itemNamed(meta->pointsName()));
}

int ShipmentOrderItem::boatID() const {
    return ItemMeta::orNone(itemNamed(factionName())).boatId();
}

// ---- Its time ----

bool ShipmentOrderItem::hasRunOut() const {
    // The second of the deadline itself already counts as run out. The grace isn't included here,
    // so this turns true before the tick is due.
    return deadline_ > 0 && deadline_ <= TimeManager::instance().gameTime();
}

int64_t ShipmentOrderItem::leaveStatusTime() const {
    // Includes the grace: at a deadline of 1000 and a game time of 1000 it still gives 3, though
    // hasRunOut() is true. After the grace it goes negative.
    return deadline_ > 0 ? deadline_ + graceSeconds - TimeManager::instance().gameTime() : 0;
}

int ShipmentOrderItem::prolongationCost() const {
    const int cost = Config()["prolongation_cost"].asInt();
    const int increase = Config()["inc_prolongation_cost_by_count"].asInt();
    // The surcharge grows evenly with the count kept for this order type. With a cost of 10, an
    // increase of 50 and 2 prolongations it is 10 + 2 * 10 * 50 / 100 = 20. Dividing last keeps
    // percentages below 100 from vanishing.
    return cost + ShipmentManager::instance().prologationsCount(orderBaseType) * cost * increase / 100;
}

void ShipmentOrderItem::addTime(int64_t milliseconds) {
    // Only whole seconds count: 1999 adds 1. An order without a deadline doesn't get one this way.
    if (deadline_ > 0) deadline_ += milliseconds / 1000;
    awaitDeadline();
}

void ShipmentOrderItem::awaitDeadline() {
    // Drops a tick left from an earlier load, so that it can't fire for an order that no longer
    // has a deadline.
    if (deadline_ < 1) return orderTick_.reset();
    // Made once and afterwards only moved. The callback holds this, so the order must stay at its
    // address while the tick lives.
    if (!orderTick_)
        orderTick_.emplace([this] { onTick(); }, fmt::format("ShipmentCustomerItem_{}", customerID_));
    // A time that has passed is moved to the next second: if the client's clock says 500 and the
    // deadline with its grace falls on 480, the tick is set to 501.
    orderTick_->updateTick(std::max(TimeManager::instance().toClientTime(deadline_ + graceSeconds),
                                    tessel::Clock::instance().utc() + 1));
}

void ShipmentOrderItem::onTick() {
    GameActionProcessor::actionsQueue().enqueueActionWithObject(Command::SHIPMENT_ORDER_TICK, this,
                                                                {{"orderID", customerID_}});
}

bool ShipmentOrderItem::objectActionStatus(const ActionsQueue& queue, std::string_view actionName) const {
    return queue.getQuantityCmdCountWithObject(this, actionName) == 0;
}

// ---- What it takes and gives ----

// An item that is ordered twice must be there twice.
std::vector<ResourceError> ShipmentOrderItem::missingGoods() const {
    // Summed up by item before comparing: two parts of 3 with 4 in the barn would each pass alone,
    // but together they give an error with 6 wanted and 4 held.
    ShipmentRewardData::Lines wanted;
    for (const ShipmentOrderPartItem& part : orderItems)
        ShipmentRewardData::add(wanted, part.itemMeta, part.requiredQuantity);
    std::vector<ResourceError> errors;
    for (const ShipmentRewardData& goods : wanted)
        if (const int64_t held = StorageManager::instance().getItemQuantity(goods.ItemID());
            held < goods.quantity)
            errors.emplace_back(ResourceError::INSUFFICIENT_RESOURCE, *goods.itemMeta, goods.quantity, held);
    return errors;
}

// The bonuses are rounded down part by part, as they are when it is paid.
ShipmentRewardData::Lines ShipmentOrderItem::rewardsData() const {
    // Without parts there are no additional rewards either.
    if (orderItems.empty()) return {};
    ShipmentRewardData::Lines lines;
    // With a bonus of 10 percent, two parts that pay 15 each give 16 + 16 = 32, where the sum
    // would give 33.
    for (const ShipmentOrderPartItem& part : orderItems)
        for (const ShipmentRewardData& line : ShipmentManager::withBonuses(part.pay(), factionName()))
            ShipmentRewardData::add(lines, line.itemMeta, line.quantity);
    // Appended without merging, so an item can have a second line here, behind the one from the
    // parts.
    lines.insert(lines.end(), additionalRewards.begin(), additionalRewards.end());
    return lines;
}

int64_t ShipmentOrderItem::getRewardQuantity(const ItemMeta& item) const {
    // getReward points into this list, so it has to outlive the pointer.
    const ShipmentRewardData::Lines lines = rewardsData();
    const ShipmentRewardData* line = ShipmentRewardData::getReward(&item, lines);
    return line ? line->quantity : 0;
}

// "time" counts in minutes, so this is half of it.
bool ShipmentOrderItem::canGetUrgencyReward() const {
    // With a "time" of 60, at least 1800 of the 3600 seconds must be left. The grace counts as
    // time left.
    return ShipmentManager::isTradersTutorCompleted() && deadline_ > 0 &&
           leaveStatusTime() >= Config()["time"].asLong() * 30;
}

// Without bonuses or additional rewards, so the decline cost doesn't depend on them.
int64_t ShipmentOrderItem::coinsReward() const {
    int64_t sum = 0;
    for (const ShipmentOrderPartItem& part : orderItems)
        for (const ShipmentRewardData& line : part.pay())
            if (line.ItemName() == ResourceNames::SHIPMENT_TOP_POINTS) sum += line.quantity;
    return sum;
}

int64_t ShipmentOrderItem::loyaltyReward() const {
    int64_t sum = 0;
    for (const ShipmentOrderPartItem& part : orderItems)
        sum += part.loyaltyPoints();
    return sum;
}

int ShipmentOrderItem::declineCost(int64_t reward) const {
    // The cast cuts off the fraction: a penalty of 0.25 on 30 costs 7.
    return static_cast<int>(ShipmentManager::getDecilnePenalty(factionName()) * static_cast<float>(reward));
}

}  // namespace wrenholt
