#include "ui/windows/windows_show_queue.h"

#include "core/startup/game_context.h"
#include "core/storage/local_storage_provider.h"
#include "core/time/time_manager.h"
#include "support/interface_test.h"

namespace wrenholt {
namespace {

// What nobody has asked for opens by the letter of its name.
struct UnaskedWindows : InterfaceTest {
    using Kind = UnaskedWindow::Kind;

    UnaskedWindows() { start(); }

    void start() {
        queue.isActive = true;
        queue.beginStart();
    }
    void push(Kind kind, const char* name, int64_t silentUntil = 0, IsAnswer isAnswer = IsAnswer::no) {
        const auto open = [this, name] {
            opened += name;
            return true;
        };
        queue.pushUnasked({kind, name, open, silentUntil, isAnswer});
    }
    // As if he closed each at once.
    std::string openAll() {
        frames(200);  // all that a start brings has come
        opened.clear();
        for (int window = 0; window < 10; window++)
            queue.openNextUnasked();
        return opened;
    }

    WindowsShowQueue queue;
    std::string opened;
};

TEST_F(UnaskedWindows, areTheTwoMostUrgentAtAStart) {
    push(Kind::offer, "o");
    push(Kind::news, "n");
    push(Kind::gains, "g");
    push(Kind::campaign, "c");
    queue.openNextUnasked();
    EXPECT_EQ(opened, "") << "others may still come";
    EXPECT_EQ(openAll(), "gc");

    push(Kind::news, "n");
    EXPECT_EQ(openAll(), "") << "a later answer of the server tells the same news";
    start();
    push(Kind::news, "n");
    EXPECT_EQ(openAll(), "n");
}

TEST_F(UnaskedWindows, leaveAPlayerAloneWhenADateTurns) {
    frames(1000);
    push(Kind::campaign, "c");
    EXPECT_EQ(openAll(), "c") << "he has just earned an invitation";
    tessel::Clock::instance().jump(86400);
    push(Kind::season, "s");
    push(Kind::gains, "r", 0, IsAnswer::yes);
    EXPECT_EQ(openAll(), "r") << "the result of what he does";
}

TEST_F(UnaskedWindows, thatWereClosedStayClosed) {
    const int64_t now = TimeManager::instance().currentServerTimeInSeconds();
    const auto atNextStart = [&] {
        start();
        push(Kind::offer, "o", now + 3600);
        push(Kind::campaign, "c");
        return openAll();
    };
    EXPECT_EQ(atNextStart(), "co");
    WindowsShowQueue::silence("c", WindowsShowQueue::FOR_GOOD);
    EXPECT_EQ(atNextStart(), "");
    tessel::Clock::instance().jump(7200);
    EXPECT_EQ(atNextStart(), "o");
    WindowsShowQueue::silence("c", 0);
    EXPECT_EQ(atNextStart(), "co");
    EXPECT_EQ(GameContext::localStorageProvider->silencedWindows().size(), 0u) << "what is over is forgotten";
}

}  // namespace
}  // namespace wrenholt
