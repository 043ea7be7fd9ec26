// The developer console: buttons for what is often needed, as the setting "cheat_config" lists it, and
// fields to type the rest into. Its texts are English in every language.
#pragma once

#include <deque>

#include "guidance/cheats/windows/cheat_icon.h"
#include "ui/controls/text_input.h"
#include "ui/panels/infinite_scrollable_panel.h"
#include "ui/windows/ui_window.h"

namespace wrenholt {

class CheatWindow : public UIWindow {
public:
    CheatWindow() : UIWindow({.resourcePath = "windows/CheatWindow.json", .needPlaySoundClose = false}) {}

private:
    using Buttons = std::vector<CheatButton>;

    void initWindowResources() override;
    void onRefreshWindow() override;
    void onWindowRemoveFromScene() override { tell({}); }

    void addInput(const std::string& name, const std::string& placeholder);
    void perform();
    void tell(const std::string& text) { getTextField("InfoText")->setText(text); }

    void addModeButtons(Buttons& buttons);
    void addGainButtons(Buttons& buttons);
    void addFieldButtons(Buttons& buttons);
    void addItemButtons(Buttons& buttons);

    std::deque<TextInput> inputs_;  // the command, and its arguments
    InfiniteScrollablePanel<CheatIcon> buttons_{*this,
                                                {.orientation = Orientation::Horizontal,
                                                 .tableSize = {5, 3},
                                                 .itemsCellSize = {376, 77},
                                                 .scrollItemsCount = 5}};
};

}  // namespace wrenholt
