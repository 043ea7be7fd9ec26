// The sea trade. Traders moor at the piers of the home estate, each with one order of his faction. The player
// delivers it, declines it, asks for more time or lets it run out; now and then pirates take the boat, and
// leave its pay in a chest.
//
// Only the server brings new orders. The numbers stand in "shipment_manager_config".
#pragma once

#include <map>
#include <memory>

#include "core/data/parameters_collection.h"
#include "core/startup/singleton.h"
#include "core/time/renewal_timer.h"
#include "economy/shop/game_shop_utils.h"
#include "quests/shipment/faction_item.h"
#include "quests/shipment/shipment_loyalty_manager.h"
#include "quests/shipment/shipment_order_item.h"
#include "quests/shipment/traders_boats_controller.h"

namespace wrenholt {

class GameAction;
class ObjectBase;
class XmlElement;

class ShipmentManager final : public Singleton<ShipmentManager>,
                              public IQueuedActionObject,
                              public tessel::Trackable {
public:
    using Orders = std::vector<std::unique_ptr<ShipmentOrderItem>>;
    using Lines = ShipmentRewardData::Lines;

    static constexpr std::string_view INFO_ORDERS_ATTR = "os", INFO_DAY_UPDATE_TIME_ATTR = "dut",
                                      INFO_PROLONGATED_ORDER_TYPES_ATTR = "pot",
                                      INFO_LOYALTY_DATA_ATTR = "lda", INFO_PIRATE_CHEST_REWARDS_ATTR = "pcra",
                                      INFO_CURRENT_PIRATE_REWARD_ATTR = "cpra",
                                      INFO_FREE_PROLONGATES_ATTR = "fpa", INFO_PIRATE_TUTOR_COMPLETED = "ptc",
                                      INFO_PIERS_EMPTY_SINCE_ATTR = "pes";
    // How more time is paid for: free or with diamonds, or with what a video brings.
    static constexpr std::string_view SPEED_UP_BUTTON = "speed_up_button",
                                      SPEED_UP_FOR_VIDEO_BUTTON = "speed_up_for_video_button";

    ShipmentManager();

    // ---- What the server tells ----
    // Reads "shipment_manager_data".
    void loadState(const GameAction& action);
    void saveState(XmlElement& element) const;
    void onFieldChanged();

    const Orders& orders() const { return orders_; }
    ShipmentOrderItem* getOrder(int orderID) const;  // null if that pier has none
    TradersBoatsController& boatsController() { return boatsController_; }
    static ShipmentLoyaltyManager& loyaltyManager() { return ShipmentLoyaltyManager::instance(); }
    static std::vector<FactionItem> factionsData();

    // ---- What the server decides ----
    // Its boat sails in when the client hears of it.
    void bringOrder(const tessel::Json& info);
    void closeOrdersThatRanOut();
    // Whoever came with an earlier answer lies at his pier by now.
    void forgetArrivals() { arrivingAt_.clear(); }
    // Those without an order, from the second of the server on at which a trader may come there.
    std::map<int, int64_t> piersThatWaitForShips() const;
    // The prolongations are counted anew, until the next midnight of the server.
    void beginDayIfOver();

    // ---- Settings ----
    static tessel::Json config();
    static bool isAtOwnPiers();  // not on a journey, and not on a visit
    // These are null while none stands.
    static ObjectBase* pier(int pierID);
    static ObjectBase* firstPier() { return pier(0); }
    static ObjectBase* exchangeFactory();
    static bool isTradersTutorCompleted();
    // The share of an order's reward that it costs to decline it.
    static float getDecilnePenalty(std::string_view factionName);
    static bool isVideoEnable();
    static int prolongationForVideoItemId();
    static int prolongationForVideoCost() { return config()["prolongation_for_video_cost"].asInt(); }
    static bool hasProlongationForVideo();

    // Today's that were paid with diamonds.
    int prologationsCount(int orderType) const;
    static int maxFreeProlongatesPerDay();
    bool freeProlongAvailable() const { return freeProlongatesToday_ < maxFreeProlongatesPerDay(); }

    // ---- More coins and experience, in this order ----
    static int processItemRewardOnLoyaltyBonus(std::string_view itemName, int quantity,
                                               std::string_view factionName);
    static int processItemRewardOnVipBonus(std::string_view itemName, int quantity);
    static int processCoinsRewardOnUnionBuffBonus(std::string_view itemName, int quantity);
    static Lines withBonuses(Lines pay, std::string_view factionName);

    // ---- A pier is tapped, or a boat ----
    void openPierWindow(int pierMetaID) const;
    void openPierWindowByID(int pierID) const;

    // ---- What the player asks for (shipment_commands.cpp). What can't be done isn't sent ----
    static bool canCompleteOrder(const ShipmentOrderItem& order, ShowMessage showMessage = ShowMessage::no);
    static bool canDeclineByCoins(const ShipmentOrderItem& order);
    static bool canDeclineByLoyalty(const ShipmentOrderItem& order);
    void completeOrder(const ShipmentOrderItem& order, ParametersCollection clientParams = {});
    void declineOrderByCoins(const ShipmentOrderItem& order);
    void declineOrderByLoyalty(const ShipmentOrderItem& order);
    void prolongateOrder(const ShipmentOrderItem& order, std::string_view source);

    void processLocalCompleteOrder(GameAction& action);
    void processLocalDeclineOrderByCoins(GameAction& action);
    void processLocalDeclineOrderByLoyalty(GameAction& action);
    void processLocalProlongateOrder(GameAction& action);
    void processLocalOrderTick(GameAction& action);
    void processLocalDayTick(GameAction& action);

    bool objectActionStatus(const ActionsQueue& queue, std::string_view actionName) const override;

    // ---- Pirates (shipment_pirates.cpp) ----
    // Whether a reward is prepared for the chest's "shipmentOrderType".
    bool hasPirateChestReward(const ItemMeta& chestMeta) const;
    // The oldest one is shown, and taken when its window closes.
    void onChestCompleteBuild(GameAction& action, const ItemMeta& chestMeta);
    void processLocalGetPirateChestReward(GameAction& action);

private:
    void loadValue(const tessel::Json& value);
    void loadOrders(const tessel::Json& entries);
    void updateBoats(const tessel::Json& arriving);
    void awaitDeadlines();
    void awaitNextShip();
    static void askForShips();
    void onTick();

    ShipmentOrderItem* orderOf(const GameAction& action) const;
    void send(std::string_view command, const ShipmentOrderItem& order,
              ParametersCollection clientParams = {});
    bool canPayForTime(const ShipmentOrderItem& order, std::string_view source,
                       ShowMessage showMessage) const;
    void deliver(const ShipmentOrderItem& order, GameAction& action);
    void closeOrder(const ShipmentOrderItem& order);

    bool doPiratesCome(const ShipmentOrderItem& order) const;
    void capture(const ShipmentOrderItem& order, GameAction& action);
    void showCapture(int pierID, tessel::Handle<ObjectBase> chest);
    void tryShowPirateChestReward();
    void getPirateChestReward(ParametersCollection clientParams);

    Orders orders_;
    std::vector<int> arrivingAt_;  // the piers whose new orders this answer brings
    std::map<int, int64_t> emptySince_;
    TradersBoatsController boatsController_;

    RenewalTimer nextShip_{askForShips, "ShipmentManager_nextShip"};
    int64_t dayEnd_ = 0;  // the server's second
    EntityTick dayTick_{[this] { onTick(); }, "ShipmentManagerTicker"};
    std::map<int, int> prolongationHistory_;  // by the orders' base types, as the next one
    int freeProlongatesToday_ = 0;

    std::map<int, ShipmentPirateChestRewardItem> pirateChestRewards_;
    Lines pirateCurrentReward_;  // of chests that are open already
    bool isChestRewardShown_ = false;
    bool pirateTutorCompleted_ = false;
};

}  // namespace wrenholt
