/*
 * Sends the player's requests and wall posts, by way of the social network, the server or both.
 * sentRequestToUser() deals with one user and sendRequestToUsers() with several in one dialog;
 * both give the server its part as a SEND_REQUEST command. processLocalSendRequest() plays that
 * command and notes in requestGroups_ until when a friend can't be asked again. Handlers mark that
 * there is something to save, and flushDataIfNeed() turns the mark into one SAVE_GAME when the
 * sending is over.
 */
#include "guidance/notifications/notify_manager.h"

#include <fmt/ranges.h>

#include "core/commands/game_action_processor.h"
#include "core/commands/game_actions.h"
#include "core/config/dynamic_config.h"
#include "core/data/log.h"
#include "core/localization/localization_manager.h"
#include "core/startup/game_context.h"
#include "core/time/time_manager.h"
#include "display/world/world_objects_manager.h"
#include "guidance/notifications/notifications_manager.h"
#include "guidance/notifications/wall_post.h"
#include "platform/analytics/analytics.h"
#include "platform/login/api_manager.h"
#include "platform/social/sent_wall_picture_helper.h"
#include "platform/users/social_profile.h"
#include "platform/users/user_manager.h"
#include "quests/tasks/task_manager.h"
#include "social/neighbours/neighbors_manager.h"
#include "tessel/data/coding.h"

