/*
 * Lets the player type a union's name or description in one window that serves both. The open
 * functions pass the kind of text and the caller's handler as window parameters, initBeforeShow()
 * takes them over, and onRefreshWindow() fits titles and limit to the kind. Saving closes the
 * window and then calls the handler; cancelling calls nobody.
 */
#include "social/unions/windows/membership/edit_union_name_and_description_window.h"

#include "core/localization/language_helper.h"
#include "core/startup/shortcuts.h"
#include "social/unions/union_manager.h"
#include "tessel/data/unicode.h"
#include "ui/windows/window_provider.h"

namespace wrenholt {

static void openEditWindow(EditWindowType type, SaveUnionText save) {
    WindowProvider::showWindow(Windows::EditUnionNameAndDescriptionWindow,
                               {{"type", type}, {"saveHandler", std::move(save)}});
}

void openEditUnionNameWindow(SaveUnionText saveButtonClickHandler) {
    openEditWindow(EditWindowType::EDIT_UNION_NAME_TYPE, std::move(saveButtonClickHandler));
}

void openEditUnionDescriptionWindow(SaveUnionText saveButtonClickHandler) {
    openEditWindow(EditWindowType::EDIT_UNION_DESCRIPTION_TYPE, std::move(saveButtonClickHandler));
}

void EditUnionNameAndDescriptionWindow::initWindowResources() {
    using Window = EditUnionNameAndDescriptionWindow;
    // The limit depends on the kind of text, so onRefreshWindow() sets it.
    textInput_.emplace(getTextField("InputTextField"), getChild("InputTextFieldPlaceholder"),
                       getChild("ClearInputTextFieldButton"), 0);
    setupButton("CancelButton", &Window::closeWindowHandler, localized("btnCancel"));
    setupButton("SaveButton", &Window::saveButtonClickHandler, localized("btnSave"));
}

void EditUnionNameAndDescriptionWindow::initBeforeShow() {
    editWindowType_ = parameters().get("type", editWindowType_);
    saveButtonClickHandler_ = parameters().get<SaveUnionText>("saveHandler");
}

void EditUnionNameAndDescriptionWindow::onRefreshWindow() {
    const bool isName = editWindowType_ == EditWindowType::EDIT_UNION_NAME_TYPE;
    // The localization keys are built from this start: for a name "unionNameText",
    // "unionNameHelpText" and "unionNameTextPlaceholder". A new kind of text needs all three.
    const std::string key = isName ? "unionName" : "unionDescription";
    getTextField("TitleText")->setText(localized(key + "Text"));
    getTextField("HelpText")->setText(localized(key + "HelpText"));
    getTextField("InputTextFieldPlaceholderText")->setText(localized(key + "TextPlaceholder"));

    // Some languages store a mark behind what was written.
    const size_t mark = tessel::utf16Length(LanguageHelper::getCorrectEditTextForSave({}));
    const int limit = isName ? UnionManager::unionNameMaxLength() : UnionManager::unionDescriptionMaxLength();
    // The mark counts towards the stored length, so room is kept for it: with a limit of 30 and a
    // mark of 1 the player may type 29.
    textInput_->setCharacterLimit(limit - static_cast<int>(mark));
}

void EditUnionNameAndDescriptionWindow::saveButtonClickHandler() {
    // Copied before closing, because the input is cleared when the window leaves the scene.
    const std::string text(tessel::trimmed(textInput_->text()));
    // Taking the handler out of the member lets it run once at most, even if the button is tapped
    // again while the window closes.
    const SaveUnionText save = std::exchange(saveButtonClickHandler_, nullptr);
    closeWindow();
    if (save) save(LanguageHelper::getCorrectEditTextForSave(text));
}

}  // namespace wrenholt
