// A window with an advert's banner, which is there while the window is the one in use. On a platform without
// banners it is a window like any other.
#pragma once

#include "platform/adverts/ad_providers.h"
#include "ui/windows/ui_window.h"

namespace wrenholt {

class AdUIWindow : public UIWindow {
public:
    using UIWindow::UIWindow;

    void activate() override;
    void deactivate(UIWindow& newActiveWindow) override;
    // Only the banner goes: the window itself stays in sight.
    void changeVisibilityForWindowView(bool visible) override;
    void closeWindow(const Ref<IJXObject>& caller = nullptr) override;

protected:
    virtual BannerPosition adBannerPosition() const = 0;
    virtual Size adBannerSize() const = 0;

    // Whoever has his own calls refreshAdBanner() from it.
    void onRefreshWindow() override { refreshAdBanner(); }
    void initPlatformDependecies() override {}

    void showAdBanner() const;
    void hideAdBanner() const;
    void refreshAdBanner() const;

    bool canShowAdBanner = true;
    // The names of the windows that may open over this one and leave the banner where it is.
    std::vector<std::string> preserveBannerForWindows;
};

}  // namespace wrenholt
