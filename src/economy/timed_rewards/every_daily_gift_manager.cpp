/*
 * Keeps the player's place in a calendar of daily gifts, pays them, and shows a button on the top
 * panel while one can be taken. The state arrives through loadState() and setCalendar(), which
 * also sets the timer and the button. A press or the timer changes nothing by itself: it queues a
 * command, and the processLocal methods test the conditions again before they pay or alter
 * calendar_. The settings are read from the dynamic config at each call, so they may have changed
 * between queueing and processing.
 */
#include "economy/timed_rewards/every_daily_gift_manager.h"

#include "core/commands/game_action_processor.h"
#include "core/config/dynamic_config.h"
#include "core/resources/resource_paths.h"
#include "core/startup/game_context.h"
#include "core/startup/shortcuts.h"
#include "economy/rewards/reward_manager.h"
#include "guidance/tutorial/tutor_manager.h"
#include "platform/adverts/rewarded_video_manager.h"
#include "platform/analytics/analytics.h"
#include "platform/login/social_networks_helper.h"
#include "platform/users/user_manager.h"
#include "tessel/data/format.h"
#include "ui/windows/window_provider.h"
#include "ui/windows/windows_manager.h"

namespace wrenholt {

using tessel::Json;

namespace {

// The key inside a drop under which its rewards stand. A day's entry has the word twice:
// gift["reward"] is the drop, and the "reward" within it is this key.
constexpr std::string_view giftAction = "reward";

std::vector<RewardItem> gainsOfGift(const Json& drop) {
    return RewardManager::instance().collectAllRequirements(drop, giftAction).getPositiveRewardsArray();
}

}  // namespace

// ---- The state ----

void EveryDailyGiftManager::loadState(const GameAction& action) {
    const Json data = action.xml.findElement("every_daily_gift_data").get<Json>("value");
    if (!data.isObject()) return;
    if (!isEnabled()) return updateDayTimeTick_.reset();
    const Calendar& old = calendar_;
    // old is calendar_ itself, not a copy, which works because the new Calendar is built in full
    // before setCalendar() assigns it. Fields that the message leaves out keep their value, apart
    // from nextDayTime: saveState() omits that one when no next day is awaited.
    setCalendar(
        {.giftDay = data[INFO_GIFT_DAY_ATTR].orElse(old.giftDay).asInt(),
         .wasGiftTaken = data[INFO_WAS_GIFT_TAKEN_ATTR].orElse(old.wasGiftTaken).asBool(),
         .wasMainGiftTaken = data[INFO_WAS_MAIN_GIFT_TAKEN_ATTR].orElse(old.wasMainGiftTaken).asBool(),
         .dailyGiftStatus = data[INFO_DAILY_GIFT_STATUS].orElse(old.dailyGiftStatus).asInt(),
         .currentGiftStatus = data[INFO_CUR_GIFT_STATUS].orElse(old.currentGiftStatus).asInt(),
         .nextDayTime = data[INFO_UPDATE_DAY_TIME_ATTR].asLong()});
    if (isFirstOpeningWindow_ && GameContext::world3D)
        WindowsManager::instance().showUnasked(
            {UnaskedWindow::Kind::gift, "gift of the day", [this] { return showFirstEveryDailyWindow(); }});
}

void EveryDailyGiftManager::setCalendar(const Calendar& calendar) {
    // This has to come first, as loadDailyGiftIcon() reads calendar_ through canShowIcon().
    calendar_ = calendar;
    updateDayTimeTick_.await(calendar.nextDayTime);
    loadDailyGiftIcon();
}

void EveryDailyGiftManager::saveState(XmlElement& element) const {
    if (calendar_.currentGiftStatus == UNKNOWN_STATUS) return;
    Json data = Json::object({{INFO_GIFT_DAY_ATTR, calendar_.giftDay},
                              {INFO_WAS_GIFT_TAKEN_ATTR, calendar_.wasGiftTaken},
                              {INFO_WAS_MAIN_GIFT_TAKEN_ATTR, calendar_.wasMainGiftTaken},
                              {INFO_DAILY_GIFT_STATUS, calendar_.dailyGiftStatus},
                              {INFO_CUR_GIFT_STATUS, calendar_.currentGiftStatus}});
    if (calendar_.nextDayTime > 0) data.set(INFO_UPDATE_DAY_TIME_ATTR, calendar_.nextDayTime);
    element.setAttribute("value", data);
}

// ---- The settings ----

Json EveryDailyGiftManager::config() {
    return GameContext::dynamicConfig->EveryDailyGameSettings();
}

bool EveryDailyGiftManager::isAvailableOnNetworks() {
    return !SocialNetworksHelper::isDisabledOnNetworks(config()["disabled_on_networks"]);
}

bool EveryDailyGiftManager::isEnoughLevel() {
    const GameUser* user = UserManager::instance().player();
    return user && user->level >= requiredLevelToPlay();
}

bool EveryDailyGiftManager::isVideoEnable() {
    return RewardedVideoManager::instance().adIsAvailableAndConfigAllows(config(), "video_enable");
}

std::vector<RewardItem> EveryDailyGiftManager::mainRewardItem() {
    return gainsOfGift(mainRewardDrop()["drop"]);
}

// ---- How things stand ----

bool EveryDailyGiftManager::canTakeMainReward() const {
    return calendar_.giftDay == giftDaysCount() && isMainRewardStatus() && !calendar_.wasMainGiftTaken;
}

bool EveryDailyGiftManager::canShowIcon() const {
    return calendar_.currentGiftStatus == CAN_TAKE_REWARD && isEnabled() && isEnoughLevel();
}

DailyGiftIconStatus EveryDailyGiftManager::getDailyGiftStatus(int giftDay) const {
    if (giftDay > calendar_.giftDay) return DailyGiftIconStatus::LOCK;
    // With the calendar at day 3, day 4 is LOCK and day 2 is TAKEN. Day 3 can be taken if its gift
    // is left and the wait is over, and waits otherwise. In the main gift's phase it counts as
    // TAKEN too.
    if (giftDay < calendar_.giftDay || isMainRewardStatus()) return DailyGiftIconStatus::TAKEN;
    return isGiftLeft() && updateDayTimeTick_.isEllapsed() ? DailyGiftIconStatus::CAN_TAKE_REWARD
                                                           : DailyGiftIconStatus::WAIT_REWARD;
}

std::vector<EveryDailyGiftItemData> EveryDailyGiftManager::getGiftItemData() const {
    std::vector<EveryDailyGiftItemData> days;
    for (const Json& gift : dailyRewardDrop()) {
        // The status goes by "days_count", but processLocalTakeDailyGift() finds its gift by place
        // in the list. The two agree only if the list runs in order of days, from 1 and without
        // gaps.
        const int day = gift["days_count"].asInt();
        days.push_back(
            {day, gainsOfGift(gift["reward"]), gift["is_gold_reward"].asBool(), getDailyGiftStatus(day)});
    }
    return days;
}

// ---- The screen ----

void EveryDailyGiftManager::onHUDUpdated(const Ref<IJXObject>& parent) {
    guiIconParent_ = parent;
    loadDailyGiftIcon();
}

void EveryDailyGiftManager::loadDailyGiftIcon() {
    // The panel and the state may come in either order; onHUDUpdated() calls this again once there
    // is a panel.
    if (!guiIconParent_) return;
    guiIconParent_->setActive(canShowIcon());
    if (canShowIcon())
        guiIcon_.show(ResourcePaths::getItemBundleSpecificUrl(hudIcon()),
                      guiIconParent_->getChild("ImageAnchor"), Size(hudIconWidth(), hudIconHeight()));
}

// The main gift waits without a day of its own.
bool EveryDailyGiftManager::showFirstEveryDailyWindow() {
    const bool isGiftWaiting = isGiftLeft() && updateDayTimeTick_.isEllapsed();
    // The level is tested here as well because openDailyGiftWindow() answers a low one with a
    // dialog, which would then appear unasked.
    if (!isFirstOpeningWindow_ || !isEnoughLevel() || !(isGiftWaiting || canTakeMainReward())) return false;
    openDailyGiftWindow();
    return true;
}

// Whoever has opened it himself isn't shown it once more.
void EveryDailyGiftManager::openDailyGiftWindow() {
    // The flag falls only when the window itself is opened. After the dialog about the level, the
    // window can still be shown unasked later.
    if (isEnoughLevel()) {
        instance().isFirstOpeningWindow_ = false;
        return WindowProvider::showWindow(Windows::DailyGiftWindow);
    }
    WindowProvider::showVuzuvuDialogWindow(
        localized("uiDailyGifts") + "\n" +
        tessel::formatText(localized("not_enough_level"), requiredLevelToPlay()));
}

bool EveryDailyGiftManager::tryToTakeDailyGift() {
    // True says that the command was queued, not that the gift was given:
    // processLocalTakeDailyGift() may still skip it.
    if (!isGiftLeft()) return false;
    GameActionProcessor::actionsQueue().enqueueAction(Command::TRY_TAKE_DAILY_GIFT);
    return true;
}

void EveryDailyGiftManager::tryToTakeDailyMainGift() {
    if (canTakeMainReward())
        GameActionProcessor::actionsQueue().enqueueAction(Command::TRY_TAKE_MAIN_DAILY_GIFT);
}

void EveryDailyGiftManager::onDayTick() {
    GameActionProcessor::actionsQueue().enqueueAction(Command::EVERY_DAILY_GIFT_TICK);
}

// ---- Commands ----

void EveryDailyGiftManager::processLocalTakeDailyGift(GameAction& action) {
    // Days count from 1 and the list from 0, so day 3 is entry 2. A day without an entry is
    // skipped before anything is paid.
    const Json gift = dailyRewardDrop()[calendar_.giftDay - 1];
    if (!isGiftLeft() || !gift.exists() || !isEnabled() || !isEnoughLevel()) return action.skip();
    RewardManager::instance().collectAllRequirements(gift["reward"], giftAction, action);
    // The day is reported, and compared with the last one, before giftDay moves on. In a calendar
    // of 7 days, taking day 3 reports 3 and leaves 4, which shows as WAIT_REWARD because
    // wasGiftTaken is set.
    Analytics::trackEveryDailyGiftGetReward(calendar_.giftDay, /*mainReward=*/false);
    calendar_.wasGiftTaken = true;
    if (calendar_.giftDay == giftDaysCount()) calendar_.dailyGiftStatus = MAIN_REWARD_STATUS;
    calendar_.currentGiftStatus = WAIT_REWARD;
    calendar_.giftDay++;
    loadDailyGiftIcon();
}

void EveryDailyGiftManager::processLocalTakeDailyMainGift(GameAction& action) {
    // Once wasMainGiftTaken is set below, this test fails, so a second command from a double press
    // pays nothing.
    if (!canTakeMainReward()) return action.skip();
    RewardManager::instance().collectAllRequirements(mainRewardDrop()["drop"], giftAction, action);
    Analytics::trackEveryDailyGiftGetReward(calendar_.giftDay, /*mainReward=*/true);
    calendar_.wasMainGiftTaken = true;
    calendar_.currentGiftStatus = WAIT_REWARD;
    loadDailyGiftIcon();
}

void EveryDailyGiftManager::processLocalDayTick(GameAction& action) {
    // A tick that comes while no next day is awaited changes nothing.
    if (updateDayTimeTick_.isUndefined()) return action.skip();
    calendar_.currentGiftStatus = CAN_TAKE_REWARD;
    updateDayTimeTick_.reset();
}

}  // namespace wrenholt
