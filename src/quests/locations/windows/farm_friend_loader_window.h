// Covers the screen while one field gives way to another. It has no button: whoever opens it gives it what
// to do once nothing else is seen, "onWindowShowed" with its "onWindowShowedParams", and closes it again.
#pragma once

#include "ui/windows/ui_window.h"

namespace wrenholt {

class FarmFriendLoaderWindow : public UIWindow {
public:
    FarmFriendLoaderWindow();

private:
    void initWindowResources() override;
    void initBeforeShow() override;
    void onWindowAddToScene() override;
    void executeShowAnimation() override;
    void executeHideAnimation() override;
    void showWay(float share);

    Ref<IJXObject> maskWay_;
    Ref<IJXObject> boat_;
};

}  // namespace wrenholt
