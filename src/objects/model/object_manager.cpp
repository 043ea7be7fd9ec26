#include "objects/model/object_manager.h"

#include "core/config/dynamic_config.h"
#include "core/startup/game_context.h"

namespace wrenholt {

std::vector<const ItemMeta*> ObjectManager::getAllMetasByTaskTag(std::string_view taskTag) {
    const DynamicConfig& config = *GameContext::dynamicConfig;
    std::vector<const ItemMeta*> metas;
    if (const auto* names = config.optimizedTaskTags.find(taskTag))
        for (const std::string& name : *names)
            if (const ItemMeta* meta = config.getItemMetaByName(name)) metas.push_back(meta);
    return metas;
}

}  // namespace wrenholt
