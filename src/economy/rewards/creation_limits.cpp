/*
 * Checks an item against the reasons why one more of it can't be had: the limit of its objects,
 * its pseudo limit, a missing dependency object and the limit of its object type. Each check gives
 * an empty optional when it doesn't apply or is met, otherwise a ResourceError.
 * creationLimitErrors puts them together for a list of reasons, while isOneTooMany asks only the
 * two that go by objects and object types.
 */
#include "economy/rewards/creation_limits.h"

#include "core/config/dynamic_config.h"
#include "core/startup/game_context.h"
#include "display/world/world_objects_manager.h"
#include "economy/shop/game_shop_manager.h"
#include "economy/shop/game_shop_utils.h"
#include "ui/windows/windows_manager.h"

namespace wrenholt {
namespace {

using Error = std::optional<ResourceError>;

// The command that makes the object is counted with the others, so the limit itself is still allowed. The
// server has no queue in which to find it.
Error objectLimit(const ItemMeta& item) {
    using Objects = WorldObjectsManager;
    if (!GameShopUtils::isLimitedByObject(item)) return {};
    // With a limit of 3 and 3 objects counted, the 1 added here makes 4 and the item is refused;
    // with 2 counted the sum is 3 and it passes.
    const int unseen = WindowsManager::exists() ? 0 : 1;
    const int count = unseen + Objects::instance().getTotalObjectsCountByTypeId(
                                   item.id, Objects::Queued::counted, Objects::Produced::counted);
    if (count <= item.limited()) return {};
    return ResourceError(ResourceError::LIMIT_IS_REACHED, item, item.limited(), count);
}

Error pseudoLimit(const ItemMeta& item) {
    if (!GameShopManager::isLimitedByPseudo(item)) return {};
    const int count = GameShopManager::instance().getCurrentPseudoCount(item);
    // A count equal to the limit refuses here, unlike in objectLimit: with a pseudo limit of 2,
    // counts of 0 and 1 pass and 2 doesn't.
    if (count < item.pseudoLimited()) return {};
    return ResourceError(ResourceError::PSEUDO_LIMIT_IS_REACHED, item, item.pseudoLimited(), count);
}

Error dependency(const ItemMeta& item) {
    if (item.dependencyObjectType() == 0 || GameShopUtils::getDependencyObjectStatus(item)) return {};
    const ItemMeta* home = GameContext::dynamicConfig->getItemMetaById(item.dependencyObjectType());
    // The error is about the object that is needed, not about the item asked for: 1 is required
    // and 0 are there.
    return ResourceError(ResourceError::NEED_DEPENDENCY_OBJECT, ItemMeta::orNone(home), 1, 0);
}

Error objectTypeLimit(const ItemMeta& item) {
    if (!GameShopUtils::isLimitedByObjectType(item)) return {};
    const int count = GameShopUtils::currentCountByObjectType(item);
    const int limit = GameShopUtils::limitCountByObjectType(item);
    if (count < limit) return {};
    return ResourceError(ResourceError::LIMIT_IS_REACHED, item, limit, count);
}

}  // namespace

std::vector<ResourceError> creationLimitErrors(const ItemMeta& item) {
    Error first = objectLimit(item);
    if (!first) first = pseudoLimit(item);
    if (!first) first = dependency(item);
    std::vector<ResourceError> errors;
    // The type limit is asked whatever the first three checks gave, so the list holds at most two
    // errors, with that of the type last.
    for (const Error& error : {first, objectTypeLimit(item)})
        if (error) errors.push_back(*error);
    return errors;
}

bool isOneTooMany(const ItemMeta& item) {
    return objectLimit(item) || objectTypeLimit(item);
}

}  // namespace wrenholt
