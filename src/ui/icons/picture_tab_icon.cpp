/*
 * Shows a tab as a picture over two plates: selecting and hovering both end in show, which swaps
 * the plates and resets the picture's scale.
 */
#include "ui/icons/picture_tab_icon.h"

namespace wrenholt {

// The base's version isn't called: its looks don't exist here, so the hooks that touch them are
// overridden too.
void PictureTabIcon::initResourcesIcon() {
    setImageHolder(getChild("TabIconAnchor"));
    setMouseOverObject(loadedView());
}

void PictureTabIcon::onRefresh() {
    show(Look::off);
    loadImage(data().tabIconUrl(), pictureSize_);
    const bool hasBadge = data().needNotificationBadge();
    getChild("NotificationPanel")->setActive(hasBadge);
    if (hasBadge) getTextField("NotificationText")->setText(data().getNotificationMessage());
}

void PictureTabIcon::onMouseDown() {
    if (!isSelected()) imageHolder()->setScale(Vec3(0.85f));
}

void PictureTabIcon::show(Look look) {
    getChild("TabOn")->setActive(look == Look::on);
    getChild("TabOff")->setActive(look == Look::off);
    imageHolder()->setScale(Vec3(1));
}

}  // namespace wrenholt
