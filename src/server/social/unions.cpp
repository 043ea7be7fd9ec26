/*
 * Keeps the unions: founding, joining, requests, invitations, roles, improvements and upkeep. An
 * object acts for one farm at one moment, and its state is in the tables, so each method reads
 * anew what it needs. Those that can be turned down check first, then write, and answer with a
 * text for the client. The ways in through create(), connect(), invite() and decide() end in
 * join(), which settles whatever else the newcomer had pending. settle() puts the residents'
 * unions in place, and tidy() removes deserted ones and sees that each has a leader.
 */
#include "server/social/unions.h"

#include "core/config/dynamic_config.h"
#include "core/data/url_variables.h"
#include "core/startup/game_context.h"
#include "core/startup/shortcuts.h"
#include "core/time/period.h"
#include "server/limits.h"
#include "server/players.h"
#include "server/social/cards.h"
#include "server/social/company.h"
#include "server/social/residents.h"
#include "server/social/union_contests.h"
#include "social/unions/union_manager.h"
#include "tessel/data/unicode.h"

namespace wrenholt {

using namespace tessel;
using enum UnionUserStatus;

namespace {

// hasRow() binds farm, union and time in this order, so both queries must keep it. A request whose
// life_time_date equals the present second is already over.
constexpr const char* aliveRequest =
    "SELECT 1 FROM union_requests WHERE farm_id = ? AND union_id = ? AND life_time_date > ?";
constexpr const char* aliveInvitation =
    "SELECT 1 FROM union_invitations WHERE farm_id = ? AND union_id = ? AND life_time_date > ?";
// What somebody was turned down with.
constexpr std::string_view CANDIDATE = "candidate", MEMBER = "member", INVITATION = "invitation";

Json settings() {
    return GameContext::dynamicConfig->gameSettingsData["unions"];
}

// Takes the name of a setting, not a number. If "request_days" is 3, this gives 3 * 24 * 3600 =
// 259200 seconds.
int64_t secondsOf(std::string_view days) {
    return settings()[days].asLong() * 24 * 3600;
}

bool isOpen(const Json& row) {
    return row["union_type"].asInt() == static_cast<int>(UnionType::OPEN_UNION_TYPE);
}

// Trimmed after it is cut to length, so a cut that falls behind a space leaves none at the end.
// isNameTaken() and write() both use this, so the name that is checked is the one that is stored.
std::string nameIn(const URLVariables& told) {
    return std::string(trimmed(textToKeep(told["union_name"], UnionManager::unionNameMaxLength())));
}

// One of the improvements makes room for more.
int mostMembers(int points) {
    // A copy, so that setting the points here doesn't change the manager's own. With 30 as
    // "max_members" and an effect of 5 at these points, the union holds 35.
    UnionBuffBase buff = UnionManager::instance().unionBuff(UnionManager::FRIENDLY_TEAM_BUFF);
    buff.currentPoints = points;
    return settings()["max_members"].asInt() + buff.currentLevelEffect();
}

}  // namespace

// For founder 501 and union 12 this is "501_12". tidy() builds the same text to find the chat
// rooms of unions that are gone, so the two must match. Empty if he is in no union, which invite()
// uses as its test.
std::string Unions::keyOf(Players& players, std::string_view farmID) {
    const auto rows = players.run(
        R"(SELECT union_creator_id || '_' || union_id AS key FROM union_members JOIN unions USING (union_id)
           WHERE farm_id = ?)",
        {farmID});
    return rows.empty() ? "" : rows.front()["key"].asText();
}

// Gives an empty Json if he has no union, so callers ask exists() first. The status is the one
// this farm has in it.
Json Unions::own() const {
    const auto rows = players_.run(
        "SELECT told_unions.*, status FROM union_members JOIN told_unions USING (union_id) WHERE farm_id = ?",
        {farmID_});
    return rows.empty() ? Json() : rows.front();
}

