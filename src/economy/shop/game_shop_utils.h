// The rule book of the economy: what something costs, whether the player can pay for it, how many of it he
// may have, and whether it is on offer at all. Whoever lets him spend something asks here first, and queues
// his command only then:
//
//     if (GameShopUtils::isEnoughToBuy(wheat, Command::CREATE, ShowMessage::yes)) sow();
//     price_->setText(numberText(-GameShopUtils::getCoinsCost(wheat)));
//
// It keeps nothing and changes nothing. No answer walks over the estate, so every card and badge may ask
// again after every command. What a definition lacks costs nothing and limits nothing.
#pragma once

#include <cstdint>
#include <map>
#include <optional>
#include <span>
#include <string>
#include <string_view>

#include "core/commands/command.h"
#include "core/startup/resource_names.h"
#include "economy/rewards/reward_manager.h"
#include "objects/model/item_meta.h"
#include "tessel/data/ordered_map.h"

namespace wrenholt {

// Whether a player who can't pay is told what he lacks.
enum class ShowMessage { no, yes };
// Whether he would rather watch a video than pay.
enum class TryVideoCreate { no, yes };

class GameShopUtils {
public:
    static constexpr int MAX_PREMIUM_COST = 20;

    // ---- Can he pay? ----
    // For "create" the item's limits count, too.
    static bool isEnoughToBuy(const ItemMeta& item, std::string_view command = Command::CREATE,
                              ShowMessage showMessage = ShowMessage::no, int state = 0, int64_t quantity = 1);
    // Whether the command costs anything for this item, besides conditions as a level. What gives something
    // asks first: where a definition names no price, it is not for nothing, but not to be had.
    static bool hasPrice(const ItemMeta& item, std::string_view command, int state = 0);
    // One waits in the shed.
    static bool isFreeAfford(const ItemMeta& item);
    static bool isEnoughPremiumCurrency(int64_t required, ShowMessage showMessage = ShowMessage::no);
    static bool isEnoughCoins(int64_t required, ShowMessage showMessage = ShowMessage::no);
    static bool isEnoughMiniGameDoubleLives(int required, ShowMessage showMessage = ShowMessage::no);
    static bool isEnoughMiniGameDoubleTips(int required, ShowMessage showMessage = ShowMessage::no);
    static bool isEnoughMiniGameBubblesReshuffle(int required, ShowMessage showMessage = ShowMessage::no);
    static bool isEnoughMiniGameBubblesUniversalBall(int required, ShowMessage showMessage = ShowMessage::no);
    static bool isEnoughMiniGameBubblesStepBack(int required, ShowMessage showMessage = ShowMessage::no);

    // Buys what never stands anywhere, as a box; or tells the player what he lacks.
    static bool buyPseudoItem(const ItemMeta& item, int64_t quantity = 1,
                              TryVideoCreate tryVideoCreate = TryVideoCreate::no);

    // ---- Costs and gains ----
    // Of a command for an item in one of its states, without what is left to chance and without limits.
    static ResourceRequirements getResourceRequirements(const ItemMeta& item,
                                                        std::string_view command = Command::CREATE,
                                                        int state = 0);
    // The same for so many more of the item: its limits count, and prices that rise with each one.
    static ResourceRequirements getBuyRequirements(const ItemMeta& item,
                                                   std::string_view command = Command::CREATE, int state = 0,
                                                   int64_t quantity = 1);
    // Costs and conditions are below 0. Where they depend on how many the player has, `producedItem` says
    // of what.
    static int64_t getCountByResourceName(std::string_view resourceName, const ItemMeta& item,
                                          std::string_view command = Command::CREATE, int state = 0,
                                          const ItemMeta* producedItem = nullptr);
    static int64_t getCoinsCost(const ItemMeta& item, std::string_view command = Command::CREATE,
                                int state = 0, const ItemMeta* producedItem = nullptr) {
        return getCountByResourceName(ResourceNames::GAME_COINS, item, command, state, producedItem);
    }
    static int64_t getRequiredLevel(const ItemMeta& item, std::string_view command = Command::CREATE,
                                    int state = 0, const ItemMeta* producedItem = nullptr) {
        return getCountByResourceName(ResourceNames::LEVEL, item, command, state, producedItem);
    }
    static int64_t getRequiredVipLevel(const ItemMeta& item, std::string_view command = Command::CREATE,
                                       int state = 0, const ItemMeta* producedItem = nullptr) {
        return getCountByResourceName(ResourceNames::VIP_LEVEL, item, command, state, producedItem);
    }
    static int64_t getSellExpInfo(const ItemMeta& item, std::string_view command, int state = 0,
                                  const ItemMeta* producedItem = nullptr) {
        return getCountByResourceName(ResourceNames::EXPERIENCE, item, command, state, producedItem);
    }
    static int64_t getGainedVipExp(const ItemMeta& item, std::string_view command = Command::CREATE,
                                   int state = 0, const ItemMeta* producedItem = nullptr) {
        return getCountByResourceName(ResourceNames::VIP_EXP, item, command, state, producedItem);
    }
    // This price alone is above 0.
    static int64_t getPremiumCurrencyCost(const ItemMeta& item, std::string_view command = Command::CREATE,
                                          int state = 0, const ItemMeta* producedItem = nullptr) {
        return -getCountByResourceName(ResourceNames::PREMIUM_CURRENCY, item, command, state, producedItem);
    }
    // What the item yields, or the first thing that the command gives or costs. Null if there is nothing.
    static const ItemMeta* getSingleReward(const ItemMeta& item, std::string_view command, int state = 0);
    // The first thing that the player lacks and could be freed of by buying an unlock.
    static std::optional<ResourceError> unlockOfItem(const ItemMeta& item, std::string_view action);
    // The command's key in the state's "drop": for this season, this store and the so-manieth of its kind.
    static std::string getPreprocessedAction(const ItemMeta& item, std::string_view command,
                                             int quantityInstanceCount, int state = 0);
    // What a set is made of, a line for each thing. Follows the set's name in its hint; empty for nothing.
    static std::string getContentTooltip(const ResourceRequirements& requirements, int sets = 1);
    // The question before it is sold or removed.
    static std::string getSellObjectMessage(const ItemMeta& item, int state = 0, int amount = 1);

