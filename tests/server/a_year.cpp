// Rosa plays for a year: some minutes every sixth day, on a clock of her own. She finishes what she likes,
// takes what opens by itself, and never looks for a reward that waits behind a button. On neither side can
// anybody rely on the machine's clock.
#include <fstream>

#include "objects/farm/garden_bed_base.h"
#include "server/players.h"
#include "server/shaken_clock.h"
#include "support/two_players.h"
#include "tessel/data/dates.h"

namespace wrenholt {
namespace {

using tessel::Json;

struct AYear : testing::Test {
    static constexpr int days = 360, daysBetweenVisits = 6, thirdMonth = 90, halfAMonth = 15;

    AYear() {
        game.serverOptions = {.developer = true};
        game.startTime = tessel::readDate("2027-01-04 18:00Z")->time();
        game.start();
    }

    static Json valueOf(const XmlDocument& state, std::string_view element) {
        return state.findElement(element).get<Json>("value");
    }
    static void introduce(PlayerByHand& rosa, int task) {
        rosa.send(Command::TASK_ACCEPT, {{"task_ids", task}});
        rosa.send(Command::DEVELOPER_CHEAT_ACTION, {{"cheat_cmd", "complete_task"}, {"task_id", task}});
    }
    // She does it, and forgets to take its reward.
    static void finish(PlayerByHand& rosa, const Json& task) {
        rosa.send(Command::TASK_GOAL_INC_COUNTER,
                  {{"task_id", task.asInt()}, {"counter", 0}, {"count", 1000}});
    }
    static void finishFirstDeed(PlayerByHand& rosa, const XmlDocument& state) {
        for (const XmlElement& task : state.findElement("tasks").childrens())
            if (const int id = task.get("id", 0); id > 1000900 && id < 1000920) return finish(rosa, id);
    }
    size_t rowsOf(const char* table) const {
        Players players(game.data());
        return players.run(fmt::format("SELECT count(*) AS n FROM {}", table).c_str()).at(0)["n"].asInt();
    }

    // ---- As the build reckons ----

    struct Month {
        int day, level;
        double goods, coins, earned;
    };
    // The table that the content's build has written, with what it says of the end of each month.
    static std::vector<Month> reckonedYear() {
        const auto program = std::filesystem::read_symlink("/proc/self/exe");
        std::ifstream table(program.parent_path() / "content/year.md");
        std::vector<Month> months;
        for (std::string line; std::getline(table, line);) {
            double day, level, experience, goods, coins, diamonds, earned;
            if (std::sscanf(line.c_str(), "| %lf | %lf | %lf | %lf | %lf | %lf | %lf |", &day, &level,
                            &experience, &goods, &coins, &diamonds, &earned) == 7)
                months.push_back({static_cast<int>(day), static_cast<int>(level), goods, coins, earned});
        }
        return months;
    }

    static void cheat(PlayerByHand& rosa, std::string_view name, int64_t quantity) {
        rosa.send(Command::DEVELOPER_CHEAT_ACTION, {{"cheat_cmd", name}, {"quantity", quantity}});
    }
    static int64_t gameData(const XmlDocument& state, std::string_view name) {
        return state.findElement("game_data").get<int64_t>(name);
    }

    // On her estate everything can be made, so that the orders ask for all goods of her level.
    void buildWorkshops(const PlayerByHand& rosa) const {
        Players players(game.data());
        Player player = *players.get(rosa.farmID);
        int id = 9000;
        std::string workshops;
        for (const char* name : {"farmhouse_factory", "mill_factory", "workshop_factory", "dairy_factory",
                                 "bakery_factory", "weavery_factory", "cow", "sheep", "pig"})
            workshops +=
                fmt::format(R"(<{} id="{}" x="{}" y="300" state="0" />)", name, id, id % 9000 * 5 + 300),
                id++;
        player.state.insert(player.state.find("</field>"), workshops);
        players.put(player);
        players.commit();
    }

    // She fills one board of orders. All others that she fills until the goods were worth so much are like
    // these.
    static void fillOrders(PlayerByHand& rosa, double worth) {
        rosa.send(Command::DEVELOPER_CHEAT_ACTION, {{"cheat_cmd", Command::ADD_ALL_ITEMS_TO_STORAGE}});
        rosa.send(Command::ORDER_BOARD_TICK);
        const XmlDocument before = rosa.send(Command::GET_USER_DATA);
        for (int slot = 1; slot <= 12; slot++)
            rosa.send(Command::COMPLETE_ORDER, {{"orderNumber", slot}});
        const XmlDocument after = rosa.send(Command::GET_USER_DATA);
        const auto paid = [&](std::string_view name) {
            return static_cast<double>(gameData(after, name) - gameData(before, name));
        };
        const double others = worth / paid("game_coins") - 1;
        cheat(rosa, Command::ADD_COINS, std::llround(others * paid("game_coins")));
        cheat(rosa, Command::ADD_EXP, std::llround(others * paid("exp")));
    }

    // With the task that leads there.
    static int riseAsFarAsShePays(PlayerByHand& rosa, int level) {
        while (gameData(rosa.send(Command::LEVEL_UP, {{"level", level}}), "level") > level) {
            level++;
            introduce(rosa, level <= 20 ? level + 26 : level + 499);
        }
        return level;
    }

