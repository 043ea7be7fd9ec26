// The first page of the settings: sound, music, language, name and network on the left, and on the right the
// buttons that this platform has. What is hidden leaves no gap.
#pragma once

#include "platform/settings/windows/social_networks_row.h"

namespace wrenholt {

class SettingsTab : public WindowPart {
public:
    using WindowPart::WindowPart;

    // It follows the game while another page is shown.
    bool isActive() const override { return true; }

private:
    void initResources() override;
    void onAddToScene() override;
    void onRefresh() override;

    void setLabel(std::string_view field, std::string_view key);
    void initSound();
    void showSound();
    void initLanguages();
    void showLocale(int index);
    void askToChangeLocale();
    void initButtons();
    void addButton(const std::string& name, std::string_view key, bool isShown, std::function<void()> action);

    std::optional<SwitchControl> soundControl_, musicControl_;
    std::optional<SocialNetworksRow> socialNetworks_;
    std::vector<std::string> allLocales_;
    int currentLocaleIndex_ = 0;
};

}  // namespace wrenholt
