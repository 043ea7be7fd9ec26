// The present of the game's group. The server puts it into the player's state; it is shown as soon as nothing
// else is, and given once, when that window closes:
//
//     <group_bonus_data value='{"gitems": [{"name": "coins", "count": 200}]}' />
#pragma once

#include "core/commands/queued_action_object.h"
#include "core/data/parameters_collection.h"
#include "core/startup/singleton.h"
#include "economy/rewards/reward_item.h"
#include "tessel/data/json.h"

namespace wrenholt {

class XmlElement;

class GroupLinkManager : public Singleton<GroupLinkManager>, public IQueuedActionObject {
public:
    static constexpr std::string_view GROUP_GIFT_ITEMS_ATTR = "gitems";

    void loadState(const GameAction& action);
    void saveState(XmlElement& element) const;

    void showRewardWindow();
    void giveGroupPresent(ParametersCollection clientParams);
    void processLocalGiveGroupPresent(GameAction& action);
    bool objectActionStatus(const ActionsQueue& queue, std::string_view actionName) const override;

    // For the page of a web portal, whose button tasks may count.
    void amazonButtonClick();

private:
    // Items that nobody defined are left out.
    std::vector<RewardItem> present() const;

    tessel::Json groupBonusData_ = tessel::Json::object();
};

}  // namespace wrenholt
