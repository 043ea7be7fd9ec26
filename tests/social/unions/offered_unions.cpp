// Which unions a player is offered, and in which order.

#include <gmock/gmock.h>

#include "../../economy/rewards/rewards_test.h"
#include "social/unions/windows/find_union_page.h"

namespace wrenholt {
namespace {

// Builds unions out of a language number, a size and counts of known and playing members, passes
// them to unionsToOffer and checks which come back and in what order. The language number is a
// place in the supported list counted from zero, so 2 is "de" and 9 lies outside it. A union's
// name is made of its language and size, which lets the expected order be read straight from the
// names.
struct OfferedUnions : RewardsTest {
    OfferedUnions() {
        config().gameSettingsData.set("unions_settings",
                                      Json::parse(R"({"union_supported_languages": ["en", "fr", "de"]})"));
    }

    // Named by its language and size; some of those who are known still play.
    UnionPointer make(int language, int members, int known, int playing) {
        const std::string id = std::to_string(++count_);
        const auto made = std::make_shared<Union>("7", id);
        made->fullUnionName = fmt::format("{}/{}", language, members);
        made->unionPriorityLanguage = language;
        made->membersCount = members;
        for (int number = 0; number < known; number++) {
            // The union's id starts the user's id, so two unions don't share a user: the first
            // union has 1000 and 1001, the second 2000.
            GameUser& user = GameUser::get(fmt::format("{}00{}", id, number));
            user.unionCreatorServerId = "7";
            user.unionId = id;
            user.unionStatus = UnionUserStatus::UNION_USER_STATUS_USER;
            user.isActivePlayer = number < playing;
            made->addUnionUser(user);
        }
        return made;
    }
    static std::vector<std::string> names(const std::vector<UnionPointer>& unions) {
        std::vector<std::string> names;
        for (const UnionPointer& one : unions)
            names.push_back(one->unionName());
        return names;
    }

    int count_ = 0;
};

TEST_F(OfferedUnions, areThoseThatStillPlay) {
    const struct {
        int known, playing;
        bool isOffered;
    } cases[] = {{0, 0, false}, {1, 0, false}, {1, 1, true}, {2, 1, false},
                 {2, 2, true},  {3, 1, false}, {3, 2, true}, {5, 2, false}};
    // More than half of the known members must play: 1 of 2 is too few, 2 of 3 is enough.
    for (const auto& [known, playing, isOffered] : cases)
        EXPECT_EQ(unionsToOffer({make(0, 9, known, playing)}, "world").size(), isOffered)
            << playing << " of " << known;
}

TEST_F(OfferedUnions, standByLanguageAndSize) {
    const std::vector unions = {make(2, 10, 1, 1), make(0, 5, 1, 1), make(9, 8, 1, 1), make(0, 30, 1, 1)};
    using testing::ElementsAre;
    // Language 9 comes last although its 8 members outnumber the 5 of "0/5".
    EXPECT_THAT(names(unionsToOffer(unions, "world")), ElementsAre("0/30", "0/5", "2/10", "9/8"));
    EXPECT_THAT(names(unionsToOffer(unions, "de")), ElementsAre("2/10"));
    EXPECT_THAT(names(unionsToOffer(unions, "fr")), ElementsAre()) << "nor any that speaks an unknown one";
}

}  // namespace
}  // namespace wrenholt
