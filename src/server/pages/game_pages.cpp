#include "server/pages/game_pages.h"

#include "core/commands/command.h"
#include "server/game_request.h"
#include "server/pages/union_pages.h"
#include "server/refused_commands.h"
#include "server/server_time.h"
#include "server/session.h"
#include "server/social/unions.h"
#include "server/turn.h"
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

// In milliseconds, or 0 for whoever has never played.
int64_t lastCommandOf(Players& players, const std::string& farmID) {
    const std::vector<tessel::Json> saved =
        players.run("SELECT saved_at FROM players WHERE farm_id = ? AND state != ''", {farmID});
    return saved.empty() ? 0 : saved.front()["saved_at"].asLong() * 1000;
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
    request.asItStands &= !options_.ownClock;
    // Where time is the client's, as in tests and plays, luck is the same in every run.
    if (!options_.ownClock) tessel::seedRandom(static_cast<unsigned>(request.time));
    std::optional<Session> session = Session::of(players, request);
    if (session) players.knownKey = {request.authKey, session->farmID()};
    if (session && !request.lookUp.empty()) return lookUp(players, request);
    prepare();
    if (!session)
        if (std::optional<Session> former = Session::formerOf(players, request)) {
            enterGame(players, *former, request);
            RefusedCommands::keep(players, *former, request);
        }
    if (!session || !session->accept(request)) return otherSession();
    if (request.progress.lastKnownItem) session->becomeBelated(*request.progress.lastKnownItem);
    if (session->isBelated) request.progress.lastKnownItem = session->lastItemId;
    enterGame(players, *session, request);

    Turn turn(players, *session, *game_, request);
    const bool isDone = turn.playCommands();
    request.progress.hasOverruled = turn.hasOverruled();
    if (isDone && request.command() == Command::DESTROY_USER) return deleteAccount(players, request);
    turn.save();
    if (!isDone) return {};
    newcomers_.hear(players, session->farmID(), !request.batch.empty());
    return answerText(turn.answer());
}

// Without a clock of its own the server goes by that of whoever asks.
void GamePages::enterGame(Players& players, Session& session, GameRequest& request) const {
    RequestProgress& progress = request.progress;
    if (std::exchange(progress.isDated, true)) return;
    const std::optional machine = options_.ownClock ? request.arrival : request.toldArrival;
    progress.isBelieved = !machine;
    progress.date = options_.ownClock ? request.arrival.utc : request.time;
    progress.latest = ServerTime::follow(players, machine.value_or(MachineTime{request.time}));
    session.gameTime = GameTime::follow(session.gameTime, request, lastCommandOf(players, request.farmID));
}

std::string GamePages::notice(const std::string& text) {
    XmlElement element("notice");
    element.setText(text);
    return answerText(element.toString());
}

}  // namespace wrenholt
