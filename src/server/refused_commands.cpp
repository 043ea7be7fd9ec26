/*
 * Moves refused commands through one stored row: keep() writes what lies beyond the session's
 * played count, take() turns the row of the oldest session back into commands and deletes it, and
 * putBack() stores what the caller has left of them. The row's count says how far into the
 * client's batch it reaches. take() copies it to the session as played, so commands that arrive
 * again under the same key are known there.
 */
#include "server/refused_commands.h"

#include "core/commands/game_actions.h"
#include "server/limits.h"
#include "server/players.h"
#include "server/session.h"
#include "tessel/data/digests.h"

namespace wrenholt {

using namespace tessel;

namespace {

Json keptForm(const SentCommand& command) {
    URLVariables variables = command.variables;
    variables.remove("auth_key");
    variables.remove("session_key");
    return Json::object({{"variables", variables.toString()}, {"time", command.time}});
}

// What all the sessions of the player still may add.
size_t roomFor(Players& players, const Session& session) {
    const auto others = players.run(
        R"(SELECT coalesce(sum(length(commands)), 0) AS size FROM refused JOIN sessions ON session_id = id
           WHERE farm_id = ? AND id != ?)",
        {session.farmID(), session.id()});
    // Sizes are unsigned, so the subtraction is capped: if the others already hold more than the
    // limit, the room is 0 and not a huge number.
    return limits::longestRefused - std::min<size_t>(limits::longestRefused, others[0]["size"].asLong());
}

}  // namespace

void RefusedCommands::keep(Players& players, const Session& session, const GameRequest& request) {
    const int64_t inBatch = std::ssize(request.batch);
    const int64_t sent = inBatch + (request.waiting && request.waiting->isSentAgain());
    // A row whose count equals played holds what putBack() left, and the new commands go behind
    // it. A row with a higher count isn't read, as its commands are gathered anew from this
    // request.
    Json commands = Json::array();
    // Some that count as played may still wait for their turn: see putBack().
    for (const Json& row : players.run("SELECT commands FROM refused WHERE session_id = ? AND count = ?",
                                       {session.id(), session.played}))
        commands = Json::parse(row["commands"].asText());
    // Positions count from the start of the batch, with the waiting command last. With 3 played, a
    // batch of 5 and a waiting one sent again, positions 3 to 5 are looked at, if refusedAtOnce
    // allows three.
    const int64_t most = std::min(sent, session.played + limits::refusedAtOnce);
    const size_t room = roomFor(players, session);
    int64_t count = session.played;
    for (size_t size = commands.write().size(); count < most; count++) {
        const SentCommand& command = count < inBatch ? request.batch[count] : *request.waiting;
        // An unknown command is left out but still counted, or the later positions would no longer
        // match the client's.
        if (!GameActions::instance().getAction(command.name())) continue;
        const Json kept = keptForm(command);
        size += kept.write().size() + 1;
        // The count stops at the first command that doesn't fit, so neither it nor those after it
        // will pass as played.
        if (size > room) break;
        commands.add(kept);
    }
    if (count <= session.played) return;
    // Each request holds all of the one before, which may still arrive after it.
    players.run(
        R"(INSERT INTO refused VALUES (?, ?, ?, ?) ON CONFLICT DO UPDATE
        SET count = excluded.count, commands = excluded.commands WHERE excluded.count > count)",
        {session.id(), sha256(request.sessionKey), count, commands.write()});
}

std::optional<RefusedCommands> RefusedCommands::take(Players& players, std::string_view farmID) {
    const std::vector<Json> rows = players.run(
        "SELECT * FROM refused JOIN sessions ON session_id = id WHERE farm_id = ? ORDER BY id LIMIT 1",
        {farmID});
    if (rows.empty()) return {};
    const Json& row = rows.front();
    RefusedCommands refused{.commands = {}, .lastItemId = row["last_item_id"].asLong(), .row = row};
    const Json commands = Json::parse(row["commands"].asText());
    for (const Json& command : commands)
        refused.commands.push_back(
            {URLVariables::fromQuery(command["variables"].asText()), command["time"].asLong()});
    players.run("UPDATE sessions SET last_key = ?, played = ? WHERE id = ?",
                {row["sent_key"], row["count"], row["id"]});
    players.run("DELETE FROM refused WHERE session_id = ?", {row["id"]});
    return refused;
}

// The count stays as it was, which is how keep() recognises these leftovers.
void RefusedCommands::putBack(Players& players) const {
    Json left = Json::array();
    for (const SentCommand& command : commands)
        left.add(keptForm(command));
    players.run("INSERT INTO refused VALUES (?, ?, ?, ?)",
                {row["id"], row["sent_key"], row["count"], left.write()});
}

}  // namespace wrenholt