// Both ids have to fit, so a union's number with the wrong founder finds nothing.
Json Unions::find(std::string_view creatorId, std::string_view unionId) const {
    const auto rows = players_.run("SELECT * FROM told_unions WHERE union_id = ? AND union_creator_id = ?",
                                   {unionId, creatorId});
    return rows.empty() ? Json() : rows.front();
}

// A union with more members than it has room for counts as full, too.
bool Unions::isFull(const Json& row) {
    return row["members_count"].asInt() >= row["max_members"].asInt();
}

bool Unions::isOwner(const Json& own) {
    return own["status"].asInt() == static_cast<int>(UNION_USER_STATUS_OWNER);
}

// Members and live candidates in one list with the same columns. A member's score may still be
// null and is told as 0, and he has no votes. A candidate isn't in union_members yet, so his score
// comes from "scores", and his likes and dislikes are counted for this union only.
std::vector<Json> Unions::people(const Json& unionId) const {
    return players_.run(
        R"(SELECT cards.*, status, coalesce(score, 0) AS score, 0 AS likes, 0 AS dislikes
               FROM union_members JOIN cards USING (farm_id) WHERE union_id = ?1
           UNION ALL SELECT cards.*, ?2,
               coalesce((SELECT score FROM scores WHERE scores.farm_id = cards.farm_id AND top = 'union_score'), 0),
               (SELECT count(*) FROM union_votes WHERE candidate_id = cards.farm_id AND union_id = ?1 AND is_like),
               (SELECT count(*) FROM union_votes WHERE candidate_id = cards.farm_id AND union_id = ?1 AND NOT is_like)
               FROM union_requests JOIN cards USING (farm_id) WHERE union_id = ?1 AND life_time_date > ?3)",
        {unionId, static_cast<int>(UNION_USER_STATUS_PENDING), now_});
}

bool Unions::hasRow(const char* query, std::string_view farmID, const Json& unionId) const {
    return !players_.run(query, {farmID, unionId, now_}).empty();
}

// ---- Founding and settings ----

bool Unions::isNameTaken(const URLVariables& told, const Json& exceptId) const {
    // Names are compared in lower case, so "Green Hill" and "green hill" are the same. The
    // exception lets a union keep its own name when it is updated; create() passes 0, as it has no
    // id yet.
    return !players_
                .run("SELECT 1 FROM unions WHERE name_key = ? AND union_id != ?",
                     {lowerCase(nameIn(told)), exceptId.asLong()})
                .empty();
}

// Checks neither rights nor the name, which is left to the caller. It uses neither farm nor time,
// so settle() can call it for a union that isn't its own.
void Unions::write(const Json& unionId, const URLVariables& told) {
    const std::vector<std::string> languages = UnionManager::unionSupportedLanguages();
    const auto language = told.get<size_t>("union_priority_language");
    players_.run(
        R"(UPDATE unions SET union_name = ?, name_key = ?, union_description = ?, union_level = ?, union_type = ?,
               union_priority_language = ?, language = ?, emblem_frame = ?, emblem_back = ?, emblem_pick = ?
           WHERE union_id = ?)",
        {nameIn(told), lowerCase(nameIn(told)),
         textToKeep(told["union_description"], UnionManager::unionDescriptionMaxLength()),
         told["union_level"], told["union_type"], language,
         language < languages.size() ? languages[language] : "", told["union_frame"],
         told["union_background"], told["union_picture"], unionId});
}

// The row is made first with only its founder and its room, since write() and join() need its id.
// A new union has no improvements, so its room is reckoned from 0 points.
Unions::Refusal Unions::create(const URLVariables& told) {
    if (own().exists()) return "union_already_connected";
    if (nameIn(told).empty()) return "action_failed";
    if (isNameTaken(told, 0)) return "union_name_not_uniq";
    const Json id =
        players_
            .run("INSERT INTO unions (union_creator_id, max_members) VALUES (?, ?) RETURNING union_id",
                 {farmID_, mostMembers(0)})
            .front()["union_id"];
    write(id, told);
    join(farmID_, id, UNION_USER_STATUS_OWNER);
    return {};
}

