// The bar along the bottom of another player's estate: whose it is at the left, the other friends and the way
// home at the right. What the player gains here flies to the button that leads home.
#pragma once

#include "ui/hud/bottom/bottom_panel.h"
#include "ui/hud/bottom/friends_strip.h"

namespace wrenholt {

class GuiBottomPanelFriend final : public BottomPanel {
public:
    GuiBottomPanelFriend() : BottomPanel("GuiPanelBottomFriend", "windows/QZGuiPanelBottomFriend.json") {}

    void updateGuiOnChangeLocation() override;
    void updateGuiPanelsOnAction() override;
    bool goBack() override;

    // Lets the next gift fly to the owner's photo.
    void getFriendIconPos() const;
    const Ref<IJXObject>& backHomeButtonBackground() const { return backHomeButtonBackground_; }

private:
    void initPanel() override;
    void initLeftPanel();
    void initRightPanel();
    void foldAll() override { friends_->fold(); }

    Ref<IJXObject> avatarAnchor_, defaultAvatarImage_, backHomeButtonBackground_;
    Ref<IJXObject> huntButton_;  // shows what to look for here
    ImageItem friendsImage_;
    std::optional<FriendsStrip> friends_;
};

}  // namespace wrenholt
