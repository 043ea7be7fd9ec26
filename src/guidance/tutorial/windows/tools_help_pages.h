// The two films of the ToolsHelpWindow.
#pragma once

#include "ui/help/help_window_part_base.h"

namespace wrenholt {

// A hand takes the axe and swings it over a tree, stroke by stroke.
class HelpChopsWindowPart final : public HelpWindowPartBase {
public:
    using HelpWindowPartBase::HelpWindowPartBase;

private:
    static constexpr int TEXT_MAX_COUNTER = 20;

    void initResources() override;
    void resetView() override;
    void showCount(int strokes);

    Vec3 startHandContainerPos_{0};
    int textCounter_ = 0;
};

// A hand holds a bed until it comes loose, and drags it. Then the buttons around it are named.
class HelpMoveWindowPart final : public HelpWindowPartBase {
public:
    using HelpWindowPartBase::HelpWindowPartBase;

private:
    void initResources() override;
    void resetView() override;

    Vec3 startBedContainerPos_{0};
};

}  // namespace wrenholt