    // To end so many seconds at once. The longer it takes, the less each of them costs.
    static int getSpeedPremiumCurrencyCost(double seconds);
    // The same where each minute that has begun has its price.
    static int speedUpGoldCost(int64_t secondsRemaining, float minuteGoldCost);

    // ---- How many may he have? ----
    // Of the item itself
    static bool isLimitedByObject(const ItemMeta& item) { return item.limited() > 0; }
    static int getLimitCount(const ItemMeta& item) { return item.limited(); }
    static bool objectLimitIsReached(const ItemMeta& item);
    // Of all that share its limit, as all beds do. It rises with the player's level or a skill of his union.
    static bool isLimitedByObjectType(const ItemMeta& item);
    static int limitCountByObjectType(const ItemMeta& item);
    static int currentCountByObjectType(const ItemMeta& item);
    struct LimitStep {
        int level = 0;
        int count = 0;
    };
    // Nothing if it won't rise any more.
    static std::optional<LimitStep> getInfoLimitCountByObjectType(const ItemMeta& item);
    static std::string getShopIconTooltipLimitCountByObjectType(const ItemMeta& item);
    // Either of the two
    static bool limitIsReached(const ItemMeta& item);
    static std::string limitReachedText(const ItemMeta& item);
    // Whether what the item needs, as a pet its house, is there and has room.
    static bool getDependencyObjectStatus(const ItemMeta& item);

    // ---- Is it on offer? ----
    // To this player now, for the command's price. Real money is paid in the store instead.
    static bool isForSale(const ItemMeta& item, std::string_view command);
    static bool getShowIfResult(const ItemMeta& item);
    static bool getHideIfResult(const ItemMeta& item);
    // Also true for an item that belongs to no event.
    static bool isInEventTime(const ItemMeta& item);
    static bool isInActiveEvent(const ItemMeta& item);
    // The level that it needs, which events may lower.
    static int correctActiveEventLevel(const ItemMeta& item);
    static bool getStartFinishDateResult(const ItemMeta& item);
    // Both ends belong to it, and an empty one is open.
    static bool isInATimeFrame(std::string_view start, std::string_view end);

    // Ids with commas, for the location where the player is. Empty and "all" are available everywhere.
    static bool isAvailableOnLocations(std::string_view disabledOnLocations,
                                       std::string_view availableOnLocations);
    static bool isAvailableForCurrentLocation(const ItemMeta& item);
    static bool isAvailableForCurrentNetwork(const ItemMeta& item);
    static bool isDisabledForCurrentNetwork(const ItemMeta& item);
    static int firstAvailableOnLocation(const ItemMeta& item);
    static bool canMoveToFreeToHomeLocation(const ItemMeta& item);

    // Whether something of one of these names or task tags stands on the estate.
    static bool isNeededByByildingsArray(const tessel::Json& names);
    static bool isNeededByBuildingResult(const ItemMeta& item);

    // ---- Kinds of items ----
    // It has a card of its own in the shop.
    static bool isShoppableItem(const ItemMeta& item);
    // Whether it is one of these: "is_food", "is_wild_product" and so on.
    static bool checkProductByFilterFlags(int itemId, std::span<const std::string> filters);
    static bool getFactoryProduceItem(int factoryId, int productId);
    // What each level brings to the shop: ids of items, and how often each is listed.
    static std::map<int, tessel::OrderedMap<int, int>> getObjectsSplitOnLevel();
};

}  // namespace wrenholt
