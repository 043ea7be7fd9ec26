// Neighbourhood between the server's players: requests and their answers, who the suggested players are, and
// the bonus for a visit. The stand-in has no social network, so it knows of no friends from one.

#include "core/commands/command.h"
#include "core/commands/game_action.h"
#include "core/config/dynamic_config.h"
#include "core/data/string_helper.h"
#include "core/startup/game_context.h"
#include "core/startup/shortcuts.h"
#include "core/time/period.h"
#include "core/time/time_manager.h"
#include "economy/rewards/reward_manager.h"
#include "economy/rewards/windows/reward_window.h"
#include "objects/model/item_meta.h"
#include "server/limits.h"
#include "server/shared_elements.h"
#include "server/social/company.h"
#include "server/social/doorstep.h"
#include "server/social/residents.h"
#include "server/social/ties.h"
#include "server/state_writers.h"
#include "server/turn.h"
#include "social/neighbours/neighbors_manager.h"
#include "tessel/base/clock.h"

namespace wrenholt {

using namespace tessel;

namespace {

constexpr std::string_view SUGGESTED_IDS = "ids";    // in "neighbours_data"
constexpr std::string_view NEIGHBOUR = "neighbour";  // what somebody was turned down with

// The commands that decideTie tells apart. Its last branch takes whatever the others don't, so a
// command added here ends up as a cancellation unless it gets a branch of its own.
const std::vector<std::string_view> tieCommands = {
    Command::SEND_NEIGHBOURHOOD_REQUEST, Command::ACCEPT_NEIGHBOURHOOD_REQUEST,
    Command::REJECT_NEIGHBOURHOOD_REQUEST, Command::CANCEL_NEIGHBOURHOOD_REQUEST, Command::REMOVE_NEIGHBOUR};

Ties playersTies() {
    return {Turn::current().players, Turn::current().farmID()};
}

Company playersCompany() {
    return {Turn::current().players, Turn::current().farmID(), TimeManager::instance().gameTime()};
}

Doorstep doorstepOf(const std::string& farmID) {
    return {Turn::current().players, farmID, Period::runningNow(1).number};
}

// ---- The circle ----

int64_t dayOfVisit() {
    // Milliseconds become whole days that change at midnight UTC: 172,799,999 is still day 1,
    // 172,800,000 is day 2. The rows in visits hold this number, so whatever is compared with them
    // has to come from here.
    return Clock::instance().utc() / (24 * 3600 * 1000);
}

Json visitBonus() {
    return GameContext::dynamicConfig->neighboursConfig()["visit_bonus"];
}

// Each neighbour has a bonus for him once a day, and only so many have.
std::vector<Json> circleRows() {
    // A host who was never visited has no row in visits; coalesce makes that day 0, so he counts
    // as due. The inner count is over all hosts of today: with 5 a day, the fifth paid visit turns
    // has_bonus off for everybody. A tie whose other side has no card drops out through the join.
    return Turn::current().players.run(
        R"(SELECT cards.*, status, status = 1 AND coalesce(day, 0) < ?2
               AND (SELECT count(*) FROM visits WHERE farm_id = ?1 AND day = ?2) < ?3 AS has_bonus
           FROM ties JOIN cards ON cards.farm_id = other_id
           LEFT JOIN visits ON visits.farm_id = ?1 AND host_id = other_id
           WHERE ties.farm_id = ?1 ORDER BY ties.rowid)",
        {Turn::current().farmID(), dayOfVisit(), visitBonus()["a_day"].asInt()});
}

// Returns the new element so that writeFriends can describe the person in it. Status and bonus are
// set here for both callers, so the client and the rules see the same.
XmlElement addFriend(XmlElement& friends, const Json& row) {
    XmlElement user = friends.addChild("friend");
    user.setAttribute("farm_id", row["farm_id"]);
    user.setAttribute("neighbour_status", row["status"]);
    user.setAttribute("visit_reward_available", row["has_bonus"].asInt() ? "true" : "false");
    return user;
}

void writeFriends(XmlElement& friends) {
    friends.setAttribute("all", "true");
    friends.addChild("friend").setAttribute("farm_id", GameUser::TUTOR_USER_ID);
    for (const Json& row : circleRows())
        Turn::current().cards.describe(addFriend(friends, row), row);
}

// The rules need no names and pictures.
void bringFriends() {
    XmlElement friends("friends");
    friends.setAttribute("all", "true");
    for (const Json& row : circleRows())
        addFriend(friends, row);
    // The rules, such as canAddNeighbour, ask the manager and not the tables. Whoever changes ties
    // or visits during a turn has to call this again, or the rest of the turn works with the old
    // circle.
    NeighborsManager::instance().loadFriends(friends);
}

// ---- Requests ----

// Where too many wait for an answer, whoever has played least gives way.
bool findsRoomAmongRequests(const std::string& other) {
    const auto waiting = Turn::current().players.run(
        R"(SELECT other_id, level FROM ties JOIN cards ON cards.farm_id = other_id
           WHERE ties.farm_id = ? AND status = ? ORDER BY level, ties.rowid DESC)",
        {other, static_cast<int>(NeighbourStatus::INCOMING_REQUEST)});
    // The front row is the lowest level, and among equals the latest request. It has to be
    // strictly below the player's: if the lowest waiting is level 8, a player of level 8 is
    // refused and one of level 9 takes the place.
    if (std::ssize(waiting) < limits::requestsWaiting) return true;
    if (waiting.front()["level"].asInt() >= player().level) return false;
    Ties(Turn::current().players, other)
        .set(waiting.front()["other_id"].asText(), NeighbourStatus::UNDEFINED);
    return true;
}

