/*
 * Lets a helper clear one wild object at a time, a strike for each tick, and gathers the yield in
 * a barn until the player takes it. The target is kept as an id in extraIntData_, with 0 for none,
 * and looked up whenever it is needed, since the player may clear it first. Requests only send
 * commands; the processLocal methods check everything again before they change anything. After a
 * strike, a delivery or a load, tryStartProduction() sets the next deadline, and it does so only
 * if none is running. A replacement building takes over the barn, the target and the time left.
 */
#include "objects/helpers/factory_helper_base.h"

#include <fmt/ranges.h>

#include "core/commands/game_action_processor.h"
#include "core/data/log.h"
#include "core/data/xml_element.h"
#include "core/sound/sound_manager.h"
#include "core/startup/game_context.h"
#include "core/startup/resource_names.h"
#include "core/startup/shortcuts.h"
#include "display/effects/visual_effects.h"
#include "display/world/world_3d.h"
#include "economy/shop/transaction_manager.h"
#include "objects/farm/wild_object_base.h"
#include "ui/windows/windows_manager.h"

namespace wrenholt {
namespace {

// One that is still seen fading is gone for the server.
WildObjectBase* wildObjectWithId(int id) {
    // An id that is gone, or that belongs to something other than wild growth, gives null as well.
    auto* wild = dynamic_cast<WildObjectBase*>(GameContext::world->objects.getById(id));
    return wild && !wild->inProcessRemoving ? wild : nullptr;
}

// A window that is closing counts as closed, so no product flies into it and a new one may be
// opened.
UIWindow* openHelperWindow() {
    if (!WindowsManager::exists()) return nullptr;
    UIWindow* window = WindowsManager::instance().getOpenedWindowInstance(Windows::FactoryHelperWindow);
    return window && !window->isClosing() ? window : nullptr;
}

void addProduct(GameAction& action, const ItemMeta& product, double quantity, std::optional<DropParams> way) {
    // Only premium currency is entered as a transaction; other products are marked as having none.
    const bool isPremium = product.itemName == ResourceNames::PREMIUM_CURRENCY;
    action.rewards.push_back(
        {.meta = &product,
         .requiredQuantity = quantity,
         .producedItem = &product,
         .dropParams = std::move(way),
         .transactionType = isPremium ? TransactionManager::GOLD_FROM_FACTORY : RewardItem::NO_TRANSACTION});
}

// The id must belong to a known item, as the result is used without a check. The barn keeps to
// this: loading drops unknown ids, and doTick() stores only those of items it has in hand.
void handOut(GameAction& action, int itemId, std::optional<DropParams> way) {
    const ItemMeta& product = *itemWithId(itemId);
    addProduct(action, product, 1, std::move(way));
    action.events.push_back({"factory_helper_collect", product.itemName});
}

std::optional<DropParams> visualParamsOf(const GameAction& action) {
    return action.clientParams.get<std::optional<DropParams>>("visualParams");
}

}  // namespace

// An item's class is one of its tags, and these are found without a search.
std::vector<int> FactoryHelperBase::OBJECTS_IDS() {
    // Gives ids instead of pointers, so callers look each helper up again and must expect null.
    std::vector<int> ids;
    for (const ObjectBase* helper : GameContext::world->objects.getObjectsByTaskTag("factory_helper_base"))
        ids.push_back(helper->objectDBID());
    return ids;
}

// May be null although an id is set, when the target is fading or gone. That is why
// hasObjectForRemoving() and this are not the same question.
WildObjectBase* FactoryHelperBase::removingObject() const {
    return hasObjectForRemoving() ? wildObjectWithId(extraIntData_) : nullptr;
}

// Each piece carries its place in the barn, which removeFromBarn() expects back. A list taken
// before a change in the barn no longer fits it.
std::vector<FactoryHelperBase::BarnData> FactoryHelperBase::barnData() {
    std::vector<BarnData> pieces;
    for (int index = 0; index < currentBarnSize(); index++)
        pieces.push_back({barnItems_[index], index, this});
    return pieces;
}

// ---- What the player asks for ----

void FactoryHelperBase::send(std::string_view command, URLVariables variables,
                             ParametersCollection clientParams) {
    variables.set("factoryID", objectDBID());
    GameActionProcessor::actionsQueue().enqueueActionWithObject(command, this, std::move(variables),
                                                                std::move(clientParams));
}

bool FactoryHelperBase::objectActionStatus(const ActionsQueue& queue, std::string_view actionName) const {
    // One waiting command of a kind is enough; a second click on the same thing is refused until
    // the first is done.
    return queue.getQuantityCmdCountWithObject(this, actionName) == 0;
}

void FactoryHelperBase::startRemoveWildObject(WildObjectBase& target) {
    if (hasObjectForRemoving() || !target.canBeRemovedByFactory(meta())) return;
    const int targetID = target.objectDBID();
    if (GameContext::world3D) GameContext::world3D->actionManager.setDefaultAction();
    // Strikes that the player has ordered here are dropped and the avatar stops, so that he and
    // the helper don't work on the same object.
    GameActionProcessor::actionsQueue().removeCommandsForObject(&target, ActionsQueue::StopAnimation::yes);
    send(Command::START_REMOVE_WILD_OBJ_BY_FACTORY, {{"targetID", targetID}});
}

void FactoryHelperBase::resetRemovingObject() {
    if (hasObjectForRemoving()) send(Command::RESET_REMOVING_OBJ);
}

void FactoryHelperBase::removeFromBarn(int index, const DropParams& visualParams) {
    // Checked here to spare a useless command, and once more at processing, when the barn may hold
    // fewer pieces.
    if (index >= 0 && index < currentBarnSize())
        send(Command::REMOVE_FROM_FACTORY_BARN, {{"itemAtBarnIndex", index}},
             {{"visualParams", std::optional(visualParams)}});
}

void FactoryHelperBase::takeAllFromBarn(std::vector<DropParams> visualParams) {
    if (!barnItems_.empty())
        send(Command::TAKE_ALL_FROM_FACTORY_BARN, {}, {{"visualParams", Ways{std::move(visualParams)}}});
}

void FactoryHelperBase::takeAllOfType(int productTypeID, const DropParams& visualParams) {
    if (!barnItems_.empty())
        send(Command::TAKE_ALL_OF_TYPE_FROM_FACTORY_BARN, {{"typeID", productTypeID}},
             {{"visualParams", std::optional(visualParams)}});
}

// ---- His work ----

void FactoryHelperBase::processLocalStartRemoveWildObject(GameAction& action) {
    // The target may have been cleared, or the helper given other work, while the command waited,
    // so each condition is tested afresh.
    const WildObjectBase* target = wildObjectWithId(action.urlVars.get("targetID", 0));
    if (hasObjectForRemoving() || !target || !target->isInReach() || !target->canBeRemovedByFactory(meta()))
        return action.skip();
    extraIntData_ = target->objectDBID();
    tryStartProduction();
    // A helper that isn't drawn opens no window, and one that is already open is left alone.
    if (view && !openHelperWindow()) openFactoryHelperWindow();
    action.events.push_back({"factory_helper_start", ItemMeta::orNone(target->rewardMeta()).itemName});
}

void FactoryHelperBase::processLocalResetRemovingObject(GameAction& action) {
    if (!hasObjectForRemoving()) return action.skip();
    giveUpObject();
}

// Forgets the target and its deadline together, for a deadline without a target would only tick in
// vain. The barn keeps what it has.
void FactoryHelperBase::giveUpObject() {
    extraIntData_ = 0;
    updateTick(0);
    updateStatus();
}

// A strike that is due, and only waits for its command, isn't put off.
void FactoryHelperBase::tryStartProduction() {
    if (isWorking() && timerForNextTick.isUndefined()) updateTick(timeForCurrentState());
    updateStatus();
}

bool FactoryHelperBase::doTick(GameAction& action) {
    // The spent deadline must be cleared first, because tryStartProduction() sets a new one only
    // where none is left.
    updateTick(0);
    WildObjectBase* target = removingObject();
    // Somebody else cleared the target since the last strike. The helper becomes free, and nothing
    // goes into the barn.
    if (!target) {
        giveUpObject();
        return true;
    }
    // Raises the same count as the player's strikes, so both bring the object nearer to its end.
    // No energy is asked for.
    target->makeChop();
    if (const ItemMeta* product = target->removeByFactoryReward()) {
        std::optional<DropParams> way;
        // The product flies only into a window that shows this very helper, not one opened for
        // another.
        if (const UIWindow* window = openHelperWindow(); window && window->target() == this) {
            way = window->dropParams;
            way->duration = 1.1f;
        }
        addProduct(action, *product, 0, std::move(way));  // only its picture flies
        // The piece is only stored here; the player receives it when handOut() gives it to him.
        barnItems_.push_back(product->id);
    }
    if (target->couldRemove()) {
        // Freed before the target goes, so that the helper no longer points to it while it is
        // removed or replaced.
        giveUpObject();
        if (!target->meta().produceBuild.empty())
            target->playObjectEffect(VisualEffectNames::REMOVE);  // else the removal does
        target->replaceSelfOrRemove(action);
    } else {
        tryStartProduction();
    }
    return true;
}

// ---- His barn ----

void FactoryHelperBase::processLocalRemoveFromBarn(GameAction& action) {
    // A missing index becomes -1 and is skipped like any other that lies outside the barn.
    const int index = action.urlVars.get("itemAtBarnIndex", -1);
    if (index < 0 || index >= currentBarnSize()) return action.skip();
    // The id is read before the piece is erased; afterwards the pieces behind it move down by one
    // place.
    handOut(action, barnItems_[index], visualParamsOf(action));
    barnItems_.erase(barnItems_.begin() + index);
    if (GameContext::sound) GameContext::sound->playSoundOnObject(*this, Sounds::objectHarvest);
    // The room just made may be what the helper was waiting for.
    tryStartProduction();
}

void FactoryHelperBase::processLocalTakeAllFromBarn(GameAction& action) {
    if (barnItems_.empty()) return action.skip();
    const auto ways = action.clientParams.get<Ways>("visualParams").inOrder;
    // If there are fewer ways than pieces, the last one serves for the rest: 4 pieces and 2 ways
    // use the first, then the second three times. With none given, each piece flies the default
    // way.
    for (size_t index = 0; index < barnItems_.size(); index++)
        handOut(action, barnItems_[index],
                ways.empty() ? DropParams() : ways[std::min(index, ways.size() - 1)]);
    barnItems_.clear();
    tryStartProduction();
}

void FactoryHelperBase::processLocalTakeAllOfTypeFromBarn(GameAction& action) {
    if (barnItems_.empty()) return action.skip();
    const int itemId = action.urlVars.get("typeID", 0);
    // Erasing tells how many pieces there were, and that many are handed out. From a barn of 7, 9,
    // 7 the type 7 yields two and leaves the 9. A type that isn't there yields nothing.
    for (size_t pieces = std::erase(barnItems_, itemId); pieces > 0; pieces--)
        handOut(action, itemId, visualParamsOf(action));
    tryStartProduction();
}

// ---- It comes and goes ----

void FactoryHelperBase::loadObjectInfo(const XmlElement& element) {
    // A missing entry leaves the barn as it is; an empty list empties it.
    if (tessel::Json barn; element.read("barn_data", barn)) {
        barnItems_.clear();
        for (const tessel::Json& piece : barn)
            if (itemWithId(piece.asInt()))
                barnItems_.push_back(piece.asInt());
            else
                Log::w(
                    fmt::format("Skipping the unknown item {} in the barn of {}", piece.asText(), itemName()),
                    LogTag::WORLD);
    }
    BuildingBase::loadObjectInfo(element);
    // Moves the deadline forward by the time already overdue. Without a deadline there is nothing
    // to move.
    if (const auto overdue = element.get<int64_t>("overdue_time");
        overdue > 0 && !timerForNextTick.isUndefined())
        timerForNextTick.updateTick(timerForNextTick.milliseconds() - overdue, EntityTick::IfPassed::ignore);
    tryStartProduction();  // with room in the barn and no deadline he would rest for ever
}

void FactoryHelperBase::saveObjectInfo(XmlElement& element) const {
    BuildingBase::saveObjectInfo(element);
    // Writes the ids as a list such as [7,9,7], which loadObjectInfo() reads back in the same
    // order.
    element.setAttribute("barn_data", fmt::format("[{}]", fmt::join(barnItems_, ",")));
}

void FactoryHelperBase::processCreateSelf(GameAction& action, std::optional<int> defaultState) {
    BuildingBase::processCreateSelf(action, defaultState);
    tryStartProduction();
}

void FactoryHelperBase::replaceSelfOrRemove(GameAction& action) {
    if (WindowsManager::exists()) WindowsManager::instance().closeAllOfType(Windows::FactoryHelperWindow);
    // Must be noted before the base method runs, for the replacement takes it from here. Zero
    // stands for no deadline, so one that is already due is kept as 1 and still ticks in the new
    // building.
    timeLeftForNext_ = timerForNextTick.isUndefined() ? 0 : std::max<int64_t>(millisecondsToFinish(), 1);
    BuildingBase::replaceSelfOrRemove(action);
}

void FactoryHelperBase::inheritObjectInfo(ObjectBase& replacement) {
    // Only another helper can take over the work; any other replacement gets just what the base
    // class passes on.
    if (auto* next = dynamic_cast<FactoryHelperBase*>(&replacement)) {
        next->barnItems_ = barnItems_;
        next->extraIntData_ = extraIntData_;
        next->updateTick(timeLeftForNext_);
    }
    BuildingBase::inheritObjectInfo(replacement);
}

}  // namespace wrenholt
