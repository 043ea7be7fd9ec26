// The tops: a tab for each rating, below it one for all time and for each contest, and the players of the one
// that is chosen. It is opened by RateManager::openRateWindow(). Each top is loaded once for each showing.
#pragma once

#include <set>

#include "social/ratings/contest_key_item.h"
#include "social/ratings/windows/rate_item_icon.h"
#include "ui/panels/infinite_scrollable_panel.h"
#include "ui/panels/tab_row.h"
#include "ui/windows/ui_window.h"

namespace wrenholt {

struct RateWindowSubTabData {
    const ContestKeyItem* contestKey = nullptr;  // none for all time
    RateContestType type = RateContestType::AllTime;

    bool operator==(const RateWindowSubTabData&) const = default;
};

class RateWindow : public UIWindow, public IQueuedActionObject {
public:
    static constexpr Size USER_AVATAR_SIZE{70, 70};

    RateWindow() : UIWindow({.resourcePath = "windows/QZRateWindow.json", .needPlaySoundClose = false}) {}

private:
    void initWindowResources() override;
    void initBeforeShow() override;
    void onRefreshWindow() override;
    void onWindowAddToScene() override;
    void onWindowRemoveFromScene() override { stopCountdown(); }

    bool isSaving() const;
    bool objectActionStatus(const ActionsQueue&, std::string_view) const override { return !isSaving(); }
    void onEndProcessAction(GameAction&) override;

    RateItem* curRateItem() const { return tabsList_.selected<RateItem*>(); }
    const ContestKeyItem* series() const { return subTabsList_.selected<RateWindowSubTabData>().contestKey; }
    // Whose top is shown. Null for a rating that has none.
    RateItem* subRateItem() const;

    void showTabs();
    void showSubTabs();
    void drawTop();
    void drawState(RateItem* top);
    void showRows(const RateItem& top, const std::string& description);
    void showInsteadOfRows(const std::string& description, const std::string& message);
    // A season has texts of its own.
    std::string contestText(const std::string& key) const;
    void drawBottomPanel(const RateItem* top);

    void startCountdown();
    void tickCountdown();
    void stopCountdown();

    void findPlayer();
    void openBestSeasons();

    TabRow<> tabsList_{*this, 4};
    SubTabControl<> subTabsList_{*this, 4};
    InfiniteScrollablePanel<RateItemIcon> topItems_{*this,
                                                    {.tableSize = {4, 1}, .itemsCellSize = {1125, 135}}};
    ImageItem userAvatarImage_;
    std::set<const RateItem*> askedFor_;  // since it was opened
    const RateItem* listed_ = nullptr;
};

}  // namespace wrenholt
