// A build that is a program of its own, on a desktop or a phone, and no part of a web page.
#pragma once

#include "platform/wrappers/platform_api_wrapper.h"

namespace wrenholt {

class NativePlatformWrapper : public PlatformApiWrapper {
public:
    void closeApplication() override;
    bool revisionIsSupported(const tessel::Json& revisions) const override;

    bool fullScreen() const override;
    void setFullScreen(bool fullScreen) override;

    bool supportsSupportCenter() const override { return true; }
    std::string readableUserData() const override;

protected:
    // With the mail program, which may leave the attachment out.
    void sendEmail(const Email& email) override;
};

}  // namespace wrenholt
