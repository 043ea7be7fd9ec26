/*
 * Floods the log with twice its permitted length of infos and then of warnings, and checks that
 * the first warning and the last error are both printed while the whole stays below the limit.
 */
#include "server/short_log.h"

#include <gmock/gmock.h>

#include "server/limits.h"
#include "tessel/base/log.h"

namespace wrenholt {
namespace {

TEST(ShortLog, hasRoomForWhatWentWrongThoughMuchHappens) {
    const tessel::LogHandler before = tessel::logHandler();
    keepLogShort();
    testing::internal::CaptureStderr();
    const std::string aLot(1000, 'x');
    for (size_t size = 0; size < 2 * limits::longestLog; size += aLot.size())
        tessel::logInfo("{}", aLot);
    tessel::logWarning("a player's fault");
    for (size_t size = 0; size < 2 * limits::longestLog; size += aLot.size())
        tessel::logWarning("{}", aLot);
    tessel::logError("the server's own");
    // The handler belongs to the whole process, so the former one is put back for later tests.
    tessel::setLogHandler(before);

    const std::string printed = testing::internal::GetCapturedStderr();
    EXPECT_TRUE(printed.starts_with("warning: a player's fault\n"));
    EXPECT_TRUE(printed.ends_with("\nerror: the server's own\n"));
    EXPECT_LT(printed.size(), limits::longestLog);
}

}  // namespace
}  // namespace wrenholt
