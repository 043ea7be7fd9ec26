/*
 * Shows friends or neighbours in a row of cells and animates between the folded button and the
 * unfolded block. A change of tab, news about friends or neighbours and an unfolding all lead to
 * refreshFriendsPanel(), which chooses between the cells and a notice for the selected tab.
 * isUnfolded_ holds what was asked for last and changes before the animation starts, while the
 * tween on unfolded_ tells whether the row still moves. Both have to be looked at to know what is
 * on the screen.
 */
#include "ui/hud/bottom/friends_strip.h"

#include "core/config/static_config.h"
#include "core/startup/game_context.h"
#include "core/startup/game_event_manager.h"
#include "core/startup/shortcuts.h"
#include "display/tweens/jx_tween.h"
#include "platform/login/api_manager.h"
#include "platform/users/game_user.h"
#include "social/neighbours/windows/neighbours_window.h"
#include "ui/windows/message_box_util.h"
#include "ui/windows/window_provider.h"

namespace wrenholt {
namespace {

void openFriendsWindow() {
    if (player().isSceneOwner()) return WindowProvider::showWindow(Windows::NeighboursWindow);
    MessageBoxUtil::showMessage(localized("cant_show_neighbours_window"));
}

void findNeighbours() {
    // Away from the player's own farm openFriendsWindow() only shows its message, so the refusal
    // is the same for both buttons.
    if (!player().isSceneOwner()) return openFriendsWindow();
    WindowProvider::showWindow(Windows::NeighboursWindow, {{"tab", NeighboursWindowTabs::TAB_SEARCH}});
}

void connectSocialFriends() {
    WindowProvider::showWindow(Windows::SettingsWindow);
}

// Where there can be no network, the foreman is everybody's neighbour.
bool hasNeighbours() {
    const PlatformApiWrapper& platform = *GameContext::apiManager->platform;
    return !NeighborsManager::instance().gameNeighbours().empty() ||
           (platform.isOnlyNoneSocialPlatform() && !platform.isOnlyOneSocialPlatform());
}

}  // namespace

FriendPanelTabIcon::FriendPanelTabIcon()
    : WrenholtWindowSimpleTabIcon("windows/QZFriendPanelTabIcon.json", "FriendPanelTabIcon",
                                  {.scaleFactor = Vec3(1),
                                   .resize = false,
                                   .select = "Selected",
                                   .selectText = "TextSelected",
                                   .off = "Normal",
                                   .offText = "TextNormal"}) {}

// Members are built in the order of their declaration in the class. folded_ and unfolded_ must
// stay declared ahead of the buttons and badges that are looked up in them.
FriendsStrip::FriendsStrip(IParentPanel& host, const FriendsStripLayout& layout)
    : folded_(host.resourceView()->getChild(layout.folded)),
      expandButton_(folded_->getChild(layout.expandButton)),
      unfolded_(host.resourceView()->getChild(layout.unfolded)),
      collapseButton_(unfolded_->getChild(layout.collapseButton)),
      expandBadge_(expandButton_->getChild(layout.expandBadge.view), layout.expandBadge.text),
      neighboursBadge_(unfolded_->getChild(layout.neighboursBadge.view), layout.neighboursBadge.text),
      friendsPanelTabs_(host, {.tableSize = {1, 2},
                               .itemsCellSize = layout.tabSize,
                               .panelCorrection = layout.tabsCorrection,
                               .scrollItemsCount = 1,
                               .name = "scrollFriendsPanelTabs"}),
      friendsPanel_(host, {.orientation = Orientation::Horizontal,
                           .tableSize = {1, FRIENDS_PANEL_ITEMS_COUNT},
                           .itemsCellSize = {150, 186},
                           .deltaPosition = {-2, 3}}) {
    // Matches isUnfolded_, which starts as false.
    unfolded_->setActive(false);
    ButtonHelper::setupButtonLabel(expandButton_, localized("UIFriendsWord"));
    initNeighboursButton(host, unfolded_->getChild(layout.neighboursButton));
    noFriendsBlock_ = initNotice(layout.noFriends, "connect_social_network", "btn_connect_social_network",
                                 connectSocialFriends);
    noNeighboursBlock_ = initNotice(layout.noNeighbours, "find_neighbours_text_message",
                                    "app_promo_find_neighbours_task", findNeighbours);

    friendsPanel_.attachPanel(unfolded_->getChild(layout.listAnchor));
    friendsPanelTabs_.attachPanel(unfolded_->getChild(layout.tabsAnchor));
    friendsPanelTabs_.onTabChanged.add(this, [this] {
        // Only a change of tab asks for the first page; an update that comes from an event
        // doesn't.
        refreshFriendsPanel();
        friendsPanel_.resetPage();
    });
    // Comes after the notices and the list are in place, because a tab that gets selected here may
    // call refreshFriendsPanel(), which uses them all.
    showTabs();

    GameEventManager& events = *GameContext::eventManager;
    events.onAllSocialFriednsLoaded.add(this, &FriendsStrip::refreshFriendsPanel);
    events.onNeighboursUpdated.add(this, &FriendsStrip::refreshFriendsPanel);
    events.onNeighboursUpdated.add(this, &FriendsStrip::updateButtons);
}

void FriendsStrip::initNeighboursButton(IParentPanel& host, const Ref<IJXObject>& button) {
    // Where adding by ID is disabled, the button is hidden and gets neither a handler nor a
    // tooltip.
    if (StaticConfig::instance().disableIDsFriendsAdding) return button->setActive(false);
    ButtonHelper::setupButton(button, this, [] { openFriendsWindow(); });
    host.setTooltip(button, localized("nw_title"), {Align::UpperRight});
}

Ref<IJXObject> FriendsStrip::initNotice(const FriendsStripLayout::Notice& notice, std::string_view textKey,
                                        std::string_view buttonKey, void (*onClick)()) {
    const Ref<IJXObject> block = unfolded_->getChild(notice.view);
    block->getChild<TesselTextFieldJXObject>(notice.text)->setText(localized(textKey));
    ButtonHelper::setupButton(
        block->getChild(notice.button), this, [onClick] { onClick(); }, localized(buttonKey));
    return block;
}

void FriendsStrip::showTabs() {
    std::vector<WindowTabData> tabs;
    for (const FriendsTypes tab : NeighborsManager::getFriendsPanelTabs())
        tabs.push_back({localized(tab == FriendsTypes::Friends ? "UIFriendsWord" : "UINeighboursWord"), tab});
    friendsPanelTabs_.show(std::move(tabs));
}

void FriendsStrip::updateButtons() {
    // The folded block stays visible as long as the row moves in either direction, and is hidden
    // only when the row stands unfolded.
    folded_->setActive(!isUnfolded_ || isMoving());
    const auto requests = std::ssize(NeighborsManager::instance().incomingRequests());
    expandBadge_.show(requests);
    neighboursBadge_.show(requests);
}

// ---- The list ----

void FriendsStrip::refreshFriendsPanel() {
    const bool isNeighbours = currentFriendTab() == FriendsTypes::Neighbours;
    // Each tab can lack one thing: the neighbours' tab a neighbour, the friends' tab a network. So
    // at most one of the two notices is shown.
    const bool lacksNeighbours = isNeighbours && !hasNeighbours();
    const bool lacksNetwork =
        !isNeighbours && GameContext::apiManager->socialPlatform() == SocialPlatform::NONE;
    // With adding by ID disabled, the neighbours' tab ends without empty places, while the
    // friends' tab keeps its own.
    const bool mayAdd = !isNeighbours || !StaticConfig::instance().disableIDsFriendsAdding;

    noNeighboursBlock_->setActive(lacksNeighbours);
    noFriendsBlock_->setActive(lacksNetwork);
    friendsPanel_.setScrollEnabled(!lacksNetwork);
    friendsPanel_.show(
        getItemsData(mayAdd && !lacksNeighbours && !lacksNetwork ? EmptyPlaces::yes : EmptyPlaces::no));
    // Without a neighbour the whole list is hidden, and shows() is then false for that tab.
    // Without a network the list stays, but can't be scrolled.
    friendsPanel_.setActive(!lacksNeighbours);
}

std::vector<FriendPanelIconData> FriendsStrip::getItemsData(EmptyPlaces emptyPlaces) const {
    const NeighborsManager& neighbours = NeighborsManager::instance();
    const bool isNeighbour = currentFriendTab() == FriendsTypes::Neighbours;
    std::vector<FriendPanelIconData> cells;
    for (GameUser* user :
         isNeighbour ? neighbours.sortedNeighbours() : neighbours.sortedSocialFriendsAndVuzuvu())
        cells.push_back({user, isNeighbour});
    // Fills up to whole pages of 5 with at least one empty place: 7 users give (7 / 5 + 1) * 5 =
    // 10 cells, 5 users also give 10, and none give 5.
    if (emptyPlaces == EmptyPlaces::yes)
        cells.resize((cells.size() / FRIENDS_PANEL_ITEMS_COUNT + 1) * FRIENDS_PANEL_ITEMS_COUNT,
                     {.isNeighbour = isNeighbour});
    return cells;
}

// ---- Unfolding and folding ----

bool FriendsStrip::isMoving() const {
    // Unfolding and folding both animate unfolded_, so a tween on it means either of them.
    return JXTween::isTweening(unfolded_);
}

void FriendsStrip::unfold() {
    if (std::exchange(isUnfolded_, true)) return;
    WindowProvider::closeWindow(Windows::ChatWindow);  // it would lie over the first of them
    // A tween that is stopped reports its end, and the end of fold() hides the block. It is
    // therefore stopped before the block is shown below; in the other order the row would vanish.
    JXTween::killAllOf(unfolded_);
    refreshFriendsPanel();
    expandButton_->setActive(false);
    collapseButton_->setActive(true);
    unfolded_->setActive(true);
    // The folded block goes only when the row is fully there. whileAlive() drops the callback if
    // the strip is gone by then.
    JXTween::to(unfolded_, 0.4f)
        .scale(0.85f, 1, EaseType::easeOutBack)
        .alpha(0.5f, 1, EaseType::easeOutBack)
        .onComplete(whileAlive(this, [this] { folded_->setActive(false); }));
}

void FriendsStrip::fold() {
    if (!std::exchange(isUnfolded_, false)) return;
    // Stopped before folded_ is shown again, for the end of unfold() hides it.
    JXTween::killAllOf(unfolded_);
    collapseButton_->setActive(false);
    expandButton_->setActive(true);
    folded_->setActive(true);
    // Captures the block and not the strip, so the block is still hidden at the end if the strip
    // is destroyed during the fade.
    JXTween::to(unfolded_, 0.2f).alpha(1, 0).onComplete([view = unfolded_] { view->setActive(false); });
}

}  // namespace wrenholt