namespace wrenholt {

using tessel::Json;

namespace {

constexpr int FRIENDS_ASKED_A_DAY = 100;  // for the same thing

GameUser& requester() {
    return *UserManager::instance().player();
}

// Needs a network. Code that can also run without one has to check social() first, as
// announceFirst() does.
SocialApiWrapper& network() {
    return *GameContext::apiManager->social();
}

// The callbacks in the options may be left out, and calling an empty std::function throws.
void call(const std::function<void()>& callback) {
    if (callback) callback();
}

void countPost(const std::string& requestName) {
    TaskManager::instance().generateFakeEventAction("wall_user_post", requestName);
}

// Whom the server shall tell of it. Nobody hears twice while the game runs.
std::string takeRecipients(GameUser& user) {
    // A user without a socialUID stands for all social friends. Otherwise it is this user alone,
    // and nobody if they don't have the game.
    std::vector<GameUser*> users;
    if (user.profile().socialUID.empty())
        users = NeighborsManager::instance().socialFriends();
    else if (user.profile().appInstalled)
        users = {&user};
    std::vector<std::string> ids;
    for (GameUser* recipient : users) {
        if (!recipient->canSpam()) continue;
        // Marked as soon as they are on the list, so the next request passes them over. The result
        // is like "12,15", or empty if nobody is left.
        recipient->spamed();
        ids.push_back(recipient->profile().socialUID);
    }
    return fmt::format("{}", fmt::join(ids, ","));
}

void sentRequestToServer(const WallPost& post, const std::string& text, GameUser& user) {
    // The presence of the key decides, not its value.
    if (!post.request.has("with_server")) return;
    URLVariables variables{{"friendID", user.profile().socialUID},
                           {"requestName", post.requestName},
                           {"msg", tessel::toBase64(text)},
                           {"itemID", post.param["itemID"]}};
    // Asked first, because takeRecipients() uses up the recipients' turn even if the list isn't
    // sent.
    if (network().needSendNotificationRequestFromServer())
        if (const std::string ids = takeRecipients(user); !ids.empty()) variables.set("notify", ids);
    GameActionProcessor::actionsQueue().enqueueAction(Command::SEND_REQUEST, std::move(variables));
}

void showPostDialog(const WallPost& post, const std::string& text, const GameUser& user,
                    const std::function<void()>& onPost, const std::function<void()>& onCancel) {
    // On the player's own wall the picture may depend on the parameters of the post; for a friend
    // it is made from the request alone.
    const std::string image =
        (user.isPlayer() ? post : WallPost{post.requestName, post.request}).wallImageUrl();
    // An error ends like a cancel, and its text is dropped.
    const auto onError = [onCancel](const std::string&) { onCancel(); };
    // There are three ways: a request box for a friend where the network has no wall posts for
    // that, a cancel where it has no wall at all, and a wall post for the rest.
    if (!user.isPlayer() && !network().wallPostOnFriendRequest())
        return network().showRequestBox(
            {user.profile().socialUID}, text, post.wallType(), image,
            [onPost](const SocialApiWrapper::Ids&) { onPost(); }, onError);
    // Goes through onCancel so that the caller still gets an answer and the pending save is sent.
    if (!network().isSupportsWall()) return onCancel();
    SentWallPictureHelper::postToWallImage(image, user, post.wallType(), post.title(), text, onPost, onError,
                                           post.param);
}

}  // namespace

void addNotificationCommands(GameActions& commands) {
    commands.add(Command::SEND_REQUEST, &NotifyManager::processLocalSendRequest,
                 {.takes = {Variable::text("requestName"), Variable::text("friendID", 100),
                            Variable::unheard("itemID"), Variable::unheard("msg"),
                            Variable::unheard("notify"), Variable::unheard("next_limited_request")}});
    commands.add(Command::ACCEPT_REQUEST, &NotifyManager::processLocalAcceptRequest,
                 {.takes = {Variable::text("requestName"), Variable::text("friendID"),
                            Variable::id("requestID"), Variable::unheard("item_id")}});
    commands.add(
        Command::DISCARD_REQUEST, &NotifyManager::processLocalDiscardRequest,
        {.takes = {Variable::text("requestName"), Variable::text("friendID"), Variable::id("requestID")}});
    commands.add(Command::SET_NOTIFICATION_ENABLED, &NotificationsManager::processLocalSetNotificationEnabled,
                 {.takes = {Variable::text("notificationType"), Variable::flag("isEnabled")},
                  .isAllowedOnFriendFarm = true});
}

void NotifyManager::loadState(const GameAction& action) {
    const XmlElement groups = action.xml.findElement("rgIDS");
    // Without the element the groups stay as they are. With it they are all replaced, even if it
    // has no attributes.
    if (!groups) return;
    requestGroups_ = Json::object();
    // Each attribute is a group, and its value an object from a friend's id to the end of the
    // waiting time. saveState() writes the same form.
    for (const XmlAttribute& group : groups.attributes())
        if (!group.value.empty()) requestGroups_.set(group.name, groups.get<Json>(group.name));
}

void NotifyManager::saveState(XmlElement& element) const {
    for (const auto& [name, times] : requestGroups_.members())
        element.setAttribute(name, times);
}

Json NotifyManager::gameRequests() {
    return GameContext::dynamicConfig->Requests();
}

std::string NotifyManager::requestedUserName() {
    const std::string name = requester().profile().firstName();
    return name.empty() ? GameContext::text->get("you") : name;
}

void NotifyManager::sendGameRequest(std::string_view requestName, const GameRequestOptions& options) {
    const Json request = gameRequests()[requestName];
    if (!request.exists()) return Log::e(fmt::format("request not found,{}", requestName));
    const std::string type = request["request_type"].asText();
    if (!options.user && (type == "personal" || type == "invite_to_neighbors"))
        return sendRequestToUsers(requestName, {}, options);
    // Without a user the request is about the player, which showPostDialog() treats as a post on
    // their own wall.
    sentRequestToUser(requestName, options.user ? *options.user : requester(), options);
}

// The server plays the commands that call this, but is on no network.
void NotifyManager::announceFirst(const ItemMeta& item) {
    if (!item.postOnCreate || WorldObjectsManager::instance().isPlacedJustForOnce(item.id)) return;
    if (GameContext::apiManager->social())
        sendGameRequest(WallPostNames::BUILDING,
                        {.user = &requester(), .param = {{"itemName", item.itemName}}});
}

void NotifyManager::sentRequestToUser(std::string_view requestName, GameUser& user,
                                      const GameRequestOptions& options) {
    WallPost post{std::string(requestName), gameRequests()[requestName], options.param.toJson()};
    post.param.set("request", post.request);
    post.param.set("request_name", requestName);
    const std::string text = post.getReceivePostMessage(requester());
    // Who doesn't play is asked only by way of the network.
    const bool plays = user.profile().appInstalled;
    // Sent before the dialog opens, so a cancel doesn't take it back. For those who don't play,
    // the same call waits in onPost.
    if (plays) sentRequestToServer(post, text, user);

    // Two networks don't tell for sure whether the player has posted, so there the attempt counts.
    const bool hasDialog = post.request["with_social_network"].asBool();
    const SocialPlatform platform = network().socialPlatform();
    // DR counts even if there is no dialog. FB without a dialog counts nothing, as onPost doesn't
    // run then either.
    const bool attemptCounts =
        platform == SocialPlatform::DR || (platform == SocialPlatform::FB && hasDialog);
    // The user is held by reference and must live until the network has answered; the options and
    // the post are copied.
    const auto onPost = whileAlive(this, [=, this, &user] {
        call(options.onPost);
        if (!attemptCounts) countPost(post.requestName);
        if (!plays) sentRequestToServer(post, text, user);
        flushDataIfNeed();
    });
    const std::function<void()> onCancel = whileAlive(this, [this, options] {
        call(options.onCancel);
        flushDataIfNeed();
    });
    // With no dialog to wait for, onCancel finishes the matter at once. The caller hears of a
    // cancel then, even if the server has been sent its request above.
    if (hasDialog)
        showPostDialog(post, text, user, onPost, onCancel);
    else
        onCancel();
    // Both places look at the same flag, so a post is counted either here or in onPost, not twice.
    if (attemptCounts) countPost(post.requestName);
}

void NotifyManager::sendRequestToUsers(std::string_view requestName, const std::vector<GameUser*>& friends,
                                       const GameRequestOptions& options) {
    // Neither callback is called in this case.
    if (!network().supportMultipleRequests()) return;
    const WallPost post{std::string(requestName), gameRequests()[requestName], options.param.toJson()};
    const std::string text = post.getReceivePostMessage(requester());
    SocialApiWrapper::Ids ids;
    for (GameUser* user : friends) {
        const bool plays = user->profile().appInstalled;
        if (plays) sentRequestToServer(post, text, *user);
        // Who plays is left out of the box if the server does the notifying, and gets both
        // otherwise. Who doesn't play can be reached through the box alone.
        if (!plays || !network().needSendNotificationRequestFromServer())
            ids.push_back(user->profile().socialUID);
    }
    // The server has told them all, or there was nobody to ask. No box opens and no callback runs,
    // but the save is still due.
    if (ids.empty()) return flushDataIfNeed();

    const auto onPost = [=, this](const SocialApiWrapper::Ids& posted) {
        call(options.onPost);
        // Catches up on the server's part for those who don't play, as far as the network names
        // them. If A and B were offered and just B was posted to, B alone is sent. Those who play
        // had theirs before the box opened. The friends are kept as pointers, which must stay
        // valid until then.
        for (GameUser* user : friends)
            if (!user->profile().appInstalled && std::ranges::count(posted, user->profile().socialUID) > 0)
                sentRequestToServer(post, text, *user);
        flushDataIfNeed();
    };
    const auto onError = [this, options](const std::string&) {
        call(options.onCancel);
        flushDataIfNeed();
    };
    network().showRequestBox(ids, text, post.wallType(),
                             WallPost{post.requestName, post.request}.wallImageUrl(),
                             whileAlive(this, onPost), whileAlive(this, onError));
}

// In the server's game time. A friend who isn't noted in the group gives 0, and so can be asked at
// once.
int64_t NotifyManager::nextRequestServerTime(const SocialProfile& profile, const Json& request) const {
    return getRequestGroupUsersIDS(request["request_group"].asText())[profile.socialUID].asLong();
}

bool NotifyManager::isAvailableForRequest(const SocialProfile& profile, const Json& request) const {
    // The end itself is already free again, which matches the handler below: it keeps an entry
    // while now < end.
    return TimeManager::instance().gameTime() >= nextRequestServerTime(profile, request);
}

void NotifyManager::processLocalSendRequest(GameAction& action) {
    const std::string name = action.urlVars["requestName"], friendID = action.urlVars["friendID"];
    const Json request = gameRequests()[name];
    if (!request.exists()) return action.skip();
    // Requests of one group share their waiting times; a request without a group has no such
    // limit.
    if (const std::string group = request["request_group"].asText(); !group.empty()) {
        const int64_t now = TimeManager::instance().gameTime();
        // Collects the entries that still run, so that ended ones neither count nor get saved
        // again. If the request is skipped, the stored group stays untouched.
        Json waiting = Json::object();
        for (const auto& [id, end] : getRequestGroupUsersIDS(group).members())
            if (now < end.asLong()) waiting.set(id, end);
        // Refuses a friend who was asked already, and a new one when the group is full: with 99
        // waiting one more fits, with 100 none until an entry ends.
        if (waiting.has(friendID) || std::cmp_greater_equal(waiting.size(), FRIENDS_ASKED_A_DAY))
            return action.skip();
        waiting.set(friendID, now + static_cast<int64_t>(TimeManager::DAYS_SECONDS));
        requestGroups_.set(group, waiting);
    }
    // Put into the command's own variables; nothing of it is kept here.
    if (request["limited_by_time"].asBool())
        action.urlVars.set("next_limited_request", GameContext::dynamicConfig->requestPostsInterval());
    Analytics::trackRequest("send", name);
    action.events.push_back({.eventName = "ask_request", .itemName = request["item"].asText()});
    needFlushData_ = true;
}

void NotifyManager::flushDataIfNeed() {
    // Clears the mark as it reads it, so several requests before a flush lead to one save, and a
    // call without a mark sends nothing.
    if (std::exchange(needFlushData_, false))
        GameActionProcessor::actionsQueue().enqueueAction(Command::SAVE_GAME);
}

}  // namespace wrenholt
