/*
 * Converts a server second to client time for a ticker, and checks it against the game time before
 * calling back.
 */
#include "quests/expeditions/deadline.h"

#include "core/time/time_manager.h"
#include "tessel/base/clock.h"
#include "ui/windows/windows_manager.h"

namespace wrenholt {

bool hasScreen() {
    return WindowsManager::exists();
}

Deadline::Deadline(std::function<void()> callback, std::string id)
    : callback_(std::move(callback)), ticker_([this] { onTick(); }, std::move(id)) {}

void Deadline::await(int64_t serverSecond, int64_t delayIfPassed) {
    if (!hasScreen()) return;
    second_ = serverSecond;
    // A second still ahead is used as it is. If now is 5000 and the time was 4000, a delay of 1000
    // gives 6000.
    const int64_t time = TimeManager::instance().toClientTime(second_), now = tessel::Clock::instance().utc();
    ticker_.updateTick(time > now ? time : now + delayIfPassed);
}

int64_t Deadline::secondsUntil(int64_t serverSecond) {
    return serverSecond - TimeManager::instance().gameTime();
}

// An answer may have set the clock anew meanwhile.
void Deadline::onTick() {
    // Waits again if the second is still ahead.
    secondsUntil(second_) > 0 ? await(second_) : callback_();
}

}  // namespace wrenholt
