/*
 * Shows a buff's picture and running time in the top panel, and leads a tap to the list or to the
 * purchase according to the buff's state.
 */
#include "economy/buffs/windows/top_panel_buff_item_icon.h"

#include "core/startup/shortcuts.h"
#include "economy/buffs/buff_manager.h"

namespace wrenholt {

void TopPanelBuffItemIcon::initResourcesIcon() {
    setImageHolder(getChild("IconAnchor"));
    setMouseOverObject(imageHolder());
    timer_.attach(getChild("Timer"), "TimerCounterLabel");
    buttonBuy_ = setupButton("ButtonBuy", &TopPanelBuffItemIcon::buy, localized("btnBuy"));
}

void TopPanelBuffItemIcon::onRefresh() {
    const tessel::Handle<BuffItemBase> buff = data().buffItem;
    buttonBuy_->setActive(!buff->isActiveState());
    // The callback keeps a handle and tests it at each call, so an empty one reads as 0 seconds.
    timer_.start([buff] { return buff ? buff->getTimeToFinish() : 0; },
                 DateFormattedTimeType::MISS_MIN_AND_SEC_IF_MORE_DAY);
    loadImage(buff->getIconPath());
}

void TopPanelBuffItemIcon::onMouseClick() {
    const BuffItemBase& buff = *data().buffItem;
    // In a state that is neither active nor offered, a tap on the icon does nothing.
    if (buff.isActiveState()) BuffManager::openBuffListWindow(buff.buffTypeName());
    if (buff.isOfferedState()) buy();
}

void TopPanelBuffItemIcon::buy() {
    BuffManager::openBuyBuffWindow(*data().buffItem);
}

}  // namespace wrenholt
