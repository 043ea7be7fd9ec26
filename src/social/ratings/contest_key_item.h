// A series of contests on one rating, as its weeks or its seasons. It knows the contest that runs and the one
// before, goes on to the next status when the time that the server told is over, and holds the prize that the
// player hasn't taken yet.
#pragma once

#include <map>
#include <memory>
#include <optional>

#include "core/commands/queued_action_object.h"
#include "core/time/entity_tick.h"
#include "economy/rewards/windows/reward_window.h"
#include "social/ratings/contest_status.h"
#include "tessel/data/json.h"

namespace wrenholt {

class RateItem;

enum class RateContestType { AllTime, Previous, Current };

class ContestKeyItem : public tessel::Trackable, public IQueuedActionObject, public ContestStatus {
public:
    static constexpr std::string_view TICKER_PREFIX = "rate_item_";
    static constexpr std::string_view INFO_CONTEST_STATE_ATTR = "its";
    static constexpr std::string_view INFO_CONTEST_DATE_ATTR = "tda";
    static constexpr std::string_view INFO_JUST_STARTED_ATTR = "jsa";
    static constexpr std::string_view INFO_CONTEST_CLIENT_PREV_ID_ATTR = "tcpid";
    static constexpr std::string_view INFO_CONTEST_CLIENT_ID_ATTR = "tid";
    static constexpr std::string_view INFO_CONTEST_KEY_ATTR = "cka";
    static constexpr std::string_view INFO_CONTEST_PRODUCT_ATTR = "cpa";
    static constexpr std::string_view INFO_CONTEST_PREV_PRODUCT_ATTR = "cppa";
    static constexpr std::string_view INFO_CONTEST_REWARDS_ATTR = "cra";
    static constexpr std::string_view INFO_CONTEST_REWARD_DATA_ATTR = "itrd";

    // The number sets it apart from the rating's other series.
    ContestKeyItem(RateItem& parentRateItem, std::string contestKey, int64_t number);
    ~ContestKeyItem() override;

    void loadContestItemInfo(const tessel::Json& contestsData);
    // Empty unless the member is set.
    static std::string textIn(const tessel::Json& member) { return member.asBool() ? member.asText() : ""; }

    RateItem& parentRateItem() const { return parentRateItem_; }
    const std::string& contestKey() const { return contestKey_; }
    bool isSeason() const { return isSeason_; }
    bool isWeek() const { return isWeek_; }

    // ---- Its contests; null for none ----
    RateItem* currentContest() const { return currentContest_; }
    RateItem* previousContest() const { return previousContest_; }
    bool hasCurrentContest() const { return currentContest_; }
    bool hasPreviousContest() const { return previousContest_; }
    std::string activeTitle() const { return title(activeTitleKey_, currentContestNumber_); }
    std::string previousTitle() const { return title(previousTitleKey_, previousContestNumber_); }

    // ---- The end of its status. Times are seconds of the client's clock, unless said ----
    // How long it lasts; below 0 if it is over or nobody knows.
    int64_t finishStatusTime() const;
    std::string getTimeString() const;
    bool endsSoon() const;
    bool isPreActive() const { return isWait() && endsSoon(); }
    void startContestTimer(int64_t serverSeconds);
    void stopContestTimer() { contestTimer_.reset(); }
    void setContestTimerValue(int64_t seconds) { contestTimer_.updateTick(seconds * 1000); }
    void updateTick();
    int64_t timeForNextTick() const { return tickTime_; }
    void setTimeForNextTick(int64_t seconds);
    const std::string& tickerId() const { return contestTimer_.tickerID(); }

    // ---- Prizes ----
    // Of all places. It may have a {0} for the time that is left.
    std::string getCustomContentRewardsTooltip() const;
    ItemCounts getContestRewards() const;
    // For what he gets it. Empty if the server hasn't told his place.
    std::string prizeDescription() const;
    bool hasCustomerReward() const;
    // It is there, the player is at home, and he isn't taking it just now.
    bool canTakeReward() const;
    void receiveCustomerReward(ParametersCollection clientParams = {});
    void processLocalReceiveContestReward(GameAction& action);
    // The server's next word on it counts, whatever was taken here.
    void forgetReward() { rewards_ = {}; }

    bool objectActionStatus(const ActionsQueue& queue, std::string_view actionName) const override;

private:
    void loadContests(const tessel::Json& contestsData);
    RateItem& loadContestInfo(std::optional<int> number, const tessel::Json& contestsData,
                              std::string_view productAttr);
    void tryShowRewardWindow(const tessel::Json& rewards);
    std::string title(const std::string& key, std::optional<int> number) const;
    void onContestTimerTick();
    void setNewState();
    void openRateWindow();

    RateItem& parentRateItem_;
    std::string contestKey_;
    bool isSeason_ = false, isWeek_ = false;
    std::string activeTitleKey_, previousTitleKey_;

    std::map<std::string, std::unique_ptr<RateItem>> contestsTable_;
    std::optional<int> currentContestNumber_, previousContestNumber_;
    RateItem *currentContest_ = nullptr, *previousContest_ = nullptr;

    int64_t tickTime_ = -1;
    EntityTick contestTimer_;
    bool justStarted_ = false;
    int showedWindowInState_ = -1;

    tessel::Json customContestRewards_, rewards_;
};

}  // namespace wrenholt
