// The buttons of the top panel, and what they tell without being pressed: badges and timers.

#include "core/data/date.h"
#include "core/startup/game_context.h"
#include "core/startup/game_update_controller.h"
#include "core/startup/scene.h"
#include "core/startup/shortcuts.h"
#include "core/time/global_count_down_timer.h"
#include "display/tweens/jx_tween.h"
#include "economy/buffs/buff_manager.h"
#include "economy/rewards/achievements/achievement_manager.h"
#include "economy/season_pass/season_pass_manager.h"
#include "economy/shop/enough_resource_info_helper.h"
#include "economy/timed_rewards/every_daily_gift_manager.h"
#include "economy/timed_rewards/time_reward_manager.h"
#include "minigames/hidden_decor/hidden_decor_game_manager.h"
#include "minigames/speedrun/speedrun_manager.h"
#include "platform/login/api_manager.h"
#include "platform/wrappers/payments_api_wrapper.h"
#include "platform/wrappers/social_api_wrapper.h"
#include "quests/campaigns/task_event_manager.h"
#include "quests/deeds/daily_deeds_manager.h"
#include "quests/locations/location_manager.h"
#include "quests/tasks/task_manager.h"
#include "tessel/data/format.h"
#include "tessel/data/random.h"
#include "ui/hud/gui_top_panel.h"
#include "ui/windows/ui_context.h"
#include "ui/windows/window_provider.h"

