/*
 * Stands between the log and its former handler: lines of the game come in through log(), lines of
 * the engine through the installed handler, and both are stored and handed on. The stored records
 * are turned into text only when a dump is asked for.
 */
#include "core/data/log_keeper.h"

#include "tessel/base/clock.h"
#include "tessel/data/dates.h"
#include "tessel/data/unicode.h"

namespace wrenholt {
namespace {

tessel::LogKind kindOf(LogLevel level) {
    if (level >= LogLevel::ERROR) return tessel::LogKind::error;
    return level == LogLevel::WARN ? tessel::LogKind::warning : tessel::LogKind::log;
}

// Not the exact reverse of kindOf(): CRITICAL becomes an error there, and an error reads as ERROR
// here.
LogLevel levelOf(tessel::LogKind kind) {
    switch (kind) {
        case tessel::LogKind::log:
            return LogLevel::INFO;
        case tessel::LogKind::warning:
            return LogLevel::WARN;
        case tessel::LogKind::error:
        case tessel::LogKind::assertion:
            return LogLevel::ERROR;
        case tessel::LogKind::exception:
            return LogLevel::CRITICAL;
    }
    return LogLevel::INFO;
}

}  // namespace

std::string LogRecord::toString() const {
    return fmt::format("[{}][{}]<{}>: {}",
                       tessel::dateText(tessel::toLocalDate(time), "yyyy-MM-dd'T'HH:mm:ss.fff"),
                       tessel::enumText(tag), tessel::enumText(level), message);
}

tessel::LogLine LogRecord::engineLine() const {
    return {kindOf(level), fmt::format("[{}]: {}", tessel::enumText(tag), message)};
}

// The former handler is fetched before it is replaced, since handOn() still needs it. The new one
// captures this, so the destructor has to put the old one back.
LogKeeper::LogKeeper() : engineHandler_(tessel::logHandler()) {
    tessel::setLogHandler([this](const tessel::LogLine& line) {
        LogRecord record{tessel::systemUtc(), line.text, LogTag::TESSEL, levelOf(line.kind)};
        tessel::LogLine marked = line;
        // The line handed on carries the "[TESSEL]: " mark, while the record keeps the bare text,
        // as toString() adds the tag itself.
        marked.text = record.engineLine().text;
        store(std::move(record));
        handOn(marked);
    });
}

LogKeeper::~LogKeeper() {
    tessel::setLogHandler(engineHandler_);
}

void LogKeeper::log(LogRecord record) {
    // Goes to the former handler directly; through tessel::writeLog() the line would come back to
    // the handler above and be stored a second time as one of the engine's.
    handOn(record.engineLine());
    store(std::move(record));
}

std::string LogKeeper::getFilteredLog() const {
    static constexpr LogTag PRIVATE_TAGS[] = {LogTag::PAYMENTS, LogTag::ANALYTICS};
    return dumpFiltered(PRIVATE_TAGS);
}

void LogKeeper::store(LogRecord record) {
    // Lines may come from several threads. The lock covers only the records, so the handler never
    // runs under it.
    std::lock_guard lock(lock_);
    if (records_.size() == MAX_SIZE) records_.pop_front();
    records_.push_back(std::move(record));
}

void LogKeeper::handOn(const tessel::LogLine& line) const {
    engineHandler_ ? engineHandler_(line) : tessel::writeToTerminal(line);
}

std::string LogKeeper::dumpFiltered(std::span<const LogTag> excludeTags) const {
    std::lock_guard lock(lock_);
    std::string result;
    for (const LogRecord& record : records_) {
        if (std::ranges::count(excludeTags, record.tag)) continue;
        std::string line = record.toString();
        // Searches the whole formatted line, tag included, in any case of letters. Records tagged
        // ANALYTICS are thus left out even when no tags are excluded.
        if (tessel::lowerCase(line).find("analyt") != line.npos) continue;
        if (!result.empty()) result += '\n';
        result += line;
    }
    return result;
}

}  // namespace wrenholt
