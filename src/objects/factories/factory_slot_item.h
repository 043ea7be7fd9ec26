// One place of a factory's craft line. It holds a product that waits, is being made or is ready; or, in the
// line as its window shows it, it stands for a free place or a button.
//
// Its times are the server's seconds. The factory decides when it starts and ends.
#pragma once

#include <memory>
#include <optional>

#include "core/time/entity_tick.h"
#include "ui/icons/game_item_icon_base_data_entity.h"

namespace wrenholt {

class FactoryBase;

enum class FactorySlotState {
    STATE_COMPLETED,
    STATE_CRAFTING,
    STATE_QUEUE,
    STATE_EMPTY,  // no slot tells this one: a free place has no state
    STATE_UI_EMPTY,
    STATE_UI_IMPROVE
};

class FactorySlotItem : public GameItemIconBaseDataEntity, public tessel::Trackable {
public:
    static constexpr std::string_view TICKER_PREFIX = "factory_item_";
    static constexpr std::string_view TICKER_TO_REMOVE_PREFIX = "factory_item_to_remove_";
    static constexpr const char* CRAFT_ITEM_TIME_INFO = "t";
    static constexpr const char* CRAFT_ITEM_QUANTITY_INFO = "q";
    static constexpr const char* CRAFT_ITEM_FINISHED_FLAG = "f";
    static constexpr const char* CRAFT_ITEM_ID_INFO = "id";
    // Places that are only shown. Those of products count from 0.
    static constexpr int FREE_PLACE = -1, IMPROVE_PLACE = -2, FILLER = -3, VIDEO_PLACE = -4;

    FactorySlotItem(FactoryBase* factory, int place);
    // A free place that asks for its own removal at that second.
    FactorySlotItem(FactoryBase* factory, int place, int64_t removeTime);
    static std::shared_ptr<FactorySlotItem> createEmptyForUI();

    // An entry of the attribute "craft_line".
    void loadItemInfo(const tessel::Json& info);
    tessel::Json saveItemInfo() const;

    // Null for a filler, and once the factory is gone.
    FactoryBase* factory() const;
    const EntityTick& ticker() const { return ticker_; }
    const EntityTick& tickerToRemove() const { return tickerToRemove_; }

    // ---- What it is ----
    FactorySlotState state() const;
    bool isEmpty() const { return place_ == FREE_PLACE; }
    bool isImproveButton() const { return place_ == IMPROVE_PLACE; }
    bool isEmptyForUI() const { return place_ == FILLER; }
    bool isEmptyVideo() const { return place_ == VIDEO_PLACE; }
    bool isCrafting() const { return state() == FactorySlotState::STATE_CRAFTING; }
    bool isFinished() const { return state() == FactorySlotState::STATE_COMPLETED; }
    bool isWait() const { return place_ >= 0 && state() == FactorySlotState::STATE_QUEUE; }
    bool isTimeLimitedSlot() const { return !tickerToRemove_.isUndefined(); }

    // ---- Its product ----
    // What the player gets when he collects it, and how many.
    const ItemMeta& collectedItem() const;
    int quantity() const;
    // In crafts, each of which may give several.
    void setQuantity(int crafts) { quantity_ = crafts; }
    bool allowRemoveFromQueue() const;
    bool allowSpeedUp() const;
    bool canBeRemoved() const { return isWait() || (isCrafting() && allowRemoveFromQueue()); }

    // ---- Its time ----
    // Nothing unless it is being made.
    std::optional<int64_t> finishTime() const { return finishTime_; }
    // The seconds that are left; below 0 if there are none.
    int64_t finishStatusTime() const;
    // For commands. The line goes on at once if that was the end of it.
    void shorten(int64_t seconds);
    void finish() { shorten(finishStatusTime()); }

private:
    friend class FactoryBase;

    void craftUntil(int64_t finishTime);
    void complete();
    void onTick();
    void onTickToRemove();
    std::string tickerName(std::string_view prefix) const;
    tessel::Json recipe() const;

    int quantity_ = 0;
    int place_;
    bool finished_ = false;
    tessel::Handle<FactoryBase> factory_;
    std::optional<int64_t> finishTime_;
    int64_t removeTime_ = -1;
    EntityTick ticker_{[this] { onTick(); }, tickerName(TICKER_PREFIX)};
    EntityTick tickerToRemove_{[this] { onTickToRemove(); }, tickerName(TICKER_TO_REMOVE_PREFIX)};
};

}  // namespace wrenholt
