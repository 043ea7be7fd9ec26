/*
 * Tests the queue that makes the avatar walk to an object, work there for a while and then carry
 * out the command. Commands go in through the queue, simulated frames move the avatar, and
 * counting trees record when a pick is really carried out. The cases then disturb this path by
 * later taps, removed objects, a full stop and an action that waits for an answer. Avatars are
 * loaded from server-like XML, and the last test checks that they survive being loaded and written
 * again.
 */
#include "objects/characters/avatar_actions_queue.h"

#include "core/commands/game_action_processor.h"
#include "core/commands/game_actions.h"
#include "display/world/world_test.h"
#include "objects/characters/avatar_manager.h"

namespace wrenholt {
namespace {

struct Tree : ObjectBase {
    using ObjectBase::ObjectBase;
    // Replaces the real harvest by a counter, so tests see the moment and number of the picks.
    void processLocalPick(GameAction&) override { picked++; }
    bool objectActionStatus(const ActionsQueue&, std::string_view) const override { return true; }
    // A fraction on purpose: the queue works in whole seconds, so 2.7 becomes 2, and the tolerance
    // of 0.25 would reject 2.7.
    float getAvatarTimeForAction(const GameAction&) const override { return 2.7f; }

    int picked = 0;
};
struct Bed : Tree {
    using Tree::Tree;
    // No walk is needed for this kind, so a pick runs at once and does not join the avatar's
    // queue.
    bool isMoveCommandForObject(const GameAction&) const override { return false; }
};

struct AvatarQueueTest : WorldTest {
    AvatarQueueTest() {
        // The classes are added before the items that name them as superClass.
        ObjectManager::instance().add<Tree>("Tree");
        ObjectManager::instance().add<Bed>("Bed");
        define(R"({"farmer": {"id": 100000, "superClass": "game_avatar_base"},
                   "foreman": {"id": 100001, "superClass": "game_avatar_base"},
                   "tree": {"superClass": "tree"}, "bed": {"superClass": "bed"}})");
        loadHeroes(R"(<farmer id="100000" x="1" y="1" sex="2"/>)");
        GameActionProcessor::instance().initCommandsQueue(std::make_unique<AvatarActionsQueue>());
        queue().enable = true;
    }

