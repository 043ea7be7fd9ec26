// The player's name and gender as he edits them: a field that takes two words at most, and two boxes of which
// one at most is ticked. His profile changes only when it is saved; what he leaves empty then goes back to what
// his network says. It stays on this device, and the game's server hears only the name.
#pragma once

#include "ui/controls/checkbox.h"
#include "ui/controls/text_input.h"

namespace wrenholt {

class SocialProfile;

class ProfileForm : public tessel::Trackable {
public:
    struct Views {
        Ref<TesselTextFieldJXObject> input, placeholder;
        Ref<IJXObject> clearButton, male, female;
    };
    explicit ProfileForm(const Views& views);

    // Shows the profile as it is.
    void load();
    int sex() const;
    // As it is saved. Empty if there are only blanks.
    std::string name() const;

    static void saveProfileData(SocialProfile& profile, int sex, const std::string& name);

private:
    Views views_;
    TextInput nameInput_;
    Checkbox maleCheckbox_, femaleCheckbox_;
};

}  // namespace wrenholt
