#include "economy/payments/payments_set_manager.h"

#include "core/config/dynamic_config.h"
#include "core/startup/game_context.h"
#include "platform/login/api_manager.h"

namespace wrenholt {

int PaymentsSetManager::getCostValueByName(const std::string& costName, int quantity) const {
    const tessel::Json costs = GameContext::dynamicConfig->PaymentsSettings()["many_costs"][costName];
    return quantity * costs[tessel::enumText(GameContext::apiManager->paymentPlatform())].asInt();
}

}  // namespace wrenholt
