/*
 * Moves a post through a cycle of three states: it waits, works on the product it was fed, then
 * holds a gift until that is taken. executeSmartAction() sends the commands, and their handlers
 * check the state, apply a drop and then move the post on. Drops are looked up by the current
 * state, so charging or giving has to come before the change of state. The id of the product fed
 * links the phases, as it names both the drop and the gift at the end.
 */
#include "objects/posts/post_with_gift_object.h"

#include "core/commands/command.h"
#include "core/startup/shortcuts.h"
#include "core/time/time_manager.h"
#include "core/time/timer_helper.h"
#include "economy/rewards/reward_manager.h"
#include "economy/shop/game_shop_utils.h"
#include "objects/model/object_commands.h"
#include "platform/users/user_manager.h"
#include "quests/campaigns/task_event_manager.h"
#include "quests/tasks/task_manager.h"

namespace wrenholt {

// ---- What it takes and gives ----

std::vector<const ItemMeta*> PostWithGiftObject::feedProducts() const {
    std::vector<const ItemMeta*> products;
    for (const tessel::Json& name : meta().feedProducts())
        if (const ItemMeta* product = itemNamed(name.asText())) products.push_back(product);
    return products;
}

tessel::OrderedMap<std::string, const ItemMeta*> PostWithGiftObject::gifts() const {
    tessel::OrderedMap<std::string, const ItemMeta*> byProduct;
    for (const auto& [product, name] : meta().gifts().members())
        if (const ItemMeta* gift = itemNamed(name.asText())) byProduct.set(product, gift);
    return byProduct;
}

std::string PostWithGiftObject::feedCurrentProductName() const {
    return feedCurrentProductId_ == 0 ? "" : ItemMeta::orNone(itemWithId(feedCurrentProductId_)).itemName;
}

// The map is kept in a local because find() gives a pointer into it, which is followed before the
// map goes.
const ItemMeta* PostWithGiftObject::resultProduct() const {
    const auto all = gifts();
    const auto* gift = all.find(feedCurrentProductName());
    return gift ? *gift : nullptr;
}

// Reads the drop of the completed state whatever state the post is in, so a tooltip can name the
// reward while the post still waits.
const ItemMeta* PostWithGiftObject::craftReward() const {
    const ResourceRequirements pick = RewardManager::instance().collectAllRequirements(
        meta().objectStates[STATE_PRODUCT_COMPLETED]["drop"], Command::PICK);
    const RewardItem* reward = pick.getFirstProductReward();
    return reward ? reward->meta : nullptr;
}

std::optional<RewardItem> PostWithGiftObject::firstCostOf(std::string_view dropName) const {
    const auto costs = RewardManager::instance().getDropsBonusesRewards(defaultDropRootByState(), dropName);
    return costs.empty() ? std::nullopt : std::optional(costs.front());
}

// ---- Its life ----

void PostWithGiftObject::loadObjectInfo(const XmlElement& element) {
    // Both fields are read before the base class loads, so that model3dName(), which depends on
    // the fed product, is already right if it is asked for there.
    element.read(INFO_FEED_CURRENT_PRODUCT_ID, feedCurrentProductId_);
    element.read(INFO_TIME_OF_DELETE, timeToDelete_);
    BuildingBase::loadObjectInfo(element);
    // The exchange lets the handler be added on the first load only, so loading the info again
    // does not make modelLoaded() run twice for one model.
    if (!std::exchange(watchesModel_, true)) onModelLoaded.add(this, &PostWithGiftObject::modelLoaded);
    // A model that was loaded before is there already. The tasks come later in the answer.
    if (model) TimerHelper::setTimeout(whileAlive(this, [this] { modelLoaded(); }), 0);
}

void PostWithGiftObject::saveObjectInfo(XmlElement& element) const {
    BuildingBase::saveObjectInfo(element);
    element.setAttribute(INFO_FEED_CURRENT_PRODUCT_ID, feedCurrentProductId_);
    element.setAttribute(INFO_TIME_OF_DELETE, timeToDelete_);
}

void PostWithGiftObject::processCreateSelf(GameAction& action, std::optional<int> defaultState) {
    BuildingBase::processCreateSelf(action, defaultState);
    const tessel::Json anchor = getDropAnchor();
    dropRewardObject(action.rewards, DropParams::icon2dType4, DropParams::icon3dTypeUndefined,
                     {"coins", "gold"},
                     {anchor["x"].orElse(0.6).asFloat(), anchor["y"].orElse(1.7).asFloat()});
}

void PostWithGiftObject::onObjectCreated() {
    BuildingBase::onObjectCreated();
    // timeLife is in days: 2 gives a moment 172800 seconds after creation. Without it
    // timeToDelete_ stays 0, which canDeleteObject() takes as no limit.
    if (const int64_t days = meta().timeLife(); days > 0)
        timeToDelete_ = TimeManager::instance().gameTime() + days * 86400;
}

// One of the three reasons is enough, but a post that is not waiting is kept whatever they say.
// The time has to be past, so in the very second of timeToDelete_ the post still stays.
bool PostWithGiftObject::canDeleteObject() const {
    if (!isWaiting()) return false;
    const int task = meta().timeLifeTask();
    const std::string event = meta().activeOnEvent();
    return (task > 0 && TaskManager::instance().isTaskCompleted(task)) ||
           (timeToDelete_ >= 1 && timeToDelete_ < TimeManager::instance().gameTime()) ||
           (!event.empty() && !TaskEventManager::instance().isActiveEvent(event));
}

// Another player's post goes by his tasks, and by his hand.
void PostWithGiftObject::completeBuild() {
    if (!canDeleteObject() || !UserManager::instance().sceneOwner()->isPlayer()) return;
    if (delayDestroyed() || !mayBeCompleted()) return;
    prepareToDestroy();
    BuildingBase::completeBuild();
}

// ---- What the player asks for ----

void PostWithGiftObject::executeSmartAction(const ParametersCollection& parameters) {
    const auto send = [this](std::string_view command, int product) {
        sendCommand(command, *this, {{"icd", typeId()}, {"feedCurrentProductId", product}});
    };
    // The order matters: a finished gift is collected first, and an expired post goes before it
    // can be fed again. A waiting post that has not expired does nothing when no product is named.
    if (isProductCompleted())
        send(Command::PWG_GET_REWARD, feedCurrentProductId_);
    else if (canDeleteObject())
        completeBuild();
    else if (isWaiting() && parameters.contains("feedCurrentProductId"))
        send(Command::PWG_SEND_ITEM, parameters.get("feedCurrentProductId", 0));
}

void PostWithGiftObject::speedUpBySpeedItem1() {
    sendCommand(Command::SPEED_UP_BY_SPEED_ITEM1, *this);
}

void PostWithGiftObject::speedUpBySpeedItem2() {
    sendCommand(Command::SPEED_UP_BY_SPEED_ITEM2, *this);
}

// Costs can be negative quantities, so the sign is dropped: a first cost of -2 with a premium
// quantity of 3 makes 6. Without a cost the unit is 1.
int PostWithGiftObject::getSpeedUpPremiumCost() const {
    const auto unit = firstCostOf(Command::SPEED_UP_BY_PREMIUM_CURRENCY);
    return static_cast<int>((unit ? std::abs(unit->requiredQuantity) : 1) * getSpeedUpPremiumQuantity());
}

// ---- What commands do ----

void PostWithGiftObject::applyDrop(std::string_view name, GameAction& action) const {
    RewardManager::instance().processActionRewards(&meta(), defaultDropRootByState(), name, action, state());
}

void PostWithGiftObject::processLocalSendItem(GameAction& action) {
    const ItemMeta* product = itemWithId(action.urlVars.get("feedCurrentProductId", 0));
    // An unknown id may give null, and feedProducts() leaves nulls out, so the count is then 0 and
    // the command is skipped before product is used.
    if (!isWaiting() || canDeleteObject() || std::ranges::count(feedProducts(), product) == 0)
        return action.skip();
    applyDrop("get_gift_" + product->itemName, action);
    feedCurrentProductId_ = product->id;
    setNewState(action);
}

// The gift is that of what it was fed, whatever the command names.
void PostWithGiftObject::processLocalGetReward(GameAction& action) {
    if (!isProductCompleted()) return action.skip();
    // The name of the drop is made from the product id, so the id is cleared only afterwards.
    applyDrop(correctActionName(), action);
    feedCurrentProductId_ = 0;
    setNewState(action);
}

void PostWithGiftObject::processLocalSpeedUpByPremium(GameAction& action) {
    if (!isWorking() || !GameShopUtils::hasPrice(meta(), action.name(), state()) ||
        !GameShopUtils::isEnoughPremiumCurrency(getSpeedUpPremiumCost()))
        return action.skip();
    // The price belongs to the working state, so it is charged before doTick() ends that state.
    applyDrop(action.name(), action);
    doTick(action);
}

void PostWithGiftObject::processLocalSpeedUpBySpeedMixture(GameAction& action) {
    if (!isWorking() || !GameShopUtils::hasPrice(meta(), action.name(), state())) return action.skip();
    applyDrop(action.name(), action);
    doTick(action);
}

bool PostWithGiftObject::doTick(GameAction& action) {
    // The speed-ups come here too, with the regular tick still pending. Left in place, it could
    // move the finished post on to STATE_WAIT with the gift not taken.
    timerForNextTick.reset();
    setNewState(action);
    return true;
}

void PostWithGiftObject::setNewState(GameAction&) {
    if (!isWaiting()) return setState(isWorking() ? STATE_PRODUCT_COMPLETED : STATE_WAIT);
    // The length is at least 1, so a stage without one does not ask for a tick after no time at
    // all.
    updateTick(std::max<int64_t>(timeForState(STATE_PRODUCT_PROCESSING), 1));
    setState(STATE_PRODUCT_PROCESSING);
}

}  // namespace wrenholt
