/*
 * Plays a whole game and checks when a buff's icon drops from the avatar. The game starts as a
 * developer's, and cheats then set the level and hand out items before each buff is asked for its
 * icon. The last part taps an offered buff, waits for its window, and restarts to see that the
 * offer has outlived the session.
 */
#include "economy/buffs/buff_manager.h"
#include "guidance/cheats/cheat_manager.h"
#include "support/running_game.h"

namespace wrenholt {
namespace {

TEST(BuffOffers, dropTwiceInARunForBuffsThatThePlayerLacks) {
    RunningGame game;
    game.serverOptions = {.developer = true};
    game.start();
    // Each cheat is saved and given half a second, so windows that it calls up are open by the
    // time they are closed.
    const auto cheat = [&](const char* name, const CheatManager::Arguments& values) {
        CheatManager::instance().performCustomCommand(name, values);
        game.save();
        game.run(0.5);
        WindowsManager::instance().closeAll();
        game.runUntil([] { return !WindowsManager::instance().activeWindow(); });
    };
    const auto drops = [](const char* type) {
        BuffItemBase& buff = *BuffManager::instance().findBuff(type);
        buff.dropBuffIconFromAvatar();
        return buff.triggerItemDropped();
    };
    EXPECT_FALSE(drops("coins_buff")) << "too early";
    cheat("setUserLevel", {"5"});
    cheat("addItem", {"exp_buff_1", "1"});
    EXPECT_FALSE(drops("exp_buff")) << "he has one";
    EXPECT_TRUE(drops("coins_buff"));
    EXPECT_TRUE(drops("craft_buff"));
    EXPECT_FALSE(drops("energy_max_buff"));

    // The tap comes while another command waits for its answer.
    GameActionProcessor::actionsQueue().enqueueAction(Command::SAVE_GAME);
    BuffManager::instance().findBuff("coins_buff")->runBuffTrigger();
    game.runUntil([] { return WindowsManager::instance().hasOpenedWindow(Windows::BuyBuffWindow); });
    game.end();
    game.start();
    EXPECT_TRUE(BuffManager::instance().findBuff("coins_buff")->isOfferedState());
}

}  // namespace
}  // namespace wrenholt
