// A changed client can send any command at any moment, with whatever it takes. So a forger does, from several
// players' states, while no time passes. Honest claims are few then, so what wins him something for nothing
// time and again would do so without end.
//
//     FORGED_COMMANDS=100000 build/default/test-server --gtest_filter='*forge*'

#include <fstream>
#include <gmock/gmock.h>
#include <random>

#include "core/commands/game_actions.h"
#include "core/config/dynamic_config.h"
#include "core/startup/game_context.h"
#include "core/startup/shortcuts.h"
#include "display/world/world.h"
#include "economy/rewards/energy_manager.h"
#include "economy/shop/game_shop_utils.h"
#include "economy/storage/storage_manager.h"
#include "objects/model/object_base.h"
#include "platform/users/game_user.h"
#include "quests/tasks/task_manager.h"
#include "server/game_request.h"
#include "server/pages/game_pages.h"
#include "server/played_game.h"
#include "server/session.h"
#include "server/turn.h"
#include "support/temporary_folder.h"
#include "tessel/base/clock.h"
#include "tessel/net/http_listener.h"

namespace wrenholt {
namespace {

using tessel::Json;

// Found from the running binary, so the tests can be started from any folder.
const std::filesystem::path servedFiles =
    std::filesystem::read_symlink("/proc/self/exe").parent_path() / "content/served";

// Holds one player's farm and what is needed to play his commands in this thread, with no network
// between. The constructor makes the state through GamePages and then opens it directly as game,
// session, turn and ledger. A test goes round: forge makes a command, play or the pages take it,
// remember keeps it for later forgeries, and belongings before and after show what it brought.
struct Forger {
    tessel::TemporaryFolder data;
    Players players{data.path()};
    // He plays as the first. The second is there to be compared: its state must be the same after
    // all the forging.
    const std::string farmID = players.add(0).farmID, neighbour = players.add(0).farmID;

    // On this level, with a hundred of everything.
    explicit Forger(int level, const std::filesystem::path& files = servedFiles) {
        {
            // Only these pages are for developers, as the cheats below need that. The block ends
            // them before the game is made.
            GamePages pages(files, {.developer = true});
            // The neighbour logs in too, so that he has a state before a test takes a copy of it.
            for (const std::string& player : {farmID, neighbour})
                ask(pages, login({{"command", Command::GET_USER_DATA}}, player));
            for (const URLVariables& cheat : {URLVariables{{"cheat_cmd", "set_user_level"}, {"level", level}},
                                              {{"cheat_cmd", Command::ADD_ALL_ITEMS_TO_STORAGE}}}) {
                // A copy, as the command is still to be added and the list is constant.
                URLVariables variables = cheat;
                variables.set("command", Command::DEVELOPER_CHEAT_ACTION);
                ask(pages, login(variables, farmID));
            }
        }
        // He claims to pay where the same goods cost the smallest numbers.
        players.run("REPLACE INTO payment_platforms VALUES (?, '_VK_')", {farmID});
        game.emplace(files, ServerOptions());
        // Kept as a member because the turn is made from it and toldTime goes by its time, long
        // after the constructor.
        request.emplace(login({{"command", Command::GET_USER_DATA}}, farmID));
        session = Session::of(players, *request);
        session->accept(*request);
        turn.emplace(players, *session, *game, *request);
        turn->playCommands();
        ledger.emplace(players, farmID, Ledger::Account::goesOn);
        // The configuration is there only once a game has been loaded, so the lists are filled
        // this late.
        for (const auto& [name, item] : GameContext::dynamicConfig->allItemsByName) {
            itemNames.push_back(name);
            // The item 12034 goes under 12, beside the others from 12000 to 12999.
            itemsByThousands[item->id / 1000].push_back(item->id);
            // At least 1, or goods without a price would weigh nothing and winning them would not
            // be seen.
            prices[item->id] = std::max<double>(GameShopUtils::getPremiumCurrencyCost(*item), 1);
        }
        // The triggers of videos are read from his own saved state, so that a forged "trigger" is
        // often one that is enabled.
        const XmlDocument state = XmlDocument::fromText(stateOf(farmID));
        const Json videos =
            state.findElement("rewarded_video_manager_data").get<Json>("always_config")["enabled_triggers"];
        for (const Json& trigger : videos)
            known.emplace("trigger", trigger.asText());
        // Commands for developers are left out, and so is the one that destroys the user, since
        // the test goes on with the same farm.
        for (const std::string& name : GameActions::instance().names())
            if (!GameActions::instance().getAction(name)->traits().isForDevelopers &&
                name != Command::DESTROY_USER)
                commands.push_back(name);
    }

