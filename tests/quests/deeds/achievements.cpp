// The achievements of the content, tier by tier.

#include "core/startup/shortcuts.h"
#include "economy/rewards/achievements/achievement_manager.h"
#include "guidance/cheats/cheat_manager.h"
#include "quests/tasks/task_base.h"
#include "quests/tasks/task_manager.h"
#include "support/running_game.h"

namespace wrenholt {
namespace {

// Every test here drives a whole game that the constructor has started and settled. The usual path
// is to raise the level, look an achievement up by name, feed its current task and read back
// state, texts and medals from the manager.
struct Achievements : testing::Test {
    using enum AchievementTaskState;
    using Medal = AchievementTaskIconDataState;

    Achievements() {
        game.serverOptions.developer = true;
        game.start();
        game.settle();
    }

    // The answer replaces every task.
    void reachLevel(const char* level) {
        CheatManager::instance().performCustomCommand("setUserLevel", {level});
        game.settle();
    }
    static AchievementManager& all() { return AchievementManager::instance(); }
    // Looks at the achievement name of the first task, not at the shown title. An unknown name
    // throws, so a test never works on a null.
    static AchievementIconData& named(std::string_view name) {
        for (const auto& achievement : all().achievementsData())
            if (achievement->getFirstTask().taskData().achievement == name) return *achievement;
        throw std::logic_error("There is no such achievement");
    }
    // Recalculates before it reads, so a flag set directly, like isNeedHelp below, shows in the
    // result.
    static AchievementTaskState stateOf(AchievementIconData& achievement) {
        achievement.updateCurrentTaskState();
        return achievement.state();
    }

    RunningGame game;
};

TEST_F(Achievements, tellWhyTheyAreLocked) {
    EXPECT_TRUE(std::ranges::is_sorted(all().achievementsData(), {}, &AchievementIconData::requiredLevel));
    EXPECT_THROW(named("cinema_fan"), std::logic_error) << "there are no videos at his level";
    AchievementIconData& weaver = named("weaver");
    EXPECT_EQ(stateOf(weaver), LOCKED);
    EXPECT_EQ(weaver.getAchievementRequiredText(), "This becomes available at level 7.");
    EXPECT_EQ(named("steady_hand").getAchievementRequiredText(), "First complete the task “A day’s work”.");
    // The flag goes together with the lock: LOCKED becomes LOCKED_NEED_HELP, and once level 7
    // opens the achievement the same flag gives NEED_HELP.
    weaver.isNeedHelp = true;
    EXPECT_EQ(stateOf(weaver), LOCKED_NEED_HELP);
    reachLevel("7");
    EXPECT_EQ(stateOf(weaver), NEED_HELP);
    EXPECT_EQ(weaver.goalDescription(), "Weave 5\nbolts of cloth");
}

TEST_F(Achievements, loseNothingThatIsDoneBeforeAMedalIsTaken) {
    reachLevel("7");
    // One cloth is collected while no medal is taken yet. Each tier must count it, so the later
    // ones start from 1 and not from 0.
    TaskManager::instance().generateFakeEventAction("factory_collect_product", "product_cloth");
    game.settle();
    for (const TaskBase* tier : named("weaver").achievementsTasks())
        EXPECT_EQ(tier->goalCurrent(0), 1) << tier->taskTitle();
}

TEST_F(Achievements, goOnTierByTierToTheCup) {
    reachLevel("7");
    AchievementIconData& weaver = named("weaver");
    // Takes one tier. Trying to complete it before its goal is met must change nothing; then the
    // full count is added, one achievement asks for attention, and completing it clears that. The
    // tier is fetched anew on each call because the current task moves on.
    const auto earn = [&] {
        TaskBase& tier = weaver.getCurrentTask();
        all().tryCompleteCurrentTask(tier, {});
        EXPECT_FALSE(tier.isTaskCompleted());
        tier.sendGoalIncCounter(0, weaver.requireGoalCount());
        EXPECT_EQ(all().getAchievementsCountRequiredAttention(), 1);
        all().tryCompleteCurrentTask(tier, {});
        game.settle();
        EXPECT_EQ(all().getAchievementsCountRequiredAttention(), 0);
    };
    // Tiers count from 0, and picture needs to be only a part of the path. The medals are fetched
    // again each time, since earn() changes them.
    const auto expectMedal = [&](int tier, Medal state, std::string_view picture, float width) {
        const AchievementTaskIconData medal = all().getAchievementTasksImageIconData(weaver).at(tier);
        EXPECT_EQ(medal.state, state);
        EXPECT_NE(medal.iconImagePath.find(picture), std::string::npos) << medal.iconImagePath;
        EXPECT_EQ(medal.iconImageSize.width, width);
    };

    earn();
    EXPECT_EQ(weaver.name(), "Weaver II");
    expectMedal(0, Medal::COMPLETED_SIMPLE, "achievements/gold_medal", 51);
    expectMedal(1, Medal::ACTIVE_SIMPLE, "achievements/brown_medal", 64);
    expectMedal(2, Medal::DISABLED_GOLD, "achievements/cup", 64);

    // With the third tier taken there is no next one, so the name stays at “Weaver III” and the
    // state is COMPLETE.
    earn();
    earn();
    EXPECT_EQ(weaver.name(), "Weaver III");
    EXPECT_EQ(stateOf(weaver), COMPLETE);
    expectMedal(2, Medal::COMPLETED_GOLD, "achievements/gold_cup", 64);
}

}  // namespace
}  // namespace wrenholt
