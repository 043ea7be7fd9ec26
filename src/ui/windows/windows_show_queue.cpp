/*
 * Keeps two sorted lists for the WindowsManager, which decides when something may open. Windows
 * that were asked for stand in queue_ by priority and are taken from its front. Those that nobody
 * asked for stand in unasked_ by kind, and openNextUnasked() goes through them until one has
 * opened. What may open there depends on the start: beginStart() sets its time and day, and the
 * count and the names passed over hold until the next one.
 */
#include "ui/windows/windows_show_queue.h"

#include "core/startup/game_context.h"
#include "core/storage/local_storage_provider.h"
#include "core/time/time_manager.h"
#include "tessel/base/clock.h"
#include "tessel/base/log.h"

namespace wrenholt {
namespace {

// Some come a moment after the player's state, and an offer when its store has answered.
constexpr double untilAllHaveCome = 2.5, lengthOfStart = 10;

int64_t now() {
    return TimeManager::instance().currentServerTimeInSeconds();
}

// As the server counts them: whatever is bound to a date turns with its day.
int64_t today() {
    return now() / static_cast<int64_t>(TimeManager::DAYS_SECONDS);
}

}  // namespace

// upper_bound puts it behind those of equal priority: among 1, 2, 2 a new 1 comes second and a new
// 2 last.
void WindowsShowQueue::push(WindowQueueEntity entity) {
    const auto place = std::ranges::upper_bound(queue_, entity.priority(), {}, &WindowQueueEntity::priority);
    queue_.insert(place, std::move(entity));
}

bool WindowsShowQueue::contains(const UIWindow& window) const {
    return std::ranges::find(queue_, &window, &WindowQueueEntity::window) != queue_.end();
}

void WindowsShowQueue::remove(const UIWindow& window) {
    std::erase_if(queue_, [&](const WindowQueueEntity& entity) { return entity.window == &window; });
}

// Needs a window in the queue, as pop() does.
Quiet WindowsShowQueue::quietForNext() const {
    return queue_.front().priority() == WindowsPriorities::Default ? Quiet::home : Quiet::screen;
}

WindowQueueEntity WindowsShowQueue::pop() {
    WindowQueueEntity first = std::move(queue_.front());
    queue_.erase(queue_.begin());
    return first;
}

// ---- What nobody has asked for ----

void WindowsShowQueue::beginStart() {
    startedAt_ = tessel::Clock::instance().seconds();
    dayOfStart_ = today();
    openedAtStart_ = 0;
    passedOver_.clear();
}

double WindowsShowQueue::secondsSinceStart() const {
    return tessel::Clock::instance().seconds() - startedAt_;
}

void WindowsShowQueue::pushUnasked(UnaskedWindow window) {
    if (today() != dayOfStart_) beginStart();
    for (Unasked& other : unasked_)
        if (other.window.name == window.name) {
            // The new one takes over the old one's place and its isOfStart.
            other.window = std::move(window);
            return;
        }
    const auto place = std::ranges::upper_bound(unasked_, window.kind, {},
                                                [](const Unasked& other) { return other.window.kind; });
    // One that comes 4 seconds after the start belongs to it, one that comes after 12 doesn't,
    // unless the queue is inactive.
    unasked_.insert(place, {std::move(window), !isActive || secondsSinceStart() < lengthOfStart});
}

static bool isSilenced(const std::string& name) {
    return GameContext::localStorageProvider->silencedWindows()[name].asLong() > now();
}

// One that came later than the start has no limit, unless its name was passed over.
bool WindowsShowQueue::mayOpen(const Unasked& unasked) const {
    if (unasked.window.kind == UnaskedWindow::Kind::gains) return true;
    if (passedOver_.contains(unasked.window.name)) return false;
    return !unasked.isOfStart || openedAtStart_ < MOST_AT_A_START;
}

void WindowsShowQueue::openNextUnasked() {
    // Nothing is taken out yet, so the manager asks again a frame later.
    if (secondsSinceStart() < untilAllHaveCome) return;
    while (!unasked_.empty()) {
        const Unasked next = std::move(unasked_.front());
        unasked_.erase(unasked_.begin());
        if (isSilenced(next.window.name)) continue;
        if (!mayOpen(next)) {
            if (passedOver_.insert(next.window.name).second)
                tessel::logInfo("Nobody has asked for the window of {}, so it stays closed",
                                next.window.name);
            continue;
        }
        // One with nothing to tell doesn't use up a place of the start.
        if (!next.window.open()) continue;
        // Gains open without being counted.
        openedAtStart_ += next.isOfStart && next.window.kind != UnaskedWindow::Kind::gains;
        if (next.window.silentUntil > 0) silence(next.window.name, next.window.silentUntil);
        return;
    }
}

// What is over is forgotten, so the list stays short.
void WindowsShowQueue::silence(const std::string& name, int64_t until) {
    // The list is written anew without the old entry of this name, so an until that has passed
    // lifts its silence.
    tessel::Json silenced = tessel::Json::object();
    for (const auto& [other, end] : GameContext::localStorageProvider->silencedWindows().members())
        if (other != name && end.asLong() > now()) silenced.set(other, end);
    if (until > now()) silenced.set(name, until);
    GameContext::localStorageProvider->setSilencedWindows(silenced);
}

}  // namespace wrenholt
