// What a finished combinations game has earned. The pieces fly from the board to the rewards, which then
// appear, and wait until the player takes them.
#pragma once

#include "ui/icons/reward_icon_base.h"
#include "ui/panels/infinite_scrollable_panel.h"
#include "ui/windows/edge_pins.h"
#include "ui/windows/ui_window.h"

namespace wrenholt {

// One reward in the list. Its picture of 165 leaves room within the cell of 220 by 247 that the
// list below gives it.
struct CombinationsRewardItemIcon : RewardIconBase {
    CombinationsRewardItemIcon()
        : RewardIconBase("windows/QZCombinationsRewardItemIcon.json", "CombinationsRewardItemIcon",
                         {.imageSize = {165, 165}, .stretchTextField = false}) {}

private:
    // The number is shown just as it comes, with nothing added.
    std::string getRequiredQuantityText(const std::string& number) const override { return number; }
};

class CombinationsFinishWindow : public UIWindow {
public:
    // The window is not meant to be dismissed without an answer: canHideOnEsp is off, and the only
    // button it sets up is the one for take().
    CombinationsFinishWindow()
        : UIWindow({.resourcePath = "windows/QZCombinationsFinishWindow.json",
                    .needPlaySoundClose = false,
                    .canHideOnEsp = false}) {}

    void alignWindowPosition() override;

private:
    void initWindowResources() override;
    void initBeforeShow() override;
    void executeShowAnimation() override;
    // Moves only the views of the pieces. Their positions on the board stay as they were.
    void collectRewardsFromField();
    void take();

    // Holds one panel at the top edge and one at the bottom, and is aligned again whenever the
    // window is.
    EdgePins panelPins_;
    // Five cells of 220 side by side take 1100, and fewer rewards are centred.
    InfiniteScrollablePanel<CombinationsRewardItemIcon> rewards_{*this,
                                                                 {.orientation = Orientation::Horizontal,
                                                                  .tableSize = {1, 5},
                                                                  .itemsCellSize = {220, 247},
                                                                  .scrollItemsCount = 5,
                                                                  .centerByOrientation = true}};
};

}  // namespace wrenholt
