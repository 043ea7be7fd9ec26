/*
 * Fills the bar shown while the player visits someone else's estate. Setup builds the left and
 * right halves, writes the owner's details into them and enters last. A change of location writes
 * the details again for the new owner, while updateGuiPanelsOnAction refreshes what depends on the
 * state of play: the chat button, the hunt button and the strip's own buttons. The friends strip
 * is an optional that stays empty until the right half is built.
 */
#include "ui/hud/bottom/gui_bottom_panel_friend.h"

#include "core/startup/shortcuts.h"
#include "economy/gifts/gift_manager.h"
#include "minigames/hidden_decor/hidden_decor_game_manager.h"
#include "platform/users/social_profile.h"
#include "platform/users/user_manager.h"
#include "quests/locations/location_manager.h"
#include "tessel/font/markup.h"
#include "ui/windows/window_provider.h"

namespace wrenholt {
namespace {

// The strip gets these names as its layout, and initRightPanel uses some of them again to hook up
// the clicks and the slide, so the two cannot drift apart.
constexpr FriendsStripLayout VISITORS_STRIP{
    .folded = "ExpandFriendsPanelButtonBackground",
    .expandButton = "ExpandFriendsPanelButton",
    .unfolded = "FriendsPanel",
    .collapseButton = "CollapseFriendsPanelButton",
    .neighboursButton = "NeighboursButton",
    .tabsAnchor = "TabsAnchor",
    .listAnchor = "FriendsListAnchor",
    .expandBadge = {"NewFriendsNotificationPanel", "NewFriendsCountText"},
    .neighboursBadge = {"NewFriendsNotificationPanel", "NewFriendsCountText"},
    .noFriends = {"NoFriendsPanel", "ConnectNetworkText", "ConnectNetworkButton"},
    .noNeighbours = {"NoNeighboursPanel", "FindNeighboursText", "FindNeighboursButton"},
    .tabSize = {217, 77},
    .tabsCorrection = {-100, 0},
};

void onBackHomeButtonClickHandler() {
    LocationManager::instance().returnOnPlayerCurrentLocation();
}

}  // namespace

void GuiBottomPanelFriend::initPanel() {
    initHalves("NewMessageNotificationPanel", -617);
    initLeftPanel();
    initRightPanel();
    // The owner's details come after both halves because they need the avatar anchor and the
    // default image found by initLeftPanel.
    updateGuiOnChangeLocation();
    enter();
}

void GuiBottomPanelFriend::initLeftPanel() {
    addButton(
        "SettingsButton", [] { WindowProvider::showWindow(Windows::SettingsWindow); }, "settings",
        Align::LowerLeft);
    huntButton_ = addButton(
        "HuntButton", [] { WindowProvider::showWindow(Windows::HiddenDecorWindow); }, "hiddenTitle",
        Align::LowerLeft);
    getTextField("VisitingText")->setText(localized("visitingText"));
    avatarAnchor_ = getChild("AvatarAnchor");
    defaultAvatarImage_ = getChild("DefaultAvatarImage");
    // The default image gives way when a photo has loaded, so an owner whose photo does not arrive
    // keeps it.
    friendsImage_.onLoad.add(this, [this] { defaultAvatarImage_->setActive(false); });

    addToSlide("SettingsButton", -480);
    addToSlide("HuntButton", -480);
    addToSlide("FriendInfoPanel", -578);
}

// The click handlers dereference friends_ without a check, so the strip has to be in place before
// either button can be tapped.
void GuiBottomPanelFriend::initRightPanel() {
    friends_.emplace(*this, VISITORS_STRIP);
    expandFriendsPanelButtonView = addButton(
        VISITORS_STRIP.expandButton, [this] { friends_->unfold(); }, "UIFriendsWord", Align::UpperLeft);
    addButton(
        VISITORS_STRIP.collapseButton, [this] { friends_->fold(); }, "btnCancel");

    const auto home = addButton("BackHomeButton", onBackHomeButtonClickHandler, "btnHome", Align::UpperLeft);
    ButtonHelper::setupButtonLabel(home, localized("btnHome"));
    backHomeButtonBackground_ = getChild("BackHomeButtonBackground");

    slide_.add(backHomeButtonBackground_, {520, 0});
    addToSlide(VISITORS_STRIP.folded, 700);
}

void GuiBottomPanelFriend::updateGuiPanelsOnAction() {
    if (!isInitialized()) return;
    updateChatButton();
    huntButton_->setActive(HiddenDecorGameManager::instance().canHunt());
    friends_->updateButtons();
}

void GuiBottomPanelFriend::updateGuiOnChangeLocation() {
    const GameUser* owner = UserManager::instance().sceneOwner();
    // With no owner, or with the player himself as owner, the bar keeps what it showed before.
    if (!isInitialized() || !owner || owner->isPlayer()) return;
    // The default image comes back before the photo is asked for. Should onLoad fire within show,
    // the reverse order would lay it over the new photo.
    defaultAvatarImage_->setActive(true);
    friendsImage_.show(owner->profile().photoUrl(), avatarAnchor_);

    getTextField("LevelText")->setText(owner->levelString());
    getChild("LevelPanel")->setActive(!owner->levelString().empty());

    // The text field reads markup, so a last name holding such characters is escaped to appear as
    // typed. "Ann" and "Lee" take two lines; without a last name the line break is left out too.
    const std::string lastName = tessel::escapeMarkup(owner->profile().lastName());
    getTextField("UserNameText")->setText(shownFirstName(*owner) + (lastName.empty() ? "" : "\n" + lastName));
}

// The target is worked out once, at the call: an anchor at (100, 50, 0) gives (120, 90, 0), and a
// later move of the bar does not change it. The panel must be initialized, as the anchor is
// dereferenced.
void GuiBottomPanelFriend::getFriendIconPos() const {
    GiftManager::instance().endPoint = avatarAnchor_->getWorldPosition() + Vec3(20, 40, 0);
}

bool GuiBottomPanelFriend::goBack() {
    // The state is read before folding, which would change the answer. The test of friends_ also
    // keeps foldAll from touching a strip that is not built yet.
    const bool wasUnfolded = friends_ && friends_->isUnfolded();
    if (wasUnfolded) foldAll();
    return wasUnfolded;
}

}  // namespace wrenholt
