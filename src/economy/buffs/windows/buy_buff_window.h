// Sells the "buff" for a choice of times, and tells how long its offer or its effect lasts. It closes by
// itself when the effect is over; after an offer it stays.
#pragma once

#include "economy/buffs/windows/buy_buff_option_icon.h"
#include "ui/controls/scrollbar_control.h"
#include "ui/panels/vertical_static_panel.h"
#include "ui/windows/ui_window.h"

namespace wrenholt {

class BuyBuffWindow final : public UIWindow {
public:
    static constexpr Size BUFF_ICON_SIZE{180, 180};
    static constexpr Vec2 BUY_OPTION_SIZE{915, 136};

    BuyBuffWindow()
        : UIWindow({.resourcePath = "windows/QZBuyBuffWindow.json", .needPlaySoundClose = false}) {}

    void closeWindow(const Ref<IJXObject>& caller = nullptr) override;

private:
    void initWindowResources() override;
    void initBeforeShow() override;
    void onRefreshWindow() override;
    void onWindowRemoveFromScene() override;

    void buildOptions();
    void updateTimers();

    BuffItemBase* buffData_ = nullptr;
    bool needShowInBuffsListAfterClose_ = false, needDropBuffIconAfterClose_ = false;
    bool wasActive_ = false;  // since the window opened
    ImageItem icon_;
    std::optional<VerticalStaticPanel<BuyBuffOptionIcon>> options_;
    std::optional<ScrollbarControl> scroll_;
};

}  // namespace wrenholt
