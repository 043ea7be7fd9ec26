#include "core/commands/game_actions.h"
#include "support/two_players.h"

namespace wrenholt {
namespace {

// One server plays for everybody, so a single broken client mustn't end it.
TEST_F(TwoPlayers, noCommandEndsTheServer) {
    URLVariables bare;
    int count = 0;
    for (const std::string& name : GameActions::instance().names())
        if (name != Command::DESTROY_USER) bare.set(fmt::format("data_cmd[{}][command]", count++), name);
    EXPECT_GT(count, 200);

    const XmlDocument answer = PlayerByHand(game, "Eve").send(Command::SAVE_GAME, bare);
    EXPECT_TRUE(answer.findElement("game_data").hasAttribute("server_time"));
}

}  // namespace
}  // namespace wrenholt
