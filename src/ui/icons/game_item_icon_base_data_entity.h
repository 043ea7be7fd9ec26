// What the icon of an item shows. What it shows besides, whoever fills the list derives from this.
#pragma once

#include <string>

#include "core/resources/resource_paths.h"
#include "core/startup/seasons_manager.h"
#include "objects/model/item_meta.h"
#include "platform/analytics/ab_test_manager.h"

namespace wrenholt {

struct GameItemIconBaseDataEntity {
    explicit GameItemIconBaseDataEntity(const ItemMeta& itemMeta = ItemMeta::none()) : itemMeta(&itemMeta) {}
    virtual ~GameItemIconBaseDataEntity() = default;

    const ItemMeta* itemMeta;

    // By this a list keeps its selection when it is loaded again.
    bool operator==(const GameItemIconBaseDataEntity& other) const { return itemMeta == other.itemMeta; }

    virtual std::string iconBundleUrl() const { return ABTestManager::instance().iconName(*itemMeta); }
    virtual std::string iconFullBundleUrl() const {
        return ResourcePaths::getItemBundleSpecificUrl(itemMeta->iconNameFull());
    }
    virtual std::string description() const { return itemMeta->description; }
    virtual std::string descriptionText() const { return itemMeta->descriptionText; }
};

}  // namespace wrenholt
