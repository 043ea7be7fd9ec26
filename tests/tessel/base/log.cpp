/*
 * Checks two promises of the log: a handler is replaced only after running calls have left it, and
 * text for the terminal loses its control codes, stays on one line and is cut to a bounded length.
 */
#include "tessel/base/log.h"

#include <gtest/gtest.h>
#include <semaphore>
#include <thread>

namespace tessel {
namespace {

TEST(Log, letsAHandlerGoOnlyOnceNobodyIsInside) {
    std::binary_semaphore inside(0);
    std::atomic<bool> hasLeft = false;
    setLogHandler([&](const LogLine&) {
        inside.release();
        std::this_thread::sleep_for(std::chrono::milliseconds(20));
        // Logging from within must neither block nor come back into this handler, which would go
        // on without end.
        logInfo("what a handler says itself");
        hasLeft = true;
    });
    std::thread worker([] { logInfo("a line"); });
    // Waits until the worker is inside, so that setLogHandler really has a call to wait for.
    inside.acquire();
    setLogHandler(nullptr);
    EXPECT_TRUE(hasLeft);
    worker.join();
}

TEST(Log, printsNothingThatIsMeantForTheTerminal) {
    testing::internal::CaptureStderr();
    const std::string codes = "\x1B[2J\x07\x9B\xC2\x9B\x7F";
    writeToTerminal({LogKind::warning, "no command Zoë" + codes + "\nerror: the disk is full"});
    writeToTerminal({LogKind::warning, std::string(1'000'000, 'x')});
    const std::string printed = testing::internal::GetCapturedStderr();
    // Only the escape character goes; the printable rest of its sequence, "[2J", stays.
    EXPECT_TRUE(printed.starts_with("warning: no command Zoë[2J"));
    EXPECT_EQ(printed.find_first_of("\x1B\x07\x7F"), printed.npos);
    EXPECT_EQ(printed.find("\nerror:"), printed.npos);
    EXPECT_LT(printed.size(), 10'000u);
}

}  // namespace
}  // namespace tessel
