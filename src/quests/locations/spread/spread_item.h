// One kind of spreading on a location. Whenever its time has come, an object of its pool appears: on any free
// tile, on one of a list, or on one of those around an anchor. Those on listed tiles also make up for the
// time that the player was away. It never goes beyond its limit, and one without a "spread_time" is off.
#pragma once

#include <string>
#include <vector>

#include "core/commands/queued_action_object.h"
#include "core/time/entity_tick.h"
#include "quests/locations/spread/sprout.h"
#include "tessel/data/json.h"

namespace wrenholt {

class SpreadItem : public IQueuedActionObject, public tessel::Trackable {
public:
    // The client waits so many milliseconds longer, so that its time has surely come on the server too.
    static constexpr int TIMER_TIME_DELAY = 1500;
    static constexpr std::string_view INFO_NEXT_SPREAD_TIME_ATTR = "nst";

    SpreadItem(const std::string& typeName, const tessel::Json& settings);

    void loadItemInfo(const tessel::Json& entry);
    tessel::Json saveItemInfo() const;

    // ---- What it is ----
    const std::string& typeName() const { return typeName_; }
    const std::string& spreadAnchor() const { return spreadAnchor_; }
    bool hasAnchor() const { return !spreadAnchor_.empty(); }
    bool enabled() const;
    bool isRandomSpread() const { return settings_["random_pos"].asBool(); }
    int64_t intervalInSeconds() const { return static_cast<int64_t>(spreadTime_) * 60; }
    const std::vector<std::string>& spreadPositionsX() const { return positionsX_; }
    const std::vector<std::string>& spreadPositionsY() const { return positionsY_; }
    std::vector<std::string> spreadPositionsZ() const;  // may be shorter than those
    // Of ids with commas between them, those that are defined.
    static std::vector<const ItemMeta*> itemsIn(std::string_view pool);
    // Tiles, pool and limit are the anchor's, wherever that stands now. Without it nothing spreads.
    void tryLoadParamsFromSpreadAnchor(const std::string& itemName);

    // ---- Whether it may spread ----
    bool isEnoughLevel() const;
    bool isSpreadAvailableByTime() const { return nextTickTime_.isEllapsed(); }
    bool isSpreadAvailableByCount() const { return maxCount_ < 0 || countAvailableSpread() > 0; }
    int countAvailableSpread() const;
    int64_t secondsToFinish() const { return nextTickTime_.evalSecondsToFinish(); }
    static bool isPosBusy(const std::vector<Point>& points, int x, int y);

    // ---- Spreading ----
    // While the player carries the anchor, it waits until he has put that down.
    void trySpreads();
    void spreadItemCreate();
    void processLocalSpreadItemCreate(GameAction& action);
    bool objectActionStatus(const ActionsQueue& queue, std::string_view actionName) const override;

private:
    void onTick();
    std::vector<const ItemMeta*> pool() const;
    int attempts() const;
    std::vector<Sprout> drawRandomPlace() const;
    std::vector<Sprout> drawListedPlaces() const;
    std::optional<std::vector<Sprout>> sproutsIn(const URLVariables& variables) const;

    std::string typeName_;
    tessel::Json settings_;
    float spreadTime_;  // in minutes
    std::string spreadAnchor_;
    std::vector<std::string> positionsX_, positionsY_;
    std::string objectIDS_;  // of all seasons, as what one has sown still stands in the next
    int maxCount_;           // below 0 there is no limit
    EntityTick nextTickTime_;
};

}  // namespace wrenholt
