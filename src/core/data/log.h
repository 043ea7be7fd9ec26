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

template <>
inline constexpr auto tessel::enumNames<wrenholt::LogTag> = [] {
    using enum wrenholt::LogTag;
    return std::to_array<EnumName<wrenholt::LogTag>>({{_, "_"},
                                                      {NEIGHBOURS, "NEIGHBOURS"},
                                                      {VK, "VK"},
                                                      {GD, "GD"},
                                                      {FB, "FB"},
                                                      {FD, "FD"},
                                                      {MB, "MB"},
                                                      {OD, "OD"},
                                                      {DR, "DR"},
                                                      {JS, "JS"},
                                                      {PLINGA, "PLINGA"},
                                                      {MBWG, "MBWG"},
                                                      {MXWG, "MXWG"},
                                                      {SOCIAL, "SOCIAL"},
                                                      {COMMANDS, "COMMANDS"},
                                                      {RESOURCES, "RESOURCES"},
                                                      {UI, "UI"},
                                                      {RATE, "RATE"},
                                                      {AUTH, "AUTH"},
                                                      {TIMERS, "TIMERS"},
                                                      {PAYMENTS, "PAYMENTS"},
                                                      {SYSTEM, "SYSTEM"},
                                                      {PLATFORM, "PLATFORM"},
                                                      {STORAGE, "STORAGE"},
                                                      {ANALYTICS, "ANALYTICS"},
                                                      {SOUND, "SOUND"},
                                                      {EVENT, "EVENT"},
                                                      {WORLD, "WORLD"},
                                                      {TESSEL, "TESSEL"},
                                                      {L10N, "L10N"},
                                                      {PLAY_GAMES, "PLAY_GAMES"},
                                                      {ANDROID, "ANDROID"},
                                                      {HuaweiSDK, "HuaweiSDK"},
                                                      {FIREBASE, "FIREBASE"},
                                                      {CAFEBAZAAR, "CAFEBAZAAR"},
                                                      {YG, "YG"}});
}();
