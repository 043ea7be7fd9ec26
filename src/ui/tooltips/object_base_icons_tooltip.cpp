#include "ui/tooltips/object_base_icons_tooltip.h"

#include "core/commands/game_action_processor.h"
#include "core/startup/game_context.h"
#include "display/input/touch_support.h"
#include "display/tweens/wrenholt_animation_factory.h"
#include "display/world/world_3d.h"
#include "guidance/tutorial/tutor_manager.h"
#include "objects/characters/avatar_actions_queue.h"
#include "objects/farm/wild_object_base.h"
#include "objects/model/object_base.h"
#include "objects/selection/game_object_ui.h"
#include "platform/login/api_manager.h"
#include "platform/users/user_manager.h"
#include "platform/wrappers/platform_api_wrapper.h"
#include "ui/icons/game_item_icon_base_data_entity.h"
#include "ui/windows/ui_align_helper.h"

namespace wrenholt {

// ---- A picture ----

void TooltipItemIcon::initResourcesIcon() {
    textCount_ = getTextField("textCount");
    setImageHolder(getChild("anchorImage"));
    setMouseOverObject(loadedView());
}

void TooltipItemIcon::onRefresh() {
    loadImage(data().itemMeta ? GameItemIconBaseDataEntity(*data().itemMeta).iconBundleUrl() : "", {75, 75});
    textCount_->setText(data().text);
}

void TooltipItemIcon::onMouseClick() {
    // What the object does may be the end of this icon, and of itself.
    const TooltipItemInfo item = data();
    if (!item.relatedObject || !UserManager::instance().sceneOwner()->isPlayer()) return;
    const std::shared_ptr<ObjectBase> life = item.relatedObject->weak_from_this().lock();
    item.relatedObject->executeTooltipAction(item);
}

// ---- The bubble ----

void ObjectBaseIconsTooltip::initTooltipResources() {
    root_ = rootView()->getChild("root");
    root_->setActive(false);
    askMovie_ = root_->getChild("AskPanel");
    askMovieIconsBack_ = askMovie_->getChild("AskContainer");
    rewardMovie_ = root_->getChild("RewardPanel");
    rewardMovieIconsBack_ = rewardMovie_->getChild("RewardContainer");
    notificationMovie_ = root_->getChild("NotificationPanel");
    moreItemsCountPanelView_ = root_->getChild("MoreItemsCountPanel");
    moreItemsCountTextView_ = root_->getChild<TesselTextFieldJXObject>("MoreItemsCountText");
    iconsPanelAnchor_ = root_->getChild("IconsPanelAnchor");
    iconsPanel_.attachPanel(iconsPanelAnchor_);
    rootView()->onMouseClick.add(this, [this] { iconsPanel_.icon(0).sendMouseClick(); });
}

void ObjectBaseIconsTooltip::onRefresh(bool) {
    const auto descriptor = object().getTooltipIconsDescriptor();
    if (!descriptor) return hideViewAnimation();
    if (!descriptor->isFrozen && !hasUserAction()) return object().objectUI()->hideIconsTooltip();
    if (!isTooltipShouldBeDisplayed()) return stopForceAnim();
    applyType(descriptor->type);
    setupIconsPanel(descriptor->items);
    startViewAnimation();
}

bool ObjectBaseIconsTooltip::onTryHide() const {
    const auto descriptor = object().getTooltipIconsDescriptor();
    return !descriptor || !descriptor->isFrozen;
}

bool ObjectBaseIconsTooltip::isTooltipShouldBeDisplayed() const {
    if (!TutorManager::instance().isCompletedBaseTutor() || object().isInDrag) return false;
    // Wild growth counts the strikes that wait for him.
    const auto* queue = dynamic_cast<AvatarActionsQueue*>(&GameActionProcessor::actionsQueue());
    if (queue && queue->getObjectTotalAvatarCommands(&object()) > 0 &&
        !dynamic_cast<WildObjectBase*>(&object()))
        return false;
    const GameObjectUI& ui = *object().objectUI();
    return !ui.isClickTooltipDisplayed() && !ui.isCropsTooltipDisplayed() && !ui.isMoveTooltipDisplayed();
}

void ObjectBaseIconsTooltip::applyType(ObjectBaseIconsTooltipType type) {
    using enum ObjectBaseIconsTooltipType;
    askMovie_->setActive(type == Ask);
    rewardMovie_->setActive(type == Reward);
    notificationMovie_->setActive(type == Notification);
    iconsPanelAnchor_->setActive(type != Notification);
}

void ObjectBaseIconsTooltip::setupIconsPanel(const std::vector<TooltipItemInfo>& items) {
    const int count = static_cast<int>(items.size()), shown = std::min(count, COUNT_VISIBLE);
    for (int cell = 0; cell < COUNT_VISIBLE; cell++) {
        TooltipItemIcon& icon = iconsPanel_.icon(cell);
        icon.setVisible(cell < shown);
        cell < shown ? icon.setup(items[cell]) : icon.desetup();
    }
    iconsPanel_.alignIcons();
    // The layout is drawn for one picture.
    setupWidth(rootView()->width() + std::max(shown - 1, 0) * ICON_WIDTH);
    moreItemsCountPanelView_->setActive(count > shown);
    moreItemsCountTextView_->setText(fmt::format("+{}", count - shown));
}

void ObjectBaseIconsTooltip::setupWidth(float width) {
    const float growth = width - iconsPanelAnchor_->width();
    moreItemsCountPanelView_->setX(moreItemsCountPanelView_->x() + growth / 2);
    for (const Ref<IJXObject>& part : {askMovieIconsBack_, rewardMovieIconsBack_, iconsPanelAnchor_})
        part->setWidth(width);
}

void ObjectBaseIconsTooltip::alignView() {
    const Tessel3DCameraManager& camera = GameContext::world3D->camera;
    const bool isFar = camera.isCameraOnBirdViewHeight() && !isTouchSupported();
    const float zoom = isFar                                                         ? 0.5f
                       : GameContext::apiManager->platform->needUITooltipIconScale() ? camera.zoomFactor()
                                                                                     : 1;
    const int liftUp = isFar ? 0 : object().meta().tooltipLiftUpFix();
    view()->setScale(zoom, zoom, 1);
    UIAlignHelper::alignElementToObject(view(), &object(), UIAlignHelper::Side::Top, 0,
                                        zoom * (liftUp + rootView()->height()) / 2);
}

// ---- How it comes and goes ----

void ObjectBaseIconsTooltip::startViewAnimation() {
    if (std::exchange(isUp_, true)) return;
    GameContext::animationFactory->getAnimation(WrenholtAnimationFactory::TYPE_BUBBLE_APPEAR_ANIMATION)
        ->start(root_);
    root_->setActive(true);
}

void ObjectBaseIconsTooltip::hideViewAnimation() {
    if (!std::exchange(isUp_, false)) return;
    GameContext::animationFactory->getAnimation(WrenholtAnimationFactory::TYPE_BUBBLE_DISAPPEAR_ANIMATION)
        ->start(root_, [root = root_] { root->setActive(false); });
}

void ObjectBaseIconsTooltip::stopForceAnim() {
    isUp_ = false;
    JXTween::killAllOf(root_);
    root_->setActive(false);
}

}  // namespace wrenholt
