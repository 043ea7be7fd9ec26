// What friends have asked of the player. That goes over their social network, so the estate server brings
// none.

#include "core/commands/game_action_processor.h"
#include "core/data/log.h"
#include "core/localization/localization_manager.h"
#include "core/startup/game_context.h"
#include "core/time/time_manager.h"
#include "guidance/notifications/notify_manager.h"
#include "platform/analytics/analytics.h"
#include "platform/users/social_profile.h"
#include "platform/users/user_manager.h"
#include "tessel/base/clock.h"
#include "ui/windows/message_box_util.h"
#include "ui/windows/windows_manager.h"

namespace wrenholt {
namespace {

// An entry counts while its end is still ahead, by the server's clock; at the very second of its
// end it is over. Without a "count" it is taken as 1, and an entry that lists the player under
// "user" is left out.
bool awaitsAnswer(const tessel::Json& entry) {
    return TimeManager::instance().currentServerTimeInSeconds() < entry["time"].asLong() &&
           entry["count"].orElse(1).asInt() >= 1 &&
           !entry["user"].has(UserManager::instance().player()->profile().socialUID);
}

}  // namespace

// Adds to the requests that are already held, under new ids, and returns the number of them all,
// not just of this friend's.
int NotifyManager::loadFriendRequestsAndReturnCount(const XmlElement& element, const GameUser& user) {
    const std::string text = element.get("requests");
    // No text means no requests, and isn't worth a line in the log.
    const Json entries = text.empty() ? Json::object() : Json::parse(text);
    if (!entries.isObject()) Log::e("Can not process request:" + text);
    for (const auto& [name, entry] : entries.members()) {
        if (!gameRequests().has(name) || !awaitsAnswer(entry)) continue;
        if (name == "invite_user_to_neighbors" && !user.pending) continue;
        // Kept in the client's time, because processLocalAcceptRequest() compares it with the
        // device's clock.
        const int64_t expires = TimeManager::instance().toClientTime(entry["time"].asLong());
        friendsRequests_[nextRequestID_++] = {name, user.profile().socialUID, expires, entry};
    }
    return static_cast<int>(friendsRequests_.size());
}

void NotifyManager::acceptRequest(int requestID, const URLVariables& param) {
    URLVariables more = param;
    // The item comes from the stored request and replaces an "item_id" in param. For an unknown id
    // nothing is added, and answerRequest() then sends nothing.
    if (friendsRequests_.contains(requestID))
        more.set("item_id", friendsRequests_[requestID].data["item_id"]);
    answerRequest(Command::ACCEPT_REQUEST, requestID, more);
}

void NotifyManager::discardRequest(int requestID) {
    answerRequest(Command::DISCARD_REQUEST, requestID, {});
}

void NotifyManager::answerRequest(std::string_view command, int requestID, const URLVariables& more) {
    if (!friendsRequests_.contains(requestID)) return;
    const FriendRequest& request = friendsRequests_[requestID];
    URLVariables variables{
        {"requestName", request.requestName}, {"friendID", request.friendID}, {"requestID", requestID}};
    // Set last, so that these win over the three above if a name is the same.
    for (const auto& [name, value] : more)
        variables.set(name, value);
    GameActionProcessor::actionsQueue().enqueueAction(command, std::move(variables));
}

void NotifyManager::processLocalAcceptRequest(GameAction& action) {
    if (!gameRequests().has(action.urlVars["requestName"])) return action.skip();
    // Takes the request out at once, so a second answer to it finds nothing and is skipped. One
    // that turns out to be too old below is gone as well.
    const auto record = friendsRequests_.extract(action.urlVars.get("requestID", -1));
    if (!record) return action.skip();
    if (record.mapped().time <= tessel::Clock::instance().utc()) {
        if (WindowsManager::exists()) MessageBoxUtil::showMessage(GameContext::text->get("msgOldRequest"));
        return action.skip();
    }
    Analytics::trackRequest("accept", record.mapped().requestName);
    // Just a mark. The save goes out with the next flushDataIfNeed().
    needFlushData_ = true;
}

void NotifyManager::processLocalDiscardRequest(GameAction& action) {
    // The age isn't checked here, and an id that isn't held doesn't skip the action; there is just
    // nothing to track.
    if (const auto record = friendsRequests_.extract(action.urlVars.get("requestID", -1)))
        Analytics::trackRequest("discard", record.mapped().requestName);
    needFlushData_ = true;
}

}  // namespace wrenholt
