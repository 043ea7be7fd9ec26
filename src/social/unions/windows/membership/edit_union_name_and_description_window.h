// Where the player writes the name or the description of a union. Whoever asks gets the text as it is stored,
// without blanks around it; it may be empty. He hears nothing if the player thinks better of it.
//
//     openEditUnionNameWindow(whileAlive(this, [this](const std::string& name) { rename(name); }));
#pragma once

#include "ui/controls/text_input.h"
#include "ui/windows/ui_window.h"

namespace wrenholt {

using SaveUnionText = std::function<void(const std::string&)>;

void openEditUnionNameWindow(SaveUnionText saveButtonClickHandler);
void openEditUnionDescriptionWindow(SaveUnionText saveButtonClickHandler);

enum class EditWindowType { EDIT_UNION_NAME_TYPE, EDIT_UNION_DESCRIPTION_TYPE };

class EditUnionNameAndDescriptionWindow : public UIWindow {
public:
    EditUnionNameAndDescriptionWindow()
        : UIWindow({.resourcePath = "windows/QZEditUnionNameAndDescriptionWindow.json",
                    .needPlaySoundClose = false,
                    .needCloseWindowOnShadowClick = true}) {}

private:
    void initWindowResources() override;
    void initBeforeShow() override;
    void onRefreshWindow() override;
    // However it closes, the next text begins empty.
    void onWindowRemoveFromScene() override { textInput_->clear(); }

    void saveButtonClickHandler();

    EditWindowType editWindowType_ = EditWindowType::EDIT_UNION_NAME_TYPE;
    SaveUnionText saveButtonClickHandler_;
    std::optional<TextInput> textInput_;
};

}  // namespace wrenholt
