// The row of lives in a mini-game's window: first the lives that the player has, then the places of those
// that he lacks. It stands in the middle of its anchor.
//
//     LivesRow lives_{*this};
//
//     void initWindowResources() override { lives_.attachPanel(getChild("LivesListAnchor")); }
//     void onRefreshWindow() override { lives_.show(player().miniGameBubblesLives, maxLives()); }
#pragma once

#include "ui/icons/game_item_icon_base.h"
#include "ui/panels/infinite_scrollable_panel.h"

namespace wrenholt {

enum class LifePlace { full, empty };

class LifeIcon final : public GameItemIcon<LifePlace> {
public:
    LifeIcon() : GameItemIcon("windows/MiniGameLifeIcon.json", "MiniGameLifeIcon") {}

private:
    void onRefresh() override {
        getChild("EmptyLiveIcon")->setActive(data() == LifePlace::empty);
        getChild("LiveIcon")->setActive(data() == LifePlace::full);
    }
};

class LivesRow {
public:
    // How many there is room for.
    explicit LivesRow(IParentPanel& window, int places = 3)
        : icons_(window, {.orientation = Orientation::Horizontal,
                          .tableSize = {1, places},
                          .itemsCellSize = {72, 72},
                          .centerByOrientation = true}) {}

    void attachPanel(const Ref<IJXObject>& anchor) {
        icons_.attachPanel(anchor);
        icons_.setScrollEnabled(false);
    }
    void show(int64_t lives, int maxLives) {
        std::vector<LifePlace> places(std::max(maxLives, 0), LifePlace::empty);
        std::fill_n(places.begin(), std::clamp<int64_t>(lives, 0, std::ssize(places)), LifePlace::full);
        icons_.show(std::move(places));
    }

private:
    InfiniteScrollablePanel<LifeIcon> icons_;
};

}  // namespace wrenholt
