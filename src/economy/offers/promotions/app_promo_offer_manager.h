// An offer for a time that asks five things of the player: to rate the game, to take the day's free pack, to
// reach a level, to have neighbours and to visit the community's page. For all of them he gets the rewards of
// "app_offer_action". Only the server begins it, and it is listed only where there is such a page.
#pragma once

#include "core/startup/singleton.h"
#include "core/time/entity_tick.h"
#include "economy/rewards/resource_requirements.h"
#include "economy/shop/iwindow_linked_object.h"
#include "tessel/data/json.h"

namespace wrenholt {

class XmlElement;

class AppPromoOfferManager : public Singleton<AppPromoOfferManager>, public IWindowLinkedObject {
public:
    static constexpr std::string_view INFO_TIME_FINISH_DATE_ATTR = "tfd", INFO_OFFER_TASK_LEVEL_ATTR = "otl";
    // Each is done if it is the number 1.
    static constexpr std::string_view INFO_RATE_TASK_ATTR = "rt", INFO_DAILY_BONUS_ATTR = "db";
    static constexpr std::string_view INFO_GROUP_TASK_COMPLETE_ATTR = "gtc", INFO_FRIENDS_INVITE_ATTR = "fid";

    void loadState(const GameAction& action);
    void saveState(XmlElement& element) const;

    bool isOfferActive() const { return infoData_.isObject(); }
    bool isUndefinedState() const { return !isOfferActive(); }
    const EntityTick& ticker() const { return ticker_; }

    // ---- The tasks ----

    int requiredTaskLevel() const { return infoData_[INFO_OFFER_TASK_LEVEL_ATTR].asInt(); }
    static int needNeighboursCount();
    static int neighboursCount();
    bool levelTaskCompleted() const;
    bool rateTaskCompleted() const { return isDone(INFO_RATE_TASK_ATTR); }
    bool dailyBonusCompleted() const { return isDone(INFO_DAILY_BONUS_ATTR); }
    bool joinCommunityTaskCompleted() const { return isDone(INFO_GROUP_TASK_COMPLETE_ATTR); }
    static bool friendsTaskCompleted() { return neighboursCount() >= needNeighboursCount(); }
    bool isFriendsTaskReported() const { return isDone(INFO_FRIENDS_INVITE_ATTR); }
    bool canCompletePromo() const;
    static std::string getRateTaskTooltip();

    static std::string objectReward();
    static ResourceRequirements rewardsData();

    // ---- Commands ----

    void onGameActionApplyChanges(const GameAction& action) const;
    void completePromo() const;

    void processLocalOfferTick(GameAction& action);
    void processLocalCompleteDailyBonus(GameAction& action) { markDone(INFO_DAILY_BONUS_ATTR, action); }
    void processLocalFriendsInviteTask(GameAction& action) { markDone(INFO_FRIENDS_INVITE_ATTR, action); }
    void processLocalRateTask(GameAction& action);
    void processLocalGroupTaskComplete(GameAction& action);
    void processLocalCompletePromo(GameAction& action);
    void end();

    // ---- In the panels of offers ----

    void openOfferWindow() const;
    std::string name() const override { return "AppPromoOfferManagerOfferList"; }
    std::vector<SpecialOfferItem> itemsData() const override;
    void openWindow(const SpecialOfferItem&) const override { openOfferWindow(); }

private:
    bool isDone(std::string_view task) const {
        return infoData_[task].isNumber() && infoData_[task].asInt() == 1;
    }
    // False, and the command is skipped, if it was done before or there is no offer.
    bool markDone(std::string_view task, GameAction& action);
    void onTick() const;

    tessel::Json infoData_;
    EntityTick ticker_{[this] { onTick(); }, "AppOfferManager"};
};

}  // namespace wrenholt
