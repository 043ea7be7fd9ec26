/*
 * Turns the union tables into the elements of an answer, for the player whose turn it is.
 * addUnionsElements() registers a writer for each element, and for two of them also a function
 * that loads the same data into UnionManager, where the server's own rules look it up. Writer and
 * loader share one source, listPeople() or sharesOfPrizes(), so that client and rules see the
 * same. Players, farm and time are taken from the current turn and the clock at each call, so
 * nothing is kept between turns.
 */
#include "server/social/union_elements.h"

#include "core/commands/command.h"
#include "core/startup/shortcuts.h"
#include "server/shared_elements.h"
#include "server/turn.h"
#include "social/unions/union_manager.h"
#include "tessel/base/clock.h"

namespace wrenholt {

using namespace tessel;

// One list serves all the elements below. It also has commands that aren't about unions, such as
// SAVE_GAME and REFRESH_DAY_DATA, after which the same elements are told.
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

namespace {

// The clock gives milliseconds, but the tables and periods here are in seconds.
int64_t now() {
    return Clock::instance().utc() / 1000;
}

}  // namespace

// Made afresh at each call. It refers to the current turn's players, so don't keep it beyond the
// turn.
Unions playersUnions() {
    return {Turn::current().players, Turn::current().farmID(), now()};
}

UnionContests unionContests() {
    return {Turn::current().players, now()};
}

// ---- The player's union ----

namespace {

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

// Starts each known improvement at 0 points and then puts the stored ones over that, as the table
// has a row only for what has been improved at least once.
Json improvementsOf(const Json& unionId) {
    Json improvements = Json::object();
    for (const auto& [name, buff] : UnionManager::instance().unionBuffsData())
        improvements.set(name, Json::object({{std::string(UnionBuffBase::POINTS_DATA_ATTR), 0}}));
    for (const Json& row :
         Turn::current().players.run("SELECT * FROM union_improvements WHERE union_id = ?", {unionId}))
        improvements.child(row["name"].asText()).set(UnionBuffBase::POINTS_DATA_ATTR, row["points"]);
    return improvements;
}

// Both sides give the player his new points a little after midnight. Told any sooner of the next day's end,
// they would wait for that one.
int64_t endOfDay() {
    // Looks back by the extra time, which is in milliseconds. If that were 60000, then 30 seconds
    // after midnight this would still look at the day before and give the midnight just gone; from
    // 60 seconds on it gives the next one.
    return Period::runningAt(now() - UnionManager::TIMER_EXTRA_TIME_VALUE / 1000, 1).end;
}

}  // namespace

// A player without a union still gets his counters, the end of the day and the contests. What
// belongs to a union is added only if `own` exists.
Json describeUnion(const Json& own) {
    const GameUser& user = player();
    Json data = Json::object(
        {{"union_spend_improve_point", user.unionSpendImprovePoint},
         {"improvement_points_update_per_day_counter", user.improvementPointsUpdatePerDayCounter},
         {"next_refresh_day_time", endOfDay()},
         {"contests", unionContests().running()}});
    if (!own.exists()) return data;
    // This has the player's own status in it as well, since Unions::own() selects it along with
    // the union.
    data.set("union_info", own);
    data.set("union_likes", Json::array(votes(own["union_id"], true)));
    data.set("union_dislikes", Json::array(votes(own["union_id"], false)));
    data.set("union_improves", Json::object({{"imprd", improvementsOf(own["union_id"])}}));
    return data;
}

namespace {

// An answer that corrects the client tells all of his counters, and the reward of a point is in them already.
void writeUnion(XmlElement& element) {
    Json data = describeUnion(playersUnions().own());
    if (!Turn::current().hasOverruled()) data.set("has_improve_reward", true);
    element.setAttribute("value", data);
}

// ---- Its people ----

// A candidate is shown as one of this union, though he may ask others, too.
void addPlace(XmlElement user, const Json& own, const Json& person) {
    user.setAttribute("id", person["farm_id"]);
    // These come from the player's union for members and candidates alike; the rest below is each
    // person's own, from Unions::people().
    for (const char* name : {"union_creator_id", "union_id", "union_name"})
        user.setAttribute(name, own[name]);
    user.setAttribute("union_status", person["status"]);
    user.setAttribute("union_score", person["score"]);
    user.setAttribute("union_like", person["likes"]);
    user.setAttribute("union_dislike", person["dislikes"]);
}

// Adds a "user" for each member and candidate except the player himself, and none if he has no
// union. `describe` decides how much is told of the person, and addPlace() then sets what has to
// do with the union. writePeople() and bringPeople() differ only in what they pass here.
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

// The client's side of the list, with what the cards tell of each person.
void writePeople(XmlElement& users) {
    listPeople(users, [](const XmlElement& user, const Json& person) {
        Turn::current().cards.describe(user, person);
    });
}

// The rules need no names and pictures, but whom the player may vote on.
void bringPeople() {
    // Never sent: it is built only to be read by loadUnionUsers(), so that the rules get the
    // people in the same form as the client does.
    XmlElement users("union_users_data");
    listPeople(users, [](const XmlElement&, const Json&) {});
    UnionManager& unions = UnionManager::instance();
    unions.loadUnionUsers(users);
    const Json ownId = playersUnions().own()["union_id"];
    // Replaced as a whole, so votes from an earlier load don't linger in the manager.
    unions.unionLikes = votes(ownId, true);
    unions.unionDisLikes = votes(ownId, false);
}

// ---- What he waits for ----

void writeRequests(XmlElement& element) {
    // Withdrawn or settled requests keep their row with a life_time_date of 0, so the comparison
    // with now() leaves them out along with those that have run out. Whichever runs out first
    // comes first.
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
        // If the sender has no card, an empty one takes its place, so the invitation is listed all
        // the same.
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

// Keyed by the row's id, so that two prizes for the same place, from different contests, stay
// apart. The items were stored as text by UnionContests::payPrizes() and become JSON again here.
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

// Gives the rules the very prizes that the client is told of.
void bringUnionPrizes() {
    UnionManager::instance().loadContestsRewardsInfo(sharesOfPrizes());
}

}  // namespace

// The entries with a fifth value are the ones whose data UnionManager needs on the server, too.
// The others are only written for the client.
void addUnionsElements(SharedElements& elements) {
    elements.push_back({"user_union_data", writeUnion, unionCommands});
    elements.push_back({"unions_requests_data", writeRequests, unionCommands});
    elements.push_back({"unions_invitations_data", writeInvitations, unionCommands});
    elements.push_back({"union_users_data", writePeople, unionCommands, bringPeople});
    elements.push_back({"union_rewards_data", writeUnionPrizes, unionCommands, bringUnionPrizes});
}

}  // namespace wrenholt