void askToBeNeighbours(const std::string& other) {
    Turn& turn = Turn::current();
    const NeighbourStatus status = playersTies().with(other);
    if (status == NeighbourStatus::ACTIVE) return turn.tell("neighbour_request_accepted");
    if (status == NeighbourStatus::OUTGOING_REQUEST) return turn.tell("neighbour_request_sent");
    if (!NeighborsManager::instance().canAddNeighbour()) return turn.tell("action_failed");
    // Agreement is immediate if the other one asked first, or is a resident who doesn't ponder.
    // Then no request is left waiting, so neither an earlier refusal nor a full queue matters
    // below.
    const bool agrees =
        status == NeighbourStatus::INCOMING_REQUEST || (Residents::has(other) && !Company::ponders(other));
    if (!agrees && doorstepOf(other).hasTurnedAway(turn.farmID(), NEIGHBOUR))
        return turn.tell("turned_down_lately");
    // This has to stay the last check, as it may remove somebody else's request. Before a check
    // that can still fail, it would push that one out for nothing.
    if (!agrees && !findsRoomAmongRequests(other)) return turn.tell("asked_by_many");
    // Whoever asks or accepts takes back his own refusal of the other; otherwise keepApart would
    // still hold it against the two.
    doorstepOf(turn.farmID()).welcome(other, NEIGHBOUR);
    // For a pondering resident this row is the date of the request: Company::hasAgreed says no
    // while it is from today. For another player it does nothing.
    if (!agrees) playersCompany().keepAway(other, Errand::neighbourhood);
    if (status == NeighbourStatus::INCOMING_REQUEST)
        playersTies().accept(other);
    else
        playersTies().set(other, agrees ? NeighbourStatus::ACTIVE : NeighbourStatus::OUTGOING_REQUEST);
    turn.tell(agrees ? "neighbour_request_accepted" : "neighbour_request_sent");
}

void acceptNeighbour(const std::string& other) {
    const NeighbourStatus status = playersTies().with(other);
    if (status == NeighbourStatus::UNDEFINED) Turn::current().tell("neighbour_request_cancelled");
    // Accepting goes through the same function as asking, so the limit of the circle applies here,
    // too. With a tie that is already active or a request of his own, nothing happens.
    if (status == NeighbourStatus::INCOMING_REQUEST) askToBeNeighbours(other);
}

// Only if it still is what the player has seen. Whoever he doesn't want any more has to leave him alone.
bool endTie(const std::string& other, NeighbourStatus seen) {
    // The tie may have changed since the player's screen was drawn. If he cancels a request that
    // has become a neighbourhood meanwhile, the status is ACTIVE and not OUTGOING_REQUEST, so the
    // neighbourhood stays.
    if (playersTies().with(other) != seen) return false;
    playersTies().set(other, NeighbourStatus::UNDEFINED);
    // Rejecting and removing leave a refusal at the player's own door, which answers the other's
    // next request with "turned_down_lately". Withdrawing one's own request refuses nobody.
    if (seen != NeighbourStatus::OUTGOING_REQUEST)
        doorstepOf(Turn::current().farmID()).turnAway(other, NEIGHBOUR);
    playersCompany().keepAway(other, Errand::neighbourhood);
    return true;
}

