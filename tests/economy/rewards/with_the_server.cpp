/*
 * Plays the game against a real server process and checks that both sides agree on energy, coins,
 * harvests and levels. Commands go through the game's own queue, and a reload then replaces the
 * client's state with what the server has stored, so a difference between the two shows in a
 * comparison before and after. The fixture counts the reloads, both to wait for one and to notice
 * one that no test asked for. Time passes by jumps of the shared clock.
 */
#include <random>

#include "chores.h"
#include "core/commands/game_action_processor.h"
#include "display/world/world_3d.h"
#include "economy/rewards/energy_manager.h"
#include "economy/rewards/level_up_manager.h"
#include "economy/storage/storage_manager.h"
#include "objects/model/item_meta.h"
#include "platform/users/user_manager.h"
#include "support/running_game.h"
#include "tessel/data/dates.h"
#include "ui/windows/ui_context.h"

namespace wrenholt {
namespace {

using namespace tessel;

struct WithTheServer : testing::Test {
    // No season turns meanwhile, as else a reload would ask for a restart.
    WithTheServer() {
        game.startTime = readDate("2027-06-07 00:30Z")->time();
        game.start();
        addChores();
        // Added after start(), so whatever the first loading raises is not counted and the count
        // begins at 0.
        GameContext::eventManager->onGetUserDataLoadUpdate.add(&here, [this] { reloads++; });
    }

    static GameUser& player() { return *UserManager::instance().player(); }
    static bool isCelebrating() { return LevelUpManager::instance().isInProcess(); }
    static bool canPlay() {
        return GameContext::world3D->controller.enabledWorld() && UIContext::instance().gui->enable();
    }
    static UIWindow* window() {
        return WindowsManager::instance().getOpenedWindowInstance(Windows::LevelUpWindow);
    }

    void send(std::string_view command, URLVariables variables = {}) {
        GameActionProcessor::actionsQueue().enqueueAction(command, std::move(variables));
        game.settle();
    }
    // The drop gives the difference between the threshold and the experience already there, all at
    // once. A level further up works too: with 2 at level 1, a single chore earns both levels, and
    // they are celebrated one after the other.
    void gainExperienceToLeave(int level) {
        const int64_t missing =
            LevelUpManager::instance().getExperienceRequiredForLevel(level) - player().exp();
        send(CHORE,
             {{"drops", fmt::format(R"([{{"items": [{{"exp": {{"min_quantity": {}}}}}]}}])", missing)}});
    }
    void reload() {
        // Read before the call, so that a reload which ends early is still noticed.
        const int before = reloads;
        Game::instance().reloadGame({});
        game.runUntil([&] { return reloads > before; });
    }
    // Waits for the window to have opened before the click, and afterwards until it has closed and
    // no command is under way, so the caller sees the settled result. A failed ASSERT leaves only
    // this helper, and the test goes on behind it.
    void click(std::string_view name) {
        game.runUntil([] { return window() && !window()->isClosing(); });
        game.run(2.5);
        const Ref<IJXObject> button = window()->loadedView()->getChild(name);
        ASSERT_TRUE(button->active());
        button->onMouseClick.raise(*button, 0, 0);
        game.runUntil([] { return !window() && !GameActionProcessor::instance().actionInSync(); });
    }