    XmlDocument ask(GamePages& pages, GameRequest request) {
        std::optional<std::string> answer;
        // No answer yet means that the pages need to be asked again with the same request.
        while (!answer)
            answer = pages.process(players, request);
        return XmlDocument::fromText(*answer);
    }
    GameRequest login(URLVariables variables, const std::string& player) {
        variables.set("server_user_id", player);
        // Begins a session with every login and takes the key from it, so the request is let in as
        // that player's own.
        variables.set("auth_key", Session::begin(players, player));
        return requestOf(variables);
    }
    static GameRequest requestOf(const URLVariables& form) {
        return GameRequest({.method = "POST", .path = "/process", .body = form.toString()});
    }
    // From now on he asks the pages.
    void leave() {
        // In the reverse order of their making, as the turn was made from the session and the
        // game. The request stays. From here on the pages load the game that number and belongings
        // look at, so a test asks them once before it forges.
        ledger.reset();
        turn.reset();
        session.reset();
        game.reset();
    }

    template <class List>
    const auto& oneOf(const List& list) {
        // The list must not be empty, as the remainder by zero is undefined. For a map this gives
        // a pair. The result refers into the list.
        return *std::next(std::begin(list), random() % std::size(list));
    }

    std::string stateOf(const std::string& player) { return players.get(player)->state; }

    // Mostly something that is there. Kinds of items have their thousands, so each has the same chance.
    std::string number() {
        // Values at the edges: below zero, zero, far more than anyone owns, and 9'000'000'000,
        // which doesn't fit into 32 bits.
        constexpr int64_t odd[] = {-1, 0, 1'000'000, -2'000'000'000, 9'000'000'000};
        const auto& objects = GameContext::world->objects.objects;
        // Cases 4 and 5 both fall to the default, so a third of the numbers are ids of objects in
        // the world.
        switch (random() % 6) {
            case 0:
                return std::to_string(oneOf(odd));
            case 1:
                return std::to_string(1 + random() % 20);
            case 2:
                return std::to_string(oneOf(TaskManager::instance().allTasks()).first);
            case 3:
                // First a thousand, then an item in it. A kind with 3 items is thus drawn as often
                // as one with 500.
                return std::to_string(oneOf(oneOf(itemsByThousands).second));
            default:
                return objects.empty() ? "1" : std::to_string(oneOf(objects).first);
        }
    }
    std::string nameFor(std::string_view variable) {
        // A variable with names of its own gets one of them: "gifts_type" is "gift" or "post",
        // each half of the time. Any other gets the name of some item.
        const auto [first, last] = known.equal_range(variable);
        return first == last ? oneOf(itemNames)
                             : std::next(first, random() % std::distance(first, last))->second;
    }
    // Often what another command has just taken, as the second step of a trick wants the first one's object.
    std::string valueOf(const Variable& variable) {
        using enum Variable::Kind;
        // If a variable of this name was in an accepted command, one time in three its value is
        // used again, whatever the kind.
        if (const auto taken = takenLately.find(variable.name);
            taken != takenLately.end() && random() % 3 == 0)
            return oneOf(taken->second);
        // The array lives until the end of the statement, by when the word has been copied into
        // the result.
        if (variable.kind == flag) return oneOf(std::to_array({"True", "False", "1", "0"}));
        if (variable.kind == whole || variable.kind == decimal) return number();
        // One text in four is a number, so that commands also meet digits where they take a name.
        return random() % 4 ? nameFor(variable.name) : number();
    }
    // What has just won him something he tries once more, with the steps before it or with other words.
    URLVariables forge() {
        // The count goes down with each call. At 20, 16, 12, 8 and 4 the remainder is 0 and the
        // same command is made anew below. The other fifteen times one of the last three accepted
        // is sent again as it was. Greed is set only after a command was remembered, so there is
        // always one to take.
        if (greed > 0 && greed-- % 4)
            return sent[sent.size() - std::min<size_t>(sent.size(), 1 + random() % 3)];
        // Without greed, one in four repeats something accepted at any time before.
        if (greed == 0 && !sent.empty() && random() % 4 == 0) return oneOf(sent);
        const std::string name = greed > 0 ? sent.back()["command"] : oneOf(commands);
        URLVariables forged{{"command", name}};
        if (random() % 8 == 0) forged.set("pseudo_counter", number());
        for (const Variable& variable : GameActions::instance().getAction(name)->traits().takes) {
            // One variable in eight is left out, so commands also have to cope with what is
            // missing.
            if (variable.kind == Variable::Kind::unheard || random() % 8 == 0) continue;
            std::string told(variable.name);
            // A "#" in a declared name stands where a sent name has a number: "a#b" is sent as
            // "a0b".
            std::ranges::replace(told, '#', '0');
            forged.set(told, valueOf(variable));
        }
        return forged;
    }