    RunningGame game;
};

TEST_F(AYear, withholdsNothingAndPilesNothingUp) {
    ShakenClock machine(1);
    machine.tellServer();
    PlayerByHand rosa(game, "Rosa");
    rosa.send(Command::DEVELOPER_CHEAT_ACTION, {{"cheat_cmd", "set_user_level"}, {"level", 10}});
    rosa.send(Command::DEVELOPER_CHEAT_ACTION,
              {{"cheat_cmd", Command::ADD_ITEMS_TO_STORAGE}, {"item", "product_bread"}, {"quantity", 2}});
    for (const int task : {300, 360, 380, 391})
        introduce(rosa, task);

    int seasons = 0, campaigns = 0, mainGifts = 0;
    std::string season;
    size_t lengthInSpring = 0, scoresInSpring = 0;
    for (int day = 0; day <= days; day += daysBetweenVisits) {
        SCOPED_TRACE(day);
        machine.startProgram();
        const XmlDocument state = rosa.send(Command::GET_USER_DATA);

        const Json owed = valueOf(state, "compensations");
        EXPECT_EQ(owed.size(), day > 0)
            << "yesterday's deed is paid, and all that waits is one thing to take";
        rosa.send(Command::COMPENSATION_REWARD, {{"compensation_id", "earned"}});
        finishFirstDeed(rosa, state);

        const Json pass = valueOf(state, "season_pass_data");
        EXPECT_EQ(pass["csa"].asInt(), 10) << "a season runs, whatever she left of the last one";
        seasons += std::exchange(season, pass["ina"].asText()) != pass["ina"].asText();
        for (const auto& [slot, task] : pass["idti"].members())
            finish(rosa, task["task_id"]);

        for (const auto& [name, campaign] : valueOf(state, "task_event_data").members())
            if (campaign["iecs"].asInt() == 5)
                campaigns +=
                    !rosa.send(Command::TASK_EVENT_START, {{"event_name", name}}).findElement("error");

        const XmlElement field = state.findElement("field");
        for (const char* find : {"fair_parcels", "treasure_chest", "gift_balloon"})
            EXPECT_LE(field.getChildsByName(find).size(), 1u) << find;
        const auto isWeedy = [](const XmlElement& bed) {
            return bed.get("state", 0) == GardenBedBase::STATE_DIRTY;
        };
        EXPECT_LE(std::ranges::count_if(field.getChildsByName("garden_bed"), isWeedy), 3);
        EXPECT_FALSE(rosa.send(Command::CREATE, {{"className", "daily_diamond"}}).findElement("error"));

        const Json gifts = valueOf(state, "every_daily_gift_data");
        EXPECT_EQ(gifts["cgs"].asInt(), 3) << "there is a gift on each day";
        mainGifts += gifts["dgs"].asInt();
        rosa.send(gifts["dgs"].asInt() ? Command::TRY_TAKE_MAIN_DAILY_GIFT : Command::TRY_TAKE_DAILY_GIFT);

        if (day == thirdMonth) {
            lengthInSpring = state.toString().size();
            scoresInSpring = rowsOf("scores");
        }
        if (day == days) {
            EXPECT_LT(state.toString().size(), lengthInSpring * 11 / 10);
            EXPECT_LE(rowsOf("scores"), scoresInSpring + 20);
        }
        tessel::Clock::instance().jump(daysBetweenVisits * 86400);
    }
    EXPECT_GE(seasons, 12);
    EXPECT_GE(campaigns, 20);
    EXPECT_EQ(mainGifts, 2);
}

// What she has to do beside her orders is given to her: the experience of sowing, feeding and baking, and
// what deeds and gifts pay.
TEST_F(AYear, goesAsTheBuildReckons) {
    constexpr double experienceOfWork = 0.3;  // for each coin of the goods
    constexpr int experienceOfDeeds = 130;    // on a day
    const std::vector<Month> months = reckonedYear();
    ASSERT_EQ(months.size(), 13);
    PlayerByHand rosa(game, "Rosa");
    buildWorkshops(rosa);
    int level = 10, day = 4;
    rosa.send(Command::DEVELOPER_CHEAT_ACTION, {{"cheat_cmd", "set_user_level"}, {"level", level}});
    const int64_t atFirst = gameData(rosa.send(Command::GET_USER_DATA), "game_coins");
    for (const Month& month : months) {
        SCOPED_TRACE(month.day);
        while (day < month.day) {
            const int days = std::min(halfAMonth, month.day - day);
            fillOrders(rosa, days * month.goods);
            cheat(rosa, Command::ADD_COINS, std::llround(days * (month.coins - month.goods)));
            cheat(rosa, Command::ADD_EXP,
                  std::llround(days * (month.goods * experienceOfWork + experienceOfDeeds)));
            level = riseAsFarAsShePays(rosa, level);
            tessel::Clock::instance().jump(days * 86400);
            day += days;
        }
        EXPECT_NEAR(level, month.level, 1);
        // What the orders bring is as the table has it; what new levels and their tasks pay isn't.
        const auto purse =
            static_cast<double>(gameData(rosa.send(Command::GET_USER_DATA), "game_coins") - atFirst);
        EXPECT_NEAR(purse, month.earned, month.earned / 8);
    }
}

}  // namespace
}  // namespace wrenholt
