// What Android and iOS have in common.
#pragma once

#include "platform/wrappers/native_platform_wrapper.h"

namespace wrenholt {

class PhonePlatformWrapper : public NativePlatformWrapper {
public:
    void init(const OnComplete& onComplete) override;
    bool isOnlyNoneSocialPlatform() const override;
    void initAds(const OnComplete& onComplete, const OnError& onError) override;
    int defaultMaxSyncDelay() const override { return 300; }

    void redirectToUrl(const std::string& url) override;
    void handleUpdate() override { openMarketPage(); }
    void handlePositiveFeedBack() override { openMarketPage(); }

    bool supportsGameCenter() const override { return true; }
    void connectToGameCenter(const OnComplete& onSuccess, const OnError& onFail) override;

protected:
    std::shared_ptr<SocialApiWrapper> getSocialApiWrapper(SocialPlatform network) const override;
    virtual void makeAdWrappers();
    // The game's page in the store. Empty if it has none.
    virtual std::string marketPage() const = 0;

private:
    void openMarketPage() const;

    bool hasAdWrappers_ = false;
};

}  // namespace wrenholt
