// The tools that no screen of the estate's own offers.

#include "display/tools/buy_tools.h"
#include "display/tools/friend_tool.h"
#include "estate_test.h"

namespace wrenholt {
namespace {

// Tells what it is asked to do.
struct Listener : ObjectBase {
    using ObjectBase::ObjectBase;
    void executeSmartAction(const ParametersCollection& parameters) override { calls.push_back(parameters); }
    std::vector<ParametersCollection> calls;
};

struct Modes : EstateTest {
    // This body runs before the items below are destroyed, whereas the game, a member of the base,
    // would end only after them.
    ~Modes() override { game.end(); }  // before the items of its objects go

    // Registers the object directly, without a command to the server, so the definition may hold
    // just the keys that a test needs. The base's smart action is replaced, so a call leaves no
    // trace but its record.
    Listener& listener(const Point& tile, std::string_view definition) {
        const auto object = std::make_shared<Listener>(items.emplace_back(tessel::Json::parse(definition)));
        object->init(WorldObjectsManager::instance().getNextFreeId());
        object->setPosition(meadow.x + tile.x, meadow.y + tile.y);
        object->setState(0);
        world().registerObject(object);
        return *object;
    }

    // It is a list because its elements stay where they are when it grows; a vector could move the
    // items that earlier objects still use.
    std::list<ItemMeta> items;
};

TEST_F(Modes, pickUpAndPutDownTapByTap) {
    ObjectBase& bench = create("bench", {1, 1});
    tools().setRotateAction();
    tap(pixel({1, 1}));
    moveTo(pixel({3, 4}), 20);
    tap(pixel({3, 4}));
    game.run(0.5);
    // This takes the bench up again. The change of tool two lines on comes while it is carried
    // towards {1, 1}, and must leave it at {3, 4}, where it was last put down.
    tap(pixel({3, 4}));
    moveTo(pixel({1, 1}), 20);
    tools().setDefaultAction();
    EXPECT_EQ(placeOf(bench), (Point{3, 4}));
    // A new bench is one tile wide and covers {1, 1} and {1, 2}, so a width of 2 shows that it has
    // been turned.
    EXPECT_EQ(bench.fieldWidth(), 2);
}

TEST_F(Modes, haveACursorAndRefuseWhatTheyAreNotFor) {
    listener({2, 2}, R"({"itemName": "rock", "selectable": true})");
    const auto cursors = [] {
        return UIContext::instance().staticsGui->getChild("action_cursor")->children().size();
    };
    using Tools = WorldUserActionManager;
    for (const auto& [start, refusal] : {std::pair{&Tools::setMoveAction, "msgCantMoveObject"},
                                         {&Tools::setRotateAction, "msgCantRotateObject"},
                                         {&Tools::setSellAction, "msgCantSellObject"},
                                         {&Tools::setShedAction, "msgCantMoveObjectToShed"}}) {
        (tools().*start)();
        tap(pixel({2, 2}));
        EXPECT_TRUE(isTold(refusal)) << refusal;
        game.run(0.6);
        EXPECT_FALSE(hasSmartTool());
        // No default tool comes between two rounds, so a count of one also shows that the former
        // tool took its cursor away.
        EXPECT_EQ(cursors(), 1);
    }
    tools().setDefaultAction();
    game.run(0.1);
    EXPECT_EQ(cursors(), 0);
}

TEST_F(Modes, buyAtEveryTap) {
    moveTo(pixel({1, 1}));
    tools().setAction(std::make_unique<WrenholtUserActionBuy>(item("lamp_1")));
    const int before = WorldObjectsManager::instance().lastItemId();
    // The second tap falls on the lamp that the first has placed and must buy nothing: three taps,
    // two new ids.
    for (const Point& tile : {Point{2, 2}, Point{2, 2}, Point{4, 2}})
        tap(pixel(tile));
    EXPECT_EQ(WorldObjectsManager::instance().lastItemId(), before + 2);
}

TEST_F(Modes, clickEverFasterWhileThePointerRests) {
    Listener& drum = listener({2, 2}, R"({"superClass": "clicker_object", "selectable": true})");
    const auto quantity = [&](size_t call) { return drum.calls.at(call).get("quantityForTick", 0); };
    press(pixel({2, 2}));
    // The press itself may have reached the drum already. After this, index 0 is the first call of
    // the clicker tool.
    drum.calls.clear();
    tools().setClickerObjectAction(drum, "hand");
    game.run(15);
    // Pairs of call and amount: call 4 brings 1, call 5 brings 2, call 49 brings 1000. As at()
    // throws beyond the end, this also demands at least 50 calls within the 15 seconds.
    for (const auto& [call, expected] : {std::pair{0, 0}, {4, 1}, {5, 2}, {10, 4}, {49, 1000}})
        EXPECT_EQ(quantity(call), expected) << call;

    moveTo(pixel({4, 4}), 10);
    // From here on a single call is expected: none in the second away from the drum, one after the
    // return, none after the release. Its amount of 1 shows that the pace has started over.
    drum.calls.clear();
    game.run(1);
    moveTo(pixel({2, 2}), 10);
    game.run(0.3);
    release();
    game.run(1);
    ASSERT_EQ(drum.calls.size(), 1);
    EXPECT_EQ(quantity(0), 1);
    EXPECT_TRUE(hasSmartTool());
}

TEST_F(Modes, chooseOnlyWhatTheHelperCanRemove) {
    Listener& mill = listener({0, 0}, R"({"itemName": "sawmill"})");
    Listener& oak = listener({2, 2}, R"({"canBeRemovedBy": {"factories": "quarry,sawmill"}})");
    listener({4, 4}, R"({"canBeRemovedBy": {"factories": "quarry"}})");
    tools().setAction(std::make_unique<WrenholtUserActionChoose>(mill));
    // The wrong object comes first: the tool has to ignore it and stay ready for the oak.
    tap(pixel({4, 4}));
    tap(pixel({2, 2}));
    ASSERT_EQ(mill.calls.size(), 1);
    EXPECT_EQ(mill.calls[0].get<ObjectBase*>("target"), &oak);
}

TEST_F(Modes, letAVisitorDoNothing) {
    Listener& weed = listener({2, 2}, R"({"superClass": "wild_object_base", "selectable": true})");
    // From here on the farm belongs to somebody else, so even a request for the sell tool must end
    // in the visitor's tool.
    UserManager::instance().setupSceneOwnerInfo(GameUser::get("4711").farmID());
    tools().setDefaultAction();
    tools().setSellAction();
    EXPECT_TRUE(dynamic_cast<WrenholtUserFriendAction*>(tools().currentAction()));
    tap(pixel({2, 2}));
    tap(pixel({2, 2}));
    EXPECT_TRUE(weed.calls.empty());
    EXPECT_TRUE(isTold("neighbour_object_error"));
}

}  // namespace
}  // namespace wrenholt
