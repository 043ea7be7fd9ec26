// What the windows of the season pass show alike.
#pragma once

#include "core/data/date.h"
#include "economy/season_pass/season_model.h"
#include "ui/panels/infinite_scrollable_panel.h"

namespace wrenholt {

// Tells the seconds to a deadline, at once and then every second until they are 0. Any number of these may
// follow the same deadline, and none disturbs the others.
class DeadlineWatch : public tessel::Trackable {
public:
    void start(const EntityTick& deadline, std::function<void(int64_t seconds)> tell);
    void stop();
};

// Shows the season's time that is left in the text while the season runs, and else "00:00".
void showSeasonTime(DeadlineWatch& watch, const Ref<TesselTextFieldJXObject>& text,
                    DateFormattedTimeType form);
// "The next season begins in ...".
std::string waitText(const SeasonModel& season, int64_t seconds);

// Blue for diamonds, green for a skin, else yellow: of the view's "...BlueBackground" and so on.
void showGoldenColors(const ItemMeta& item, const Ref<IJXObject>& view, const std::string& prefix,
                      const Ref<TesselTextFieldJXObject>& name);

// A list's "...LeftArrow" and "...RightArrow", and behind them the backgrounds that go with the player's
// pass.
void attachWithArrows(InfiniteScrollablePanelBase& list, const Ref<IJXObject>& view,
                      const std::string& prefix);
void showArrowBackgrounds(InfiniteScrollablePanelBase& list, const Ref<IJXObject>& view,
                          const std::string& prefix);

// A row that is centred where its entries don't fill it.
inline InfinitePanelSettings seasonList(Table table, Vec2 cellSize) {
    return {.orientation = Orientation::Horizontal,
            .tableSize = table,
            .itemsCellSize = cellSize,
            .centerByOrientation = true};
}

}  // namespace wrenholt