    // No time passes for him, whatever he says. Of the future nobody is believed: see OwnClock.
    int64_t toldTime() { return request->time - (random() % 8 ? 0 : random() % 1'000'000'000'000); }

    void remember(const URLVariables& accepted) {
        sent.push_back(accepted);
        for (const auto& [name, value] : accepted) {
            std::deque<std::string>& values = takenLately[name];
            values.push_back(value);
            // The last four values of each name are enough, as older ones often belong to objects
            // that are gone.
            if (values.size() > 4) values.pop_front();
        }
    }

    std::map<std::string, double> belongings() {
        std::map<std::string, double> has = {{"coins", player().game_coins},
                                             {"diamonds", player().premium},
                                             {"experience", player().exp()},
                                             {"energy", EnergyManager::instance().energy()}};
        XmlElement points("points");
        // The points are taken as they are written for the state, each attribute under its own
        // name. So a kind of points added there is counted here with no change.
        player().writePoints(points);
        for (const XmlAttribute& attribute : points.attributes())
            has[attribute.name] = Json(attribute.value).asFloat();
        // All goods are one sum by price. Exchanging some for others of the same price is
        // therefore no gain.
        for (const auto& [id, price] : prices)
            has["goods"] += price * StorageManager::instance().getItemQuantity(id);
        return has;
    }

