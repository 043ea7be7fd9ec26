// What the player tells on his wall and asks of his friends. The setting "requests" describes each by its
// name; a feature only names it:
//
//     NotifyManager::instance().sendGameRequest(WallPostNames::WISH, {.param = {{"itemName",
//     rose.itemName}}});
//
// The network shows its dialog, if it has one, and the server hears of it, if it wants to. It also holds what
// friends have asked of the player, until he answers.
#pragma once

#include <functional>
#include <map>
#include <vector>

#include "core/data/url_variables.h"
#include "core/startup/singleton.h"
#include "tessel/base/handle.h"

namespace wrenholt {

class GameAction;
class GameUser;
class SocialProfile;
class XmlElement;
struct ItemMeta;

struct WallPostNames {
    static constexpr std::string_view LEVEL_UP = "level_up";
    static constexpr std::string_view RECEIVE_GROUP_PRESENT = "receive_group_present";
    static constexpr std::string_view BUILDING = "building_post";
    static constexpr std::string_view WISH = "wish_post";
    static constexpr std::string_view DAILY_NEWS = "daily_news_post";
    static constexpr std::string_view ASK = "ask_{0}";  // with the name of an item
    static constexpr std::string_view VIP_LEVEL_UP = "vip_level_post";
    static constexpr std::string_view EVENT_COMPLETE = "event_complete_post";
};

struct GameRequestOptions {
    // To whom. Without one it is about the player; what is meant for chosen friends goes nowhere then.
    GameUser* user = nullptr;
    std::function<void()> onPost = {};
    std::function<void()> onCancel = {};  // also where there is no dialog
    URLVariables param = {};
};

class NotifyManager : public Singleton<NotifyManager>, public tessel::Trackable {
public:
    using Json = tessel::Json;

    // Reads "rgIDS".
    void loadState(const GameAction& action);
    void saveState(XmlElement& element) const;

    // The requests that can be sent, by their names.
    static Json gameRequests();
    static std::string requestedUserName();

    // ---- From the player ----
    void sendGameRequest(std::string_view requestName, const GameRequestOptions& options = {});
    // In one dialog, where the network has such a one.
    void sendRequestToUsers(std::string_view requestName, const std::vector<GameUser*>& friends,
                            const GameRequestOptions& options = {});
    // Of the first one on the estate, if its item is worth telling of.
    void announceFirst(const ItemMeta& item);

    // A friend gets one request of a "request_group" a day. From which second of the server on, by social
    // ids.
    Json getRequestGroupUsersIDS(std::string_view groupName) const { return requestGroups_[groupName]; }
    int64_t nextRequestServerTime(const SocialProfile& profile, const Json& request) const;
    bool isAvailableForRequest(const SocialProfile& profile, const Json& request) const;

    // ---- To the player (friends_requests.cpp) ----
    struct FriendRequest {
        std::string requestName, friendID;
        int64_t time;  // when it expires, by the client's clock
        Json data;
    };
    // By their ids.
    const std::map<int, FriendRequest>& friendsRequests() const { return friendsRequests_; }
    // From the attribute "requests" of the friend's element. Gives how many there are now.
    int loadFriendRequestsAndReturnCount(const XmlElement& element, const GameUser& user);
    void acceptRequest(int requestID, const URLVariables& param = {});
    void discardRequest(int requestID);

    // ---- Commands ----
    void processLocalSendRequest(GameAction& action);
    void processLocalAcceptRequest(GameAction& action);
    void processLocalDiscardRequest(GameAction& action);
    // Sends these now, if there were any.
    void flushDataIfNeed();

private:
    void sentRequestToUser(std::string_view requestName, GameUser& user, const GameRequestOptions& options);
    void answerRequest(std::string_view command, int requestID, const URLVariables& more);

    Json requestGroups_ = Json::object();
    std::map<int, FriendRequest> friendsRequests_;
    int nextRequestID_ = 0;
    bool needFlushData_ = false;
};

}  // namespace wrenholt
