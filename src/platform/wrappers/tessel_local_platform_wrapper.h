// The desktop. It is what developers run, so much of what other platforms have is left open here: payments
// cost nothing.
#pragma once

#include "platform/wrappers/native_platform_wrapper.h"

namespace wrenholt {

class TesselLocalPlatformWrapper : public NativePlatformWrapper {
public:
    TesselLocalPlatformWrapper();

    void init(const OnComplete& onComplete) override;
    std::string name() const override { return "TesselLocalPlatformWrapper"; }
    GamePlatform gamePlatform() const override { return GamePlatform::_FB_; }
    bool isLocal() const override { return true; }
    // The one for tests is no network for a player.
    bool isOnlyNoneSocialPlatform() const override { return socialPlatform() == SocialPlatform::NONE; }

    void restartApplication() override;
    int64_t getAwailableSpace() const override;

    void initPayments(const OnComplete& onComplete, const OnError& onError) override;
    void initAds(const OnComplete& onComplete, const OnError& onError) override;

    std::string getBundleAssetFolderKey() const override { return "standalon"; }

    // Some units more than usual on a large screen.
    tessel::Vec2 getIUScale(int screenWidth, int screenHeight) const override;
    float zoomSpeedFactor() const override { return 1.8f; }
    bool needUITooltipIconScale() const override { return false; }
    bool isTouchSupported() const override { return isPlayedByTouch; }
    bool isPlayedByTouch = false;  // to try out how it is on a phone
    void handleBackButtonClick() override;

    bool supportsFeedback() const override { return false; }  // there is no store to rate it in
    void openSupportCenterFromWindow(const std::string& windowName, const OnComplete& onComplete) override;

protected:
    std::shared_ptr<SocialApiWrapper> getSocialApiWrapper(SocialPlatform network) const override;
};

}  // namespace wrenholt
