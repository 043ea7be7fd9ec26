// The services, and how a report reaches them. What the reports are called stands in analytics_reports.cpp.
#include "platform/analytics/analytics.h"

#include <set>

#include "core/commands/game_action_processor.h"
#include "core/data/log.h"
#include "core/data/string_helper.h"
#include "core/startup/game_context.h"
#include "core/startup/singleton.h"
#include "platform/login/api_manager.h"

namespace wrenholt {
namespace {

// A reload of the game changes none of it.
struct AnalyticsState : Singleton<AnalyticsState> {
    std::vector<std::shared_ptr<IAnalyticPlatform>> cores;
    // Set by the first init and never taken back, which is what makes later ones do nothing but
    // warn.
    bool initialized = false;
    std::string userID;
    std::optional<std::string> advMarker;
    std::optional<std::string> currentLocation;
    // Names only, without their types, for trackEventOnce.
    std::set<std::string, std::less<>> TRACKED_EVENTS_ONCE_SESSION;
};

AnalyticsState& analytics() {
    return AnalyticsState::instance();
}

// Reports also come from what is being destroyed, so this makes nothing.
bool hasCores() {
    // The order matters: analytics() asks for the instance, so exists() has to come first.
    return AnalyticsState::exists() && !analytics().cores.empty();
}

// Works on its own copy of the text and replaces each login secret that is known at the moment. An
// empty one is passed over, as there is nothing to look for. The parts of the login may not be
// there yet, so each is asked for before it is read.
std::string withoutSecrets(std::string text) {
    const auto cut = [&](const std::string& secret) {
        if (!secret.empty()) text = StringHelper::replaceAll(text, secret, "***");
    };
    if (GameActionProcessor::exists()) cut(GameActionProcessor::instance().sessionKey());
    const ApiManager* api = GameContext::apiManager;
    if (!api) return text;
    if (api->loginInfo) cut(api->loginInfo->authKey);
    if (api->currentCredentials) {
        // Some portals' tokens are two secrets.
        const std::string& token = api->currentCredentials->token;
        // The halves are cut one by one, as either may stand in a text without the other. For
        // "abc|def" the bar is at 3, which gives "abc" and "def". Without a bar the first substr
        // takes the whole token, since npos means up to the end.
        const size_t bar = token.find('|');
        cut(token.substr(0, bar));
        if (bar != token.npos) cut(token.substr(bar + 1));
    }
    if (api->platform) cut(api->platform->deviceID());
    return text;
}

// Each call to a service goes through here, so what one throws stops neither the other services
// nor the game. The failure goes to the log and not to newErrorEvent, which would ask the same
// failing service again.
void askCore(IAnalyticPlatform& core, const auto& call) {
    try {
        call(core);
    } catch (const std::exception& error) {
        Log::e(withoutSecrets(fmt::format("An analytics service failed: {}", error.what())),
               LogTag::ANALYTICS);
    } catch (...) {
        // For what isn't a std::exception and so has no text to show.
        Log::e("An analytics service failed", LogTag::ANALYTICS);
    }
}

void tellCores(const auto& call) {
    if (!hasCores()) return;
    // By number, as one may add another meanwhile.
    for (size_t i = 0; i < analytics().cores.size(); i++)
        askCore(*analytics().cores[i], call);
}

}  // namespace

void Analytics::addCore(std::shared_ptr<IAnalyticPlatform> core) {
    // Asked inside askCore, so a service that throws at the question isn't added. Nothing is made
    // up for later: one added after init isn't told of the user or the marker, so services belong
    // before it.
    askCore(*core, [&](IAnalyticPlatform& added) {
        if (added.isSupported()) analytics().cores.push_back(core);
    });
}

void Analytics::init(Text userID, Part marker, Text buildNumber) {
    const std::string given = fmt::format("userID={}, buildNumber={}", userID, buildNumber);
    // Reads the old flag and sets the new one in one step, so a call to init from within a
    // service's own init is already the second.
    if (std::exchange(analytics().initialized, true))
        return Log::w("Analytics is initialized already. Ignoring new parameters " + given,
                      LogTag::ANALYTICS);
    Log::i("Initializing analytics with " + given, LogTag::ANALYTICS);
    analytics().userID = userID;
    // Before the services' init, so they hear of the marker through setDimension1 first.
    if (marker) setAdvMarker(marker);
    tellCores([&](IAnalyticPlatform& core) { core.init(userID, buildNumber); });
}

void Analytics::reInit(Text userID) {
    // Compares with the ID of the last init or reInit. Before either it is empty.
    if (userID == analytics().userID)
        return Log::i("reinitialization with same id skipped", LogTag::ANALYTICS);
    Log::i(fmt::format("Reinitializing analytics with userID={}", userID), LogTag::ANALYTICS);
    analytics().userID = userID;
    tellCores([&](IAnalyticPlatform& core) { core.reinit(userID); });
}

tessel::Json Analytics::getCurrentRemoteConfigParams() {
    tessel::Json params;
    tellCores([&](IAnalyticPlatform& core) {
        // The round can't be left early, so once an object is found the remaining services are
        // passed over. An answer that isn't an object, or a service that throws, leaves the
        // question to the next one.
        if (!params.isObject()) params = core.getCurrentRemoteConfigParams();
    });
    return params.isObject() ? params : tessel::Json();
}

std::optional<std::string> Analytics::advMarker() {
    return analytics().advMarker;
}

void Analytics::setAdvMarker(Part marker) {
    // No marker and an empty one are different here, though the services get an empty text for
    // both. The new marker is kept before they are told, so a service that asks for it meanwhile
    // gets the new one.
    if (marker == analytics().advMarker) return;
    analytics().advMarker = marker;
    setDimension1(marker.value_or(""));
}

void Analytics::setDimension1(Text dimension1) {
    Log::i(fmt::format("Setting dimension1 to '{}'", dimension1), LogTag::ANALYTICS);
    tellCores([&](IAnalyticPlatform& core) { core.setDimension1(dimension1); });
}

std::optional<std::string> Analytics::currentLocation() {
    // Without services there is no report to put it in, and asking mustn't make the state while
    // things are being destroyed.
    return hasCores() ? analytics().currentLocation : std::nullopt;
}

void Analytics::setCurrentLocation(Text name) {
    analytics().currentLocation = name;
}

void Analytics::trackEventOnce(Text name, Text type, float value, Part subType, Part subType2) {
    // The name is remembered before the report and whether or not a service is there, so one first
    // used without services isn't reported later in the run.
    if (analytics().TRACKED_EVENTS_ONCE_SESSION.emplace(name).second)
        trackEvent(name, type, value, subType, subType2);
}

// Its text may come from anywhere: from an address, or from a server that repeats what it was sent.
void Analytics::newErrorEvent(ErrorSeverity errorSeverity, Text message, WithUserID withUserID) {
    if (!hasCores()) return;
    const std::string user = withUserID == WithUserID::yes ? analytics().userID + " - " : "";
    // Cut after the user's ID is put in front, so the whole text goes through, and only once for
    // all services.
    const std::string text = withoutSecrets(user + std::string(message));
    tellCores([&](IAnalyticPlatform& core) { core.newErrorEvent(errorSeverity, text); });
}

void Analytics::levelUp(int level) {
    tellCores([&](IAnalyticPlatform& core) { core.levelUp(level); });
    // Exactly these levels are milestones: 6 sends levelUp(6) and then level6, while 5 sends
    // levelUp(5) alone. A level that is never passed in doesn't get its milestone later.
    if (level == 4) sendEventProgress(ProgressKey::level4);
    if (level == 6) sendEventProgress(ProgressKey::level6);
    if (level == 8) sendEventProgress(ProgressKey::level8);
}

void Analytics::baseTutorialBegin() {
    tellCores([](IAnalyticPlatform& core) { core.tutorialBegin(); });
    sendEventProgress(ProgressKey::tutorialBegin);
}

void Analytics::baseTutorialComplete() {
    Log::d("New tutorialComplete", LogTag::ANALYTICS);
    tellCores([](IAnalyticPlatform& core) { core.tutorialComplete(); });
    sendEventProgress(ProgressKey::tutorialComplete);
}

// ---- What goes to the services as it is ----

void Analytics::newDesignEvent(Text eventName, float eventValue) {
    tellCores([&](IAnalyticPlatform& core) { core.newDesignEvent(eventName, eventValue); });
}

void Analytics::newBusinessEvent(Text currency, int amount, Text itemType, Text itemID, Text cartType) {
    tellCores([&](IAnalyticPlatform& core) {
        core.newBusinessEvent(currency, amount, itemType, itemID, cartType);
    });
}

void Analytics::newBusinessEvent(const std::any& realTypePayment, const std::any& eventPurchType) {
    // What the two hold isn't looked at here. They are handed on as they came.
    tellCores([&](IAnalyticPlatform& core) { core.newBusinessEvent(realTypePayment, eventPurchType); });
}

void Analytics::onFailedPayment() {
    tellCores([](IAnalyticPlatform& core) { core.onFailedPayment(); });
}

void Analytics::firstUniquePayment(double amount) {
    tellCores([&](IAnalyticPlatform& core) { core.firstUniquePayment(amount); });
}

void Analytics::earnVirtualCurrency(int count, Text virtualCurrencyName) {
    tellCores([&](IAnalyticPlatform& core) { core.earnVirtualCurrency(count, virtualCurrencyName); });
}

void Analytics::spendVirtualCurrency(int count, Text virtualCurrencyName, Text itemName) {
    tellCores(
        [&](IAnalyticPlatform& core) { core.spendVirtualCurrency(count, virtualCurrencyName, itemName); });
}

void Analytics::sendEventProgress(ProgressKey progressKeyId) {
    tellCores([&](IAnalyticPlatform& core) { core.sendEventProgress(progressKeyId); });
}

void Analytics::rewardedStart(int delay) {
    tellCores([&](IAnalyticPlatform& core) { core.rewardedStart(delay); });
}

void Analytics::rewardedFinish() {
    tellCores([](IAnalyticPlatform& core) { core.rewardedFinish(); });
}

void Analytics::sendSocialLogin(const SocialApiWrapper& platform) {
    tellCores([&](IAnalyticPlatform& core) { core.sendSocialLogin(platform); });
}

void Analytics::sendAuthLogin() {
    tellCores([](IAnalyticPlatform& core) { core.sendAuthLogin(); });
}

void Analytics::sendRegistrationLogin() {
    tellCores([](IAnalyticPlatform& core) { core.sendRegistrationLogin(); });
}

void Analytics::appOpen() {
    tellCores([](IAnalyticPlatform& core) { core.appOpen(); });
}

void Analytics::appLoad() {
    tellCores([](IAnalyticPlatform& core) { core.appLoad(); });
}

void Analytics::firstAppOpen() {
    tellCores([](IAnalyticPlatform& core) { core.firstAppOpen(); });
}

void Analytics::firstAppLoad() {
    tellCores([](IAnalyticPlatform& core) { core.firstAppLoad(); });
}

void Analytics::trackNewInstall() {
    tellCores([](IAnalyticPlatform& core) { core.newInstall(); });
}

}  // namespace wrenholt
