/*
 * Sends reports to the web page's JSAnalytics script and measures the frame rate. init() creates
 * the reporter, which counts frames from then on and hands its figures to Analytics, not straight
 * to the page.
 */
#include "platform/analytics/cores/game_analytics_js_core.h"

#include "core/data/log.h"
#include "core/startup/game_context.h"
#include "platform/analytics/analytics.h"
#include "platform/login/api_manager.h"
#include "platform/portals/iexternal_interface.h"
#include "tessel/base/clock.h"

namespace wrenholt {

GA_SpecialJSEvents::GA_SpecialJSEvents() {
    // Both periods begin now; from a start of 0 the first one would seem to have lasted since the
    // clock's zero.
    average_.start = critical_.start = tessel::Clock::instance().seconds();
    GameContext::framesListener->add(this, &GA_SpecialJSEvents::onFrame);
}

std::optional<double> GA_SpecialJSEvents::Period::endAfter(double seconds) {
    const double now = tessel::Clock::instance().seconds();
    if (now - start < seconds) return {};
    // Divides by the real length, not the nominal one: 1830 frames in 30.5 seconds give 60. Both
    // exchanges return the old value while they reset the period.
    return std::exchange(frames, 0) / (now - std::exchange(start, now));
}

void GA_SpecialJSEvents::onFrame() {
    constexpr double FpsCriticalThreshold = 0, FpsCirticalSubmitInterval = 1, averageInterval = 30;
    if (const auto fps = critical_.endAfter(FpsCirticalSubmitInterval); fps && *fps <= FpsCriticalThreshold)
        criticalFpsCount_++;
    if (const auto fps = average_.endAfter(averageInterval)) {
        // Fractions are cut off: 59.8 is reported as 59.
        if (*fps > 0) Analytics::newDesignEvent("GA:AverageFPS", std::trunc(static_cast<float>(*fps)));
        if (const int count = std::exchange(criticalFpsCount_, 0))
            Analytics::newDesignEvent("GA:CriticalFPS", static_cast<float>(count));
    }
    // Counted after the checks, so the frame that ends a period belongs to the next one.
    average_.frames++;
    critical_.frames++;
}

void GameAnalyticsJsCore::init(Text, Text) {
    Log::i("js analytics initialized", LogTag::ANALYTICS);
    reporter_.emplace();
}

// The platform is made before the services are, so there is nothing to wait for.
void GameAnalyticsJsCore::setDimension1(Text dimension1) {
    Log::i("Send dimension1 js core", LogTag::ANALYTICS);
    send("setCustomDimension01", {dimension1});
}

void GameAnalyticsJsCore::send(const std::string& function, std::initializer_list<tessel::Json> arguments) {
    const ApiManager* api = GameContext::apiManager;
    // Without a manager, a platform or a page the report is dropped silently.
    if (IExternalInterface* page = api && api->platform ? api->platform->externalInterface() : nullptr)
        page->call("JSAnalytics." + function, tessel::Json::array(arguments));
}

}  // namespace wrenholt
