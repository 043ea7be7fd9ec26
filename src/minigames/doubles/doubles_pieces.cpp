// How the pieces of doubles are seen to move and to go.

#include "display/tweens/jx_tween.h"
#include "minigames/doubles/doubles_field.h"
#include "objects/model/object_manager.h"

namespace wrenholt {

void addDoublesObjects(ObjectManager& kinds) {
    kinds.addPiece<MiniGameDoublesObjectBase>("MiniGameDoublesObjectBase");
}

// A new one pops up in its cell.
float MiniGameDoublesObjectBase::playMoveAnimation() {
    constexpr float seconds = 0.3f;
    const Ref<IJXObject>& view = ui()->view;
    const Vec2 end = fieldManager().positionOf({x(), y()});
    // A tween still under way would pull the same view towards its old cell.
    JXTween::killAllOf(view);
    if (std::exchange(isNew_, false)) {
        view->setPosition(Vec3(end, 0));
        JXTween::to(view, seconds).scale(0.2f, 1, EaseType::easeOutBack);
    } else if (Vec2(view->getPosition()) != end) {
        JXTween::to(view, seconds)
            .x(view->x(), end.x, EaseType::easeOutBack)
            .y(view->y(), end.y, EaseType::easeOutBack);
    }
    // Returned even if nothing moves, so a caller that waits for it waits as long for each piece.
    return seconds;
}

void MiniGameDoublesObjectBase::endMoveAnimation() {
    MiniObjectBase::endMoveAnimation();
    // A new piece whose pop was cut short by killAllOf would stay small, because isNew_ is already
    // false and the next move doesn't scale it. This brings it to full size.
    ui()->view->setScale(1, 1, 1);
}

float MiniGameDoublesObjectBase::playRemoveAnimation() {
    JXTween::to(ui()->view, 0.4f).scale(1.25f, 0, EaseType::easeInBack);
    return 0.4f;
}

}  // namespace wrenholt
