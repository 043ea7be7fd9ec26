// Log lines, from any thread. They go to the terminal until somebody sets a handler of their own. Whoever
// wants to call the one before asks for it first. What a handler logs itself goes to the terminal.
#pragma once

#include <exception>
#include <fmt/format.h>
#include <functional>
#include <string>
#include <string_view>

namespace tessel {

class Trackable;

enum class LogKind { log, warning, error, assertion, exception };

struct LogLine {
    LogKind kind = LogKind::log;
    std::string text;
    std::exception_ptr exception = nullptr;  // for LogKind::exception
    const Trackable* subject = nullptr;      // whom the line is about, if anybody
};

using LogHandler = std::function<void(const LogLine&)>;

void writeLog(const LogLine& line);
LogHandler logHandler();
// Returns the one replaced, once no other thread is inside it: what it uses may be destroyed then.
LogHandler setLogHandler(LogHandler handler);
void writeToTerminal(const LogLine& line);

// Logs an exception by its text and hands on the exception itself. `what` says what was being done.
void logException(std::string_view what, std::exception_ptr exception = std::current_exception());
std::string textOf(std::exception_ptr exception);

template <class... Args>
void logInfo(fmt::format_string<Args...> text, Args&&... args) {
    writeLog({LogKind::log, fmt::format(text, std::forward<Args>(args)...)});
}
template <class... Args>
void logWarning(fmt::format_string<Args...> text, Args&&... args) {
    writeLog({LogKind::warning, fmt::format(text, std::forward<Args>(args)...)});
}
template <class... Args>
void logError(fmt::format_string<Args...> text, Args&&... args) {
    writeLog({LogKind::error, fmt::format(text, std::forward<Args>(args)...)});
}

}  // namespace tessel
