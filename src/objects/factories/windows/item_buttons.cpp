#include "objects/factories/windows/item_buttons.h"

#include "ui/icons/game_item_icon_base_data_entity.h"
#include "ui/popups/wish_help_post_gift_control.h"

namespace wrenholt {

void ItemButtons::show(const GameItemIconBase& icon, const ItemMeta* item) {
    using Control = WishHelpPostGiftControl;
    const Ref<IJXObject>& view = icon.loadedView();
    view->getChild("ButtonHelp")->setActive(Control::getStatusHelpButtonVisibility(item));
    view->getChild("ButtonSocial")->setActive(Control::getStatusSocialButtonVisibility(item));
    view->getChild("ButtonWish")->setActive(Control::getStatusWishButtonVisibility(item));
    view->getChild("ButtonGift")->setActive(Control::getStatusGiftButtonVisibility(item));
}

void ItemButtons::offer(const GameItemIconBase& icon, const ItemMeta& item) {
    const auto isShown = [&](const char* name) { return icon.loadedView()->getChild(name)->active(); };
    WishHelpPostGiftControl::Create(item, GameItemIconBaseDataEntity(item).iconBundleUrl(),
                                    icon.imageGlobalPos(),
                                    {.help = isShown("ButtonHelp"),
                                     .social = isShown("ButtonSocial"),
                                     .wish = isShown("ButtonWish"),
                                     .gift = isShown("ButtonGift")});
}

}  // namespace wrenholt
