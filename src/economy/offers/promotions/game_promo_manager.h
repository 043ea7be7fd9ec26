// Other games that the player is rewarded for trying, once for each version of a promotion. Their table is
// fetched at the start and after each journey; those that suit him are shown by themselves once in a run.
//
// Without a "game_promo_data_link", as the content ships, nothing is fetched and nothing is promoted.
#pragma once

#include "core/commands/queued_action_object.h"
#include "core/startup/singleton.h"
#include "economy/offers/promotions/promo_table.h"
#include "economy/rewards/reward_item.h"
#include "tessel/data/json.h"

namespace wrenholt {

class XmlElement;

class GamePromoManager : public Singleton<GamePromoManager>,
                         public IQueuedActionObject,
                         public tessel::Trackable {
public:
    static constexpr std::string_view REWARD_ACTION_NAME = "click_promo";

    // Only the first answer after a reset() counts.
    void loadState(const GameAction& action);
    void saveState(XmlElement& element) const;
    void reset() { firstSessionOnly_ = false; }
    // Whether there is a table of other games at all.
    static bool isPromoting();
    void readTable(const std::string& text);

    bool IsPromoValid(const PromoData& promo) const;
    bool isPromoRewardReceived(const PromoData& promo) const {
        return receivedVersion(promo.id) == promo.version;
    }
    // The last one of the promotion that has paid. Below any other if none has.
    int receivedVersion(int id) const;
    std::vector<RewardItem> getPromoRewards() const;

    // The player has followed its link.
    void receivePromoReward(const PromoData& promo);
    void processLocalReceivePromoReward(GameAction& action);
    bool objectActionStatus(const ActionsQueue& queue, std::string_view actionName) const override;

    std::vector<PromoData> allPromoDataList, activePromoDataList;
    std::string promoTitleLocalization;
    bool updateNotificationEnabled = false;
    std::optional<int64_t> updateDate;

private:
    void fetchTable();
    void announceUpdate() const;

    tessel::Json gamePromoData_ = tessel::Json::object();
    bool firstSessionOnly_ = false, wasWindowOpened_ = false;
};

}  // namespace wrenholt
