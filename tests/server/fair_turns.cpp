/*
 * Checks in which order FairTurns plays the steps that wait under different keys. A test adds
 * lambdas as steps, which are played while its own thread waits, so it learns of them through
 * atomics and promises. The usual measure is how many steps of others are played before the
 * player's one. Steps hold references to locals of the test, so a test must not return before they
 * are over.
 */
#include "server/fair_turns.h"

#include <future>
#include <gmock/gmock.h>

#include "support/patience.h"

namespace wrenholt {
namespace {

using Step = FairTurns::Step;

class Fairness : public testing::Test {
protected:
    // Nobody is woken up by it, as that may cost him time.
    void play(const std::string& key, std::chrono::milliseconds time = {}) {
        // The step writes to this local, so play has to stay until it is set.
        std::atomic<bool> isPlayed = false;
        const auto step = [&, time] {
            std::this_thread::sleep_for(time);
            isPlayed = true;
            return Step::done;
        };
        turns.add(key, step, isPatient);
        tessel::waitUntil([&] { return isPlayed.load(); });
    }
    static std::string farm(int number) { return std::to_string(number); }

    // How many of the crowd go first, if all of it has asked before him.
    int ahead(const std::string& player, const std::vector<std::string>& crowd) {
        // The first step blocks on this promise, so the crowd and the player are all waiting
        // before any of them gets a turn.
        std::promise<void> begin;
        turns.add(
            "somebody", [&] { return begin.get_future().wait(), Step::done; }, isPatient);
        std::atomic<int> played = 0, before = 0;
        for (const std::string& key : crowd)
            turns.add(
                key, [&] { return ++played, Step::done; }, isPatient);
        turns.add(
            player, [&] { return before = played.load(), Step::done; }, isPatient);
        begin.set_value();
        // The crowd's steps count in a local of this method, so all of them must be over before it
        // returns. Each round waits for one more turn of somebody else.
        while (played < static_cast<int>(crowd.size()))
            play("somebody");
        // His counted step was added before this one under the same key, so "before" is set once
        // this is played.
        play(player);
        return before;
    }
    // Passed as the last argument of add. With false the step is played, with true, as in
    // forgetsWhoHasLeft, it must not be.
    static bool isPatient() { return false; }

    // Each test has a new one, but the cases of letsNobodyWaitForACrowd share it with all that was
    // played before.
    FairTurns turns;
};

// Each key is that of the farm of the same number.
TEST_F(Fairness, letsNobodyWaitForACrowd) {
    const struct {
        const char* crowd;
        int firstFarm;
        bool isGreedy, isKnown = true;
    } cases[] = {
        {"older farms that were quiet until now", 1001, false},
        {"older farms that have asked without end", 1001, true},
        {"new farms that were quiet until now", 3001, false},
        {"new farms that have asked without end", 3001, true},
        {"strangers", 5001, false, false},
    };
    // Between the crowds: 1001 to 1040 are older farms, 3001 to 3040 newer ones.
    const std::string player = farm(2000);
    for (const auto& [name, firstFarm, isGreedy, isKnown] : cases) {
        std::vector<std::string> crowd;
        for (int number = 0; number < 40; number++)
            crowd.push_back(farm(firstFarm + number));
        for (const std::string& key : crowd)
            if (isKnown) turns.know(key, key);
        turns.know(player, player);
        play(player);
        std::this_thread::sleep_for(std::chrono::milliseconds(20));  // he reads the answer
        for (const std::string& key : crowd)
            if (isGreedy) play(key, std::chrono::milliseconds(10));
        EXPECT_LE(ahead(player, crowd), 3) << name;
    }
}

// Of so many nobody gets much. So it isn't by what they have had that they are known.
TEST_F(Fairness, letsNobodyWaitForManyWhoAskWithoutEnd) {
    constexpr int size = 100;
    std::atomic<int> played = 0, gone = 0;
    std::atomic<bool> isOver = false;
    // A std::function, so that the step can ask again by this name. Each farm thus has one step
    // waiting at a time, and its next is added before the present one ends.
    std::function<void(const std::string&)> ask = [&](const std::string& key) {
        const auto step = [&, key] {
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
            played++;
            isOver ? void(gone++) : ask(key);
            return Step::done;
        };
        turns.add(key, step, isPatient);
    };
    const std::string player = farm(2000);
    turns.know(player, player);
    for (int number = 0; number < size; number++) {
        turns.know(farm(1001 + number), farm(1001 + number));
        ask(farm(1001 + number));
    }
    // More than 500 steps for 100 farms, about five each, so the crowd is well under way before he
    // comes.
    tessel::waitUntil([&] { return played > 5 * size; });
    for (int time = 0; time < 3; time++) {
        const int before = played;
        play(player, std::chrono::milliseconds(5));
        EXPECT_LT(played - before, size / 4);
    }
    isOver = true;
    // After isOver each farm's next step counts itself and asks no more. At 100 none is left that
    // refers to these locals.
    tessel::waitUntil([&] { return gone == size; });
}

TEST_F(Fairness, goesOnWithWhoNeedsSeveralTurns) {
    std::vector<std::string> played;
    int left = 5;
    turns.know("ann", "1001");
    std::promise<void> done;
    turns.add(
        "ben",
        [&] {
            played.push_back("ben");
            // Ann asks during the first of his five turns. She must get hers before his last, for
            // instance ben, ann, ben, ben, ben, ben.
            if (left == 5)
                turns.add(
                    "ann", [&] { return played.push_back("ann"), Step::done; }, isPatient);
            if (--left > 0) return Step::goesOn;
            done.set_value();
            return Step::done;
        },
        isPatient);
    done.get_future().wait();
    EXPECT_THAT(played, testing::Contains("ann"));
    EXPECT_EQ(played.back(), "ben");
}

TEST_F(Fairness, forgetsWhoHasLeft) {
    bool isPlayed = false;
    turns.add(
        "ann", [&] { return isPlayed = true, Step::done; }, [] { return true; });
    play("ben");
    EXPECT_FALSE(isPlayed);
    // Unlike the steps above, a fault in take comes out at the caller.
    EXPECT_THROW(turns.take("ben", [] { throw std::runtime_error("a fault"); }), std::runtime_error);
}

}  // namespace
}  // namespace wrenholt
