/*
 * Checks that credentials turned into text hide the token, and the user id as well where the
 * method is device_id, since there the id is itself the secret.
 */
#include "platform/login/credentials.h"

#include <gtest/gtest.h>

namespace wrenholt {
namespace {

TEST(Credentials, neverShowTheirSecret) {
    const Credentials network{"7", "secret", AuthMethod::fb_token, SocialPlatform::FB};
    EXPECT_EQ(network.text(), "Credentials(userID=7, token=***, method=fb_token, socialPlatform=FB)");
    const Credentials device{"secret", "secret", AuthMethod::device_id, SocialPlatform::NONE};
    EXPECT_EQ(device.text(), "Credentials(userID=***, token=***, method=device_id, socialPlatform=NONE)");
}

}  // namespace
}  // namespace wrenholt