    // The order of these members matters: the server needs the folder and the game needs the
    // server's host. They are destroyed in reverse, so the game goes before its server and the
    // server before its data.
    TemporaryFolder data;
    // The server runs from the test program's own file, to which /proc/self/exe points. The Web
    // lives only while the process is being created and is gone before the game is built.
    std::unique_ptr<ServerProcess> server = [this] {
        Web untilTheGameHasItsOwn;
        return std::make_unique<ServerProcess>(data.path(), std::filesystem::read_symlink("/proc/self/exe"));
    }();
    RunningGame game{server->host()};
    Trackable here;
    int reloads = 0;
};

// Near an empty and near a full store, a step that counts a moment too early or too late shows.
TEST_F(WithTheServer, energyAndHarvestsAgreeHoweverTheTimePasses) {
    const auto have = [] {
        EnergyManager& energy = EnergyManager::instance();
        return std::tuple(energy.energy(), player().game_coins, StorageManager::instance().itemsStored());
    };
    const int interval = EnergyManager::instance().updateSecondsInteval();
    // A fixed seed, so that a failure comes again in the next run.
    std::mt19937 random(3);
    for (int round = 0; round < 6; round++) {
        for (int chore = 0; chore < 40; chore++) {
            const int64_t energy = EnergyManager::instance().energy();
            // Odd rounds spend all the energy and keep the store near empty. Even rounds spend one
            // piece, or none if there is none, and keep it near full.
            const int64_t cost = round % 2 ? energy : std::min<int64_t>(energy, 1);
            send(CHORE, {{"drops", fmt::format(R"([{{"items": [{{"energy": {{"min_quantity": {}}},
                "product_wheat": {{"min_quantity": 1, "max_quantity": 4}}}}]}},
                {{"roll": 3, "items": [{{"coins": {{"max_value": 1}}}}]}}])",
                                               -cost)}});
            if (random() % 10 == 0) send(Command::SAVE_GAME);
            // Mostly the time lands within a second of a step: an interval of 300 would give 299
            // to 300.999 seconds. About one jump in thirty lasts five hours, enough for many steps
            // at once.
            Clock::instance().jump(random() % 30 == 0 ? 5 * 3600 : interval - 1 + random() % 2000 / 1000.0);
        }
        // Just after a step, so that none comes while the game is loaded.
        game.run(0.1);
        const EntityTick& step = EnergyManager::instance().tickEntity();
        if (!step.isUndefined()) Clock::instance().jump(static_cast<double>(step.evalSecondsToFinish()) + 3);
        const auto ours = have();
        // Each finished round has reloaded once, so a higher count means that the game has
        // reloaded on its own.
        ASSERT_EQ(reloads, round);
        reload();
        ASSERT_EQ(have(), ours) << round;
        // After a round that emptied the store, a day gives it time to fill for the next one.
        if (round % 2) Clock::instance().jump(24 * 3600);
    }
}

TEST_F(WithTheServer, eachNewLevelIsCelebratedAndPaidOnce) {
    const int64_t coins = player().game_coins;
    game.runUntil(canPlay);  // the splash has gone
    // The player begins at level 1, so this earns two levels with one command. The first click
    // therefore ends at level 2 with the celebration still going on, and the second ends it.
    gainExperienceToLeave(2);
    EXPECT_FALSE(canPlay());
    click("ContinueButton");
    EXPECT_EQ(player().level, 2);
    EXPECT_TRUE(isCelebrating());
    click("CloseButton");
    game.run(5);
    EXPECT_TRUE(canPlay());
    EXPECT_FALSE(isCelebrating());

    int64_t bonus = 0;
    // Rewards are listed under the level that is left, so the way from 1 to 3 pays those of 1 and
    // 2. After the reload the coins are the server's, and a bonus paid twice or only by the client
    // would show.
    for (const int level : {1, 2})
        for (const RewardItem& reward : LevelUpManager::instance().rewards(level))
            if (reward.meta->itemName == "coins") bonus += wholePieces(reward.requiredQuantity);
    reload();
    EXPECT_EQ(player().level, 3);
    EXPECT_EQ(player().game_coins, coins + bonus);
    EXPECT_EQ(reloads, 1);
}

TEST_F(WithTheServer, aNewLevelSurvivesAReloadAndTheLossOfItsCommand) {
    gainExperienceToLeave(1);
    reload();
    EXPECT_TRUE(isCelebrating());

    // With the queue disabled the click closes the window but the level stays at 1. Once the queue
    // is enabled again the level must come without another click.
    GameActionProcessor::actionsQueue().enable = false;
    click("ContinueButton");
    EXPECT_EQ(player().level, 1);
    GameActionProcessor::actionsQueue().enable = true;
    game.runUntil([] { return player().level == 2; });
    EXPECT_TRUE(canPlay());
}

}  // namespace
}  // namespace wrenholt
