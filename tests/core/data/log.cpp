/*
 * Follows lines from the game's Log through LogKeeper to the engine's handler, and checks what is
 * dropped, passed on and kept. Lines collects what reaches the end of that path, while the keeper
 * holds its own copy for later reading.
 */
#include "core/data/log.h"

#include <gtest/gtest.h>
#include <thread>

#include "core/data/log_keeper.h"
#include "core/startup/game_context.h"
#include "tessel/base/log.h"

using namespace wrenholt;

// The engine's log, with a keeper in between.
struct LogTest : testing::Test {
    LogTest() { GameContext::logKeeper = &keeper; }
    ~LogTest() override { GameContext::logKeeper = nullptr; }

    struct Lines : std::vector<tessel::LogLine> {
        Lines() {
            tessel::setLogHandler([this](const tessel::LogLine& line) { push_back(line); });
        }
        ~Lines() { tessel::setLogHandler(nullptr); }
    };

    Lines lines;
    // Must stay declared after lines. Members are built in order and destroyed in reverse, so the
    // keeper starts while the handler of lines is set and ends before it is taken away.
    LogKeeper keeper;
};

TEST_F(LogTest, dropsDebugLinesOfMostAreas) {
    Log::d("hidden", LogTag::COMMANDS);
    // Without arguments the text is not treated as a format, so the braces survive.
    Log::d("shown {0}", LogTag::SOCIAL);
    Log::w("careful");
    ASSERT_EQ(lines.size(), 2u);
    EXPECT_EQ(lines[0].text, "[SOCIAL]: shown {0}");
    EXPECT_EQ(lines[1].text, "[_]: careful");
    EXPECT_EQ(lines[1].kind, tessel::LogKind::warning);
}

TEST_F(LogTest, keepsWhatSupportMaySee) {
    EXPECT_EQ(keeper.getFilteredLog(), "");
    Log::e("broken", LogTag::UI);
    tessel::logWarning("from the engine");
    Log::i("bought", LogTag::PAYMENTS);
    Log::i("sent to Analytics", LogTag::UI);
    EXPECT_EQ(lines.size(), 4u);

    const std::string kept = keeper.getFilteredLog();
    // All four lines are passed on, but one line break means only two are in the filtered log. The
    // payment appears only in the stored log, and the line naming Analytics in neither.
    EXPECT_EQ(std::ranges::count(kept, '\n'), 1);
    // The first bracket closes the time, which differs on each run and is skipped.
    EXPECT_EQ(kept.substr(kept.find(']') + 1, 14), "[UI]<ERROR>: b");
    EXPECT_TRUE(kept.ends_with("][TESSEL]<WARN>: from the engine")) << kept;
    EXPECT_TRUE(keeper.getStoredLog().ends_with("[PAYMENTS]<INFO>: bought"));
}

TEST(LogKeeper, keepsTheLastThousandFromAnyThread) {
    tessel::setLogHandler([](const tessel::LogLine&) {});
    {
        LogKeeper keeper;
        auto write = [] {
            for (int i = 0; i < 600; ++i)
                tessel::logInfo("line");
        };
        std::thread other(write);
        write();
        other.join();
        // Two threads write 1200 lines, of which 1000 stay, with 999 line breaks between them.
        EXPECT_EQ(std::ranges::count(keeper.getStoredLog(), '\n'), 999);
    }
    // The keeper has ended with the block above, before the handler is reset.
    tessel::setLogHandler(nullptr);
}
