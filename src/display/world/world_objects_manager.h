// Counts what stands on the estate, and gives ids to new objects. The server gives its own copy of an object
// the same id, so an id is taken only for what the server will really hear of:
//
//     house->init(WorldObjectsManager::instance().getNextItemId());     // a command makes it
//     ghost->init(WorldObjectsManager::instance().getNextFreeId());     // the server never knows
#pragma once

#include <map>
#include <set>
#include <string>
#include <string_view>

#include "core/startup/singleton.h"

namespace wrenholt {

class GameAction;
class ObjectBase;
struct ItemMeta;

class WorldObjectsManager : public Singleton<WorldObjectsManager> {
public:
    void loadState(const GameAction& action);

    int getNextItemId() { return ++lastItemId_; }
    int lastItemId() const { return lastItemId_; }
    // Negative, and used again once it is released.
    int getNextFreeId();
    void releaseFreeId(int id);

    // ---- Counts ----
    void registerObject(const ObjectBase& obj);
    void unRegisterObject(const ObjectBase& obj);
    // Forgets all objects.
    void reset() { counts_.clear(); }
    // The id of an item as a text, a class, the name of a limit or a name under which tasks count.
    int getWorldObjectsCountByTypeId(std::string_view typeId) const;
    // Of several, with commas between them, and what is under fog counts too.
    int getWorldObjectsCountByTypeIds(std::string_view typeIds) const;
    // With what was built out of them.
    int getWorldObjectsCountWithFutureStages(const ItemMeta& item) const;
    // What counts for the limit of an item: with all that stands for it, and with what is still to be made.
    enum class Queued { counted, ignored };
    enum class Produced { counted, ignored };
    int getTotalObjectsCountByTypeId(int typeId, Queued queued = Queued::counted,
                                     Produced produced = Produced::ignored) const;

    // ---- Items that are announced when the first one is placed ----
    void onPlaceItemOnField(const ItemMeta& item);
    const std::set<int>& placedItems() const { return placedItems_; }
    bool isPlacedJustForOnce(int itemID) const { return placedItems_.contains(itemID); }

private:
    int countOf(const ItemMeta& item, Queued queued) const;

    std::map<std::string, int, std::less<>> counts_;
    int lastItemId_ = 0;
    int lastFreeId_ = 0;
    std::set<int, std::greater<>> releasedIds_;
    std::set<int> placedItems_;
};

}  // namespace wrenholt
