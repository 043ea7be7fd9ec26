// Unions between the server's players: each command about them is decided by the tables, and its answer tells
// how things stand (union_elements.cpp). What the improvements bring holds from the answer on that tells of
// it, so both sides judge the player's next command alike.
#include "core/commands/command.h"
#include "core/commands/game_action.h"
#include "core/data/number_helper.h"
#include "core/startup/shortcuts.h"
#include "server/social/union_elements.h"
#include "server/state_writers.h"
#include "server/turn.h"
#include "social/unions/union_manager.h"

namespace wrenholt {

using namespace tessel;

namespace {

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
        turn.players.tell({farmID, "UpdateUnionInfoMessage"});
}

void takePlace(const Json& own) {
    GameUser& user = player();
    user.unionCreatorServerId = own["union_creator_id"].asText();
    user.unionId = own["union_id"].asText();
    user.unionName = own["union_name"].asText();
    user.loadUnionUserStatus(own["status"].orElse(-1).asInt());
}

// After the end of one the residents begin the next.
void closeContests(const GameAction& action) {
    UnionContests contests = unionContests();
    if (contests.close() || dealsAll(action.name())) contests.letResidentsPlay();
}

// Whom it concerns is asked before and after: whoever was sent out is no member any more, and whoever was let
// in is one only now. What was refused is nobody else's business.
void decideAndTell(GameAction& action) {
    Turn& turn = Turn::current();
    Unions unions = playersUnions();
    std::set<std::string> concerned = concernedBy(action);
    const int64_t written = turn.players.countWritten();
    const Unions::Refusal refusal = decide(unions, action);
    if (!refusal.empty()) turn.tell(refusal);
    if (turn.players.countWritten() == written) return;
    concerned.merge(concernedBy(action));
    tellOthers(std::move(concerned));
}

// The server's own managers learn it now, and the client by the answer. Both give the reward of a point that
// was spent, each for itself.
void bringUnion() {
    const Json own = playersUnions().own();
    takePlace(own);
    Json data = describeUnion(own);
    data.set("has_improve_reward", true);
    UnionManager::instance().loadUserUnionData(data);
}

// The order matters. Contests are closed first, as whoever leaves now still has his share of what ended
// before. What the player is told comes last, as his score is in the union's total, and his point is spent.
void decideUnion(GameAction& action) {
    closeContests(action);
    decideAndTell(action);
    playersUnions().bookScore(player().unionScore);
    if (action.name() == Command::UNION_BUFF_INVEST)
        action.rewards.empty() ? Turn::current().overrule() : void(player().unionSpendImprovePoint++);
    bringUnion();
}

void keepPrivacy(GameAction&) {
    Turn& turn = Turn::current();
    turn.players.run(player().availableAcceptUnionsInvitations ? "DELETE FROM uninvited WHERE farm_id = ?"
                                                               : "INSERT OR IGNORE INTO uninvited VALUES (?)",
                     {turn.farmID()});
}

void removeUnionPrize(GameAction& action) {
    Turn& turn = Turn::current();
    turn.players.run("DELETE FROM union_prizes WHERE farm_id = ? AND id = ?",
                     {turn.farmID(), action.urlVars["rewardKey"]});
}

// ---- The player's own state ----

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

}  // namespace

void addUnionsShare(StateWriters& writers) {
    writers.push_back({"game_data", writePlace});
    writers.push_back({"game_data", nullptr, {Command::UNION_BUFF_INVEST}, nullptr, withoutCounters});
    writers.push_back(decider({Command::CHANGE_ACCEPT_UNIONS_INVITATIONS_STATUS}, keepPrivacy));
    writers.push_back(decider({Command::RECEIVE_UNION_CONTEST_REWARD}, removeUnionPrize));
    writers.push_back({"user_union_data", savedBy<UnionManager>, unionCommands, decideUnion});
}

}  // namespace wrenholt
