/*
 * Passes the window's events on to a part while its movie is active, and lets the part be switched
 * on and off in between. onScene_ keeps coming and going in pairs, whichever of the window or
 * setActive() asks first.
 */
#include "ui/windows/window_part.h"

#include "ui/windows/ui_window.h"

namespace wrenholt {

WindowPart::WindowPart(UIWindow& parent, const Ref<IJXObject>& movie) : parent_(parent), movie_(movie) {
    parent.onAddedToSceneHandler.add(this, [this] {
        if (isActive()) addToScene();
    });
    parent.onAddedToSceneHandlerAndCompeteShowAnimation.add(this, [this] {
        if (isActive()) onShowAndCompleteAnimation();
    });
    parent.onRefreshHandler.add(this, [this] {
        if (isActive() && needSubscribeForParentRefresh()) onRefresh();
    });
    // Needs no check for activity: removeFromScene() ignores a part that isn't on the scene.
    parent.onRemoveFromSceneHandler.add(this, &WindowPart::removeFromScene);
}

void WindowPart::init() {
    // Called here and not in the constructor, where a virtual call wouldn't reach the derived
    // class.
    initResources();
    // One that comes late has missed its window's show.
    if (!parent_.isOpened() || !isActive()) return;
    addToScene();
    onShowAndCompleteAnimation();
}

void WindowPart::setActive(bool active) {
    // Remembered now, because removeFromScene() clears onScene_.
    const bool goes = onScene_ && !active;
    if (active)
        addToScene();
    else
        removeFromScene();
    if (goes) onRefresh();
    movie_->setActive(active);
}

void WindowPart::addToScene() {
    if (std::exchange(onScene_, true)) return;
    executeWhenAddToScene.raise();
    onAddToScene();
}

void WindowPart::removeFromScene() {
    if (!std::exchange(onScene_, false)) return;
    executeWhenRemoveFromScene.raise();
    onRemoveFromScene();
}

}  // namespace wrenholt
