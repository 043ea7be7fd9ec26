// The traveller's map: the expeditions of the season, the time that is left of it, and its main reward. It
// is a page that any window can host, and the window that does so.
#pragma once

#include "quests/expeditions/windows/traveller_map_icons.h"
#include "ui/controls/multipart_text_field.h"
#include "ui/windows/edge_pins.h"
#include "ui/windows/ui_window.h"
#include "ui/windows/window_part.h"

namespace wrenholt {

class TravellerMapWindowPart : public WindowPart {
public:
    using WindowPart::WindowPart;

    // Goes on to the expedition that is chosen, if one is.
    void onTabSelected();
    void align() const;

private:
    void initResources() override;
    void onRefresh() override;
    void onRemoveFromScene() override { timer_.stop(); }
    bool needSubscribeForParentRefresh() const override { return false; }
    void showMainReward();

    std::optional<TravellerMapIconsContainer> iconsContainer_;
    std::optional<MultipartTextField> completedBinusesMultiPartText_;
    CountdownText timer_;
    ImageItem mainRewardImageItem_;
    EdgePins pins_;
};

class TravellerMapWindow : public UIWindow {
public:
    TravellerMapWindow()
        : UIWindow({.resourcePath = "windows/TravellerMapWindow.json", .needPlaySoundClose = false}) {}

    void alignWindowPosition() override;

private:
    void initWindowResources() override { page_.emplace(*this, loadedView()).init(); }
    void onRefreshWindow() override { page_->refresh(); }
    void onWindowAddToScene() override { page_->onTabSelected(); }

    std::optional<TravellerMapWindowPart> page_;
};

}  // namespace wrenholt
