/*
 * Runs the game inside a portal's page. The start reads the page's launch parameters, takes the
 * network, the player's id and the analytics keys from them, and then ties the game's events to
 * the page. The network found there decides what follows: the platform, the social wrapper and the
 * payments are all looked up by it in the portals. The splash is drawn by the page, so the game
 * sends it progress and tells it when to show and hide. Pauses are worked out from gaps between
 * frames.
 */
#include "platform/portals/tessel_webgl_platform_wrapper.h"

#include "core/config/static_config.h"
#include "core/startup/game.h"
#include "core/startup/game_context.h"
#include "core/startup/game_event_manager.h"
#include "core/startup/game_loading_state.h"
#include "guidance/tutorial/tutor_manager.h"
#include "platform/analytics/analytics.h"
#include "platform/portals/networks/portals.h"
#include "platform/portals/page.h"
#include "platform/portals/tessel_webgl_ads_api_wrapper.h"
#include "platform/wrappers/payments_api_wrapper.h"
#include "tessel/base/clock.h"
#include "tessel/base/errors.h"
#include "tessel/data/unicode.h"
#include "tessel/platform/device.h"
#include "ui/windows/ui_context.h"
#include "ui/windows/windows_manager.h"

namespace wrenholt {

using tessel::enumText;
using tessel::Json;

// ---- The start ----

void TesselWebglPlatformWrapper::init(const OnComplete& onComplete) {
    // This has to come first, as the three readers after it take their values from launchParams.
    // The network has to be read before the analytics, whose id begins with its name.
    readLaunchParams();
    readSocialPlatform();
    readAnalyticsParams();
    readPlayer();
    Log::i("Initializing JSTalker", LogTag::PLATFORM);
    tessel::Device::instance().setRunsInBackground(true);

    GameEventManager& events = *GameContext::eventManager;
    events.onGameLoadingState.add(this, &TesselWebglPlatformWrapper::updateSplashStateOnLoad);
    events.onLocalizationLoaded.add(this, &TesselWebglPlatformWrapper::updateIframeButtons);
    Log::i("initIframeCallbacks", LogTag::PLATFORM);
    initIframeCallbacks();
    Log::i("updateIframeButtons", LogTag::PLATFORM);
    updateIframeButtons();
    events.onSoundVolumeChanged.add(this, &TesselWebglPlatformWrapper::updateIframeButtons);
    events.onMusicVolumeChanged.add(this, &TesselWebglPlatformWrapper::updateIframeButtons);
    startPauseTracker();
    Log::i("WebGPlatform init Complete", LogTag::PLATFORM);
    answerTo(onComplete);
}

void TesselWebglPlatformWrapper::readLaunchParams() {
    const auto take = [this](const Json& parameters) {
        Page::Ids names;
        for (const auto& [name, value] : parameters.members())
            names.push_back(name);
        Log::i("Got launch arguments:" + Page::joined(names), LogTag::PLATFORM);
        launchParams = parameters;
    };
    // One of the two callbacks has to run before this call returns, since the lines below read
    // launchParams at once. Without an answer launchParams stays as it was, and readSocialPlatform
    // stops the start if no network is in it.
    Page::call("get_launch_params", {}, take,
               [](const std::string&) { Log::w("Got no launch arguments", LogTag::PLATFORM); });
    if (const auto url = Page::textOf(launchParams["publicUrl"]))
        StaticConfig::instance().LOADER_PARAMS.publicLink = *url;
    // The flag is compared as text in lower case: "True" and "TRUE" count as well, "1" does not.
    isMobileWebglDevice_ = tessel::lowerCase(launchParams["mob"].asText()) == "true";
}

void TesselWebglPlatformWrapper::readSocialPlatform() {
    const std::string name = launchParams["socialPlatform"].asText();
    const auto network = tessel::enumFromText<SocialPlatform>(name);
    // Payments and the social wrapper can't be chosen without a network, so an unknown name ends
    // the start here. The failure is logged as well as thrown, with the name that the page gave.
    if (!network) {
        const std::string failure =
            "No social platform name supplied. Cant initialize the game! (there is no network '" + name +
            "')";
        Log::c(failure, LogTag::PLATFORM);
        throw tessel::ApplicationError(failure);
    }
    Log::i(fmt::format("Using '{0}' social platform ", name), LogTag::PLATFORM);
    // A page belongs to one network, so the list has a single entry, and there is no other network
    // to fall back on.
    supportedSocialPlatforms_ = {*network};
    defaultSocialPlatform_ = fallbackSocialPlatform_ = *network;
}

void TesselWebglPlatformWrapper::readAnalyticsParams() {
    Page::Ids missing;
    for (const char* key : {"GASecretKey", "GAGameKey", "viewer_id"})
        if (!Page::textOf(launchParams[key])) missing.push_back(key);
    // The start goes on without analytics. It takes all three values or none: if just GAGameKey is
    // missing, analyticsID_ stays empty too, although the viewer is known. The names are gathered
    // first, so that one log line tells all that is missing.
    if (!missing.empty())
        return Log::e("Cant initialize analytics params, missing: " + Page::joined(missing),
                      LogTag::PLATFORM);
    // The network's name in front keeps apart two players who have the same number on different
    // networks: viewer 42 becomes the network's name, a colon and 42.
    analyticsID_ =
        fmt::format("{0}:{1}", enumText(defaultSocialPlatform_), launchParams["viewer_id"].asText());
    StaticConfig::instance().setAnalyticsKeys(launchParams["GAGameKey"].asText(),
                                              launchParams["GASecretKey"].asText());
    Log::i("Analytics params are initialized for " + analyticsID_, LogTag::PLATFORM);
}

void TesselWebglPlatformWrapper::readPlayer() {
    if (const auto marker = Page::textOf(launchParams["adv_marker"])) {
        Log::i("setting advMarker to $" + *marker, LogTag::PLATFORM);
        setAdvMarker(*marker);
    } else if (!advMarker().empty()) {
        Log::i("adv_marker was not provided", LogTag::PLATFORM);
    }
    const auto viewer = Page::textOf(launchParams["viewer_id"]);
    // Not fatal either: deviceID_ then keeps its first value, "unknown".
    if (!viewer) return Log::e("No social uid was supported!", LogTag::PLATFORM);
    Log::i("Using social uid '" + *viewer + "' as deviceID", LogTag::PLATFORM);
    deviceID_ = *viewer;
}

void TesselWebglPlatformWrapper::startPauseTracker() {
    // Set before the listener is added. From the field's initial 0, the first frame would measure
    // the whole clock reading as its gap and pass for a pause.
    lastFrameTime_ = tessel::Clock::instance().utc();
    GameContext::framesListener->add(this, [this] {
        const int64_t now = tessel::Clock::instance().utc();
        // The mark moves on with each frame, also when the next line returns early, so time spent
        // without a Game doesn't add up to a false pause. Frames at 1,000 and 21,000 ms give a gap
        // of 20,000, which is over the limit and logged as 20 seconds. A gap of exactly 15,000 is
        // no pause.
        const int64_t gap = now - std::exchange(lastFrameTime_, now);
        if (gap <= PAUSE_DETECTION_DELAY_MS || !Game::exists()) return;
        Log::i(
            fmt::format("{0} seconds passed since last frame update, invoking onGameUnpaused()", gap / 1000),
            LogTag::PLATFORM);
        Game::instance().onGameUnPaused();
    });
}

// ---- The portal ----

GamePlatform TesselWebglPlatformWrapper::gamePlatform() const {
    const Portal* portal = Portal::of(defaultSocialPlatform_);
    // A network without a portal still gets a platform here, while getSocialApiWrapper and
    // initPayments throw for it.
    return portal ? portal->gamePlatform : GamePlatform::_HZ_;
}

std::shared_ptr<SocialApiWrapper> TesselWebglPlatformWrapper::getSocialApiWrapper(
    SocialPlatform network) const {
    if (const Portal* portal = Portal::of(network)) return portal->makeSocial();
    throw tessel::ApplicationError(fmt::format("Unsupported social platform: {0}", enumText(network)));
}

void TesselWebglPlatformWrapper::initPayments(const OnComplete& onComplete, const OnError& onError) {
    const Portal* portal = Portal::of(defaultSocialPlatform_);
    if (!portal) throw tessel::ApplicationError("No payments wrapper selected");
    payments_ = portal->makePayments();
    // The wrapper is handed both callbacks and reports by itself, so nothing is answered here. The
    // missing portal is the one failure that comes as an exception and not through onError.
    payments_->init(*this, onComplete, onError);
}

void TesselWebglPlatformWrapper::initAds(const OnComplete& onComplete, const OnError&) {
    // The flag is set by the first call even if the platform has no adverts, so the wrapper, which
    // starts them when it is made, is made at most once. Later calls just answer, and having no
    // adverts counts as success.
    if (!std::exchange(hasStartedAds_, true) &&
        TesselWebglAdsApiWrapper::isEnabledForPlatform(gamePlatform()))
        ads_ = std::make_unique<TesselWebglAdsApiWrapper>();
    answerTo(onComplete);
}

std::string TesselWebglPlatformWrapper::systemLanguage() const {
    // The argument of value_or is worked out even if the page names a language, so the base class
    // is asked each time.
    return Page::textOf(launchParams["default_lang"]).value_or(PlatformApiWrapper::systemLanguage());
}

void TesselWebglPlatformWrapper::openSupportCenter(const OnComplete& onComplete, std::string_view) {
    const LoaderParams& params = StaticConfig::instance().LOADER_PARAMS;
    if (params.publicLink.empty()) return Log::e("Public url is not defined", LogTag::PLATFORM);
    redirectToUrl(params.httpProtocol + params.publicLink);
    answerTo(onComplete);
}

void TesselWebglPlatformWrapper::connectToGameCenter(const OnComplete&, const OnError& onFail) {
    answerTo(onFail, "not implemented");
}

// ---- The screen ----

tessel::Vec2 TesselWebglPlatformWrapper::getIUScale(int screenWidth, int screenHeight) const {
    const tessel::Vec2 least = PlatformApiWrapper::getIUScale(screenWidth, screenHeight);
    // Each axis is held by itself between the base class's scale and 1.2 times that. If the base
    // gives 1000 x 600, the limit is 1200 x 720: a screen of 1920 x 1080 gives 1200 x 720, and one
    // of 1100 x 500 gives 1100 x 600.
    return glm::clamp(tessel::Vec2(screenWidth, screenHeight), least, least * 1.2f);
}

bool TesselWebglPlatformWrapper::isSupportFullscreenToggling() const {
    using enum GamePlatform;
    // The list names the platforms where toggling is not offered. The answer rests on the network
    // and the device flag, so it holds only after init has read them.
    return !isMobileWebglDevice_ &&
           std::ranges::count(std::array{_PL_, _MBWG_, _MXWG_, _FD_, _YG_}, gamePlatform()) == 0;
}

void TesselWebglPlatformWrapper::handleBackButtonClick() {
    UIWindow* window = WindowsManager::instance().activeWindow();
    // Without a TutorManager the player counts as being taught, so the button then neither calls
    // off an opening nor closes a window.
    const bool isTaught = !TutorManager::exists() || TutorManager::instance().tutorIsActive();
    // A window that is still on its way uses up the press. Otherwise, with no window, the press
    // goes to the bottom HUD, even during the tutorial. An open window that may not be closed
    // swallows it.
    if (!window && !isTaught && WindowsManager::instance().callOffOpening()) return;
    if (!window) return void(UIContext::instance().currentBottomHUD->goBack());
    if (!isTaught && window->settings().canHideOnEsp) window->closeWindow();
}

// ---- The page's splash ----

void TesselWebglPlatformWrapper::showSplash(const OnComplete& onShow) {
    // A second call while the splash is up only answers. Going on would subscribe to the progress
    // again and raise onSplashShow twice.
    if (std::exchange(isPageSplashActive_, true)) return answerTo(onShow);
    onSplashShow.raise();
    GameContext::eventManager->onGameLoadingState.add(this,
                                                      &TesselWebglPlatformWrapper::updateSplashStateOnReload);
    // Given for success and for failure alike, so a page that can't show its splash doesn't hold
    // the game up. It takes any argument, as the answer itself doesn't matter.
    const auto goOn = [onShow](const auto&) { answerTo(onShow); };
    Page::callInTime("Splash.show", goOn, goOn);
}

void TesselWebglPlatformWrapper::hideSplash() {
    auto& onState = GameContext::eventManager->onGameLoadingState;
    // init adds this listener just once, so after the first hiding, progress goes to the page only
    // through the one that showSplash adds.
    onState.remove(this, &TesselWebglPlatformWrapper::updateSplashStateOnLoad);
    onState.remove(this, &TesselWebglPlatformWrapper::updateSplashStateOnReload);
    page_->call("Splash.hide");
    // Cleared before the event is raised: a listener that asks isSplashActive hears false, and one
    // that calls showSplash gets a new splash.
    isPageSplashActive_ = false;
    onSplashHide.raise();
}

void TesselWebglPlatformWrapper::updateSplashStateOnLoad(const GameLoadingState& state) {
    page_->call("Splash.loadProgress", Json::array({state.percent}));
    // Loading steps are tracked here and not in updateSplashStateOnReload, so a reload isn't
    // counted as another start.
    if (state.isTrackingState()) Analytics::trackLoadingState(state.analyticsEventName);
}

void TesselWebglPlatformWrapper::updateSplashStateOnReload(const GameLoadingState& state) {
    page_->call("Splash.reloadProgress", Json::array({state.percent}));
}

}  // namespace wrenholt
