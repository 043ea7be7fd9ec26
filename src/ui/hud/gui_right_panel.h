// The offers at the right edge of the screen, one above the other. They are seen on the player's own estate.
#pragma once

#include "ui/hud/offers_strip.h"
#include "ui/panels/hud_slide.h"

namespace wrenholt {

class GuiRightPanel final : public HUDPanel {
public:
    // From the right and the upper edge.
    static constexpr float OFFER_PANEL_X = 0, OFFER_PANEL_Y = 440;

    GuiRightPanel() : HUDPanel("GuiRightPanel", "windows/QZGuiRightPanel.json") {}

    void rearrangeGuiPanel() override;
    void updateGuiOnChangeLocation() override;
    void refreshOffersPanel() override { offers_.refreshOffersPanel(); }
    void animateGuiOnWindowsChanges(bool windowOpened) override {
        slide_.moveTo(windowOpened ? HudSlide::Place::out : HudSlide::Place::in);
    }

private:
    void initPanel() override;
    void resetPanelVisibilities() { offerPanelView_->setActive(offerPanelVisible_); }

    Ref<IJXObject> offerPanelView_;
    bool offerPanelVisible_ = true;
    OffersStrip<> offers_{*this, OfferPanelType::RightPanel, Orientation::Vertical, {260, 240}};
    HudSlide slide_{*this};
};

}  // namespace wrenholt
