/*
 * Keeps the difference between the client's clock and the server's and converts times both ways
 * with it. loadState takes it anew from an answer that tells a server time; toldAt_ is set only if
 * that tells a client time, too, and leftOf needs it.
 */
#include "core/time/time_manager.h"

#include "core/commands/game_action.h"
#include "core/data/log.h"
#include "tessel/base/clock.h"

namespace wrenholt {

void TimeManager::loadState(const GameAction& action) {
    // Comes first, so that an answer without times doesn't leave the moment of an earlier one.
    toldAt_.reset();
    int64_t serverTimeSeconds = 0;
    if (!action.gameDataXml.read("server_time", serverTimeSeconds)) return;
    if (int64_t time = 0; action.gameDataXml.read("client_time", time)) toldAt_ = time;
    // A client time of 103500 at server second 100 gives 3500, so toClientTime(110) is 113500.
    clientServerTimeDiffMilliseconds_ =
        toldAt_.value_or(tessel::Clock::instance().utc()) - serverTimeSeconds * 1000;
    Log::i(fmt::format("TimeManager->server/client diff {} ms", clientServerTimeDiffMilliseconds_));
}

int64_t TimeManager::currentServerTimeInMilliseconds(std::optional<int64_t> clientTime) const {
    return clientTime.value_or(tessel::Clock::instance().utc()) - clientServerTimeDiffMilliseconds_;
}

int64_t TimeManager::currentServerTimeInSeconds(std::optional<int64_t> clientTime) const {
    // Rounds down below zero, too, where an integer division would round up.
    return static_cast<int64_t>(std::floor(currentServerTimeInMilliseconds(clientTime) / 1000.0));
}

int64_t TimeManager::toClientTime(int64_t serverSeconds) const {
    return serverSeconds < 1 ? -1 : clientServerTimeDiffMilliseconds_ + serverSeconds * 1000;
}

int64_t TimeManager::leftOf(int64_t toldMilliseconds) const {
    if (!toldAt_ || toldMilliseconds < 1) return toldMilliseconds;
    const int64_t passed = std::max<int64_t>(tessel::Clock::instance().utc() - *toldAt_, 0);
    return std::max<int64_t>(toldMilliseconds - passed, 1);
}

}  // namespace wrenholt
