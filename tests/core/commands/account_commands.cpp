/*
 * Checks that choosing another language makes the engine restart, and that the choice is still in
 * force by then.
 */
#include "core/localization/localization_manager.h"
#include "support/running_game.h"

namespace wrenholt {
namespace {

TEST(AccountCommands, startTheGameAnewInTheLanguageThatWasChosen) {
    RunningGame game;
    game.start();
    GameContext::text->changeGameLocale("de_DE");
    game.runUntil([] { return tessel::Engine::instance().restarting(); });
    EXPECT_EQ(GameContext::text->getUserLocale(), "de_DE");
}

}  // namespace
}  // namespace wrenholt
