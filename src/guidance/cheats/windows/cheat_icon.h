// A button of the developer console.
#pragma once

#include <functional>

#include "ui/icons/game_item_icon_base.h"

namespace wrenholt {

struct CheatButton {
    std::string label;
    std::function<void()> action;
};

class CheatIcon : public GameItemIcon<CheatButton> {
public:
    CheatIcon() : GameItemIcon("windows/CheatIcon.json", "CheatIcon") {}

private:
    void onRefresh() override {
        setupButton("CheatButton", &CheatIcon::click, data().label, {.quickTaps = true});
    }
    void click() {
        const auto action = data().action;  // it may give this icon another one
        if (action) action();
    }
};

}  // namespace wrenholt
