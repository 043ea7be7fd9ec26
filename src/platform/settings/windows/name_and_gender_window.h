// The player changes what the game calls him. Nothing changes unless he saves it.
#pragma once

#include "platform/settings/windows/profile_form.h"
#include "ui/windows/ui_window.h"

namespace wrenholt {

class NameAndGenderWindow : public UIWindow {
public:
    NameAndGenderWindow()
        : UIWindow({.resourcePath = "windows/QZNameAndGenderWindow.json", .needPlaySoundClose = false}) {}

    void saveProfileData(SocialProfile& profile, int sex, const std::string& name);

private:
    void initWindowResources() override;
    void initBeforeShow() override { form_->load(); }
    void save();

    std::optional<ProfileForm> form_;
};

}  // namespace wrenholt
