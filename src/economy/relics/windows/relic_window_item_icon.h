// One of the lesser relics of a set with its main reward, and the panel that hangs six of them around the
// main relic.
#pragma once

#include "economy/relics/windows/relic_window_support_item.h"
#include "ui/panels/scrollable_panel.h"

namespace wrenholt {

class RelicWindowItemIcon : public GameItemIcon<RelicWindowIconData> {
public:
    static constexpr float REWARD_CONTAINER_LEFT_POS = -91.5f, REWARD_CONTAINER_RIGHT_POS = 105;

    RelicWindowItemIcon() : GameItemIcon("windows/RelicWindowItemIcon.json", "RelicWindowItemIcon") {}

private:
    void initResourcesIcon() override;
    void onRefresh() override;
    void onMouseClick() override;
    void showReward();

    ImageItem rewardImage_;
};

class RelicsPanel : public ScrollablePanel<RelicWindowItemIcon> {
public:
    static constexpr int PLACES = 6;

    explicit RelicsPanel(IParentPanel& parent) : ScrollablePanel(parent, {.tableSize = {1, PLACES}}) {}

    bool isLoaded() const;
    void alignIcons() override {}

private:
    // Into the parent's "RelicAnchor1" and so on.
    void placeIcon(GameItemIconBase& icon) override;
};

}  // namespace wrenholt
