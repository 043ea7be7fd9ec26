/*
 * Plays the game for one player at a time and keeps the games of the latest ones in seats. The
 * front seat is his who plays: his managers are the live singletons, while those of the others lie
 * in their seats. load() brings his seat to the front and either goes on with its managers or
 * reads the state into new ones. play() first lets pass what was due before the command, then
 * checks and carries it out. save() writes the managers back into the XML and keeps its text, by
 * which the next load() knows whether it may go on.
 */
#include "server/played_game.h"

#include "core/commands/game_actions.h"
#include "core/commands/messages_manager.h"
#include "core/config/dynamic_config.h"
#include "core/localization/localization_manager.h"
#include "core/startup/game_context.h"
#include "core/startup/game_event_manager.h"
#include "core/startup/game_manager.h"
#include "core/time/game_ticker.h"
#include "core/time/random_manager.h"
#include "core/time/time_manager.h"
#include "economy/rewards/warm_manager.h"
#include "objects/model/object_commands.h"
#include "platform/users/user_manager.h"
#include "quests/locations/location_manager.h"
#include "server/calendar.h"
#include "server/economy/ledger.h"
#include "server/game_time.h"
#include "server/quests/places.h"
#include "server/state_writers.h"
#include "server/turn.h"
#include "tessel/base/log.h"
#include "tessel/data/dates.h"
#include "tessel/data/gzip.h"
#include "tessel/storage/files.h"

