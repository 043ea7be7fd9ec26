// The game's log lines, from any thread, each with the area that it tells about:
//
//     Log::i(fmt::format("Loading {}", name), LogTag::RESOURCES);
//
// Lines below the least level of their area are dropped: DEBUG is written for a few areas only. The rest goes
// to the engine's log as "[RESOURCES]: Loading ..." and to the LogKeeper. Nothing secret is logged.
#pragma once

#include <string>
#include <string_view>

#include "tessel/base/enums.h"

namespace wrenholt {

enum class LogLevel { DEBUG, INFO, WARN, ERROR, CRITICAL };

enum class LogTag {
    _,  // everything without an area of its own
    NEIGHBOURS,
    VK,
    GD,
    FB,
    FD,
    MB,
    OD,
    DR,
    JS,
    PLINGA,
    MBWG,
    MXWG,
    SOCIAL,
    COMMANDS,
    RESOURCES,
    UI,
    RATE,
    AUTH,
    TIMERS,
    PAYMENTS,
    SYSTEM,
    PLATFORM,
    STORAGE,
    ANALYTICS,
    SOUND,
    EVENT,
    WORLD,
    TESSEL,  // what the engine itself logs
    L10N,
    PLAY_GAMES,
    ANDROID,
    HuaweiSDK,
    FIREBASE,
    CAFEBAZAAR,
    YG,
};

class Log {
public:
    static void d(std::string_view message, LogTag tag = LogTag::_) { write(LogLevel::DEBUG, message, tag); }
    static void i(std::string_view message, LogTag tag = LogTag::_) { write(LogLevel::INFO, message, tag); }
    static void w(std::string_view message, LogTag tag = LogTag::_) { write(LogLevel::WARN, message, tag); }
    static void e(std::string_view message, LogTag tag = LogTag::_) { write(LogLevel::ERROR, message, tag); }
    static void c(std::string_view message, LogTag tag = LogTag::_) {
        write(LogLevel::CRITICAL, message, tag);
    }

private:
    static void write(LogLevel level, std::string_view message, LogTag tag);
};

}  // namespace wrenholt

template <>
inline constexpr auto tessel::enumNames<wrenholt::LogLevel> = [] {
    using enum wrenholt::LogLevel;
    return std::to_array<EnumName<wrenholt::LogLevel>>(
        {{DEBUG, "DEBUG"}, {INFO, "INFO"}, {WARN, "WARN"}, {ERROR, "ERROR"}, {CRITICAL, "CRITICAL"}});
}();

// In the order of the tags.
template <>
inline constexpr auto tessel::enumNames<wrenholt::LogTag> = [] {
    constexpr std::string_view names[] = {
        "_",         "NEIGHBOURS", "VK",         "GD",     "FB",       "FD",     "MB",         "OD",
        "DR",        "JS",         "PLINGA",     "MBWG",   "MXWG",     "SOCIAL", "COMMANDS",   "RESOURCES",
        "UI",        "RATE",       "AUTH",       "TIMERS", "PAYMENTS", "SYSTEM", "PLATFORM",   "STORAGE",
        "ANALYTICS", "SOUND",      "EVENT",      "WORLD",  "TESSEL",   "L10N",   "PLAY_GAMES", "ANDROID",
        "HuaweiSDK", "FIREBASE",   "CAFEBAZAAR", "YG"};
    std::array<EnumName<wrenholt::LogTag>, std::size(names)> result{};
    for (size_t i = 0; i < result.size(); ++i)
        result[i] = {static_cast<wrenholt::LogTag>(i), names[i]};
    static_assert(std::size(names) == static_cast<size_t>(wrenholt::LogTag::YG) + 1);
    return result;
}();
