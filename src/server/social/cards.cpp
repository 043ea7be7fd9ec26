/*
 * Keeps a row for each player in the table "cards" and turns it into the attributes of a user
 * element. renew() makes the row if need be and fills in what the game state says; sign() writes
 * the names and the picture that the client tells, after cutting and checking them. As sign() only
 * updates, it keeps nothing for a player who has no row yet. Union and jackpot are read from their
 * own tables at each description.
 */
#include "server/social/cards.h"

#include <fmt/ranges.h>

#include "core/data/url_variables.h"
#include "core/data/xml_element.h"
#include "platform/users/game_user.h"
#include "server/players.h"
#include "tessel/data/coding.h"
#include "tessel/data/unicode.h"
#include "tessel/net/public_address.h"

namespace wrenholt {

using namespace tessel;

namespace {

constexpr size_t LONGEST_NAME = 30, LONGEST_PHOTO_ADDRESS = 1000;

// Everybody's client fetches the picture, and finds out for itself where a name leads.
bool leadsOut(std::string_view address) {
    for (const std::string_view start : {"http://", "https://"}) {
        if (!address.starts_with(start)) continue;
        const std::string_view rest = address.substr(start.size());
        // The host ends at the first of these marks, so a port is no part of it. One of digits and
        // dots must be a public address. Any other needs a dot: "localhost" is refused, and so is
        // an IPv6 address in brackets, as it is cut at its first colon.
        const std::string host(rest.substr(0, rest.find_first_of(":/?#")));
        const bool isNumber = host.find_first_not_of("0123456789.") == host.npos;
        return isNumber ? isPublicAddress(host) : host.find('.') != host.npos;
    }
    return false;
}

}  // namespace

std::string textToKeep(std::string_view told, size_t longest) {
    std::string text;
    // A control character is dropped but still counts: of "a", a tab and "b", a limit of 2 leaves
    // "a".
    for (size_t place = 0, count = 0; place < told.size() && count < longest; count++)
        if (const char32_t letter = nextCharacter(told, place); !isControl(letter)) appendUtf8(text, letter);
    return text;
}

Cards::Cards(Players& players, std::string_view host, int64_t now)
    : players_(players), address_(fmt::format("http://{}/", host)), now_(now) {}

std::optional<Json> Cards::get(std::string_view farmID) {
    const std::vector<Json> rows = players_.run("SELECT * FROM cards WHERE farm_id = ?", {farmID});
    return rows.empty() ? std::nullopt : std::optional(rows.front());
}

bool Cards::has(std::string_view farmID) {
    const std::optional<Json> card = get(farmID);
    return card && (*card)["farm_id"].asText() == farmID;
}

void Cards::describe(XmlElement user, const Json& card) const {
    for (const char* name :
         {"farm_id", "first_name", "last_name", "level", "vip_level", "vip_exp", "wish_items"})
        user.setAttribute(name, card[name]);
    user.setAttribute("short_id", card["farm_id"]);
    // After exactly 14 days, 1,209,600 seconds, he still counts as active.
    const bool isAway = now_ - card["seen_at"].asLong() > AWAY_AFTER_SECONDS;
    user.setAttribute("is_active_player", isAway ? "false" : "true");
    if (const std::string photo = photoOf(card); !photo.empty()) user.setAttribute("user_photo_url", photo);
    describeUnion(user, card["farm_id"]);
    constexpr const char* jackpot = "shooting_range_last_jackpot_date";
    for (const Json& row :
         players_.run("SELECT score FROM scores WHERE farm_id = ? AND top = ?", {card["farm_id"], jackpot}))
        user.setAttribute(jackpot, row["score"]);
}

void Cards::describeUnion(XmlElement& user, const Json& farmID) const {
    // The column names become the attribute names. Without a union the second SELECT gives the
    // row: its three empty texts are still written, while the two NULLs are skipped below. With
    // one, LIMIT 1 cuts that row off.
    for (const Json& row : players_.run(
             R"(SELECT union_creator_id, union_id, union_name, status AS union_status, score AS union_score
                FROM union_members JOIN unions USING (union_id) WHERE farm_id = ?
                UNION ALL SELECT '', '', '', NULL, NULL LIMIT 1)",
             {farmID}))
        for (const auto& [name, value] : row.members())
            if (!value.isNull()) user.setAttribute(name, value);
    const bool isUninvited = !players_.run("SELECT 1 FROM uninvited WHERE farm_id = ?", {farmID}).empty();
    user.setAttribute("available_accept_unions_invitations", isUninvited ? "false" : "true");
}

std::string Cards::photoOf(const Json& card) const {
    const std::string photo = card["photo"].asText();
    // address_ ends with a slash already, so the one that begins the path is dropped.
    return toBase64(photo.starts_with('/') ? address_ + photo.substr(1) : photo);
}

void Cards::renew(const GameUser& player) {
    // Only makes sure that there is a row. An existing one stays, and with it the names and the
    // picture from sign(), which the update doesn't touch.
    players_.run("INSERT OR IGNORE INTO cards (farm_id) VALUES (?)", {player.farmID()});
    players_.run(
        R"(UPDATE cards SET level = ?, vip_level = ?, vip_exp = ?, wish_items = ?, can_be_invited = ?,
                    seen_at = ? WHERE farm_id = ?)",
        {player.level, player.vipLevel, player.vipExp(),
         fmt::format("{}", fmt::join(player.wishItems(), ",")), player.canBeInvited ? 1 : 0, now_,
         player.farmID()});
}

void Cards::sign(std::string_view farmID, const URLVariables& told) {
    players_.run(
        "UPDATE cards SET first_name = ?, last_name = ?, photo = ? WHERE farm_id = ?",
        {textToKeep(told["user_first_name"], LONGEST_NAME), textToKeep(told["user_last_name"], LONGEST_NAME),
         photoToKeep(told["user_photo_url"]), farmID});
}

// Of a picture on this server only the path, as it has another port each time.
std::string Cards::photoToKeep(const std::string& coded) const {
    // What isn't base64 becomes empty here, and is then kept as no picture at all.
    const std::string address = fromBase64(coded).value_or("");
    if (address.size() > LONGEST_PHOTO_ADDRESS) return {};
    if (address.starts_with(address_)) {
        // Starts one character early, so that the path keeps its slash, by which photoOf() knows
        // it.
        const std::string path = address.substr(address_.size() - 1);
        return path.starts_with("/assets/") && path.ends_with(".png") ? path : "";
    }
    return leadsOut(address) ? address : "";
}

}  // namespace wrenholt
