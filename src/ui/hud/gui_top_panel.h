// The bar along the top of the screen: level and experience on the left, energy in the middle, coins and
// diamonds on the right. Each counter shows what the player has, less what is still flying to it; so it rises
// in the moment when a drop lands. A click on one explains it.
//
// TODO(ui/hud): the buttons with their badges and timers, the list of buffs, the offers strip and the update
// warning; hiding parts of it for the tutorial and on a friend's estate; sliding away under windows. The
// layout has room for them: right of each counter, beside "VipButton", and in the rows below.
#pragma once

#include <list>

#include "economy/drops/drop_targets.h"
#include "ui/hud/hud_counter.h"
#include "ui/panels/hud_panel.h"
#include "ui/popups/click_popups.h"

namespace wrenholt {

class GuiTopPanel final : public HUDPanel, public ITopPanelResourceDropTarget {
public:
    GuiTopPanel() : HUDPanel("GuiTopPanel", "windows/QZGuiPanelTop.json") {}

    void rearrangeGuiPanel() override;
    void updateGuiPanelsOnAction() override;
    void resetOnReload() override;
    Vec3 endPointDropBuff() const override { return target("BuffListAnchor")->getScreenCoords(); }

    Ref<IJXObject> coinsMovie() const override { return target("CoinsMovieTarget"); }
    Ref<IJXObject> goldMovie() const override { return target("DiamondsImageTarget"); }
    Ref<IJXObject> expMovie() const override { return target("ExpImageTarget"); }
    Ref<IJXObject> energyMovie() const override { return target("EnergyImageTarget"); }
    Ref<IJXObject> vipMovie() const override { return target("VipButton"); }

private:
    void initPanel() override;
    Ref<IJXObject> target(std::string_view name) const { return isInitialized() ? getChild(name) : nullptr; }

    void addHints();
    std::string getExpHint() const;

    void updateMoney(HudCounter& counter, int64_t newValue);
    void updateEnergy(int64_t newValue, int64_t newMaxValue);
    void updateExp(int64_t newExp, int level);
    HudCounter::Difference difference() const;

    Ref<IJXObject> pnlLeft_, pnlMiddle_, pnlRight_;
    HudCounter coins_, gold_, energy_, exp_;
    std::list<UIPopupText> hints_;
    HudBar energyIndicator_, expIndicator_;
    int64_t maxEnergy_ = 0;  // as they are shown
    int level_ = 0;
};

}  // namespace wrenholt
