// The game inside a portal's page. The page tells which portal it is and who plays, shows the splash, and has
// a menu of its own around the game.
#pragma once

#include "platform/portals/iexternal_interface.h"
#include "platform/wrappers/platform_api_wrapper.h"

namespace wrenholt {

struct GameLoadingState;

// What init reads from the page is kept in fields, and the getters answer from these without
// asking again. Before init they give the fields' first values.
class TesselWebglPlatformWrapper : public PlatformApiWrapper {
public:
    // A longer gap between two frames was a pause: a page tells of none.
    static constexpr int64_t PAUSE_DETECTION_DELAY_MS = 15'000;

    // Takes over the page. It must not be null, as the splash and restartApplication use it
    // unchecked.
    explicit TesselWebglPlatformWrapper(std::unique_ptr<IExternalInterface> page) : page_(std::move(page)) {}

    // Throws ApplicationError if the page names no network.
    void init(const OnComplete& onComplete) override;
    std::string name() const override { return "TesselWebglPlatformWrapper"; }
    GamePlatform gamePlatform() const override;
    // Still owned by this wrapper, and valid only as long as it lives.
    IExternalInterface* externalInterface() const override { return page_.get(); }

    void restartApplication() override { page_->call("reload_game"); }
    void closeApplication() override {}
    // False in a phone's browser too. There isMobileWebglDevice tells the device, and
    // isTouchSupported follows it.
    bool isMobileBuild() const override { return false; }
    bool isMobileWebglDevice() const override { return isMobileWebglDevice_; }
    bool hasJsAnalyticsSupport() const override { return true; }

    std::string deviceID() const override { return deviceID_; }
    std::string analyticsID() const override { return analyticsID_; }
    std::string systemLanguage() const override;

    bool isOnlyOneSocialPlatform() const override { return true; }
    void initPayments(const OnComplete& onComplete, const OnError& onError) override;
    void initAds(const OnComplete& onComplete, const OnError&) override;
    // Five minutes.
    int64_t reshowOffersAfterUnfocusDelaySec() const override { return 300; }

    bool isEnabledStorage() const override { return false; }
    std::string getBundleAssetFolderKey() const override { return "webgl"; }

    tessel::Vec2 getIUScale(int screenWidth, int screenHeight) const override;
    float popupScaleFactor() const override { return 1.5f; }
    float zoomSpeedFactor() const override { return 2; }
    bool needUITooltipIconScale() const override { return false; }
    bool isTouchSupported() const override { return isMobileWebglDevice_; }
    bool isSupportGetPixelTF() const override { return false; }
    bool isSupportFullscreenToggling() const override;
    void handleBackButtonClick() override;

    bool externalSplashWindow() const override { return true; }
    bool isSplashActive() const override { return isPageSplashActive_; }
    void showSplash(const OnComplete& onShow) override;
    void hideSplash() override;

    bool supportsNotificationsCustomize() const override { return false; }
    bool supportsFeedback() const override { return false; }
    void openSupportCenter(const OnComplete& onComplete, std::string_view) override;
    // The text is dropped, and the same public page opens as from anywhere else.
    void openSupportCenterFromWindow(const std::string&, const OnComplete& onComplete) override {
        openSupportCenter(onComplete, {});
    }
    // Answers through onFail, never through onComplete.
    void connectToGameCenter(const OnComplete&, const OnError& onFail) override;

protected:
    std::shared_ptr<SocialApiWrapper> getSocialApiWrapper(SocialPlatform network) const override;

private:
    void readLaunchParams();
    void readSocialPlatform();
    void readAnalyticsParams();
    void readPlayer();
    void updateSplashStateOnLoad(const GameLoadingState& state);
    void updateSplashStateOnReload(const GameLoadingState& state);
    // To be called once, as each call would add another listener to the frames.
    void startPauseTracker();
    // page_menu.cpp
    void initIframeCallbacks();
    // Runs at the start and again whenever the texts are loaded or a volume changes, so it has to
    // bear repeated calls.
    void updateIframeButtons();

    std::unique_ptr<IExternalInterface> page_;
    // Without a viewer from the page the first stays "unknown". The second stays empty unless the
    // viewer and both analytics keys were given.
    std::string deviceID_ = "unknown", analyticsID_;
    bool isMobileWebglDevice_ = false;
    // True from showSplash to hideSplash. Progress of the first load is sent whatever it says.
    bool isPageSplashActive_ = false;
    // Never reset, which keeps initAds from making the adverts anew.
    bool hasStartedAds_ = false;
    // The clock at the last frame, in milliseconds. It is 0 only until startPauseTracker runs.
    int64_t lastFrameTime_ = 0;
};

}  // namespace wrenholt
