// What an expedition or an order pays, in the three sizes of the traveller's windows.
#pragma once

#include "ui/icons/reward_icon_base.h"
#include "ui/panels/infinite_scrollable_panel.h"

namespace wrenholt {

struct TravellerStartExpeditionWindowRewardIcon : RewardIconBase {
    TravellerStartExpeditionWindowRewardIcon()
        : RewardIconBase("windows/TravellerStartExpeditionRewardIcon.json",
                         "TravellerStartExpeditionRewardIcon",
                         {.imageSize = {100, 100}, .stretchTextField = false}) {}
};

struct TravellerExpeditionRewardIcon : RewardIconBase {
    TravellerExpeditionRewardIcon()
        : RewardIconBase("windows/TravellerExpeditionRewardIcon.json", "TravellerExpeditionRewardIcon",
                         {.imageSize = {75, 75}, .stretchTextField = false, .shortNumbersFormat = true}) {}
    std::string getRequiredQuantityText(const std::string& number) const override { return number; }
};

struct TravellerTaskRewardIcon : RewardIconBase {
    TravellerTaskRewardIcon()
        : RewardIconBase("windows/TravellerTaskRewardIcon.json", "TravellerTaskRewardIcon",
                         {.imageSize = {55, 55}, .shortNumbersFormat = true}) {}
};

// A row of them between two arrows.
template <class Icon>
class TravellerRewardsPanel : public InfiniteScrollablePanel<Icon> {
public:
    TravellerRewardsPanel(IParentPanel& parent, int columns, const Vec2& cellSize)
        : InfiniteScrollablePanel<Icon>(parent, {.orientation = Orientation::Horizontal,
                                                 .tableSize = {1, columns},
                                                 .itemsCellSize = cellSize,
                                                 .scrollItemsCount = 1,
                                                 .centerByOrientation = true}) {}

    void attachTo(const Ref<IJXObject>& view, std::string_view anchorName, float arrowsBackAlpha = 0.5f) {
        this->attachArrowsBackgrounds(view->getChild("LeftArrowBackView"),
                                      view->getChild("RightArrowBackView"), arrowsBackAlpha, arrowsBackAlpha);
        this->attachArrows(view->getChild("LeftArrowView"), view->getChild("RightArrowView"));
        this->attachPanel(view->getChild(anchorName));
    }
};

}  // namespace wrenholt
