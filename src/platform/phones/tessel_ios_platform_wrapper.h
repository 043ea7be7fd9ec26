// An iPhone. It has one store, and lets no program start itself again.
#pragma once

#include "platform/phones/phone_platform_wrapper.h"

namespace wrenholt {

class TesselIosPlatformWrapper : public PhonePlatformWrapper {
public:
    std::string name() const override { return "TesselIosPlatformWrapper"; }
    GamePlatform gamePlatform() const override { return GamePlatform::_IP_; }
    std::string getBundleAssetFolderKey() const override { return "ios"; }
    std::string advMarker() const override { return {}; }
    bool isSupportGetPixelTF() const override { return false; }

    void restartApplication() override { closeApplication(); }
    void initPayments(const OnComplete& onComplete, const OnError& onError) override;

protected:
    // Throws ApplicationError if the client's configuration doesn't know the game.
    std::string marketPage() const override;
};

}  // namespace wrenholt
