// The bar along the bottom of the player's other locations: where he is, for how long he may stay and the way
// home at the left; the combo, the barn and the shop at the right.
#pragma once

#include "economy/drops/drop_targets.h"
#include "ui/controls/countdown_text.h"
#include "ui/controls/image_item.h"
#include "ui/hud/bottom/bottom_panel.h"
#include "ui/hud/bottom/combo_switch.h"
#include "ui/popups/click_popups.h"

namespace wrenholt {

class GuiBottomPanelLocation final : public BottomPanel, public IBottomPanelResourceDropTarget {
public:
    GuiBottomPanelLocation()
        : BottomPanel("GuiBottomPanelLocation", "windows/QZGuiBottomPanelLocation.json") {}

    void rearrangeGuiPanel() override;
    void updateGuiOnChangeLocation() override;
    void updateGuiPanelsOnAction() override;

    Ref<IJXObject> comboButtonx5View() const override { return combo_ ? combo_->strongest() : nullptr; }
    Ref<IJXObject> storageMovie() const override { return storageButton_; }

private:
    static constexpr Size LOCATION_IMAGE_SIZE{140, 140};

    void initPanel() override;
    void initLeftPanel();
    void initRightPanel();

    void updateLocationInfo();
    void updateTickTime();
    void updateStopActionsButton();

    Ref<IJXObject> locationImageAnchor_;
    Ref<TesselTextFieldJXObject> locationNameText_;
    ImageItem locImage_;
    std::optional<UIPopupText> locationPopup_;
    CountdownText eventTimer_;
    std::optional<ComboSwitch> combo_;
};

}  // namespace wrenholt
