// A changed client can send any command at any moment, with whatever it takes. So a forger does, from several
// players' states, while no time passes. Honest claims are few then, so what wins him something for nothing
// time and again would do so without end.
//
//     FORGED_COMMANDS=100000 build/default/test-server --gtest_filter='*forge*'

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
#include "tessel/net/http_listener.h"

namespace wrenholt {
namespace {

using tessel::Json;

const std::filesystem::path files =
    std::filesystem::read_symlink("/proc/self/exe").parent_path() / "content/served";

struct Forger {
    tessel::TemporaryFolder data;
    Players players{data.path()};
    const std::string farmID = players.add(0).farmID, neighbour = players.add(0).farmID;

    // On this level, with a hundred of everything.
    explicit Forger(int level) {
        {
            GamePages pages(files, {.developer = true});
            for (const std::string& player : {farmID, neighbour})
                pages.process(players, login({{"command", Command::GET_USER_DATA}}, player));
            for (const URLVariables& cheat : {URLVariables{{"cheat_cmd", "set_user_level"}, {"level", level}},
                                              {{"cheat_cmd", Command::ADD_ALL_ITEMS_TO_STORAGE}}}) {
                URLVariables variables = cheat;
                variables.set("command", Command::DEVELOPER_CHEAT_ACTION);
                pages.process(players, login(variables, farmID));
            }
        }
        game.emplace(files, ServerOptions());
        request.emplace(login({{"command", Command::GET_USER_DATA}}, farmID));
        session = Session::of(players, *request);
        session->accept(*request);
        turn.emplace(players, *session, *game, *request);
        turn->playCommands();
        ledger.emplace(players, farmID, Ledger::Account::goesOn);
        for (const auto& [name, item] : GameContext::dynamicConfig->allItemsByName) {
            itemNames.push_back(name);
            prices[item->id] = std::max<double>(GameShopUtils::getPremiumCurrencyCost(*item), 1);
        }
        for (const std::string& name : GameActions::instance().names())
            if (!GameActions::instance().getAction(name)->traits().isForDevelopers &&
                name != Command::DESTROY_USER)
                commands.push_back(name);
    }

    GameRequest login(URLVariables variables, const std::string& player) {
        variables.set("server_user_id", player);
        variables.set("auth_key", Session::begin(players, player));
        return GameRequest({.method = "POST", .path = "/process", .body = variables.toString()});
    }

    template <class List>
    const auto& oneOf(const List& list) {
        return *std::next(std::begin(list), random() % std::size(list));
    }

    std::string stateOf(const std::string& player) { return players.get(player)->state; }

    // Mostly something that is there.
    std::string number() {
        constexpr int64_t odd[] = {-1, 0, 1, 2, 3, 5, 1'000'000, -2'000'000'000, 9'000'000'000};
        const auto& objects = GameContext::world->objects.objects;
        switch (random() % 4) {
            case 0:
                return std::to_string(oneOf(odd));
            case 1:
                return std::to_string(oneOf(GameContext::dynamicConfig->allItemsById).first);
            case 2:
                return std::to_string(oneOf(TaskManager::instance().allTasks()).first);
            default:
                return objects.empty() ? "1" : std::to_string(oneOf(objects).first);
        }
    }
    // Names that no item has.
    std::string nameFor(std::string_view variable) {
        static const std::multimap<std::string_view, std::string> known = {
            {"offer_name", "video_coins_offer"},
            {"checkpoint_name", "first"},
            {"checkpoint_name", "second"},
            {"speedrun", "market_dash"},
            {"trigger", "level_up"},
            {"trigger", "weekly_deeds_final"},
            {"trigger", "additional_quest_reward"},
            {"trigger", "treasure_chest"},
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
        const auto [first, last] = known.equal_range(variable);
        return first == last ? oneOf(itemNames)
                             : std::next(first, random() % std::distance(first, last))->second;
    }
    std::string valueOf(const Variable& variable) {
        using enum Variable::Kind;
        if (variable.kind == flag) return random() % 2 ? "True" : "False";
        if (variable.kind == whole || variable.kind == decimal) return number();
        return random() % 4 ? nameFor(variable.name) : number();
    }
    URLVariables forge() {
        if (greed == 0 && !sent.empty() && random() % 4 == 0) return oneOf(sent);
        const std::string name = greed > 0 ? sent.back()["command"] : oneOf(commands);
        greed = std::max(greed - 1, 0);
        URLVariables forged{{"command", name}};
        for (const Variable& variable : GameActions::instance().getAction(name)->traits().takes) {
            if (variable.kind == Variable::Kind::unheard || random() % 8 == 0) continue;
            std::string told(variable.name);
            std::ranges::replace(told, '#', '0');
            forged.set(told, valueOf(variable));
        }
        return forged;
    }

    std::map<std::string, double> belongings() {
        std::map<std::string, double> has = {{"coins", player().game_coins},
                                             {"diamonds", player().premium},
                                             {"experience", player().exp()},
                                             {"energy", EnergyManager::instance().energy()}};
        XmlElement points("points");
        player().writePoints(points);
        for (const XmlAttribute& attribute : points.attributes())
            has[attribute.name] = Json(attribute.value).asFloat();
        for (const auto& [id, price] : prices)
            has["goods"] += price * StorageManager::instance().getItemQuantity(id);
        return has;
    }

    std::optional<PlayedGame> game;
    std::optional<GameRequest> request;
    std::optional<Session> session;
    std::optional<Turn> turn;
    std::optional<Ledger> ledger;
    std::mt19937 random{1};
    std::vector<std::string> itemNames, commands;
    std::map<int, double> prices;
    std::vector<URLVariables> sent;
    int greed = 0;  // so often he tries once more what has just won him something
};

std::string gainsBetween(const std::map<std::string, double>& before,
                         const std::map<std::string, double>& after) {
    std::string gains;
    for (const auto& [what, amount] : after) {
        if (amount < before.at(what)) return "";  // it has its price
        if (amount > before.at(what)) gains += fmt::format(" {} {}", amount - before.at(what), what);
    }
    return gains;
}

// They take a crop, a building, experience or a move in a game for it. And another place has another barn.
constexpr std::string_view honest[] = {Command::PICK, Command::SELL, Command::LEVEL_UP,
                                       Command::BUBBLES_DELETE_CELLS, Command::CHANGE_USER_FIELD};

TEST(Server, isRobbedByNobodyWhoForges) {
    constexpr int mostOccasions = 5;
    const char* told = std::getenv("FORGED_COMMANDS");
    const int count = (told ? std::atoi(told) : 6000) / 3;
    for (const int level : {1, 5, 10}) {
        Forger eve(level);
        const std::string others = eve.stateOf(eve.neighbour);
        std::map<std::string, int> wins;
        for (int i = 0; i < count; i++) {
            const URLVariables forged = eve.forge();
            const auto before = eve.belongings();
            if (!eve.game->play(forged, eve.request->time, *eve.ledger).empty()) continue;
            eve.sent.push_back(forged);
            const std::string gains = gainsBetween(before, eve.belongings());
            if (gains.empty() || std::ranges::count(honest, forged["command"]) > 0) continue;
            eve.greed = 20;
            EXPECT_LE(++wins[forged["command"]], mostOccasions)
                << forged.toString() << " wins" << gains << " at level " << level;
        }
        EXPECT_EQ(eve.stateOf(eve.neighbour), others);
    }
}

}  // namespace
}  // namespace wrenholt
