// The craft line: how it is stored, how long it is, and how it goes on.

#include "objects/factories/factory_base.h"

#include "core/commands/game_action.h"
#include "core/data/log.h"
#include "core/data/xml_element.h"
#include "core/startup/game_context.h"
#include "core/startup/shortcuts.h"
#include "core/time/time_manager.h"
#include "display/world/world.h"
#include "economy/buffs/buff_manager.h"
#include "economy/shop/game_shop_utils.h"
#include "economy/storage/storage_manager.h"
#include "platform/users/user_manager.h"
#include "ui/windows/windows_manager.h"

namespace wrenholt {

using tessel::Json;

namespace {

// Loading and saving share this name, so a change to it would lose the lines already stored.
constexpr const char* craftLineAttribute = "craft_line";

// A missing or empty attribute and one that holds no array both give an empty list, so callers can
// loop without a test. The second case is logged.
Json listOf(const XmlElement& element, const char* attribute) {
    if (element.get(attribute, std::string()).empty()) return {};
    const Json list = element.get<Json>(attribute);
    if (list.isArray()) return list;
    Log::w(fmt::format("The {} of {} is no list", attribute, element.name()), LogTag::WORLD);
    return {};
}

}  // namespace

// ---- What the server knows of it ----

void FactoryBase::loadObjectInfo(const XmlElement& element) {
    loadLine(listOf(element, craftLineAttribute));
    timeLimitedCraftSlots_.clear();
    for (const Json& expiry : listOf(element, TIME_LIMITED_CRAFT_SLOTS))
        timeLimitedCraftSlots_.push_back(expiry.asInt() > 0 ? expiry.asLong() : 0);
    // Latest end first. renewTimeLimitedPlaces() relies on this order to tell which places are
    // free.
    std::ranges::sort(timeLimitedCraftSlots_, std::greater());
    BuildingBase::loadObjectInfo(element);

    // Products that have no end yet start from now. One that waits behind an overdue product isn't
    // touched here when all crafting places are taken; finishDueSlots() starts it at the second in
    // which the other ended.
    startWaitingSlots(TimeManager::instance().gameTime());
    // Where time goes by commands, the line isn't moved on here but by catchUp().
    if (!TimeManager::instance().goesByCommands) refreshCraftDataQueue();
}

void FactoryBase::saveObjectInfo(XmlElement& element) const {
    BuildingBase::saveObjectInfo(element);
    if (const Json line = saveLine(); line.size() > 0) element.setAttribute(craftLineAttribute, line);
    if (!timeLimitedCraftSlots_.empty())
        element.setAttribute(TIME_LIMITED_CRAFT_SLOTS, Json::array(timeLimitedCraftSlots_));
}

// What was paid for is made by the next stage.
void FactoryBase::inheritObjectInfo(ObjectBase& replacement) {
    auto* heir = dynamic_cast<FactoryBase*>(&replacement);
    if (!heir) return;
    // The line goes over in its saved form, so the heir builds slots of its own. A product that
    // the heir has no recipe for lands among its strange slots and isn't lost.
    heir->loadLine(saveLine());
    heir->extraIntData_ = extraIntData_;
    heir->timeLimitedCraftSlots_ = timeLimitedCraftSlots_;
}

void FactoryBase::onRemove() {
    for (const auto& slot : items_)
        slot->ticker_.reset();
    timeLimitedPlaces_.clear();
    BuildingBase::onRemove();
}

void FactoryBase::loadLine(const Json& line) {
    items_.clear();
    strangeSlots_.clear();
    for (const Json& info : line) {
        const int id = info[FactorySlotItem::CRAFT_ITEM_ID_INFO].asInt();
        if (recipeOf(ItemMeta::orNone(itemWithId(id))).exists()) {
            addSlot(info);
            continue;
        }
        // An entry with a positive id is kept as it was read and is saved again later; one without
        // a usable id is dropped.
        Log::w(fmt::format("{} has no recipe for the item {} in its line", itemName(), id), LogTag::WORLD);
        if (id > 0) strangeSlots_.push_back(info);
    }
}

Json FactoryBase::saveLine() const {
    std::vector<Json> line;
    for (const auto& slot : items_)
        line.push_back(slot->saveItemInfo());
    // Strange entries go behind the others, so their position is not kept: A, strange, B is saved
    // as A, B, strange.
    line.insert(line.end(), strangeSlots_.begin(), strangeSlots_.end());
    return Json::array(line);
}

// ---- Its places ----

void FactoryBase::addSlot(const Json& info) {
    items_.push_back(std::make_shared<FactorySlotItem>(this, static_cast<int>(items_.size())));
    items_.back()->loadItemInfo(info);
}

// A window may still hold it, but nothing waits for it any more.
void FactoryBase::removeSlot(const FactorySlotItem& slot) {
    // The slot must be in the line, because indexOf() gives -1 for any other and that makes no
    // valid iterator.
    const auto place = items_.begin() + indexOf(slot);
    (*place)->finishTime_.reset();
    (*place)->ticker_.reset();
    items_.erase(place);
    // The argument may have died with the erased entry, so it is not used from here on. The
    // refresh lets a waiting product take the freed place.
    refreshCraftDataQueue();
}

int FactoryBase::indexOf(const FactorySlotItem& slot) const {
    const auto place = std::ranges::find(items_, &slot, &Slots::value_type::get);
    return place == items_.end() ? -1 : static_cast<int>(place - items_.begin());
}

int FactoryBase::maxCraftLineSize() const {
    // With a minimum of 3, 2 places bought, none from buffs and 1 from a video, the line holds 6.
    return minQueueSize() + improveState() + BuffManager::instance().additionalCraftSlots() +
           static_cast<int>(timeLimitedCraftSlots_.size());
}

// Returns a list for display and leaves items_ as it is. With 4 products in a line of 6, one place
// of which is timed, it adds one lasting free place and one timed one, and then the buttons that
// are allowed.
FactoryBase::Slots FactoryBase::factoryQueueItems() {
    Slots shown = items_;
    const auto add = [&](int place) { shown.push_back(std::make_shared<FactorySlotItem>(this, place)); };
    while (std::ssize(shown) < maxCraftLineSize() - std::ssize(timeLimitedCraftSlots_))
        add(FactorySlotItem::FREE_PLACE);
    renewTimeLimitedPlaces();
    shown.insert(shown.end(), timeLimitedPlaces_.begin(), timeLimitedPlaces_.end());
    if (canAddTimeLimitedSlots()) add(FactorySlotItem::VIDEO_PLACE);
    if (canImprove()) add(FactorySlotItem::IMPROVE_PLACE);
    return shown;
}

// Products take those that end first, and a place doesn't end under a product.
void FactoryBase::renewTimeLimitedPlaces() {
    timeLimitedPlaces_.clear();
    if (TimeManager::instance().goesByCommands || !UserManager::instance().sceneOwner()->isPlayer()) return;
    // With ends at 900, 500 and 300 and one product on a timed place, 2 are free. The loop then
    // lists 500 before 900, and the product holds the one that ends at 300. If the line is
    // overfull, the number is negative and the loop doesn't run.
    const auto free = std::min(maxCraftLineSize() - std::ssize(items_), std::ssize(timeLimitedCraftSlots_));
    for (auto index = free - 1; index >= 0; index--)
        timeLimitedPlaces_.push_back(std::make_shared<FactorySlotItem>(this, FactorySlotItem::FREE_PLACE,
                                                                       timeLimitedCraftSlots_[index]));
}

bool FactoryBase::hasRoomForTimeLimitedSlot() const {
    return std::ssize(timeLimitedCraftSlots_) < timeLimitedQueueMaxSize() &&
           defaultDropRoot().has(Command::IMPROVE_BY_VIDEO);
}

bool FactoryBase::hasSlotInProgress() const {
    return std::ranges::any_of(items_, &FactorySlotItem::isCrafting);
}

bool FactoryBase::isItemLimitReached(const ItemMeta& itemMeta) const {
    // A limit below 1 means none. Otherwise stored pieces and those in the line count together:
    // with a limit of 5, 3 in storage and 2 in the line reach it.
    if (itemMeta.limited() < 1) return false;
    int64_t count = StorageManager::instance().getItemQuantity(itemMeta.id);
    for (const auto& slot : items_)
        if (slot->itemMeta == &itemMeta) count += slot->quantity();
    return count >= itemMeta.limited();
}

// ---- Prices ----

bool FactoryBase::canImprove() const {
    return maxCraftLineSize() < meta().maxImproves() && !currentImproveCommand().empty();
}

std::string FactoryBase::currentImproveCommand() const {
    // State 0 gives "improve_x4" and state 6 "improve_x10". From 7 on the name is empty, which
    // also makes canImprove() false.
    if (improveState() < 0 || improveState() >= std::ssize(IMPROVE_ACTIONS_POSTFIX)) return {};
    return std::string(IMPROVE_INDICATOR) + IMPROVE_ACTIONS_POSTFIX[improveState()];
}

int FactoryBase::getImproveCost() const {
    if (!canImprove()) return 0;
    return static_cast<int>(GameShopUtils::getPremiumCurrencyCost(meta(), currentImproveCommand()));
}

// A minute may cost a fraction; the sum is rounded up, as it is when it is paid.
float FactoryBase::getSpeedUpCost(int64_t timeLeft) const {
    const int64_t minutes = GameShopUtils::speedUpGoldCost(timeLeft, 1);
    int64_t cost = 0;
    // What a command takes is a negative quantity, so subtracting it gives a positive price: -12
    // adds 12. Other items among the drops are left out of the sum.
    for (const RewardItem& item : RewardManager::instance().getDropsBonusesRewards(
             defaultDropRootByState(), Command::SPEED_UP_BY_PREMIUM_CURRENCY, {.multiplier = minutes}))
        if (item.meta->itemName == ResourceNames::PREMIUM_CURRENCY)
            cost -= wholePieces(item.requiredQuantity);
    return static_cast<float>(cost);
}

// ---- How it goes on ----

void FactoryBase::catchUp() {
    // Unlike a full refresh, this starts a product only when another has ended, and leaves the
    // status alone if none has.
    if (finishDueSlots()) updateStatus();
}

void FactoryBase::onDeadline() {
    refreshCraftDataQueue();
    if (WindowsManager::exists()) WindowsManager::instance().refreshOpened();
}

void FactoryBase::refreshCraftDataQueue() {
    finishDueSlots();
    // Successors of ended products have already started at the right second; this is for those
    // with nothing before them, such as one just added to an idle line.
    startWaitingSlots(TimeManager::instance().gameTime());
    finishDueSlots();  // those that take no time
    renewTimeLimitedPlaces();
    updateStatus();
}

void FactoryBase::refreshAllCraftDataQueues() {
    if (!GameContext::world) return;
    for (const auto& [id, object] : GameContext::world->objects.objects)
        if (auto* factory = dynamic_cast<FactoryBase*>(object.get())) factory->refreshCraftDataQueue();
}

bool FactoryBase::finishDueSlots() {
    // A slot without an end counts as infinitely late, so it is never due.
    const auto end = [](const auto& slot) { return slot->finishTime().value_or(INT64_MAX); };
    for (bool hasEnded = false;; hasEnded = true) {
        const auto first = std::ranges::min_element(items_, {}, end);
        // An empty line gives end(), which must be tested before it is dereferenced.
        if (first == items_.end() || end(*first) > TimeManager::instance().gameTime()) return hasEnded;
        const int64_t time = end(*first);
        (*first)->complete();
        // Starts at the second of that end, not now. With one place, A ending at 100 and B and C
        // taking 60 seconds each, a look at 250 ends B at 160 and C at 220 in the same loop.
        // Taking the earliest end each time keeps that order when several are made at once.
        startWaitingSlots(time);
    }
}

void FactoryBase::startWaitingSlots(int64_t time) {
    int unfinished = 0;
    for (const auto& slot : items_) {
        if (slot->isFinished()) continue;
        // Finished products take up no capacity, running ones do. With room for 2, a line of
        // finished, running, waiting, waiting starts the first waiting one and stops at the
        // second.
        if (++unfinished > maxItemsInCraft()) return;
        if (slot->isCrafting()) continue;
        slot->setQuantity(1);
        // Milliseconds are rounded up to whole seconds: 1500 gives 2. A time of 0 stays 0, so the
        // product is due at once. The duration is asked for the starting second, as it can depend
        // on when the product starts.
        slot->craftUntil(time + (getCraftableTime(*slot->itemMeta, time) + 999) / 1000);
    }
}

}  // namespace wrenholt
