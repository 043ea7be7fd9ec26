// Unions: the player's own with its members, candidates and improvements, those that he has asked or that
// have invited him, and all others that he has met. Only the server decides who is where, so most commands
// change nothing until its answer comes.
//
//     if (player().hasUnion()) members_.show(UnionManager::instance().playerUnion()->unionActiveUsers());
//     UnionManager::instance().sendConnect(*found, UnionManager::AsRequest::no);
#pragma once

#include <functional>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "core/commands/queued_action_object.h"
#include "core/data/url_variables.h"
#include "core/startup/singleton.h"
#include "core/time/entity_tick.h"
#include "economy/rewards/windows/reward_window.h"
#include "social/unions/union.h"
#include "social/unions/union_buff.h"
#include "social/unions/union_tops.h"
#include "tessel/base/event.h"
#include "tessel/data/ordered_map.h"

namespace wrenholt {

class GameAction;
class XmlDocument;

// The player has asked to join it.
struct UnionRequestsListItemData {
    UnionPointer unionModel;
    int64_t lifeTimeDate = 0;  // the server's second at which it ends
};

// Somebody has invited the player.
struct UnionInvitationsListItemData {
    UnionPointer unionModel;
    GameUser* user = nullptr;
    int64_t lifeTimeDate = 0;
};

class UnionManager : public Singleton<UnionManager>, public IQueuedActionObject, public tessel::Trackable {
public:
    using Unions = tessel::OrderedMap<std::string, UnionPointer>;  // by their keys
    using Buffs = tessel::OrderedMap<std::string, UnionBuffBase>;  // by their names

    // In milliseconds, so that the server's day is over too.
    static constexpr int64_t TIMER_EXTRA_TIME_VALUE = 3000;
    static constexpr std::string_view FRIENDLY_TEAM_BUFF = "friendly_team_buff";
    static constexpr std::string_view FRUIT_TREES_LIMIT_UNION_BUFF = "fruit_trees_limit_union_buff";
    static constexpr std::string_view ANIMALS_LIMIT_UNION_BUFF = "animals_limit_union_buff";
    static constexpr std::string_view COINS_UNION_BUFF = "coins_union_buff";
    static constexpr std::string_view MINI_GAMES_UNION_BUFF = "mini_games_union_buff";

    void loadState(const GameAction& action);
    void saveState(XmlElement& element) const;
    // The value of "user_union_data".
    void loadUserUnionData(const tessel::Json& data);
    // "union_users_data": all of the player's union.
    void loadUnionUsers(const XmlElement& users);
    // "union_rewards_data", by the keys of the rewards.
    void loadContestsRewardsInfo(const tessel::Json& rewards);

    // ---- Who may ----
    static tessel::Json settings();
    static int unionAccessLevel() { return settings()["level"].asInt(); }
    static bool unionsAvailable();
    // The same, and the foreman tells him from which level on if they aren't.
    static bool checkUnionsAvailable();
    static int unionPrice() { return settings()["coins_cost"].asInt(); }
    static bool isEnoughCoinsToUnionCreate();

    // ---- What there is ----
    UnionPointer playerUnion() const { return playerUnion_; }
    // He has got a union, has another one, or none any more.
    tessel::Event<> onPlayerUnionChanged;
    Unions unionsRequests;
    std::vector<UnionRequestsListItemData> mailRequestsData;
    std::vector<UnionInvitationsListItemData> mailInvitationsData;
    static std::string getUniqUnionKey(const std::string& ownerId, const std::string& unionId);
    EntityTick updateDayTimeTick{[this] { onDayUpdate(); }, "unionManager_updateDayTimeTick"};
    UnionTops tops;

    // ---- Emblems and languages (union_choices.cpp) ----
    static int unionEmblemBorderMaxIndex() { return settings()["emblem_border_last_number"].asInt(); }
    static int unionEmblemBackgroundMaxIndex() { return settings()["emblem_background_last_number"].asInt(); }
    static int unionEmblemImageMaxIndex() { return settings()["emblem_image_last_number"].asInt(); }
    static std::vector<std::string> unionSupportedLanguages();
    static std::string getUnionPriorityLanguageDescription(const Union& unionModel);
    static int unionNameMaxLength() { return settings()["name_length"].asInt(); }
    static int unionDescriptionMaxLength() { return settings()["description_length"].asInt(); }
    static bool isAvailableToEditUnionDescription();

    // ---- Improvements (union_improvements.cpp) ----
    Buffs& unionBuffsData();
    // One without any effect for an unknown name.
    const UnionBuffBase& unionBuff(std::string_view name);
    static std::vector<UnionPoint> pointsConfig();
    static int coinPointsCount();  // how many of them coins buy
    static bool hasUnionBuffPoints();
    static int updateImprovementPointsGoldCost();
    static int unionSkillUpgradeBlockingLevel() { return settings()["skill_upgrade_blocking_level"].asInt(); }
    // What the rewards of a mini-game are raised by. Without an item if that is nothing.
    RewardItem miniGamesBonus();
    static std::string unionScoreItem() { return settings()["union_score_item"].asText(); }
    static int unionCandidateVoteReward() { return settings()["union_candidate_vote_reward"].asInt(); }
    static int giveUnionPresentReward() { return settings()["give_union_present_reward"].asInt(); }
    void unionBuffInvest(const UnionBuffBase& buff, bool isGoldUpgrade, std::vector<DropParams> dropParams);
    void unionBuffPointsRefresh();

