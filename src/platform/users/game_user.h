// A player of the game, as far as this client knows: the own one and everybody else that a list, a letter or
// the chat has named. There is one object for each farm id, and it stays until the game ends, so it may be
// kept; it learns from every element of the server that speaks of it:
//
//     GameUser& neighbour = GameUser::get(element.get("farm_id"));
//     neighbour.loadXml(element, GameUser::ServerInfo::full);
//
// Users are the same if their farm ids are.
#pragma once

#include <array>
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

#include "core/time/entity_tick.h"
#include "platform/login/social_platform.h"
#include "platform/users/user_points.h"
#include "tessel/base/handle.h"
#include "tessel/data/ordered_map.h"

namespace wrenholt {

class SocialProfile;
class Union;
class XmlElement;

enum class NeighbourStatus {
    UNDEFINED = -1,
    SOCIAL = 0,  // a friend on the network, but no neighbour
    ACTIVE = 1,
    INCOMING_REQUEST = 2,  // the user asked the player
    OUTGOING_REQUEST = 3,  // the player asked the user
};

enum class UnionUserStatus {
    UNION_USER_STATUS_OWNER,
    UNION_USER_STATUS_CEO,
    UNION_USER_STATUS_USER,
    UNION_USER_STATUS_BEGINNER,
    UNION_USER_STATUS_OUT,
    UNION_USER_STATUS_PENDING,
    UNION_USER_STATUS_DEFAULT,
};

class GameUser : public tessel::Trackable, public UserPoints {
public:
    static constexpr int UNINITIALIZED = -1;                           // a number that nobody told yet
    static constexpr std::string_view TUTOR_USER_ID = "ZIRURORUD_ID";  // the character of the tutorial
    static constexpr std::string_view EMPTY_USER_ID = "empty";
    static constexpr int WISH_LIST_SIZE = 4;
    static constexpr int NO_ITEM = -1;  // an empty place on a wish list

    enum class ServerInfo { partial, full };

    // All of these throw ArgumentError for an empty farm id.
    static GameUser& get(const std::string& farmID);
    static GameUser& get(const std::string& farmID, const std::string& socialUID,
                         std::optional<SocialPlatform> platform = {});
    // A known user gets the profile as a new one.
    static GameUser& get(const std::string& farmID, SocialProfile& profile);
    // For whoever sent a letter or a gift: a stranger is a friend without a name, and remains a stranger.
    static GameUser& getOrReturnEmpty(const std::string& farmID);
    // Members of unions, who are known only there.
    static GameUser& createNewByFarmId(const std::string& farmID);

    // These make nobody.
    static GameUser* getByFarmIdOrReturnNull(std::string_view farmID);
    static GameUser* getByShortIdOrReturnNull(std::string_view shortID);
    static GameUser& getOrFail(const std::string& farmID);  // throws ApplicationError for a stranger
    static bool check(std::string_view farmID) { return getByFarmIdOrReturnNull(farmID) != nullptr; }

    // The network of that name, whatever the case of its letters; else the player's own.
    static SocialPlatform getSocialPlatform(std::string_view text);

    GameUser(const GameUser&) = delete;
    GameUser& operator=(const GameUser&) = delete;

    const std::string& farmID() const { return farmID_; }
    SocialProfile& profile() const { return *profile_; }

    // Reads what a server's element tells of the user. Once a full description came, partial ones, as the
    // tops have them, change nothing.
    void loadXml(const XmlElement& userXml, ServerInfo info);

    // Who it is
    std::string fullName() const;
    std::string originalFullName() const;
    const std::string& fullFirstName() const;
    bool isTutor() const { return farmID_ == TUTOR_USER_ID; }
    bool isEmpty() const { return farmID_ == EMPTY_USER_ID; }
    bool isPlayer() const;
    bool isSceneOwner() const;  // whose estate is on the screen

    std::string shortID;       // by which players find each other
    bool isDeveloper = false;  // only if the server says so
    bool isActivePlayer = true;
    std::optional<int64_t> birthDate;  // in milliseconds, as all dates here
    std::optional<int64_t> createdAt;  // the estate
    int64_t playedDays = 0;
    int64_t daysInGame = 0;
    std::string advMarker;  // how the player came to the game
    std::string clearServerCodeRevision;

