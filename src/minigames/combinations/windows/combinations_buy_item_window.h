// Sells one thing for the combinations games: a buff, a life, or a few more steps. For diamonds, for a video,
// or for what videos have brought.
//
//     showWindow(Windows::CombinationsBuyItemsWindow, {{"itemName", "combination_game_lives"},
//     {"itemQuantity", 1}});
#pragma once

#include "objects/model/item_meta.h"
#include "ui/windows/ui_window.h"

namespace wrenholt {

class CombinationsBuyItemWindow : public UIWindow {
public:
    CombinationsBuyItemWindow()
        : UIWindow(
              {.resourcePath = "windows/QZCombinationsBuyItemWindow.json", .needPlaySoundClose = false}) {}

private:
    void initWindowResources() override;
    void initBeforeShow() override;
    void onRefreshWindow() override;
    void onWindowRemoveFromScene() override;

    bool isSteps() const { return itemMeta_->itemName.starts_with("combination_game_steps"); }
    bool isLives() const;
    std::string_view wayToPay() const;
    int64_t stock() const;
    void buyForPremium();
    void buyForVideoItem();
    void viewStepsVideo();
    void viewItemVideo();

    const ItemMeta* itemMeta_ = &ItemMeta::none();
    int purchasedQuantity_ = 1;
    bool isPaid_ = false;              // for a life that is still to come
    bool isWatchingForSteps_ = false;  // they come with what the video brings
    int64_t stockBefore_ = 0;
    ImageItem itemImage_;
};

}  // namespace wrenholt
