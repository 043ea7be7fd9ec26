/*
 * Turns a set from the settings into relics, and those into the entries that the icons show.
 * loadData() has to run first; the lists are then built anew on each call. Each relic's entry
 * carries a copy of the whole set, so that its icon can open the next window with it.
 */
#include "economy/relics/windows/relic_window_support_item.h"

#include "core/data/log.h"
#include "core/startup/shortcuts.h"
#include "economy/shop/game_shop_utils.h"

namespace wrenholt {

void RelicWindowSupportItem::loadData(const tessel::Json& data) {
    name = data["name"].asText();
    nameKey = data["name_key"].asText();
    const auto relicOf = [&](const tessel::Json& itemName) {
        const RelicItem relic(itemName.asText());
        if (!relic.isDefined())
            Log::w(fmt::format("The relic \"{}\" of the set {} isn't defined", itemName.asText(), name));
        return relic;
    };
    // An undefined main relic is kept as such, and getPanelData() leaves it out; undefined lesser
    // ones never enter the list.
    mainRelic = relicOf(data["main_relic"]);
    // Without this, loading a second set would add its relics to those of the first.
    additionalRelics.clear();
    for (const tessel::Json& itemName : data["additional_relics"])
        if (const RelicItem relic = relicOf(itemName); relic.isDefined()) additionalRelics.push_back(relic);
}

const std::string& RelicWindowSupportItem::titleText() const {
    return localized("uiRelicsCraftTitle");
}

std::vector<RelicWindowIconData> RelicWindowSupportItem::getPanelData() const {
    std::vector<RelicWindowIconData> entries = getAdditionalRelicsData();
    if (mainRelic.isDefined()) entries.emplace(entries.begin(), mainRelic, *this);
    return entries;
}

std::vector<RelicWindowIconData> RelicWindowSupportItem::getAdditionalRelicsData() const {
    std::vector<RelicWindowIconData> entries;
    for (const RelicItem& relic : additionalRelics)
        entries.emplace_back(relic, *this);
    return entries;
}

ResourceRequirements RelicWindowIconData::getResourceRequirements() const {
    return GameShopUtils::getResourceRequirements(*itemMeta);
}

std::vector<RelicPartItemData> RelicWindowIconData::parts() const {
    std::vector<RelicPartItemData> parts;
    for (const RewardItem& cost : getResourceRequirements().getNegativeRewardsArray()) {
        RelicPartItemData& part = parts.emplace_back(*cost.meta);
        part.currentQuantity = cost.currentQuantity();
        // Costs are negative in the definition, so a min_quantity of -3 becomes 3 needed. The 0 of
        // a restored relic makes RelicItem count the part as completed whatever is left in the
        // barn.
        part.requiredQuantity = relicItem.isCompleted() ? 0 : static_cast<int64_t>(-cost.requiredQuantity);
        part.parentRelic = itemMeta;
    }
    return parts;
}

}  // namespace wrenholt
