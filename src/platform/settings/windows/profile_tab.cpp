/*
 * Hosts the profile form inside a settings page that has no save button. The form is built and
 * loaded with the page, and taking the page off the scene writes whatever the form then holds.
 */
#include "platform/settings/windows/profile_tab.h"

#include "core/startup/shortcuts.h"
#include "platform/users/game_user.h"

namespace wrenholt {

void ProfileTab::initResources() {
    getTextField("TextNameTitle")->setText(localized("settingsYourName"));
    getTextField("TextNameDesc")->setText(localized("settingsYourNameDesc"));
    getTextField("TextSexTitle")->setText(localized("settingsGender"));
    const Ref<IJXObject> male = getChild("CheckboxMale"), female = getChild("CheckboxFemale");
    // Both boxes name their label alike, so each is looked up inside its own box.
    male->getChild<TesselTextFieldJXObject>("TextCheckbox")->setText(localized("settingsGenderMale"));
    female->getChild<TesselTextFieldJXObject>("TextCheckbox")->setText(localized("settingsGenderFemale"));
    form_.emplace(ProfileForm::Views{getTextField("TextInput"), getTextField("TextPlaceholder"),
                                     getChild("ButtonClear"), male, female});
    form_->load();
}

void ProfileTab::onRemoveFromScene() {
    ProfileForm::saveProfileData(player().profile(), form_->sex(), form_->name());
}

}  // namespace wrenholt
