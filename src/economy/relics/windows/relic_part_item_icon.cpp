/*
 * Shows one part of a relic and leads to the factory that makes it. The part's state is worked out
 * from a RelicItem built anew from the entry's item and required quantity, so onRefresh() and the
 * click handlers each judge by what the barn holds at that moment.
 */
#include "economy/relics/windows/relic_part_item_icon.h"

#include "core/startup/game_context.h"
#include "core/startup/shortcuts.h"
#include "display/world/world.h"
#include "objects/model/object_base.h"
#include "tessel/data/numbers.h"
#include "ui/windows/window_provider.h"

namespace wrenholt {

void RelicPartItemIcon::initResourcesIcon() {
    setImageHolder(getChild("AnchorImage"));
    setMouseOverObject(imageHolder());
    setupButton("ButtonMake", &RelicPartItemIcon::onButtonMakeClick, localized("btnDo"));
}

void RelicPartItemIcon::onRefresh() {
    const RelicItem part = relicItem();
    const auto showCount = [&](const char* name, const std::string& count) {
        getTextField(name)->setText(count);
        getTextField(name)->setActive(part.isActive());
    };
    showCount("TextCurrentQuantity", tessel::numberText(data().currentQuantity));
    showCount("TextRequiredQuantity", "/" + tessel::numberText(data().requiredQuantity));
    // Once the relic is restored its parts require 0, so they stay marked as done though restoring
    // has used them up.
    getChild("IconDone")->setActive(part.isCompleted());
    getChild("ButtonMake")->setActive(isToBeMade());

    loadImage(data().iconBundleUrl(), {100, 100});
    const Ref<TesselImageJXObject>& picture = imageItem().view();
    // Both cases set the filter, since the same picture may be refreshed in another state.
    part.isActive() || part.isCompleted() ? picture->deleteGreyFilter() : picture->applyGreyFilter();
    setTooltip(imageHolder(), part.hint(), {Align::LowerLeft, 1});
}

void RelicPartItemIcon::onMouseClick() {
    // Despite the method's name, parts that are active or completed get their own text here too.
    if (!isToBeMade()) relicItem().showLockedMessage();
}

void RelicPartItemIcon::onButtonMakeClick() {
    ObjectBase* factory = GameContext::world->objects.getFirstByItemName(RelicItem::PARTS_FACTORY);
    if (!factory) return WindowProvider::showVuzuvuDialogWindow(localized("relicsNeedFarmhouse"));
    WindowProvider::showWindow(Windows::FactoryWindow,
                               {{"target", factory}, {"opened_for_relic", data().parentRelic}});
}

}  // namespace wrenholt
