// What adverts pay. Each view that counts makes a reward with a number, which waits, here and on the server,
// until the player has taken it from its window. A trigger for which nothing is listed pays nothing.
#pragma once

#include <functional>
#include <map>
#include <string>
#include <vector>

#include "objects/model/item_icon_data.h"
#include "tessel/base/handle.h"
#include "tessel/data/json.h"

namespace wrenholt {

class GameAction;
class ObjectBase;

class RewardedVideoRewardsController : public tessel::Trackable {
public:
    using Action = std::function<void()>;
    using Json = tessel::Json;
    using Lines = std::vector<RewardData>;

    // The last of so many brings the "additional_reward".
    static constexpr int NUMBER_VIDEOS_BEFORE_REWARD = 5;
    int successCounter = 0;  // since that

    // ---- What the server lists. A trigger's later list replaces the earlier ----
    void clearConfig();
    void loadConfig(const Json& viewRewards);
    void loadConfigRandomRewards(const Json& viewRandomRewards) { randomRewardsConfig_ = viewRandomRewards; }
    void loadConfigDefaultRewards(const Json& viewDefaultRewards);

    // Null without a list.
    const Lines* getRewardsByTrigger(std::string_view trigger) const;
    // What the draw is sure to bring.
    Lines getAllPositiveRandomRewardsByTrigger(std::string_view trigger) const;
    // Draws, so only in a command.
    Lines getRandomRewards(std::string_view trigger) const;
    // Whether a view with this trigger brings more than any other.
    bool pays(std::string_view trigger, int targetObjectDBID) const {
        return !ownLines(trigger, targetObjectDBID).empty();
    }
    // What an object has drawn in advance.
    bool checkPreparedRewards(const ObjectBase& object) const { return !getPreparedRewards(object).empty(); }
    Lines getPreparedRewards(const ObjectBase& object) const;

    // ---- The rewards that wait ----
    void loadState(const Json& value);
    void saveState(Json& value) const;
    void forgetRewards();
    const std::map<int, Lines>& rewards() const { return rewards_; }
    void makeNewReward(std::string_view trigger, int targetObjectDBID);
    void processLocalReceiveReward(GameAction& action);

    // ---- The forms of the AdmobCinemaWindow ----
    void showNoVideoWindow();
    void showPreviewRewardWindow(std::string_view trigger, Action accept, Action discard,
                                 int targetObjectDBID);
    void showFailRewardWindow(std::string_view trigger, int targetObjectDBID);
    // One at a time: the others follow by themselves.
    void showRewardWindow(int id);

private:
    Lines ownLines(std::string_view trigger, int targetObjectDBID) const;
    Lines linesFor(std::string_view trigger, int targetObjectDBID, const Lines& extras = {}) const;
    void showNextReward();
    void takeReward(int id) const;

    std::map<std::string, Lines, std::less<>> rewardsConfig_;
    Json randomRewardsConfig_;
    Lines rewardsDefaultConfig_;

    std::map<int, Lines> rewards_;
    int lastRewardId_ = 0;
    int showedRewardID_ = -1;
};

}  // namespace wrenholt
