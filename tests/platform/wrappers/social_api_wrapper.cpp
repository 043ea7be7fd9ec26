/*
 * Checks how social wrappers take apart the strings they are launched with: the request key of a
 * portal, and the launch parameters from which AdminSocialWrapper builds its credentials and URL
 * variables.
 */
#include "platform/wrappers/social_api_wrapper.h"

#include <gtest/gtest.h>

#include "platform/wrappers/admin_social_wrapper.h"
#include "platform/wrappers/none_social_api_wrapper.h"
#include "platform/wrappers/tessel_local_platform_wrapper.h"
#include "tessel/data/coding.h"

namespace wrenholt {
namespace {

using tessel::Json;

TEST(SocialApiWrapper, findsAttributesOfARequestKey) {
    struct Portal : NoneSocialApiWrapper {
        Text requestKey() const override { return "b:1|a:2:3|c"; }
    } portal;
    // The key is cut at "|" and each part at ":", so "a:2:3" yields "2" and drops the rest. A part
    // without a colon, such as "c", has no value.
    EXPECT_EQ(portal.getRequestKeyAttr("a", '|'), "2");
    EXPECT_EQ(portal.getRequestKeyAttr("c", '|'), std::nullopt);
    EXPECT_EQ(NoneSocialApiWrapper().getRequestKeyAttr("a", '|'), std::nullopt);
}

TEST(AdminSocialWrapper, readsWhomItPlaysFromTheLaunchParameters) {
    // The padding sign means that a pair cannot simply be cut at every "=".
    const std::string coded = tessel::toBase64("farm=7&lang=en");  // ends with a "="
    const std::pair<Json, Json> cases[] = {
        {{}, {}},
        {"a=1::b=2", Json::object({{"a", "1"}, {"b", "2"}})},
        {"a=1::dp=" + coded, Json::object({{"farm", "7"}, {"lang", "en"}})},
        {"a=1::dp=?", Json::object({{"a", "1"}, {"dp", "?"}})},
    };
    for (const auto& [hash, variables] : cases) {
        TesselLocalPlatformWrapper platform;
        platform.launchParams = Json::object({{"viewer_id", "8"}, {"auth_key", "secret"}, {"hash", hash}});
        AdminSocialWrapper admin;
        admin.init(platform, [] {}, {});
        EXPECT_EQ(admin.credentials(),
                  (Credentials{"8", "secret", AuthMethod::admin_auth, SocialPlatform::ADMIN}));
        EXPECT_EQ(admin.parameters()["url_variables"], variables);
    }
}

}  // namespace
}  // namespace wrenholt
