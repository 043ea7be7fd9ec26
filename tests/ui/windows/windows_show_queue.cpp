/*
 * Checks which windows that nobody asked for a WindowsShowQueue opens, in what order and how
 * often. The tests push entries, let frames pass and then have the queue open one after another.
 * An opened entry adds its name to a single string, which thus shows choice and order at once.
 */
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

    // Tests call this again for a later start on the same queue.
    void start() {
        queue.isActive = true;
        queue.beginStart();
    }
    void push(Kind kind, const char* name, int64_t silentUntil = 0) {
        const auto open = [this, name] {
            opened += name;
            return true;
        };
        queue.pushUnasked({kind, name, open, silentUntil});
    }
    // As if he closed each at once.
    std::string openAll() {
        frames(200);  // all that a start brings has come
        opened.clear();
        // Ten tries are more than the entries of any test here, so one that should have been held
        // back would show up in the string.
        for (int window = 0; window < 10; window++)
            queue.openNextUnasked();
        return opened;
    }

    WindowsShowQueue queue;
    std::string opened;
};

// Both gains come first, then gift and campaign as the two others; offer and news are left out,
// which gives "prize result gc".
TEST_F(UnaskedWindows, areAllGainsAndTheTwoMostUrgentOthersAtAStart) {
    push(Kind::offer, "o");
    push(Kind::news, "n");
    push(Kind::gains, "prize ");
    push(Kind::gift, "g");
    push(Kind::gains, "result ");
    push(Kind::campaign, "c");
    queue.openNextUnasked();
    EXPECT_EQ(opened, "") << "others may still come";
    frames(1000);
    push(Kind::news, "n");  // a later answer tells the same once more
    EXPECT_EQ(openAll(), "prize result gc");

    push(Kind::news, "n");
    EXPECT_EQ(openAll(), "") << "a later answer of the server tells the same news";
    start();
    push(Kind::news, "n");
    EXPECT_EQ(openAll(), "n");
}

TEST_F(UnaskedWindows, comeWithANewDayAsWithAStart) {
    const auto bringNews = [this] {
        for (const char* news : {"1", "2", "3"})
            push(Kind::season, news);
        return openAll();
    };
    // Of three of the same kind the two pushed first open, and pushing them again on the same day
    // brings nothing.
    EXPECT_EQ(bringNews(), "12");
    EXPECT_EQ(bringNews(), "");
    frames(1000);
    push(Kind::campaign, "c");
    EXPECT_EQ(openAll(), "c") << "he has just earned an invitation";
    // One day in seconds.
    tessel::Clock::instance().jump(86400);
    EXPECT_EQ(bringNews(), "12");
}

TEST_F(UnaskedWindows, thatWereClosedStayClosed) {
    const int64_t now = TimeManager::instance().currentServerTimeInSeconds();
    const auto atNextStart = [&](int64_t silentUntil) {
        start();
        push(Kind::offer, "o", silentUntil);
        return openAll();
    };
    EXPECT_EQ(atNextStart(now + 3600), "o");
    EXPECT_EQ(atNextStart(now + 3600), "");
    // Two hours go beyond the hour of silence. The limit passed next is the old time, already
    // over, so nothing remains in the storage.
    tessel::Clock::instance().jump(7200);
    EXPECT_EQ(atNextStart(now), "o");
    EXPECT_EQ(GameContext::localStorageProvider->silencedWindows().size(), 0u) << "what is over is forgotten";
}

}  // namespace
}  // namespace wrenholt
