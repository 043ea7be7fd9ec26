// The usual tabs: the large ones on top of a window, and the small ones of a second row.
#pragma once

#include "ui/icons/window_simple_tab_icon.h"

namespace wrenholt {

// With a picture and a badge. The tabs of a row jump one after the other when their window comes.
class WindowTabIcon : public WrenholtWindowSimpleTabIcon {
public:
    static constexpr Vec2 CELL_SIZE{154, 130};

    WindowTabIcon() : WrenholtWindowSimpleTabIcon("windows/QZWinTabIcon.json", "WinTabIcon") {}

protected:
    using WrenholtWindowSimpleTabIcon::WrenholtWindowSimpleTabIcon;

    void initResourcesIcon() override;
    void onRefresh() override;
    void onAddToScene() override;
    void onSelect() override;
    void mouseOverGFX() override;
    void mouseOutGFX() override;

private:
    static constexpr float HEIGHT_CORRECTION_ON_ACTION = 5;

    void lift(float height);
    void jump(float delay);

    Ref<IJXObject> redNotificationIcon_;
    float redNotificationIconY_ = 0, imageY_ = 0;
};

// With a badge.
class WindowSubTabIcon : public WrenholtWindowSimpleTabIcon {
public:
    static constexpr Vec2 CELL_SIZE{240, 72};

    WindowSubTabIcon()
        : WrenholtWindowSimpleTabIcon("windows/QZWinSubTabIcon.json", "WindowSubTabIcon",
                                      {.scaleFactor = {1.01f, 1.05f, 1.05f}}) {}

protected:
    using WrenholtWindowSimpleTabIcon::WrenholtWindowSimpleTabIcon;

    void onRefresh() override;
};

}  // namespace wrenholt
