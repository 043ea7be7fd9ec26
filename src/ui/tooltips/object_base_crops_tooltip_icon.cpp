/*
 * Draws one seed cell with its picture, stock and price, on a bubble turned towards the bed.
 * onRefresh() passes the cell's data to a tooltip button built on the same loaded view, so
 * initResourcesIcon() must come first.
 */
#include "ui/tooltips/object_base_crops_tooltip_icon.h"

#include "core/data/number_helper.h"
#include "core/startup/game_context.h"
#include "display/tweens/wrenholt_animation_factory.h"

namespace wrenholt {

// One node serves as both the drawn and the pointer node.
ObjectBaseCropsTooltipItemView::ObjectBaseCropsTooltipItemView(const Ref<IJXObject>& view)
    : ObjectBaseActionTooltipItemView(view, view),
      countItemRedTextView_(view->getChild<TesselTextFieldJXObject>("CountItemRedText")) {}

void ObjectBaseCropsTooltipItemView::showCounterText(int64_t quantity) {
    // Both labels are hidden first, so that a change from 5 to 0 doesn't leave the 5 beside the
    // red 0.
    hideCounterText();
    const auto& label = quantity != 0 ? textLabel() : countItemRedTextView_;
    label->setText(std::to_string(quantity));
    label->setActive(true);
}

void ObjectBaseCropsTooltipItemView::hideCounterText() {
    textLabel()->setActive(false);
    countItemRedTextView_->setActive(false);
}

void ObjectBaseCropsTooltipIcon::initResourcesIcon() {
    actionItemView_.emplace(loadedView());
    root_ = getChild("root");
    background_ = getChild("Background");
    background_->setEnable(false);  // its corners reach over its neighbours
    costLabel_ = getTextField("CostLabel");
}

void ObjectBaseCropsTooltipIcon::onRefresh() {
    actionItemView_->setItemInfo(data().itemData, data().onItemClickAction);
    getChild("CostPanel")->setActive(data().itemData.showCost);
    costLabel_->setText(NumberHelper::formatToShortForm(data().itemData.cost));
    rotateToGardenBed();
}

// It turns around its middle, so what lies on it stays where it is.
void ObjectBaseCropsTooltipIcon::rotateToGardenBed() {
    // The tooltip turns every cell of a page, and background_ isn't set in one that has yet to be
    // initialized.
    if (initialized()) background_->lookAt(data().itemData.gardenBedWorldPos);
}

void ObjectBaseCropsTooltipIcon::onAddToScene() {
    GameContext::animationFactory->getAnimation(WrenholtAnimationFactory::TYPE_BUBBLE_APPEAR_ANIMATION)
        ->start(root_);
}

}  // namespace wrenholt
