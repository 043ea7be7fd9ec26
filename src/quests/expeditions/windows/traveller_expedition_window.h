// An "expedition" on its way: how far it has come, and the radio by which the player hurries the traveller
// along in the first half. For diamonds it is back at once.
#pragma once

#include "quests/expeditions/expedition_window_data.h"
#include "ui/controls/image_item.h"
#include "ui/controls/progress_bar_base.h"
#include "ui/windows/ui_window.h"

namespace wrenholt {

class TravellerExpeditionWindow : public UIWindow {
public:
    static constexpr int64_t HURRY_UP_CHANGE_TEXT_DELAY_MS = 2000;
    static constexpr int VIDEO_ICON_IMAGE_WIDTH = 74, VIDEO_ICON_IMAGE_HEIGHT = 65;

    TravellerExpeditionWindow()
        : UIWindow({.resourcePath = "windows/TravellerExpeditionWindow.json", .needPlaySoundClose = false}) {}

private:
    void initWindowResources() override;
    void initBeforeShow() override { data_ = TravellerExpeditionWindowData::among(parameters()); }
    void onRefreshWindow() override;
    void onWindowRemoveFromScene() override;

    void onTimerUpdated();
    // One of the texts with this key and a number from 1 to that.
    void say(std::string_view key, int count);
    void onHurryUpClick();
    void onSpeedUpClickHandler();
    void speedUp();

    tessel::Handle<TravellerExpeditionWindowData> data_;
    ImageItem isle_;
    std::optional<ProgressBarBase> progressBar_;
    Ref<TesselTextFieldJXObject> line_;
    int64_t lastHurryUpClickTimeMs_ = -1;
};

}  // namespace wrenholt