Unions::Refusal Unions::update(const URLVariables& told) {
    const Json row = own();
    if (!row.exists()) return "you_have_not_union";
    if (statusHere(farmID_) != UNION_USER_STATUS_OWNER) return "union_not_enough_rights";
    if (nameIn(told).empty()) return "action_failed";
    if (isNameTaken(told, row["union_id"])) return "union_name_not_uniq";
    write(row["union_id"], told);
    // Success has a text here as well, so an answer that isn't empty doesn't mean that the update
    // was turned down.
    return "union_settings_was_update";
}

// ---- Coming and going ----

// Whatever else he has asked or was offered is settled. Only a resident has a score from the start.
void Unions::join(std::string_view farmID, const Json& unionId, Status status) {
    // Whoever is in a union has no live request left after this. decide() relies on it, as it
    // doesn't ask whether the candidate has meanwhile joined another.
    players_.run("UPDATE union_requests SET life_time_date = 0 WHERE farm_id = ?", {farmID});
    players_.run("DELETE FROM union_invitations WHERE farm_id = ?", {farmID});
    for (const std::string_view what : {CANDIDATE, MEMBER})
        doorstepOf(unionId).welcome(farmID, what);
    // max() without a GROUP BY gives one row even if nothing matches, so the member is added in
    // any case. For a player the farm_id condition matches nothing and his score is null, by which
    // bookScore() knows that he has just come.
    players_.run(R"(INSERT INTO union_members SELECT ?, ?, ?, max(score) FROM scores
                    WHERE farm_id = ? AND farm_id <= ? AND top = 'union_score')",
                 {farmID, unionId, static_cast<int>(status), farmID, Residents::LAST_FARM_ID});
}

// The owner is the last to go.
void Unions::leave() {
    const Json row = own();
    if (!row.exists()) return;
    // While there are others he stays, and nothing is answered. He must first pass on his role
    // with changeRole().
    if (statusHere(farmID_) == UNION_USER_STATUS_OWNER && row["members_count"].asInt() > 1) return;
    players_.run("DELETE FROM union_members WHERE farm_id = ?", {farmID_});
    Company(players_, farmID_, now_).keepAway(row["union_creator_id"].asText(), Errand::invitation);
    // Only after his row is gone, since tidy() goes by who is still a member. If he was the last,
    // this removes the union.
    tidy(players_);
}

Unions::Refusal Unions::connect(std::string_view creatorId, std::string_view unionId) {
    if (own().exists()) return "union_already_connected";
    const Json row = find(creatorId, unionId);
    if (!row.exists()) return "union_not_founded";
    const Json id = row["union_id"];
    // An invitation stands in for the level and for an open door, but not for room: a full union
    // takes nobody in.
    const bool isInvited = hasRow(aliveInvitation, farmID_, id);
    if (!isInvited && player().level < row["union_level"].asInt()) return "union_level_not_enough";
    // Residents answer at once.
    const bool isLedByResident = Residents::has(ownerOf(id));
    // Whoever was put out by removeMember() finds an open union closed to him for as long as the
    // doorstep remembers it, and has to ask like anybody else.
    const bool isOpenToHim = isOpen(row) && !doorstepOf(id).hasTurnedAway(farmID_, MEMBER);
    if (!isFull(row) && (isOpenToHim || isInvited || isLedByResident)) {
        join(farmID_, id, UNION_USER_STATUS_BEGINNER);
        return {};
    }
    // What is left is a union that is full or that he may not simply enter. With a resident as
    // owner it can only be full, and nobody there would decide on a request. With a player as
    // owner he asks and waits, even if there is no room now.
    if (isLedByResident) return "union_not_enough_space";
    // A request that is still alive is not made again, so its time isn't extended, but he gets the
    // same answer.
    return hasRow(aliveRequest, farmID_, id) ? "union_connect_as_request_processed" : ask(id);
}

