// A place that keeps items by their ids, so many of each: the barn, the shed, the hold of a boat. It has no
// empty stacks, and keeps those of items that nobody defined. Of the commands meant for it, one of each name
// can wait at a time.
#pragma once

#include <cstdint>
#include <string_view>

#include "core/commands/queued_action_object.h"
#include "tessel/base/handle.h"
#include "tessel/data/ordered_map.h"

namespace wrenholt {

class XmlElement;
struct ItemMeta;

class ItemStore : public IQueuedActionObject, public tessel::Trackable {
public:
    // Quantities by item ids, in the order in which they came.
    const tessel::OrderedMap<int, int64_t>& itemsStored() const { return itemsStored_; }
    int64_t getItemQuantity(int itemID) const;
    int64_t storageCurrentSize() const;  // all pieces
    int64_t storageCurrentWeight() const;

    bool objectActionStatus(const ActionsQueue& queue, std::string_view actionName) const override;

protected:
    // Less than one is none.
    void setQuantity(int itemID, int64_t quantity);
    void clear() { itemsStored_.clear(); }

    // <storage_data all="true"><item id="7" quantity="3"/></storage_data>; without "all", what has changed.
    void readItems(const XmlElement& element);
    void writeItems(XmlElement& element) const;
    static bool isFullList(const XmlElement& element);

    // Gives the command for a stack that may go home from here without a boat.
    void sendHomeFree(std::string_view command, const ItemMeta& item);
    // Takes the stack that such a command names; without one it is skipped. False then.
    bool processLocalSendHomeFree(GameAction& action);

private:
    tessel::OrderedMap<int, int64_t> itemsStored_;
};

}  // namespace wrenholt
