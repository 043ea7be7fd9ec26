// Whether the player wants to hear of news and updates. A tick counts at once; the button only closes it.
#pragma once

#include "ui/controls/checkbox.h"
#include "ui/windows/ui_window.h"

namespace wrenholt {

class NotifySettingsWindow : public UIWindow {
public:
    NotifySettingsWindow()
        : UIWindow({.resourcePath = "windows/NotifySettingsWindow.json", .needPlaySoundClose = false}) {}

private:
    void initWindowResources() override;
    void onRefreshWindow() override;
    void setNews(bool isWanted);

    std::optional<Checkbox> checkBoxUpdates_;
};

}  // namespace wrenholt
