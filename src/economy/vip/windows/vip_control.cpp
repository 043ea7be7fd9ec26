/*
 * Puts a level's picture, and a text field over it if wanted, into a view owned by someone else,
 * and makes that view a button with a tooltip. The owner passes new values to update, which
 * compares them with exp_ and level_ to report progress before it stores them. The tooltip reads
 * level_ when asked, so it follows the last update.
 */
#include "economy/vip/windows/vip_control.h"

#include "core/startup/shortcuts.h"
#include "economy/vip/vip_manager.h"
#include "tessel/data/format.h"
#include "ui/controls/button_helper.h"
#include "ui/windows/ui_context.h"

namespace wrenholt {

VipControl::VipControl(const Ref<IJXObject>& viewContainer, Settings settings)
    : view_(viewContainer),
      imageContainer_(IJXObject::make<TesselUIJXObject>("imageHolder")),
      settings_(std::move(settings)),
      popupVipButton_(view_, [this] { return hint(); }, {Align::LowerRight}) {
    imageContainer_->setWidth(settings_.imageSize.width);
    imageContainer_->setHeight(settings_.imageSize.height);
    view_->addChild(imageContainer_);
    ButtonHelper::setupButton(view_, this, [] { VipManager::openHelpWindow(); });
    if (settings_.withText) createTextField();
}

// The view belongs to the owner, so only the button setup and the children added here are taken
// away.
VipControl::~VipControl() {
    ButtonHelper::cleanUpButton(view_);
    imageContainer_->destroy();
    textField_->destroy();
}

void VipControl::createTextField() {
    TextFormat format(28, "/font/Tahoma-Bold-Ex.otf", Align::MiddleCenter, "#ffffff", HorWrapMode::Wrap,
                      VerWrapMode::Truncate);
    format.outline = {2, -2, "#A9240A55"};
    textField_ = IJXObject::make<TesselTextFieldJXObject>("field", format);
    textField_->setWidth(view_->width());
    textField_->setHeight(view_->height());
    view_->addChild(textField_);
    textField_->setPosition(0, -3);
    // Hidden until the picture has loaded, so that the field doesn't stand alone in an empty view.
    textField_->setActive(false);
    vipImage_.onLoad.add(this, [this] { textField_->setActive(true); });
}

void VipControl::update(int64_t newExp, int64_t level) {
    // Must come before the new values are stored, since it compares them with the old ones. A
    // negative exp_ marks the first call, which has nothing to compare.
    if (exp_ >= 0) showProgress(newExp, level);
    exp_ = newExp;
    if (std::exchange(level_, level) != level) textField_->setActive(false);
    vipImage_.show(VipManager::instance().getLevelEntity(level_).iconPath(), imageContainer_);
}

void VipControl::showProgress(int64_t newExp, int64_t level) const {
    // The number rises, and at the top of the screen there is no room above.
    constexpr Vec3 below(0, -100, 0);
    if (settings_.showGuiDiff && view_->active())
        UIContext::instance().showGuiDif(view_->localToGlobal(below), exp_, newExp);
    // Only a rise counts: from 150 to 100 at the same level the callback stays silent.
    if (settings_.onProgress && (newExp > exp_ || level > level_)) settings_.onProgress();
}

std::string VipControl::hint() const {
    const VipManager& vip = VipManager::instance();
    // Before the first update level_ is -1, and getLevelEntity turns that into level 0.
    return tessel::formatText(
        localized(vip.isCustomLevelReached(level_) ? "vipReadyTooltip" : "vipProgressTooltip"),
        vip.getLevelEntity(level_).titleText());
}

}  // namespace wrenholt
