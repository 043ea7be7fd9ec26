// A page of the settings with the player's name and gender. It saves them when it goes.
#pragma once

#include "platform/settings/windows/profile_form.h"
#include "ui/windows/window_part.h"

namespace wrenholt {

class ProfileTab : public WindowPart {
public:
    using WindowPart::WindowPart;

private:
    void initResources() override;
    void onRefresh() override { form_->load(); }
    void onRemoveFromScene() override;
    // What he is typing outlasts a command.
    bool needSubscribeForParentRefresh() const override { return false; }

    std::optional<ProfileForm> form_;
};

}  // namespace wrenholt
