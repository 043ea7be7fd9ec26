// Where goods are traded for others, most of them only so often a day. It is built and improved like any
// building, and each stage lists what is on offer from which of its levels on:
//
//     "exchange_post_factory1": {"craftMarker": "exchange", "currentBuildStep": 1,
//                                "exchangeItems": {"1": ["exchange_energy"], "2": ["old_anchor"]}}
//
// A product's own first state has its price in the drop "craft_exchange", with "exchanges_per_day" or
// "unlimited_exchange", and what the player gets in "collect_exchange". The day ends at his own midnight.
#pragma once

#include <map>

#include "economy/rewards/resource_requirements.h"
#include "objects/buildings/building_base.h"
#include "objects/model/i_can_produce.h"
#include "ui/icons/game_item_icon_base_data_entity.h"

namespace wrenholt {

class ExchangePostBase;

// An offer, as things stood when it was listed.
struct ExchangeItem : GameItemIconBaseDataEntity {
    ExchangeItem(const ItemMeta& product, ExchangePostBase& post, int factoryLevel);

    tessel::Handle<ExchangePostBase> factory;
    int userLevel, factoryLevel;  // that it needs
    int currentLevel;             // of the post
    int exchangesMax, exchangesCompleted;
    bool isUnlimited;
    ResourceRequirements rewards, ingredients;

    bool lacksUserLevel() const;
    bool lacksFactoryLevel() const { return currentLevel < factoryLevel; }
    bool isObjectLimitReached() const;  // no more of it may stand on the estate
    bool isUsedUpForToday() const { return !isUnlimited && exchangesCompleted >= exchangesMax; }
    bool canBeTaken() const;
};

class ExchangePostBase final : public BuildingBase, public ICanProduce {
public:
    static constexpr std::string_view INFO_HISTORY_ITEM_ID_ATTR = "i", INFO_HISTORY_QUANTITY_ATTR = "q";

    using BuildingBase::BuildingBase;

    // ---- What it offers ----
    std::vector<ExchangeItem> factoryCraftItemsData();
    bool canProduce(int typeID) const override;
    bool isFactory() const override { return false; }
    std::string get_craft_name() const { return "craft_" + meta().craftMarker(); }
    std::string get_collect_name() const { return "collect_" + meta().craftMarker(); }
    ResourceRequirements getRewardsByCraftItem(const ItemMeta& product) const;
    ResourceRequirements getIngredientByCraftItem(const ItemMeta& product) const;
    int getExchangesPerDay(const ItemMeta& product) const;
    bool isUnlimitedExchange(const ItemMeta& product) const;
    int getCompletedExchangesToday(int productID) const;

    // ---- An exchange. One that can't be made is refused without a word ----
    void onBuyComplete(int itemId, const DropParams& dropNegativeParams,
                       const DropParams& dropPositiveParams);
    void processLocalExchangeProduct(GameAction& action);
    bool objectActionStatus(const ActionsQueue& queue, std::string_view actionName) const override;

    // ---- Its day ----
    void loadObjectInfo(const XmlElement& element) override;
    void saveObjectInfo(XmlElement& element) const override;
    void onObjectCreated() override;
    void inheritObjectInfo(ObjectBase& replacement) override;
    bool doTick(GameAction& action) override;

    Windows::Name openingWindowName() const override { return Windows::ExchangeWindow; }
    void completeBuild() override;
    std::string actionCursor() const override { return {}; }

private:
    void executeSmartActionInner(const ParametersCollection&) override;
    // With the level of the post that each needs.
    std::vector<std::pair<const ItemMeta*, int>> products() const;
    bool canExchange(int productID);
    void awaitMidnight();

    std::map<int, int> historyData_;  // today's exchanges by the ids of their products
    int64_t inheritedTickMs_ = -1;    // when the day of the stage before it ends
};

}  // namespace wrenholt