// Goes by the status, not by union_creator_id, as the role can pass to somebody else. Empty if
// nobody has it.
std::string Unions::ownerOf(const Json& unionId) const {
    const auto rows = players_.run("SELECT farm_id FROM union_members WHERE union_id = ? AND status = ?",
                                   {unionId, static_cast<int>(UNION_USER_STATUS_OWNER)});
    return rows.empty() ? "" : rows.front()["farm_id"].asText();
}

Doorstep Unions::doorstepOf(const Json& unionId) const {
    // The prefix keeps union 12 apart from farm 12, whose own doorstep invite() and
    // deleteInvitation() open under the bare id. The last value is the number of the current day.
    return {players_, "union " + unionId.asText(), Period::runningAt(now_, 1).number};
}

// Expects that the caller has made sure he is in no union. Only live requests count towards the
// limit, so withdrawn ones don't take up room.
Unions::Refusal Unions::ask(const Json& unionId) {
    if (doorstepOf(unionId).hasTurnedAway(farmID_, CANDIDATE)) return "turned_down_lately";
    const auto waiting =
        players_.run("SELECT count(*) AS count FROM union_requests WHERE union_id = ? AND life_time_date > ?",
                     {unionId, now_});
    if (waiting.front()["count"].asInt() >= limits::candidatesWaiting) return "asked_by_many";
    // An earlier request that has run out or was withdrawn still has its row, which comes back to
    // life with a new date.
    players_.run(R"(INSERT INTO union_requests VALUES (?, ?, ?)
                    ON CONFLICT DO UPDATE SET life_time_date = excluded.life_time_date)",
                 {farmID_, unionId, now_ + secondsOf("request_days")});
    return "union_connect_as_request_processed";
}

// Takes the level from the card of this farm, where connect() takes it from player(). True only if
// ask() has really stored the request; its other answers are refusals.
bool Unions::applyTo(const Json& row) {
    const bool isOldEnough =
        !players_.run("SELECT 1 FROM cards WHERE farm_id = ? AND level >= ?", {farmID_, row["union_level"]})
             .empty();
    return isOldEnough && !own().exists() && ask(row["union_id"]) == "union_connect_as_request_processed";
}

void Unions::cancelRequest(std::string_view unionId) {
    endRequest(farmID_, unionId);
}

// It stays with the votes on it, as whoever asks again is the same candidate.
void Unions::endRequest(std::string_view candidate, const Json& unionId) {
    // A date of 0 is before any present moment, so the queries for live requests pass over the row
    // from now on.
    players_.run(
        "UPDATE union_requests SET life_time_date = 0 WHERE farm_id = ? AND union_id = ? AND life_time_date "
        "!= 0",
        {candidate, unionId});
}

