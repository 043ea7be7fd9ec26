// Who comes, goes and decides in a union: what the windows ask for, and the checks before it.

#include "core/commands/game_action_processor.h"
#include "core/startup/shortcuts.h"
#include "social/unions/union_manager.h"
#include "tessel/data/format.h"
#include "tessel/data/unicode.h"
#include "ui/windows/message_box_util.h"
#include "ui/windows/window_provider.h"

namespace wrenholt {
namespace {

// Only puts the command into the queue. Nothing in the manager is changed by it, so a caller must
// not count on a new state when this returns.
void send(std::string_view command, URLVariables variables) {
    GameActionProcessor::actionsQueue().enqueueAction(command, std::move(variables));
}

// The fixed false lets a check show its message and refuse in a single return.
bool refuseWith(std::string_view textKey) {
    MessageBoxUtil::showMessage(localized(textKey));
    return false;
}

}  // namespace

bool UnionManager::checkUnionsAvailable() {
    if (unionsAvailable()) return true;
    WindowProvider::showVuzuvuDialogWindow(
        tessel::formatText(localized("unionNotEnoughLevelText"), unionAccessLevel()));
    return false;
}

// Refuses without a word, unlike checkUnionsAvailable, so a window that wants to give a reason has
// to check first. The creator comes before the union here, and both are strings, so the compiler
// doesn't notice if they are swapped.
void UnionManager::sendConnect(const std::string& unionCreatorId, const std::string& unionId,
                               AsRequest asRequest) {
    if (!unionsAvailable() || player().hasUnion() || unionCreatorId.empty() || unionId.empty()) return;
    send(Command::CONNECT_UNION, {{"union_creator_user_id", unionCreatorId},
                                  {"union_id", unionId},
                                  {"as_request", asRequest == AsRequest::yes}});
}

void UnionManager::cancelUnionRequest(const Union& unionModel) {
    // The creator's variable is "union_creator_id" here and in DELETE_UNION_INVITATION, but
    // "union_creator_user_id" in CONNECT_UNION. They can't be copied from one command to another.
    if (!unionModel.unionId.empty())
        send(Command::CANCEL_UNION_REQUEST,
             {{"union_id", unionModel.unionId}, {"union_creator_id", unionModel.unionCreatorId}});
}

void UnionManager::deleteUnionInvitation(const Union& unionModel) {
    if (!unionModel.unionId.empty())
        send(Command::DELETE_UNION_INVITATION,
             {{"union_id", unionModel.unionId}, {"union_creator_id", unionModel.unionCreatorId}});
}

void UnionManager::sendInviteToUnion(const std::string& id, bool isShortId) {
    if (checkUnionInvitationData(id, isShortId))
        send(Command::SEND_UNION_INVITATION, {{"id", id}, {"is_short_id", isShortId}});
}

// The first reason that applies is the only one shown. A blank id, or a player without a union, is
// refused without a message.
bool UnionManager::checkUnionInvitationData(const std::string& id, bool isShortId) const {
    if (tessel::trimmed(id).empty() || !playerUnion_) return false;
    const GameUser* user =
        isShortId ? GameUser::getByShortIdOrReturnNull(id) : GameUser::getByFarmIdOrReturnNull(id);
    // Somebody whom the game hasn't loaded can't be checked here, so he passes and the server
    // decides.
    if (!user) return true;
    // Must come before the comparison of unions: the player is in his own union, and would
    // otherwise read that he has already joined it.
    if (user->isPlayer()) return refuseWith("unable_self_invite");
    // The least level itself is enough: with 10, a user of level 9 is refused and one of level 10
    // goes on.
    if (user->level < playerUnion_->unionMemberMinLevel)
        return refuseWith("unionUserFriendsNotEnoughLevelMsg");
    if (user->uniqUnionID() == playerUnion_->uniqUnionID())
        return refuseWith("unionUserFriendsAlreadyInYourUnionMsg");
    if (!user->availableAcceptUnionsInvitations) return refuseWith("unionUserFriendsBlockUnionInvitationMsg");
    return true;
}

void UnionManager::changeUnionInvitationStatus(bool accept) {
    send(Command::CHANGE_ACCEPT_UNIONS_INVITATIONS_STATUS, {{"accept_invitations", accept}});
}

void UnionManager::unionProcessPendingUser(const GameUser& user, Decision decision) {
    // One decision at a time: while isDeciding_ is set, a further one is dropped, not kept for
    // later.
    if (player().isUnionOwner() && !isDeciding_)
        send(Command::UNION_PROCESS_PENDING_USER,
             {{"union_pending_user_id", user.farmID()}, {"is_accept_user", decision == Decision::accept}});
}

void UnionManager::unionProcessUserLike(const GameUser& user, Vote vote) {
    if (!likeDislikeAvailable(user.farmID())) {
        refuseWith("votingIsNotAvailableText");
        return;
    }
    send(Command::UNION_USER_LIKE, {{"union_liked_user_id", user.farmID()}, {"is_like", vote == Vote::like}});
}

// A farm id in either list rules out both votes, so a like can't be turned into a dislike
// afterwards.
bool UnionManager::likeDislikeAvailable(const std::string& userId) const {
    return std::ranges::count(unionLikes, userId) == 0 && std::ranges::count(unionDisLikes, userId) == 0;
}

void UnionManager::removeUserFromUnion(const GameUser& user) {
    // For the owner the user's rank doesn't matter, while a CEO can remove beginners only. For
    // anybody else nothing is sent.
    if (player().isUnionOwner() || (player().isUnionCeo() && user.isUnionBeginner()))
        send(Command::REMOVE_USER_FROM_UNION, {{"union_friend_id", user.farmID()}});
}

void UnionManager::changeUnionMemberRole(const std::string& userId, UnionUserStatus newRole) {
    // The present CEO's id goes along whichever role is given, and is empty without a union. The
    // role travels as its number, so renumbering UnionUserStatus would change what the server is
    // told.
    send(Command::CHANGE_UNION_MEMBER_ROLE, {{"union_ceo_id", playerUnion_ ? playerUnion_->getCeoId() : ""},
                                             {"union_friend_id", userId},
                                             {"new_status", static_cast<int>(newRole)}});
}

void UnionManager::updateUnionInfo() {
    send(Command::UPDATE_UNION_INFO, {});
}

}  // namespace wrenholt
