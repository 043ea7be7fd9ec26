/*
 * The pictures of a piece follow its position on the board, which has already changed when an
 * animation starts. Pieces that were there before slide to their new cell, while a new one stays
 * hidden for that time and pops in when the move ends. The play methods return how long their
 * animation takes.
 */
#include "minigames/combinations/mini_game_combinations_object_base.h"

#include "core/resources/resource_paths.h"
#include "core/startup/shortcuts.h"
#include "display/tweens/jx_tween.h"
#include "minigames/board/mini_field_manager.h"
#include "objects/model/object_manager.h"

namespace wrenholt {

static constexpr float SLIDE_TIME = 0.1f, POP_TIME = 0.5f;

const ItemMeta* MiniGameCombinationsObjectBase::levelUpMeta() const {
    const ItemMeta* next = itemNamed(meta().levelUpObject());
    // A next item of another superClass ends the chain just as a missing one does.
    return next && next->superClass == meta().superClass ? next : nullptr;
}

void MiniGameCombinationsObjectBase::showImage(const std::string& name) {
    ui()->image.show(ResourcePaths::getGuiUrl(name), ui()->view, fieldManager().look().icon);
    popIn();
}

void MiniGameCombinationsObjectBase::loadEndMovie() {
    if (ui()) showImage(meta().iconFinishName());
}

void MiniGameCombinationsObjectBase::popIn() {
    const Ref<TesselImageJXObject>& image = ui()->image.view();
    // A tween that still runs would set the scale against the new one.
    JXTween::killAllOf(image);
    JXTween::to(image, POP_TIME).scale(0.5f, 1, EaseType::easeInQuad);
}

float MiniGameCombinationsObjectBase::slide() {
    const Ref<IJXObject>& view = ui()->view;
    const Vec2 end = fieldManager().positionOf({x(), y()});
    JXTween::killAllOf(view);
    JXTween::to(view, SLIDE_TIME)
        .x(view->x(), end.x, EaseType::easeInQuad)
        .y(view->y(), end.y, EaseType::easeInQuad);
    return SLIDE_TIME;
}

float MiniGameCombinationsObjectBase::playMoveAnimation() {
    // Until its first move has ended a piece counts as new and is hidden instead of sliding.
    if (hasMoved_) return slide();
    ui()->view->setActive(false);
    return SLIDE_TIME;
}

void MiniGameCombinationsObjectBase::endMoveAnimation() {
    MiniObjectBase::endMoveAnimation();
    hasMoved_ = true;
    // Only a piece that playMoveAnimation has hidden is inactive here, so the others do not pop
    // again.
    if (ui()->view->active()) return;
    ui()->view->setActive(true);
    popIn();
}

float MiniGameCombinationsObjectBase::playRemoveAnimation() {
    if (isMerged) return slide();
    // A piece removed without a merge shrinks to nothing where it is, in 0.2 seconds.
    JXTween::to(ui()->view, SLIDE_TIME * 2).scale(1, 0, EaseType::easeInQuad);
    return SLIDE_TIME * 2;
}

void addCombinationsObjects(ObjectManager& kinds) {
    kinds.addPiece<MiniGameCombinationsObjectBase>("MiniGameCombinationsObjectBase");
}

}  // namespace wrenholt
