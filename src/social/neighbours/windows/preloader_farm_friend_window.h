// A friend, before the player sets out for his estate: who he is, and what he wishes for.
//
//     "friend"           the GameUser
//     "isOpenFromUnion"  is there if a window of the union has opened it
#pragma once

#include "economy/vip/windows/vip_control.h"
#include "social/neighbours/windows/preloader_farm_friend_icon.h"
#include "social/neighbours/windows/user_portrait.h"
#include "ui/panels/scrollable_panel.h"
#include "ui/windows/ui_window.h"

namespace wrenholt {

class PreloaderFarmFriendWindow : public UIWindow {
public:
    PreloaderFarmFriendWindow()
        : UIWindow({.resourcePath = "windows/PreloaderFarmFriendWindow.json", .needPlaySoundClose = false}) {}

    bool isActiveUser() const;

private:
    void initWindowResources() override;
    void initBeforeShow() override;
    void onRefreshWindow() override;

    void showFriend();
    std::vector<PreloaderFarmFriendIconData> wishes() const;
    void visit();
    void inviteToUnion();
    void openUserInfo();

    GameUser* friend_ = nullptr;
    Ref<IJXObject> inviteButton_, infoButton_;
    UserPortrait portrait_;
    std::optional<VipControl> vipControl_;
    ScrollablePanel<PreloaderFarmFriendIcon> panel_{
        *this, {.tableSize = {1, 4}, .itemsCellSize = {190, 270}, .scrollItemsCount = 1}};
};

}  // namespace wrenholt
