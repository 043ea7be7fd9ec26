/*
 * Supplies the iPhone's payments and its store page, which is looked up in the dynamic
 * configuration.
 */
#include "platform/phones/tessel_ios_platform_wrapper.h"

#include "core/config/dynamic_config.h"
#include "core/config/static_config.h"
#include "core/startup/game_context.h"
#include "platform/stores/tessel_iap_payments_api_wrapper.h"

namespace wrenholt {

void TesselIosPlatformWrapper::initPayments(const OnComplete& onComplete, const OnError& onError) {
    payments_ = std::make_unique<TesselIphonePaymentsApiWrapper>();
    // Stored in payments_ first, so the object outlives this call if initialization takes longer.
    payments_->init(*this, onComplete, onError);
}

std::string TesselIosPlatformWrapper::marketPage() const {
    // The addresses are filed under the game's family name. A missing entry throws, whereas an
    // empty iosPath just makes openMarketPage do nothing.
    const GameUrlsConfig* urls = GameContext::dynamicConfig->gameUrls.find(StaticConfig::GAME_FAMILY_NAME);
    if (!urls) throw tessel::ApplicationError("The configuration has no addresses of this game");
    return urls->iosPath;
}

}  // namespace wrenholt
