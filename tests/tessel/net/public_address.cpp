/*
 * Holds isPublicAddress to a table of addresses, then has a Web start requests with and without
 * onlyPublic to a server on this machine, which must be refused or reached accordingly.
 */
#include "tessel/net/public_address.h"

#include <gtest/gtest.h>

#include "support/http_server.h"
#include "tessel/net/web_request.h"

namespace tessel {
namespace {

TEST(PublicAddress, isNeitherHereNorNearby) {
    const std::pair<const char*, bool> cases[] = {
        {"93.184.216.34", true},
        {"172.32.0.1", true},
        {"2606:2800:220:1::1", true},
        {"64:ff9b::5db8:d822", true},
        {"::ffff:93.184.216.34", true},
        {"127.0.0.1", false},
        {"0.0.0.0", false},
        {"10.1.2.3", false},
        {"172.31.255.255", false},
        {"192.168.1.1", false},
        {"169.254.169.254", false},
        {"100.64.0.1", false},
        {"224.0.0.1", false},
        {"255.255.255.255", false},
        {"::1", false},
        {"::", false},
        {"fe80::1", false},
        {"fd00::1", false},
        {"::ffff:127.0.0.1", false},
        {"64:ff9b::a00:1", false},
        {"2002:7f00:1::", false},
        {"example.org", false},
        {"", false},
    };
    for (const auto& [address, isPublic] : cases)
        EXPECT_EQ(isPublicAddress(address), isPublic) << address;
}

// The second one finds a connection that is open already.
TEST(PublicAddress, isAllThatAStrangersAddressMayLeadTo) {
    HttpServer near([](const HttpRequest&) { return "hello"; });
    Web web;
    for (const bool onlyPublic : {true, false, true}) {
        const auto request = web.start({.address = near.address(), .onlyPublic = onlyPublic});
        while (!request->done())
            web.update();
        EXPECT_EQ(request->answer().failed(), onlyPublic);
    }
    // Only the middle round may arrive: a refused request must not reach the server at all.
    EXPECT_EQ(near.requests().size(), 1);
}

}  // namespace
}  // namespace tessel