void decideTie(GameAction& action) {
    Turn& turn = Turn::current();
    // What the client sends is only a key for the lookup; from here on the farm id from the card
    // is used. Leaving early in the checks below changes no tie.
    const std::optional<Json> card = turn.cards.get(action.urlVars["short_id"]);
    if (!card) return turn.tell("neighbour_id_not_found");
    const std::string other = (*card)["farm_id"].asText();
    if (other == turn.farmID()) return turn.tell("unable_self_invite");

    const std::string& command = action.name();
    if (command == Command::SEND_NEIGHBOURHOOD_REQUEST)
        askToBeNeighbours(other);
    else if (command == Command::ACCEPT_NEIGHBOURHOOD_REQUEST)
        acceptNeighbour(other);
    else if (command == Command::REJECT_NEIGHBOURHOOD_REQUEST)
        endTie(other, NeighbourStatus::INCOMING_REQUEST);
    else if (command == Command::REMOVE_NEIGHBOUR)
        endTie(other, NeighbourStatus::ACTIVE);
    else if (endTie(other, NeighbourStatus::OUTGOING_REQUEST))
        turn.tell("neighbour_request_cancelled");
    // Runs after failed attempts as well, so a client with an outdated view is answered from the
    // current ties.
    bringFriends();
}

// ---- Suggestions ----

void keepSuggestions(GameAction& action) {
    std::vector<std::string> ids = StringHelper::splitList(action.urlVars["selected_ids"]);
    // Cutting comes before the lookups, so a long list can't cause more of them than the limit.
    // The minimum keeps a short list from being filled up with empty ids. Unknown ids go
    // afterwards, so fewer than the limit may remain.
    ids.resize(std::min(ids.size(), NeighborsManager::INVITABLE_PLAYERS_LIMIT));
    std::erase_if(ids, [](const std::string& id) { return !Turn::current().cards.has(id); });
    Json& data = NeighborsManager::instance().data;
    data.set(SUGGESTED_IDS, Json::array(ids));
    // The clock and the timeout are in milliseconds, the stored time in seconds: 1,000,000 plus a
    // timeout of 60,000 is kept as 1060.
    data.set(NeighborsManager::UPDATE_TIME_ATTR,
             (Clock::instance().utc() + NeighborsManager::inviteTimeout()) / 1000);
}

// One of the two has said no, or they have parted. For some days neither is suggested to the other.
bool keepApart(const std::string& other) {
    const std::string& farmID = Turn::current().farmID();
    return doorstepOf(other).hasTurnedAway(farmID, NEIGHBOUR) ||
           doorstepOf(farmID).hasTurnedAway(other, NEIGHBOUR);
}

// Of those who were here last: who has nothing to do with the player yet. Empty if there is nobody.
std::string newestStranger() {
    const Turn& turn = Turn::current();
    // Refusals are checked outside the query, one candidate after the other, and the limit bounds
    // that work. If the player is kept apart from all 20, the result is empty even if there are
    // more strangers.
    for (const Json& row : turn.players.run(
             R"(SELECT farm_id FROM cards WHERE can_be_invited AND farm_id > ?1 AND farm_id <> ?2
                    AND farm_id NOT IN (SELECT other_id FROM ties WHERE farm_id = ?2)
                ORDER BY seen_at DESC LIMIT 20)",
             {Residents::LAST_FARM_ID, turn.farmID()}))
        if (std::string farmID = row["farm_id"].asText(); !keepApart(farmID)) return farmID;
    return {};
}

// Two friends look for each other here. Among so many residents they would need luck, so one gives way.
std::vector<std::string> suggestedIds() {
    std::vector<std::string> ids;
    for (const Json& id : NeighborsManager::instance().data[SUGGESTED_IDS])
        ids.push_back(id.asText());
    // One id of a real player is enough to leave the list as it is. The test for empty also
    // protects front() below, since all_of is true for an empty list.
    if (ids.empty() || !std::ranges::all_of(ids, Residents::has)) return ids;
    // Only this copy changes, not the saved list. The stranger is chosen anew at each call, so he
    // may differ from one answer to the next.
    if (std::string stranger = newestStranger(); !stranger.empty()) ids.front() = std::move(stranger);
    return ids;
}

