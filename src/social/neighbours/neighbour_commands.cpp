// The commands that change the player's circle.

#include "core/commands/game_action_processor.h"
#include "core/commands/game_actions.h"
#include "core/data/number_helper.h"
#include "core/startup/resource_names.h"
#include "core/startup/shortcuts.h"
#include "economy/rewards/reward_manager.h"
#include "economy/shop/game_shop_utils.h"
#include "economy/shop/transaction_manager.h"
#include "social/neighbours/neighbors_manager.h"
#include "tessel/platform/input.h"
#include "ui/windows/message_box_util.h"
#include "ui/windows/windows_manager.h"

namespace wrenholt {
namespace {

// There the other player may have changed a tie a moment ago, which is no fault of this one. So the server
// takes every command about a tie, decides it by its own table, and answers how things stand.
bool isOnServer() {
    return !WindowsManager::exists();
}

// Returns false in every case, so that a check can tell the reason and fail in one return
// statement.
bool refuseWith(std::string_view textKey) {
    MessageBoxUtil::showMessage(localized(textKey));
    return false;
}

void sendAbout(const std::string& shortID, std::string_view command) {
    GameActionProcessor::actionsQueue().enqueueAction(command, {{"short_id", shortID}});
}

}  // namespace

// Ties each command to its handler. The names declared here are the keys of urlVars that the
// senders fill and the handlers read, so a renamed variable such as short_id has to change in all
// these places.
void addNeighbourCommands(GameActions& commands) {
    using Manager = NeighborsManager;
    const CommandTraits awaited{.needServerSyncRequest = true, .timeoutProgress = 1};
    commands.add(Command::SEND_NEIGHBOURHOOD_REQUEST, &Manager::processLocalSendNeighbourhoodRequest,
                 awaited.with({Variable::text("short_id")}));
    commands.add(Command::ACCEPT_NEIGHBOURHOOD_REQUEST, &Manager::processLocalAcceptNeighbourhoodRequest,
                 awaited.with({Variable::text("short_id")}));
    commands.add(Command::REJECT_NEIGHBOURHOOD_REQUEST, &Manager::processLocalRejectNeighbourhoodRequest,
                 awaited.with({Variable::text("short_id")}));
    commands.add(Command::CANCEL_NEIGHBOURHOOD_REQUEST, &Manager::processLocalCancelNeighbourhoodRequest,
                 {.takes = {Variable::text("short_id")}, .needServerSyncRequest = true});
    commands.add(Command::REMOVE_NEIGHBOUR, &Manager::processLocalRemoveNeighbour,
                 awaited.with({Variable::text("short_id")}));
    commands.add(Command::SET_INVITABLE_FLAG, &Manager::processLocalSetInvitableFlag,
                 {.takes = {Variable::flag("new_value")}});
    commands.add(Command::SPEED_UP_INVITABLE_REFRESH, &Manager::processLocalSpeedupInvitableRefresh);
    commands.add(Command::BUY_NEIGHBORS_SLOT, &Manager::processLocalBuyNeighborsSlot,
                 {.takes = {Variable::id("friend_club_level")}});
    // Has no handler, as nothing is left to do locally: onInvitablePlayersFile has stored the
    // drawn players before it queues this.
    commands.add(Command::UPDATE_INVITABLE_LIST,
                 {.takes = {Variable::list("selected_ids")}, .needServerSyncRequest = true});
}

// Goes from the id itself to the player's room and then to what is known of the other user, and
// stops at the first refusal. All refusals but the one for waiting show a message, so call it for
// something that the player asked for.
bool NeighborsManager::checkSendNeighbourhoodRequest(const std::string& shortID) const {
    // With digits alone the search finds nothing and gives npos. For "12a4" it gives 2, so the id
    // is refused, as is an empty one.
    if (shortID.empty() || shortID.find_first_not_of("0123456789") != shortID.npos)
        return refuseWith("id_error");
    if (shortID == player().shortID) return refuseWith("unable_self_invite");
    if (!canAddNeighbour()) return refuseWith("nw_limit_reached_extended_text");
    if (isWaitServerData_) return false;
    const GameUser* user = GameUser::getByShortIdOrReturnNull(shortID);
    // Somebody not known here can't be judged by his status, so the command goes out and the
    // server decides.
    if (!user) return true;
    if (user->isGameNeighbour() || user->isSocialFriend()) return refuseWith("user_is_friend_already");
    if (user->neighbourhoodRequestSent()) return refuseWith("neighbourhood_request_sent");
    if (user->neighbourhoodRequestReceived()) return refuseWith("neighbourhood_request_received");
    return true;
}

// Of a stranger the server may know more.
bool NeighborsManager::isStrangerOr(NeighbourStatus status, const std::string& shortID) const {
    if (shortID.empty() || isWaitServerData_) return false;
    const GameUser* user = GameUser::getByShortIdOrReturnNull(shortID);
    return !user || user->neighbourStatus == status;
}

bool NeighborsManager::checkAcceptNeighbourhoodRequest(const std::string& shortID) const {
    // Accepting adds a neighbour, so it needs room, unlike rejecting, cancelling and removing. The
    // test for an empty id spares the player a message about the limit.
    if (!shortID.empty() && !canAddNeighbour()) return refuseWith("nw_limit_reached_extended_text");
    return isStrangerOr(NeighbourStatus::INCOMING_REQUEST, shortID);
}

bool NeighborsManager::checkRejectNeighbourhoodRequest(const std::string& shortID) const {
    return isStrangerOr(NeighbourStatus::INCOMING_REQUEST, shortID);
}

bool NeighborsManager::checkCancelNeighbourhoodRequest(const std::string& shortID) const {
    return isStrangerOr(NeighbourStatus::OUTGOING_REQUEST, shortID);
}

bool NeighborsManager::checkRemoveNeighbour(const std::string& shortID) const {
    return isStrangerOr(NeighbourStatus::ACTIVE, shortID);
}

// Nobody pays for a search that wouldn't begin.
bool NeighborsManager::checkSpeedupInvitableRefresh() const {
    // A search that is running, or the pause after one that found nobody, makes
    // canReloadInvitablePlayers refuse. Without a timer the first test passes.
    if ((timer && timer->isUndefined()) || !canReloadInvitablePlayers()) return false;
    return GameShopUtils::isEnoughPremiumCurrency(speedUpCost(), ShowMessage::yes) && !isWaitServerData_;
}

void NeighborsManager::sendNeighbourhoodRequest(const std::string& shortID) const {
    if (checkSendNeighbourhoodRequest(shortID)) sendAbout(shortID, Command::SEND_NEIGHBOURHOOD_REQUEST);
}

void NeighborsManager::acceptNeighbourhoodRequest(const std::string& shortID) const {
    if (checkAcceptNeighbourhoodRequest(shortID)) sendAbout(shortID, Command::ACCEPT_NEIGHBOURHOOD_REQUEST);
}

void NeighborsManager::rejectNeighbourhoodRequest(const std::string& shortID) const {
    if (checkRejectNeighbourhoodRequest(shortID)) sendAbout(shortID, Command::REJECT_NEIGHBOURHOOD_REQUEST);
}

void NeighborsManager::cancelNeighbourhoodRequest(const std::string& shortID) const {
    if (checkCancelNeighbourhoodRequest(shortID)) sendAbout(shortID, Command::CANCEL_NEIGHBOURHOOD_REQUEST);
}

void NeighborsManager::removeNeighbour(const std::string& shortID) const {
    if (checkRemoveNeighbour(shortID)) sendAbout(shortID, Command::REMOVE_NEIGHBOUR);
}

void NeighborsManager::setInvitableStatus(bool value) const {
    GameActionProcessor::actionsQueue().enqueueAction(Command::SET_INVITABLE_FLAG,
                                                      {{"new_value", value ? "true" : "false"}});
}

// The command carries no variables, so the point waits in a member until
// processLocalSpeedupInvitableRefresh reads it. It is stored after the check, so a refused call
// leaves the former one.
void NeighborsManager::speedupInvitableRefresh(const std::optional<Vec3>& dropStartPoint) {
    if (!checkSpeedupInvitableRefresh()) return;
    speedupInvitableRefreshDropStartPoint_ = dropStartPoint;
    GameActionProcessor::actionsQueue().enqueueAction(Command::SPEED_UP_INVITABLE_REFRESH);
}

// Or else skips the command.
bool NeighborsManager::beginsToWait(GameAction& action, Check check) {
    // The check runs a second time here because things may have changed while the command was
    // queued. If two taps queue the same command, the first to run sets isWaitServerData_, and the
    // check then has the second skipped.
    if (!isOnServer() && !(this->*check)(action.urlVars["short_id"])) {
        action.skip();
        return false;
    }
    // Assigns and returns true at once. From here the checks refuse further commands about ties
    // until the flag is cleared.
    return isWaitServerData_ = true;
}

void NeighborsManager::processLocalSendNeighbourhoodRequest(GameAction& action) {
    if (beginsToWait(action, &NeighborsManager::checkSendNeighbourhoodRequest))
        action.events.push_back({action.name(), "neighbours_manager", 0, 1});
}

// Leaves the user's status as it is and just begins the wait. Rejecting and cancelling do the
// same, while removing drops the neighbour at once.
void NeighborsManager::processLocalAcceptNeighbourhoodRequest(GameAction& action) {
    beginsToWait(action, &NeighborsManager::checkAcceptNeighbourhoodRequest);
}

void NeighborsManager::processLocalRejectNeighbourhoodRequest(GameAction& action) {
    beginsToWait(action, &NeighborsManager::checkRejectNeighbourhoodRequest);
}

void NeighborsManager::processLocalCancelNeighbourhoodRequest(GameAction& action) {
    beginsToWait(action, &NeighborsManager::checkCancelNeighbourhoodRequest);
}

void NeighborsManager::processLocalRemoveNeighbour(GameAction& action) {
    if (isOnServer()) return;
    GameUser* user = GameUser::getByShortIdOrReturnNull(action.urlVars["short_id"]);
    // checkRemoveNeighbour lets a stranger pass, but dropNeighbour needs a user, so an unknown id
    // is skipped first.
    if (!user) return action.skip();
    // The check expects the status ACTIVE, so it has to come before the neighbour is dropped.
    if (beginsToWait(action, &NeighborsManager::checkRemoveNeighbour)) dropNeighbour(*user);
}

void NeighborsManager::processLocalSetInvitableFlag(GameAction& action) {
    const bool value = NumberHelper::BoolParse(action.urlVars["new_value"]);
    // exchange stores the new value and returns the old one. From true to true the command is
    // skipped; from false to true it stands.
    if (std::exchange(player().canBeInvited, value) == value) action.skip();
}

void NeighborsManager::processLocalSpeedupInvitableRefresh(GameAction& action) {
    if (!isOnServer() && !checkSpeedupInvitableRefresh()) return action.skip();
    // A negative quantity is a cost: a speedUpCost of 5 gives -5.
    action.rewards.push_back({.meta = itemNamed(ResourceNames::PREMIUM_CURRENCY),
                              .requiredQuantity = -static_cast<double>(speedUpCost()),
                              .transactionType = TransactionManager::NEIGHBOURS});
    RewardManager::instance().checkCosts(action);
    if (isOnServer()) return;
    const Vec3 pointer(tessel::Input::instance().pointer(), 0);
    DropParams price = DropParams::rising(speedupInvitableRefreshDropStartPoint_.value_or(pointer), 100);
    price.dropDelay = 0.15f;
    price.target2dObject = this;
    // back() is the price added above, so no other reward may be appended before this line.
    action.rewards.back().dropParams = std::move(price);
    // Set after the check, which refuses while the flag is set, and before the search, since
    // findNobody clears it when nobody is found.
    isWaitServerData_ = true;
    reloadInvitablePlayers();
}

}  // namespace wrenholt
