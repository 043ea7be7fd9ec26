// Each test draws the same random numbers in every run, whichever tests came before it. Its server does so by
// itself.
#include <gtest/gtest.h>

#include "tessel/data/random.h"

namespace tessel {

struct SameLuck : testing::EmptyTestEventListener {
    void OnTestStart(const testing::TestInfo&) override { seedRandom(1); }
};

[[maybe_unused]] static const bool hasSameLuck =
    (testing::UnitTest::GetInstance()->listeners().Append(new SameLuck), true);

}  // namespace tessel
