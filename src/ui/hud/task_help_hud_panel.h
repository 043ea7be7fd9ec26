// A card for the goal that is next in a task with "goalsWithHelp": its picture, how far the player is, and a
// button for the help. It folds while the help runs, and leads to the task's window once all is done.
#pragma once

#include "ui/controls/image_item.h"
#include "ui/controls/multipart_text_field.h"
#include "ui/hud/task_help_hud_panel_data.h"
#include "ui/panels/hud_panel.h"
#include "ui/panels/hud_slide.h"

namespace wrenholt {

class TaskHelpHudPanel final : public HUDPanel {
public:
    TaskHelpHudPanel() : HUDPanel("TaskHelpHudPanel", "windows/TaskHelpHudPanel.json") {}

    void updateGuiPanelsOnAction() override;
    void rearrangeGuiPanel() override { setAlign(); }
    void animateGuiOnWindowsChanges(bool windowOpened) override;

    // Null if no task has such help.
    void setupData(const TaskHelpHudPanelData* data);
    void refreshState();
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
    void onCompleteClickHandler();

    const TaskHelpHudPanelData* data_ = nullptr;
    std::optional<MultipartTextField> quantityTextField_;
    ImageItem image_;
    HudSlide slide_{*this};
};

}  // namespace wrenholt
