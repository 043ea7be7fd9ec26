/*
 * Loads a drop's picture, then hands control to the subclass through begin, whether the load
 * succeeds or fails.
 */
#include "economy/drops/idrop_icon.h"

#include "display/tweens/jx_tween.h"
#include "economy/drops/drop_item.h"
#include "economy/drops/drop_manager.h"

namespace wrenholt {

IDropIcon::IDropIcon(DropItem& drop) : drop_(drop), params_(drop.dropParams) {
    picture_.onLoad.add(this, &IDropIcon::begin);
    picture_.onError.add(this, &IDropIcon::begin);
}

// Kept out of the constructor, where begin is still pure virtual and an empty path would call it
// at once.
void IDropIcon::init() {
    const std::string url = drop_.iconPath();
    if (url.empty()) return begin();
    picture_.show(url, nullptr);
}

void IDropIcon::after(float seconds, std::function<void()> action) {
    if (seconds <= 0) return action();
    JXTween::to(this, seconds).onComplete(std::move(action));
}

DropSeries& IDropIcon::series() {
    return DropManager::instance().series;
}

}  // namespace wrenholt
