/*
 * Keeps one slot of the order board, from the server's JSON through its deadlines and back to
 * JSON. Reading fills the goods, extras and times; what the slot is then follows mainly from
 * refreshTime_, where anything but -1 means waiting, and from whether there are goods. Rewards are
 * computed on demand from the goods' drops and the board's multipliers. Completing and declining
 * both go through waitFor(), which sets the time and stops the ticker. That ticker, started by
 * awaitRewardDeleteTime(), doesn't remove the timed extras itself but queues a command for it.
 */
#include "quests/orders/order_detail_base.h"

#include "core/commands/command.h"
#include "core/commands/game_action_processor.h"
#include "core/startup/resource_names.h"
#include "core/startup/shortcuts.h"
#include "core/time/time_manager.h"
#include "economy/rewards/level_up_manager.h"
#include "economy/rewards/reward_manager.h"
#include "economy/shop/transaction_manager.h"
#include "quests/orders/order_manager.h"
#include "tessel/base/clock.h"
#include "tessel/base/log.h"
#include "tessel/data/numbers.h"

namespace wrenholt {

using tessel::Json;

namespace {

int64_t serverSecond() {
    return TimeManager::instance().gameTime();
}

std::vector<RewardItem> readExtras(const Json& extras) {
    std::vector<RewardItem> rewards;
    for (const auto& [id, extra] : extras.members()) {
        const ItemMeta* item = itemWithId(tessel::readNumber<int>(id).value_or(0));
        if (!item) {
            tessel::logWarning("An order's extra is left out: there is no item {}", id);
            continue;
        }
        // Decided from the item that the server named, before gainInPlaceOf() may put another in
        // its place; the premium currency alone carries a transaction type.
        const bool isPremium = item->itemName == ResourceNames::PREMIUM_CURRENCY;
        rewards.push_back({.meta = &LevelUpManager::instance().gainInPlaceOf(*item),
                           .requiredQuantity = extra["c"].asDouble(),
                           .transactionType = isPremium ? TransactionManager::ADDITIONAL_REWARD_ORDER
                                                        : RewardItem::NO_TRANSACTION});
    }
    return rewards;
}

Json writeExtras(const std::vector<RewardItem>& rewards, int64_t deleteTime = -1) {
    Json extras = Json::object();
    for (const RewardItem& reward : rewards) {
        Json& extra = extras.child(std::to_string(reward.meta->id));
        extra.set("c", wholePieces(reward.requiredQuantity));
        // The single deadline is written to each extra, as readTimeRewards() looks for it there;
        // without one, at -1, the field is left out.
        if (deleteTime > 0) extra.set("t", deleteTime);
    }
    return extras;
}

Json writeItems(const std::vector<OrderItemBase>& items) {
    Json list = Json::object();
    for (const OrderItemBase& item : items)
        list.set(std::to_string(list.size()), Json::object({{"i", item.itemID()}, {"c", item.count}}));
    return list;
}

float sumOf(const tessel::OrderedMap<int, double>& sums, std::string_view itemName) {
    const double* sum = sums.find(ItemMeta::orNone(itemNamed(itemName)).id);
    return sum ? static_cast<float>(*sum) : 0;
}

}  // namespace

OrderDetailBase::OrderDetailBase(int id)
    : orderID_(id),
      tickerAdditionalReward_([this] { onTick(); }, fmt::format("OrderBoardAdditionalReward{}", id)) {}

std::shared_ptr<OrderDetailBase> OrderDetailBase::createEmpty(int id) {
    auto order = std::make_shared<OrderDetailBase>(id);
    order->makeEmpty();
    return order;
}

// ---- What the server tells ----

void OrderDetailBase::loadFromJSON(const Json& entry) {
    // One bad line makes the whole entry void: the slot becomes empty and the rest isn't read.
    if (!readItems(entry["items"])) {
        makeEmpty();
        return;
    }
    character_ = entry.has("n") ? itemWithId(entry["n"].asInt()) : nullptr;
    additionalRewards_ = readExtras(entry[INFO_ADDITIONAL_REWARD_ATTR]);
    readTimeRewards(entry[INFO_ADDITIONAL_TIME_REWARD_ATTR]);
    refreshTime_ = entry["time_to_refresh"].orElse(-1).asLong();
    // isDeclined() looks at refreshTime_, so that must be read first; a missing time gives -1,
    // which means that the slot doesn't wait.
    orderStatus_ = isDeclined() ? DECLINED : READY;
    isCompleted_ = entry.has("is_completed");
}

bool OrderDetailBase::readItems(const Json& items) {
    orderItems_.clear();
    for (const Json& line : items) {
        const ItemMeta* item = itemWithId(line["i"].asInt());
        if (!item || line["c"].asInt() < 1) {
            tessel::logWarning("Order {} is skipped: nobody can deliver {}", orderID_, line.write());
            return false;
        }
        orderItems_.emplace_back(*item, line["c"].asInt());
    }
    return true;
}

// They all go together, at the first time that any of them names.
void OrderDetailBase::readTimeRewards(const Json& extras) {
    // Assigning makes the optional hold a list again, even an empty one, after removeTimeRewards()
    // had taken it away. If one extra names no time and the next 1800000000, that second ends
    // both.
    additionalTimeRewards_ = readExtras(extras);
    const auto timed =
        std::ranges::find_if(extras, [](const Json& extra) { return extra["t"].asLong() > 0; });
    rewardDeleteTime_ = timed == extras.end() ? -1 : (*timed)["t"].asLong();
}

Json OrderDetailBase::toJSON() const {
    if (isEmpty()) return {};
    // complete() clears the goods, so a slot that waits after a delivery is written with those
    // delivered; a declined one still has its own.
    Json entry = Json::object(
        {{"id", orderID_}, {"items", writeItems(orderItems_.empty() ? deliveredItems_ : orderItems_)}});
    if (isDeclined()) {
        entry.set("time_to_refresh", refreshTime_);
        if (isCompleted_) entry.set("is_completed", true);
        return entry;
    }
    entry.set("n", character().id);
    if (!additionalRewards_.empty()) entry.set(INFO_ADDITIONAL_REWARD_ATTR, writeExtras(additionalRewards_));
    if (additionalTimeRewards_ && !additionalTimeRewards_->empty())
        entry.set(INFO_ADDITIONAL_TIME_REWARD_ATTR, writeExtras(*additionalTimeRewards_, rewardDeleteTime_));
    return entry;
}

// ---- What it is ----

bool OrderDetailBase::isReady() const {
    // isActive() also rules out a slot without goods, for which all_of would be true.
    return isActive() && std::ranges::all_of(orderItems_, &OrderItemBase::isReady);
}

const ItemMeta& OrderDetailBase::character() const {
    return character_ && !isDeclined() ? *character_ : ItemMeta::orNone(itemNamed("unknown_character"));
}

int64_t OrderDetailBase::newOrderTime() const {
    return TimeManager::instance().toClientTime(refreshTime_);
}

int64_t OrderDetailBase::secondsToRefresh() const {
    return std::max<int64_t>(refreshTime_ - serverSecond(), 0);
}

// ---- What it asks for ----

int OrderDetailBase::getItemIndex(const OrderItemBase& item) const {
    const auto found = std::ranges::find(orderItems_, item.itemID(), &OrderItemBase::itemID);
    return found == orderItems_.end() ? -1 : static_cast<int>(found - orderItems_.begin());
}

const OrderItemBase* OrderDetailBase::firstNotReadyItem() const {
    if (orderItems_.empty()) return nullptr;
    const auto missing = std::ranges::find_if_not(orderItems_, &OrderItemBase::isReady);
    // So a result doesn't mean that something is missing; isReady() tells that.
    return missing == orderItems_.end() ? &orderItems_.front() : &*missing;
}

std::vector<ResourceError> OrderDetailBase::requirements() const {
    std::vector<ResourceError> missing;
    for (const OrderItemBase& item : orderItems_)
        if (!item.isReady())
            missing.emplace_back(ResourceError::INSUFFICIENT_RESOURCE, *item.itemMeta, item.count,
                                 item.userCount());
    return missing;
}

// ---- What it pays ----

tessel::OrderedMap<int, double> OrderDetailBase::sumsOf(std::string_view section) const {
    const OrderManager& board = OrderManager::instance();
    tessel::OrderedMap<int, double> sums;
    for (const OrderItemBase& item : orderItems_)
        for (const RewardItem& drop : RewardManager::instance().getDropsBonusesRewards(
                 item.itemMeta->objectStates[0]["drop"], section, {.multiplier = item.count})) {
            if (drop.requiredQuantity <= 0) continue;
            const std::string& name = drop.meta->itemName;
            // The board's multipliers touch only coins and experience. If the drops for 4 pieces
            // come to 40 coins and coinMult() is 1.5, 60 are added; drops of other items are added
            // as they are.
            const float factor = name == ResourceNames::GAME_COINS   ? board.coinMult()
                                 : name == ResourceNames::EXPERIENCE ? board.expMult()
                                                                     : 1;
            const double* before = sums.find(drop.meta->id);
            sums.set(drop.meta->id, (before ? *before : 0) + drop.requiredQuantity * factor);
        }
    return sums;
}

std::vector<OrderRewardsInfo> OrderDetailBase::getRewardsFromSection(std::string_view section) const {
    std::vector<OrderRewardsInfo> lines;
    for (const auto& [id, sum] : sumsOf(section))
        lines.emplace_back(ItemMeta::orNone(itemWithId(id)), sum);
    return lines;
}

// An extra of what the goods pay anyway is told in the same line.
std::vector<OrderRewardsInfo> OrderDetailBase::rewards() const {
    tessel::OrderedMap<int, double> sums;
    const auto add = [&](int id, double quantity) {
        const double* before = sums.find(id);
        sums.set(id, (before ? *before : 0) + quantity);
    };
    // The extras go in first and so lead the list, and the board's multipliers don't apply to
    // them: an extra of 5 coins and 60 from the goods make one line of 65.
    for (const RewardItem& extra : additionalRewards_)
        add(extra.meta->id, extra.requiredQuantity);
    for (const std::string_view section : {"sell_reward", "sell"})
        for (const auto& [id, sum] : sumsOf(section))
            add(id, sum);
    std::vector<OrderRewardsInfo> lines;
    for (const auto& [id, sum] : sums)
        lines.emplace_back(ItemMeta::orNone(itemWithId(id)), sum);
    return lines;
}

float OrderDetailBase::sellCoinsInfo() const {
    return sumOf(sumsOf("sell"), ResourceNames::GAME_COINS);
}

float OrderDetailBase::sellExpInfo() const {
    return sumOf(sumsOf("sell_reward"), ResourceNames::EXPERIENCE);
}

std::vector<OrderRewardsInfo> OrderDetailBase::timeRewardsInfo() const {
    std::vector<OrderRewardsInfo> lines;
    // Not checked against the clock: lines are given even after the deadline, until the extras are
    // removed. The last argument marks extras that have a deadline.
    if (additionalTimeRewards_)
        for (const RewardItem& extra : *additionalTimeRewards_)
            lines.emplace_back(*extra.meta, extra.requiredQuantity, rewardDeleteTime_ > 0);
    return lines;
}

// By the clock: they are over even before the command that removes them has run.
bool OrderDetailBase::paysTimeRewards() const {
    // The deadline itself no longer counts: with 1800000000, the last paid second is 1799999999. A
    // time below 1 means no deadline.
    return isActive() && additionalTimeRewards_ && !additionalTimeRewards_->empty() &&
           (rewardDeleteTime_ < 1 || serverSecond() < rewardDeleteTime_);
}

int64_t OrderDetailBase::timeRewardsSecondsLeft() const {
    // Extras without a deadline give 0 here although they are paid, so paysTimeRewards() is what
    // tells whether there are any.
    return paysTimeRewards() ? std::max<int64_t>(rewardDeleteTime_ - serverSecond(), 0) : 0;
}

// ---- What commands do to it ----

void OrderDetailBase::waitFor(int64_t seconds) {
    // The time alone makes isDeclined() true. Stopping the ticker keeps the extras' deadline from
    // striking in a slot that waits.
    refreshTime_ = serverSecond() + seconds;
    orderStatus_ = DECLINED;
    reset();
}

void OrderDetailBase::decline(int64_t wait) {
    isCompleted_ = false;
    waitFor(wait);
}

void OrderDetailBase::complete(int64_t wait) {
    // The order matters: the goods are copied before makeEmpty() clears them, and waitFor() comes
    // after it because makeEmpty() sets the time back to -1 and the status to IS_EMPTY.
    deliveredItems_ = orderItems_;
    makeEmpty();
    isCompleted_ = true;
    waitFor(wait);
}

OrderDetailBase& OrderDetailBase::makeEmpty() {
    refreshTime_ = -1;
    orderItems_.clear();
    orderStatus_ = IS_EMPTY;
    character_ = nullptr;
    return *this;
}

void OrderDetailBase::removeTimeRewards() {
    // An optional without a list tells removed extras from an order that was read without any,
    // which holds an empty list.
    additionalTimeRewards_.reset();
    reset();
}

// Never inside this call, as an answer is being read.
void OrderDetailBase::awaitRewardDeleteTime() {
    if (!isActive() || !additionalTimeRewards_ || rewardDeleteTime_ < 1) return;
    // A deadline already past on the client's clock is moved to its next second: if it was 100 and
    // it is 130 now, the tick is set for 131.
    tickerAdditionalReward_.updateTick(std::max(TimeManager::instance().toClientTime(rewardDeleteTime_),
                                                tessel::Clock::instance().utc() + 1));
}

void OrderDetailBase::onTick() {
    // The ticker is stopped before the command is queued, and a slot that is no longer active
    // queues none.
    reset();
    if (isActive())
        GameActionProcessor::actionsQueue().enqueueAction(Command::REMOVE_ADDITIONAL_REWARD,
                                                          {{"orderNumber", orderID_}});
}

}  // namespace wrenholt
