// The bar along the top of the screen: level, experience and the player's affairs on the left, energy and
// offers in the middle, money and the settings on the right. Warmth stands beside the energy while the player
// is in the cold, or still thaws. Each counter shows what the player has, less
// what is still flying to it; so it rises in the moment when a drop lands. A click on one explains it.
//
// What is shown and hidden is remembered, so the tutorial may say it before the layout has come.
#pragma once

#include <list>

#include "core/time/entity_tick.h"
#include "economy/buffs/windows/top_panel_buff_item_icon.h"
#include "economy/drops/drop_targets.h"
#include "economy/timed_rewards/windows/time_reward_hud_icon_wrapper.h"
#include "economy/vip/windows/vip_control.h"
#include "ui/controls/count_badge.h"
#include "ui/controls/point_arrow.h"
#include "ui/hud/hud_counter.h"
#include "ui/hud/offers_strip.h"
#include "ui/panels/hud_slide.h"
#include "ui/panels/scrollable_panel.h"
#include "ui/popups/click_popups.h"

namespace wrenholt {

class GuiTopPanel final : public HUDPanel, public ITopPanelResourceDropTarget {
public:
    static constexpr int MIN_TASKS_SHAKE_DELAY_SEC = 45, MAX_TASKS_SHAKE_DELAY_SEC = 120;

    GuiTopPanel() : HUDPanel("GuiTopPanel", "windows/QZGuiPanelTop.json") {}

    void rearrangeGuiPanel() override;
    void updateGuiOnChangeLocation() override;
    void updateGuiPanelsOnAction() override;
    void resetOnReload() override;
    void animateGuiOnWindowsChanges(bool windowOpened) override {
        slide_.moveTo(windowOpened ? HudSlide::Place::out : HudSlide::Place::in);
    }
    void refreshOffersPanel() override { offers_.refreshOffersPanel(); }

    // ---- What is seen of it ----
    void hideAllPanels();
    void showAllPanels();
    void showCoinsPanel() { setVisible(visible_.coins, true); }
    void showGoldPanel() { setVisible(visible_.gold, true); }
    void showExpPanel() { setVisible(visible_.exp, true); }
    void showEnergyPanel() { setVisible(visible_.energy, true); }
    void showTasksIcon() { setVisible(visible_.tasks, true); }
    void showBuffsNotificationIcon() override { setVisible(buffsImportantIconVisible_, true); }
    void hideBuffsNotificationIcon() override { setVisible(buffsImportantIconVisible_, false); }
    void setNonWindowIconsVisibility(bool) override { resetPanelVisibilities(); }
    void resetPanelVisibilities();

    // ---- Buttons, badges and timers (top_panel_buttons.cpp) ----
    void refreshTasksIcon() override;
    void refreshDailyIcon() override;
    void updateBuffs() override;
    void setupUpdatingTimer() override;
    void disableUpdatingTimer() override;
    void accentOnQuestBookButton(bool waitForOpen) override { accentOn("QuestButton", waitForOpen ? 0 : 1); }
    void accentOnDailyButton() override { accentOn("DailyButton", 1.3f); }
    void accentOnCollectionsButton() override { accentOn("DailyButton", 1); }
    Ref<IJXObject> questBookButton() const { return target("QuestButton"); }

    // ---- Where drops fly to ----
    Ref<IJXObject> coinsMovie() const override { return target("CoinsMovieTarget"); }
    Ref<IJXObject> goldMovie() const override { return target("DiamondsImageTarget"); }
    Ref<IJXObject> expMovie() const override { return target("ExpImageTarget"); }
    Ref<IJXObject> energyMovie() const override { return target("EnergyImageTarget"); }
    Ref<IJXObject> vipMovie() const override { return target("VipButton"); }
    Ref<IJXObject> buffMovie() const { return target("BuffListAnchor"); }
    Vec3 endPointDropBuff() const override { return buffMovie()->getScreenCoords(); }

private:
    struct Visible {
        bool coins = false, gold = false, exp = false, energy = false, buffs = false;
        bool tasks = false, settings = false, fullscreen = false, seasonPass = false;
    };

    void initPanel() override;
    void initSlide();
    Ref<IJXObject> target(std::string_view name) const { return isInitialized() ? getChild(name) : nullptr; }
    // The layout comes before the player's state.
    bool canRefresh() const;
    void setVisible(bool& flag, bool visible);
    void showCornerButtons();

    // ---- top_panel_counters.cpp ----
    void initCounters();
    void addHints();
    std::string getExpHint() const;
    void updateCounters();
    void updateMoney(HudCounter& counter, int64_t newValue);
    void updateEnergy(int64_t newValue, int64_t newMaxValue);
    void updateExp(int64_t newExp, int level);
    void updateWarmth();
    HudCounter::Difference difference() const;

    // ---- top_panel_buttons.cpp ----
    void initButtons();
    void addButton(std::string_view name, std::function<void()> onClick, std::string_view hintKey = {},
                   Align align = Align::LowerLeft);
    void refreshTaskIconTimer();
    void shakeTaskIcon();
    void refreshSeasonPassIcon();
    void updateTimerText();
    void accentOn(std::string_view button, float seconds);

    Visible visible_{.coins = true, .gold = true, .exp = true, .energy = true, .buffs = true};
    bool buffsImportantIconVisible_ = false;
    HudSlide slide_{*this, 0.35f};

    HudCounter coins_, gold_, energy_, exp_, warmth_;
    std::list<UIPopupText> hints_;
    HudBar energyIndicator_, expIndicator_, warmthIndicator_;
    int64_t maxEnergy_ = 0;  // as they are shown
    int level_ = 0;
    std::optional<VipControl> vipControl_;

    std::optional<TimeRewardHudIconWrapper> timeRewardIcon_;
    CountBadge questBookBadge_, dailyWindowBadge_;
    ScrollablePanel<TopPanelBuffItemIcon> buffListPanel_{
        *this, {.tableSize = {1, 10}, .itemsCellSize = {84, 80}, .name = "ScrollablePanelBase"}};
    OffersStrip<OfferIconTop> offers_{*this, OfferPanelType::TopPanel, Orientation::Horizontal, {140, 180}};
    EntityTick taskIconTicker_{[this] { shakeTaskIcon(); }, "GuiTopPanel_tasksShaker"};
    PointArrow arrow_;
};

}  // namespace wrenholt