    // What the user has
    int level = UNINITIALIZED;
    std::string levelString() const;
    int64_t exp() const { return exp_; }
    void setExp(int64_t exp);  // may bring a new level
    int64_t game_coins = UNINITIALIZED;
    int64_t premium = UNINITIALIZED;
    int64_t seasonPassPoints = 0;
    int64_t vipLevel = UNINITIALIZED;
    int64_t vipExp() const { return vipExp_; }
    void setVipExp(int64_t exp);  // may bring a new VIP level
    int64_t earnedGameCoins = 0;
    int64_t contestEarnedGameCoins = 0;
    int64_t earnedGameCoinsSeason = 0;
    int64_t earnedGameCoinsSeasonBest = 0;
    // Payments of developers are no business.
    bool canTrackPremiumValues() const;

    // Ids of items, with empty places between them.
    using WishList = std::array<int, WISH_LIST_SIZE>;
    // The player's own are the GiftManager's.
    WishList wishItems() const;
    bool hasEmptyWishList() const;

    // Neighbours, requests and gifts
    NeighbourStatus neighbourStatus = NeighbourStatus::UNDEFINED;
    bool isSocialFriend() const { return neighbourStatus == NeighbourStatus::SOCIAL; }
    bool isNotNeighbour() const { return neighbourStatus == NeighbourStatus::UNDEFINED; }
    bool isGameNeighbour() const { return neighbourStatus == NeighbourStatus::ACTIVE; }
    bool neighbourhoodRequestSent() const { return neighbourStatus == NeighbourStatus::OUTGOING_REQUEST; }
    bool neighbourhoodRequestReceived() const { return neighbourStatus == NeighbourStatus::INCOMING_REQUEST; }
    void setInvitable(bool invitable);
    bool isNeighbor = false;  // on the player's list
    bool canBeInvited = true;
    bool pending = false;  // may be asked to become a neighbour
    int64_t invitees = UNINITIALIZED;
    bool hasFreeGift = false;
    bool visitRewardAvailable = false;
    // Nobody gets two requests while the game runs.
    bool canSpam() const { return !isTutor() && !hasSessionSpam_; }
    void spamed() { hasSessionSpam_ = true; }

    // The union
    std::string unionCreatorServerId, unionId, unionName;
    tessel::Handle<Union> unionModel;
    UnionUserStatus unionStatus = UnionUserStatus::UNION_USER_STATUS_OWNER;
    void loadUnionUserStatus(int status);
    void resetUnionData();
    bool hasUnion() const { return !unionId.empty(); }
    bool isUnionOwner() const { return hasUnionStatus(UnionUserStatus::UNION_USER_STATUS_OWNER); }
    bool isUnionCeo() const { return hasUnionStatus(UnionUserStatus::UNION_USER_STATUS_CEO); }
    bool isUnionUser() const { return hasUnionStatus(UnionUserStatus::UNION_USER_STATUS_USER); }
    bool isUnionBeginner() const { return hasUnionStatus(UnionUserStatus::UNION_USER_STATUS_BEGINNER); }
    std::string uniqUnionID() const { return unionCreatorServerId + "_" + unionId; }
    int64_t unionScore = 0;
    int64_t contestUnionScore = 0;
    int64_t unionScoreSeason = 0;
    int64_t unionScoreSeasonBest = 0;
    int unionLike = 0;
    int unionDisLike = 0;
    int unionSpendImprovePoint = 0;
    int improvementPointsUpdatePerDayCounter = 0;
    int topUnionMembersPlace = 0;
    bool availableAcceptUnionsInvitations = true;

    // Adverts and chat
    bool advEnabled = true;
    bool chatBlocked = false;

    // Only the player's own ever come.
    EntityTick endOfDayTick{[] {}, "common_day_tick"};
    EntityTick endOfChatTimeoutTick{onChatTimeoutTick, "chat_timeout_tick"};

private:
    struct Cache;
    using Users = tessel::OrderedMap<std::string, std::unique_ptr<GameUser>>;

    GameUser(std::string farmID, SocialProfile& profile) : farmID_(std::move(farmID)), profile_(&profile) {}

    static void onChatTimeoutTick();
    static GameUser& make(Users& users, const std::string& farmID, SocialProfile& profile);
    bool hasUnionStatus(UnionUserStatus status) const { return hasUnion() && unionStatus == status; }
    void readUnion(const XmlElement& userXml);
    void readWishItems(const XmlElement& userXml);
    void readTicks(const XmlElement& userXml);

    std::string farmID_;
    SocialProfile* profile_;
    bool hasRealServerInfo_ = false;
    bool hasSessionSpam_ = false;
    int64_t exp_ = UNINITIALIZED;
    int64_t vipExp_ = UNINITIALIZED;
    WishList wishItems_ = {NO_ITEM, NO_ITEM, NO_ITEM, NO_ITEM};
};

}  // namespace wrenholt
