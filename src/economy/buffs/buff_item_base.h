// The buff of one type: the state that it is in, until when, and which item of its type it carries. A used
// item makes it active. When the time of a state is over, the command "buff_tick" leads to the next one, as
// the setting "on_tick_state_switches" says.
//
// The effect ends with its second, however late that command comes: the player may be away, or on a visit.
#pragma once

#include <string>
#include <vector>

#include "core/commands/queued_action_object.h"
#include "core/data/geometry.h"
#include "core/time/entity_tick.h"
#include "tessel/data/json.h"

namespace wrenholt {

class URLVariables;
struct ItemMeta;

// One of the ways to get a buff.
struct BuyBuffIconData {
    explicit BuyBuffIconData(const ItemMeta& option);

    const ItemMeta* buffMeta;
    const ItemMeta* paymentMeta;  // what sells it, if anything does
    int activationDurationHours;
    std::string effect;
    float cost = 0;  // in the store's money; 0: it isn't sold
};

class BuffItemBase : public IQueuedActionObject, public tessel::Trackable {
public:
    using Name = std::string_view;
    // The types. Each is the name of an item, too.
    static constexpr Name COINS_BUFF = "coins_buff";
    static constexpr Name EXP_BUFF = "exp_buff";
    static constexpr Name ENERGY_SPEED_BUFF = "energy_speed_buff";
    static constexpr Name ENERGY_MAX_BUFF = "energy_max_buff";
    static constexpr Name WORLD_ENERGY_MAX_BUFF = "world_energy_max_buff";
    static constexpr Name ALLIANCE_ENERGY_MAX_BUFF = "alliance_energy_max_buff";
    static constexpr Name ARENA_ENERGY_MAX_BUFF = "arena_energy_max_buff";
    static constexpr Name CRAFT_BUFF = "craft_buff";
    static constexpr Name ADD_CRAFT_SLOT_BUFF = "add_craft_slot_buff";
    static constexpr Name BOAT_CAPACITY_BUFF = "boat_capacity_buff";

    static constexpr Name BUFF_STATE_INACTIVE = "bsi";
    static constexpr Name BUFF_STATE_OFFERED = "bso";
    static constexpr Name BUFF_STATE_OFFER_CALLBACK = "bsoc";  // the pause between two offers
    static constexpr Name BUFF_STATE_ACTIVE = "bsa";
    static constexpr Name BUFF_STATE_COMPLETED = "bsc";  // just over, and still shown

    // A state to come.
    struct Change {
        std::string state;
        int64_t seconds;
        std::string itemName;
        int offerCallbackStep = -1;
    };

    explicit BuffItemBase(const std::string& buffTypeName);

    const std::string& buffTypeName() const { return buffTypeName_; }
    const std::string& buffItemName() const { return buffItemName_; }
    const std::string& buffState() const { return buffState_; }
    // Which of the pauses between offers comes next.
    int offerCallbackStep() const { return offerCallbackStep_; }

    bool isInactiveState() const { return buffState_ == BUFF_STATE_INACTIVE; }
    bool isOfferedState() const { return buffState_ == BUFF_STATE_OFFERED; }
    bool isOfferCallbackState() const { return buffState_ == BUFF_STATE_OFFER_CALLBACK; }
    bool isActiveState() const { return buffState_ == BUFF_STATE_ACTIVE; }
    bool isCompletedState() const { return buffState_ == BUFF_STATE_COMPLETED; }

    // When the state is over, in the server's seconds. Below 1: never.
    int64_t finishTime() const { return finishTime_; }
    bool isOverAt(int64_t serverTime) const { return finishTime_ > 0 && serverTime >= finishTime_; }
    int64_t getTimeToFinish() const;

    // Their descriptions are the buff's, and the item has the effect.
    const ItemMeta& typeMeta() const;
    const ItemMeta& buffMeta() const;
    std::string getIconPath() const;

    // Of "buffItems". Null beyond them.
    const ItemMeta* getBuffMetaByNum(int number) const;
    // Those that the player may choose from: three, or four while there is a video to watch.
    std::vector<const ItemMeta*> getAllBuffsOfType() const;
    std::vector<BuyBuffIconData> getBuyBuffIconData() const;

    // ---- The icon that offers it (buff_offers.cpp) ----
    // In one run of the game it drops once, and those of all buffs together so often.
    static constexpr int MAX_SESSION_BUFFS_DROPS = 2;
    bool triggerItemDropped() const { return triggerItemDropped_; }
    void dropBuffIconFromCoords(const Vec3& worldPosition);
    void dropBuffIconFromObject(int objectId);
    void dropBuffIconFromAvatar();
    void dropBuffIconToBuffPanel() const;
    // The player has tapped it.
    void runBuffTrigger();
    static bool ckeckBuffItemLevel(const ItemMeta& item);

    // ---- For the BuffManager ----
    // Without data it is inactive.
    void loadData(const tessel::Json& data);
    tessel::Json saveData() const;
    // Tells it in the command's variables, too.
    void change(const Change& change, URLVariables& variables);
    Change getLocalParamsOnTick() const;
    // Gives "buff_tick" when the time has come, which may be at once.
    void awaitFinish();

    bool objectActionStatus(const ActionsQueue& queue, std::string_view actionName) const override;

private:
    void onTick();

    const std::string buffTypeName_;
    std::string buffItemName_ = buffTypeName_;
    std::string buffState_{BUFF_STATE_INACTIVE};
    int offerCallbackStep_ = -1;
    int64_t finishTime_ = 0;
    bool triggerItemDropped_ = false;
    EntityTick tick_{[this] { onTick(); }, "BuffItemBase_" + buffTypeName_};
};

}  // namespace wrenholt
