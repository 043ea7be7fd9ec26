// A tab of the task book: a picture without words, and how many tasks want the player's attention.
#pragma once

#include "ui/controls/count_badge.h"
#include "ui/icons/window_simple_tab_icon.h"

namespace wrenholt {

struct WindowTasksTabData : WindowTabData {
    static constexpr std::string_view TASKS_TAB_NAME = "tasks", ACHIEVEMENTS_TAB_NAME = "achievements";

    // The icon is a picture of the top panel.
    WindowTasksTabData(std::string text, std::string_view iconName, TabPayload payload);
};

class WindowTasksTabIcon : public WrenholtWindowSimpleTabIcon {
public:
    static constexpr Vec2 CELL_SIZE{110, 98};

    WindowTasksTabIcon();

private:
    void initResourcesIcon() override;
    void onRefresh() override;
    void onSelect() override;
    void onMouseDown() override;
    void mouseOverGFX() override { showOn(true); }
    void mouseOutGFX() override { showOn(false); }
    void showOn(bool isOn);

    CountBadge counter_;
};

}  // namespace wrenholt
