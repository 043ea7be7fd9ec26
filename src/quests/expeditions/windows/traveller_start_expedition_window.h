// Presents an "expedition" before it is prepared: how hard it is, how long it takes and what it brings. Its
// button chooses it, if it can be chosen.
#pragma once

#include "quests/expeditions/expedition_window_data.h"
#include "quests/expeditions/windows/traveller_reward_icons.h"
#include "ui/controls/image_item.h"
#include "ui/controls/multipart_text_field.h"
#include "ui/controls/progress_bar_base.h"
#include "ui/windows/ui_window.h"
#include "ui/windows/window_part.h"

namespace wrenholt {

class CasualWindowPart : public WindowPart {
public:
    using WindowPart::WindowPart;

    void onSetup(TravellerExpeditionWindowData& data);

protected:
    void initResources() override;
    void onRefresh() override;

private:
    void onStartClick();

    tessel::Handle<TravellerExpeditionWindowData> data_;
    ImageItem isle_;
    std::optional<MultipartTextField> complexity_, duration_;
    TravellerRewardsPanel<TravellerStartExpeditionWindowRewardIcon> rewards_{*this, 3, {140, 120}};
};

// The grand one also tells how many of the others it still waits for.
class GrandioseWindowPart : public CasualWindowPart {
public:
    using CasualWindowPart::CasualWindowPart;

private:
    void initResources() override;
    void onRefresh() override;

    std::optional<ProgressBarBase> progressBar_;
};

class TravellerStartExpeditionWindow : public UIWindow {
public:
    TravellerStartExpeditionWindow()
        : UIWindow(
              {.resourcePath = "windows/TravellerStartExpeditionWindow.json", .needPlaySoundClose = false}) {}

private:
    void initWindowResources() override;
    void initBeforeShow() override;

    std::optional<CasualWindowPart> casual_;
    std::optional<GrandioseWindowPart> grandiose_;
};

}  // namespace wrenholt
