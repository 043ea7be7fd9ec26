#include "economy/buffs/windows/top_panel_buff_item_icon.h"

#include "core/startup/shortcuts.h"
#include "economy/buffs/buff_manager.h"
#include "ui/windows/window_provider.h"

namespace wrenholt {
namespace {

// TODO(economy/buffs/windows): nobody asks this once BuffListWindow and BuyBuffWindow are there
bool hasBuffWindows() {
    return WindowProvider::instance().has(Windows::BuyBuffWindow);
}

}  // namespace

void TopPanelBuffItemIcon::initResourcesIcon() {
    setImageHolder(getChild("IconAnchor"));
    setMouseOverObject(imageHolder());
    timer_.attach(getChild("Timer"), "TimerCounterLabel");
    buttonBuy_ = setupButton("ButtonBuy", &TopPanelBuffItemIcon::buy, localized("btnBuy"));
}

void TopPanelBuffItemIcon::onRefresh() {
    const tessel::Handle<BuffItemBase> buff = data().buffItem;
    buttonBuy_->setActive(!buff->isActiveState() && hasBuffWindows());
    timer_.start([buff] { return buff ? buff->getTimeToFinish() : 0; },
                 DateFormattedTimeType::MISS_MIN_AND_SEC_IF_MORE_DAY);
    loadImage(buff->getIconPath());
}

void TopPanelBuffItemIcon::onMouseClick() {
    if (!hasBuffWindows()) return;
    const BuffItemBase& buff = *data().buffItem;
    if (buff.isActiveState()) BuffManager::openBuffListWindow(buff.buffTypeName());
    if (buff.isOfferedState()) buy();
}

void TopPanelBuffItemIcon::buy() {
    BuffManager::openBuyBuffWindow(*data().buffItem);
}

}  // namespace wrenholt