// The answers go from the plainest reason to the more particular ones, and the first that fits is
// given. A resident joins at once instead of getting an invitation, so for him the union's room is
// checked here; for a player that waits until he accepts, in connect().
Unions::Refusal Unions::invite(std::string_view other) {
    const Json row = own();
    if (!row.exists()) return "you_have_not_union";
    const auto cards = players_.run("SELECT farm_id, level FROM cards WHERE farm_id = ?", {trimmed(other)});
    if (cards.empty()) return "union_user_friends_id_not_found";
    const std::string id = cards.front()["farm_id"].asText();
    if (id == farmID_) return "unable_self_invite";
    // Asked before the next line, which would also be true of a member of this same union and give
    // him the wrong answer.
    if (statusHere(id) != UNION_USER_STATUS_DEFAULT) return "union_user_friends_already_in_your_union";
    if (!keyOf(players_, id).empty()) return "union_user_friends_already_connected";
    // The higher of the two levels counts: with 12 for the union and 15 for unions in general, he
    // needs 15.
    if (cards.front()["level"].asInt() <
        std::max(row["union_level"].asInt(), UnionManager::unionAccessLevel()))
        return "union_user_friends_not_enough_level";
    if (!players_.run("SELECT 1 FROM uninvited WHERE farm_id = ?", {id}).empty())
        return "union_user_friends_block_union_invitation";
    if (hasRow(aliveInvitation, id, row["union_id"]))
        return "union_user_friends_already_invited_to_this_union";
    if (hasRow(aliveRequest, id, row["union_id"])) return "union_user_friends_already_send_request";
    if (Residents::has(id)) {
        if (isFull(row)) return "union_not_enough_space";
        join(id, row["union_id"], UNION_USER_STATUS_BEGINNER);
        return INVITED;
    }
    // This doorstep belongs to the one invited, not to the union. It holds the unions whose
    // invitations he has turned down through deleteInvitation().
    const Doorstep his(players_, id, Period::runningAt(now_, 1).number);
    if (his.hasTurnedAway(row["union_id"].asText(), INVITATION)) return "turned_down_lately";
    const auto waiting = players_.run(
        "SELECT count(*) AS count FROM union_invitations WHERE farm_id = ? AND life_time_date > ?",
        {id, now_});
    if (waiting.front()["count"].asInt() >= limits::invitationsWaiting) return "asked_by_many";
    // A live invitation to this union was ruled out above, so what this can replace is one that
    // has run out.
    players_.run("INSERT OR REPLACE INTO union_invitations VALUES (?, ?, ?, ?)",
                 {id, row["union_id"], farmID_, now_ + secondsOf("invitation_days")});
    return INVITED;
}

bool Unions::isInvited() const {
    return !players_
                .run("SELECT 1 FROM union_invitations WHERE farm_id = ? AND life_time_date > ?",
                     {farmID_, now_})
                .empty();
}

void Unions::deleteInvitation(std::string_view unionId) {
    // One that has run out is not turned down, so the union isn't held to it and may invite him
    // again.
    if (!hasRow(aliveInvitation, farmID_, Json(unionId))) return;
    Doorstep(players_, farmID_, Period::runningAt(now_, 1).number).turnAway(unionId, INVITATION);
    players_.run("DELETE FROM union_invitations WHERE farm_id = ? AND union_id = ?", {farmID_, unionId});
}

// ---- Candidates ----

bool Unions::hasCandidates() const {
    return !players_
                .run("SELECT 1 FROM union_requests WHERE union_id = ? AND life_time_date > ?",
                     {own()["union_id"], now_})
                .empty();
}

// Only the owner decides. A full union is refused before the request is ended, so the candidate
// goes on waiting and can be accepted once there is room.
Unions::Refusal Unions::decide(std::string_view candidate, bool isAccepted) {
    const Json row = own();
    if (!row.exists()) return "you_have_not_union";
    if (statusHere(farmID_) != UNION_USER_STATUS_OWNER) return "union_not_enough_rights";
    const Json id = row["union_id"];
    if (!hasRow(aliveRequest, candidate, id)) return "union_request_already_canceled";
    if (isAccepted && isFull(row)) return "union_not_enough_space";
    endRequest(candidate, id);
    if (isAccepted)
        join(candidate, id, UNION_USER_STATUS_BEGINNER);
    else
        doorstepOf(id).turnAway(candidate, CANDIDATE);
    return {};
}

// Only somebody with a live request to this union can be voted on. A vote already in the table
// stays as it is, so nobody can change his mind.
void Unions::vote(std::string_view candidate, bool isLike) {
    const Json id = own()["union_id"];
    if (hasRow(aliveRequest, candidate, id))
        players_.run("INSERT OR IGNORE INTO union_votes VALUES (?, ?, ?, ?)",
                     {farmID_, candidate, id, isLike ? 1 : 0});
}

// ---- Members ----

Unions::Status Unions::statusHere(std::string_view other) const {
    const auto rows = players_.run(
        R"(SELECT status FROM union_members WHERE farm_id = ? AND union_id =
               (SELECT union_id FROM union_members WHERE farm_id = ?))",
        {other, farmID_});
    return rows.empty() ? UNION_USER_STATUS_DEFAULT : static_cast<Status>(rows.front()["status"].asInt());
}

