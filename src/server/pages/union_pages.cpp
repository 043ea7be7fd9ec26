/*
 * Answers the client's look-ups of unions and makes the files of their tops, both from the view
 * told_unions. For a look-up, answerTo() names the element of the answer, and an empty name ends
 * the matter; then one union is read by its key, or foundBy() searches for several. For a top, the
 * file's name is taken apart into a contest, a kind and a language, which are the parameters of a
 * single query. Both ways add the members to each union through membersOf().
 */
#include "server/pages/union_pages.h"

#include "core/commands/controller.h"
#include "core/data/xml_element.h"
#include "server/game_request.h"
#include "server/players.h"
#include "server/social/cards.h"
#include "tessel/data/unicode.h"

namespace wrenholt {

using namespace tessel;

namespace {

constexpr std::string_view WORLD = "world";

// In short, as the client's Union reads them.
Json membersOf(Players& players, const Cards& cards, const Json& unionId) {
    // An object with each member's farm_id as its key. A score may be null in union_members, and
    // the query tells that as 0.
    Json members = Json::object();
    for (
        const Json& row : players.run(
            R"(SELECT cards.*, status, coalesce(score, 0) AS score FROM union_members JOIN cards USING (farm_id)
                        WHERE union_id = ?)",
            {unionId}))
        members.set(row["farm_id"].asText(), Json::object({{"fn", row["first_name"]},
                                                           {"ln", row["last_name"]},
                                                           {"ph", cards.photoOf(row)},
                                                           {"l", row["level"]},
                                                           {"vl", row["vip_level"]},
                                                           {"usc", row["score"]},
                                                           {"us", row["status"]}}));
    return members;
}

// None of which half the members no longer play. The first value is for how many seconds they would have to
// be away.
std::vector<Json> livelyUnions(Players& players, std::string_view condition, std::string_view order,
                               std::initializer_list<Json> values) {
    // More than half must have been seen lately: of four members two give 4 > 4, which fails, and
    // three give 6 > 4. A union without members has a null sum and drops out, too. seen_at is in
    // seconds and server_time in milliseconds, hence the division. `condition` and `order` become
    // part of the SQL, so they must be fixed texts, with whatever the client sent among `values`,
    // from ?2 on. An `order` that isn't empty has to end with a comma.
    return players.run(fmt::format(R"(SELECT * FROM told_unions WHERE
                                          (SELECT 2 * sum(seen_at + ?1 >= now / 1000) > count(*)
                                           FROM server_time, union_members AS m JOIN cards USING (farm_id)
                                           WHERE m.union_id = told_unions.union_id)
                                          AND {} ORDER BY {}members_count DESC, union_id LIMIT 30)",
                                   condition, order)
                           .c_str(),
                       values);
}

std::vector<Json> foundBy(Players& players, const GameRequest& request) {
    const URLVariables& asked = request.question;
    // Made like name_key, which has no capitals, because instr() tells capitals from small
    // letters.
    const std::string name = lowerCase(trimmed(asked["union_name_part"]));
    constexpr int64_t absence = Cards::AWAY_AFTER_SECONDS;
    // Unions that still have room come first; the full ones follow, if the limit leaves place for
    // them.
    if (request.lookUp == Controller::GET_PREFERRED_UNIONS)
        return livelyUnions(players, "union_level <= ?2", "members_count < max_members DESC, ",
                            {absence, asked.get("union_level", 0)});
    if (request.lookUp == Controller::GET_UNIONS_BY_NAME_PART)
        return livelyUnions(players, "instr(name_key, ?2) > 0", "", {absence, name});
    // An empty name matches all unions here. BETWEEN includes both bounds. If max_members_count
    // isn't given it is 0, and nothing is found, since a lively union has at least one member.
    if (request.lookUp == Controller::GET_UNIONS_BY_PARAMETERS)
        return livelyUnions(players,
                            R"((?2 = '' OR instr(name_key, ?2) > 0) AND union_type = ?3 AND union_level <= ?4
                                AND union_priority_language = ?5 AND members_count BETWEEN ?6 AND ?7)",
                            "",
                            {absence, name, asked.get("union_type", 0), asked.get("max_member_level", 0),
                             asked.get("priority_language", 0), asked.get("min_members_count", 0),
                             asked.get("max_members_count", 0)});
    return {};
}

