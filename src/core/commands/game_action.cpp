/*
 * The life of a single command, from the variables it accepts to the server's answer. play() first
 * runs the local part, which fills in rewards or skips the command, and then applies the rewards
 * and lets promotions, tasks and clusters take their share. The answer comes in through
 * applyServerSyncXML(), which loads the new state or reports a refusal. The target, if there is
 * one, hears when the command is added, started and ended.
 */
#include "core/commands/game_action.h"

#include <span>

#include "core/commands/queued_action_object.h"
#include "core/config/dynamic_config.h"
#include "core/data/log.h"
#include "core/startup/game_context.h"
#include "core/startup/game_manager.h"
#include "core/startup/resource_names.h"
#include "core/time/random_manager.h"
#include "economy/offers/promotions/app_promo_offer_manager.h"
#include "economy/rewards/reward_manager.h"
#include "guidance/cheats/cheat_manager.h"
#include "objects/model/item_meta.h"
#include "platform/analytics/analytics.h"
#include "platform/login/api_manager.h"
#include "quests/locations/cluster_manager.h"
#include "quests/tasks/task_manager.h"
#include "tessel/base/errors.h"
#include "tessel/data/numbers.h"
#include "ui/windows/message_box_util.h"

namespace wrenholt {

// The watch needs the target as a Trackable, which the interface doesn't promise, hence the
// dynamic_cast. It yields null if there is no target or if the target is no Trackable.
void GameAction::setTarget(IQueuedActionObject* target) {
    target_ = target;
    targetLife_ = tessel::Watch(dynamic_cast<const tessel::Trackable*>(target));
}

namespace {

// What every request may tell.
constexpr Variable toldWithAll[] = {
    Variable::text("command"),
    Variable::text("view_friend_id"),
    Variable::flag("is_friend"),
    // The server counts the draws itself.
    Variable::unheard("pseudo_counter"),
    // The request's own affair
    Variable::unheard("command_location_number"),
    Variable::unheard("client_action_sync"),
    Variable::unheard("client_time"),
    Variable::unheard("command_time"),  // older clients tell it
    Variable::unheard("ago"),
    Variable::unheard("sent_server_time"),
    Variable::unheard("sent_server_time_f"),
    Variable::unheard("without_xor"),
    Variable::unheard("admin_api"),
    Variable::unheard("game_family_name"),
    Variable::unheard("server_user_id"),
    Variable::unheard("auth_key"),
    Variable::unheard("session_key"),
    Variable::unheard("storage_size_was"),
    Variable::unheard("user_exp_was"),
    Variable::unheard("user_game_balance_was"),
    Variable::unheard("user_real_balance_was"),
};

const Variable* find(std::span<const Variable> variables, std::string_view name) {
    const auto found =
        std::ranges::find_if(variables, [&](const Variable& variable) { return variable.isNamed(name); });
    return found == variables.end() ? nullptr : &*found;
}

}  // namespace

// Developers' commands take whatever they are told.
URLVariables GameAction::heard(const URLVariables& request) const {
    // Each variable meets one of three ends. An unknown name or a value that isn't allowed is
    // dropped with a warning, an unheard one is dropped silently, and the rest is copied. For
    // LEVEL_UP, "level" and "session_key" vanish without a word, while a name on neither list is
    // logged, cut to 40 characters.
    if (traits().isForDevelopers) return request;
    URLVariables heard;
    for (const auto& [name, value] : request) {
        // The command's own list comes first, so it can declare a common name in its own way.
        const Variable* own = find(traits().takes, name);
        const Variable* variable = own ? own : find(toldWithAll, name);
        if (!variable || !variable->allows(value))
            Log::w(fmt::format("{} takes no such {:.40}", this->name(), name), LogTag::COMMANDS);
        else if (variable->kind != Variable::Kind::unheard)
            heard.set(name, value);
    }
    return heard;
}

void GameAction::skip(std::string_view reason) {
    urlVars.set("skip", "true");
    refusal = reason;
}

// The usual local part is the function given when the command was added, if there was one.
// Subclasses such as ChangeUserField override this instead.
void GameAction::processLocal() {
    if (meta_->processLocal) meta_->processLocal(*this);
}

// False means failure. A skipped command gives true, though none of its changes are applied, so a
// caller who needs to know the difference must ask shouldSkipRequest().
bool GameAction::play() {
    if (!tryProcessAction()) return false;
    if (shouldSkipRequest()) return true;
    try {
        applyActionChanges();
        return true;
    } catch (const std::exception& error) {
        Log::e(fmt::format("The changes of {} can't be applied: {}", name(), error.what()));
        return false;
    }
}

bool GameAction::tryProcessAction() {
    // Noted before processLocal() can draw, so that it holds the roll with which the command
    // began. Each way out that skips or fails calls applyRollOnActionFallback().
    startRoll = RandomManager::instance().roll;
    urlVars.set("pseudo_counter", startRoll);
    try {
        processLocal();
        if (shouldSkipRequest()) RandomManager::instance().applyRollOnActionFallback(*this);
        return true;
    } catch (const ResourceError& error) {
        // A lack of resources isn't a failure. The errors are kept for whoever asks, and control
        // goes on below the handlers, where the command is skipped and true is returned. Other
        // exceptions are logged and tracked, and give false.
        errors = {error};
    } catch (const ResourceMultipleError& error) {
        errors = error.errors;
    } catch (const std::exception& error) {
        RandomManager::instance().applyRollOnActionFallback(*this);
        const std::string text =
            fmt::format("command {0} failed: {1} {2}", name(), addDebugErrorTraces(), error.what());
        Log::e(text);
        Analytics::trackClientException("GameAction error. " + text);
        return false;
    }
    RandomManager::instance().applyRollOnActionFallback(*this);
    skip();
    return true;
}

// All or nothing.
void GameAction::applyActionChanges() {
    // The costs and the whole list are checked before the first reward is applied. What throws
    // here leaves no reward half given, and play() turns the exception into false.
    RewardManager::instance().checkCosts(*this);
    for (const RewardItem& reward : rewards)
        if (reward.meta->itemName == ResourceNames::PREMIUM_CURRENCY &&
            reward.transactionType == RewardItem::NO_TRANSACTION)
            throw tessel::ArgumentError("Can not apply premium reward without transactionType");
    // The events are complete once this loop ends, before the task and cluster managers get the
    // action. Keep them behind it.
    for (RewardItem& reward : rewards) {
        reward.applyReward(*this);
        addEventOf(reward);
    }
    AppPromoOfferManager::instance().onGameActionApplyChanges(*this);
    TaskManager::instance().loadState(*this);
    ClusterManager::instance().loadState(*this);
}

void GameAction::addEventOf(const RewardItem& reward) {
    // If a quantity has a fraction, the cast cuts it off towards zero, so 0.5 and -0.5 both give
    // no event. A quantity of -3 becomes "remove" with a count of 3. Gains are reported only if
    // the reward asks for it, losses in any case.
    const auto count = static_cast<int64_t>(reward.requiredQuantity);
    if (count < 0)
        events.push_back({"remove", reward.meta->itemName, reward.state, -count});
    else if (count > 0 && reward.withCreateEventAfterApply)
        events.push_back({"create", reward.meta->itemName, reward.state, count});
}

bool GameAction::applyServerSyncXML(const XmlDocument& answer) {
    // Stored before the search for an error, so that a refused command holds its answer, too.
    xml = answer;
    gameDataXml = answer.getFirstElementWithTagName("game_data");
    // The element alone makes it a refusal, even with no text in it. The state isn't loaded then,
    // and the false result keeps subclasses from doing their part, such as restarting the game.
    if (const XmlElement error = answer.findElement("error")) {
        Log::e(fmt::format("The server refuses {}: {}", name(), error.innerText()), LogTag::COMMANDS);
        Analytics::trackServerError(error.innerText());
        Analytics::newErrorEvent(ErrorSeverity::Debug, error.innerText(), Analytics::WithUserID::yes);
        // The server's words are shown as they are only to developers and admins. Others get no
        // message from here.
        const bool isInsider = CheatManager::isDeveloper() || GameContext::apiManager->isAdmin();
        if (isInsider && !error.innerText().empty()) MessageBoxUtil::showMessage(error.innerText());
        return false;
    }
    GameManager::instance().loadState(*this);
    // Asked only after loadState() has taken in the answer.
    if (DynamicConfig::instance().newInstall) Analytics::trackNewInstall();
    return true;
}

void GameAction::onActionAdded() {
    if (target()) target()->onActionAdded(*this);
}

void GameAction::onStartProcessAction() {
    if (target()) target()->onStartProcessAction(*this);
}

void GameAction::onEndProcessAction() {
    if (target()) target()->onEndProcessAction(*this);
}

// The time until the last drop has ended, not the sum of all. A duration of 1.5 with a delay of
// 0.5 gives 2, and one of 1 with a delay of -1 gives 1, as negative values count as 0; the result
// is 2. Without drops it is 0.
float GameAction::refreshWindowTimeout() const {
    float longest = 0;
    for (const RewardItem& reward : rewards)
        if (const auto& drop = reward.dropParams)
            longest = std::max(longest, std::max(drop->duration, 0.0f) + std::max(drop->dropDelay, 0.0f));
    return longest;
}

void GameAction::applyDropIconType(DropParams::DropIconType iconType, DropParams::DropIconType icon3dType) {
    for (RewardItem& reward : rewards) {
        // The client's parameters are keyed by the item's id as text. If there is an entry, it
        // replaces the reward's own drop parameters before the icon types are set. A reward that
        // has neither is left alone.
        const std::string item = tessel::numberText(reward.meta->id);
        if (clientParams.contains(item)) reward.dropParams = clientParams.get<DropParams>(item);
        if (!reward.dropParams) continue;
        reward.dropParams->iconType = iconType;
        reward.dropParams->icon3dType = icon3dType;
    }
}

}  // namespace wrenholt
