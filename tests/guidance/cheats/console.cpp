// The console with the real server, and what can be tried with it.

#include "core/commands/game_action_processor.h"
#include "core/config/dynamic_config.h"
#include "display/world/world_3d.h"
#include "economy/rewards/level_up_manager.h"
#include "economy/storage/storage_manager.h"
#include "economy/vip/vip_manager.h"
#include "guidance/cheats/cheat_manager.h"
#include "platform/users/user_manager.h"
#include "support/running_game.h"
#include "ui/windows/ui_context.h"

namespace wrenholt {
namespace {

struct Console : testing::Test {
    static GameUser& player() { return *UserManager::instance().player(); }
    // Counts a window that is still opening as well, so a test needn't wait for it to load.
    static bool isOpen() {
        return std::ranges::count(WindowsManager::instance().openedOrOpeningWindowNames(),
                                  Windows::CheatWindow) > 0;
    }

    void startAsDeveloper() {
        // The server takes this option at its start, so it has to be set first.
        game.serverOptions.developer = true;
        game.start();
        game.settle();
    }
    // Returns what the console itself answered. A refusal by the server comes later, which is why
    // the game settles before a test asks wasRefused.
    std::string type(std::string_view command, const CheatManager::Arguments& arguments = {}) {
        const std::string answer = CheatManager::instance().performCustomCommand(command, arguments);
        game.settle();
        return answer;
    }
    // What is still there afterwards came from the server and not from the client's memory.
    void restart() {
        game.end();
        game.start();
    }

    RunningGame game;
};

TEST_F(Console, opensAtEveryEleventhTapOnNothing) {
    startAsDeveloper();
    // 22 taps open it twice, at 11 and at 22, so the counting goes on after the first time. The
    // window is closed after each tap, or the one from tap 11 would still be found at tap 12.
    for (int tap = 1; tap <= 22; tap++) {
        CheatManager::instance().onFieldMisclickHandler();
        game.run(0.1);
        ASSERT_EQ(isOpen(), tap % 11 == 0) << tap;
        WindowsManager::instance().closeAll();
        game.runUntil([] { return !isOpen(); });
    }
}

TEST_F(Console, givesGoodsAndLevelsThatLast) {
    startAsDeveloper();
    type("setUserLevel", {"12"});
    type("setVipLevel", {"99"});
    type("addItem", {"product_wheat", "7"});
    // Far more than the player has; the coins must end at 0 and not below.
    type("addItem", {"coins", "-99999"});
    CheatManager::instance().activateHideOfferMode();
    game.settle();
    // The first round looks at the running game. The restart sits in the loop's step, so the
    // second looks at what was saved.
    for (int run = 1; run <= 2; run++, restart()) {
        EXPECT_EQ(player().level, 12);
        EXPECT_TRUE(VipManager::instance().isLevelReached());
        EXPECT_EQ(StorageManager::instance().getItemQuantity(
                      GameContext::dynamicConfig->getItemMetaByName("product_wheat")->id),
                  7);
        EXPECT_EQ(player().game_coins, 0);
        EXPECT_TRUE(CheatManager::instance().hideOfferMode());
        EXPECT_FALSE(LevelUpManager::instance().isInProcess() || game.wasRefused());
    }
}

TEST_F(Console, clearsAndResetsTheEstate) {
    startAsDeveloper();
    // Gives two answers about the freshly loaded estate: whether a garden bed is there, and
    // whether any fog is.
    const auto after = [&](std::string_view cheat) {
        CheatManager::cheat(cheat);
        game.settle();
        restart();
        game.settle();
        const WorldObjects& objects = GameContext::world->objects;
        return std::pair(objects.getFirstByItemName("garden_bed") != nullptr,
                         !objects.objectsFogItems.empty());
    };
    // The order matters, as each cheat works on what the last one left: the clearing removes bed
    // and fog, the reset brings both back, and the fog then goes and returns while the bed stays.
    EXPECT_EQ(after("clear_field"), std::pair(false, false));
    EXPECT_EQ(after("reset_location_field"), std::pair(true, true));
    EXPECT_EQ(after("unmark_fog"), std::pair(true, false));
    EXPECT_EQ(after("mark_fog"), std::pair(true, true));
}

TEST_F(Console, tellsWhatIsWrongWithWhatWasTyped) {
    startAsDeveloper();
    EXPECT_EQ(type("setUserLevel", {"ten"}), "\"ten\" is not a whole number.");
    EXPECT_EQ(type("addItem", {"product_wheat"}), "A number is missing.");
    EXPECT_EQ(type("addItem", {"unicorn", "1"}), "There is no item \"unicorn\".");
    EXPECT_EQ(type("setDragVelocity", {"NaN"}), "\"NaN\" is not a number.");
    // -5 is a proper whole number, so it passes the reading and the complaint comes from the task
    // instead.
    EXPECT_EQ(type("completeTask", {"-5"}), "Task isn`t active.");
    // An unknown command gives the same empty answer as one that worked.
    EXPECT_EQ(type("dance"), "");
    EXPECT_FALSE(game.wasRefused());
    EXPECT_EQ(type("setDragVelocity", {"0.5"}), "");
    // 0.5 has an exact float value, so it can be compared without a tolerance.
    EXPECT_EQ(GameContext::world3D->controller.tuning.dragVelocity, 0.5f);
}

TEST_F(Console, isRefusedByTheServerToWhoeverOnlyClaimsToBeADeveloper) {
    game.start();
    game.settle();
    // The client already holds the command back, so the server has nothing to refuse.
    type("setUserLevel", {"12"});
    EXPECT_FALSE(game.wasRefused()) << "nothing was sent";
    // Changes the client's copy alone. The command is now sent, and the server goes by its own
    // knowledge of the player.
    player().isDeveloper = true;
    type("setUserLevel", {"12"});
    EXPECT_TRUE(game.wasRefused());
    restart();
    // The level comes from the server again, which never accepted the 12.
    EXPECT_EQ(player().level, 1);
}

TEST_F(Console, newLevelsOfBothKindsComeOneAfterTheOtherAndGiveTheEstateBack) {
    startAsDeveloper();
    type("addVipPoints", {"400"});
    type("addItem", {"exp", "20"});
    // The check inside runs each time the condition is asked, so an overlap at any of those
    // moments fails the test. Closing the windows each time lets one celebration end and the next
    // begin.
    game.runUntil([] {
        EXPECT_FALSE(VipManager::instance().isInProcess() && LevelUpManager::instance().isInProcess());
        WindowsManager::instance().closeAll();
        return player().vipLevel == 2 && player().level == 2;
    });
    game.settle();
    game.run(2);
    EXPECT_FALSE(VipManager::instance().isInProcess() || game.wasRefused());
    // Both the world and the top panel must be usable again, or the player would be stuck after
    // the last window.
    EXPECT_TRUE(GameContext::world3D->controller.enabledWorld());
    EXPECT_TRUE(UIContext::instance().currentTopHUD->view()->active());
}

}  // namespace
}  // namespace wrenholt
