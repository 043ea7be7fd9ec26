// Which links of promotions and settings the desktop follows.
#include "platform/settings/windows/links.h"

#include "core/data/log_keeper.h"
#include "paying_game.h"

namespace wrenholt {
namespace {

using Links = PayingGame;

// Capital letters in the scheme must not matter, and a scheme that merely begins like http must
// not pass.
TEST_F(Links, areFollowedOnlyToTheWeb) {
    const std::pair<std::string, bool> cases[] = {
        {"https://example.org/a", true}, {"HTTP://example.org/b", true}, {"file:///etc/passwd", false},
        {"mailto:a@example.org", false}, {"httpx://example.org", false}, {"$(reboot)", false},
    };
    for (const auto& [link, isFollowed] : cases) {
        openLink(link);
        // The log keeps growing through the loop, so each case needs a link of its own to be told
        // from the others.
        const bool isRefused =
            GameContext::logKeeper->getStoredLog().find("not opened: " + link) != link.npos;
        EXPECT_EQ(!isRefused, isFollowed) << link;
    }
}

}  // namespace
}  // namespace wrenholt
