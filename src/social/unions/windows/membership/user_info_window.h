// A card of a player: who he is, and what his union is. From here the player visits him, or invites him to
// the own union. It is opened by UnionManager::openUserInfoWindow().
#pragma once

#include "economy/vip/windows/vip_control.h"
#include "social/neighbours/windows/user_portrait.h"
#include "social/unions/windows/membership/union_facts.h"
#include "ui/windows/ui_window.h"

namespace wrenholt {

class UserInfoWindow : public UIWindow {
public:
    UserInfoWindow()
        : UIWindow({.resourcePath = "windows/QZUserInfoWindow.json",
                    .needPlaySoundClose = false,
                    .needCloseWindowOnShadowClick = true}) {}

private:
    void initWindowResources() override;
    void initBeforeShow() override;
    void onRefreshWindow() override;

    void showUser();
    void showUnion();
    void visitUserFarm();
    void sendInviteToUnion();

    GameUser* user_ = nullptr;
    UserPortrait portrait_;
    ImageItem userUnionRole_;
    std::optional<VipControl> userVipLevel_;
    UnionFacts facts_{
        {.border = {128, 133}, .mask = {112, 117}, .background = {107, 112}, .image = {123, 128}}};
};

}  // namespace wrenholt
