// The catalogue of prices: for each cost its price and its id at each store, and what comes with it.
//
//     "cost2": {"_AN_": 199, "_AN_SERVICE": "wrenholt.cost2", "rewards": [{"items": [{"vip_exp": {...}}]}]}
#include "core/config/dynamic_config.h"
#include "core/config/static_config.h"
#include "core/startup/game_context.h"
#include "economy/payments/payments_set_manager.h"
#include "platform/login/api_manager.h"

namespace wrenholt {

using namespace tessel;

Json PaymentsSetManager::CostSet() const {
    // The settings are asked at each call and nothing is kept here, so changed prices count from
    // the next call on.
    return GameContext::dynamicConfig->PaymentsSettings()["many_costs"];
}

std::vector<std::string> PaymentsSetManager::getCostNames() const {
    std::vector<std::string> names;
    for (const auto& [name, cost] : CostSet().members())
        names.push_back(name);
    return names;
}

int PaymentsSetManager::getCostValueByName(const std::string& costName, int quantity) const {
    // The price is looked up under the name of the price platform, as in "_AN_": 199, so a
    // quantity of 3 gives 597.
    return quantity *
           CostSet()[costName][enumText(GameContext::apiManager->platform->pricePlatform())].asInt();
}

// Goes through the costs in the order of the settings. If two have the same price the first one
// wins, and if none has it the name is empty.
std::string PaymentsSetManager::getCostNameByValue(int value) const {
    for (const std::string& name : getCostNames())
        if (getCostValueByName(name, 1) == value) return name;
    return {};
}

std::string PaymentsSetManager::getServiceValueByName(const std::string& costName) const {
    // The id follows the payment platform, whereas the price above follows the price platform.
    return getServiceValueByName(costName, GameContext::apiManager->paymentPlatform());
}

std::string PaymentsSetManager::getServiceValueByName(const std::string& costName,
                                                      PaymentPlatform paymentPlatform) const {
    // The platform's text brings its own underscore, so "_AN_" makes the key "_AN_SERVICE".
    return CostSet()[costName][fmt::format("{}SERVICE", enumText(paymentPlatform))].asText();
}

std::string PaymentsSetManager::getVipValueByName(const std::string& costName) const {
    // Only the first item of the first reward is looked at, so vip_exp has to stand there in the
    // settings.
    return getRewardRoot(costName)["rewards"][0]["items"][0]["vip_exp"]["min_quantity"].asText();
}

MonetizationType PaymentsSetManager::getMonetizationType() {
    const auto type = static_cast<MonetizationType>(StaticConfig::instance().monetizationType);
    const PlatformApiWrapper& platform = *GameContext::apiManager->platform;
    // Some platforms overrule the configured type. On _VK_ this happens only for a mobile WebGL
    // device with iOS; elsewhere on it, and on platforms not named here, the configuration
    // decides.
    switch (platform.paymentPlatform()) {
        case PaymentPlatform::_VK_:
            return platform.isMobileWebglDevice() && platform.isMobileWebglIOSDevice() ? MonetizationType::RV
                                                                                       : type;
        case PaymentPlatform::_DR_:
            return MonetizationType::IAP;
        case PaymentPlatform::_GD_:
            return MonetizationType::RV;
        default:
            return type;
    }
}

}  // namespace wrenholt
