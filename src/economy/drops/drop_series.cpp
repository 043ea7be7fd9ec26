/*
 * Spreads drops out in time and place: turns along the clock for each key, an offset that runs
 * from 0 to 60, and texts pushed along y past those still shown.
 */
#include "economy/drops/drop_series.h"

#include "tessel/base/clock.h"
#include "tessel/ui/canvas.h"
#include "ui/windows/ui_context.h"

namespace wrenholt {

float DropTurns::take(uint64_t key, float delay, float step) {
    constexpr double longAgo = 60;
    const double now = tessel::Clock::instance().seconds();
    std::erase_if(lastTurns_, [&](const auto& turn) { return turn.second < now - longAgo; });

    double& last = lastTurns_.try_emplace(key, now - longAgo).first->second;
    const auto wait = static_cast<float>(last + delay - now);
    // With delay and step 0.2, three calls at one moment give 0, 0.2 and 0.4, as the stored turn
    // runs ahead of the clock.
    last = wait < 0 ? now : last + step;
    return std::max(wait, 0.0f);
}

float RunningOffset::next() {
    return std::exchange(offset_, offset_ < 60 ? offset_ + 10 : 0);
}

// All rise at the same speed, so it stays free.
void DropTexts::show(Vec3 point, const std::string& text) {
    const Vec2 room = Vec2(200, 42) * tessel::Canvas::main()->scaleFactor();
    std::erase_if(shown_, [](const Ref<IJXObject>& other) { return !other; });
    // Sorted by y, so a point pushed past one text is still compared with the next.
    std::ranges::sort(shown_, {}, [](const Ref<IJXObject>& other) { return other->y(); });
    for (const Ref<IJXObject>& other : shown_) {
        const Vec3 place = other->getWorldPosition();
        if (std::abs(place.x - point.x) < room.x && std::abs(place.y - point.y) < room.y)
            point.y = place.y + room.y;
    }
    shown_.push_back(UIContext::instance().showNotificationAt(point, text));
}

}  // namespace wrenholt
