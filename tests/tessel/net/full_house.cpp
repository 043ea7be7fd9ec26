/*
 * Fills a house beyond its 200 places in several ways and checks who is sent away, given as
 * indices into the list of occupants. Just as many leave as are too many, and somebody with a
 * single place stays, however the crowd is made up.
 */
#include "tessel/net/full_house.h"

#include <gmock/gmock.h>

namespace tessel {
namespace {

TEST(FullHouse, keepsWhoeverHasOnePlaceThoughACrowdComes) {
    const struct {
        const char* name;
        int strangers, farms, placesOfEach;
        bool doStrangersLeave;
    } cases[] = {
        {"who don't say who they are", 500, 0, 0, true},
        {"a few farms with many places", 10, 20, 25, false},
        {"many farms with several", 10, 100, 3, false},
        {"both", 100, 50, 8, true},
    };
    for (const auto& [name, strangers, farms, placesOfEach, doStrangersLeave] : cases) {
        SCOPED_TRACE(name);
        // Ann has the smallest number and the nameless one the greatest. They stand at 0 and 1,
        // which is what Lt(2u) looks for below.
        std::vector<Occupant> all = {{"Ann", 0}, {"", 1'000'000}};  // he has just come
        for (int number = 1; number <= strangers; number++)
            all.push_back({"", number});
        // Deals the places out in turn, so the numbers of the farms are mixed. Without farms the
        // loop doesn't run, and nothing is divided by 0.
        for (int number = 0; number < farms * placesOfEach; number++)
            all.push_back({std::to_string(number % farms), number});
        constexpr size_t most = 200;
        const std::vector<size_t> leaving = whoHasToLeave(all, most);
        EXPECT_EQ(leaving.size(), all.size() - most);
        EXPECT_THAT(leaving, testing::Not(testing::Contains(testing::Lt(2u))));
        EXPECT_EQ(std::ranges::any_of(leaving, [&](size_t number) { return all[number].name.empty(); }),
                  doStrangersLeave);
    }
}

TEST(FullHouse, hasNoPlaceForWhoeverHasTheSmallestClaimOfEquals) {
    // Of the four names with one place each, Ben at index 1 has the smallest number. The nameless
    // one stays although his is smaller still.
    EXPECT_THAT(whoHasToLeave({{"Ann", 3}, {"Ben", 1}, {"Dan", 2}, {"Eve", 4}, {"", 0}}, 4),
                testing::ElementsAre(1));
    EXPECT_TRUE(whoHasToLeave({{"Ann", 3}, {"Ben", 1}}, 2).empty());
}

}  // namespace
}  // namespace tessel
