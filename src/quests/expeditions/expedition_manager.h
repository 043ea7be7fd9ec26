// The expeditions of the traveller's season. One of them at a time is the current one, which the player
// prepares or which is on its way. They are made anew with every season and every login, so whoever keeps one
// keeps a Handle. One that the season's settings lack is left out with a line in the log.
#pragma once

#include "core/startup/singleton.h"
#include "quests/expeditions/traveller_expedition_base.h"
#include "tessel/data/ordered_map.h"

namespace wrenholt {

class ObjectBase;

struct TravellerExpeditionProgressData {
    int currentCount = 0, totalCount = 0;

    bool done() const { return currentCount == totalCount; }
};

class ExpeditionManager : public Singleton<ExpeditionManager>, public TravellerCommandTarget {
public:
    using Json = tessel::Json;
    using WindowData = std::vector<TravellerExpeditionWindowData*>;

    static constexpr const char *INFO_EXPEDITION_CURRENT_ID_ATTR = "ieci", *INFO_EXPEDITIONS_ATTR = "iea";

    // After the TravellerManager.
    void loadState(const GameAction& action);
    void saveState(XmlElement& element) const;
    void loadExpeditions(const Json& data);
    Json saveExpeditions() const;
    void onSeasonFinish() { expeditions_.clear(); }

    // ---- Null if there is none ----
    TravellerExpeditionBase* currentExpedition() const { return getExpeditionById(currentExpeditionId_); }
    TravellerExpeditionBase* getExpeditionById(std::string_view id) const;
    TravellerExpeditionBase* getExpeditionByTaskId(int taskId) const;
    TravellerExpeditionOrder* getOrderByTaskId(int taskId) const;

    // ---- How far the player is ----
    // The id of the one that is prepared or on its way; empty if none is.
    std::string hasSelectedExpedition() const;
    TravellerExpeditionProgressData commonExpeditionProgress() const;  // of the casual ones
    bool isPreparatoryExpeditionFinished() const { return isFinished("preparatory"); }
    bool isGrandioseExpeditionFinished() const { return isFinished("grandiose"); }
    bool needDelaySeasonFinish() const;

    // ---- For the map ----
    WindowData expeditionsData() const;
    WindowData expeditionsMapData() const;
    WindowData completedBonusExpeditions() const;

    // ---- Settings ----
    static Json positionsListConfig();
    // All whose id contains "bonus" have the same.
    static Json expeditionConfig(std::string_view expeditionId);
    // The orders of the current one can't be declined.
    bool needManualTaskData() const;

    // ---- The camp ----
    static ObjectBase* expeditionBuildingCompleted();
    static ObjectBase* expeditionBuildingNotCompleted();
    static void onExpeditionsIconClick();

    // Which state it gets, the answer tells.
    void processLocalExpeditionSelected(GameAction& action);

private:
    bool isFinished(std::string_view id) const {
        return getExpeditionById(id) && getExpeditionById(id)->isFinished();
    }

    std::vector<std::unique_ptr<TravellerExpeditionBase>> expeditions_;
    std::string currentExpeditionId_;
    bool dataLoaded_ = false;
};

}  // namespace wrenholt
