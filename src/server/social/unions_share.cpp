// Unions between the server's players: each command about them is decided by the tables, and its answer tells
// how things stand. What the improvements bring holds from the answer on that tells of it, so both sides
// judge the player's next command alike.

#include "core/commands/command.h"
#include "core/commands/game_action.h"
#include "core/data/number_helper.h"
#include "core/startup/shortcuts.h"
#include "server/shared_elements.h"
#include "server/social/union_contests.h"
#include "server/social/unions.h"
#include "server/state_writers.h"
#include "server/turn.h"
#include "social/unions/union_manager.h"
#include "tessel/base/clock.h"

namespace wrenholt {

using namespace tessel;

namespace {

const std::vector<std::string_view> unionCommands = {Command::CREATE_UNION,
                                                     Command::UPDATE_UNION,
                                                     Command::LEAVE_UNION,
                                                     Command::CONNECT_UNION,
                                                     Command::CANCEL_UNION_REQUEST,
                                                     Command::SEND_UNION_INVITATION,
                                                     Command::DELETE_UNION_INVITATION,
                                                     Command::UNION_PROCESS_PENDING_USER,
                                                     Command::UNION_USER_LIKE,
                                                     Command::REMOVE_USER_FROM_UNION,
                                                     Command::CHANGE_UNION_MEMBER_ROLE,
                                                     Command::UPDATE_UNION_INFO,
                                                     Command::UNION_BUFF_INVEST,
                                                     Command::GET_USER_DATA,
                                                     Command::CHANGE_USER_FIELD,
                                                     Command::SAVE_GAME,
                                                     Command::REFRESH_DAY_DATA};

int64_t now() {
    return Clock::instance().utc() / 1000;
}

Unions playersUnions() {
    return {Turn::current().players, Turn::current().farmID(), now()};
}

// ---- Decisions ----

// The client has paid already, and reads his coins in the answer.
Unions::Refusal found(Unions& unions, const GameAction& action) {
    const Unions::Refusal refusal = unions.create(action.urlVars);
    if (!refusal.empty()) player().game_coins += UnionManager::unionPrice();
    return refusal;
}

Unions::Refusal decide(Unions& unions, const GameAction& action) {
    const std::string& command = action.name();
    const URLVariables& told = action.urlVars;
    const auto isTrue = [&](std::string_view name) { return NumberHelper::BoolParse(told[name]); };
    if (command == Command::CREATE_UNION) return found(unions, action);
    if (command == Command::UPDATE_UNION) return unions.update(told);
    if (command == Command::CONNECT_UNION)
        return unions.connect(told["union_creator_user_id"], told["union_id"]);
    if (command == Command::SEND_UNION_INVITATION) return unions.invite(told["id"]);
    if (command == Command::UNION_PROCESS_PENDING_USER)
        return unions.decide(told["union_pending_user_id"], isTrue("is_accept_user"));
    if (command == Command::REMOVE_USER_FROM_UNION) return unions.removeMember(told["union_friend_id"]);
    if (command == Command::CHANGE_UNION_MEMBER_ROLE)
        return unions.changeRole(told["union_friend_id"], told.get("new_status", -1));
    if (command == Command::LEAVE_UNION) unions.leave();
    if (command == Command::CANCEL_UNION_REQUEST) unions.cancelRequest(told["union_id"]);
    if (command == Command::DELETE_UNION_INVITATION) unions.deleteInvitation(told["union_id"]);
    // These two count only if the command's own effect has found them in order.
    if (command == Command::UNION_USER_LIKE && !action.rewards.empty())
        unions.vote(told["union_liked_user_id"], isTrue("is_like"));
    if (command == Command::UNION_BUFF_INVEST && !action.rewards.empty()) unions.improve(told["improve_key"]);
    return {};
}

// ---- Whom it concerns ----

// Members and candidates.
void addPeople(std::set<std::string>& people, const Json& unionId) {
    for (const Json& person : playersUnions().people(unionId))
        people.insert(person["farm_id"].asText());
}

// Those for whom the command may change something: all in the player's union, or in the one that it names,
// and whoever is invited.
std::set<std::string> concernedBy(const GameAction& action) {
    constexpr std::string_view quiet[] = {Command::UPDATE_UNION_INFO, Command::GET_USER_DATA,
                                          Command::CHANGE_USER_FIELD, Command::SAVE_GAME,
                                          Command::REFRESH_DAY_DATA};
    std::set<std::string> people;
    if (std::ranges::count(quiet, action.name()) > 0) return people;
    if (const Json own = playersUnions().own(); own.exists()) addPeople(people, own["union_id"]);
    if (action.urlVars.hasItem("union_id")) addPeople(people, action.urlVars["union_id"]);
    if (action.name() == Command::SEND_UNION_INVITATION) people.insert(action.urlVars["id"]);
    return people;
}

// Those who are playing ask how things stand.
void tellOthers(std::set<std::string> people) {
    Turn& turn = Turn::current();
    people.erase(turn.farmID());
    for (const std::string& farmID : people)
        turn.players.notices.push_back({farmID, "UpdateUnionInfoMessage"});
}

// ---- How things stand ----

// The candidates on whom he has voted so.
std::vector<std::string> votes(const Json& unionId, bool isLike) {
    Turn& turn = Turn::current();
    std::vector<std::string> ids;
    for (const Json& vote : turn.players.run(
             "SELECT candidate_id FROM union_votes WHERE farm_id = ? AND union_id = ? AND is_like = ?",
             {turn.farmID(), unionId, isLike ? 1 : 0}))
        ids.push_back(vote["candidate_id"].asText());
    return ids;
}

Json improvementsOf(const Json& unionId) {
    Json improvements = Json::object();
    for (const auto& [name, buff] : UnionManager::instance().unionBuffsData())
        improvements.set(name, Json::object({{std::string(UnionBuffBase::POINTS_DATA_ATTR), 0}}));
    for (const Json& row :
         Turn::current().players.run("SELECT * FROM union_improvements WHERE union_id = ?", {unionId}))
        improvements.child(row["name"].asText()).set(UnionBuffBase::POINTS_DATA_ATTR, row["points"]);
    return improvements;
}

void takePlace(const Json& own) {
    GameUser& user = player();
    user.unionCreatorServerId = own["union_creator_id"].asText();
    user.unionId = own["union_id"].asText();
    user.unionName = own["union_name"].asText();
    user.loadUnionUserStatus(own["status"].orElse(-1).asInt());
}

// Both sides give the player his new points a little after midnight. Told any sooner of the next day's end,
// they would wait for that one.
int64_t endOfDay() {
    return Period::runningAt(now() - UnionManager::TIMER_EXTRA_TIME_VALUE / 1000, 1).end;
}

Json describeUnion(const Json& own) {
    const GameUser& user = player();
    Json data = Json::object(
        {{"union_spend_improve_point", user.unionSpendImprovePoint},
         {"improvement_points_update_per_day_counter", user.improvementPointsUpdatePerDayCounter},
         {"next_refresh_day_time", endOfDay()},
         {"contests", UnionContests(Turn::current().players, now()).running()}});
    // It matters after an investment, which was none if a member had just left.
    if (!Turn::current().hasOverruled()) data.set("has_improve_reward", true);
    if (!own.exists()) return data;
    data.set("union_info", own);
    data.set("union_likes", Json::array(votes(own["union_id"], true)));
    data.set("union_dislikes", Json::array(votes(own["union_id"], false)));
    data.set("union_improves", Json::object({{"imprd", improvementsOf(own["union_id"])}}));
    return data;
}

void writeUnion(XmlElement& element) {
    element.setAttribute("value", describeUnion(playersUnions().own()));
}

void decideUnion(GameAction& action) {
    Turn& turn = Turn::current();
    const bool comes = action.name() == Command::GET_USER_DATA;
    // After the end of a contest the residents begin the next.
    UnionContests contests(turn.players, now());
    if (contests.close() || comes) contests.letResidentsPlay();
    Unions unions = playersUnions();
    std::set<std::string> concerned = concernedBy(action);
    const Unions::Refusal refusal = decide(unions, action);
    if (!refusal.empty()) turn.tell(refusal);
    concerned.merge(concernedBy(action));
    tellOthers(std::move(concerned));
    unions.bookScore(player().unionScore);
    if (action.name() == Command::UNION_BUFF_INVEST)
        action.rewards.empty() ? turn.overrule() : void(player().unionSpendImprovePoint++);
    // The server's own managers learn it now, and the client by the answer.
    const Json own = unions.own();
    takePlace(own);
    UnionManager::instance().loadUserUnionData(describeUnion(own));
}

void keepPrivacy(GameAction&) {
    Turn& turn = Turn::current();
    turn.players.run(player().availableAcceptUnionsInvitations ? "DELETE FROM uninvited WHERE farm_id = ?"
                                                               : "INSERT OR IGNORE INTO uninvited VALUES (?)",
                     {turn.farmID()});
}

// ---- Elements ----

void writePlace(XmlElement& gameData) {
    const GameUser& user = player();
    gameData.setAttribute("union_creator_id", user.unionCreatorServerId);
    gameData.setAttribute("union_id", user.unionId);
    gameData.setAttribute("union_name", user.unionName);
    gameData.setAttribute("union_status", static_cast<int>(user.unionStatus));
    gameData.setAttribute("union_spend_improve_point", user.unionSpendImprovePoint);
    gameData.setAttribute("improvement_points_update_per_day_counter",
                          user.improvementPointsUpdatePerDayCounter);
    gameData.setAttribute("available_accept_unions_invitations",
                          user.availableAcceptUnionsInvitations ? "true" : "false");
}

// The reward of a point is added by the client itself, so it must not be in his counters yet.
XmlElement withoutCounters(const XmlElement& gameData) {
    XmlElement told("game_data");
    for (const XmlAttribute& attribute : gameData.attributes())
        if (std::ranges::count(
                std::initializer_list<std::string_view>{"exp", "level", "game_coins", "gold", "union_score"},
                attribute.name) == 0)
            told.setAttribute(attribute.name, attribute.value);
    return told;
}

// A candidate is shown as one of this union, though he may ask others, too.
void addPlace(XmlElement user, const Json& own, const Json& person) {
    user.setAttribute("id", person["farm_id"]);
    for (const char* name : {"union_creator_id", "union_id", "union_name"})
        user.setAttribute(name, own[name]);
    user.setAttribute("union_status", person["status"]);
    user.setAttribute("union_score", person["score"]);
    user.setAttribute("union_like", person["likes"]);
    user.setAttribute("union_dislike", person["dislikes"]);
}

template <class Describe>
void listPeople(XmlElement& users, Describe describe) {
    const Unions unions = playersUnions();
    const Json own = unions.own();
    if (!own.exists()) return;
    for (const Json& person : unions.people(own["union_id"])) {
        if (person["farm_id"].asText() == Turn::current().farmID()) continue;
        const XmlElement user = users.addChild("user");
        describe(user, person);
        addPlace(user, own, person);
    }
}

void writePeople(XmlElement& users) {
    listPeople(users, [](const XmlElement& user, const Json& person) {
        Turn::current().cards.describe(user, person);
    });
}

// The rules need no names and pictures, but whom the player may vote on.
void bringPeople() {
    XmlElement users("union_users_data");
    listPeople(users, [](const XmlElement&, const Json&) {});
    UnionManager& unions = UnionManager::instance();
    unions.loadUnionUsers(users);
    const Json ownId = playersUnions().own()["union_id"];
    unions.unionLikes = votes(ownId, true);
    unions.unionDisLikes = votes(ownId, false);
}

void writeRequests(XmlElement& element) {
    Turn& turn = Turn::current();
    element.setAttribute(
        "value",
        Json::array(turn.players.run(
            R"(SELECT told_unions.*, life_time_date FROM union_requests JOIN told_unions USING (union_id)
                        WHERE farm_id = ? AND life_time_date > ? ORDER BY life_time_date)",
            {turn.farmID(), now()})));
}

void writeInvitations(XmlElement& element) {
    Turn& turn = Turn::current();
    Json invitations = Json::array();
    for (const Json& row : turn.players.run(
             R"(SELECT told_unions.*, sender_id, life_time_date FROM union_invitations
                JOIN told_unions USING (union_id) WHERE farm_id = ? AND life_time_date > ? ORDER BY life_time_date)",
             {turn.farmID(), now()})) {
        const Json card = turn.cards.get(row["sender_id"].asText()).value_or(Json());
        invitations.add(
            Json::object({{"union_info", row},
                          {"user_info", Json::object({{"server_user_id", card["farm_id"].asText()},
                                                      {"first_name", card["first_name"]},
                                                      {"last_name", card["last_name"]},
                                                      {"user_photo_url", turn.cards.photoOf(card)},
                                                      {"level", card["level"]}})},
                          {"life_time_date", row["life_time_date"]}}));
    }
    element.setAttribute("value", invitations);
}

