// The bar along the bottom of the player's own estate: map, menu and offers at the left; friends, barn and
// shop at the right; between them, while he holds a tool, the way to put it down. Goods fly into the barn,
// and are listed over it.
//
// Of the menu and the friends at most one is unfolded, and neither is under a window.
#pragma once

#include "economy/drops/drop_targets.h"
#include "ui/controls/point_arrow.h"
#include "ui/hud/bottom/bottom_panel.h"
#include "ui/hud/bottom/friends_strip.h"
#include "ui/hud/bottom/game_menu.h"
#include "ui/hud/bottom/map_button.h"
#include "ui/hud/offers_strip.h"

namespace wrenholt {

class GuiBottomPanelHome final : public BottomPanel, public IBottomPanelResourceDropTarget {
public:
    GuiBottomPanelHome() : BottomPanel("GuiBottomPanelHome", "windows/QZGuiPanelBottomHome.json") {}

    void rearrangeGuiPanel() override;
    bool goBack() override;
    void updateGuiPanelsOnAction() override;
    void updateGuiOnChangeLocation() override;
    void refreshOffersPanel() override { offers_.refreshOffersPanel(); }
    void updateBadges() override;
    // The count is only of use for news: gifts are counted by their manager.
    void updateGiftNewsCounter(int count, bool isNews) override;
    void showShopDiscount();
    void hideShopDiscount();

    void collectStorageDrop(const std::string& itemName, int64_t quantity) override;
    Ref<IJXObject> storageMovie() const override { return storageButtonTarget_; }

    bool isFriendsPanelActive() const override { return friends_ && friends_->shows(FriendsTypes::Friends); }
    bool isNeighboursPanelActive() const override {
        return friends_ && friends_->shows(FriendsTypes::Neighbours);
    }

    // The arrow waits for a bar that is away, and never points at a hidden button.
    void accentOnShopButton() override { accentOn(shopButton_); }
    void accentOnStorageButton() override { accentOn(storageButton_); }
    void accentOnFriendsButton() override { accentOn(friends_ ? friends_->view() : nullptr); }
    void accentOnVideoButton() override { accentOn(videoButton_); }
    void accentOnChatButton() override { accentOn(chatButton_); }
    void accentOnGiftButton() override { accentInMenu("GiftButton"); }
    void accentOnNewsButton() override { accentInMenu("MailButton"); }
    void accentOnMiniGamesButton() override { accentInMenu("MiniGameButton"); }
    void accentOnCollectionsButton() override { accentInMenu("CollectionButton"); }
    void accentOnUnionButton() override { accentInMenu("UnionsButton"); }
    void accentOnRatesButton() override { accentInMenu("RateButton"); }

private:
    static constexpr Size VIDEO_ICON_IMAGE_SIZE{113, 100};

    void initPanel() override;
    void initLeftPanel();
    void showVideoIcon() const;
    void initRightPanel();
    void initCancelBanner();

    void updateRewardedVideoState() override;
    void updateCancelButton();
    void resetPanelVisibilities() const { hudSaleIcon_->setActive(shopDiscountVisible_); }

    void openMenuGamePanel();
    void openFriendsPanel();
    void foldAll() override;
    bool isUnfolded() const { return menu_ && (menu_->isOpen() || friends_->isUnfolded()); }
    void onFoldingChanged();

    void accentOn(const Ref<IJXObject>& button);
    void accentInMenu(std::string_view buttonName);
    void showAccent();
    void cleanUpArrow();

    Ref<IJXObject> storageButtonTarget_, hudSaleIcon_, videoButton_, gameMenuBadge_;
    Ref<IJXObject> offerPanelView_, userActionHelpContainer_;
    std::optional<FriendsStrip> friends_;
    std::optional<GameMenu> menu_;
    std::optional<MapButton> mapButton_;
    OffersStrip<> offers_{*this, OfferPanelType::BottomPanel, Orientation::Horizontal, {140, 120}};

    int newsCounter_ = 0;
    bool shopDiscountVisible_ = false;

    PointArrow helpPointArrow_{"GuiBottomHelpPointArrow"};
    Ref<IJXObject> awaitedAccent_;
};

}  // namespace wrenholt
