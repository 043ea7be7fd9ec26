// The commands that change who is in a union and what it is like. The player sees little of them before the
// answer comes.

#include "core/commands/game_actions.h"
#include "core/data/number_helper.h"
#include "core/startup/resource_names.h"
#include "core/startup/shortcuts.h"
#include "objects/model/item_meta.h"
#include "social/unions/union_manager.h"
#include "ui/windows/windows_manager.h"

namespace wrenholt {
namespace {

// There another member may have changed things a moment ago, which is no fault of this player. So the server
// takes every command about members, decides it by its own tables, and answers how things stand.
bool isOnServer() {
    // The handlers below run on both sides, and the server is the one that has no windows.
    return !WindowsManager::exists();
}

// The caller works out mayGo before the server test is made here, so its expression runs on the
// server too. There a failed check changes nothing and the command goes through.
void skipUnless(bool mayGo, GameAction& action) {
    if (!mayGo && !isOnServer()) action.skip();
}

}  // namespace

void addUnionCommands(GameActions& commands) {
    using Manager = UnionManager;
    // What most of these commands share. It is const, so a call of with() for one command can't
    // leave its variables behind for the next.
    const CommandTraits awaited{.needServerSyncRequest = true, .timeoutProgress = 1};
    commands.add(Command::CREATE_UNION, &Manager::processLocalCreateUnion,
                 awaited.with({Variable::text("union_name"), Variable::text("union_description", 10'000),
                               Variable::id("union_level"), Variable::id("union_type"),
                               Variable::text("union_priority_language"), Variable::id("union_frame"),
                               Variable::id("union_background"), Variable::id("union_picture")}));
    // Takes the same variables as CREATE_UNION, since both are judged by checkUnionSettings. A
    // variable that is added for one is needed by the other as well.
    commands.add(Command::UPDATE_UNION, &Manager::processLocalUpdateUnion,
                 awaited.with({Variable::text("union_name"), Variable::text("union_description", 10'000),
                               Variable::id("union_level"), Variable::id("union_type"),
                               Variable::text("union_priority_language"), Variable::id("union_frame"),
                               Variable::id("union_background"), Variable::id("union_picture")}));
    commands.add(Command::LEAVE_UNION, &Manager::processLocalLeaveUnion, awaited);
    commands.add(Command::CONNECT_UNION, &Manager::processLocalConnectUnion,
                 awaited.with({Variable::text("union_creator_user_id"), Variable::text("union_id"),
                               Variable::flag("as_request")}));
    // Taking back a request and deleting an invitation need nothing but the two ids that make up a
    // union's key, so they share a handler.
    commands.add(Command::CANCEL_UNION_REQUEST, &Manager::processLocalAboutUnion,
                 awaited.with({Variable::text("union_creator_id"), Variable::text("union_id")}));
    commands.add(Command::DELETE_UNION_INVITATION, &Manager::processLocalAboutUnion,
                 awaited.with({Variable::text("union_creator_id"), Variable::text("union_id")}));
    commands.add(Command::SEND_UNION_INVITATION, &Manager::processLocalSendUnionInvitation,
                 awaited.with({Variable::text("id"), Variable::flag("is_short_id")}));
    // Unlike the commands around it, this one asks for no sync: its handler sets the player's flag
    // at once and has nothing to wait for.
    commands.add(Command::CHANGE_ACCEPT_UNIONS_INVITATIONS_STATUS,
                 &Manager::processLocalChangeAcceptUnionsInvitationsStatus,
                 {.takes = {Variable::flag("accept_invitations")}, .timeoutProgress = 1});
    commands.add(Command::UNION_PROCESS_PENDING_USER, &Manager::processLocalUnionProcessPendingUser,
                 awaited.with({Variable::text("union_pending_user_id"), Variable::flag("is_accept_user")}));
    commands.add(Command::UNION_USER_LIKE, &Manager::processLocalUnionUserLike,
                 awaited.with({Variable::text("union_liked_user_id"), Variable::flag("is_like")}));
    commands.add(Command::REMOVE_USER_FROM_UNION, &Manager::processLocalRemoveUserFromUnion,
                 awaited.with({Variable::text("union_friend_id")}));
    commands.add(Command::CHANGE_UNION_MEMBER_ROLE, &Manager::processLocalChangeUnionMemberRole,
                 awaited.with({Variable::text("union_ceo_id"), Variable::text("union_friend_id"),
                               Variable::id("new_status")}));
    // It has no handler, so nothing happens locally.
    commands.add(Command::UPDATE_UNION_INFO);
    commands.add(Command::UNION_BUFF_INVEST, &Manager::processLocalUnionBuffInvest,
                 {.takes = {Variable::text("improve_key"), Variable::flag("is_gold_improve")},
                  .needServerSyncRequest = true});
    commands.add(Command::UNION_BUFF_POINTS_REFRESH, &Manager::processLocalUnionBuffPointsRefresh);
    commands.add(Command::RECEIVE_UNION_CONTEST_REWARD, &Manager::processLocalReceiveContestReward,
                 {.takes = {Variable::text("rewardKey")}});
}

// The price is taken as a reward of negative quantity: a price of 500 adds -500 coins. The union
// itself isn't made here; it becomes the player's when loadPlayerUnion reads it from an answer.
void UnionManager::processLocalCreateUnion(GameAction& action) {
    if (!unionsAvailable() || !isEnoughCoinsToUnionCreate() || !checkUnionSettings(action.urlVars))
        return action.skip();
    action.rewards.push_back({.meta = itemNamed(ResourceNames::GAME_COINS),
                              .requiredQuantity = -static_cast<double>(unionPrice())});
}

// It checks and changes nothing else, so the union keeps its old look until the server tells of
// the new one.
void UnionManager::processLocalUpdateUnion(GameAction& action) {
    if (!checkUnionSettings(action.urlVars)) action.skip();
}

void UnionManager::processLocalLeaveUnion(GameAction& action) {
    if (isOnServer()) return;
    // An owner can't leave while others remain: with a membersCount of 2 the command is skipped,
    // with 1 it goes on.
    if (!playerUnion_ || (player().isUnionOwner() && playerUnion_->membersCount > 1)) return action.skip();
    // An owner who gets this far was the last member, so his union is no longer one to offer.
    // playerUnion_ itself stays until the answer comes; loadState knows this command and then
    // shows no message about the loss.
    if (player().isUnionOwner()) preferredUnions_.remove(playerUnion_->uniqUnionID());
}

void UnionManager::processLocalConnectUnion(GameAction& action) {
    // Both ids are needed, because a union is known by its creator and its own id together.
    skipUnless(unionsAvailable() && !player().hasUnion() &&
                   !action.urlVars["union_creator_user_id"].empty() && !action.urlVars["union_id"].empty(),
               action);
}

void UnionManager::processLocalAboutUnion(GameAction& action) {
    skipUnless(!action.urlVars["union_id"].empty() && !action.urlVars["union_creator_id"].empty(), action);
}

void UnionManager::processLocalSendUnionInvitation(GameAction& action) {
    const URLVariables& told = action.urlVars;
    // The server test stands first so that the invitation check isn't run there at all. With
    // skipUnless it would be, as its arguments are worked out before the call.
    if (!isOnServer() && !checkUnionInvitationData(told["id"], NumberHelper::BoolParse(told["is_short_id"])))
        action.skip();
}

void UnionManager::processLocalChangeAcceptUnionsInvitationsStatus(GameAction& action) {
    player().availableAcceptUnionsInvitations = NumberHelper::BoolParse(action.urlVars["accept_invitations"]);
}

// Accepted or not, he is a candidate no longer. One decision at a time.
void UnionManager::processLocalUnionProcessPendingUser(GameAction& action) {
    if (isOnServer()) return;
    const std::string& id = action.urlVars["union_pending_user_id"];
    // isDeciding_ stays set until loadUserUnionData clears it, so a second decision made before
    // that answer is skipped, even if it is about another candidate.
    if (!playerUnion_ || !player().isUnionOwner() || isDeciding_ || id.empty()) return action.skip();
    // The candidate goes before the event is raised and the windows are refreshed, so that both
    // find the shortened list.
    playerUnion_->removeUnionUser(GameUser::get(id));
    isDeciding_ = true;
    onCandidatesNotificationUpdate.raise();
    WindowsManager::instance().refreshOpened();
}

// Only votes on a candidate are paid, on both sides.
void UnionManager::processLocalUnionUserLike(GameAction& action) {
    const std::string& id = action.urlVars["union_liked_user_id"];
    // Without a union there are no candidates, so the id can't match.
    const bool isCandidate =
        playerUnion_ && std::ranges::count(playerUnion_->unionCandidatesUsers(), id, &GameUser::farmID) > 0;
    // On the client this skips the command. On the server skipUnless does nothing, so the command
    // is accepted, but the return still keeps the vote from being counted or paid.
    if (!isCandidate || !likeDislikeAvailable(id)) return skipUnless(false, action);
    GameUser& user = GameUser::get(id);
    if (NumberHelper::BoolParse(action.urlVars["is_like"])) {
        // The id is noted at once, without waiting for the answer; loadUserUnionData later
        // replaces the list with the server's when it is told one.
        unionLikes.push_back(id);
        user.unionLike++;
    } else {
        unionDisLikes.push_back(id);
        user.unionDisLike++;
    }
    // If the score item isn't known, the vote still counts but brings no reward.
    if (const ItemMeta* score = itemNamed(unionScoreItem()))
        action.rewards.push_back(
            {.meta = score, .requiredQuantity = static_cast<double>(unionCandidateVoteReward())});
    onCandidatesNotificationUpdate.raise();
    if (!isOnServer()) WindowsManager::instance().refreshOpened();
}

void UnionManager::processLocalRemoveUserFromUnion(GameAction& action) {
    if (isOnServer()) return;
    const std::string& id = action.urlVars["union_friend_id"];
    if (!playerUnion_ || id.empty()) return action.skip();
    GameUser& user = GameUser::get(id);
    // The owner may remove anyone, his deputy just a beginner: for a deputy and a full member both
    // halves fail, and the command is skipped.
    if (!player().isUnionOwner() && !(player().isUnionCeo() && user.isUnionBeginner())) return action.skip();
    playerUnion_->removeUnionUser(user);
}

// The owner gives any role. His deputy only makes a beginner a member.
void UnionManager::processLocalChangeUnionMemberRole(GameAction& action) {
    if (isOnServer()) return;
    const std::string& id = action.urlVars["union_friend_id"];
    const std::string& status = action.urlVars["new_status"];
    if (id.empty() || status.empty()) return action.skip();
    // All three must hold: the player is the deputy, the other is still a beginner, and the new
    // role is that of a plain member. A missing status reads as -1.
    const bool isPromotion =
        player().isUnionCeo() && GameUser::get(id).isUnionBeginner() &&
        action.urlVars.get("new_status", -1) == static_cast<int>(UnionUserStatus::UNION_USER_STATUS_USER);
    // The role isn't changed here even when the command is allowed; it comes with what the server
    // tells of the members.
    if (!player().isUnionOwner() && !isPromotion) action.skip();
}

}  // namespace wrenholt
