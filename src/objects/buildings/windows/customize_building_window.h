// What it takes to unlock a skin. Its "target" is the object, and "CustomizeIconData" the skin.
#pragma once

#include "objects/buildings/windows/building_window.h"
#include "objects/model/customize_icon_data.h"

namespace wrenholt {

class CustomizeBuildingWindow : public BuildingWindow {
public:
    CustomizeBuildingWindow() { settings_.needCloseWindowOnShadowClick = true; }

private:
    void setupBeforeShow() override;
    void refreshStep() override;
    void onCompleteHandler(IJXObject& button) override;

    bool isReady() const { return skin_ && skin_->isReadyToActivateCustomize(); }

    std::optional<CustomizeIconData> skin_;
};

}  // namespace wrenholt
