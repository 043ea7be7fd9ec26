/*
 * Flies a picture over the screen in legs: each call to travel names an end, a time and a
 * callback, and the callback starts the next leg or lands the picture. The first kind has three
 * legs with a wait for its turn before the second, the next has two, and the last two have one.
 * Where prepare is overridden, it sets the scene that fly then starts from. The times are shares
 * of duration(), so a changed duration stretches a whole flight evenly, apart from the wait.
 */
#include "economy/drops/drop_2d_icon_types.h"

#include "economy/drops/drop_item.h"
#include "economy/drops/drop_series.h"
#include "tessel/data/random.h"

namespace wrenholt {
namespace {

constexpr float RANDOM_OFFSET = 45;

// So far to either side at most.
float jitter(float most) {
    // A share of 0 gives -most, and one of 0.5 gives 0.
    return (2 * tessel::randomShare() - 1) * most;
}

Size scaled(const Size& size, float factor) {
    return {size.width * factor, size.height * factor};
}

}  // namespace

// ---- Out of a window ----

void Drop2DIconType2::fly() {
    constexpr float swingDelay = 0.25f;
    announce();
    // This lies 30% of the way across and 60% of the way up: from (0, 0) to (1000, 500) it is
    // (300, 300).
    const Vec2 wayPoint = end() - Vec2(0.7f, 0.4f) * (end() - position());
    travel({.to = wayPoint + Vec2(jitter(RANDOM_OFFSET), jitter(RANDOM_OFFSET)),
            .seconds = duration() * 1.8f,
            .easeX = EaseType::easeOutQuad,
            .size = DROP_IMAGE_SIZE},
           [this] { after(series().swings.take(receiver(), swingDelay), [this] { swing(); }); });
}

// Away from its end, along the line to it. Where that is steep, no farther than the end is.
void Drop2DIconType2::swing() {
    const Vec2 way = end() - position();
    // Its sign is against that of way.x, and it is at least 55 long, so the division below never
    // meets a zero, even with the end straight above.
    const float back = way.x < 0 ? 100 : -100 + jitter(RANDOM_OFFSET);
    // For a way of (400, 200) and 100 back, the share is 0.25 and it backs off 50 in height. For
    // (20, 300) the larger divisor keeps the share at 1 instead of 5.
    const float share = std::abs(back) / std::max(std::abs(way.x), std::abs(back));
    travel({.to = position() + Vec2(back, -way.y * share + jitter(RANDOM_OFFSET)),
            .seconds = duration() * 0.6f,
            .easeX = EaseType::easeInSine},
           [this] { homeIn(); });
}

void Drop2DIconType2::homeIn() {
    travel({.to = end(), .seconds = duration() * 0.8f, .size = scaled(endSize(), 0.5f)}, [this] { land(); });
}

// ---- By way of the middle ----

void Drop2DIconType3::fly() {
    announce();
    const auto homeIn = [this] {
        travel({.to = end(), .seconds = duration() * 0.8f, .size = endSize()}, [this] { land(); });
    };
    travel({.to = {jitter(250), jitter(250)},
            .seconds = duration(),
            .easeX = EaseType::easeOutQuad,
            .size = scaled(startSize(), 1.1f)},
           homeIn);
}

// ---- Over an object ----

void Drop2DIconType4::prepare() {
    constexpr float halfDigit = 10;
    const std::string number = drop_.signedQuantity();
    dropNotification_.setText(number);
    dropNotification_.setColor(0);
    // A longer number grows away from the picture.
    const float room =
        std::copysign(halfDigit * static_cast<float>(number.size() - 2), params_.startCorrectionX);
    // "+3" needs no room, while "+250" takes 20 more, so -45 becomes -65. A sign and a digit are
    // always there, so the size less 2 can't wrap round.
    dropNotification_.view()->setPosition(params_.startCorrectionX + room, params_.startCorrectionY);
    view_->addChild(dropNotification_.view());
}

void Drop2DIconType4::fly() {
    travel({.to = end(), .seconds = duration(), .easeY = EaseType::easeOutQuad}, [this] { landSilently(); });
}

// ---- In a stream ----

void Drop2DIconType5::prepare() {
    constexpr std::array<float, 4> offsets{50, 0, -50, 0};
    // The count is shared through the series, so pictures in succession start at 50, 0, -50 and 0
    // aside, and the fifth at 50 again.
    view_->setX(view_->x() + offsets[series().streamed++ % offsets.size()]);
}

void Drop2DIconType5::fly() {
    travel({.to = end(), .seconds = duration(), .easeX = EaseType::linear}, [this] { landSilently(); });
}

}  // namespace wrenholt
