/*
 * Hands Analytics the cores that the build's settings switch on, and starts Firebase on phones.
 * addCores() has to run before onResume() can do anything, since it fills tenjin_, through which
 * onResume() reaches the Tenjin core directly. With that setting off, tenjin_ stays null and
 * onResume() does nothing.
 */
#include "platform/analytics/cores/analytics_services.h"

#include "core/config/static_config.h"
#include "core/data/log.h"
#include "platform/analytics/analytics.h"
#include "platform/analytics/cores/attribution_cores.h"
#include "platform/analytics/cores/game_analytics_core.h"
#include "platform/analytics/cores/game_analytics_js_core.h"
#include "platform/phones/firebase_wrapper.h"
#include "platform/phones/phone_platform_wrapper.h"

namespace wrenholt {
namespace {

// It keeps its account, and reports nothing.
struct BacktraceCore : IAnalyticPlatform {
    void init(Text, Text) override {
        backTraceSettings = StaticConfig::instance().backtrace_SETTINGS["backtrace_settings"];
    }

    tessel::Json backTraceSettings;  // "key" and "token"
};

}  // namespace

void AnalyticsServices::addCores(const PlatformApiWrapper& platform) {
    const StaticConfig& config = StaticConfig::instance();
    // At most one of these two is added: with both settings on, the native core wins.
    if (config.NATIVE_ANALYTICS_ENABLED)
        Analytics::addCore(std::make_shared<GameAnalyticsCore>());
    else if (config.JS_ANALYTICS_ENABLED)
        Analytics::addCore(std::make_shared<GameAnalyticsJsCore>());
    if (config.ADJUST_ANALYTICS_ENABLED) Analytics::addCore(std::make_shared<GameAnalyticsAdjustCore>());
    if (config.APPSFLYER_ANALYTICS_ENABLED)
        Analytics::addCore(std::make_shared<GameAnalyticsAppsFlyerCore>());
    // Analytics and tenjin_ share one object, so a reconnect in onResume() acts on the same core
    // that takes the purchases.
    if (config.TENJIN_ANALYTICS_ENABLED)
        Analytics::addCore(tenjin_ = std::make_shared<GameAnalyticsTenjinCore>());
    if (config.backtrace_ENABLED) Analytics::addCore(std::make_shared<BacktraceCore>());
    if (dynamic_cast<const PhonePlatformWrapper*>(&platform))
        FirebaseWrapper::instance().initFirebase(
            platform, [] { Log::i("Firebase was initialized successfully", LogTag::ANALYTICS); },
            [](const std::string& error) { Log::i(error, LogTag::ANALYTICS); });
}

void AnalyticsServices::onResume() const {
    // A refused "connect" throws from ReportsClient::send(); here it is logged and doesn't stop
    // the resume.
    try {
        // The core is kept here even if it has no key, and this call doesn't go through Analytics,
        // so isSupported() is asked again.
        if (tenjin_ && tenjin_->isSupported()) tenjin_->TenjinConnect();
    } catch (const tessel::ApplicationError& error) {
        Log::e(error.what(), LogTag::ANALYTICS);
    }
}

}  // namespace wrenholt
