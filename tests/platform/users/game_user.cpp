/*
 * Checks how GameUser fills itself from the attributes of a <user> element and how its registry
 * hands out one object per farm id. Each fixture works on user "7", fetched from that shared
 * registry, and feeds it elements through loadXml(). Later loads build on what earlier ones left
 * in the same object, so the order of calls inside a test matters.
 */
#include "platform/users/game_user.h"

#include <gtest/gtest.h>

#include "core/commands/command.h"
#include "core/commands/game_actions.h"
#include "core/config/config_test.h"
#include "core/data/xml_document.h"
#include "core/time/time_manager.h"
#include "platform/users/social_profile.h"
#include "platform/users/user_manager.h"
#include "tessel/base/errors.h"

namespace wrenholt {
namespace {

using Info = GameUser::ServerInfo;

struct GameUserTest : ConfigTest {
    static XmlElement element(const std::string& attributes) {
        return XmlDocument::fromText("<user " + attributes + "/>").getFirstElementWithTagName("user");
    }

    GameUser& user = GameUser::get("7");
};

TEST_F(GameUserTest, readsWhatAnElementTellsAndKeepsTheRest) {
    user.loadXml(element(R"(first_name="Ann" level="5" gold="12" exp="900" union_status="3" wish_items="5,6"
                            can_be_invited="TRUE" pending="TRUE" snowball_points="4")"),
                 Info::full);
    EXPECT_EQ(user.fullName(), "Ann");
    EXPECT_EQ(user.levelString(), "5");
    EXPECT_EQ(user.premium, 12);
    EXPECT_EQ(user.exp(), 900);
    EXPECT_EQ(user.snowballPoints, 4);
    EXPECT_EQ(user.game_coins, GameUser::UNINITIALIZED);
    // The list has four fixed slots, and those that the attribute does not fill hold -1.
    EXPECT_EQ(user.wishItems(), (GameUser::WishList{5, 6, -1, -1}));
    EXPECT_FALSE(user.isUnionBeginner()) << "in no union";
    EXPECT_TRUE(user.canBeInvited);
    EXPECT_FALSE(user.pending) << "counts in small letters only";

    // Unusable values leave the old ones in place: "many" is no number, so premium stays 12. In
    // the wish list the empty and the "x" entries keep slots 0 and 1 at 5 and 6, then 9 and 1 fill
    // slots 2 and 3, and the fifth entry finds no slot.
    user.loadXml(element(R"(union_id="3" game_coins="1" gold="many" union_status="" wish_items=",x,9,1,2")"),
                 Info::full);
    EXPECT_TRUE(user.isUnionBeginner());
    EXPECT_EQ(user.game_coins, 1);
    EXPECT_EQ(user.premium, 12);
    EXPECT_EQ(user.wishItems(), (GameUser::WishList{5, 6, 9, 1}));

    // A partial load leaves the level and name of a user that already has them.
    user.loadXml(element(R"(level="1" first_name="Bob")"), Info::partial);
    EXPECT_EQ(user.level, 5);
    EXPECT_EQ(user.fullName(), "Ann");
}

TEST_F(GameUserTest, isTheSameOneForEverybody) {
    EXPECT_EQ(&GameUser::get("7", "other uid"), &user);
    SocialProfile& profile = SocialProfile::get("new");
    EXPECT_EQ(&GameUser::get("7", profile), &user);
    EXPECT_EQ(&user.profile(), &profile);

    // Creating "8" registers it, so getOrFail() finds it even though check() still denies it.
    // getOrReturnEmpty() registers nothing, so "9" stays unknown.
    GameUser& member = GameUser::createNewByFarmId("8");
    GameUser::getOrReturnEmpty("9");
    EXPECT_FALSE(GameUser::check("8"));
    EXPECT_FALSE(GameUser::check("9"));
    EXPECT_EQ(&GameUser::getOrFail("8"), &member);
    EXPECT_THROW(GameUser::getOrFail("9"), tessel::ApplicationError);
    EXPECT_THROW(GameUser::get(""), tessel::ArgumentError);
    EXPECT_EQ(GameUser::getByFarmIdOrReturnNull(""), nullptr);
}

// Whatever the client's clock shows.
TEST_F(GameUserTest, endsTheDayOfThePlayerOnly) {
    constexpr int64_t serverTime = 1'800'000'000;
    const auto action = GameActions::instance().getAction(Command::SAVE_GAME);
    action->gameDataXml = element(fmt::format("server_time=\"{}\"", serverTime));
    TimeManager::instance().loadState(*action);
    // The server time is in seconds but end_of_day is in milliseconds, hence the factor of 1000;
    // five seconds remain.
    const XmlElement day = element(fmt::format("end_of_day=\"{}\"", (serverTime + 5) * 1000));
    user.loadXml(day, Info::full);
    EXPECT_TRUE(user.endOfDayTick.isUndefined());
    // Until the user is set up as the player, the same element leaves the tick undefined.
    UserManager::instance().setupSocialUserPlayer(user);
    user.loadXml(day, Info::full);
    EXPECT_EQ(user.endOfDayTick.evalSecondsToFinish(), 5);
}

}  // namespace
}  // namespace wrenholt
