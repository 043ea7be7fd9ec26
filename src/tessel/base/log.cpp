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

constexpr size_t longestLine = 2000;

// Texts may come from anybody. So nothing in them moves the cursor or looks like a line of its own. Control
// characters may have two bytes, too.
std::string readable(std::string_view text) {
    std::string result;
    for (size_t i = 0; i < text.size(); i++) {
        const auto letter = static_cast<unsigned char>(text[i]);
        const auto next = static_cast<unsigned char>(i + 1 < text.size() ? text[i + 1] : 0);
        if (letter == '\n')
            result += "\n    ";
        else if (letter == 0xC2 && next >= 0x80 && next < 0xA0)
            i++;
        else if (letter >= ' ' && letter != 0x7F)
            result += text[i];
    }
    return result;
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
    const std::string_view text = line.text;
    const std::string shown = prefix(line.kind) + readable(text.substr(0, longestLine)) +
                              (text.size() > longestLine ? "...\n" : "\n");
    std::fwrite(shown.data(), 1, shown.size(), stderr);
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