// The name of the answer's root element. unionLookUp() takes an empty one as the sign that the
// question isn't about unions, so a new kind of question has to be entered here as well as in
// foundBy().
std::string_view answerTo(std::string_view question) {
    if (question == Controller::GET_UNION_INFO) return "invoked_union_data";
    const bool isSearch = question == Controller::GET_PREFERRED_UNIONS ||
                          question == Controller::GET_UNIONS_BY_NAME_PART ||
                          question == Controller::GET_UNIONS_BY_PARAMETERS;
    return isSearch ? "invoked_unions_data" : "";
}

}  // namespace

std::string unionLookUp(Players& players, const GameRequest& request) {
    const std::string_view name = answerTo(request.lookUp);
    if (name.empty()) return {};
    const Cards cards(players, request.host, 0);
    // Takes the row by value, because it adds the members to it while the rows of the query stay
    // as they are.
    const auto whole = [&](Json row) {
        row.set("cached_users_info", membersOf(players, cards, row["union_id"]));
        return row;
    };
    XmlElement answer(name);
    if (request.lookUp == Controller::GET_UNION_INFO) {
        // Both halves of the key must fit. If they don't, the element goes out without a "value",
        // whereas a search that finds nothing has an empty array there.
        const auto rows = players.run("SELECT * FROM told_unions WHERE union_id = ? AND union_creator_id = ?",
                                      {request.question["union_id"], request.question["union_creator_id"]});
        if (!rows.empty()) answer.setAttribute("value", whole(rows.front()));
        return answer.toString();
    }
    Json found = Json::array();
    for (const Json& row : foundBy(players, request))
        found.add(whole(row));
    answer.setAttribute("value", found);
    return answer.toString();
}

// "", "de", "win_cup", "win_cup_de" or "union_week_score_2997_world".
std::string unionsTop(Players& players, std::string_view name, std::string_view host) {
    constexpr std::string_view cups = "win_cup";
    constexpr int TOP_LENGTH = 100;
    // "union_week_score_2997_world" has its last digit in 2997, so the contest is
    // "union_week_score_2997", the language "world" and the rate key "union_week_score".
    // "win_cup_de" has no digit: the contest and the rate key stay empty, and what follows
    // "win_cup" gives "de".
    const size_t lastDigit = name.find_last_of("0123456789");
    const std::string_view contest = lastDigit == name.npos ? "" : name.substr(0, lastDigit + 1);
    const bool isOfCups = name.starts_with(cups);
    std::string_view language = name.substr(isOfCups ? cups.size() : contest.size());
    if (language.starts_with('_')) language.remove_prefix(1);
    if (language.empty()) language = WORLD;
    const std::string_view rateKey = contest.substr(0, contest.find_last_not_of("0123456789_") + 1);

    // A contest counts before the cups, and the cups before the total score. Unions without points
    // are left out of a contest's top, where their sum is null, but stay in the other tops. The
    // language "world" lets all languages through. Equal scores go by union_id, so that the order
    // is the same each time.
    const auto rows = players.run(
        R"(SELECT *, CASE WHEN ?1 != '' THEN
                   (SELECT sum(score) FROM union_scores AS s WHERE s.union_id = told_unions.union_id AND contest = ?1)
               WHEN ?2 THEN total_win_cup ELSE total_score END AS top_score
           FROM told_unions WHERE (top_score > 0 OR ?1 = '') AND (?3 = 'world' OR language = ?3)
           ORDER BY top_score DESC, union_id LIMIT ?4)",
        {contest, isOfCups ? 1 : 0, language, TOP_LENGTH});
    const Cards cards(players, host, 0);
    XmlElement unions("unions");
    unions.setAttribute("language", language);
    if (!rateKey.empty()) unions.setAttribute("rate_key", rateKey);
    for (const Json& row : rows) {
        XmlElement element = unions.addChild("union");
        for (const auto& [key, value] : row.members())
            element.setAttribute(key, value);
        // The loop has already told the score as "top_score"; in a contest it is told again under
        // the rate key that the root element names.
        if (!rateKey.empty()) element.setAttribute(rateKey, row["top_score"]);
        element.setAttribute("cached_users_data", membersOf(players, cards, row["union_id"]));
    }
    return unions.toString();
}

}  // namespace wrenholt
