// Remembers the last log lines of the game and of the engine, for the mail that a player sends to support.
// As long as it lives, every line passes through it; the game's lines find it as GameContext::logKeeper.
#pragma once

#include <cstdint>
#include <deque>
#include <mutex>
#include <span>
#include <string>

#include "core/data/log.h"
#include "tessel/base/log.h"

namespace wrenholt {

struct LogRecord {
    int64_t time;  // as Clock gives it
    std::string message;
    LogTag tag;
    LogLevel level;

    // "[2024-01-31T13:05:09.250][UI]<INFO>: message".
    std::string toString() const;
    // As the engine's log gets it: "[UI]: message".
    tessel::LogLine engineLine() const;
};

class LogKeeper {
public:
    static constexpr size_t MAX_SIZE = 1000;

    LogKeeper();
    ~LogKeeper();
    LogKeeper(const LogKeeper&) = delete;
    LogKeeper& operator=(const LogKeeper&) = delete;

    // Remembers a line of the game and hands it on to the log.
    void log(LogRecord record);

    // A line for each record, the oldest first. Nothing about analytics ever leaves the program.
    std::string getStoredLog() const { return dumpFiltered({}); }
    // Without payments either.
    std::string getFilteredLog() const;

private:
    void store(LogRecord record);
    void handOn(const tessel::LogLine& line) const;
    std::string dumpFiltered(std::span<const LogTag> excludeTags) const;

    tessel::LogHandler engineHandler_;
    mutable std::mutex lock_;
    std::deque<LogRecord> records_;
};

}  // namespace wrenholt
