#include "server/pages/game_pages.h"

#include "core/commands/command.h"
#include "server/game_request.h"
#include "server/pages/union_pages.h"
#include "server/refused_commands.h"
#include "server/session.h"
#include "server/social/unions.h"
#include "server/turn.h"
#include "tessel/base/clock.h"
#include "tessel/data/random.h"

namespace wrenholt {
namespace {

std::string answerText(std::string_view content) {
    return fmt::format("<answer>{}</answer>", content);
}

// The client tells the player, keeps its commands, and logs in again.
std::string otherSession() {
    return answerText(R"(<game_data/><messages><message code="multy_session"/></messages>)");
}

// Between the player's last command and now: nobody gets tomorrow's gifts today, and nothing that he sows was
// sown yesterday. His last request is no bound: it may have been sent again after he did something more.
void holdToOwnClock(Players& players, GameRequest& request) {
    const int64_t now = tessel::systemUtc();
    int64_t lastCommand = now;
    for (const tessel::Json& player : players.run(
             R"(SELECT coalesce(given_at, saved_at * 1000) AS time FROM players LEFT JOIN last_commands
                USING (farm_id) WHERE farm_id = ? AND state != '')",
             {request.farmID}))
        lastCommand = player["time"].asLong();
    // The system's clock may have been set back since.
    request.holdBetween(std::min(lastCommand, now), now);
}

// It may come while commands are under way, so it leaves the session's keys alone.
std::string lookUp(Players& players, const GameRequest& request) {
    const std::string found = unionLookUp(players, request);
    return answerText(found.empty() ? "<error>There is no such look-up</error>" : found);
}

// What he did last still counts, as it may concern others. His next login makes a new farm.
std::string deleteAccount(Players& players, const GameRequest& request) {
    players.remove(request.farmID);
    Unions::tidy(players);
    return answerText("<game_data/>");
}

}  // namespace

void GamePages::prepare() {
    if (!game_) game_.emplace(files_, options_);
}

std::optional<std::string> GamePages::process(Players& players, GameRequest& request) {
    if (options_.ownClock) {
        holdToOwnClock(players, request);
        request.asItStands = false;
    } else {
        // Where time is the client's, as in tests and plays, luck is the same in every run.
        tessel::seedRandom(static_cast<unsigned>(request.time));
    }
    std::optional<Session> session = Session::of(players, request);
    if (session) players.knownKey = {request.authKey, session->farmID()};
    if (session && !request.lookUp.empty()) return lookUp(players, request);
    prepare();
    if (!session) RefusedCommands::keep(players, request);
    if (!session || !session->accept(request)) return otherSession();
    if (request.lastKnownItem) session->becomeBelated(*request.lastKnownItem);
    if (session->isBelated) request.lastKnownItem = session->lastItemId;

    Turn turn(players, *session, *game_, request);
    const bool isDone = turn.playCommands();
    request.hasOverruled = turn.hasOverruled();
    if (isDone && request.command() == Command::DESTROY_USER) return deleteAccount(players, request);
    turn.save();
    if (!isDone) return {};
    newcomers_.hear(players, session->farmID(), !request.batch.empty());
    players.run("REPLACE INTO last_commands VALUES (?, ?)", {request.farmID, request.lastCommandTime()});
    return answerText(turn.answer());
}

std::string GamePages::notice(const std::string& text) {
    XmlElement element("notice");
    element.setText(text);
    return answerText(element.toString());
}

}  // namespace wrenholt
