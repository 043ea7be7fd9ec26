/*
 * Owns one buff for each listed type and runs the commands that change them. A player's wish is
 * checked, then queued as a command, and its handler checks again when its turn comes, because the
 * buff may have changed meanwhile. Both handlers that use an item end in the same step, which
 * takes the item first and then hands the new state to the buff. Ticks are queued by the buffs
 * themselves and only judged here. Loading creates the buffs before it gives them their states,
 * and the effect of a buff is read by type and time.
 */
#include "economy/buffs/buff_manager.h"

#include "core/commands/game_action_processor.h"
#include "core/commands/game_actions.h"
#include "core/config/dynamic_config.h"
#include "core/localization/localization_manager.h"
#include "core/startup/game_context.h"
#include "core/time/time_manager.h"
#include "economy/rewards/energy_manager.h"
#include "economy/rewards/reward_manager.h"
#include "economy/shop/game_shop_utils.h"
#include "economy/storage/storage_manager.h"
#include "tessel/data/format.h"
#include "ui/windows/message_box_util.h"
#include "ui/windows/ui_context.h"
#include "ui/windows/window_provider.h"
#include "ui/windows/windows_manager.h"

namespace wrenholt {

using tessel::formatText;
using tessel::Json;

namespace {

// saveState writes under these keys and loadState reads them back, so they change together or not
// at all.
constexpr const char* BUFFS_ENABLED_FLAG = "bef";
constexpr const char* INFO_BUFF_DATA_ATTR = "bd";

// Gives a reference even for an unknown name, so the handlers need no test for null and can go on
// to look for the buff.
const ItemMeta& itemOrNone(std::string_view name) {
    return ItemMeta::orNone(GameContext::dynamicConfig->getItemMetaByName(name));
}

}  // namespace

// The five names in each list are those that BuffItemBase::change sets, so a name added there
// belongs here too. The one taken as text comes with the command: the item when one is used, the
// type for a tick. The handler fills in the others.
void addBuffCommands(GameActions& commands) {
    commands.add(Command::BUFF_ACTIVATE, &BuffManager::processLocalBuffActivate,
                 {.takes = {Variable::text("buffItemName"), Variable::unheard("buffTypeName"),
                            Variable::unheard("buffState"), Variable::unheard("buffStateTime"),
                            Variable::unheard("offerCallbackStep")}});
    commands.add(Command::BUFF_ADD_TIME, &BuffManager::processLocalBuffAddTime,
                 {.takes = {Variable::text("buffItemName"), Variable::unheard("buffTypeName"),
                            Variable::unheard("buffState"), Variable::unheard("buffStateTime"),
                            Variable::unheard("offerCallbackStep")}});
    commands.add(Command::BUFF_RUN_OFFER, &BuffManager::processLocalBuffRunOffer,
                 {.takes = {Variable::text("buffTypeName"), Variable::unheard("buffItemName"),
                            Variable::unheard("buffState"), Variable::unheard("buffStateTime"),
                            Variable::unheard("offerCallbackStep")}});
    commands.add(Command::BUFF_TICK, &BuffManager::processLocalBuffTick,
                 {.takes = {Variable::text("buffTypeName"), Variable::unheard("buffItemName"),
                            Variable::unheard("buffState"), Variable::unheard("buffStateTime"),
                            Variable::unheard("offerCallbackStep")},
                  .clearOnStop = false});
}

void BuffManager::loadState(const GameAction& action) {
    // Must come first, since the states below are given only to buffs that already exist.
    addListedTypes();
    const Json data = action.xml.findElement("premium_buff_data").get<Json>("value");
    // An answer without this data leaves the flag and all states as they are.
    if (data.isObject()) buffsEnabled_ = data[BUFFS_ENABLED_FLAG].asBool();
    if (const Json states = data[INFO_BUFF_DATA_ATTR]; states.exists()) {
        // Goes through the buffs and not through the data. saveState leaves out inactive buffs, so
        // one that is missing from the states has to be reset to inactive.
        for (const auto& [type, buff] : buffItems_)
            buff->loadData(states[type]);
        EnergyManager::instance().awaitNextStep();  // it has read its state without them
        if (UIContext::exists()) UIContext::instance().currentTopHUD->updateBuffs();
    }
    // Every answer sets the clock anew, and may have brought the player home from where no tick is taken.
    for (const auto& [type, buff] : buffItems_)
        buff->awaitFinish();
}

void BuffManager::saveState(XmlElement& element) const {
    Json states = Json::object();
    // Inactive buffs need no entry, because loadData makes a buff inactive when it finds none.
    for (const auto& [type, buff] : buffItems_)
        if (!buff->isInactiveState()) states.set(type, buff->saveData());
    element.setAttribute("value",
                         Json::object({{BUFFS_ENABLED_FLAG, buffsEnabled_}, {INFO_BUFF_DATA_ATTR, states}}));
}

void BuffManager::addListedTypes() {
    DynamicConfig* config = GameContext::dynamicConfig;
    // Without a config no type is added, and the buffs that exist stay.
    if (!config) return;
    for (const int id : config->allBuffTypes) {
        const std::string type = ItemMeta::orNone(config->getItemMetaById(id)).buffType();
        // Several items can share a type, and this runs at every load. The first buff of a type is
        // kept, since its state, its tick and pointers to it must live on.
        if (!type.empty() && !findBuff(type)) buffItems_.set(type, std::make_unique<BuffItemBase>(type));
    }
}

// Null for a type that isn't listed. The buff stays owned by the map.
BuffItemBase* BuffManager::findBuff(std::string_view type) const {
    const auto* buff = buffItems_.find(type);
    return buff ? buff->get() : nullptr;
}

float BuffManager::buffEffect(std::string_view type, float ifInactive, Time time) const {
    const BuffItemBase* buff = findBuff(type);
    // The state alone isn't enough, as it stays active until the tick has been carried out. With a
    // finish time of 1000 the effect holds at 999 and is gone at 1000. If no time is given, the
    // present game time counts.
    if (!buff || !buff->isActiveState() || buff->isOverAt(time.value_or(TimeManager::instance().gameTime())))
        return ifInactive;
    // An item without an effect of its own gives the same value as an inactive buff.
    return buff->buffMeta().data["effect"].orElse(ifInactive).asFloat();
}

// ---- Items ----

bool BuffManager::getCanActivate(const ItemMeta& item) const {
    // Also true for a type without a buff, so whoever goes on to use the buff must look for it
    // first, as tryBuffActivate does.
    const BuffItemBase* buff = findBuff(item.buffType());
    return !buff || !buff->isActiveState();
}

bool BuffManager::getCanProlong(const ItemMeta& item) const {
    const BuffItemBase* buff = findBuff(item.buffType());
    // Either the type lets its items be mixed, or it must be the very item that the buff carries
    // now. Whether the buff is active is not asked here; callers test that themselves.
    return buff && (buff->typeMeta().canProlong() || buff->buffItemName() == item.itemName);
}

std::string BuffManager::getActivateButtonText(const ItemMeta& item) const {
    return GameContext::text->get(getCanActivate(item) ? "apply" : "btnAddTime");
}

std::string BuffManager::getBuffTypeAndEffect(const ItemMeta& item) {
    return fmt::format("{}({})", itemOrNone(item.buffType()).description, item.effectText());
}

bool BuffManager::isBuffInStorage(const BuffItemBase& buff) const {
    // Counts only items that could be used now. While a buff is active and can't be mixed, another
    // item of its type in the storage doesn't count.
    return std::ranges::any_of(buff.getAllBuffsOfType(), [&](const ItemMeta* item) {
        return (getCanActivate(*item) || getCanProlong(*item)) &&
               StorageManager::instance().hasItemInStorage(item->id);
    });
}

void BuffManager::tryBuffActivate(const ItemMeta& item) {
    const BuffItemBase* buff = findBuff(item.buffType());
    if (!buff) return MessageBoxUtil::showMessage(GameContext::text->get("cantBuffActivate"));
    // The message names the wanted item first and then the one that is still running.
    if (buff->isActiveState() && !getCanProlong(item))
        return MessageBoxUtil::showMessage(formatText(GameContext::text->get("buffStillActive"),
                                                      getBuffTypeAndEffect(item),
                                                      getBuffTypeAndEffect(buff->buffMeta())));
    // Nothing is changed here. The state at this moment picks the command, and the handler takes
    // the item later.
    GameActionProcessor::actionsQueue().enqueueActionWithObject(
        buff->isActiveState() ? Command::BUFF_ADD_TIME : Command::BUFF_ACTIVATE, this,
        {{"buffItemName", item.itemName}});
}

// ---- Windows ----

void BuffManager::openBuffListWindow(const std::string& accentOnBuffType) {
    ParametersCollection parameters;
    if (!accentOnBuffType.empty()) parameters.set("accentOnBuffType", accentOnBuffType);
    WindowProvider::showWindow(Windows::BuffListWindow, std::move(parameters));
}

void BuffManager::openBuyBuffWindow(BuffItemBase& buff, AfterClose afterClose) {
    // Only an offered, active or completed buff has something to show.
    if (buff.isInactiveState() || buff.isOfferCallbackState()) return;
    // The window gets a plain pointer to the buff. Showing it in the list follows for anything but
    // AfterClose::nothing, and the icon drops only with showInListAndDropIcon.
    WindowProvider::showWindow(
        Windows::BuyBuffWindow,
        {{"buff", &buff},
         {"needShowInListAfterClose", afterClose != AfterClose::nothing},
         {"needDropBuffIconAfterClose", afterClose == AfterClose::showInListAndDropIcon}});
}

void BuffManager::closeAllBuffWindows() {
    WindowProvider::closeWindow(Windows::BuyBuffWindow);
    WindowProvider::closeWindow(Windows::BuffListWindow);
}

void BuffManager::showBuffInBuffList(const ItemMeta& item) {
    // Commands can run without any windows, and then there is nothing to close or show.
    if (!WindowsManager::exists()) return;
    WindowProvider::closeWindow(Windows::StorageWindow);
    // The callback has its own copy of the type, because it may run after this method has
    // returned.
    MessageBoxUtil::showMessage(
        formatText(GameContext::text->get("buffActivate"), getBuffTypeAndEffect(item)), {},
        [type = item.buffType()] { openBuffListWindow(type); });
}

// ---- Commands ----

// What begins by itself when the player gets it isn't there to be used up.
static bool isUsedUp(const ItemMeta& item) {
    return GameShopUtils::hasPrice(item, "buff_change_state");
}

void BuffManager::processLocalBuffActivate(GameAction& action) {
    const ItemMeta& item = itemOrNone(action.urlVars["buffItemName"]);
    if (!findBuff(item.buffType()) || !isUsedUp(item)) return action.skip();
    // With 0 seconds left over, the new time is that of the item alone.
    use(item, 0, action);
    // Comes after use, so a skipped command raises no event. Adding time raises none either.
    action.events.push_back({.eventName = "activate_buff", .itemName = {}});
}

void BuffManager::processLocalBuffAddTime(GameAction& action) {
    const ItemMeta& item = itemOrNone(action.urlVars["buffItemName"]);
    const BuffItemBase* buff = findBuff(item.buffType());
    // The buff may have run out while the command waited. It is then skipped before the item is
    // taken.
    if (!buff || !buff->isActiveState() || !getCanProlong(item) || !isUsedUp(item)) return action.skip();
    // What is left is added to the new time. If the time is up but the tick hasn't run yet, that
    // is 0, and the item counts from now.
    use(item, buff->getTimeToFinish(), action);
}

// The item is asked for first, so that whoever has none changes nothing.
void BuffManager::use(const ItemMeta& item, int64_t secondsLeft, GameAction& action) {
    RewardManager::instance().collectAllRequirements(item.objectStates[0]["drop"], "buff_change_state",
                                                     action);
    // Both callers have made sure that the buff exists. The item's minutes become seconds: 90
    // minutes with 600 seconds left give 5400 + 600 = 6000. No step is named, so it goes back to
    // -1 and the pauses between offers start over.
    findBuff(item.buffType())
        ->change({.state = std::string(BuffItemBase::BUFF_STATE_ACTIVE),
                  .seconds = secondsLeft + item.timeActivation() * int64_t{60},
                  .itemName = item.itemName},
                 action.urlVars);
    // Shown last, when the buff is already active and the list can find it so.
    showBuffInBuffList(item);
}

void BuffManager::processLocalBuffTick(GameAction& action) {
    BuffItemBase* buff = findBuff(action.urlVars["buffTypeName"]);
    if (!buff || buff->isInactiveState()) return action.skip();
    // Judges by the finish time of now and not by the one that set off the tick. The change sets
    // the next tick itself.
    if (buff->isOverAt(TimeManager::instance().gameTime()))
        return buff->change(buff->getLocalParamsOnTick(), action.urlVars);
    // While the command waited in the queue, the buff has got more time.
    action.skip();
    // The old tick is spent, so without a new one the prolonged buff would get no command at its
    // later finish time, say 2800 instead of 1000.
    buff->awaitFinish();
}

bool BuffManager::objectActionStatus(const ActionsQueue& queue, std::string_view actionName) const {
    // Only commands queued with the manager as their object are known here. "buff_tick" is queued
    // with the buff, which answers for it itself.
    if (actionName != Command::BUFF_RUN_OFFER && actionName != Command::BUFF_ACTIVATE &&
        actionName != Command::BUFF_ADD_TIME)
        throw tessel::ArgumentError(fmt::format("Unknown command: {}", actionName));
    // Each command is counted by its own name, so a waiting activation doesn't hold up an offer.
    return queue.getQuantityCmdCountWithObject(this, actionName) == 0;
}

}  // namespace wrenholt
