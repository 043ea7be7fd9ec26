// A card for the goal that the player is helped with: its picture, how far he is, and a button for the help.
// The game keeps it out of sight: outside of a tutorial every refresh hides it, whichever look it was given.
#pragma once

#include "ui/controls/image_item.h"
#include "ui/controls/multipart_text_field.h"
#include "ui/hud/task_help_hud_panel_data.h"
#include "ui/panels/hud_panel.h"

namespace wrenholt {

class TaskHelpHudPanel final : public HUDPanel {
public:
    TaskHelpHudPanel() : HUDPanel("TaskHelpHudPanel", "windows/TaskHelpHudPanel.json") {}

    void updateGuiPanelsOnAction() override;
    void rearrangeGuiPanel() override { setAlign(); }

    // Null if no task has such help.
    void setupData(const TaskHelpHudPanelData* data);
    void refreshState() { setEmptyState(); }
    void setAlign();
    // In the middle of the screen's width, above the element or below it.
    void showOnToDisplayElement(const Ref<IJXObject>& element, TaskHelpHudPanelAlign align);

    // ---- Its looks ----
    void setToggledState();
    void setCollapsedState();
    void setCompletedState();
    void setEmptyState() { view()->setActive(false); }

private:
    void initPanel() override;
    void showOnly(std::initializer_list<std::string_view> parts, float pictureSize);
    void onHelpClickHandler();
    void onCompleteClickHandler() {}

    const TaskHelpHudPanelData* data_ = nullptr;
    std::optional<MultipartTextField> quantityTextField_;
    ImageItem image_;
};

}  // namespace wrenholt
