// The player's circle: friends from his network, neighbours, requests in both directions, and the foreman.
// It also keeps the few players who are suggested to him.
//
//     for (GameUser* neighbour : NeighborsManager::instance().realNeighbours()) ...
//     NeighborsManager::instance().sendNeighbourhoodRequest("1002");
//
// A tie has two ends, so only the server makes one: the circle changes when its answer comes, and until then
// no other such command is taken. Only a neighbour who is removed goes at once.
#pragma once

#include <optional>
#include <vector>

#include "core/data/geometry.h"
#include "core/startup/singleton.h"
#include "platform/users/game_user.h"
#include "tessel/data/json.h"

namespace wrenholt {

class GameAction;
class ObjectBase;
struct ItemMeta;

enum class FriendsTypes { Friends, Neighbours };

class NeighborsManager : public Singleton<NeighborsManager>, public tessel::Trackable {
public:
    using Users = std::vector<GameUser*>;

    static constexpr std::string_view UPDATE_TIME_ATTR = "tlbu";
    static constexpr std::string_view PURCHASED_NEIGHBORS_SLOTS_ATTR = "pns";
    static constexpr std::string_view FRIENDS_CLUB_ATTR = "fc";
    static constexpr size_t INVITABLE_PLAYERS_LIMIT = 3;
    static constexpr int64_t INVITABLE_PLAYERS_ERROR_RELOAD_TIMEOUT = 600'000;

    NeighborsManager();

    void loadState(const GameAction& action);
    void saveState(XmlElement& element) const;
    // Adds to the circle; with all="true" it is the whole of it.
    void loadFriends(const XmlElement& friends);

    // "neighbours_data". The server keeps in it what it needs for the suggestions.
    tessel::Json data = tessel::Json::object();
    bool isWaitServerData() const { return isWaitServerData_; }

    // ---- The circle, in the order in which they came ----
    // Everybody whom the player has to do with; each one's neighbourStatus tells what.
    Users neighbours;
    // Also for a mere request: what grants a right asks for the status.
    bool isNeighbor(const GameUser& user) const;

    Users socialFriends() const;
    Users gameNeighbours() const { return withStatus(NeighbourStatus::ACTIVE); }
    Users allNeighbours() const;   // both, and the foreman
    Users realNeighbours() const;  // without him
    Users incomingRequests() const { return withStatus(NeighbourStatus::INCOMING_REQUEST); }
    Users outgoingRequests() const { return withStatus(NeighbourStatus::OUTGOING_REQUEST); }

    // Tells the server which friends on the network play.
    void reloadUserFriends();
    static void showInviteWindow(const std::vector<std::string>& selectionData,
                                 const std::string& inviteType);

    // ---- For the friends strip. The foreman comes first, then the highest level ----
    static std::vector<FriendsTypes> getFriendsPanelTabs();
    Users sortedSocialFriendsAndVuzuvu() const;
    Users sortedNeighbours() const;

    // ---- Room. A neighbour takes a slot, and so does a request that the player has sent ----
    int effectiveNeighbourLimit() const;
    bool canAddNeighbour() const;

    static ObjectBase* friendsClubBuilding();
    // Also while the player is away from home. Null if he has none.
    const ItemMeta* friendsClub() const;
    static ObjectBase* getFriendsClubBuildsite();
    int friendClubLevel() const;

    // How many slots may be bought with each level of the club.
    static std::vector<int> purchasedNeighborsSlotsLimit();
    static tessel::Json pricesNeighborsSlots();
    int nextNeighborsSlotsLimit() const;
    bool canBuyNeighborsSlots() const;
    bool isLimitPurchasedSlots() const;
    int priceNeighborsSlot() const;

    // ---- Commands (neighbour_commands.cpp). A check tells the player what he can mend ----
    bool checkSendNeighbourhoodRequest(const std::string& shortID) const;
    bool checkAcceptNeighbourhoodRequest(const std::string& shortID) const;
    bool checkRejectNeighbourhoodRequest(const std::string& shortID) const;
    bool checkCancelNeighbourhoodRequest(const std::string& shortID) const;
    bool checkRemoveNeighbour(const std::string& shortID) const;
    bool checkSpeedupInvitableRefresh() const;

    void sendNeighbourhoodRequest(const std::string& shortID) const;
    void acceptNeighbourhoodRequest(const std::string& shortID) const;
    void rejectNeighbourhoodRequest(const std::string& shortID) const;
    void cancelNeighbourhoodRequest(const std::string& shortID) const;
    void removeNeighbour(const std::string& shortID) const;
    // Whether the player may be suggested to others.
    void setInvitableStatus(bool value) const;
    void speedupInvitableRefresh(const std::optional<Vec3>& dropStartPoint = {});
    void buyNeighborsSlot() const;

    void processLocalSendNeighbourhoodRequest(GameAction& action);
    void processLocalAcceptNeighbourhoodRequest(GameAction& action);
    void processLocalRejectNeighbourhoodRequest(GameAction& action);
    void processLocalCancelNeighbourhoodRequest(GameAction& action);
    void processLocalRemoveNeighbour(GameAction& action);
    void processLocalSetInvitableFlag(GameAction& action);
    void processLocalSpeedupInvitableRefresh(GameAction& action);
    void processLocalBuyNeighborsSlot(GameAction& action);

    // ---- Suggested players (suggested_players.cpp) ----
    // Where there are none, or their time is over, it gives none and looks for others.
    Users invitablePlayers();
    void reloadInvitablePlayers();
    static int speedUpCost();
    static int64_t inviteTimeout();  // in milliseconds

    // Until there are others. It is reset when its time comes while nobody looks.
    std::optional<EntityTick> timer;
    bool noInvitablePlayersAvailable = false;

private:
    using Check = bool (NeighborsManager::*)(const std::string&) const;

    static tessel::Json settings();
    Users withStatus(NeighbourStatus status) const;
    int purchasedNeighborsSlots() const { return data[PURCHASED_NEIGHBORS_SLOTS_ATTR].asInt(); }
    tessel::Json nextSlotUpgrade() const;
    static void rememberClub(tessel::Json& data);

    void loadFriend(GameUser& user, const XmlElement& element);
    void addNeighbour(GameUser& user);
    void dropNeighbour(GameUser& user);
    void onAppInstalledFriendsLoaded(const std::vector<std::string>& socialIDs);

    bool isStrangerOr(NeighbourStatus status, const std::string& shortID) const;
    bool beginsToWait(GameAction& action, Check check);

    bool canReloadInvitablePlayers() const;
    void onInvitablePlayersFile(const std::string& text);
    void findNobody();
    void loadInvitablePlayers(const XmlElement& element, std::string_view command);
    void armTimer(int64_t time);
    void onTick();

    bool isWaitServerData_ = true;
    std::optional<std::vector<std::string>> userFriendsForSync_;  // until they are sent

    Users invitablePlayers_;
    bool reloadInProgress_ = false;
    int64_t msNextInvitableReloadTime_ = 0;
    std::optional<Vec3> speedupInvitableRefreshDropStartPoint_;
};

}  // namespace wrenholt
