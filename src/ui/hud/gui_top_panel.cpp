/*
 * Builds the top bar and decides which of its parts are seen. Setup makes the counters, buttons
 * and slide, then aligns the groups, applies the visibility flags and fills in the player's state
 * if it is there. Scene changes and the tutorial's calls write flags, and resetPanelVisibilities
 * alone carries these over to the layout. Sliding under windows is separate and leaves the flags
 * as they are.
 */
#include "ui/hud/gui_top_panel.h"

#include "core/startup/game_context.h"
#include "core/startup/game_update_controller.h"
#include "core/startup/scene.h"
#include "core/startup/shortcuts.h"
#include "economy/season_pass/season_pass_manager.h"
#include "economy/timed_rewards/every_daily_gift_manager.h"
#include "economy/timed_rewards/time_reward_manager.h"
#include "platform/login/api_manager.h"
#include "platform/users/user_manager.h"
#include "quests/locations/location_manager.h"
#include "ui/windows/ui_layout_helper.h"

namespace wrenholt {

void GuiTopPanel::initPanel() {
    initCounters();
    initButtons();
    initSlide();
    buffListPanel_.attachPanel(buffMovie());
    buffListPanel_.show({});
    offers_.attach(getChild("offer_panel"));
    rearrangeGuiPanel();
    resetPanelVisibilities();
    updateGuiPanelsOnAction();
    EveryDailyGiftManager::instance().onHUDUpdated(getChild("hud_daily_gift_window_icon"));
    TimeRewardManager::instance().onHUDUpdated(&timeRewardIcon_.emplace(getChild("hud_time_reward_icon")));
    GameUpdateController::instance().updateIsComing() ? setupUpdatingTimer() : disableUpdatingTimer();
}

// In the layout the buffs' button is a child of their list, and the offers are one of the energy's: so only
// the warning of an update stays when a window opens.
void GuiTopPanel::initSlide() {
    // Each pair is the offset from home when fully out: positive x goes right, positive y goes up.
    // Halfway out, with no stretch for the screen, the coins stand 400 units right of home.
    const std::pair<const char*, Vec2> ways[] = {
        {"CoinsPanel", {800, 0}},
        {"DiamondsPanel", {800, 0}},
        {"hud_settings_button", {500, 0}},
        {"hud_fullscreen_button", {600, 0}},
        {"hud_season_pass_button", {750, 0}},
        {"ExpPanel", {-900, 0}},
        {"VipButton", {-900, 0}},
        {"BuffListAnchor", {-900, 0}},
        {"DailyButton", {-500, 0}},
        {"QuestButton", {-500, 0}},
        {"hud_time_reward_icon", {-600, 0}},
        {"hud_daily_gift_window_icon", {-600, 0}},
        {"EnergyPanel", {0, 450}},
        {"WarmthPanel", {0, 450}},
    };
    for (const auto& [name, way] : ways)
        slide_.add(getChild(name), way);
    // For a panel that is loaded while the scene already hides its panels.
    animateGuiOnWindowsChanges(Scene::hidesPanels());
}

void GuiTopPanel::rearrangeGuiPanel() {
    using enum ElementHorizontalPosition;
    constexpr auto top = ElementVerticalPosition::TopCorner;
    UiLayoutHelper::alignInSafeArea(target("LeftPanel"), LeftCorner, top, {6, 2});
    UiLayoutHelper::alignInSafeArea(target("MiddlePanel"), Center, top, {0, 6});
    UiLayoutHelper::alignInSafeArea(target("RightPanel"), RightCorner, top, {6, 6});
}

bool GuiTopPanel::canRefresh() const {
    const GameUser* user = UserManager::instance().player();
    // The user object may be there before its level is set, so both are asked.
    return isInitialized() && user && user->level != GameUser::UNINITIALIZED;
}

void GuiTopPanel::updateGuiPanelsOnAction() {
    if (!canRefresh()) return;
    updateCounters();
    refreshTasksIcon();
    refreshDailyIcon();
    refreshSeasonPassIcon();
    updateBuffs();
}

void GuiTopPanel::resetOnReload() {
    // After this the next value of a counter is a first one, so no difference floats and nothing
    // bounces for the step from the old state to the new.
    for (HudCounter* counter : {&coins_, &gold_, &energy_, &exp_, &warmth_})
        counter->reset();
    if (vipControl_) vipControl_->reset();
    taskIconTicker_.reset();
    arrow_.hide();
    hideBuffsNotificationIcon();
}

// ---- What is seen of it ----

void GuiTopPanel::updateGuiOnChangeLocation() {
    if (GameUpdateController::instance().updateIsComing()) setupUpdatingTimer();
    // On somebody else's estate these four go; experience and buffs keep the flags they had.
    visible_.coins = visible_.gold = visible_.energy = visible_.tasks = player().isSceneOwner();
    showCornerButtons();
}

void GuiTopPanel::hideAllPanels() {
    // The defaults of the struct are all false, unlike the values the member starts with. The
    // buffs' notification has a flag of its own and the daily gift asks its manager, so neither is
    // cleared here.
    visible_ = {};
    resetPanelVisibilities();
}

void GuiTopPanel::showAllPanels() {
    // The three flags left out become false for a moment; showCornerButtons works them out before
    // anything is applied to the layout.
    visible_ = {.coins = true, .gold = true, .exp = true, .energy = true, .buffs = true, .tasks = true};
    showCornerButtons();
}

void GuiTopPanel::showCornerButtons() {
    const ApiManager& api = *GameContext::apiManager;
    visible_.settings = player().isSceneOwner() && api.gamePlatform() != GamePlatform::_MBWG_;
    visible_.seasonPass = player().isSceneOwner() && LocationManager::instance().inHomeLocation() &&
                          SeasonPassManager::instance().seasonPassEnabled();
    // Depends on the platform alone, so this button stays on a visit to others.
    visible_.fullscreen = api.platform->isSupportFullscreenToggling();
    resetPanelVisibilities();
}

void GuiTopPanel::setVisible(bool& flag, bool visible) {
    // The flag is one of this panel's own members and is stored first: without a layout the next
    // call returns at once, and the stored value is applied when initPanel gets there.
    flag = visible;
    resetPanelVisibilities();
}

void GuiTopPanel::resetPanelVisibilities() {
    if (!isInitialized()) return;
    // The energy's flag switches the whole middle group, and with it whatever the layout puts
    // inside. A part that can be hidden needs its line here, or its flag has no effect.
    const std::pair<const char*, bool> parts[] = {
        {"CoinsPanel", visible_.coins},
        {"DiamondsPanel", visible_.gold},
        {"hud_settings_button", visible_.settings},
        {"hud_fullscreen_button", visible_.fullscreen},
        {"hud_season_pass_button", visible_.seasonPass},
        {"ExpPanel", visible_.exp},
        {"MiddlePanel", visible_.energy},
        {"BuffButton", visible_.buffs},
        {"BuffNotificationPanel", buffsImportantIconVisible_},
        {"QuestButton", visible_.tasks},
        {"hud_daily_gift_window_icon", EveryDailyGiftManager::instance().canShowIcon()},
    };
    for (const auto& [name, isSeen] : parts)
        getChild(name)->setActive(isSeen);
}

}  // namespace wrenholt
