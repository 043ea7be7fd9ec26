/*
 * Drives character minds with and without a walking body. A mind gathers conditions and signals on
 * each tick, keeps its schedule until an interrupt applies, and then selects a new one. Counters
 * in a small test mind make ticks and selections visible, while longer tests let real tasks move a
 * character through simulated frames.
 */
#include "objects/characters/ai_base.h"

#include "display/world/world_test.h"
#include "objects/characters/search_items_ai.h"

namespace wrenholt {
namespace {

// Counts its schedules, and says what holds.
struct Mind : AiBase {
    // The only task waits for an interrupt, so a schedule ends either because rain is signalled or
    // because day is no longer reported.
    std::shared_ptr<AiSchedule> selectNewSchedule(AiContext&) override {
        schedules++;
        auto schedule = std::make_shared<AiSchedule>();
        schedule->addInterrupts({"rain"});
        schedule->addInterrupts({"day"}, AiSchedule::Interrupt::ifNotTrue);
        schedule->add<AiTaskWaitForInterrupt>();
        return schedule;
    }
    // Day is a condition and is reported anew on each tick while it lasts. Rain is a signal, and
    // the exchange clears the flag so that one cloud gives one signal.
    void gatherConditions(AiContext& context) override {
        ticks++;
        if (isDay) context.conditions.push_back("day");
        if (std::exchange(seesCloud, false)) context.signals.push_back("rain");
    }

    bool isDay = true, seesCloud = false;
    int ticks = 0, schedules = 0;
};

struct AiTest : WorldTest {
    AiTest() { define(R"({"hen": {"superClass": "character_object_base"}, "rock": {}})"); }
    CharacterObjectBase& hen(int x, int y) { return dynamic_cast<CharacterObjectBase&>(put("hen", x, y)); }
};

TEST_F(AiTest, keepsItsScheduleUntilSomethingInterrupts) {
    const auto mind = std::make_shared<Mind>();
    const auto schedulesAfter = [&](int ticks) {
        for (int i = 0; i < ticks; i++)
            mind->execute();
        return mind->schedules;
    };
    EXPECT_EQ(schedulesAfter(3), 1);
    // The signal is raised during the fourth tick, which still ends with one schedule; the fifth
    // tick selects the second.
    mind->seesCloud = true;
    EXPECT_EQ(schedulesAfter(1), 1);
    EXPECT_EQ(schedulesAfter(1), 2) << "a signal holds in the next tick";
    EXPECT_EQ(schedulesAfter(3), 2) << "and only then";
    mind->isDay = false;
    // Without day each tick interrupts the schedule just chosen, so two ticks raise the count from
    // 2 to 4.
    EXPECT_EQ(schedulesAfter(2), 4);
}

TEST_F(AiTest, ticksUntilItsCharacterLosesIt) {
    CharacterObjectBase& character = hen(1, 1);
    const auto mind = std::make_shared<Mind>();
    character.setAi(mind);
    mind->run(0.2f);
    frames.run(0.1, 9);
    EXPECT_EQ(mind->ticks, 0) << "it wakes up after a second";
    frames.run(0.1, 12);
    // By now 2.1 seconds have passed. Less the first second, 1.1 seconds at 0.2 each make about 5
    // ticks, with one of tolerance for frame rounding.
    EXPECT_NEAR(mind->ticks, 5, 1);
    const int ticks = mind->ticks;
    // The test still owns the mind, so a timer left running would go on counting here.
    character.setAi(nullptr);
    frames.run(0.1, 20);
    EXPECT_EQ(mind->ticks, ticks);
}

TEST_F(AiTest, outlivesAWalkThatIsCutShort) {
    CharacterObjectBase& character = hen(1, 1);
    character.setAi(std::make_shared<Mind>());
    // The optional tells a callback that was not called from one called with false; stopMove must
    // call it before returning.
    std::optional<bool> arrived;
    character.moveToPosition({6, 1}, [&](bool success, const Point&) { arrived = success; });
    character.stopMove(MobileObjectBase::Arrived::no);
    EXPECT_EQ(arrived, false);
    EXPECT_FALSE(character.isMoving());
    EXPECT_TRUE(character.ai());
}

TEST_F(AiTest, doesOneTaskAfterTheOther) {
    CharacterObjectBase& character = hen(1, 1);
    const ObjectBase& rock = put("rock", 8, 8);
    AiContext context;
    AiSchedule schedule;
    int arrivals = 0;
    schedule.add<AiTaskGoToPosition>(character, Point{4, 1});
    schedule.add<AiTaskGoToObject>(character, rock, AiCharacterTask::Pace::run, [&] { arrivals++; });
    // A radius of 0 adds no stop, and the rectangle of one tile in the next task fixes its random
    // goal at 2,9.
    schedule.add<AiTaskWander>(character, 0);
    schedule.add<AiTaskWander>(character, 1, Rectangle{2, 9, 1, 1});
    schedule.add<AiCharacterPlayAnimation>(character, "eat", 0.5f);
    std::vector<Point> stands;
    for (int i = 0; i < 100 && !schedule.isCompleted(context); i++) {
        schedule.execute(context);
        frames.run(0.1);
        // A place is noted when the character rests on a tile other than the last noted one. The
        // rock itself is at 8,8, so the second stop is its neighbour 7,7.
        if (!character.isMoving() && (stands.empty() || stands.back() != character.getPosition2D()))
            stands.push_back(character.getPosition2D());
    }
    EXPECT_TRUE(schedule.isCompleted(context));
    EXPECT_THAT(stands, testing::ElementsAre(Point{4, 1}, Point{7, 7}, Point{2, 9}));
    EXPECT_EQ(arrivals, 1);
}

TEST_F(AiTest, searchesWhereNobodyElseDoes) {
    Location island{0, "island", 70, 60, {ground({0, 0, 70, 60})}, {}, {0, 0}};
    goTo(island);
    std::vector<CharacterObjectBase*> characters;
    for (int i = 0; i < 4; i++) {
        characters.push_back(&hen(30 + i, 30));
        characters.back()->setAi(std::make_shared<SearchItemsAi>(*characters.back()));
    }
    // The minds run in turn, so a later one can take account of those already walking. The set
    // merges equal goals: a size of 3 needs three characters with different ones.
    std::set<Point> destinations;
    for (CharacterObjectBase* character : characters) {
        character->ai()->execute();
        if (character->isMoving()) destinations.insert(character->destination());
    }
    EXPECT_EQ(destinations.size(), 3) << "there are only three places";
}

}  // namespace
}  // namespace wrenholt
