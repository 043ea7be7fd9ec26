/*
 * Sets a helper to work, lets a day pass without any request, and checks in the next answer that
 * the work was done meanwhile.
 */
#include "support/two_players.h"

namespace wrenholt {
namespace {

TEST(WhileAway, theWoodcutterFellsHisTree) {
    constexpr int tree = 146;
    RunningGame game;
    game.serverOptions.developer = true;
    game.start();
    PlayerByHand walt(game, "Walt");
    walt.send(Command::DEVELOPER_CHEAT_ACTION, {{"cheat_cmd", "set_user_level"}, {"level", 9}});
    walt.send(Command::CREATE, {{"className", "woodcutter_helper"}, {"x", 329}, {"y", 303}});
    XmlDocument state = walt.send(Command::GET_USER_DATA);
    // Looks into state anew at each call, so after the second fetch it gives the hut as it is
    // then.
    const auto hut = [&] { return state.findElement("field").getChildByName("woodcutter_helper"); };
    walt.send(Command::START_REMOVE_WILD_OBJ_BY_FACTORY,
              {{"factoryID", hut().get("id")}, {"targetID", tree}});

    tessel::Clock::instance().jump(24 * 60 * 60);
    state = walt.send(Command::GET_USER_DATA);

    // The tree must have left the field and its yield of three entries must lie in the hut.
    EXPECT_EQ(hut().get<tessel::Json>("barn_data").size(), 3);
    for (const XmlElement& object : state.findElement("field").childrens())
        EXPECT_NE(object.get("id", 0), tree);
}

}  // namespace
}  // namespace wrenholt
