/*
 * Answers later questions about a lack by looking up its item and its unlock again.
 */
#include "economy/rewards/resource_error.h"

#include "core/config/dynamic_config.h"
#include "core/startup/game_context.h"
#include "economy/rewards/reward_manager.h"

namespace wrenholt {

// Asked anew at each call, so it can differ from currentErrorQuantity, which stays as it was when
// the error was made.
int64_t ResourceError::currentGameQuantity() const {
    return RewardManager::instance().getResourceGetter(*meta);
}

const ItemMeta* ResourceError::unlockerMeta() const {
    return unlockerName.empty() ? nullptr : GameContext::dynamicConfig->getItemMetaByName(unlockerName);
}

std::string ResourceError::toString() const {
    return fmt::format("code:{} metaName:{} reqQuantity:{} curQuantity:{}", static_cast<int>(code),
                       meta->itemName, requiredErrorQuantity, currentErrorQuantity);
}

}  // namespace wrenholt