    // Wraps the heroes as a server answer, so the manager reads them along its usual path.
    static void loadHeroes(const std::string& heroes) {
        GameAction answer;
        answer.xml = XmlDocument::fromText("<answer><heroes>" + heroes + "</heroes></answer>");
        AvatarManager::instance().loadState(answer);
    }
    static AvatarActionsQueue& queue() {
        return dynamic_cast<AvatarActionsQueue&>(GameActionProcessor::actionsQueue());
    }
    static GameAvatarBase& avatar() { return *AvatarManager::instance().currentAvatar(); }
    Tree& plant(const char* name, int x, int y) { return dynamic_cast<Tree&>(put(name, x, y)); }
    static void pick(Tree& tree) {
        queue().enqueueActionWithObject(Command::PICK, &tree, {{"itemID", tree.objectDBID()}});
    }
    static void tap(int x, int y) {
        queue().enqueueActionWithObject(Command::AVATAR_MOVE, &avatar(), {{"x", x}, {"y", y}});
    }
    // The seconds until it is so.
    template <class Test>
    double until(Test test) {
        // Gives up after about 60 simulated seconds, so a condition that never holds fails the
        // following check instead of hanging.
        double seconds = 0;
        for (; seconds < 60 && !test(); seconds += 0.1)
            frames.run(0.1);
        return seconds;
    }
};

TEST_F(AvatarQueueTest, worksWhereItIsNeeded) {
    Tree& tree = plant("tree", 11, 1);
    pick(tree);
    pick(tree);
    EXPECT_TRUE(queue().objectInQueue(&tree));
    EXPECT_EQ(queue().getObjectTotalAvatarCommands(&tree), 2);
    // The pick must set him moving at once, otherwise this wait would be 0 and miss the lower
    // limit of 1.5.
    const double walk = until([] { return !avatar().isMoving(); });
    EXPECT_TRUE(avatar().isNeighbourToObject(tree));
    EXPECT_GT(walk, 1.5);
    EXPECT_EQ(tree.picked, 0);
    EXPECT_NEAR(until([&] { return tree.picked == 1; }), 2, 0.25) << "whole seconds";
    // The second pick starts where the first ended, so it takes the work time alone, without a
    // walk.
    EXPECT_NEAR(until([&] { return tree.picked == 2; }), 2, 0.25) << "he is there already";
    EXPECT_FALSE(queue().hasAvatarCommandsQueue());

    Tree& bed = plant("bed", 1, 14);
    pick(bed);
    EXPECT_EQ(bed.picked, 1) << "that needs nobody";
}

TEST_F(AvatarQueueTest, goesToWhereThePlayerTappedLast) {
    for (const Point& place : {Point{5, 1}, Point{1, 9}, Point{9, 9}, Point{6, 6}})
        tap(place.x, place.y);
    std::vector<Point> stands;
    until([&] {
        const GameAvatarBase& farmer = avatar();
        // He stands when his position equals his destination, so tiles he merely passes are not
        // noted.
        if (farmer.getPosition2D() == farmer.destination()) stands.push_back(farmer.getPosition2D());
        return !queue().hasAvatarCommandsQueue();
    });
    EXPECT_EQ(stands.front(), (Point{5, 1}));
    EXPECT_EQ(avatar().getPosition2D(), (Point{6, 6}));
    // The first walk is finished, and of the waiting taps only the last remains: 5,1 and 6,6 are
    // reached, 1,9 and 9,9 are dropped.
    EXPECT_EQ(std::set(stands.begin(), stands.end()).size(), 2);
}

TEST_F(AvatarQueueTest, dropsWhatIsNotWantedAnyMore) {
    Tree &tree = plant("tree", 11, 1), &other = plant("tree", 1, 11);
    pick(tree);
    pick(other);
    frames.run(0.1, 3);
    // The commands are withdrawn before the tree is removed, while he is still walking to it; the
    // other tree's command stays queued.
    queue().removeCommandsForObject(&tree, ActionsQueue::StopAnimation::yes);
    world->removeObject(tree);
    until([&] { return other.picked > 0; });
    EXPECT_EQ(other.picked, 1);

    pick(plant("tree", 11, 5));
    frames.run(0.1, 3);
    GameActionProcessor::instance().stopGameActions();
    EXPECT_FALSE(queue().hasAvatarCommandsQueue());
    EXPECT_FALSE(avatar().isMoving());
    tap(3, 3);
    until([] { return !queue().hasAvatarCommandsQueue(); });
    EXPECT_EQ(avatar().getPosition2D(), (Point{3, 3})) << "he listens again";
}

TEST_F(AvatarQueueTest, survivesAnObjectThatGoesWhileHeWalksToIt) {
    Tree &tree = plant("tree", 11, 1), &next = plant("tree", 1, 11);
    pick(tree);
    pick(next);
    frames.run(0.1, 3);
    // Here the queue is not told beforehand. It has to cope with the lost target and go on to the
    // next.
    world->removeObject(tree);
    until([&] { return next.picked > 0; });
    EXPECT_EQ(next.picked, 1);
}

TEST_F(AvatarQueueTest, holdsUpNothingThatWaitedForAnAnswer) {
    Tree &tree = plant("tree", 2, 1), &next = plant("tree", 11, 1), &bed = plant("bed", 1, 14);
    // The handler stands for an action still waiting for its answer. Meanwhile the avatar finishes
    // his work at the tree, but neither that pick nor the bed's may be carried out until the
    // handler returns.
    GameActions::instance().add("ask", {}, [&](GameAction&) {
        pick(bed);
        until([&] { return queue().getObjectTotalAvatarCommands(&tree) == 0; });
        EXPECT_EQ(tree.picked + bed.picked, 0);
    });
    pick(tree);
    pick(next);
    queue().enqueueAction("ask");
    // Both held picks are made up for before enqueueAction returns, with no further frames.
    EXPECT_EQ(tree.picked, 1);
    EXPECT_EQ(bed.picked, 1);
    EXPECT_TRUE(queue().hasAvatarCommandsQueue()) << "he is on his way to the next one";
}

TEST_F(AvatarQueueTest, keepsTheAvatars) {
    const GameAvatarBase* farmer = &avatar();
    EXPECT_TRUE(farmer->skin().isMale());
    EXPECT_TRUE(farmer->isPlayerAvatar());
    loadHeroes(R"(<farmer id="100000" avatar_name="@QW5u" x="2" y="3"/>)");
    // An unknown hero is passed over, and the known farmer is updated in place: place and skin
    // change, the address does not.
    loadHeroes(R"(<nobody id="7"/><farmer id="100000" x="2" y="3" sex="1"/>)");
    EXPECT_EQ(&avatar(), farmer);
    EXPECT_EQ(farmer->getPosition2D(), (Point{2, 3}));
    EXPECT_FALSE(farmer->skin().isMale());

    AvatarManager& avatars = AvatarManager::instance();
    EXPECT_EQ(avatars.createTaskSupplierAvatar(), avatars.createTaskSupplierAvatar());
    XmlElement heroes("heroes");
    avatars.writeState(heroes);
    const std::string written = heroes.toString();
    EXPECT_EQ(written.find("avatar_name"), std::string::npos) << "he has lost that of his host";
    // Cuts off the 8 characters of the opening heroes tag and the 9 of the closing one, 17
    // together, because loadHeroes adds its own.
    loadHeroes(written.substr(8, written.size() - 17));
    // Writes into the element already filled, so equal text also shows that old entries are
    // replaced, not doubled.
    avatars.writeState(heroes);
    EXPECT_EQ(heroes.toString(), written);
}

}  // namespace
}  // namespace wrenholt
