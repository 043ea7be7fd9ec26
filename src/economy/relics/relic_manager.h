// Knows which of the relics' rewards the player has taken. Each is given once, for a relic that is restored.
// Relics that name the same alias share one reward:
//
//     "relic_bonuses": {"relic_jug": {"alias": "jug",
//                                     "instant_reward": [{"items": [{"coins": {"min_quantity": 300}}]}]}}
#pragma once

#include <map>
#include <string>

#include "core/commands/queued_action_object.h"
#include "core/startup/singleton.h"
#include "tessel/data/json.h"

namespace wrenholt {

class XmlElement;

class RelicManager : public Singleton<RelicManager>, public IQueuedActionObject {
public:
    static constexpr int RELIC_TUTOR_TASK_ID = 1000009;
    static constexpr const char* INFO_REWARDS_ATTR = "ra";

    void loadState(const GameAction& action);
    void saveState(XmlElement& relicManagerData) const;

    // Its entry in "relic_bonuses", if it has one.
    static tessel::Json bonusOf(std::string_view relicName);
    // Whether it has been taken.
    bool hasInstantReward(std::string_view relicName) const;
    void takeReward(const std::string& relicName) const;
    void processLocalTakeReward(GameAction& action);

    bool isRelicTutorCompleted() const;

    bool objectActionStatus(const ActionsQueue& queue, std::string_view actionName) const override;

private:
    std::map<std::string, bool> rewards_;  // by alias; one that is there is taken, whatever its flag
};

}  // namespace wrenholt
