// One expedition of a season. It is chosen, prepared by orders until it has its points, sent on its way, and
// pays when it is back: once, but a bonus one may be chosen again. Its commands are skipped in any other
// state than their own, so whatever sends one twice does no harm.
#pragma once

#include <memory>

#include "economy/rewards/windows/reward_window.h"
#include "quests/expeditions/expedition_window_data.h"
#include "quests/expeditions/traveller_expedition_order.h"

namespace wrenholt {

struct ExpeditionComplexity;

enum class TravellerExpeditionState {
    NOT_ACTIVE = 0,
    PREPARE = 5,
    WAIT_TO_START = 10,
    ACTIVE = 20,
    FINISHED = 40
};

class TravellerExpeditionBase : public TravellerCommandTarget {
public:
    using Json = tessel::Json;
    using State = TravellerExpeditionState;
    using Orders = std::vector<std::unique_ptr<TravellerExpeditionOrder>>;

    static constexpr const char *INFO_EXPEDITION_CURRENT_STATE_ATTR = "iecs",
                                *INFO_EXPEDITION_TIME_FINISH_ATTR = "etf",
                                *INFO_PREPARATORY_POINTS_ATTR = "ippa", *INFO_EXPEDITION_POSITION_ATTR = "ep",
                                *INFO_ORDERS_ATTR = "os";
    static constexpr std::string_view CASUAL_EXPEDITION_TYPE = "casual", GRAND_EXPEDITION_TYPE = "grand",
                                      BONUS_EXPEDITION_TYPE = "bonus",
                                      PREPARATORY_EXPEDITION_TYPE = "preparatory";
    static constexpr int ORDERS_COUNT = 3;
    static constexpr int UNDEFINED_MAP_POSITION = -1;

    TravellerExpeditionBase(std::string id, Json config);

    void loadState(const Json& entry);
    Json toJSON() const;
    void reset();

    // ---- What it is ----
    const std::string& expeditionId() const { return expeditionId_; }
    std::string expeditionType() const { return config_["type"].asText(); }
    bool isCasual() const { return expeditionType() == CASUAL_EXPEDITION_TYPE; }
    bool isGrand() const { return expeditionType() == GRAND_EXPEDITION_TYPE; }
    bool isBonus() const { return expeditionType() == BONUS_EXPEDITION_TYPE; }
    bool isPreparatory() const { return expeditionType() == PREPARATORY_EXPEDITION_TYPE; }
    const std::string& description() const;
    std::string pictureUrl() const;  // of where it leads; empty without one
    std::string characterName() const { return config_["character"].asText(); }
    std::string expeditionMainRewardIconUrl() const {
        return config_["expedition_main_reward_icon"].asText();
    }
    int totalPreparationPoints() const { return config_["total_expedition_preparation_points"].asInt(); }
    int64_t expeditionTotalTimeSec() const;
    const ExpeditionComplexity* complexity() const;  // may be null
    Json rewardsExpeditionConfigData() const { return config_["complete_rewards"]; }
    // To be shown: the least that its first drop gives.
    std::vector<RewardData> getRewards() const;
    ItemCounts getRewardsForRewardWindow() const { return itemCounts(getRewards()); }
    TravellerExpeditionWindowData& windowData() { return windowData_; }

    // ---- Where it stands ----
    State state() const { return state_; }
    bool isNotActive() const { return state_ == State::NOT_ACTIVE; }
    bool isPreparing() const { return state_ == State::PREPARE; }
    bool canStart() const { return state_ == State::WAIT_TO_START; }
    bool isActive() const { return state_ == State::ACTIVE; }
    bool isFinished() const { return state_ == State::FINISHED; }
    bool isSelected() const { return isPreparing() || canStart() || isActive(); }
    bool canStartPreparation() const;
    int64_t currentPreparationPoints() const { return currentPreparationPoints_; }
    int64_t timeToFinishSec() const;  // -1 without a time
    // In the first half of its way. Each call on the radio saves so much.
    bool canSpeedUp() const { return expeditionTotalTimeSec() / 2 < timeToFinishSec(); }
    int64_t secondsSavedByHurry() const;

    // ---- On the map ----
    int expeditionPositionIndex() const { return expeditionPositionIndex_; }
    bool shouldBePlacedOnMap() const { return expeditionPositionIndex_ >= 0 && !(isBonus() && isFinished()); }
    bool canBeShown() const;
    Vec2 getIconPosition() const;

    // ---- Its way (expedition_life.cpp) ----
    void expeditionSelected();
    void prepareForOpenWindow() { isPreparingForOpenWindow_ = true; }
    void completePreparing();
    void startExpedition();
    // Shows the rewards, unless they are shown already. The handler is for the command that takes them.
    void openFinishWindow(std::function<void(ParametersCollection)> onClose);
    void finishExpedition(ParametersCollection clientParams);
    void speedUpFullExpedition(URLVariables urlVars, ParametersCollection clientParams);
    void processLocalExpeditionStart(GameAction& action);
    void processLocalExpeditionFinish(GameAction& action);
    void processLocalSpeedUpExpedition(GameAction& action);
    void processLocalSpeedUpFullExpedition(GameAction& action);

    // ---- Its orders (expedition_orders.cpp) ----
    const Orders& orders() const { return orders_; }
    std::vector<ExpeditionOrderWindowData> ordersWindowData();
    TravellerExpeditionOrder* getOrderByTaskId(int taskId) const;
    TravellerExpeditionOrder* getOrderById(int taskId) const { return getOrderByTaskId(taskId); }
    int completedOrdersCount() const;  // ready to be handed in
    void refreshDeclinedExpeditionTask(int taskId);
    void goldenTaskTick(int taskId);
    void speedUpDeclineExpeditionTask(int taskId, std::string_view source);
    void processLocalCompleteExpeditionOrder(GameAction& action);
    void processLocalDeclineTask(GameAction& action);

private:
    void onTick();
    void processFinish(GameAction& action);
    int64_t pointsOfActiveOrders() const;

    const std::string expeditionId_;
    const Json config_;
    State state_ = State::NOT_ACTIVE;
    int64_t currentPreparationPoints_ = -1;
    int expeditionPositionIndex_ = UNDEFINED_MAP_POSITION;
    Orders orders_;
    int64_t expeditionTimeFinish_ = -1;  // in the server's seconds
    Deadline ticker_;
    TravellerExpeditionWindowData windowData_{*this};
    bool isPreparingForOpenWindow_ = false;  // it was chosen, and the answer isn't there yet
    bool showsRewards_ = false;
};

}  // namespace wrenholt