// Goes by the farm alone, so the caller has to know that he is in the right union. changeRole()
// has asked statusHere() before.
void Unions::setStatus(std::string_view farmID, Status status) {
    players_.run("UPDATE union_members SET status = ? WHERE farm_id = ?", {static_cast<int>(status), farmID});
}

// The owner may remove anybody but himself, and the deputy only beginners. If `other` isn't in
// this union there is nothing to do, and that is no refusal.
Unions::Refusal Unions::removeMember(std::string_view other) {
    const Status his = statusHere(farmID_), others = statusHere(other);
    if (others == UNION_USER_STATUS_DEFAULT) return {};
    const bool mayRemove = his == UNION_USER_STATUS_OWNER
                               ? others != UNION_USER_STATUS_OWNER
                               : his == UNION_USER_STATUS_CEO && others == UNION_USER_STATUS_BEGINNER;
    if (!mayRemove) return "union_not_enough_rights";
    const Json id = own()["union_id"];
    players_.run("DELETE FROM union_members WHERE farm_id = ?", {other});
    // Keeps him from walking straight back into an open union, as connect() asks for this mark.
    doorstepOf(id).turnAway(other, MEMBER);
    Company(players_, farmID_, now_).keepAway(other, Errand::application);
    return {};
}

// There is one owner and one deputy, so whoever had the role before is a member again.
Unions::Refusal Unions::changeRole(std::string_view other, int role) {
    // A lower number is a higher role, so a status below USER is one that only one member can
    // hold. The owner may give anyone else any role, his own included. The deputy may only make a
    // beginner a member.
    const Status his = statusHere(farmID_), others = statusHere(other);
    const auto status = static_cast<Status>(role);
    if (others == UNION_USER_STATUS_DEFAULT || role < 0 || status > UNION_USER_STATUS_BEGINNER) return {};
    const bool isPromotion = his == UNION_USER_STATUS_CEO && others == UNION_USER_STATUS_BEGINNER &&
                             status == UNION_USER_STATUS_USER;
    if (!isPromotion && (his != UNION_USER_STATUS_OWNER || others == UNION_USER_STATUS_OWNER))
        return "union_not_enough_rights";
    // Before setStatus(), or the newcomer would lose the role again along with the one who had it.
    // When the owner hands over his own role, this is what makes him an ordinary member.
    if (status < UNION_USER_STATUS_USER)
        players_.run("UPDATE union_members SET status = ? WHERE status = ? AND union_id = ?",
                     {static_cast<int>(UNION_USER_STATUS_USER), role, own()["union_id"]});
    setStatus(other, status);
    return {};
}

void Unions::improve(std::string_view improvement) {
    const Json id = own()["union_id"];
    if (!id.exists()) return;
    // The first point makes the row and later ones add to it. RETURNING gives the points after
    // that, so a third point gives 3.
    const Json points = players_
                            .run(R"(INSERT INTO union_improvements VALUES (?, ?, 1)
                                    ON CONFLICT DO UPDATE SET points = points + 1 RETURNING points)",
                                 {id, improvement})
                            .front()["points"];
    // This improvement alone changes how many may join, and isFull() reads the stored number, so
    // it has to be written again with the points.
    if (improvement == UnionManager::FRIENDLY_TEAM_BUFF)
        players_.run("UPDATE unions SET max_members = ? WHERE union_id = ?",
                     {mostMembers(points.asInt()), id});
}

// ---- Upkeep ----

