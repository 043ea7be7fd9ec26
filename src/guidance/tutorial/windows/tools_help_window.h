// Shows in a little film how things are moved, or how they are chopped: whichever its "type" names.
#pragma once

#include "guidance/tutorial/windows/tools_help_pages.h"
#include "ui/windows/ui_window.h"

namespace wrenholt {

struct ToolsHelpWindowType {
    static constexpr int MOVE_OBJECTS_TYPE = 0, CHOP_OBJECTS_TYPE = 1;
};

class ToolsHelpWindow final : public UIWindow {
public:
    ToolsHelpWindow();

    void alignWindowPosition() override;

private:
    void initWindowResources() override;
    void initBeforeShow() override;
    void onWindowRemoveFromScene() override { hidePage(); }
    void hidePage();

    std::optional<HelpMoveWindowPart> helpMovePart_;
    std::optional<HelpChopsWindowPart> helpChopsPart_;
    HelpWindowPartBase* currentWindowPart_ = nullptr;
};

}  // namespace wrenholt
