/*
 * Checks how SocialProfile settles a person's name, picture and sex when networks, game servers
 * and the player's own edits disagree. The fixture logs in first, since the tests use the texts,
 * configuration and asset addresses of a running client. Each test then changes the profile of
 * person "7" on FB and reads back what it would show. Profiles come from a shared registry keyed
 * by id and network together.
 */
#include "platform/users/social_profile.h"

#include <array>
#include <gtest/gtest.h>

#include "core/data/xml_element.h"
#include "platform/login/login_test.h"
#include "tessel/data/coding.h"

namespace wrenholt {
namespace {

struct SocialProfileTest : LoginTest {
    SocialProfileTest() {
        serve("/assets/tilvane/localization/en_US/text.gz", "");
        logIn();
    }

    std::string photoAfter(const std::string& url) {
        profile.setPhotoUrl(url);
        return profile.photoUrl();
    }

    // Fetched before the constructor body runs, and so before logIn().
    SocialProfile& profile = SocialProfile::get("7", SocialPlatform::FB);
};

TEST_F(SocialProfileTest, isOneForEachPersonOnEachNetwork) {
    EXPECT_EQ(&SocialProfile::get("7", SocialPlatform::FB), &profile);
    EXPECT_NE(&SocialProfile::get("7", SocialPlatform::GP), &profile);
    EXPECT_EQ(&SocialProfile::get("7"), &SocialProfile::get("7", SocialPlatform::NONE));
}

TEST_F(SocialProfileTest, takesNamesApart) {
    GameContext::text->addItemToText("your_friend", "A friend");
    EXPECT_EQ(profile.fullName(), "A friend");
    // The last word is split off as the last name and "Ann Marie" is shown. An empty name
    // afterwards does not clear everything: "Ann" remains.
    profile.setFullName("Ann Marie Smith");
    EXPECT_EQ(profile.fullName(), "Ann Marie");
    profile.setFullName("");
    EXPECT_EQ(profile.fullName(), "Ann") << "a first name stays";
    // The shown name ends at the first dot, while the original is kept whole.
    profile.setFullName("Leila.ntr.");
    EXPECT_EQ(profile.fullName(), "Leila");
    EXPECT_EQ(profile.originalFullName(), "Leila.ntr.");
    profile.setFullName("7");
    EXPECT_EQ(profile.fullName(), "A friend") << "networks put the id for a name";
}

TEST_F(SocialProfileTest, alwaysHasAPicture) {
    EXPECT_EQ(photoAfter("http://a.example/me.png"), "http://a.example/me.png");
    const std::string none = url("tilvane/users/nouser.png");
    // An empty address, a camera_50.png and a .gif all count as having no photo.
    for (const char* noPhoto : {"", "http://a.example/camera_50.png", "http://a.example/wave.gif"})
        EXPECT_EQ(photoAfter(noPhoto), none);

    // The FB profile qualifies because the list of networks contains _FB_.
    const Json avatars =
        Json::object({{"enabled", true},
                      {"available_on_networks", "_AN_,_FB_"},
                      {"default_avatars", Json::array({"a.png", "b.png", "c.png", "d.png"})}});
    DynamicConfig::instance().gameSettingsData = Json::object({{"player_avatar_settings", avatars}});
    const std::string drawn = photoAfter("");
    EXPECT_NE(drawn, none);
    // The drawn avatar has to stick. If each read drew evenly among the four pictures, ten equal
    // results would come up about once in 4^10, or a million, runs.
    for (int i = 0; i < 10; i++)
        EXPECT_EQ(profile.photoUrl(), drawn);

    // The first two entries name no host to replace and must do no harm. The third turns a.example
    // into b.example, and the protocol is exchanged as well.
    StaticConfig::instance().LOADER_PARAMS.staticProxyServers = {"", ">x", "a.example>b.example"};
    StaticConfig::instance().LOADER_PARAMS.httpProtocol = "https:";
    EXPECT_EQ(photoAfter("http://a.example/me.png"), "https://b.example/me.png");
}

TEST_F(SocialProfileTest, believesTheNetworkMoreThanTheServer) {
    XmlElement user("user");
    user.setAttribute("first_name", "Ann");
    user.setAttribute("sex", 2);
    // The attribute holds the address in Base64 with a leading "@", which is dropped after
    // decoding.
    user.setAttribute("user_photo_url", tessel::toBase64("@http://a.example/me.png"));
    profile.loadXml(user);
    EXPECT_EQ(profile.fullName(), "Ann");
    EXPECT_EQ(profile.sex, SocialProfile::SEX_UNDEFINED) << "the servers know it in Japan only";
    EXPECT_EQ(profile.photoUrl(), "http://a.example/me.png");

    // Once this flag is set, a name from the server no longer replaces the present one.
    profile.isProcessedByUserLoader = true;
    user.setAttribute("first_name", "Bob");
    profile.loadXml(user);
    EXPECT_EQ(profile.fullName(), "Ann");
}

TEST_F(SocialProfileTest, remembersWhatThePlayerEdited) {
    profile.setFullName("Ann Smith");
    // dumpJSON() gives only what differs from the state stored here, so the name set before is
    // absent from it and only the sex appears.
    profile.storeDefaultState();
    profile.sex = SocialProfile::SEX_FEMALE;
    EXPECT_EQ(profile.dumpJSON(), Json::object({{"sex", 1}}));
    profile.loadJSON(Json::object({{"lastName", "Miller"}}));
    EXPECT_EQ(profile.fullName(), "Ann Miller");
    // Restoring "fullName" also undoes the edited last name, which leaves no difference to dump.
    profile.restoreDefaultState(std::array<std::string_view, 2>{"sex", "fullName"});
    EXPECT_EQ(profile.dumpJSON(), Json::object());
}

}  // namespace
}  // namespace wrenholt
