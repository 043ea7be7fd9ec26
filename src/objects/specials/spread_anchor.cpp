/*
 * Counts the things that belong to the anchor and turns the number into the indicator of its click
 * tooltip: a timer while the next one is awaited, a count otherwise. The same number decides
 * whether the anchor may be moved. It is taken afresh from the world each time and not stored.
 */
#include "objects/specials/spread_anchor.h"

#include "core/resources/resource_paths.h"
#include "display/world/world_objects_manager.h"
#include "quests/locations/spread/spread_manager.h"

namespace wrenholt {

std::vector<const ItemMeta*> SpreadAnchor::pool() const {
    return SpreadItem::itemsIn(meta().relatedSpreadObjectsPool());
}

int SpreadAnchor::spreadCount() const {
    int count = 0;
    for (const ItemMeta* item : pool())
        count += WorldObjectsManager::instance().getWorldObjectsCountByTypeId(std::to_string(item->id));
    return count;
}

// Of several kinds all are counted, and the first one is shown.
std::optional<ObjectBaseClickTooltipDescriptor> SpreadAnchor::getClickTooltipDescriptor() {
    const SpreadItem* spread = SpreadManager::instance().getItemWithAnchor(itemName());
    const std::vector<const ItemMeta*> kinds = pool();
    // The check for an empty pool also guards the front() calls below.
    if (!spread || kinds.empty()) return {};

    using Indicator = ObjectBaseClickTooltipIndicatorDescriptor;
    using Type = ObjectBaseClickTooltipIndicatorType;
    // More may stand than the definition plans for: 7 with a total of 5 are shown as 5 of 5.
    const int total = meta().relatedSpreadCount(), current = std::min(spreadCount(), total);
    // At 3 of 5 with 40 seconds left the timer is shown; with less than a second left it is the
    // count, 3 of 5.
    const int64_t remaining = spread->secondsToFinish();
    const int64_t period = spread->intervalInSeconds();
    const std::string icon = ResourcePaths::getUrlById(kinds.front()->id);
    return ObjectBaseClickTooltipDescriptor{
        .items = {},
        .firstIndicatorDescriptor =
            current < total && remaining >= 1
                ? Indicator{remaining, period, Type::Time, kinds.front()->description, icon}
                : Indicator{current, total, Type::Count, description(), icon}};
}

}  // namespace wrenholt
