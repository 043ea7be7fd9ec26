#include "display/tools/world_user_action_manager.h"

#include "display/tools/user_action_base.h"

namespace wrenholt {

// TODO(display/tools): the tools
class DragManager {};

WorldUserActionManager::WorldUserActionManager() = default;
WorldUserActionManager::~WorldUserActionManager() = default;

void WorldUserActionManager::setDefaultAction() {}
void WorldUserActionManager::setBuyAction(const ItemMeta&) {}
void WorldUserActionManager::setBuyByVideoAction(const ItemMeta&) {}
void WorldUserActionManager::setSeedBuyAction(const ItemMeta&) {}
bool WorldUserActionManager::isMultiToolActionActive() const {
    return false;
}

}  // namespace wrenholt
