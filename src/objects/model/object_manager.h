// Makes the objects of the estate from the definitions of items.
// TODO(objects/model): a class for each kind of object, and the stages of buildings
#pragma once

#include <memory>
#include <string_view>
#include <vector>

#include "objects/model/object_base.h"

namespace wrenholt {

class ObjectManager {
public:
    // Null if there is no class for the item.
    static std::shared_ptr<ObjectBase> createNewObjectBase(const ItemMeta& meta) {
        return std::make_shared<ObjectBase>(meta);
    }
    // All items that tasks count by this name.
    static std::vector<const ItemMeta*> getAllMetasByTaskTag(std::string_view taskTag);
    // What a building is built into later, the next one first.
    static std::vector<const ItemMeta*> getAllBuildingsFutureStages(const ItemMeta& item) { return {}; }
};

}  // namespace wrenholt
