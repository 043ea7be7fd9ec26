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
        logInfo("what a handler says itself");
        hasLeft = true;
    });
    std::thread worker([] { logInfo("a line"); });
    inside.acquire();
    setLogHandler(nullptr);
    EXPECT_TRUE(hasLeft);
    worker.join();
}

}  // namespace
}  // namespace tessel