void writeSuggestions(XmlElement& suggestions) {
    Turn& turn = Turn::current();
    for (const std::string& id : suggestedIds()) {
        const std::optional<Json> card = turn.cards.get(id);
        // The ids were saved earlier, so each is tested again: the card may be gone, the player
        // may not want invitations any more, or one of the two may have refused. Somebody with a
        // tie stays in the list and is shown with its status.
        if (!card || (*card)["can_be_invited"].asInt() == 0 || keepApart(id)) continue;
        XmlElement user = suggestions.addChild("user");
        turn.cards.describe(user, *card);
        user.setAttribute("neighbour_status", static_cast<int>(playersTies().with(id)));
    }
}

// ---- Visits ----

// The answer tells the player's counters, so the client only shows it.
void payVisit(GameAction& action) {
    Turn& turn = Turn::current();
    const std::string& host = action.urlVars["view_friend_id"];
    const auto hasBonus = [&](const Json& row) {
        return row["farm_id"].asText() == host && row["has_bonus"].asInt();
    };
    // A command without a host ends here, and so does a visit to a stranger or a second one on the
    // same day. The test relies on visits as it was before this visit, so it has to precede the
    // REPLACE.
    if (host.empty() || std::ranges::none_of(circleRows(), hasBonus)) return;
    // Whether there was ever a visit has to be read before the row is written; afterwards there
    // would always be one, and "first" would never be paid.
    const bool isFirst =
        turn.players.run("SELECT day FROM visits WHERE farm_id = ? AND host_id = ?", {turn.farmID(), host})
            .empty();
    turn.players.run("REPLACE INTO visits VALUES (?, ?, ?)", {turn.farmID(), host, dayOfVisit()});

    Json paid = Json::object();
    for (RewardItem& reward :
         RewardManager::instance().getDropsBonusesRewards(visitBonus(), isFirst ? "first" : "next")) {
        // The quantity is noted for the answer before the reward is applied, and the client shows
        // exactly these numbers.
        paid.set(reward.meta->itemName, reward.wholeQuantity(action));
        reward.applyReward(action);
    }
    using enum VisitFriendBonusWindowType;
    turn.tell(
        "visit_friend",
        Json::object({{"type", static_cast<int>(isFirst ? FIRST_VISIT_BONUS_TYPE : SECOND_VISIT_BONUS_TYPE)},
                      {"imaginary", Residents::has(host) ? 1 : 0},
                      {"rewards", paid}}));
    // The loaded circle still offers the bonus that has just been paid, so it is read again.
    bringFriends();
}

void writeInvitable(XmlElement& gameData) {
    gameData.setAttribute("can_be_invited", player().canBeInvited ? "true" : "false");
}

}  // namespace

void addNeighboursShare(StateWriters& writers) {
    constexpr auto write = savedBy<NeighborsManager>;
    writers.push_back({"game_data", writeInvitable});
    // This entry and the next two write the same element with the same writer. They differ in the
    // commands they answer and in the function that handles them.
    writers.push_back({"neighbours_data", write, tieCommands, decideTie});
    writers.push_back({"neighbours_data", write, {Command::UPDATE_INVITABLE_LIST}, keepSuggestions});
    writers.push_back({"neighbours_data", write, {Command::CHANGE_USER_FIELD}, payVisit});
}

void addNeighboursElements(SharedElements& elements) {
    // A copy that grows between the two entries: the suggestions go with the five tie commands and
    // two more, the friends with another two on top. Moving the insert above the first entry would
    // send suggestions with those as well.
    std::vector<std::string_view> commands = tieCommands;
    commands.push_back(Command::UPDATE_INVITABLE_LIST);
    commands.push_back(Command::SAVE_GAME);
    elements.push_back({"invitable_neighbours", writeSuggestions, commands});
    // So he hears of a request while he plays.
    commands.insert(commands.end(), {Command::REFRESH_DAY_DATA, Command::SYNC_USER_FRIENDS});
    elements.push_back({"friends", writeFriends, commands, bringFriends});
}

}  // namespace wrenholt
