// Tells that what a task asks for comes as a gift, and leads to the mail. It stays open under that.
#pragma once

#include "core/startup/shortcuts.h"
#include "ui/windows/ui_window.h"
#include "ui/windows/window_provider.h"

namespace wrenholt {

class GiftsHelpWindow : public UIWindow {
public:
    GiftsHelpWindow()
        : UIWindow({.resourcePath = "windows/GiftsHelpWindow.json", .needPlaySoundClose = false}) {}

private:
    void initWindowResources() override {
        getTextField("TextTitle")->setText(localized("UIHelpTitle"));
        getTextField("TextHeader")->setText(localized("giftsHelpHeader"));
        getTextField("TextDescription")->setText(localized("giftsHelpDesc"));
        setupButton("ButtonClose", &GiftsHelpWindow::closeWindowHandler, {}, {.sound = Sounds::none});
        setupButton("ButtonOk", &GiftsHelpWindow::onToGiftsClick, localized("giftsHelpToGfits"));
    }
    void onToGiftsClick() { WindowProvider::showWindow(Windows::MailNewsWindow, {{"open_for_tab", "mail"}}); }
};

}  // namespace wrenholt
