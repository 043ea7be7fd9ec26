// A cell of the friends strip: somebody's photo, level and first name, or an empty place that asks for more
// friends. A tap on a friend opens the card from which the player visits him.
#pragma once

#include "ui/icons/game_item_icon_base.h"

namespace wrenholt {

class GameUser;

struct FriendPanelIconData {
    GameUser* user = nullptr;        // none for an empty place
    bool isNeighbour = false;        // it stands on the neighbours' tab
    bool isInvitablePlayer = false;  // the user could be asked to become one
};

class FriendPanelIcon final : public GameItemIcon<FriendPanelIconData> {
public:
    static constexpr float NORMAL_SIZE = 148, HOVER_SIZE = 152;

    FriendPanelIcon() : GameItemIcon("windows/QZFriendPanelIcon.json", "FriendItemIcon") {}

private:
    void initResourcesIcon() override;
    void onRefresh() override;
    void onMouseOver() override { showBackground(HOVER_SIZE, 1); }
    void onMouseOut() override { showBackground(NORMAL_SIZE, data().user ? 1 : 0); }
    void onMouseClick() override;

    bool showsVisitedFriend() const;
    void showElements();
    void showBackground(float size, float alpha) const;
    void askForMoreFriends() const;

    Ref<IJXObject> bg_, tutorAvatar_, avatar_, avatarNoImage_, noAvatar_, level_, buttonAddFriend_;
    Ref<TesselTextFieldJXObject> textLevel_, normalNameText_, hostNameText_;
};

// The first name, or "Your friend". Marks in it have no effect.
std::string shownFirstName(const GameUser& user);

}  // namespace wrenholt