    // ---- Membership (union_membership.cpp). A check tells the player what he can mend ----
    enum class AsRequest { no, yes };
    enum class Vote { like, dislike };
    enum class Decision { accept, reject };

    void sendConnect(const std::string& unionCreatorId, const std::string& unionId, AsRequest asRequest);
    void cancelUnionRequest(const Union& unionModel);
    void sendInviteToUnion(const std::string& id, bool isShortId);
    void deleteUnionInvitation(const Union& unionModel);
    void changeUnionInvitationStatus(bool accept);
    void unionProcessPendingUser(const GameUser& user, Decision decision);
    void unionProcessUserLike(const GameUser& user, Vote vote);
    void removeUserFromUnion(const GameUser& user);
    void changeUnionMemberRole(const std::string& userId, UnionUserStatus newRole);
    void updateUnionInfo();
    // Of "create_union" and "update_union", whose variables these are.
    static bool checkUnionSettings(const URLVariables& settings);
    bool checkUnionInvitationData(const std::string& id, bool isShortId) const;

    // ---- Candidates, and the player's votes on them ----
    tessel::Event<> onCandidatesNotificationUpdate;
    std::vector<std::string> unionLikes, unionDisLikes;  // farm ids
    bool likeDislikeAvailable(const std::string& userId) const;

    // ---- Other unions (union_queries.cpp). Open windows are refreshed when an answer comes ----
    void invokePreferredUnions();
    std::vector<UnionPointer> preferredUnionsData() const;
    void getUnionsByNamePart(const std::string& unionNamePart);
    void getUnionsByParameters(const URLVariables& variables);
    bool unionSearchInProcess = false;
    std::vector<UnionPointer> foundUnionsData;
    void resetFoundUnionsData() { foundUnionsData.clear(); }

    // ---- Windows ----
    void openUnionWindow(ParametersCollection parameters) const;
    void openUnionWindow() const;
    void openUnionInfoWindow(UnionPointer unionModel) const;  // null: it could not be found
    // Asks the server first, unless it has told all of it.
    void getUnionInfo(const std::string& unionId, const std::string& unionCreatorId);
    void openUnionSearchOptionsWindow(bool needResetSearchOptions,
                                      std::function<void(const std::string&)> searchCompletedHandler) const;
    void openUserInfoWindow(GameUser& user) const;

    // ---- Commands ----
    void processLocalCreateUnion(GameAction& action);
    void processLocalUpdateUnion(GameAction& action);
    void processLocalLeaveUnion(GameAction& action);
    void processLocalConnectUnion(GameAction& action);
    void processLocalAboutUnion(GameAction& action);  // one that he has asked, or that has invited him
    void processLocalSendUnionInvitation(GameAction& action);
    void processLocalChangeAcceptUnionsInvitationsStatus(GameAction& action);
    void processLocalUnionProcessPendingUser(GameAction& action);
    void processLocalUnionUserLike(GameAction& action);
    void processLocalRemoveUserFromUnion(GameAction& action);
    void processLocalChangeUnionMemberRole(GameAction& action);
    void processLocalUnionBuffInvest(GameAction& action);
    void processLocalUnionBuffPointsRefresh(GameAction& action);
    void processLocalReceiveContestReward(GameAction& action);
    bool objectActionStatus(const ActionsQueue& queue, std::string_view actionName) const override;

private:
    // Where the rewards of a point start.
    struct Flights {
        std::vector<DropParams> dropParams;
    };
    struct Investment : Flights {
        int point = 0;  // which of the day
    };
    struct ContestReward {
        ItemCounts items;
        bool isCompleted = false;
    };

    static tessel::Json valueOf(const XmlDocument& answer, std::string_view element);
    void loadPlayerUnion(const tessel::Json& unionInfo);
    void resetUnionData();
    void loadRequests(const tessel::Json& unions);
    void loadInvitations(const tessel::Json& invitations);
    void onDayUpdate();

    // Null without its ids.
    UnionPointer getUnionFromCache(const tessel::Json& unionInfo);
    UnionPointer getUnionByJsonData(const tessel::Json& unionData);
    std::vector<UnionPointer> unionsIn(const XmlDocument& answer);
    void ask(std::string_view question, URLVariables variables,
             std::function<void(const XmlDocument&)> onAnswer);
    void search(std::string_view question, const URLVariables& variables);

    void tryShowRewardWindow(const std::string& rewardKey, const tessel::Json& entry);
    void receiveCustomerReward(const std::string& rewardKey, ParametersCollection flights);

    Unions unionsCache_;
    Unions preferredUnions_;
    UnionPointer playerUnion_;
    EntityTick updatePreferredUnionsTimeTick_{[] {}, "unionManager_updatePreferredUnionsTimeTick"};
    int64_t dayEnds_ = 0;                   // the server's second
    Buffs unionBuffs_;                      // made when somebody first asks
    std::optional<Investment> investment_;  // until its answer comes
    bool isDeciding_ = false;               // about a candidate, until the answer comes
    tessel::OrderedMap<std::string, ContestReward> contestsRewards_;
};

}  // namespace wrenholt
