/*
 * Sets which of an icon's four marks are visible for an item, and passes that same choice on when
 * the icon is tapped. The visibility of the marks is the only state, so show() has to run before
 * offer() can give a meaningful answer.
 */
#include "objects/factories/windows/item_buttons.h"

#include "ui/icons/game_item_icon_base_data_entity.h"
#include "ui/popups/wish_help_post_gift_control.h"

namespace wrenholt {

void ItemButtons::takeTaps(GameItemIconBase& icon, const std::string& prefix) {
    // The view must already be loaded and hold all four names under the given prefix, as each
    // child is used without a check.
    for (const char* name : {"Help", "Social", "Wish", "Gift"})
        icon.loadedView()
            ->getChild(prefix + name)
            ->onMouseClick.add(&icon, &GameItemIconBase::sendMouseClick);
}

void ItemButtons::show(const GameItemIconBase& icon, const ItemMeta* item, const std::string& prefix) {
    using Control = WishHelpPostGiftControl;
    const Ref<IJXObject>& view = icon.loadedView();
    view->getChild(prefix + "Help")->setActive(Control::getStatusHelpButtonVisibility(item));
    view->getChild(prefix + "Social")->setActive(Control::getStatusSocialButtonVisibility(item));
    view->getChild(prefix + "Wish")->setActive(Control::getStatusWishButtonVisibility(item));
    view->getChild(prefix + "Gift")->setActive(Control::getStatusGiftButtonVisibility(item));
}

void ItemButtons::offer(const GameItemIconBase& icon, const ItemMeta& item) {
    // The marks are looked up by their default names, so this suits icons that were shown with the
    // prefix "Button".
    const auto isShown = [&](const char* name) { return icon.loadedView()->getChild(name)->active(); };
    WishHelpPostGiftControl::Create(item, GameItemIconBaseDataEntity(item).iconBundleUrl(),
                                    icon.imageGlobalPos(),
                                    {.help = isShown("ButtonHelp"),
                                     .social = isShown("ButtonSocial"),
                                     .wish = isShown("ButtonWish"),
                                     .gift = isShown("ButtonGift")});
}

}  // namespace wrenholt
