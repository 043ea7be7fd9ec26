// What the members improve together: a card for each improvement, and above them the player's points of the
// day, with which he helps.
#pragma once

#include "social/unions/union_buff.h"
#include "social/unions/windows/union_tab_icons.h"
#include "ui/controls/countdown_text.h"
#include "ui/controls/progress_bar_base.h"
#include "ui/icons/reward_icon_base.h"
#include "ui/panels/infinite_scrollable_panel.h"
#include "ui/panels/scrollable_panel.h"
#include "ui/panels/tab_row.h"
#include "ui/windows/window_part.h"

namespace wrenholt {

// A reward of the next research. Its picture is also where the reward starts to fly from once the
// research is done.
struct ResearchUnionImprovementRewardIcon : RewardIconBase {
    ResearchUnionImprovementRewardIcon()
        : RewardIconBase("windows/ResearchUnionImprovementRewardIcon.json",
                         "ResearchUnionImprovementRewardIcon",
                         {.imageSize = {79, 79}, .stretchTextField = false}) {}
};

// The card of one improvement. It holds a pointer to the manager's data and no state of its own,
// so each refresh draws it whole.
class UnionBuffsListItemIcon : public GameItemIcon<const UnionBuffBase*> {
public:
    UnionBuffsListItemIcon()
        : GameItemIcon("windows/QZUnionImprovementsListItemIcon.json", "UnionImprovementsListItemIcon") {}

private:
    void initResourcesIcon() override;
    void onRefresh() override;

    void showLevel(const UnionBuffBase& buff);
    void showWhatIsNext(const UnionBuffBase& buff);
    void showWhyNot(const std::string& text);
    void showResearch(const UnionBuffBase& buff);
    void research(bool isForGold);
    // One entry for each reward cell that is visible at the moment of the call.
    std::vector<DropParams> dropParams() const;

    // Empty until initResourcesIcon(), because the bar is made from a child of the loaded card;
    // showLevel() may run only after that.
    std::optional<ProgressBarBase> progress_;
    // Of these, nextBonus_ alone is turned grey, while the union has too few members for the next
    // level.
    ImageItem picture_, currentBonus_, nextBonus_;
    // Runs just while the coins button is closed for the day.
    CountdownText untilNextDay_;
    ScrollablePanel<ResearchUnionImprovementRewardIcon> rewards_{
        *this,
        {.tableSize = {1, 2}, .itemsCellSize = {116, 50}, .panelCorrection = {18, 0}, .centerByX = true}};
};

// Holds the list of cards and the day's points. The list is filled anew from UnionManager at each
// refresh.
class UnionImprovementWindowPart : public WindowPart {
public:
    using WindowPart::WindowPart;

private:
    void initResources() override;
    void onRefresh() override;
    // The countdown has no use off the scene; the next refresh starts it again.
    void onRemoveFromScene() override { untilNextDay_.stop(); }

    void showPoints();

    SubTabControl<UnionWindowSubTabIcon> subTabs_{*this, 1};
    // Separate from the countdowns of the cards, though it counts to the same moment.
    CountdownText untilNextDay_;
    InfiniteScrollablePanel<UnionBuffsListItemIcon> improvements_{
        *this, {.orientation = Orientation::Horizontal, .tableSize = {1, 3}, .itemsCellSize = {467, 716}}};
};

// The time until everybody has new points.
void startUnionDayCountdown(CountdownText& text);

}  // namespace wrenholt
