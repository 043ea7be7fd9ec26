/*
 * Puts a log handler in place that pays for each printed line out of a store of bytes, which fills
 * up again with time. Room::take() refills the store, charges the line and counts those it
 * refuses, so that the next line let through is preceded by their number.
 */
#include "server/short_log.h"

#include <algorithm>
#include <chrono>
#include <mutex>

#include "server/limits.h"
#include "tessel/base/log.h"

namespace wrenholt {

using namespace tessel;

namespace {

class Room {
public:
    // Nothing if there is none for such a line, else how many were left out before it.
    std::optional<int> take(size_t size) {
        const std::lock_guard lock(lock_);
        const auto now = Clock::now();
        const double days = std::chrono::duration<double>(now - at_) / std::chrono::days(1);
        // From an empty store, twelve hours give back half of `most`; after a day or longer it is
        // full, never fuller.
        left_ = std::min(most, left_ + days * most);
        at_ = now;
        const auto needed = static_cast<double>(std::min(size, limits::longestLogLine));
        if (left_ < needed) return omitted_++, std::nullopt;
        left_ -= needed;
        return std::exchange(omitted_, 0);
    }

private:
    using Clock = std::chrono::steady_clock;
    // Half of the log for each of the two rooms that keepLogShort() makes.
    static constexpr double most = limits::longestLog / 2;

    std::mutex lock_;
    double left_ = most;
    Clock::time_point at_ = Clock::now();
    int omitted_ = 0;
};

}  // namespace

void keepLogShort() {
    const auto forPlayers = std::make_shared<Room>(), forServer = std::make_shared<Room>();
    setLogHandler([=](const LogLine& line) {
        if (line.kind == LogKind::log) return;
        const auto& room = line.kind == LogKind::warning ? forPlayers : forServer;
        const std::optional<int> omitted = room->take(line.text.size());
        if (!omitted) return;
        if (*omitted > 0) writeToTerminal({line.kind, fmt::format("{} lines were left out", *omitted)});
        writeToTerminal(line);
    });
}

}  // namespace wrenholt
