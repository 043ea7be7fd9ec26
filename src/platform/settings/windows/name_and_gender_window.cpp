/*
 * Connects a profile form to a window with a cancel and a save button. Saving reads the form, has
 * the name checked where the network asks for it, and writes the profile through the form's static
 * method. The form must exist before the window is shown, because it is loaded just before that.
 */
#include "platform/settings/windows/name_and_gender_window.h"

#include "core/localization/localization_manager.h"
#include "core/startup/game_context.h"
#include "core/startup/shortcuts.h"
#include "platform/login/api_manager.h"
#include "platform/users/game_user.h"
#include "ui/windows/windows_manager.h"

namespace wrenholt {

void NameAndGenderWindow::initWindowResources() {
    getTextField("TitleText")->setText(localized("settingsYourName"));
    getTextField("DescriptionText")->setText(localized("settingsYourNameDesc"));
    getTextField("GenderText")->setText(localized("settingsGender"));
    getTextField("MaleCheckBoxText")->setText(localized("settingsGenderMale"));
    getTextField("FemaleCheckBoxText")->setText(localized("settingsGenderFemale"));
    form_.emplace(ProfileForm::Views{getTextField("InputText"), getTextField("PlaceholderText"),
                                     getChild("ClearButton"), getChild("MaleCheckBox"),
                                     getChild("FemaleCheckBox")});
    setupButton("CancelButton", &NameAndGenderWindow::closeWindowHandler, localized("btnCancel"));
    setupButton("OkButton", &NameAndGenderWindow::save, localized("btnSave"));
}

void NameAndGenderWindow::save() {
    // Read before the check, so the gender saved is the one ticked when he pressed the button.
    const int sex = form_->sex();
    const std::string name = form_->name();
    // An empty name has nothing to check: it means going back to the network's own name.
    if (name.empty() || !GameContext::apiManager->isJapanNetwork())
        return saveProfileData(player().profile(), sex, name);
    // If nothing is left of it he has been told so, and may try another one.
    GameContext::text->checkProfanity(name, whileAlive(this, [this, sex](const std::string& clean) {
                                          // The answer can come when the window is closed or gone;
                                          // then nothing is saved.
                                          if (!clean.empty() && isOpened())
                                              saveProfileData(player().profile(), sex, clean);
                                      }));
}

void NameAndGenderWindow::saveProfileData(SocialProfile& profile, int sex, const std::string& name) {
    ProfileForm::saveProfileData(profile, sex, name);
    closeWindow();
    // Comes after the profile is written, so the windows still open show the new name.
    WindowsManager::instance().refreshOpened();
}

}  // namespace wrenholt
