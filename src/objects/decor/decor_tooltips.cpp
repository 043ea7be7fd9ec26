/*
 * Builds the tooltip descriptors and small reactions that several decorations share, so that they
 * look and behave alike. The functions keep no state: each works on the object it is given, and
 * the object's own class decides when to call it.
 */
#include "objects/decor/decor_tooltips.h"

#include "core/commands/game_action.h"
#include "core/resources/resource_paths.h"
#include "core/startup/shortcuts.h"
#include "objects/selection/game_object_ui.h"

namespace wrenholt {

std::optional<ObjectBaseTooltipIconsDescriptor> iconOver(ObjectBase& object, const ItemMeta* item,
                                                         ObjectBaseIconsTooltipType type) {
    // Callers may pass a null item, and the empty result then means no icon.
    if (!item) return {};
    return ObjectBaseTooltipIconsDescriptor{
        .items = {{.itemMeta = item, .relatedObject = object, .index = -1}}, .isFrozen = true, .type = type};
}

void showIconsWhile(bool isShown, ObjectBase& object) {
    // An object may have no UI yet, and then there is nothing to show or hide.
    GameObjectUI* ui = object.objectUI();
    if (ui) isShown ? ui->showIconsTooltip() : ui->hideIconsTooltip();
}

// Both indicator values are in seconds, so the state's length is divided by 1000: 90,000 becomes
// 90. A null item leaves the icon's address empty.
ObjectBaseClickTooltipDescriptor timeUntil(const ObjectBase& object, const ItemMeta* item) {
    return {.items = {},
            .firstIndicatorDescriptor = ObjectBaseClickTooltipIndicatorDescriptor{
                .currentValue = object.timerForNextTick.evalSecondsToFinish(),
                .totalValue = object.timeForCurrentState() / 1000,
                .titleText = object.description(),
                .iconUrl = item ? ResourcePaths::getItemBundleSpecificUrl(item->iconName) : ""}};
}

ObjectBaseClickTooltipDescriptor toolThatTaps(std::string cursor, int64_t quantity) {
    return {.items = {{{.quantity = quantity, .showLabel = false, .iconCursorName = std::move(cursor)},
                       [](ObjectBase& object) { object.executeSmartAction(); }}}};
}

void refuseToBePicked(ObjectBase& object, GameAction& action) {
    action.skip();
    // The command is skipped in any case, but the message needs a view to appear over.
    if (object.view) object.popup(localized("nothing_to_collect"), 0xFF0000);
}

}  // namespace wrenholt
