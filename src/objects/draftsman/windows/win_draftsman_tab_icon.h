// A tab of the draftsman's window. While he is at work it is grey and does nothing.
#pragma once

#include "objects/draftsman/factory_draftsman.h"
#include "ui/icons/window_simple_tab_icon.h"

namespace wrenholt {

// What such a tab stands for.
struct WindowDraftsmanTabData {
    std::string department;  // empty for all
    tessel::Handle<FactoryDraftsman> factory;

    bool operator==(const WindowDraftsmanTabData& other) const { return department == other.department; }
};

class WinDraftsmanTabIcon : public WrenholtWindowSimpleTabIcon {
public:
    static constexpr float HEIGHT_CORRECTION_ON_ACTION = 5, IMAGE_WIDTH = 94, IMAGE_HEIGHT = 100,
                           OVER_SCALE = 1.05f;

    WinDraftsmanTabIcon();

    bool isFactoryCrafting() const;

private:
    void initResourcesIcon() override;
    void onRefresh() override;
    void onSelect() override;
    void onMouseClick() override;
    void mouseOverGFX() override;
    void mouseOutGFX() override;

    float imageY_ = 0;
};

}  // namespace wrenholt
