#include "tessel/ui/scroll_view.h"

namespace tessel {
namespace {

constexpr float speedLeftAfterASecond = 0.1f;
constexpr float pullBack = 14;     // how fast the ends are pulled back: the higher, the harder
constexpr float slowest = 5;       // UI units a second; below, the content stands
constexpr float sameSize = 0.01f;  // UI units

}  // namespace

void ScrollView::setScrollEnabled(bool enabled) {
    enabled_ = enabled;
    if (enabled) return;
    stop();
    endDrag();
}

void ScrollView::copied(const Copies& copies) {
    if (content_) content_ = copies.of(content_.get());
    stop();
    endDrag();
}

ScrollView::Bounds ScrollView::bounds(int axis) const {
    const Rect view = viewport()->rect();
    const Transform& place = content_->object().transform();
    const Box content = transformBox(place.matrixInParent(), boxAround(content_->rect()));
    const float room = view.size[axis];
    if (content.size()[axis] <= room + sameSize) return {0, 0, room};
    const float position = place.position()[axis];
    return {position + view.end()[axis] - content.max[axis],
            position + view.position[axis] - content.min[axis], room};
}

bool ScrollView::canScroll() const {
    if (!enabled_ || !viewport()) return false;
    for (int axis : {0, 1})
        if (const Bounds limits = bounds(axis); moves_[axis] && limits.low < limits.high) return true;
    return false;
}

void ScrollView::startDrag(const Vec2& pointer) {
    if (!enabled_ || !viewport()) return;
    dragging_ = true;
    dragged_ = Vec2(viewport()->toLocal(Vec3(pointer, 0)));
    last_ = Vec2(content_->object().transform().position());
    stop();
}

void ScrollView::drag(const Vec2& pointer) {
    if (!dragging_ || !viewport()) return;
    const Vec2 to = Vec2(viewport()->toLocal(Vec3(pointer, 0)));
    const Vec2 way = to - std::exchange(dragged_, to);
    Transform& place = content_->object().transform();
    Vec3 position = place.position();
    for (int axis : {0, 1}) {
        if (!moves_[axis]) continue;
        // Beyond its ends the content follows the pointer less and less, and the same on the way back.
        const Bounds limits = bounds(axis);
        const float beyond = std::max({limits.low - position[axis], position[axis] - limits.high, 0.0f});
        const float grip = beyond > 0 ? 0.5f * std::max(0.0f, 1 - beyond / std::max(limits.room, 1.0f)) : 1;
        position[axis] += way[axis] * grip;
    }
    place.setPosition(position);
}

void ScrollView::wheelTurned(float steps, const Vec2& pointer) {
    if (!canScroll()) return;
    const int axis = moves_.y ? 1 : 0;
    const float way = steps * wheelDistance_ * (axis == 1 ? -1 : 1);
    const Bounds limits = bounds(axis);
    Transform& place = content_->object().transform();
    Vec3 position = place.position();
    position[axis] = std::clamp(position[axis] + way, limits.low, limits.high);
    place.setPosition(position);
    stop();
}

void ScrollView::lateUpdate(float frameTime) {
    if (!enabled_ || !viewport() || frameTime <= 0) return;
    Transform& place = content_->object().transform();
    Vec3 position = place.position();
    for (int axis : {0, 1}) {
        if (!moves_[axis]) continue;
        if (!dragging_) {
            position[axis] = glide(axis, position[axis], frameTime);
            continue;
        }
        // Over some frames, so that neither one jerk nor a short stop at the end decides.
        const float now = (position[axis] - last_[axis]) / frameTime;
        speed_[axis] = glm::mix(speed_[axis], now, std::min(1.0f, frameTime * 15));
    }
    place.setPosition(position);
    last_ = Vec2(position);
}

// Where the content is after a frame without a hand on it.
float ScrollView::glide(int axis, float position, float frameTime) {
    float& speed = speed_[axis];
    const Bounds limits = bounds(axis);
    const float end = std::clamp(position, limits.low, limits.high);
    if (position != end) {
        // A spring that is damped just enough not to swing, solved exactly: long frames do no harm.
        const float away = position - end;
        const float pull = speed + pullBack * away;
        const float fading = std::exp(-pullBack * frameTime);
        speed = (speed - pullBack * pull * frameTime) * fading;
        const float left = (away + pull * frameTime) * fading;
        if (std::abs(left) > 0.5f || std::abs(speed) > slowest) return end + left;
        speed = 0;
        return end;
    }
    if (speed == 0) return position;
    speed *= std::pow(speedLeftAfterASecond, frameTime);
    if (std::abs(speed) < slowest) speed = 0;
    return position + speed * frameTime;
}

}  // namespace tessel
