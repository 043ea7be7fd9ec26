/*
 * Shows a list in which each icon brings its own size. fitIcon() copies that size to the icon's
 * view, and alignIcons() has the scroll view refresh its content size. The shadows and the two
 * buttons then follow from whether the content stands at its beginning or its end, which is asked
 * anew after each alignment and each scroll by index.
 */
#include "ui/panels/multi_size_icons_scrollable_panel.h"

namespace wrenholt {

MultiSizeIconsScrollablePanelBase::MultiSizeIconsScrollablePanelBase(IParentPanel& parent,
                                                                     const MultiSizePanelSettings& settings)
    : ScrollListBase(&parent, IJXObject::make<View>("MultiSizeIconsScrollRoot")) {
    // The cell size is zero here and in preloadIcons(), because fitIcon() sets the size icon by
    // icon.
    scrollView()->init({.orientation = settings.orientation,
                        .viewPortSize = settings.viewPortSize,
                        .paddings = settings.paddings,
                        .centerByOrientation = settings.centerByOrientation},
                       scrollIcons(Vec2(0)));
    place(settings.deltaPosition, settings.viewPortSize, settings.fullScreen);
}

void MultiSizeIconsScrollablePanelBase::preloadIcons(int count) {
    for (int i = 0; i < count; i++)
        scrollView()->addPreloadedIcon(*adoptIcon(makeIcon(), Vec2(0)));
}

void MultiSizeIconsScrollablePanelBase::attachShadows(const Ref<IJXObject>& top,
                                                      const Ref<IJXObject>& bottom) {
    topShadow_ = top;
    bottomShadow_ = bottom;
    // refreshControlElements() only switches setActive(), so this setting stays as it is when the
    // shadows come and go.
    top->setEnable(false);
    bottom->setEnable(false);
}

void MultiSizeIconsScrollablePanelBase::attachButtons(const Ref<IJXObject>& toStart,
                                                      const Ref<IJXObject>& toEnd) {
    scrollToStartButton_ = toStart;
    scrollToEndButton_ = toEnd;
    ButtonHelper::setupButton(toStart, this, &MultiSizeIconsScrollablePanelBase::scrollToStart);
    ButtonHelper::setupButton(toEnd, this, &MultiSizeIconsScrollablePanelBase::scrollToEnd);
}

// The index may be one past the last: with 8 entries scrollToEnd() passes 8, which goes to the
// view unchanged.
void MultiSizeIconsScrollablePanelBase::scrollAtDataIndex(int index) {
    scrollView()->scrollTo(index);
    refreshControlElements();
}

void MultiSizeIconsScrollablePanelBase::fitIcon(GameItemIconBase& icon) {
    // An icon that isn't initialized keeps the size it has.
    if (!icon.initialized()) return;
    icon.view()->setWidth(icon.realWidth());
    icon.view()->setHeight(icon.realHeight());
}

void MultiSizeIconsScrollablePanelBase::alignIcons() {
    // The size comes first, since the controls depend on where the content ends.
    scrollView()->refreshContentSize();
    refreshControlElements();
}

void MultiSizeIconsScrollablePanelBase::refreshControlElements() {
    topShadow_->setActive(!contentInUpperPosition());
    scrollToStartButton_->setActive(!contentInUpperPosition());
    bottomShadow_->setActive(!contentInLowerPosition());
    scrollToEndButton_->setActive(!contentInLowerPosition());
}

}  // namespace wrenholt
