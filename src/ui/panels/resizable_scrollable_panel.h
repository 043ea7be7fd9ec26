// One row of icons that are as wide as what they show, such as rewards with their numbers. With `centerByX`
// they stand side by side around the origin. It is first seen when all of them know their widths.
#pragma once

#include "ui/panels/scrollable_panel.h"

namespace wrenholt {

template <class Icon>
class ResizableScrollablePanel : public ScrollablePanel<Icon> {
public:
    using ScrollablePanel<Icon>::ScrollablePanel;

    void alignIcons() override {
        float rowWidth = 0;
        for (const auto& icon : this->objectsIcons()) {
            if (!icon->visible()) continue;
            if (!icon->initialized()) return;
            rowWidth += icon->realWidth();
        }
        const PanelSettings& settings = this->settings();
        float left = -rowWidth / 2;
        for (const auto& icon : this->objectsIcons()) {
            if (!icon->visible()) continue;
            const float width = icon->realWidth();
            const float middle = left + (width + std::abs(settings.itemsCellSize.x - width)) / 2;
            icon->view()->setPosition(settings.centerByX ? middle : 0, 0);
            left += width;
        }
        this->setActive(rowWidth > 0);
    }

private:
    void onIconRefreshComplete() override { alignIcons(); }
};

}  // namespace wrenholt
