/*
 * Sizes, places and animates a bubble for the classes that fill it. On a refresh they call
 * setupIconsPanel(), which ends in fitTo(), and then startViewAnimation(), or one of the two ways
 * to hide. Placing goes on apart from that, through alignAbove(). The state they share is isUp_,
 * which tells whether the bubble is up or coming, and keeps repeated refreshes from starting an
 * animation again.
 */
#include "ui/tooltips/object_base_static_tooltip.h"

#include "core/commands/game_action_processor.h"
#include "core/startup/game_context.h"
#include "display/input/touch_support.h"
#include "display/objects/tessel_context.h"
#include "display/tweens/wrenholt_animation_factory.h"
#include "display/world/world_3d.h"
#include "guidance/tutorial/tutor_manager.h"
#include "objects/characters/avatar_actions_queue.h"
#include "objects/farm/wild_object_base.h"
#include "objects/model/object_base.h"
#include "objects/selection/game_object_ui.h"
#include "platform/login/api_manager.h"
#include "platform/wrappers/platform_api_wrapper.h"
#include "ui/windows/ui_align_helper.h"

namespace wrenholt {

void ObjectBaseStaticTooltip::findParts(std::initializer_list<std::string_view> backs) {
    root_ = rootView()->getChild("root");
    // Out of sight until startViewAnimation(), though the view itself is active.
    root_->setActive(false);
    for (const std::string_view back : backs)
        backs_.push_back(root_->getChild(back));
    moreItemsCountPanelView_ = root_->getChild("MoreItemsCountPanel");
    moreItemsCountTextView_ = root_->getChild<TesselTextFieldJXObject>("MoreItemsCountText");
    iconsPanelAnchor_ = root_->getChild("IconsPanelAnchor");
}

// The layout is drawn for one picture.
void ObjectBaseStaticTooltip::fitTo(int count) {
    const int shown = std::min(count, COUNT_VISIBLE);
    // For five items and a layout 100 wide, three are shown, the width is 100 + 2 * 80 = 260 and
    // the count says "+2". With no items the width stays 100.
    const float width = rootView()->width() + std::max(shown - 1, 0) * ICON_WIDTH;
    // Moves by half of what the width has changed since the last call, so it must come before the
    // anchor gets its new width. From 100 to 260 that is 80; with the same count again it is 0.
    moreItemsCountPanelView_->setX(moreItemsCountPanelView_->x() + (width - iconsPanelAnchor_->width()) / 2);
    moreItemsCountPanelView_->setActive(count > shown);
    moreItemsCountTextView_->setText(fmt::format("+{}", count - shown));
    iconsPanelAnchor_->setWidth(width);
    for (const Ref<IJXObject>& back : backs_)
        back->setWidth(width);
}

bool ObjectBaseStaticTooltip::isTooltipShouldBeDisplayed() const {
    if (!TutorManager::instance().isCompletedBaseTutor() || object().isInDrag) return false;
    // Wild growth counts the strikes that wait for him.
    const auto* queue = dynamic_cast<AvatarActionsQueue*>(&GameActionProcessor::actionsQueue());
    // Work that the avatar still has to do on the object hides the bubble. With another kind of
    // queue the cast gives null, and this check is passed over.
    if (queue && queue->getObjectTotalAvatarCommands(&object()) > 0 &&
        !dynamic_cast<WildObjectBase*>(&object()))
        return false;
    const GameObjectUI& ui = *object().objectUI();
    return !ui.isClickTooltipDisplayed() && !ui.isCropsTooltipDisplayed() && !ui.isMoveTooltipDisplayed();
}

void ObjectBaseStaticTooltip::alignAbove(float height) {
    const Tessel3DCameraManager& camera = GameContext::world3D->camera;
    const bool isFar = camera.isCameraOnBirdViewHeight() && !isTouchSupported();
    const float zoom = isFar                                                         ? 0.5f
                       : GameContext::apiManager->platform->needUITooltipIconScale() ? camera.zoomFactor()
                                                                                     : 1;
    const int liftUp = isFar ? 0 : object().meta().tooltipLiftUpFix();
    view()->setScale(zoom, zoom, 1);
    // The view is placed by its middle, hence half its own height. At a zoom of 0.5, with 60 taken
    // below, no lift and a height of 100, it is 0.5 * (60 + 50) = 55 above the top.
    UIAlignHelper::alignElementToObject(view(), &object(), UIAlignHelper::Side::Top, 0,
                                        zoom * (height + (liftUp + rootView()->height()) / 2));
    fadeUnderBar(zoom * rootView()->height());
}

// The bar along the top would cut it in two.
void ObjectBaseStaticTooltip::fadeUnderBar(float height) {
    constexpr float barHeight = 96, way = 24;
    const float barEdge = TesselContext::canvasRoot()->height() / 2 - barHeight;
    // How far the upper edge is past the bar's. On a canvas 1000 high the bar ends at 404; a
    // bubble 100 high at y = 360 reaches 410, so 6 of 24 are covered and the alpha is 0.75.
    const float covered = view()->y() + height / 2 - barEdge;
    view()->setAlpha(std::clamp(1 - covered / way, 0.0f, 1.0f));
}

// ---- How it comes and goes ----

void ObjectBaseStaticTooltip::startViewAnimation() {
    if (std::exchange(isUp_, true)) return;
    GameContext::animationFactory->getAnimation(WrenholtAnimationFactory::TYPE_BUBBLE_APPEAR_ANIMATION)
        ->start(root_);
    root_->setActive(true);
}

void ObjectBaseStaticTooltip::hideViewAnimation() {
    if (!std::exchange(isUp_, false)) return;
    // The end of the animation holds root_ by a copy and not the tooltip, which may be gone by
    // then.
    GameContext::animationFactory->getAnimation(WrenholtAnimationFactory::TYPE_BUBBLE_DISAPPEAR_ANIMATION)
        ->start(root_, [root = root_] { root->setActive(false); });
}

void ObjectBaseStaticTooltip::stopForceAnim() {
    isUp_ = false;
    // A killed animation can't be left to switch root_ off at its end, so that is done here.
    JXTween::killAllOf(root_);
    root_->setActive(false);
}

}  // namespace wrenholt
