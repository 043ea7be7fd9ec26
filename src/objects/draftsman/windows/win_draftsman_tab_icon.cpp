/*
 * Draws a tab that goes grey and ignores selection, clicks and the pointer while the factory is
 * crafting. The factory comes with the tab's data, so the state is asked afresh at each event and
 * not stored. The picture's resting height is noted once, and selection and hovering shift it from
 * there.
 */
#include "objects/draftsman/windows/win_draftsman_tab_icon.h"

namespace wrenholt {

WinDraftsmanTabIcon::WinDraftsmanTabIcon()
    : WrenholtWindowSimpleTabIcon("windows/WinDraftsmanTabIcon.json", "WinDraftsmanTabIcon",
                                  {.scaleFactor = Vec3(OVER_SCALE),
                                   .resize = false,
                                   .select = "BackSelect",
                                   .selectText = "TextSelected",
                                   .off = "BackOff",
                                   .offText = "TextOff"}) {}

bool WinDraftsmanTabIcon::isFactoryCrafting() const {
    const auto factory = data().data.as<WindowDraftsmanTabData>().factory;
    return factory && factory->isSlotCrafting();
}

void WinDraftsmanTabIcon::initResourcesIcon() {
    WrenholtWindowSimpleTabIcon::initResourcesIcon();
    setImageHolder(getChild("ImageAnchor"));
    // The later shifts start from this value and not from the current one, so they don't add up:
    // from a resting 20, hovering twice still gives 25.
    imageY_ = imageHolder()->y();
}

void WinDraftsmanTabIcon::onRefresh() {
    WrenholtWindowSimpleTabIcon::onRefresh();
    loadedView()->setActive(!data().isEmpty());
    // An empty tab carries no data to read, so it must stop before the picture and the factory are
    // asked for.
    if (data().isEmpty()) return;
    imageHolder()->setY(imageY_);
    loadImage(data().tabIconUrl(), {IMAGE_WIDTH, IMAGE_HEIGHT});
    // The filter has to be taken off explicitly, or a tab greyed during a research could stay so
    // after it.
    isFactoryCrafting() ? imageItem().view()->applyGreyFilter() : imageItem().view()->deleteGreyFilter();
}

void WinDraftsmanTabIcon::onSelect() {
    if (isFactoryCrafting()) return;
    WrenholtWindowSimpleTabIcon::onSelect();
    imageHolder()->setY(imageY_ + HEIGHT_CORRECTION_ON_ACTION);
}

void WinDraftsmanTabIcon::onMouseClick() {
    if (!isFactoryCrafting()) WrenholtWindowSimpleTabIcon::onMouseClick();
}

void WinDraftsmanTabIcon::mouseOverGFX() {
    if (isFactoryCrafting()) return;
    WrenholtWindowSimpleTabIcon::mouseOverGFX();
    imageHolder()->setY(imageY_ + HEIGHT_CORRECTION_ON_ACTION);
}

// Not held back while crafting: a research may begin with the pointer on the tab, and the picture
// must still return to its place.
void WinDraftsmanTabIcon::mouseOutGFX() {
    WrenholtWindowSimpleTabIcon::mouseOutGFX();
    imageHolder()->setY(imageY_);
}

}  // namespace wrenholt