// ---- Prizes ----

Json sharesOfPrizes() {
    Turn& turn = Turn::current();
    Json prizes = Json::object();
    for (const Json& row :
         turn.players.run("SELECT * FROM union_prizes WHERE farm_id = ? ORDER BY id", {turn.farmID()}))
        prizes.set(row["id"].asText(), Json::object({{"reward_receive", false},
                                                     {"place", row["place"]},
                                                     {"items", Json::parse(row["items"].asText())}}));
    return prizes;
}

void writeUnionPrizes(XmlElement& element) {
    element.setAttribute("value", sharesOfPrizes());
}

void bringUnionPrizes() {
    UnionManager::instance().loadContestsRewardsInfo(sharesOfPrizes());
}

void removeUnionPrize(GameAction& action) {
    Turn& turn = Turn::current();
    turn.players.run("DELETE FROM union_prizes WHERE farm_id = ? AND id = ?",
                     {turn.farmID(), action.urlVars["rewardKey"]});
}

}  // namespace

void addUnionsShare(StateWriters& writers) {
    constexpr auto nothing = [](XmlElement&) {};
    writers.push_back({"game_data", writePlace});
    writers.push_back({"game_data", nothing, {Command::UNION_BUFF_INVEST}, nullptr, withoutCounters});
    writers.push_back(
        {"game_data", nothing, {Command::CHANGE_ACCEPT_UNIONS_INVITATIONS_STATUS}, keepPrivacy});
    writers.push_back({"game_data", nothing, {Command::RECEIVE_UNION_CONTEST_REWARD}, removeUnionPrize});
    writers.push_back({"user_union_data", savedBy<UnionManager>, unionCommands, decideUnion});
}

void addUnionsElements(SharedElements& elements) {
    elements.push_back({"user_union_data", writeUnion, unionCommands});
    elements.push_back({"unions_requests_data", writeRequests, unionCommands});
    elements.push_back({"unions_invitations_data", writeInvitations, unionCommands});
    elements.push_back({"union_users_data", writePeople, unionCommands, bringPeople});
    elements.push_back({"union_rewards_data", writeUnionPrizes, unionCommands, bringUnionPrizes});
}

}  // namespace wrenholt