namespace wrenholt {

using namespace tessel;

// Missing if there is no such file. A server that starts again in its process needn't read it once more.
static Json definitionsIn(const std::filesystem::path& file) {
    static std::filesystem::path known;
    static Json definitions;
    // The path is noted before anything is read, so a file that was missing counts as known, too,
    // and isn't looked for again.
    if (std::exchange(known, file) == file) return definitions;
    const auto packed = readFile(file);
    return definitions = packed ? Json::parse(gunzip(*packed).value_or("")) : Json();
}

// Without files of its own, as in a test, it plays with nothing but what is built in.
PlayedGame::PlayedGame(const std::filesystem::path& files, const ServerOptions& options)
    : files_(files),
      options_(options),
      firstState_(readFile(options.newPlayer.empty() ? files / "assets/new_player.xml"
                                                     : std::filesystem::path(options.newPlayer))
                      .value_or("<answer><game_data/></answer>")) {
    clock_.startFrame(0);
    apiManager_.platform = &platform_;
    GameContext::apiManager = &apiManager_;
    GameContext::dynamicConfig = &DynamicConfig::instance();
    const Json definitions = definitionsIn(files / "assets/tilvane/config/client.qzgp.prod.gz");
    if (definitions.exists()) DynamicConfig::instance().setClientConfig(ClientConfig(definitions));
    // Singletons that exist by now are shared by all seats. Those made later belong to a player,
    // and are swapped and ended with his seat. Whatever is to be common must therefore be made
    // above this line.
    common_ = singletonCount();
}

PlayedGame::~PlayedGame() {
    // endGame() ends the live singletons, so the managers of each seat have to be swapped in
    // before their turn comes. The common ones go last, when no seat is left.
    while (!seats_.empty()) {
        endGame();
        seats_.pop_front();
        if (seats_.empty()) break;
        swapSingletons(seat().managers, common_);
        showAround();
    }
    endSingletons();
}

// One who isn't remembered gets the seat that was left first.
void PlayedGame::seatPlayer(const std::string& farmID) {
    constexpr size_t remembered = 32;
    auto his = std::ranges::find(seats_, farmID, &Seat::farmID);
    if (his == seats_.end())
        his = seats_.size() < remembered ? seats_.emplace(seats_.end()) : std::prev(seats_.end());
    // He is in front already, and his managers are live. The very first seat takes this way, too:
    // there is nobody yet whose managers would have to be put away.
    if (his == seats_.begin()) return;
    // The two swaps mean different seats. The first puts the live managers away with the player
    // who leaves, the second takes out those of the new front. splice() moves no Seat in memory,
    // so pointers to its world and frames stay good.
    swapSingletons(seat().managers, common_);
    seats_.splice(seats_.begin(), seats_, his);
    swapSingletons(seat().managers, common_);
    showAround();
}

// These pointers lead into the front seat and its managers, so they have to be set again whenever
// another seat comes to the front.
void PlayedGame::showAround() {
    GameContext::framesListener = &seat().frames;
    GameContext::eventManager = &GameEventManager::instance();
    GameContext::text = &LocalizationManager::instance();
    GameContext::world = seat().world ? &*seat().world : nullptr;
}

void PlayedGame::endGame() {
    // The world goes first, while the managers are still there. The common singletons stay.
    seat().world.reset();
    endSingletons(common_);
}

// Ends whatever the front seat held, which may be the game of the player who had it before, and
// begins an empty one. load() then fills it through read().
void PlayedGame::start(const std::string& farmID) {
    endGame();
    showAround();
    UserManager::instance().setupSocialUserPlayer(GameUser::get(farmID));
    TimeManager::instance().goesByCommands = true;
    seat().world.emplace();
    seat().farmID = farmID;
}

void PlayedGame::setSeason(int64_t date) {
    Json& settings = DynamicConfig::instance().gameSettingsData;
    // The result replaces what it was made from, so each call starts from the seasons that the
    // last one left.
    settings.set("seasons_settings", seasonsAt(date, settings["seasons_settings"]));
}

void PlayedGame::load(const std::string& farmID, const std::string& state, int64_t time,
                      std::optional<int64_t> loginTime) {
    // From here on seat() and the singletons mean this player. The comparison below empties
    // `saved`, and save() alone fills it again. So if a command fails and nothing is saved, the
    // next load() reads the state from its text instead of trusting managers that are halfway
    // through something.
    seatPlayer(farmID);
    for (const DefinitionDater date : definitionDaters())
        date(loginTime.value_or(time) / 1000);
    // The managers go on only with the very state that they have saved: not after a request that failed, nor
    // after another server's.
    if (std::exchange(seat().saved, {}) == state && !state.empty()) {
        // One clock serves all seats, and another player may have left it ahead or behind. The
        // jump is relative and in seconds: from 2000 ms to 5000 ms it is 3.0.
        clock_.jump(static_cast<double>(time - clock_.utc()) / 1000);
        seat().state = XmlDocument::fromText(state);  // the answer has made another of it
        return;
    }
    start(farmID);
    const bool isNew = state.empty();
    const XmlDocument known = XmlDocument::fromText(isNew ? firstState_ : state);
    if (!isNew) renew(known);
    XmlElement gameData = known.getFirstElementWithTagName("game_data");
    // Set before read(), so that the managers learn it from there. It follows the server's options
    // at each reading, whatever the saved state says.
    gameData.setAttribute("is_developer", options_.developer ? "true" : "false");
    if (isNew) {
        gameData.setAttribute("short_id", farmID);
        gameData.setAttribute("created_at", dateText(toUtcDate(time)));
    }
    read(known, time);
    // His location is missing from the definitions. It waits for him, untouched, until it returns.
    if (LocationManager::instance().inUndefinedLocation() && known.hasElementWithTag("location_data"))
        moveTo(GameLocations::instance().HOME, time);
}

void PlayedGame::renew(const XmlDocument& state) const {
    const XmlDocument first = XmlDocument::fromText(firstState_);
    // Only elements that the saved state already has are renewed; write() adds the ones that are
    // missing.
    for (const StateWriter& writer : stateWriters()) {
        if (!writer.renew) continue;
        if (XmlElement element = state.findElement(writer.element))
            writer.renew(element, first.findElement(writer.element));
    }
}

void PlayedGame::read(XmlDocument state, int64_t time) {
    // Before the jump, so that nothing that waited in the old state happens in the new one.
    GameTicker::instance().clearAndStopTicks();
    clock_.jump(static_cast<double>(time - clock_.utc()) / 1000);
    seat().state = std::move(state);
    seat().world->forceFieldUpdate = true;
    // The managers take in the state as the client's do when the server sends one: through the
    // action for saving.
    GameActions::instance().getAction(Command::SAVE_GAME)->applyServerSyncXML(seat().state);
}

// An empty text means success. The checks up to play() refuse a command before it is carried out;
// an error after that leaves its effects in the managers, so the state shouldn't be saved then.
std::string PlayedGame::play(const URLVariables& command, int64_t time, Ledger& ledger) {
    run(time);
    const std::shared_ptr<GameAction> action = GameActions::instance().getAction(command["command"]);
    if (!action) return "there is no such command";  // its name may be anything
    if (action->traits().isForDevelopers && !options_.developer)
        return action->name() + " is for developers only";
    if (command.hasItem("view_friend_id") && !action->traits().isAllowedOnFriendFarm)
        return action->name() + " is not for the estates of others";
    action->urlVars = action->heard(command);
    if (action->name() == Command::TICK) awaitTick(*action, time);
    action->setTarget(objectOf(*action).get());
    // A difference is only logged. A command without the counter gets the server's own number as
    // the default and passes.
    if (const int roll = RandomManager::instance().roll; command.get("pseudo_counter", roll) != roll)
        logWarning("Player {} has drawn {} numbers before {}, and the server {}", seat().farmID,
                   command.get("pseudo_counter", 0), action->name(), roll);
    // Claims are checked before play(), while the managers still have the state that the claims
    // are about.
    for (const StateWriter& writer : stateWriters())
        if (writer.believes && writer.answers(action->name()) && !writer.believes(*action))
            return action->name() + " claims what isn't so";
    if (!action->play() || action->shouldSkipRequest())
        return action->name() + " failed" + (action->refusal.empty() ? "" : ": " + action->refusal);
    if (action->name() == Command::CHANGE_USER_FIELD)
        if (std::string error = travel(*action, time); !error.empty()) return error;
    for (const StateWriter& writer : stateWriters())
        if (writer.decide && writer.answers(action->name()) && Turn::current().decidesAfter(action->name()))
            writer.decide(*action);
    for (const CommandListener hear : commandListeners())
        hear(*action);
    ledger.book(*action);
    // Last of the changes, because it writes the whole state and reads it again, and the steps
    // above need the managers as the command left them.
    if (const FieldEdit edit = fieldEditOf(*action)) editField(edit, time);
    return action->shouldSkipRequest() ? action->name() + " failed" : "";
}

void PlayedGame::editField(FieldEdit edit, int64_t time) {
    // The edit works on the XML, so the managers are written into it first and then read from it.
    // The field of the place's first state goes along as the second argument.
    write(time);
    XmlElement field = seat().state.findElement("field");
    edit(field, firstStateOf(LocationManager::instance().currentLocation()).findElement("field"));
    read(seat().state, time - time % 1000);
}

// A visitor stays where he is: only the answer shows him another field.
std::string PlayedGame::travel(const GameAction& action, int64_t time) {
    if (action.urlVars.hasItem("view_friend_id")) {
        // He comes back to where he was.
        if (!Turn::current().hasEstate(action.urlVars["view_friend_id"]))
            Turn::current().overrule(MessagesManager::HOST_HAS_MOVED);
        return "";
    }
    // A missing id becomes -1. An unknown place, or the one where he is already, changes nothing
    // and is no error.
    const Location* target =
        GameLocations::instance().getLocationById(action.urlVars.get("view_location_id", -1));
    if (!target || target == &LocationManager::instance().currentLocation()) return "";
    WarmManager::instance().beginSteps();  // those that are due count as steps of the old place
    // moveTo() works on the XML, so the managers must be written there first. It reads the state
    // as of the whole second, and run() makes up for the rest: at 12345 ms he arrives at 12000,
    // and 345 ms pass in the new place.
    write(time);
    moveTo(*target, time - time % 1000);
    run(time);
    return "";
}

// Changes the state as it was saved at that time, and reads it again.
void PlayedGame::moveTo(const Location& location, int64_t time) {
    const XmlDocument& state = seat().state;
    XmlElement locationData = state.findElement("location_data");
    Json data = locationData.get<Json>("value");
    // "cla" must still be the place that he leaves when exchange() gets it; only then is it set to
    // the new one.
    Places(Turn::current().players, seat().farmID)
        .exchange(state.findElement("answer"), data["cla"].asInt(), location.id, firstStateOf(location),
                  time / 1000);
    data.set("cla", location.id);
    locationData.setAttribute("value", data);
    read(state, time);
    if (location.id > 0) LocationManager::instance().locationsOpened.insert(location.id);
}

std::string PlayedGame::fileAt(std::string_view path) const {
    // Joined as text, because the paths here begin with a slash, and the / of std::filesystem
    // would take such a path in place of files_.
    return readFile(files_.native() + std::string(path)).value_or("");
}

XmlDocument PlayedGame::firstStateOf(const Location& location) const {
    // Compared by address: HOME is a single object. Its first state is in the file for new
    // players, not among the locations.
    if (&location == &GameLocations::instance().HOME) return XmlDocument::fromText(firstState_);
    return XmlDocument::fromText(fileAt("/assets/locations/" + location.name + ".xml"));
}

// Whatever waits for a moment before that happens at its own time, as it did for the player. Time never goes
// back, whatever a client tells.
void PlayedGame::run(int64_t until) {
    until = std::max(until, clock_.utc());
    GameTicker& ticker = GameTicker::instance();
    const auto goTo = [&](int64_t time) {
        clock_.jump(static_cast<double>(time - clock_.utc()) / 1000);
        ticker.doTick();
    };
    // The next time is asked for anew in each round, since a tick may set further timers. From
    // 1000 to 9000 ms with timers at 4000 and 7000, the game ticks at 4000, 7000 and 9000. A timer
    // due exactly at the end is left to the last step.
    while (ticker.nextTime() > 0 && ticker.nextTime() < until)
        goTo(ticker.nextTime());
    goTo(until);
}

// One that comes a moment early is no fault, but happens when it is due: so far a game is behind the server.
void PlayedGame::awaitTick(const GameAction& action, int64_t time) {
    const std::shared_ptr<ObjectBase> object = objectOf(action);
    const int64_t now = Turn::current().latest();
    // Nothing to wait for: the command has no object, its timer has run out, or the turn knows no
    // latest time.
    if (!object || object->timerForNextTick.isEllapsed() || now == 0) return;
    const int64_t due = object->timerForNextTick.milliseconds();
    logInfo("Player {}: {} is {} ms early", seat().farmID, object->itemName(), due - time);
    // The game may run ahead of the command to the due moment, but neither past the latest time of
    // the turn nor further than GameTime::delay. Beyond that the turn sends it back.
    due <= std::min(now, time + GameTime::delay) ? run(due) : Turn::current().sendBack();
}

void PlayedGame::save(int64_t time) {
    write(time);
    // load() compares this very text with the state that it is given, so the caller has to store
    // it unchanged.
    seat().saved = seat().state.toString();
}

// Leaves the clock at the whole second: for 12345 ms everything due until then happens, and the
// clock goes back by 345 ms. Whoever reads the state again must do so with the time rounded down
// likewise.
void PlayedGame::write(int64_t time) {
    run(time);
    // The state is read again as of this whole second, so the times in it count from there.
    clock_.jump(static_cast<double>(-(time % 1000)) / 1000);
    XmlElement answer = seat().state.getFirstElementWithTagName("answer");
    for (const StateWriter& writer : stateWriters()) {
        // An element without a `write` stays as it was read, or is added empty, so that each
        // writer's element exists afterwards.
        XmlElement element = answer.getChildByName(writer.element);
        if (!element) element = answer.addChild(writer.element);
        if (writer.write) writer.write(element);
    }
}

// All of it, unless everybody who answers the command with it tells less.
static XmlElement toldAfter(std::string_view command, const XmlElement& element) {
    // One writer that answers the command and has no excerpt is enough for the whole element. If
    // all of them have one, the last in the list tells it; if none answers, the element goes out
    // whole.
    const StateWriter* teller = nullptr;
    for (const StateWriter& writer : stateWriters()) {
        if (writer.element != element.name() || !writer.answers(command)) continue;
        if (!writer.excerpt) return element;
        teller = &writer;
    }
    return teller ? teller->excerpt(element) : element;
}

std::vector<XmlElement> PlayedGame::answer(std::string_view command, bool isSurprising) const {
    std::vector<XmlElement> elements = seat().state.getFirstElementWithTagName("answer").childrens();
    if (command == Command::GET_USER_DATA || command == Command::CHANGE_USER_FIELD) return elements;
    isSurprising |= command == Command::DEVELOPER_CHEAT_ACTION || command == Command::REFRESH_DAY_DATA;
    // This shortens only the list; the state keeps its elements. After a surprise all go out but
    // "heroes" and, except after a cheat, "location_data". The field is judged by the command even
    // then, so that the estate isn't replaced without need.
    std::erase_if(elements, [&](const XmlElement& element) {
        if (isSurprising && element.name() != "field")
            return element.name() == "heroes" ||
                   (element.name() == "location_data" && command != Command::DEVELOPER_CHEAT_ACTION);
        return std::ranges::none_of(stateWriters(), [&](const StateWriter& writer) {
            return writer.element == element.name() &&
                   (writer.element == "game_data" || writer.answers(command));
        });
    });
    // After a surprise the client needs the elements whole, so excerpts are left to the field.
    for (XmlElement& element : elements)
        if (!isSurprising || element.name() == "field") element = toldAfter(command, element);
    return elements;
}

}  // namespace wrenholt
