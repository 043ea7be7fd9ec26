// The five tasks of the AppPromoOfferManager's offer, what they bring, and how long there is for them.
#pragma once

#include "economy/rewards/reward_item.h"
#include "ui/controls/countdown_text.h"
#include "ui/panels/scrollable_panel.h"
#include "ui/windows/ui_window.h"

namespace wrenholt {

// Declares the window of the five-task offer and the icon that shows one reward in its list. The
// window finds its rows by the number of the task, fills them again at each refresh, and runs a
// countdown between showing and removal.
class AppPromoOfferWindowRewardIcon : public GameItemIcon<RewardItem> {
public:
    AppPromoOfferWindowRewardIcon()
        : GameItemIcon("windows/AppPromoOfferWindowRewardIcon.json", "AppPromoOfferWindowRewardIcon") {}

private:
    void initResourcesIcon() override { setImageHolder(getChild("RewardIconAnchor")); }
    void onRefresh() override;
};

class AppPromoOfferWindow : public UIWindow {
public:
    AppPromoOfferWindow()
        : UIWindow({.resourcePath = "windows/AppPromoOfferWindow.json", .needPlaySoundClose = false}) {}

private:
    // Counted from 1, because the number is both written in the row and part of its name in the
    // layout. A change of order moves each task to another row.
    enum Task { rate = 1, dailyBonus, level, community, friends };

    void initWindowResources() override;
    void initBeforeShow() override;
    void onRefreshWindow() override;
    // Ends the countdown that initBeforeShow() starts, so that it does not run on for a window no
    // longer in the scene.
    void onWindowRemoveFromScene() override { timer_.stop(); }

    // The level task, for example, is 3 and has the row "Task_3".
    Ref<IJXObject> rowOf(Task task) const { return getChild(fmt::format("Task_{}", static_cast<int>(task))); }
    void showTask(Task task, const std::string& text, bool isDone) const;
    void showCounter(Task task, int current, int required) const;
    void complete();

    ScrollablePanel<AppPromoOfferWindowRewardIcon> rewards_{*this,
                                                            {.tableSize = {1, 2},
                                                             .itemsCellSize = {130, 50},
                                                             .panelCorrection = {-50, 5},
                                                             .scrollItemsCount = 1}};
    ImageItem character_;
    CountdownText timer_;
};

}  // namespace wrenholt
