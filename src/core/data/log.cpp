/*
 * Drops lines below the least level of their tag, stamps the others with the time and passes them
 * to the keeper, or straight to the engine's log while there is none.
 */
#include "core/data/log.h"

#include "core/data/log_keeper.h"
#include "core/startup/game_context.h"
#include "tessel/base/clock.h"

namespace wrenholt {

static LogLevel leastLevel(LogTag tag) {
    bool isVerbose =
        tag == LogTag::SOCIAL || tag == LogTag::NEIGHBOURS || tag == LogTag::JS || tag == LogTag::FB;
    return isVerbose ? LogLevel::DEBUG : LogLevel::INFO;
}

void Log::write(LogLevel level, std::string_view message, LogTag tag) {
    // Relies on LogLevel being declared from least to most severe.
    if (level < leastLevel(tag)) return;
    LogRecord record{tessel::systemUtc(), std::string(message), tag, level};
    if (GameContext::logKeeper)
        GameContext::logKeeper->log(std::move(record));
    else
        tessel::writeLog(record.engineLine());
}

}  // namespace wrenholt
