// Asks for the year of the player's birth, and tells the server. Its "completeCallback" runs once, however it
// closes.
#pragma once

#include "core/time/entity_tick.h"
#include "ui/panels/scrollable_panel.h"
#include "ui/windows/ui_window.h"

namespace wrenholt {

// The year is a text because the edges of the list hold "----". Entries are built unselected, and
// the panel's callback sets the flag by row.
struct YearWindowItemIconData {
    std::string year;
    bool selected = false;
};

// Shows its year in one of two text fields, for the selected row or for the others.
class YearWindowItemIcon : public GameItemIcon<YearWindowItemIconData> {
public:
    YearWindowItemIcon() : GameItemIcon("windows/YearWindowIcon.json", "YearWindowIcon") {}

private:
    void onRefresh() override;
};

class YearWindow : public UIWindow {
public:
    YearWindow() : UIWindow({.resourcePath = "windows/YearWindow.json", .needPlaySoundClose = false}) {}

private:
    static constexpr Vec2 YEAR_ITEM_SIZE{170, 60}, YEAR_ITEM_CORRECT{0, 60};
    static constexpr int MIN_YEAR = 1900;
    // Both the delay before the first repeat and the time between repeats, so a held arrow makes
    // about five steps a second.
    static constexpr int UPDATE_TICK_OFFSET_MILLISECONDS = 200;
    // 3 / 2 is 1 in whole numbers, the second row counted from 0. An even number of rows would
    // have no true middle.
    static constexpr int ROWS = 3, MIDDLE_ROW = ROWS / 2;
    // UP scrolls towards later years, DOWN towards earlier ones.
    enum Direction { DOWN = -1, UP = 1 };

    void initWindowResources() override;
    void initBeforeShow() override;
    void onWindowRemoveFromScene() override;

    void setupArrow(const Ref<IJXObject>& arrow, Direction direction);
    void showYears();
    void move(Direction direction);
    void repeatMove();
    std::optional<int> selectedYear() const;
    void openPrivacyPolicy();
    void complete();

    ScrollablePanel<YearWindowItemIcon> panelYears_{*this,
                                                    {.tableSize = {ROWS, 1},
                                                     .itemsCellSize = YEAR_ITEM_SIZE,
                                                     .panelCorrection = YEAR_ITEM_CORRECT,
                                                     .scrollItemsCount = 1}};
    bool firstRefreshYears_ = true;  // he hasn't moved the list yet
    // Set when an arrow is pressed and read by repeatMove().
    Direction listClickDirection_ = DOWN;
    EntityTick clickTimer_{[this] { repeatMove(); }, "ArrowTick"};  // while an arrow is held
    // Emptied as it is called, so it can't run twice.
    std::function<void()> onFinishedCallback_;
};

}  // namespace wrenholt
