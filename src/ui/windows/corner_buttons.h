// The buttons that a window may get in the lower right corner of the screen, beside its own layout.
#pragma once

#include "ui/icons/game_item_icon_base.h"
#include "ui/windows/edge_pins.h"

namespace wrenholt {

// Asks, and then leads to support with the name of its window.
class BugReportButtonIcon : public GameItemIconBase {
public:
    static constexpr float ICON_X = 610, ICON_Y = -250;

    explicit BugReportButtonIcon(const UIWindow& window);

    // As far from the screen's corner as its first place is from the window's.
    void align() const { place_.align(); }

private:
    void initResourcesIcon() override;
    void onBugReportClick();

    const UIWindow& window_;
    EdgePins place_;
};

// Opens the legal notice of a publisher who wants it in every window.
class PublisherButtonIcon : public GameItemIconBase {
public:
    explicit PublisherButtonIcon(const UIWindow& window);

    void align();

private:
    void initResourcesIcon() override;
    void openDocument();
};

}  // namespace wrenholt
