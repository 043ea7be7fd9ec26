/*
 * Keeps one place in a factory's line: what is made there, how many and until when. The state
 * isn't stored but read from the finish time and the finished flag, so these two have to change
 * together. Loading or shortening sets the time and a tick for it; when the tick comes, the slot
 * only tells the factory, which decides what happens to the line. A timed place has a second tick,
 * which asks the factory to take it away.
 */
#include "objects/factories/factory_slot_item.h"

#include "core/startup/shortcuts.h"
#include "core/time/time_manager.h"
#include "objects/factories/factory_base.h"
#include "tessel/base/clock.h"

namespace wrenholt {

using tessel::Json;

FactorySlotItem::FactorySlotItem(FactoryBase* factory, int place) : place_(place), factory_(factory) {}

// One that is over goes in the next frame, and not in the midst of the command that has freed it.
FactorySlotItem::FactorySlotItem(FactoryBase* factory, int place, int64_t removeTime)
    : FactorySlotItem(factory, place) {
    // Kept as the server's time, since the command finds the slot by it; only the ticker needs the
    // client's clock.
    removeTime_ = removeTime;
    tickerToRemove_.updateTick(
        std::max(TimeManager::instance().toClientTime(removeTime), tessel::Clock::instance().utc() + 1));
}

std::shared_ptr<FactorySlotItem> FactorySlotItem::createEmptyForUI() {
    // There is no factory behind it, so the methods that need one check for null first.
    return std::make_shared<FactorySlotItem>(nullptr, FILLER);
}

// Not by its place: after a collect, a new slot gets the one that another still has.
std::string FactorySlotItem::tickerName(std::string_view prefix) const {
    return fmt::format("{}{}_{}", prefix, factory_ ? factory_->objectDBID() : 0, id());
}

void FactorySlotItem::loadItemInfo(const Json& info) {
    itemMeta = &ItemMeta::orNone(itemWithId(info[CRAFT_ITEM_ID_INFO].asInt()));
    quantity_ = info[CRAFT_ITEM_QUANTITY_INFO].asInt();
    // Without a flag in the data the slot keeps the one it has.
    finished_ = info[CRAFT_ITEM_FINISHED_FLAG].orElse(finished_).asBool();
    // The old deadline goes first, so that data without a time doesn't leave the slot crafting.
    finishTime_.reset();
    ticker_.reset();
    constexpr int64_t doomsday = 1'000'000'000'000;  // more could overflow the clock
    if (const int64_t time = info[CRAFT_ITEM_TIME_INFO].asLong(); time > 0)
        craftUntil(std::min(time, doomsday));
}

Json FactorySlotItem::saveItemInfo() const {
    Json info = Json::object({{CRAFT_ITEM_ID_INFO, itemMeta->id}, {CRAFT_ITEM_QUANTITY_INFO, quantity_}});
    // Written only when true, and the time only when there is one, so a waiting slot is saved with
    // just its item and quantity.
    if (isFinished()) info.set(CRAFT_ITEM_FINISHED_FLAG, true);
    if (finishTime_) info.set(CRAFT_ITEM_TIME_INFO, *finishTime_);
    return info;
}

FactoryBase* FactorySlotItem::factory() const {
    return factory_.get();
}

FactorySlotState FactorySlotItem::state() const {
    using enum FactorySlotState;
    if (isEmptyForUI()) return STATE_UI_EMPTY;
    if (isImproveButton()) return STATE_UI_IMPROVE;
    // The time is asked before the flag: a slot with a deadline is crafting whatever the flag
    // says.
    if (finishTime_) return STATE_CRAFTING;
    return finished_ ? STATE_COMPLETED : STATE_QUEUE;
}

// ---- Its product ----

const ItemMeta& FactorySlotItem::collectedItem() const {
    return FactoryBase::collectedItemOf(*itemMeta);
}

int FactorySlotItem::quantity() const {
    if (!factory_) return 0;
    const ResourceRequirements yield = factory_->getRewardsByCraftItem(*itemMeta);
    const RewardItem* product = yield.getResourceByMeta(collectedItem());
    // A yield of 3 for a quantity of 2 gives 6. It is 0 if the recipe doesn't yield the collected
    // item, and the limit keeps the number within an int.
    return product ? static_cast<int>(std::clamp(product->requiredQuantity * quantity_, 0.0, 1e9)) : 0;
}

Json FactorySlotItem::recipe() const {
    return factory_ ? factory_->recipeOf(*itemMeta) : Json();
}

bool FactorySlotItem::allowRemoveFromQueue() const {
    return recipe()["allow_remove_from_queue_in_craft_state"].asBool();
}

bool FactorySlotItem::allowSpeedUp() const {
    // Allowed unless the recipe forbids it, so a recipe without this entry can be sped up.
    return recipe()["allow_speed_up_in_craft_state"].orElse(true).asBool();
}

// ---- Its time ----

int64_t FactorySlotItem::finishStatusTime() const {
    // Also negative once the time is over: -1 can mean one second late as well as no deadline.
    return finishTime_ ? *finishTime_ - TimeManager::instance().gameTime() : -1;
}

void FactorySlotItem::shorten(int64_t seconds) {
    if (!finishTime_ || !factory_) return;
    // Takes off no more than is left: with 40 seconds to go, 60 become 40 and the slot ends now. A
    // deadline already past stays where it is.
    craftUntil(*finishTime_ - std::min(seconds, std::max<int64_t>(finishStatusTime(), 0)));
    // Lets the factory act at once on a time that may now be over.
    factory_->refreshCraftDataQueue();
}

// A time that is over already is the factory's to notice.
void FactorySlotItem::craftUntil(int64_t finishTime) {
    finishTime_ = finishTime;
    // No tick when time goes by commands; those bring the line up to date themselves before they
    // look at a slot.
    if (!TimeManager::instance().goesByCommands)
        ticker_.createTickFromServerTime(finishTime, 0, EntityTick::IfPassed::ignore);
}

void FactorySlotItem::complete() {
    // Has to go along with setting the flag, or state() would still say crafting.
    finishTime_.reset();
    ticker_.reset();
    finished_ = true;
}

void FactorySlotItem::onTick() {
    // A tick that comes when the deadline is gone does nothing.
    if (factory_ && finishTime_) factory_->onDeadline();
}

void FactorySlotItem::onTickToRemove() {
    tickerToRemove_.reset();
    // Only asks for the removal; the place stays until the command has run.
    if (factory_) factory_->removeTimeLimitedSlot(removeTime_);
}

}  // namespace wrenholt
