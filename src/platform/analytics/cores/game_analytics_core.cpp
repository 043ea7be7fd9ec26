/*
 * Starts the native GameAnalytics client and reads the test groups that the service assigns.
 * init() sends the settings, then the user, then the start, and a refusal at one step throws and
 * skips the rest.
 */
#include "platform/analytics/cores/game_analytics_core.h"

#include "core/config/static_config.h"
#include "core/data/log.h"
#include "tessel/platform/device.h"

namespace wrenholt {

using tessel::Json;

bool GameAnalyticsCore::isSupported() const {
    return !StaticConfig::instance().GAGameKey.empty();
}

void GameAnalyticsCore::init(Text userID, Text revision) {
    const StaticConfig& config = StaticConfig::instance();
    const std::string platform = tessel::Device::instance().platform();
    Log::i(fmt::format("Initializing GA Core settings (userID={}, revision={})", userID, revision),
           LogTag::ANALYTICS);
    Log::i(platform + " platform selected", LogTag::ANALYTICS);
    client_.send("settings",
                 {platform, Json::array({revision, "0", "0"}), config.GAGameKey, config.GASecretKey});
    // The user goes through the same method as a later change of user, and before "start".
    reinit(userID);
    client_.send("start", {});
}

Json GameAnalyticsCore::getCurrentRemoteConfigParams() {
    const Json configs = client_.remoteConfigs();
    // Until the configs are ready the result is a missing value, not an object full of defaults.
    if (!configs.exists()) {
        Log::w("MyOnRemoteConfigsUpdateFunction is not ready ");
        return {};
    }
    const auto orDefault = [](const std::string& text) { return text.empty() ? "default" : text; };
    const std::string& key = StaticConfig::instance().LOADER_PARAMS.activeABTestKey;
    // No field is left empty. Without an active test key, or with a key that the configs don't
    // have, "currentvalue" is "default".
    return Json::object({{"content", orDefault(configs.asText())},
                         {"currentvalue", orDefault(key.empty() ? "" : configs[key].asText())},
                         {"abtestingid", orDefault(client_.abTestingId())},
                         {"abtestingvariantid", orDefault(client_.abTestingVariantId())}});
}

}  // namespace wrenholt
