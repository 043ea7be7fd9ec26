/*
 * Draws a bubble and moves its picture to match the board. loadImage builds the picture;
 * playMoveAnimation takes the view from where it stands to the place and alpha that follow from
 * the cell, and endMoveAnimation jumps to that same end. The moves tween the view, while the
 * flicker is tied to the bubble itself and changes only the image inside, so both can run at once
 * and a flickering bubble doesn't count as moving. A bubble in the waiting row takes its alpha
 * from the game's step count.
 */
#include "minigames/bubbles/mini_game_bubbles_object_base.h"

#include "core/resources/resource_paths.h"
#include "core/startup/game_context.h"
#include "core/startup/resource_names.h"
#include "core/startup/shortcuts.h"
#include "display/tweens/jx_tween.h"
#include "display/tweens/wrenholt_animation_factory.h"
#include "minigames/bubbles/bubbles_game_manager.h"
#include "minigames/bubbles/bubbles_mini_field_manager.h"
#include "objects/model/object_manager.h"
#include "platform/login/api_manager.h"

namespace wrenholt {

void addBubblesObjects(ObjectManager& kinds) {
    kinds.addPiece<MiniGameBubblesObjectBase>("MiniGameBubblesObjectBase");
}

// ---- Its looks ----

void MiniGameBubblesObjectBase::loadImage() {
    const ItemMeta* ball = itemNamed(ResourceNames::MINI_GAME_BUBBLE_UNIVERSAL_BALL);
    // If the ball's item isn't found, the bubble falls back to its colour.
    const ItemMeta& shown = miniObjectState.universalBall && ball ? *ball : colour();
    const Size& size = fieldManager().look().icon;
    ui()->image.show(ResourcePaths::getGuiUrl(shown.iconName), ui()->view, size);
    if (const ItemMeta* bonus = miniObjectState.bonusItem) {
        // With an icon of 80 by 80, the bonus is 40 by 40 and sits at (20, -20).
        bonusImage_.show(ResourcePaths::getItemBundleSpecificUrl(bonus->iconName), ui()->view,
                         {size.width / 2, size.height / 2});
        // In a corner, so that the bubble's own sign stays visible.
        bonusImage_.view()->setPosition(size.width / 4, -size.height / 4);
    }
    if (miniObjectState.flickeringBall) flicker();
}

// Or else nobody could tell it from the others.
void MiniGameBubblesObjectBase::flicker() {
    // Loading the image again must not start a second round over the first. Once flickeringBall is
    // null, no further round begins.
    if (!miniObjectState.flickeringBall || JXTween::isTweening(this)) return;
    JXTween::to(this, 1.6f)
        .onUpdate([this](const JXTween& tween) {
            const float way = tween.getTweenValue(-1, 1);
            // way runs from -1 to 1, so the alpha sinks from 1 to 0.55 in the middle and returns
            // to 1, and rounds join without a jump.
            ui()->image.view()->setAlpha(0.55f + 0.45f * way * way);
        })
        .onComplete([this] { flicker(); });
}

// On a phone there is no pointer that could leave it again.
void MiniGameBubblesObjectBase::setHighlight(bool highlight) {
    const PlatformApiWrapper& platform = *GameContext::apiManager->platform;
    // playRemoveAnimation comes through here too, so on such phones its bubbles burst without the
    // outline.
    if (platform.isMobileBuild() && !platform.isLocal()) return;
    constexpr float width = 3;
    if (highlight)
        ui()->image.view()->addOutline("#FFFFFF", width, width);
    else
        ui()->image.view()->deleteOutline();
}

// ---- How it moves ----

bool MiniGameBubblesObjectBase::isWaiting() const {
    return y() == BubblesMiniFieldManager::WAITING_ROW;
}

// One that waits can be seen over the topmost row, where it will come in.
Vec2 MiniGameBubblesObjectBase::place() const {
    return fieldManager().positionOf({x(), isWaiting() ? 0 : y()});
}

float MiniGameBubblesObjectBase::visibility() const {
    constexpr float first = 0.1f, step = 0.19f;
    // Steps 1, 2 and 3 give 0.1, 0.29 and 0.48; at 0 a waiting row exists but isn't seen.
    const int steps = bubblesGame().stepDeleteCells();
    if (!isWaiting()) return 1;
    return steps > 0 ? first + step * static_cast<float>(steps - 1) : 0;
}

bool MiniGameBubblesObjectBase::isMoving() const {
    return ui() && JXTween::isTweening(ui()->view);
}

void MiniGameBubblesObjectBase::flyOutOfMiddle() {
    if (isWaiting()) return;
    constexpr int middle = BubblesMiniFieldManager::SIZE / 2;
    ui()->view->setPosition(Vec3(fieldManager().positionOf({middle, middle}), 0));
}

float MiniGameBubblesObjectBase::playMoveAnimation() {
    constexpr float seconds = 0.5f;
    const auto& view = ui()->view;
    const Vec2 target = place();
    // The alpha counts as well, since a waiting bubble stays in place and only gets clearer. 0
    // means that no move was started.
    if (view->x() == target.x && view->y() == target.y && view->alpha() == visibility()) return 0;
    JXTween::killAllOf(view);
    JXTween::to(view, seconds)
        .x(view->x(), target.x, EaseType::easeInQuad)
        .y(view->y(), target.y, EaseType::easeInQuad)
        .alpha(view->alpha(), visibility());
    return seconds;
}

void MiniGameBubblesObjectBase::endMoveAnimation() {
    // A tween left running would pull the view away from its end again.
    JXTween::killAllOf(ui()->view);
    ui()->view->setPosition(Vec3(place(), 0));
    ui()->view->setAlpha(visibility());
}

float MiniGameBubblesObjectBase::playRemoveAnimation() {
    if (isWaiting()) return 0;
    if (isComboPart) setHighlight(true);
    GameContext::animationFactory
        ->getAnimation(WrenholtAnimationFactory::TYPE_MINI_GAME_BUBBLES, {{"isComboPart", isComboPart}})
        ->start(ui()->view);
    return isComboPart ? 1.2f : 0.8f;
}

// On the picture, as the bubble itself may still be falling.
void MiniGameBubblesObjectBase::animationToFinishGame() {
    // The flicker has to stop first, as it sets the alpha of the same image on each update.
    JXTween::killAllOf(this);
    JXTween::to(ui()->image.view(), 2).alpha(ui()->image.view()->alpha(), 0.4f);
}

}  // namespace wrenholt
