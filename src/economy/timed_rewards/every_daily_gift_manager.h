// A gift for each day on which the player comes, and a main gift after the last of them. The section
// "every_daily_gifts_settings" lists them:
//
//     "daily_gifts": [{"days_count": 1, "is_gold_reward": false, "reward": {"reward": [...]}}],
//     "main_gift": [{"drop": {"reward": [...]}}]
//
// The calendar is the server's: it says which day it is and when the next begins, and starts it anew.
#pragma once

#include "core/startup/singleton.h"
#include "core/time/renewal_timer.h"
#include "economy/rewards/reward_item.h"
#include "tessel/data/json.h"
#include "ui/controls/image_item.h"

namespace wrenholt {

class GameAction;
class XmlElement;

enum class DailyGiftIconStatus { LOCK = 1, WAIT_REWARD, CAN_TAKE_REWARD, TAKEN };

// A day of the calendar, as it stands now.
struct EveryDailyGiftItemData {
    int giftDayNumber;
    std::vector<RewardItem> dailyRewardItems;
    bool isGoldReward;
    DailyGiftIconStatus giftIconStatus;
};

class EveryDailyGiftManager : public Singleton<EveryDailyGiftManager>, public tessel::Trackable {
public:
    using Json = tessel::Json;

    static constexpr const char* INFO_UPDATE_DAY_TIME_ATTR = "udt";
    static constexpr const char* INFO_WAS_GIFT_TAKEN_ATTR = "wgt";
    static constexpr const char* INFO_WAS_MAIN_GIFT_TAKEN_ATTR = "mgt";
    static constexpr const char* INFO_GIFT_DAY_ATTR = "gda";
    static constexpr const char* INFO_DAILY_GIFT_STATUS = "dgs";
    static constexpr const char* INFO_CUR_GIFT_STATUS = "cgs";
    static constexpr int DAILY_REWARD_STATUS = 0, MAIN_REWARD_STATUS = 1;           // the calendar's phase
    static constexpr int UNKNOWN_STATUS = 1, WAIT_REWARD = 2, CAN_TAKE_REWARD = 3;  // the top panel's button

    struct Calendar {
        int giftDay = 1;
        bool wasGiftTaken = false, wasMainGiftTaken = false;
        int dailyGiftStatus = DAILY_REWARD_STATUS;
        int currentGiftStatus = UNKNOWN_STATUS;
        int64_t nextDayTime = 0;  // in the server's seconds; 0: none
    };

    // Reads "every_daily_gift_data".
    void loadState(const GameAction& action);
    void saveState(XmlElement& element) const;
    const Calendar& calendar() const { return calendar_; }
    void setCalendar(const Calendar& calendar);

    // ---- The settings ----
    static Json config();
    static bool isEnabled() { return config()["enabled"].orElse(true).asBool() && isAvailableOnNetworks(); }
    static bool isAvailableOnNetworks();
    static int requiredLevelToPlay() { return config()["required_level"].asInt(); }
    static bool isEnoughLevel();
    static bool isVideoEnable();
    static std::string hudIcon() { return config()["hud_icon"].asText(); }
    static int hudIconWidth() { return config()["hud_icon_width"].asInt(); }
    static int hudIconHeight() { return config()["hud_icon_height"].asInt(); }
    static Json dailyRewardDrop() { return config()["daily_gifts"]; }
    static Json mainRewardDrop() { return config()["main_gift"][0]; }
    static int giftDaysCount() { return static_cast<int>(dailyRewardDrop().size()); }
    static std::vector<RewardItem> mainRewardItem();

    // ---- How things stand ----
    const RenewalTimer& updateDayTimeTick() const { return updateDayTimeTick_; }
    bool isMainRewardStatus() const { return calendar_.dailyGiftStatus == MAIN_REWARD_STATUS; }
    bool canTakeMainReward() const;
    bool canShowIcon() const;
    DailyGiftIconStatus getDailyGiftStatus(int giftDay) const;
    std::vector<EveryDailyGiftItemData> getGiftItemData() const;

    // ---- The screen ----
    // With the top panel's button.
    void onHUDUpdated(const Ref<IJXObject>& parent);
    // Or tells from which level on there are gifts.
    static void openDailyGiftWindow();
    bool tryToTakeDailyGift();
    void tryToTakeDailyMainGift();

    // ---- Commands ----
    void processLocalTakeDailyGift(GameAction& action);
    void processLocalTakeDailyMainGift(GameAction& action);
    void processLocalDayTick(GameAction& action);

private:
    bool isGiftLeft() const { return !calendar_.wasGiftTaken && !isMainRewardStatus(); }
    bool showFirstEveryDailyWindow();
    void loadDailyGiftIcon();
    static void onDayTick();

    Calendar calendar_;
    bool isFirstOpeningWindow_ = true;
    RenewalTimer updateDayTimeTick_{onDayTick, "EveryDailyGiftManager_dayTick"};
    Ref<IJXObject> guiIconParent_;
    ImageItem guiIcon_;
};

}  // namespace wrenholt
