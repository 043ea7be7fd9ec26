/*
 * Leads the tutor manager through two small tutorials whose steps only note in one string that
 * they started or stopped. A test first hands over the server's record with recorded(), which sets
 * the manager going, then finishes steps by playing the command, and compares the notes and the
 * coins. The fixture switches the actions queue on, as in the client; the last test switches it
 * off to get the server's behaviour, where progress is kept but no step is shown.
 */
#include "guidance/tutorial/tutor_manager.h"

#include "../../economy/rewards/rewards_test.h"
#include "core/commands/game_action_processor.h"
#include "tessel/base/errors.h"

namespace wrenholt {
namespace {

const std::string lastStep(TutorManager::BASE_TUTOR_IS_FINISHED_ID);

// Writes down when it starts and stops.
struct NotedStep : ITStep {
    NotedStep(std::string name, std::string& notes) : name(std::move(name)), notes(notes) {}
    std::string_view id() const override { return name; }
    // The space after the name is part of the strings that the tests expect.
    void start() override { notes += name + " "; }
    void stop() override { notes += "stop "; }

    std::string name;
    // Shared with the fixture, so the notes of different steps stand in the order of the calls.
    std::string& notes;
};

struct Tutorial : RewardsTest, tessel::Trackable {
    Tutorial() {
        // The order here is the order in which the steps must be finished.
        add("btf", {"letter", "chest", lastStep});
        add("rtt", {"dig", "brush"});
        config()
            .gameSettingsData.child("tutor_step_rewards")
            .set("letter", Json::parse(R"([{"drop": {"rewards": )" + drops("coins 5") + "}}]"));
        GameActionProcessor::actionsQueue().enable = true;
        GameContext::eventManager->onTutorFinished.add(this, [this] { notes += "finished"; });
    }

    void add(std::string_view type, std::initializer_list<std::string> names) {
        TutorSteps steps;
        for (const std::string& name : names)
            steps.push_back(std::make_unique<NotedStep>(name, notes));
        tutor().addTutor(type, std::move(steps));
    }
    static TutorManager& tutor() { return TutorManager::instance(); }
    // Takes the members without the outer braces: an empty text becomes {}, a record with nothing
    // done.
    static void recorded(const std::string& steps) { answer("<tutor_data value='{" + steps + "}'/>"); }
    // True if the step was accepted; a step that isn't due makes the action skip its request.
    static bool finish(const std::string& step) {
        return !play(Command::FINISH_TUTOR_STEP, {{"tutorType", "btf"}, {"stepID", step}})
                    ->shouldSkipRequest();
    }

    std::string notes;
};

TEST_F(Tutorial, goesFromStepToStepAndPaysEachOnce) {
    recorded("");
    EXPECT_TRUE(tutor().tutorIsActive());
    EXPECT_FALSE(tutor().isLoaded());
    // While the base tutorial is under way, another can't be started.
    EXPECT_THROW(tutor().executeTutor("rtt"), tessel::ApplicationError);
    EXPECT_FALSE(finish("chest"));
    EXPECT_TRUE(finish("letter"));
    EXPECT_FALSE(finish("letter"));
    finish("chest");
    finish(lastStep);

    EXPECT_EQ(notes, "letter chest " + lastStep + " finished");
    // Only the letter pays, and only once though it was finished twice: 100 coins and 5.
    EXPECT_EQ(stock("coins"), 105);
    EXPECT_TRUE(tutor().isCompletedBaseTutor() && tutor().isLoaded());
    EXPECT_FALSE(tutor().tutorIsActive() || tutor().canStart("btf"));
}

TEST_F(Tutorial, goesOnAfterAReloadWhereTheServerSays) {
    const std::string done = R"("btf": ")" + lastStep + '"';
    // A record names the last step that was finished, so "letter" leads on to "chest". The cases
    // build on one another: a "stop " comes from the step that the case before left running, which
    // is why "brush " has none in front of it. After a step that no longer exists, nothing goes
    // on.
    const std::pair<std::string, std::string> cases[] = {
        {R"("btf": "letter")", "chest "},
        {"", "stop letter "},
        {done, "stop "},
        {done + R"(, "rtt": "dig")", "brush "},
        {R"("btf": "forgotten")", "stop "},
    };
    for (const auto& [record, happens] : cases) {
        // Cleared before the interruption, so that its "stop " counts for this case.
        notes.clear();
        tutor().interrupt();
        recorded(record);
        EXPECT_EQ(notes, happens) << record;
        EXPECT_EQ(tutor().tutorIsActive(), happens != "stop ") << record;
    }
}

TEST_F(Tutorial, holdsNobodyUpWhileItIsSwitchedOff) {
    config().gameSettingsData.set("tutors_settings", Json::parse(R"({"btf": {"enabled": false}})"));
    recorded(R"("rtt": "dig")");
    // With the base tutorial off, the other one isn't taken up at "brush" either.
    EXPECT_EQ(notes, "");
    EXPECT_TRUE(tutor().isCompletedBaseTutor() && tutor().isLoaded());
    EXPECT_FALSE(tutor().tutorIsActive() || tutor().isInProgress());
}

TEST_F(Tutorial, isOnlyRecordedAndPaidByTheServer) {
    GameActionProcessor::actionsQueue().enable = false;
    recorded("");
    // The order of the steps is kept here too, although none is running.
    EXPECT_FALSE(finish("chest"));
    EXPECT_TRUE(finish("letter"));
    EXPECT_TRUE(finish("chest"));
    EXPECT_EQ(notes, "");
    EXPECT_EQ(stock("coins"), 105);

    XmlElement saved = XmlDocument::fromText("<tutor_data/>").findElement("tutor_data");
    tutor().saveState(saved);
    EXPECT_EQ(saved.get<Json>("value")["btf"].asText(), "chest");
    // A step already passed is accepted again, and progress goes back to it, but the reward isn't
    // given a second time.
    EXPECT_TRUE(finish("letter")) << "he began anew";
    EXPECT_TRUE(finish("chest"));
    EXPECT_EQ(stock("coins"), 105) << "but is paid once";
}

}  // namespace
}  // namespace wrenholt
