// The page of one relic: its story, its parts, its rewards, and one button that restores it and then takes
// those.
#pragma once

#include "economy/relics/windows/relic_part_item_icon.h"
#include "ui/controls/scrollbar_control.h"
#include "ui/panels/scrollable_panel.h"

namespace wrenholt {

class RelicCraftWndRewardIcon : public GameItemIcon<RelicRewardData> {
public:
    RelicCraftWndRewardIcon()
        : GameItemIcon("windows/RelicCraftWndRewardIcon.json", "RelicCraftWndRewardIcon") {}

private:
    void initResourcesIcon() override { setImageHolder(getChild("ImageAnchor")); }
    void onRefresh() override;
};

class RelicCraftWindowIcon : public GameItemIcon<RelicWindowIconData> {
public:
    static constexpr float TEXT_FIELD_WIDTH_OFFSET_FIRST_FOR_JAPANESE = -55;

    RelicCraftWindowIcon() : GameItemIcon("windows/RelicCraftWindowIcon.json", "RelicCraftWindowIcon") {}

private:
    void initResourcesIcon() override;
    void onRefresh() override;

    void showStory();
    void showProgress();
    void onMakeClick();

    Ref<IJXObject> buttonMake_, iconDone_;  // kept, as each part has elements of the same names
    std::optional<std::string> story_;
    std::optional<ScrollbarControl> scroll_;
    ScrollablePanel<RelicPartItemIcon> parts_{
        *this, {.tableSize = {1, 5}, .itemsCellSize = {153, 190}, .centerByX = true}};
    ScrollablePanel<RelicCraftWndRewardIcon> rewards_{*this,
                                                      {.tableSize = {1, 3}, .itemsCellSize = {115, 55}}};
};

}  // namespace wrenholt
