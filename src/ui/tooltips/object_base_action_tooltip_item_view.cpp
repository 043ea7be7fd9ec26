/*
 * Drives one tooltip button made of a drawn node and a pointer node, which may be the same. The
 * constructor leaves both disabled; setItemInfo() then loads the picture, sets or hides the count,
 * and enables the pointer node if the item is available. Hovering scales both nodes, and a press
 * runs the stored callback.
 */
#include "ui/tooltips/object_base_action_tooltip_item_view.h"

#include "core/data/log.h"
#include "tessel/ui/pointer.h"
#include "ui/controls/predefined_action_cursors.h"

namespace wrenholt {

ObjectBaseActionTooltipItemView::ObjectBaseActionTooltipItemView(const Ref<IJXObject>& view,
                                                                 const Ref<IJXObject>& detectionArea,
                                                                 Mirrored mirrored)
    : view_(view),
      detectionArea_(detectionArea),
      imageAnchor_(detectionArea->getChild("imageAnchor")),
      bubble_(detectionArea->findChildByName("Bubble")),
      textPanel_(view->findChildByName("TextFieldCountPanel")),
      textLabel_(view->findChildByName("TextFieldCount").as<TesselTextFieldJXObject>()) {
    // Just the sign flips, so a scale of 0.8 becomes -0.8 and the size holds.
    if (mirrored == Mirrored::yes) imageAnchor_->setScaleX(-imageAnchor_->scaleX());
    bubble_->setEnable(false);  // its empty corners would take the pointer from the object
    // setAvailable() later enables the pointer node alone, so a separate drawn node stays
    // disabled.
    view_->setEnable(false);
    detectionArea_->setEnable(false);
    detectionArea_->onMouseOver.add(this, [this] { setScale(OVER_ICON_SCALE); });
    detectionArea_->onMouseOut.add(this, [this] { setScale(NORMAL_ICON_SCALE); });
    detectionArea_->onMouseDown.add(this, [this] {
        // Calls a copy: the callback may destroy this button and onSelect_ with it, and a function
        // must outlive its own run.
        if (const auto select = onSelect_) select();
    });
}

ObjectBaseActionTooltipItemView::ObjectBaseActionTooltipItemView(const Ref<IJXObject>& actionRoot, int number,
                                                                 Mirrored mirrored)
    : ObjectBaseActionTooltipItemView(actionRoot->getChild(fmt::format("action_{}", number)),
                                      actionRoot->getChild(fmt::format("action_{}_detection_area", number)),
                                      mirrored) {}

void ObjectBaseActionTooltipItemView::setItemInfo(const ObjectBaseActionTooltipItemInfo& itemInfo,
                                                  std::function<void()> onSelect) {
    loadImage(PredefinedActionCursors::getFullUrl(itemInfo.iconCursorName),
              {itemInfo.iconWidth, itemInfo.iconHeight});
    itemInfo.showLabel ? showCounterText(itemInfo.quantity) : hideCounterText();
    setAvailable(itemInfo.isEnabled);
    // getOrAdd keeps a single component however often the button is refilled.
    detectionArea_->object().getOrAdd<tessel::SlowTaps>().needsPause = itemInfo.needsPause;
    onSelect_ = std::move(onSelect);
}

void ObjectBaseActionTooltipItemView::loadImage(const std::string& url, const Size& size) {
    if (url.empty()) return Log::w("No image URL specified for ObjectBaseActionTooltipItemView.");
    imageItem_.show(url, imageAnchor_, size);
}

void ObjectBaseActionTooltipItemView::showCounterText(int64_t quantity) {
    // A quantity of 12 reads "x12".
    textLabel_->setText(fmt::format("x{}", quantity));
    textLabel_->setActive(true);
    textPanel_->setActive(true);
}

void ObjectBaseActionTooltipItemView::hideCounterText() {
    textLabel_->setActive(false);
    textPanel_->setActive(false);
}

void ObjectBaseActionTooltipItemView::setActive(bool active) {
    view_->setActive(active);
    detectionArea_->setActive(active);
}

void ObjectBaseActionTooltipItemView::takeQuickTaps() {
    detectionArea_->object().getOrAdd<tessel::QuickTaps>();
}

void ObjectBaseActionTooltipItemView::setAvailable(bool isAvailable) {
    // Where both are one node it is set twice to the same absolute value, so a pale button stays
    // at 0.5 and doesn't sink to 0.25.
    for (const Ref<IJXObject>& part : {view_, detectionArea_})
        part->setAlpha(isAvailable ? AVAILABLE_ITEM_ALPHA : UNAVAILABLE_ITEM_ALPHA);
    detectionArea_->setEnable(isAvailable);
}

void ObjectBaseActionTooltipItemView::setScale(float scale) {
    // The scale is absolute too, so repeated hovering stays at 1.05.
    for (const Ref<IJXObject>& part : {view_, detectionArea_})
        part->setScale(scale, scale, 1);
}

}  // namespace wrenholt
