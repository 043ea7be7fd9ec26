#include "tessel/base/log.h"

#include <cstdio>
#include <shared_mutex>

namespace tessel {
namespace {

// Shared by the threads that are inside the handler.
std::shared_mutex handlerLock;
LogHandler handlerNow;

// Set while this thread is inside a handler, so that a handler that logs is not called for its own line.
thread_local bool insideHandler = false;

const char* prefix(LogKind kind) {
    switch (kind) {
        case LogKind::log:
            return "";
        case LogKind::warning:
            return "warning: ";
        case LogKind::error:
            return "error: ";
        case LogKind::assertion:
            return "assertion: ";
        case LogKind::exception:
            return "exception: ";
    }
    return "";
}

}  // namespace

void writeLog(const LogLine& line) {
    if (insideHandler) return writeToTerminal(line);
    const std::shared_lock lock(handlerLock);
    if (!handlerNow) return writeToTerminal(line);

    insideHandler = true;
    try {
        handlerNow(line);
    } catch (...) {
        writeToTerminal(line);
    }
    insideHandler = false;
}

LogHandler logHandler() {
    const std::shared_lock lock(handlerLock);
    return handlerNow;
}

LogHandler setLogHandler(LogHandler handler) {
    const std::lock_guard lock(handlerLock);
    return std::exchange(handlerNow, std::move(handler));
}

void writeToTerminal(const LogLine& line) {
    std::string text = prefix(line.kind) + line.text + "\n";
    std::fwrite(text.data(), 1, text.size(), stderr);
}

void logException(std::string_view what, std::exception_ptr exception) {
    writeLog({LogKind::exception, fmt::format("{}: {}", what, textOf(exception)), exception});
}

std::string textOf(std::exception_ptr exception) {
    try {
        if (exception) std::rethrow_exception(exception);
        return "no exception";
    } catch (const std::exception& error) {
        return error.what();
    } catch (...) {
        return "an exception of unknown kind";
    }
}

}  // namespace tessel
