/*
 * Answers one request of one player. The constructor reads his record, playCommands() loads the
 * game and plays what the session hasn't counted yet, save() writes record and session, and
 * answer() joins the game's elements with the shared ones. They must be called in that order, as
 * the ledger exists only after load() and the answer shows the time of saving. Messages and errors
 * gather in the session's remarks, while hasOverruled_ settles whether a failure counts as the
 * player's. A login that brings a batch loads twice: first at the old time for the batch, then at
 * its own.
 */
#include "server/turn.h"

#include "core/commands/command.h"
#include "core/commands/messages_manager.h"
#include "core/startup/shortcuts.h"
#include "display/world/world_objects_manager.h"
#include "platform/wrappers/payment_platform.h"
#include "quests/locations/location_manager.h"
#include "server/calendar.h"
#include "server/game_request.h"
#include "server/limits.h"
#include "server/played_game.h"
#include "server/quests/places.h"
#include "server/refused_commands.h"
#include "server/session.h"
#include "server/shared_elements.h"
#include "server/social/residents.h"
#include "server/social/scores.h"
#include "server/social/unions.h"
#include "tessel/base/clock.h"
#include "tessel/base/log.h"
#include "tessel/data/digests.h"

namespace wrenholt {

using namespace tessel;

Turn& Turn::current() {
    if (!current_) throw ApplicationError("No request is being answered");
    return *current_;
}

// The player's record must exist, as value() throws without one. isNew_ is read from player_,
// which the class declares before it, and keeps its answer after keepState() has filled the state.
Turn::Turn(Players& all, Session& session, PlayedGame& game, const GameRequest& request)
    : players(all),
      cards(all, request.host, request.time / 1000),
      session_(session),
      game_(game),
      request_(request),
      player_(all.get(request.farmID).value()),
      isNew_(player_.state.empty()),
      hasOverruled_(request.progress.hasOverruled) {
    // There is one pointer for the whole process, and the destructor sets it to null instead of
    // restoring a former one, so two turns must not overlap.
    current_ = this;
}

Turn::~Turn() {
    current_ = nullptr;
}

const ServerOptions& Turn::options() const {
    return game_.options();
}

bool Turn::decidesAfter(std::string_view command) const {
    return !request_.asItStands || (command != Command::GET_USER_DATA && command != Command::SAVE_GAME);
}

void Turn::tell(std::string_view code, const Json& attributes) {
    // The length is tested before the message is added, so the last one may go beyond the limit.
    // Later ones are dropped without a word, but the error that play() adds doesn't pass this
    // test.
    if (session_.remarks.size() > limits::longestRemarks) return;
    XmlElement message("message");
    message.setAttribute("code", code);
    for (const auto& [name, value] : attributes.members())
        message.setAttribute(name, value);
    session_.remarks += message.toString();
}

void Turn::overrule(std::string_view code) {
    // Set even without a code: from here on play() logs a failure as information and sends no
    // error for it.
    hasOverruled_ = true;
    if (!code.empty()) tell(code);
}

// With a login it reads all of it in any case.
void Turn::sendBack() {
    // The exchange stands first so that the mark is set at a login too. A second call in the same
    // turn finds it set and passes an empty code, so the message goes out once at most.
    const bool isTold = std::exchange(isSentBack_, true) || request_.command() == Command::GET_USER_DATA;
    overrule(isTold ? "" : MessagesManager::STATE_IS_OLD);
}

int64_t Turn::date() const {
    return request_.progress.date;
}

int64_t Turn::latest() const {
    return request_.progress.isBelieved ? 0 : request_.progress.latest;
}

// Asked before each command. Whoever has many of them goes on after the others, but not without having played
// one.
bool Turn::isOver() {
    const auto now = std::chrono::steady_clock::now();
    // The first call starts the clock, so loading the game before it costs the player nothing. The
    // batch and the refused commands share this one span.
    if (!begin_) begin_ = now;
    return now - *begin_ > std::chrono::milliseconds(limits::longestTurn);
}

// Unknown for whoever logged in to an older server.
PaymentPlatform Turn::pricePlatform() const {
    const auto told = players.run("SELECT name FROM payment_platforms WHERE farm_id = ?", {farmID()});
    return enumFromText<PaymentPlatform>(told.empty() ? "" : told[0]["name"].asText())
        .value_or(PaymentPlatform::_AN_);
}

void Turn::load(std::optional<int64_t> loginTime) {
    // Asked of the state as it is now, not of isNew_. When a new player's login brings a batch,
    // the first load opens his account; keepState() then fills the state, and the second load goes
    // on with that account.
    const bool isNew = player_.state.empty();
    if (isNew) player_.savedAt = request_.time / 1000;
    game_.setSeason(session_.gameTime->date);
    game_.setPrices(pricePlatform());
    game_.load(player_.farmID, player_.state, player_.savedAt * 1000, loginTime);
    ledger_.emplace(players, farmID(), isNew ? Ledger::Account::opened : Ledger::Account::goesOn);
    // Taken after loading and before any command, so that playBelated() can tell whether objects
    // have been made that the sender didn't know of.
    lastItemId_ = WorldObjectsManager::instance().lastItemId();
    if (loginTime) {
        Residents::settle(players, *loginTime / 1000);
        Unions::settle(players);
    }
    bringSharedElements();
}

bool Turn::playCommands() {
    const bool hasComeNow = request_.command() == Command::GET_USER_DATA;
    // What he did before he came, he did in the old time.
    if (!hasComeNow || !request_.batch.empty()) load({});
    if (request_.progress.isLeftBehind) sendBack();
    int64_t count = 0;
    // Each call counts one command, so it must be asked exactly once for each. With 3 played and a
    // batch of 5, the counts 1 to 3 are passed over and 4 and 5 are played.
    const auto isNew = [&] { return ++count > session_.played; };
    for (const SentCommand& command : request_.batch) {
        if (!isNew()) continue;
        if (isOver()) {
            // The command just counted hasn't been played. If time runs out before the fifth,
            // count is 5 and 4 is stored, so the next request begins with the fifth.
            session_.played = count - 1;
            return false;
        }
        session_.isBelated ? playBelated(command, session_.lastItemId) : play(command);
    }
    if (hasComeNow) {
        // The load below starts from player_.state, so what the batch has changed must be put
        // there first or it would be lost. Without a batch no game was loaded, and there is
        // nothing to keep.
        if (ledger_) keepState();
        load(request_.time);
    }
    if (hasComeNow && !playRefused()) {
        session_.played = std::max(session_.played, count);
        return false;
    }
    if (const auto& last = request_.waiting) {
        // One that the client gives up after a failure has no place in the count.
        const std::string mark =
            fmt::format("{} {}", last->name(), last->variables.get("client_time", last->time));
        // A command that will be sent again is known by its place in the count. Any other is known
        // by its name and time: the exchange stores the new mark while comparing it with the old
        // one, so the same request coming twice in a row is played once.
        if (last->isSentAgain() ? isNew() : std::exchange(session_.asked, mark) != mark) play(*last);
    }
    // A request with a shorter batch must not lower the count: with 5 played and a batch of 2 it
    // stays 5, and nothing is played again.
    session_.played = std::max(session_.played, count);
    return true;
}

void Turn::play(const SentCommand& command) {
    // It may quote what the command has said.
    const std::string error =
        game_.play(command.variables, command.time, *ledger_).substr(0, limits::longestLogLine);
    if (error.empty()) return;
    // Must come before the next test, because sendBack() sets hasOverruled_ and so turns this
    // failure into one that is only logged.
    if (request_.progress.isHeld) sendBack();
    if (hasOverruled_) return logInfo("Player {}: {}, which is no fault of his", player_.farmID, error);
    logWarning("Player {}: {}", player_.farmID, error);
    if (session_.remarks.find("<error>") != session_.remarks.npos) return;  // the client reads the first one
    XmlElement element("error");
    element.setText(error);
    session_.remarks += element.toString();
}

// Takes one set of commands after the other until none is left. When time runs out, the rest of
// the set goes back without those already played, and a set taken after that goes back whole.
bool Turn::playRefused() {
    while (std::optional<RefusedCommands> refused = RefusedCommands::take(players, player_.farmID)) {
        // Read anew for each set, as the set before may have made objects.
        lastItemId_ = WorldObjectsManager::instance().lastItemId();
        for (; !refused->commands.empty() && !isOver(); refused->commands.pop_front()) {
            SentCommand& command = refused->commands.front();
            command.time = std::min(command.time, request_.time);
            playBelated(command, refused->lastItemId);
        }
        if (refused->commands.empty()) continue;
        refused->putBack(players);
        return false;
    }
    return true;
}

// What no longer fits is no error: the client is about to read the whole state anyway. Where both clients
// have made new objects, an id of this one's would name one of the other's.
void Turn::playBelated(const SentCommand& command, int64_t lastKnownId) {
    // With a last known id of 100 and 105 in the game, a command for item 103 is dropped, as
    // either client may have made a 103, while one for item 98 is played. If both ids are 100,
    // nothing was made in between and 103 is played too.
    const bool isAmbiguous =
        lastItemId_ != lastKnownId && command.variables.get<int64_t>("itemID") > lastKnownId;
    // An old command is played as of now, so that the game's time doesn't run backwards.
    const int64_t time = std::max(command.time, Clock::instance().utc());
    if (isAmbiguous || !game_.play(command.variables, time, *ledger_).empty())
        logInfo("Player {}: {} comes too late", player_.farmID, command.name());
}

bool Turn::hasEstate(const std::string& farmID) const {
    return !players.run("SELECT 1 FROM players WHERE farm_id = ? AND digest != ?", {farmID, sha256("")})
                .empty();
}

// Empty unless the request is a visit.
XmlElement Turn::visitedField() const {
    if (request_.command() != Command::CHANGE_USER_FIELD) return {};
    const std::string& host = request_.waiting->variables["view_friend_id"];
    // A host without an estate gives an empty element too, and answer() then shows the player his
    // own field.
    return host.empty() || !hasEstate(host) ? XmlElement() : fieldOf(host);
}

XmlElement Turn::fieldOf(const std::string& host) const {
    return game_.visitedFields.get(players, host, player_.savedAt, [&] {
        // The home of one of the Residents isn't read from Places: it is the first state of the
        // HOME location, which plant() then works on.
        if (!Residents::has(host)) return Places(players, host).homeField(player_.savedAt);
        const XmlElement field = game_.firstStateOf(GameLocations::instance().HOME).findElement("field");
        Residents::plant(field, host);
        return field;
    });
}

// Of the other player he learns nothing but the field.
static XmlElement seenByVisitor(const XmlElement& own, const XmlElement& field) {
    if (own.name() == "field") return field;
    if (own.name() != "location_data") return own;
    Json data = own.get<Json>("value");
    data.set("cla", 0);
    XmlElement atHome("location_data");
    atHome.setAttribute("value", data);
    return atHome;
}

// The game has gone on to the last command. Whatever he did after it is still on its way.
void Turn::keepState() {
    const int64_t now = Clock::instance().utc();
    // The game is saved at the clock's time in milliseconds, while the record keeps whole seconds:
    // 5750 becomes 5, and load() goes on from 5000.
    game_.save(now);
    player_.state = game_.state();
    player_.savedAt = now / 1000;
}

void Turn::save() {
    keepState();
    // Tested before anything is written, so a state that is too long leaves the stored record as
    // it was.
    if (player_.state.size() > limits::longestState)
        throw ApplicationError(fmt::format("The state of player {} is too long", player_.farmID));
    players.put(player_);
    cards.renew(player());
    if (request_.waiting && request_.waiting->variables.hasItem("user_first_name"))
        cards.sign(farmID(), request_.waiting->variables);
    // The session remembers the highest id this client can know of. A belated command is later
    // measured against it.
    session_.lastItemId = WorldObjectsManager::instance().lastItemId();
    session_.save();
}

std::string Turn::answer() {
    std::string content;
    const XmlElement visited = visitedField();
    for (XmlElement& element : game_.answer(request_.command(), hasOverruled_)) {
        // Left out here, because sharedElementsAfter() adds the shared ones below and they would
        // stand in the answer twice.
        if (isSharedElement(element.name())) continue;
        if (element.name() == "game_data") {
            element.setAttribute("session_key", session_.nextKey);
            if (request_.isClientTime)
                element.setAttribute("client_time", player_.savedAt * 1000 + session_.gameTime->clientLead);
            element.setAttribute("seasons", seasonsAt(request_.progress.date));
            if (isNew_) element.setAttribute("userInstall", "true");
            Scores(players, player_.savedAt).describe(element, farmID());
        }
        content += (visited ? seenByVisitor(element, visited) : element).toString();
    }
    content += sharedElementsAfter(request_);
    // Not earlier: what this answer gives him for his union, the client adds by itself.
    Unions(players, farmID(), player_.savedAt).bookScore(player().unionScore);
    if (request_.command() == Command::GET_TRANSACTION_LIST) content += ledger_->history().toString();
    return session_.remarks.empty() ? content : content + "<messages>" + session_.remarks + "</messages>";
}

}  // namespace wrenholt
