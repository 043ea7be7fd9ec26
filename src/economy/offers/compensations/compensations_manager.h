// What the server gives a player to make up for something, or because he had earned it and its time was over
// before he took it, each with a message. They are shown one after the other in the reward window, on his own
// estate and at their location. Only its button takes one; closed in any other way it comes again at the next
// start.
#pragma once

#include "core/commands/queued_action_object.h"
#include "core/startup/singleton.h"
#include "economy/rewards/windows/reward_window.h"
#include "tessel/data/json.h"

namespace wrenholt {

class XmlElement;

// {"c_id": "7", "lf": -1, "mes": "msgCompensationReward", "rew": [{"item_name": "gold", "quantity": 5}]}
struct Compensation {
    static constexpr std::string_view COMPENSATION_ID_FIELD = "c_id", LOCATION_FIELD = "lf";
    static constexpr std::string_view MESSAGE_FIELD = "mes", REWARDS_FIELD = "rew";
    static constexpr std::string_view DROP_ACTION_NAME = "compensation_reward";
    static constexpr int ALL_LOCATIONS = -1;

    static Compensation loadFromJson(const tessel::Json& json);
    // Nowhere, if its location is no number.
    bool isAvailable(int locationId) const;
    tessel::Json drop() const;

    std::string location, compensationId;
    std::string message;  // the key of a text, or the text itself
    ItemCounts rewards;
    tessel::Json told;
};

class CompensationsManager : public Singleton<CompensationsManager>,
                             public IQueuedActionObject,
                             public tessel::Trackable {
public:
    static constexpr std::string_view XML_NODE_NAME = "compensations";
    static constexpr std::string_view COMPENSATION_ID_URL_VAR_NAME = "compensation_id";
    static constexpr std::string_view WINDOW_TITLE_TEXT_KEY = "reward_window_title";
    static constexpr std::string_view EARNED = "earned", EARNED_TEXT_KEY = "msgEarnedIsYours";

    // A list that has an id twice is ignored.
    void loadState(const GameAction& action);
    void saveState(XmlElement& element) const;
    void onFieldChanged() { showCompensationWindow(); }

    // On the server: what he had earned. All that waits is one entry, so it is taken with one tap.
    void owe(const std::vector<RewardItem>& earned);

    // Of those that can be shown now, the one whose id comes first as a text. May be null.
    const Compensation* getFirstCompensation() const;
    void showCompensationWindow();
    void onGiveRewards(const std::string& compensationId);

    void processLocalCompensationReward(GameAction& action);
    bool objectActionStatus(const ActionsQueue& queue, std::string_view actionName) const override;
    void onEndProcessAction(GameAction&) override { showCompensationWindow(); }

private:
    bool showFirst();

    std::map<std::string, Compensation> compensations_;
    std::optional<std::string> shownId_;
};

}  // namespace wrenholt
