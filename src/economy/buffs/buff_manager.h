// Boosts that last for a while, one of each type that the list "all_buff_types" names. A feature asks for the
// effect whenever it needs it, and gets what changes nothing while there is none:
//
//     const double coins = order.coins * BuffManager::instance().coinsBuffMultiplier();
//
// Inside a command the answer is that of the command's second, so it is the same on the server. The player
// starts or prolongs a buff with an item from his barn.
#pragma once

#include <memory>
#include <optional>

#include "core/data/parameters_collection.h"
#include "core/startup/singleton.h"
#include "economy/buffs/buff_item_base.h"
#include "tessel/data/ordered_map.h"

namespace wrenholt {

class XmlElement;

class BuffManager : public Singleton<BuffManager>, public IQueuedActionObject {
public:
    using Buffs = tessel::OrderedMap<std::string, std::unique_ptr<BuffItemBase>>;
    using Type = BuffItemBase;

    // Reads "premium_buff_data".
    void loadState(const GameAction& action);
    void saveState(XmlElement& element) const;

    // By their types, in the order in which they are shown. They stay until the game ends.
    const Buffs& buffItems() const { return buffItems_; }
    // Null for a type that isn't listed.
    BuffItemBase* findBuff(std::string_view type) const;
    // Whether buffs may be offered.
    bool buffsEnabled() const { return buffsEnabled_; }
    void setBuffsEnabled(bool enabled) { buffsEnabled_ = enabled; }

    // ---- Effects: now, or at a second of the server since the buff's last change ----
    using Time = std::optional<int64_t>;
    float buffEffect(std::string_view type, float ifInactive, Time time = {}) const;

    float coinsBuffMultiplier() const { return buffEffect(Type::COINS_BUFF, 1); }
    float expBuffMultiplier() const { return buffEffect(Type::EXP_BUFF, 1); }
    float craftBuffMultiplier() const { return buffEffect(Type::CRAFT_BUFF, 1); }
    float energySpeedBuffMultiplier(Time time = {}) const {
        return buffEffect(Type::ENERGY_SPEED_BUFF, 1, time);
    }
    int additionToEnergyLimit(Time time = {}) const { return addition(Type::ENERGY_MAX_BUFF, time); }
    int additionToWorldEnergyLimit() const { return addition(Type::WORLD_ENERGY_MAX_BUFF); }
    int additionToAllianceEnergyLimit() const { return addition(Type::ALLIANCE_ENERGY_MAX_BUFF); }
    int additionToArenaEnergyLimit() const { return addition(Type::ARENA_ENERGY_MAX_BUFF); }
    int additionalCraftSlots() const { return addition(Type::ADD_CRAFT_SLOT_BUFF); }
    int additionToBoatCapacity() const { return addition(Type::BOAT_CAPACITY_BUFF); }

    // ---- Items that carry a buff ----
    bool getCanActivate(const ItemMeta& item) const;
    bool getCanProlong(const ItemMeta& item) const;
    std::string getActivateButtonText(const ItemMeta& item) const;
    static std::string getBuffTypeAndEffect(const ItemMeta& item);
    // Whether the barn has one that the player could use now.
    bool isBuffInStorage(const BuffItemBase& buff) const;
    // Uses one up, or tells the player why not.
    void tryBuffActivate(const ItemMeta& item);

    // ---- Offers (buff_offers.cpp). By chance, each of these drops the icon of a buff ----
    void tryEnergyAddTrigger(int64_t added, int64_t maxEnergy) const;
    void tryEnergyOverTrigger() const;
    void tryTaskCompleteTrigger() const;
    void tryOrderCompleteTrigger(int objectId) const;
    void tryFactoryCollectTrigger(int objectId) const;
    void tryStartCraftTrigger(int objectId) const;
    void tryBoatLoadTrigger(int boatCurrentWeight, int boatCapacity, int objectId) const;
    // Begins the offer of the item's buff, or tells the player that it can't and answers false.
    bool buffRunOffer(const ItemMeta& item, ParametersCollection clientParams = {});
    void runOfferForAll();
    bool checkBuffRunOfferParams(const URLVariables& variables) const;

    // ---- Windows ----
    enum class AfterClose { nothing, showInList, showInListAndDropIcon };
    static void openBuffListWindow(const std::string& accentOnBuffType = {});
    // Only for a buff that is offered, active or just over.
    static void openBuyBuffWindow(BuffItemBase& buff, AfterClose afterClose = AfterClose::nothing);
    static void closeAllBuffWindows();
    static void showBuffInBuffList(const ItemMeta& item);

    // ---- Commands ----
    void processLocalBuffActivate(GameAction& action);
    void processLocalBuffAddTime(GameAction& action);
    void processLocalBuffRunOffer(GameAction& action);
    void processLocalBuffTick(GameAction& action);
    bool objectActionStatus(const ActionsQueue& queue, std::string_view actionName) const override;

private:
    int addition(std::string_view type, Time time = {}) const {
        return static_cast<int>(buffEffect(type, 0, time));
    }
    bool mayOffer() const;
    void offerAtAvatar(std::string_view type) const;
    void offerAtObject(std::string_view type, int objectId) const;
    void addListedTypes();
    void use(const ItemMeta& item, int64_t secondsLeft, GameAction& action);

    Buffs buffItems_;
    bool buffsEnabled_ = false;
};

}  // namespace wrenholt
