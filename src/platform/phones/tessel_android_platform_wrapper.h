// An Android phone. The setting "mobilePaymentSystem" says for which of six stores the game is built.
#pragma once

#include "platform/phones/phone_platform_wrapper.h"

namespace wrenholt {

class TesselAndroidPlatformWrapper : public PhonePlatformWrapper {
public:
    void init(const OnComplete& onComplete) override;
    std::string name() const override { return "TesselAndroidPlatformWrapper"; }
    // Throws ApplicationError for a store that there isn't.
    GamePlatform gamePlatform() const override;
    std::string getBundleAssetFolderKey() const override { return "android"; }

    void restartApplication() override;
    void redirectToUrl(const std::string& url) override;
    int64_t getAwailableSpace() const override;
    void initPayments(const OnComplete& onComplete, const OnError& onError) override;
    void handleBackButtonClick() override;

    bool supportsFeedback() const override { return !marketPage().empty(); }
    bool createCommunityButtonOnLoaderScreen() const override;
    void openCommunityPage() override;
    void openSupportCenterFromWindow(const std::string& windowName, const OnComplete& onComplete) override;

protected:
    std::shared_ptr<SocialApiWrapper> getSocialApiWrapper(SocialPlatform network) const override;
    void makeAdWrappers() override;
    std::string marketPage() const override;

private:
    void registerMessagingToken(const std::string& token) const;
};

}  // namespace wrenholt
