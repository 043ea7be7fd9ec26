// The left edge of the screen has no layout and shows nothing: what is seen there belongs to the top panel.
#pragma once

#include "ui/panels/hud_panel.h"

namespace wrenholt {

class GuiLeftPanel final : public HUDPanel {
public:
    GuiLeftPanel() : HUDPanel("GuiLeftPanel") {}
};

}  // namespace wrenholt
