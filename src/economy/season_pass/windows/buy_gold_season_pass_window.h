// Sells the golden pass: what it brings, how long the season still runs, and its price in money or videos.
// What has no price has no button.
#pragma once

#include "economy/season_pass/windows/season_looks.h"
#include "ui/controls/multipart_text_field.h"
#include "ui/windows/ui_window.h"

namespace wrenholt {

class ShopItem;

class GoldSeasonPassRewardItemIcon : public GameItemIcon<const ItemMeta*> {
public:
    GoldSeasonPassRewardItemIcon()
        : GameItemIcon("windows/GoldSeasonPassRewardItemIcon.json", "GoldSeasonPassRewardItemIcon") {}

private:
    void initResourcesIcon() override { setImageHolder(getChild("RewardItemAnchor")); }
    void onRefresh() override;
};

class BuyGoldSeasonPassWindow : public UIWindow {
public:
    BuyGoldSeasonPassWindow()
        : UIWindow({.resourcePath = "windows/QZBuyGoldSeasonPassWindow.json", .needPlaySoundClose = false}) {}

private:
    void initWindowResources() override;
    void onRefreshWindow() override;
    void onWindowRemoveFromScene() override { timer_.stop(); }

    void showRealPrice(const ShopItem& pack);
    void showGamePrice(const ShopItem& pack);
    void showPrice(double amount, const std::string& iconUrl);
    void showVideoButton(const ShopItem& pack);
    void showSale(const ShopItem& pack);
    void buy();
    void watchVideo();

    InfiniteScrollablePanel<GoldSeasonPassRewardItemIcon> rewardsList_{*this, seasonList({1, 4}, {397, 400})};
    Ref<IJXObject> buyButton_, videoButton_;
    std::optional<MultipartTextField> textPrice_;
    ImageItem currencyIconImage_;
    DeadlineWatch timer_;
};

}  // namespace wrenholt