// What he had before he came counts in his union's total, but in no contest of it.
void Unions::bookScore(int64_t unionScore) {
    // Where he asks to be let in, they see what he has.
    players_.run(R"(INSERT INTO scores VALUES (?, 'union_score', ?, ?)
                    ON CONFLICT DO UPDATE SET score = excluded.score WHERE score != excluded.score)",
                 {farmID_, unionScore, now_});
    // There is one row if he is in a union and none if he isn't, in which case nothing more
    // happens. The row is read before the update, so the old score is still at hand below.
    for (const Json& member : players_.run("SELECT * FROM union_members WHERE farm_id = ?", {farmID_})) {
        if (member["score"] == Json(unionScore)) return;
        players_.run("UPDATE union_members SET score = ? WHERE farm_id = ?", {unionScore, farmID_});
        // From 500 to 650 the contests get 150. If the old score is null he has just joined, and
        // his 650 are stored but earn nothing. A score that has fallen gives a negative number,
        // which add() drops.
        if (member["score"].isNumber())
            UnionContests(players_, now_)
                .add(member["union_id"], farmID_, unionScore - member["score"].asLong());
    }
}

void Unions::settle(Players& players) {
    // Builds the residents' unions from the settings. One that is already there is passed over
    // whole, so later changes to the settings don't reach it.
    for (const auto& [id, resident] : settings()["of_residents"].members()) {
        const Json owner = resident["members"][0];
        if (!players.run("SELECT 1 FROM unions WHERE union_id = ?", {id}).empty()) continue;
        players.run("INSERT INTO unions (union_id, union_creator_id) VALUES (?, ?)", {id, owner});
        // The time of 0 doesn't matter, as write() never looks at it.
        Unions unions(players, owner.asText(), 0);
        unions.write(id, URLVariables(resident));
        auto status = static_cast<int>(UNION_USER_STATUS_OWNER);
        // The first in the list is the owner, and each one after him has the next status, up to
        // USER for all the rest. They start with a score of 0, not null.
        for (const Json& member : resident["members"])
            players.run("INSERT OR IGNORE INTO union_members VALUES (?, ?, ?, 0)",
                        {member, id, std::min(status++, static_cast<int>(UNION_USER_STATUS_USER))});
        const Json improvements = resident["improvements"];
        for (const auto& [name, points] : improvements.members())
            players.run("INSERT INTO union_improvements VALUES (?, ?, ?)", {id, name, points});
        // Comes last, as the room depends on the improvements.
        players.run("UPDATE unions SET max_members = ?, total_win_cup = ? WHERE union_id = ?",
                    {mostMembers(improvements[UnionManager::FRIENDLY_TEAM_BUFF].asInt()),
                     resident["total_win_cup"], id});
    }
}

// In a player's union residents don't lead while there is a player, and are free once the last one has gone.
void Unions::tidy(Players& players) {
    // A union stays if it has a player in it, or if a resident founded it and it has any member at
    // all. A player's union with only residents left goes.
    players.run(R"(DELETE FROM unions WHERE union_id NOT IN (SELECT union_id FROM union_members
                       WHERE farm_id > ?1 OR union_creator_id <= ?1))",
                {Residents::LAST_FARM_ID});
    // After the unions, since it looks for rooms whose union is no longer there. Only rooms with a
    // '_' in their name belong to unions, as keyOf() builds them; others are left alone.
    players.run(R"(DELETE FROM chat_messages WHERE instr(room, '_') AND
        room NOT IN (SELECT union_creator_id || '_' || union_id FROM unions))");
    // Puts the first of each union in the lead. Whoever has status 0 already comes first and keeps
    // it. Otherwise the lowest status wins, then the higher score, then the lower id, but in a
    // player's union residents come after all players: a player with status 3 goes before a
    // resident with status 2.
    players.run(R"(UPDATE union_members SET status = 0 WHERE farm_id IN
        (SELECT farm_id FROM (SELECT farm_id, row_number() OVER
            (PARTITION BY union_id ORDER BY status > 0 AND farm_id <= ?1 AND union_creator_id > ?1, status,
                score DESC, farm_id) AS place FROM union_members JOIN unions USING (union_id))
         WHERE place = 1))",
                {Residents::LAST_FARM_ID});
}

}  // namespace wrenholt
