/*
 * Lets the player put an item into a free slot of his wish list or delete one from it. The window
 * turns each of the player's wish ids into a slot that also carries the item on offer and the
 * place of its picture, so a tile can act alone. A click sets the flight in GiftManager and then
 * asks it to change the list by slot index.
 */
#include "economy/gifts/windows/wish_list_window.h"

#include "core/resources/resource_paths.h"
#include "core/startup/shortcuts.h"
#include "economy/gifts/gift_manager.h"
#include "objects/model/item_meta.h"
#include "platform/users/game_user.h"
#include "tessel/data/format.h"

namespace wrenholt {

static constexpr Size WISH_TO_ADD_SIZE{75, 75}, WISH_IN_SLOT_SIZE{150, 150};

bool WishListIcon::isEmpty() const {
    return data().itemID == GameUser::NO_ITEM;
}

void WishListIcon::initResourcesIcon() {
    empty_ = getChild("EmptyWishListItemContainer");
    setMouseOverObject(empty_);
    setImageHolder(getChild("WishListItemAnchor"));
    getTextField("EmptyWishListItemText")->setText("+");
    setupButton("DeleteWishListItemButton", &WishListIcon::onDeleteClick);
}

void WishListIcon::onRefresh() {
    // Ends any hover first, while the object under the mouse is still the one from before the
    // refresh.
    onMouseOut();
    empty_->setActive(isEmpty());
    getChild("WishListItemContainer")->setActive(!isEmpty());
    setTooltip(empty_,
               tessel::formatText(localized("uiWishListtAddHelpTitle"),
                                  ItemMeta::orNone(data().wishItem).description),
               {Align::LowerLeft, 0.3f});
    const ItemMeta* item = itemWithId(data().itemID);
    // An id without a known item is not an empty slot, but has no picture either; the old one must
    // go, as the tile may have shown another item.
    if (!item) return removeImage();
    loadImage(ResourcePaths::getUrlById(item->id), WISH_IN_SLOT_SIZE);
    setItemTooltip(imageHolder(), *item);
}

void WishListIcon::onMouseClick() {
    // A filled slot is never overwritten by a click, and without an item on offer an empty one has
    // nothing to take.
    if (!isEmpty() || !data().wishItem) return;
    GiftManager& gifts = GiftManager::instance();
    gifts.startPoint = data().wishImage->getWorldPosition();
    gifts.endPoint = empty_->getWorldPosition();
    gifts.startSize = WISH_TO_ADD_SIZE;
    gifts.endSize = WISH_IN_SLOT_SIZE;
    gifts.addWishItem(*data().wishItem, iconIndex());
}

void WishListIcon::onDeleteClick() {
    GiftManager& gifts = GiftManager::instance();
    const float width = imageHolder()->width(), height = imageHolder()->height();
    gifts.startPoint = imageHolder()->getWorldPosition();
    // The end is reckoned from the start point, which therefore has to be set first. A picture of
    // 150 by 150 moves by 75 on both axes while it shrinks to 75 by 75.
    gifts.endPoint = *gifts.startPoint + Vec3(width / 2, height / 2, 0);
    gifts.startSize = Size{width, height};
    gifts.endSize = Size{width / 2, height / 2};
    gifts.deleteWishItem(iconIndex());
}

void WishListWindow::initWindowResources() {
    getTextField("WishListTitleText")->setText(localized("uiWishListWindowTitle"));
    setupButton("OnCompleteButton", &WishListWindow::closeWindowHandler, localized("btnReady"));
    setupButton("CloseButton", &WishListWindow::closeWindowHandler);
    getTextField("HintText")->setText(localized("uiWishListHint"));
    itemsPanel_.attachPanel(getChild("WishListAnchor"));
}

void WishListWindow::initBeforeShow() {
    image_.show(parameters().get("imageUrl"), getChild("WishListItemToAddAnchor"), WISH_TO_ADD_SIZE);
}

void WishListWindow::onRefreshWindow() {
    std::vector<WishSlot> slots;
    // Empty slots are passed on too, in the player's order: the tile's index is what GiftManager
    // gets, and leaving one out would shift those behind it.
    for (const int id : player().wishItems())
        slots.push_back(
            {id, parameters().get<const ItemMeta*>("wishItem"), getChild("WishListItemToAddAnchor")});
    itemsPanel_.show(std::move(slots));
}

}  // namespace wrenholt
