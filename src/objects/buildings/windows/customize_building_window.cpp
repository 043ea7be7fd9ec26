/*
 * Turns the building window into one for unlocking a skin. The skin from the parameters fills the
 * content, so it is set before show; its readiness then decides what the button says and does.
 */
#include "objects/buildings/windows/customize_building_window.h"

#include "core/startup/shortcuts.h"
#include "objects/model/object_base.h"

namespace wrenholt {

void CustomizeBuildingWindow::setupBeforeShow() {
    skin_.emplace(parameters().get("CustomizeIconData", CustomizeIconData(CustomizeMeta(tessel::Json()))));
    show({.title = skin_->description(),
          .description = skin_->descriptionText(),
          .materialsCaption = localized("UIСustomizeMaterialRequied"),  // its third letter is Cyrillic
          .iconUrl = ResourcePaths::getItemBundleSpecificUrl(skin_->customizeMeta.iconName),
          .iconSize = {125, 125},
          .materials = skin_->materialsData(),
          .rewards = skin_->rewardsData()});
}

void CustomizeBuildingWindow::refreshStep() {
    disabledCompleteButton_->setActive(false);
    refreshLists();
    ButtonHelper::setupButtonLabel(buttonComplete_, localized(isReady() ? "btnActivate" : "btnGood"));
}

void CustomizeBuildingWindow::onCompleteHandler(IJXObject& button) {
    // If the skin isn't ready or the object is gone, the button just closes the window.
    if (isReady() && target()) target()->buyCustomizeSkin(*skin_);
    closeWindowHandler(button);
}

}  // namespace wrenholt
