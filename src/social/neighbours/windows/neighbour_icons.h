// The rows of the neighbours' window.
#pragma once

#include "social/neighbours/windows/user_portrait.h"
#include "ui/icons/game_item_icon_base.h"

namespace wrenholt {

class NeighbourRowBase : public GameItemIcon<GameUser*> {
public:
    using GameItemIcon::GameItemIcon;

    // By his name or one of his ids.
    static bool onFilter(std::string_view filterString, const GameUser* user);

protected:
    void initResourcesIcon() override;
    void onRefresh() override;

private:
    UserPortrait portrait_;
};

// Somebody of the circle, with the buttons for what he is to the player.
class NeighboursWindowIconType1 : public NeighbourRowBase {
public:
    NeighboursWindowIconType1()
        : NeighbourRowBase("windows/QZNeighboursWindowIconType1.json", "NeighboursWindowIconType1") {}

private:
    void initResourcesIcon() override;
    void onRefresh() override;

    void accept();
    void reject();
    void cancel();
    void remove();
    void visit();

    Ref<IJXObject> inactive_, accept_, disabledAccept_, reject_, cancel_, remove_, visit_;
};

// Somebody who is suggested.
class NeighboursWindowIconType2 : public NeighbourRowBase {
public:
    NeighboursWindowIconType2()
        : NeighbourRowBase("windows/QZNeighboursWindowIconType2.json", "NeighboursWindowIconType2") {}

private:
    void initResourcesIcon() override;
    void add();
};

}  // namespace wrenholt