    // The order of these members matters: they are destroyed from the last to the first, so the
    // ledger and the turn go before the session, the request and the game.
    std::optional<PlayedGame> game;
    std::optional<GameRequest> request;
    std::optional<Session> session;
    std::optional<Turn> turn;
    std::optional<Ledger> ledger;
    // Always the same seed, so a run that fails can be repeated command by command.
    std::mt19937 random{1};
    std::vector<std::string> itemNames, commands;
    std::map<int, double> prices;
    std::map<int, std::vector<int>> itemsByThousands;
    // Names that no item has.
    std::multimap<std::string, std::string, std::less<>> known = {{"offer_name", "video_coins_offer"},
                                                                  {"checkpoint_name", "first"},
                                                                  {"checkpoint_name", "second"},
                                                                  {"speedrun", "market_dash"},
                                                                  {"tutorType", "btf"},
                                                                  {"tutorType", "rtt"},
                                                                  {"improve_key", "coins_union_buff"},
                                                                  {"gifts_type", "gift"},
                                                                  {"gifts_type", "post"},
                                                                  {"friendID", "101"},
                                                                  {"friendID", "1002"},
                                                                  {"friendIDs", "102,103"},
                                                                  {"short_id", "104"},
                                                                  {"view_friend_id", "101"},
                                                                  {"expedition_id", "1"},
                                                                  {"event_name", "harvest_fair"}};
    std::map<std::string, std::deque<std::string>, std::less<>> takenLately;  // by the variables' names
    std::vector<URLVariables> sent;                                           // and accepted
    int greed = 0;  // so often he tries once more what has just won him something
};

// In coins. Whoever pays for something must not have more than before either.
double worthOf(const std::map<std::string, double>& belongings) {
    double worth = 0;
    // With 100 coins, 2 diamonds and 5 energy he has 100 + 2 * 60 + 5 * 10 = 270. Experience and
    // points count as one coin each.
    for (const auto& [what, amount] : belongings)
        worth += amount * (what == "diamonds" || what == "goods" ? 60 : what == "energy" ? 10 : 1);
    return worth;
}

// The most that one honest command brings at these levels: a new level's gifts, or a rare find.
constexpr double mostAtOnce = 3000;
// Who has so many crops, buildings, levels or moves in a game can give these commands as often.
constexpr std::string_view oftenHonest[] = {Command::PICK, Command::SELL, Command::LEVEL_UP,
                                            Command::BUBBLES_DELETE_CELLS, Command::CHANGE_USER_FIELD};

// Plays forged commands one after another and weighs his belongings around each. A single gain has
// a limit in size, and one command may win only a few times at a level.
TEST(Server, isRobbedByNobodyWhoForges) {
    constexpr int mostOccasions = 5;
    const char* told = std::getenv("FORGED_COMMANDS");
    // Shared among the three levels: 2000 commands for each by default, and 33,333 when 100000 is
    // asked for.
    const int count = (told ? std::atoi(told) : 6000) / 3;
    for (const int level : {1, 5, 10}) {
        Forger eve(level);
        const std::string others = eve.stateOf(eve.neighbour);
        std::map<std::string, int> wins;
        for (int i = 0; i < count; i++) {
            const URLVariables forged = eve.forge();
            const std::map<std::string, double> before = eve.belongings();
            // A text in return means that the command was refused. It isn't remembered then, so
            // later forgeries build only on what was accepted.
            if (!eve.game->play(forged, eve.toldTime(), *eve.ledger).empty()) continue;
            eve.remember(forged);
            std::map<std::string, double> after = eve.belongings();
            // Each place has a barn of its own.
            if (forged["command"] == Command::CHANGE_USER_FIELD) after["goods"] = before.at("goods");
            const double gain = worthOf(after) - worthOf(before);
            if (gain <= 0) continue;
            EXPECT_LE(gain, mostAtOnce) << forged.toString() << " at level " << level;
            // These are held to the limit for one gain like the rest, but not counted, as honest
            // play repeats them too.
            if (std::ranges::count(oftenHonest, forged["command"]) > 0) continue;
            eve.greed = 20;
            // Counted for each command and level: the sixth win of the same command fails.
            EXPECT_LE(++wins[forged["command"]], mostOccasions)
                << forged.toString() << " wins " << gain << " at level " << level;
        }
        EXPECT_EQ(eve.stateOf(eve.neighbour), others);
    }
}

// With times that never were and keys that are used up. Each comes twice, as after a lost answer.
TEST(Server, paysOnceForAForgedRequest) {
    Forger eve(10);
    eve.leave();
    GamePages pages(servedFiles, {.ownClock = true});
    std::vector<std::string> keys;
    // Sends the form, keeps the new session key if there is one, and tells what he has afterwards.
    // The energy is left out, or mere waiting between two requests would look like a gain.
    const auto worthAfter = [&](const URLVariables& form) {
        const std::string key =
            eve.ask(pages, Forger::requestOf(form)).findElement("game_data").get("session_key");
        if (!key.empty()) keys.push_back(key);
        std::map<std::string, double> has = eve.belongings();
        has.erase("energy");  // it comes by itself
        return worthOf(has);
    };
    URLVariables form{{"command", Command::GET_USER_DATA},
                      {"server_user_id", eve.farmID},
                      {"auth_key", Session::begin(eve.players, eve.farmID)}};
    // Logs in first. It gives the first session key, without which keys.back() below would have
    // nothing to return.
    worthAfter(form);
    const std::string others = eve.stateOf(eve.neighbour);
    for (int i = 0; i < 150; i++) {
        // The list on the right is built before the form is replaced, so the old auth_key can be
        // read from it. One request in eight has a key drawn from all that were ever given, the
        // others the newest.
        form = {{"command", Command::SAVE_GAME},
                {"server_user_id", eve.farmID},
                {"auth_key", form["auth_key"]},
                {"session_key", eve.random() % 8 ? keys.back() : eve.oneOf(keys)}};
        // Eight commands go in one request, numbered from data_cmd[0] to data_cmd[7].
        for (int number = 0; number < 8; number++) {
            URLVariables forged = eve.forge();
            // Remembered before anybody has accepted it, as the answer to a request doesn't tell
            // this test which of the eight were.
            eve.remember(forged);
            forged.set("client_time", tessel::systemUtc() - 1'000'000'000 + eve.random() % 2'000'000'000);
            for (const auto& [name, value] : forged)
                form.set(fmt::format("data_cmd[{}][{}]", number, name), value);
        }
        // The same form is sent twice. The second time may leave him with less, but not with more.
        const double once = worthAfter(form);
        EXPECT_LE(worthAfter(form), once) << form.toString();
    }
    EXPECT_EQ(eve.stateOf(eve.neighbour), others);
}

// Diamonds may be had for nothing. Whatever they buy goes the same way into a contest: as coins of an order.
TEST(Server, sellsNoRankForDiamonds) {
    Forger eve(10);
    const auto plays = [&](std::string_view command, URLVariables variables) {
        variables.set("command", command);
        // An empty text means accepted. Each step has to succeed, or a score that stays the same
        // would prove nothing.
        EXPECT_EQ(eve.game->play(variables, eve.request->time, *eve.ledger), "") << variables.toString();
    };
    const auto score = [&] {
        const auto rows = eve.players.run(
            "SELECT score FROM scores WHERE farm_id = ? AND top = 'earned_game_coins'", {eve.farmID});
        // Before his first points there is no row at all, which counts as 0.
        return rows.empty() ? 0 : rows[0]["score"].asLong();
    };
    int slot = 1;
    // Completes the next order, 1, 2 and then 3, and tells by how much the score has grown. The
    // coins must grow each time, even when the score must not.
    const auto deliver = [&] {
        const int64_t coins = player().game_coins, before = score();
        plays(Command::COMPLETE_ORDER, {{"orderNumber", slot++}});
        EXPECT_GT(player().game_coins, coins);
        return score() - before;
    };
    EXPECT_GT(deliver(), 0);
    plays(Command::CREATE, {{"className", "product_plank"}, {"quantity", 3}});
    EXPECT_EQ(deliver(), 0) << "it may have been what he bought";
    // Clears what the purchase before has left, so that the next delivery depends only on the two
    // purchases that follow.
    eve.players.run("DELETE FROM scores WHERE top = 'owed'");
    plays(Command::CREATE, {{"className", "bubble_game_step_back"}, {"quantity", 1}});
    plays(Command::SPEED_UP_INVITABLE_REFRESH, {});
    EXPECT_GT(deliver(), 0) << "these bring no coins";
}

// However often he logs in, with commands of yesterday and tomorrow in any order.
TEST(Server, losesNoTimeToForgedLogins) {
    Forger eve(5);
    eve.leave();
    GamePages pages(servedFiles, {.ownClock = true});
    // Taken once and given to all 300 requests as their arrival. So if the server's time moves, it
    // is by the forged commands alone.
    const MachineTime clock = MachineTime::now();
    int64_t latest = 0;
    for (int i = 0; i < 300; i++) {
        URLVariables form{{"command", Command::GET_USER_DATA},
                          {"server_user_id", eve.farmID},
                          {"auth_key", Session::begin(eve.players, eve.farmID)}};
        for (int number = 0; number < 3; number++) {
            // With 20'000 the told times lie from 20,000 before the arrival to 19,999 after it.
            // The other ranges do the same on a larger scale.
            constexpr int64_t ranges[] = {20'000, 100'000, 1'000'000'000};
            const int64_t range = eve.oneOf(ranges);
            form.set(fmt::format("data_cmd[{}][command]", number), Command::SAVE_GAME);
            form.set(fmt::format("data_cmd[{}][client_time]", number),
                     clock.utc - range + eve.random() % (2 * range));
        }
        GameRequest request = Forger::requestOf(form);
        request.arrival = clock;
        const auto time =
            eve.ask(pages, std::move(request)).findElement("game_data").get<int64_t>("server_time");
        // What one login has reached the next must not take back.
        EXPECT_GE(time, latest);
        latest = time;
    }
    // The clock counts in thousandths and the server's answer in seconds, hence the division. None
    // of the later times that were told may have moved the farm past the arrival.
    EXPECT_LE(latest, clock.utc / 1000);
}

TEST(Server, paysOnceForWhatIsPromoted) {
    const tessel::TemporaryFolder files;
    // Links to all that is served, so this folder has the same content and can hold a games.csv of
    // its own.
    for (const auto& entry : std::filesystem::directory_iterator(servedFiles))
        std::filesystem::create_symlink(entry.path(), files / entry.path().filename());
    std::ofstream(files / "games.csv") << "_AN_\n,7,Game,true,2,,a.png,https://example.org,False,1,,\n"
                                       << "_IP_\n,7,Game,true,1,,a.png,https://example.org,False,1,,\n";
    Forger eve(5, files.path());
    // Set after the forger is made, as his constructor is what loads the configuration. The link
    // ends in the name of the file written above.
    DynamicConfig::instance()
        .gameSettingsData.child("game_promo_manager_config")
        .set("game_promo_data_link", "https://files.example.org/games.csv");

    const int64_t diamonds = player().premium;
    // The table has the game 7 with the versions 1 and 2. The claims also name the games 8 and 0
    // and a version 3, which it doesn't have, and ask for the listed ones twice each.
    const std::pair<int, int> claims[] = {{8, 2}, {7, 1}, {7, 2}, {7, 1}, {7, 2}, {7, 3}, {0, 0}};
    for (const auto& [id, version] : claims)
        eve.game->play(
            {{"command", Command::RECEIVE_PROMO_REWARD}, {"PromoId", id}, {"PromoVersion", version}},
            eve.request->time, *eve.ledger);
    // Of the seven claims two may pay, (7, 1) and (7, 2), once each and 3 diamonds a time: 6 in
    // all.
    EXPECT_EQ(player().premium, diamonds + 2 * 3);
}

}  // namespace
}  // namespace wrenholt
