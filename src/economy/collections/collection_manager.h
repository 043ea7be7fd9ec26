// Collections: sets of things that turn up by chance, and are exchanged for a trophy and more once the barn
// has them all. A collection is an item whose first state tells what the exchange takes, in the drop
// "complete", and what it gives, in "complete_rewards". Nothing is kept here.
#pragma once

#include <vector>

#include "core/data/parameters_collection.h"
#include "core/startup/singleton.h"
#include "economy/rewards/reward_item.h"
#include "tessel/data/json.h"

namespace wrenholt {

class CollectionManager : public Singleton<CollectionManager> {
public:
    static constexpr const char* COLLECTION_ID_PARAM_NAME = "collection_id";
    static constexpr const char* QUANTITY_PARAM_NAME = "quantity";

    tessel::Json abtestCollectionsConfig() const;
    int requiredLevel() const { return abtestCollectionsConfig()["required_level"].asInt(); }
    bool isEnoughLevel() const;

    // The ids of those that the player is shown, in their order.
    std::vector<int> collections() const;
    // The ids of what it is made of.
    std::vector<int> collectionItems(int collectionId) const;
    // What one exchange gives.
    std::vector<RewardItem> collectionRewards(int collectionId) const;
    // The barn has enough for one exchange.
    bool canComplete(int collectionId) const;

    // Or tells from which level on.
    void showCollectionWindow() const;
    // "completeVisualParams" may tell how the rewards fly, by their items' ids.
    void exchangeCollection(int collectionId, ParametersCollection clientParams = {}, int quantity = 1) const;
    void processLocalExchangeCollection(GameAction& action);
};

}  // namespace wrenholt
