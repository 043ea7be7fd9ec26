/*
 * Draws a frame of the object's base size and has a Follower call updatePosition() to keep it in
 * place. The target is held by reference, so it must outlive the frame.
 */
#include "objects/selection/game_object_selection.h"

#include "core/startup/game_context.h"
#include "display/objects/follower.h"
#include "display/objects/tessel_game_object_provider.h"
#include "display/tweens/jx_tween.h"
#include "display/world/world_3d.h"
#include "objects/model/object_base.h"

namespace wrenholt {

GameObjectSelection::GameObjectSelection(const ObjectBase& target, uint32_t color)
    : target_(target),
      color_(color),
      view_(
          GameContext::gameObjectProvider->createSelection(color, target.baseWidth(), target.baseHeight())) {
    GameContext::world3D->layers.field->addChild(view_);
    updatePosition();
    Follower::add(view_, [this] { updatePosition(); });

    constexpr float start = 0.8f;
    // Copies the view and the size and does not touch this, so the tween does not lean on the
    // selection object. A 2 by 3 base starts at 1.6 by 2.4.
    const auto grow = [view = view_, size = Vec2(target.baseWidth(), target.baseHeight())](float share) {
        view->setScale(size.x * share, 1, size.y * share);
    };
    grow(start);
    JXTween::to(view_, 0.15f).onUpdate([=](const JXTween& tween) {
        grow(tween.getTweenValue(start, 1, EaseType::easeOutBack));
    });
}

// It stays on the ground when the object is lifted.
void GameObjectSelection::updatePosition() {
    // The height comes from z() and not from the view's y, so raising the view leaves the frame
    // where it is.
    const float height = target_.z() + 0.02f + target_.meta().liftUpSelection();
    view_->setPosition(target_.view->x(), height, target_.view->z());
    view_->setRotation(0, static_cast<float>(target_.selectionRotation()), 0);
}

}  // namespace wrenholt
