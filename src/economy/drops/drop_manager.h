// Shows what a command has given: pictures leap out of its object, or fly over the screen, to the counters
// and the storage. Nobody asks for that; whoever wants it otherwise gives his rewards DropParams.
//
// Drops are only to be seen. The player has everything before they start, and the counters leave out what is
// still on its way, so that they rise as it lands. The server has no drops, and no chance here is one of
// RandomManager's.
#pragma once

#include <memory>
#include <vector>

#include "core/startup/singleton.h"
#include "economy/drops/drop_params.h"
#include "economy/drops/drop_series.h"

namespace wrenholt {

class DropItem;
class GameAction;
struct ItemMeta;
struct RewardItem;

class DropManager : public Singleton<DropManager> {
public:
    // Of more drops than these, the oldest are hurried.
    static constexpr size_t DROP_LIMIT = 16;

    ~DropManager();

    // Lets the rewards fly, unless the command's variable "no_drop" is true.
    void loadState(const GameAction& action);
    // One piece that leaps from a point of the world and calls back when it is picked up. Nothing waits for
    // it.
    void dropObjectWaitingToClick(std::string_view itemMetaName, const Vec3& dropWorldPos,
                                  std::function<void()> onCollectHandler);
    // The picture of an item flies over the screen, and stands for nothing that was gained.
    void dropPicture(const ItemMeta& item, const DropParams& params);
    // The drop has landed. It is destroyed, with its icon.
    void removeDrop(const DropItem& drop);
    // They go without landing.
    void removeAllDrop();

    // How much of an item is still on its way.
    int64_t getCurrentDropCount(std::string_view itemName) const;
    // Whether anything is that windows wait for.
    bool dropInProgress() const;

    // Parts of at least 1 that add up to the quantity, as many at most as the item's definition says.
    static std::vector<int64_t> splitDrop(const ItemMeta& itemMeta, int64_t quantity);

    // For developers: no more drops, and drops again.
    void disableEnableDrop() { dropDisable_ = !dropDisable_; }
    bool dropDisable() const { return dropDisable_; }

    DropSeries series;

private:
    friend class Singleton<DropManager>;
    DropManager();

    void dropReward(const RewardItem& reward, const GameAction& action);
    void addDropItem(std::unique_ptr<DropItem> drop, DropParams::DropIconType iconType, float seed);
    void hurryOldest();

    std::vector<std::unique_ptr<DropItem>> drops_;  // the oldest first
    bool dropDisable_ = false;
};

}  // namespace wrenholt
