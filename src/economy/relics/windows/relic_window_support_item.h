// A set of relics, and what the lists of its windows show. A set is an entry of "relics_sets_options":
//
//     {"name": "keepsakes", "name_key": "relicSetKeepsakes", "main_relic": "relic_wren",
//      "additional_relics": ["relic_jug", "relic_key"]}
//
// Relics that nobody has defined are left out with a line in the log.
#pragma once

#include "economy/relics/relic_item.h"
#include "economy/rewards/resource_requirements.h"

namespace wrenholt {

struct RelicWindowIconData;

struct RelicWindowSupportItem {
    void loadData(const tessel::Json& data);

    std::string name, nameKey;
    RelicItem mainRelic;
    std::vector<RelicItem> additionalRelics;

    const std::string& titleText() const;
    // All of them, the main one first.
    std::vector<RelicWindowIconData> getPanelData() const;
    std::vector<RelicWindowIconData> getAdditionalRelicsData() const;
};

struct RelicPartItemData : GameItemIconBaseDataEntity {
    using GameItemIconBaseDataEntity::GameItemIconBaseDataEntity;

    int64_t currentQuantity = 0;
    int64_t requiredQuantity = 0;  // none once the relic is restored
    const ItemMeta* parentRelic = nullptr;
};

struct RelicWindowIconData : GameItemIconBaseDataEntity {
    RelicWindowIconData(const RelicItem& relic, RelicWindowSupportItem set)
        : GameItemIconBaseDataEntity(relic.itemMeta()), relicItem(relic), wndSupportItem(std::move(set)) {}

    RelicItem relicItem;
    RelicWindowSupportItem wndSupportItem;

    // Of restoring it
    ResourceRequirements getResourceRequirements() const;
    std::vector<RelicPartItemData> parts() const;
    bool canRestore() const { return relicItem.isActive() && getResourceRequirements().errors.empty(); }
};

}  // namespace wrenholt
