/*
 * Moves one buff through its states. Each state has an item, a pause step and a time at which it
 * is over, and awaitFinish sets a tick for that time. The tick only queues a command; when that
 * runs, getLocalParamsOnTick works out the next state and change puts it in force and sets the
 * tick again. So the cycle keeps itself going until the buff is inactive. Loading sets the fields
 * but no tick, which is left to the caller.
 */
#include "economy/buffs/buff_item_base.h"

#include "core/commands/game_action_processor.h"
#include "core/config/dynamic_config.h"
#include "core/data/log.h"
#include "core/resources/resource_paths.h"
#include "core/startup/game_context.h"
#include "core/startup/shortcuts.h"
#include "core/time/time_manager.h"
#include "economy/rewards/energy_manager.h"
#include "objects/factories/factory_base.h"
#include "platform/adverts/rewarded_video_manager.h"
#include "platform/login/api_manager.h"
#include "platform/wrappers/payments_api_wrapper.h"
#include "ui/windows/ui_context.h"

namespace wrenholt {

using tessel::Json;

namespace {

// The keys of the stored state. loadData and saveData must agree on them, or a value falls back to
// its default.
constexpr const char* BUFF_STATE_ATTR = "bs";
constexpr const char* ITEM_NAME_ATTR = "in";
constexpr const char* OFFER_CALLBACK_STEP_ATTR = "ocs";
constexpr const char* BUFF_STATE_TIME_FINISH_ATTR = "bstf";

constexpr int64_t minute = 60;

}  // namespace

// The activation time is in minutes and is cut to whole hours: 90 gives 1, and less than 60 gives
// 0. The cost stays 0 if there is no store or no item that sells the option.
BuyBuffIconData::BuyBuffIconData(const ItemMeta& option)
    : buffMeta(&option),
      paymentMeta(itemNamed(option.payment())),
      activationDurationHours(option.timeActivation() / 60),
      effect(option.effectText()) {
    if (const PaymentsApiWrapper* store = GameContext::apiManager->payments(); store && paymentMeta)
        cost = store->getExchangedCurrency(paymentMeta->paymentCost(), 1);
}

BuffItemBase::BuffItemBase(const std::string& buffTypeName) : buffTypeName_(buffTypeName) {}

int64_t BuffItemBase::getTimeToFinish() const {
    // Never negative, so a buff whose tick is late has 0 seconds left, and added time then counts
    // from now.
    return std::max<int64_t>(finishTime_ - TimeManager::instance().gameTime(), 0);
}

const ItemMeta& BuffItemBase::typeMeta() const {
    return ItemMeta::orNone(GameContext::dynamicConfig->getItemMetaByName(buffTypeName_));
}

// An unknown item name falls back to the item of the type, so callers get a reference in either
// case.
const ItemMeta& BuffItemBase::buffMeta() const {
    const ItemMeta* item = GameContext::dynamicConfig->getItemMetaByName(buffItemName_);
    return item ? *item : typeMeta();
}

std::string BuffItemBase::getIconPath() const {
    return ResourcePaths::getItemUrl(buffMeta().iconName, "BuffgetIconPath");
}

const ItemMeta* BuffItemBase::getBuffMetaByNum(int number) const {
    return GameContext::dynamicConfig->getItemMetaByName(buffMeta().buffItems()[number].asText());
}

std::vector<const ItemMeta*> BuffItemBase::getAllBuffsOfType() const {
    const bool hasVideo = RewardedVideoManager::instance().adIsAvailable();
    std::vector<const ItemMeta*> options;
    // Numbers 0 to 2 are on offer at any time, and 3 only with a video. Numbers that lead to no
    // item are left out, so the list may be shorter.
    for (int number = 0; number < (hasVideo ? 4 : 3); number++)
        if (const ItemMeta* option = getBuffMetaByNum(number)) options.push_back(option);
    // With the fourth option the list goes by activation time, and equal times keep their order.
    // Without it the order of the config stands.
    if (hasVideo) std::ranges::stable_sort(options, {}, &ItemMeta::timeActivation);
    return options;
}

std::vector<BuyBuffIconData> BuffItemBase::getBuyBuffIconData() const {
    std::vector<BuyBuffIconData> options;
    for (const ItemMeta* option : getAllBuffsOfType())
        options.emplace_back(*option);
    return options;
}

// ---- Its state ----

void BuffItemBase::loadData(const Json& data) {
    buffState_ = data[BUFF_STATE_ATTR].orElse(BUFF_STATE_INACTIVE).asText();
    buffItemName_ = data[ITEM_NAME_ATTR].orElse(buffTypeName_).asText();
    offerCallbackStep_ = data[OFFER_CALLBACK_STEP_ATTR].orElse(-1).asInt();
    finishTime_ = data[BUFF_STATE_TIME_FINISH_ATTR].asLong();
}

Json BuffItemBase::saveData() const {
    return Json::object({{BUFF_STATE_ATTR, buffState_},
                         {ITEM_NAME_ATTR, buffItemName_},
                         {OFFER_CALLBACK_STEP_ATTR, offerCallbackStep_},
                         {BUFF_STATE_TIME_FINISH_ATTR, finishTime_}});
}

// The variables and the fields get the same values, but the time goes out as a length in seconds
// and is kept as a moment: 600 seconds at game time 1000 finish at 1600.
void BuffItemBase::change(const Change& change, URLVariables& variables) {
    variables.set("buffTypeName", buffTypeName_);
    variables.set("buffStateTime", change.seconds);
    variables.set("buffState", change.state);
    variables.set("offerCallbackStep", change.offerCallbackStep);
    variables.set("buffItemName", change.itemName);

    // Comes before apply, while the queues still find the old state and finish time of this buff.
    if (buffTypeName_ == CRAFT_BUFF) FactoryBase::refreshAllCraftDataQueues();
    const auto apply = [&] {
        buffState_ = change.state;
        buffItemName_ = change.itemName;
        offerCallbackStep_ = change.offerCallbackStep;
        finishTime_ = TimeManager::instance().gameTime() + change.seconds;
    };
    // The new state is set inside this call, so that the energy manager has hold of the moment of
    // change. The lines below already need the new state, and apply refers to locals, so it must
    // not be kept for later.
    EnergyManager::instance().changeMaximum(apply);
    if (UIContext::exists() && (isActiveState() || isOfferedState() || isCompletedState()))
        UIContext::instance().currentTopHUD->showBuffsNotificationIcon();
    awaitFinish();
}

// Whatever the settings say, states that take no time never go round in a circle.
BuffItemBase::Change BuffItemBase::getLocalParamsOnTick() const {
    const std::string next =
        GameContext::dynamicConfig->BuffSettings()["on_tick_state_switches"][buffState_].asText();
    const ItemMeta& item = buffMeta();
    // A setting that is missing or leads back to the same state ends at the bottom, where the buff
    // becomes inactive.
    if (!next.empty() && next != buffState_) {
        if (isOfferedState()) {
            const Json pauses = item.offerCallbackTime();
            // With three pauses the steps 0 to 2 are valid. After the last one the step becomes 3,
            // here it turns into -1, and the next offer makes it 0 again. std::cmp_less compares
            // by value, so -1 isn't taken for a huge unsigned number.
            const int step = std::cmp_less(offerCallbackStep_, pauses.size()) ? offerCallbackStep_ : -1;
            return {next, pauses[step].asLong() * minute, buffItemName_, step};
        }
        // An offer lasts at least one minute, even if the item says 0. This is what keeps offers
        // and pauses without length from chasing each other.
        if (isOfferCallbackState())
            return {next, std::max(item.offerWaitTime(), 1) * minute, buffItemName_, offerCallbackStep_ + 1};
        if (next == BUFF_STATE_COMPLETED) return {next, item.completeWaitTime() * minute, buffItemName_};
    }
    // Also reached by a next state that is unknown here. It is logged, and the buff becomes
    // inactive instead of staying in a state that is over.
    if (next != BUFF_STATE_INACTIVE) Log::e("unknown buff newState: " + next);
    return {std::string(BUFF_STATE_INACTIVE), -minute, buffItemName_};
}

void BuffItemBase::awaitFinish() {
    // An inactive buff may have a finish time in the past, which would be due at once and tick for
    // nothing; hence the 0.
    tick_.createTickFromServerTime(isInactiveState() ? 0 : finishTime_);
}

void BuffItemBase::onTick() {
    GameActionProcessor::actionsQueue().enqueueActionWithObject(Command::BUFF_TICK, this,
                                                                {{"buffTypeName", buffTypeName_}});
    // On a visit the command is refused, but the effect is gone all the same.
    if (UIContext::exists()) UIContext::instance().updateGuiPanelsOnAction();
}

// The tick that is running doesn't count: it may lead to a state that is over at once.
bool BuffItemBase::objectActionStatus(const ActionsQueue& queue, std::string_view actionName) const {
    return queue.getCommandsWithObject(this, actionName).empty();
}

}  // namespace wrenholt