namespace wrenholt {
namespace {

void sellMoney(PaymentType type) {
    // Without a payments wrapper the tap does nothing.
    if (const PaymentsApiWrapper* store = GameContext::apiManager->payments())
        store->showGamePaymentWindow(type);
}

void openNetworkPage() {
    if (SocialApiWrapper* social = GameContext::apiManager->social()) social->openCommunityPage();
}

std::string roughTime(int64_t seconds) {
    return Date::getFormattedTimeTickString(seconds, DateFormattedTimeType::MISS_MIN_AND_SEC_IF_MORE_DAY);
}

}  // namespace

// Connects the buttons, binds the badges to their panels and sets what is seen at the start. The
// refresh methods look up the same elements by name, so a name changed in the layout must be
// changed in both places.
void GuiTopPanel::initButtons() {
    const auto questBook = [this] {
        // accentOn() may have pointed the arrow at the book, which has served its purpose once the
        // book is opened.
        arrow_.hide();
        TaskManager::openTasksListWindow();
    };
    addButton(
        "AddCoinsButton", [] { sellMoney(PaymentType::COINS); }, "btnAddCoins");
    addButton("ButtonMobage", openNetworkPage);
    addButton(
        "AddDiamondsButton", [] { sellMoney(PaymentType::PREMIUM_CURRENCY); }, "btnAddDollars");
    addButton("AddEnergyButton", EnoughResourceInfoHelper::showEnergyWindow, "btnAddEnergy");
    addButton(
        "hud_settings_button", [] { WindowProvider::showWindow(Windows::SettingsWindow); }, "settings");
    addButton(
        "hud_fullscreen_button", [] { Scene::instance().toggleFullScreen(); }, "uiFullScreenHint");
    addButton(
        "BuffButton", [] { BuffManager::openBuffListWindow(); }, "buffs");
    addButton("QuestButton", questBook, "uiTask", Align::UpperRight);
    addButton(
        "hud_season_pass_button", [] { SeasonPassManager::instance().openWindow(); }, "UIMainTitle");
    addButton(
        "DailyButton", [] { DailyDeedsManager::instance().openDailyDeedsWindow(); }, "new_cares",
        Align::UpperRight);
    DailyDeedsManager::instance().onHUDUpdated(getChild("DailyButton"));
    addButton("hud_daily_gift_window_icon", EveryDailyGiftManager::openDailyGiftWindow, "uiDailyGifts",
              Align::UpperRight);
    addButton("hud_time_reward_icon", [] { TimeRewardManager::instance().openTimeRewardWindow(); });

    questBookBadge_ = {getChild("QuestNotificationPanel"), "QuestNotificationText"};
    dailyWindowBadge_ = {getChild("DailyNotificationPanel"), "DailyNotificationText"};
    // Hidden until refreshDailyIcon(), refreshTasksIcon() and refreshSeasonPassIcon() find a
    // reason to show them.
    for (const char* name : {"DailyButton", "timed_task_icon", "TimerPanel"})
        getChild(name)->setActive(false);
    // These two badges carry a fixed mark instead of a count.
    for (const char* name : {"BuffNotificationText", "hud_red_badge_time_reward_text"})
        getTextField(name)->setText("!");

    const ApiManager& api = *GameContext::apiManager;
    // The coins button and the community button exclude each other: the first needs a network that
    // isn't Japanese, the second one that is. On _MBWG_ within the Japanese network neither is
    // seen.
    getChild("AddCoinsButton")->setActive(!api.isJapanNetwork());
    getChild("ButtonMobage")->setActive(api.isJapanNetwork() && api.gamePlatform() != GamePlatform::_MBWG_);
    // Where fullscreen can't be toggled, the season pass moves to that button's x.
    if (!api.platform->isSupportFullscreenToggling())
        getChild("hud_season_pass_button")->setX(getChild("hud_fullscreen_button")->x());
}

void GuiTopPanel::addButton(std::string_view name, std::function<void()> onClick, std::string_view hintKey,
                            Align align) {
    const Ref<IJXObject> button = getChild(name);
    ButtonHelper::setupButton(button, this, std::move(onClick));
    // An empty key means a button without a tooltip, as for "ButtonMobage".
    if (!hintKey.empty()) setTooltip(button, localized(hintKey), {align});
}

void GuiTopPanel::accentOn(std::string_view button, bool untilTap) {
    // The tip is on the button, as the flask lies right beside the task book.
    if (const Ref<IJXObject> view = target(button); view && view->active())
        arrow_.showOnToDisplayElement(view, AlignPointArrow::Right,
                                      {.shift = Vec2(-50, 0), .untilTap = untilTap});
}

// ---- The book of tasks ----

void GuiTopPanel::refreshTasksIcon() {
    // Adds up what waits in tasks, campaigns and achievements for the badge, while running
    // campaigns or speedruns light the timed icon. Either one is enough to plan the next shake of
    // the book: a count of 0 with a speedrun running still does.
    if (!canRefresh()) return;
    const TaskEventManager& campaigns = TaskEventManager::instance();
    const int64_t count = TaskManager::instance().getTasksCountRequiredAttention() +
                          campaigns.getTaskEventsCountRequiredAttention() +
                          AchievementManager::instance().getAchievementsCountRequiredAttention();
    const bool hasTimedTask =
        !campaigns.activeEvents().empty() || !SpeedrunManager::instance().activeSpeedruns().empty();
    questBookBadge_.show(count);
    getChild("timed_task_icon")->setActive(hasTimedTask);
    if (count > 0 || hasTimedTask) refreshTaskIconTimer();
}

void GuiTopPanel::refreshTaskIconTimer() {
    // A delay that is still running is kept. Refreshes may follow each other quickly, and if each
    // began a new delay, the shake would be put off again and again.
    if (!taskIconTicker_.isUndefined() && !taskIconTicker_.isEllapsed()) return;
    const int seconds = tessel::randomInt(MIN_TASKS_SHAKE_DELAY_SEC, MAX_TASKS_SHAKE_DELAY_SEC);
    // The ticker takes milliseconds, so 20 seconds become 20000; the cast makes the product 64
    // bits wide.
    taskIconTicker_.createTickFromNow(1000 * int64_t(seconds));
}

void GuiTopPanel::shakeTaskIcon() {
    // Cleared before the tween, so that the refresh at its end finds no running delay and can set
    // the next one.
    taskIconTicker_.reset();
    const Ref<IJXObject> book = getChild("QuestButton");
    // A book that is already moving is left alone, as two tweens would both write its rotation.
    if (JXTween::isTweening(book)) return;
    // The update holds the book itself and doesn't touch the panel. The completion does need the
    // panel, hence whileAlive(). It calls refreshTasksIcon(), which plans another shake if
    // something still waits, so the shaking goes on until nothing does.
    JXTween::to(book, 1)
        .onUpdate(
            [book](const JXTween& tween) { book->setRotationZ(tween.getTweenValue(10, 0, EaseType::yoyo)); })
        .onComplete(whileAlive(this, [this] { refreshTasksIcon(); }))
        .finishWhenKilled();
}

// ---- Deeds, the season pass and buffs ----

void GuiTopPanel::refreshDailyIcon() {
    if (!canRefresh()) return;
    const DailyDeedsManager& deeds = DailyDeedsManager::instance();
    // All three must hold: the deeds allow their icon, a deed is active, and the player is at
    // home. Otherwise the button is hidden and its badge isn't counted.
    const bool isSeen = deeds.canShowIcon() && deeds.hasActiveDailyDeedsTask() &&
                        LocationManager::instance().inHomeLocation();
    getChild("DailyButton")->setActive(isSeen);
    if (!isSeen) return;
    // One badge for three sources: 2 deeds, 1 weekly task and 1 waiting decor task show 4.
    dailyWindowBadge_.show(deeds.getNotificationsCount() + deeds.getNotificationsWeeklyTaskCount() +
                           HiddenDecorGameManager::instance().countWaitingTasks());
}

void GuiTopPanel::refreshSeasonPassIcon() {
    SeasonModel* season = SeasonPassManager::instance().seasonCurrentModel();
    const bool isActive = season->isSeasonActive();
    getChild("TimerPanel")->setActive(isActive);
    // Stopped before the test below, so that a season that has ended leaves no countdown running,
    // and a repeated refresh starts from a cleared one.
    season->tickEntity.clearCountDown();
    if (!isActive) return;
    // The writer keeps the text field and the finished text for the end, not the panel, so a tick
    // needs nothing from this object.
    const auto write = [text = getChild("TimerPanel")->getChild<TesselTextFieldJXObject>("TimerText"),
                        over = tessel::formatText(season->descWaitKey(), "00:00")](int64_t seconds) {
        text->setText(seconds > 0 ? roughTime(seconds) : over);
    };
    // Fills the field at once with the text for 0 seconds, so that nothing older is seen before
    // the countdown writes.
    write(0);
    season->tickEntity.startCountDown(write);
}

void GuiTopPanel::updateBuffs() {
    if (!canRefresh()) return;
    std::vector<BuffItemIconData> shown;
    // Active, offered and completed buffs are shown, others are left out. The list is built anew
    // each time and handed over even when empty, so a buff that has run out disappears.
    for (const auto& [type, buff] : BuffManager::instance().buffItems())
        if (buff->isActiveState() || buff->isOfferedState() || buff->isCompletedState())
            shown.push_back({buff.get()});
    buffListPanel_.show(std::move(shown));
}

// ---- An update of the game is near ----

void GuiTopPanel::setupUpdatingTimer() {
    if (!isInitialized()) return;
    getChild("UpdateWarningContainer")->setActive(true);
    GlobalCountDownTimer::instance().addMeOnTick(this, [this] { updateTimerText(); });
    // Writes the text without waiting for a tick. It must come last: if no update is near, it
    // removes the subscription and hides the container, which the two steps above would otherwise
    // switch on again.
    updateTimerText();
}

void GuiTopPanel::updateTimerText() {
    const GameUpdateController& update = GameUpdateController::instance();
    // No coming update counts as 0 seconds. From 1 second up the warning stays; at 0, or when
    // another panel has become the current top HUD, the timer ends itself.
    const int seconds = update.updateIsComing() ? update.updateSecTime() : 0;
    if (seconds < 1 || UIContext::instance().currentTopHUD != this) return disableUpdatingTimer();
    getTextField("UpdateTimeText")->setText(localized("leftForUpdate") + "\n" + roughTime(seconds));
}

void GuiTopPanel::disableUpdatingTimer() {
    // The subscription and the container go together, so a hidden warning isn't ticked on.
    GlobalCountDownTimer::instance().removeMeFromTick(this);
    target("UpdateWarningContainer")->setActive(false);
}

}  // namespace wrenholt
