#include "server/session.h"

#include <ranges>

#include "server/game_request.h"
#include "server/players.h"
#include "tessel/data/coding.h"
#include "tessel/data/digests.h"

namespace wrenholt {

using namespace tessel;

// With their times, the newest first. Whichever of them was heard last counts for all, or he would go back
// behind what he did by going on with an old one.
static std::vector<Json> sessionsOf(Players& players, std::string_view farmID, int most = -1) {
    return players.run(R"(SELECT sessions.*, client_lead, date, max(heard_at) OVER () AS heard_at
        FROM sessions LEFT JOIN game_times ON session_id = id WHERE farm_id = ? ORDER BY id DESC LIMIT ?)",
                       {farmID, most});
}

static std::optional<GameTime> gameTimeIn(const Json& row) {
    if (!row.has("client_lead")) return {};
    return GameTime{row["client_lead"].asLong(), row["heard_at"].asLong(), row["date"].asLong()};
}

Session::Session(Players& players, Json row)
    : gameTime(gameTimeIn(row)), players_(&players), row_(std::move(row)) {}

std::string Session::begin(Players& players, std::string_view farmID) {
    constexpr int remembered = 20;
    const std::string authKey = makeGuid();
    players.run("INSERT INTO sessions (farm_id, auth_key) VALUES (?, ?)", {farmID, sha256(authKey)});
    players.run(R"(DELETE FROM sessions WHERE id IN (
        SELECT id FROM sessions WHERE farm_id = ? ORDER BY id DESC LIMIT -1 OFFSET ?))",
                {farmID, remembered});
    return authKey;
}

bool Session::isKeyOf(Players& players, std::string_view farmID, std::string_view authKey) {
    return !players
                .run("SELECT 1 FROM sessions WHERE farm_id = ? AND auth_key = ?", {farmID, sha256(authKey)})
                .empty();
}

std::optional<Session> Session::of(Players& players, const GameRequest& request) {
    const std::vector<Json> newest = sessionsOf(players, request.farmID, 1);
    if (newest.empty() || newest[0]["auth_key"].asText() != sha256(request.authKey)) return {};
    return Session(players, newest[0]);
}

std::optional<Session> Session::formerOf(Players& players, const GameRequest& request) {
    const std::vector<Json> rows = sessionsOf(players, request.farmID);
    const auto isHis = [key = sha256(request.authKey)](const Json& row) {
        return row["auth_key"].asText() == key;
    };
    if (request.sessionKey.empty() || std::ranges::none_of(rows, isHis)) return {};
    for (const Json& row : rows | std::views::drop(1))
        if (Session former(players, row); former.follow(row, sha256(request.sessionKey))) return former;
    return {};
}

bool Session::accept(const GameRequest& request) {
    lastKey_ = sha256(request.sessionKey);
    // Who knows one key and is logged in can reckon the next.
    nextKey = sha256(request.authKey + request.sessionKey);
    if (row_.has("last_key")) return follow(row_, lastKey_);

    // The first request after a login. A client that has just started has no key.
    isBelated = !request.sessionKey.empty();
    if (!isBelated) return true;
    for (const Json& earlier : sessionsOf(*players_, request.farmID))
        if (follow(earlier, lastKey_)) {
            // What he brings himself must not also count as refused there, even if it is still on its way.
            if (!request.batch.empty()) players_->run("DELETE FROM sessions WHERE id = ?", {earlier["id"]});
            break;
        }
    remarks.clear();
    return true;
}

bool Session::follow(const Json& row, const std::string& key) {
    const bool comesAgain = row["last_key"].asText() == key;
    if (!comesAgain && row["next_key"].asText() != key) return false;
    lastItemId = row["last_item_id"].asLong();
    gameTime = gameTimeIn(row);
    if (!comesAgain) return true;
    played = row["played"].asLong();
    asked = row["asked"].asText();
    remarks = row["remarks"].asText();
    return true;
}

void Session::save() const {
    players_->run(R"(UPDATE sessions
        SET last_key = ?, next_key = ?, played = ?, asked = ?, remarks = ?, last_item_id = ? WHERE id = ?)",
                  {lastKey_, sha256(nextKey), played, asked, remarks, lastItemId, row_["id"]});
    if (gameTime)
        players_->run("REPLACE INTO game_times VALUES (?, ?, ?, ?)",
                      {row_["id"], gameTime->clientLead, gameTime->heardAt, gameTime->date});
}

}  // namespace wrenholt
