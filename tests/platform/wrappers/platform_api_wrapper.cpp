/*
 * Checks how a comma-separated setting becomes the list of supported networks.
 */
#include "platform/wrappers/platform_api_wrapper.h"

#include <gtest/gtest.h>

#include "platform/wrappers/tessel_local_platform_wrapper.h"

namespace wrenholt {
namespace {

TEST(PlatformApiWrapper, takesItsNetworksFromTheSettings) {
    struct Phone : TesselLocalPlatformWrapper {
        std::vector<SocialPlatform> networksOf(const std::string& setting) {
            initAvailableSocialNetwork(setting);
            return supportedSocialPlatforms();
        }
    } phone;
    using enum SocialPlatform;
    // The result does not follow the order of the setting.
    EXPECT_EQ(phone.networksOf("FB,NONE"), (std::vector{NONE, FB}));
    EXPECT_EQ(phone.networksOf(""), std::vector{NONE});
    // Unknown names are skipped, and so is " GP", because blanks are not trimmed.
    EXPECT_EQ(phone.networksOf("MAGIC, GP,FB"), std::vector{FB});
}

}  // namespace
}  // namespace wrenholt
