// The row of the settings where the player joins a social network or leaves it: a strip of those that this
// build knows, and a switch that is on for the one he is logged in with. Without any it is hidden.
#pragma once

#include "core/config/social_platform_config.h"
#include "ui/controls/switch_control.h"
#include "ui/panels/scrollable_panel.h"
#include "ui/windows/window_part.h"

namespace wrenholt {

class SettingsSocialNetworkIcon : public GameItemIcon<SocialPlatformConfig> {
public:
    SettingsSocialNetworkIcon()
        : GameItemIcon("windows/QZSettingsWndSocialNetworkIcon.json", "SettingsWndSocialNetworkIcon") {}

private:
    void initResourcesIcon() override { setImageHolder(getChild("IconSocialNetwork")); }
    void onRefresh() override;
};

class SocialNetworksRow : public WindowPart {
public:
    using WindowPart::WindowPart;

private:
    void initResources() override;

    SocialPlatform shownPlatform() const;
    void showState();
    void onSwitched(bool isOn);
    void join(SocialPlatform network);
    void leave();

    ScrollablePanel<SettingsSocialNetworkIcon> socialNetworksPanel_{
        *this, {.tableSize = {1, 1}, .itemsCellSize = {182, 50}}};
    std::optional<SwitchControl> socialControl_;
};

}  // namespace wrenholt
