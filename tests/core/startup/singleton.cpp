/*
 * Checks when singletons are made, in which order they end and how some are put aside for another
 * game.
 */
#include "core/startup/singleton.h"

#include <gtest/gtest.h>

namespace wrenholt {
namespace {

std::string ended;

struct First : Singleton<First> {
    ~First() { ended += "1"; }
    int value = 0;
};
struct Second : Singleton<Second> {
    Second() { First::instance().value = 1; }
    ~Second() { ended += "2"; }
};

TEST(Singleton, isMadeOnFirstUseAndEndsInReverseOrderAnyNumberOfTimes) {
    for (int run = 0; run < 2; run++) {
        ended.clear();
        EXPECT_FALSE(Second::exists());
        Second::instance();
        EXPECT_EQ(First::instance().value, 1);
        endSingletons();
        // Second makes First inside its own constructor, so First is complete earlier and ends
        // later.
        EXPECT_EQ(ended, "21");
    }
    // A new First starts at 0 again, which shows that the old one is gone.
    EXPECT_EQ(First::instance().value, 0);
    endSingletons();
}

TEST(Singleton, isAnotherOneForEachGameUnlessItIsCommonToAll) {
    First::instance();
    const size_t common = singletonCount();
    SingletonSet aside;
    Second* const one = &Second::instance();
    swapSingletons(aside, common);
    EXPECT_FALSE(Second::exists());
    EXPECT_NE(&Second::instance(), one);
    EXPECT_EQ(First::instance().value, 1);

    ended.clear();
    swapSingletons(aside, common);
    EXPECT_EQ(&Second::instance(), one);
    // Ends the Second called one and keeps First. The swap brings back the other Second, and the
    // last call ends that and First: "2", "2", "1".
    endSingletons(common);
    swapSingletons(aside, common);
    endSingletons();
    EXPECT_EQ(ended, "221");
}

TEST(Singleton, refusesASecondOne) {
    First::instance();
    try {
        First second;
        FAIL();
    } catch (const tessel::ApplicationError& error) {
        EXPECT_STREQ(error.what(),
                     "You are attempting to reinitialse singleton class 'First'. Use static field "
                     "'First.instance' instead.");
    }
    endSingletons();
}

}  // namespace
}  // namespace wrenholt
