/*
 * Shows one buff with its picture, texts and held quantity, and uses it once the player agrees.
 * The buff is looked up by the "itemName" parameter before the window is shown and kept for use().
 * If the lookup gives null, the quantity stays empty and the "UseButton" merely closes the window.
 */
#include "minigames/combinations/windows/combinations_use_item_window.h"

#include "core/startup/shortcuts.h"
#include "minigames/combinations/combinations_buffs.h"

namespace wrenholt {

void CombinationsUseItemWindow::initWindowResources() {
    getTextField("TitleText")->setText(localized("CombinationUseBuffText"));
    setupButton("CloseButton", &CombinationsUseItemWindow::closeWindowHandler);
    setupButton("UseButton", &CombinationsUseItemWindow::use, localized("btnYes"));
}

void CombinationsUseItemWindow::initBeforeShow() {
    const std::string itemName = parameters().get("itemName");
    buff_ = CombinationsBuff::find(itemName);
    const ItemMeta& item = ItemMeta::orNone(itemNamed(itemName));
    itemImage_.show(ResourcePaths::getUrlById(item.id), getChild("ItemImageAnchor"), {145, 145});
    getTextField("QuantityText")->setText(buff_ ? std::to_string(buff_->held()) : "");
    getTextField("ItemNameText")->setText(item.description);
    getTextField("ItemDescriptionText")->setText(item.descriptionText);
}

void CombinationsUseItemWindow::use() {
    closeWindow();
    if (buff_) currentCombinationsGame().useBuff(*buff_);
}

}  // namespace wrenholt
