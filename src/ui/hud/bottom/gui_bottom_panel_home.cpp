/*
 * Runs the bar of the player's own estate. Setup builds both halves and the cancel banner, then
 * hooks up the accent arrow and enters. Menu and friends strip are opened and closed through three
 * methods that first change both and then call onFoldingChanged, which brings offers, task help
 * and layout into line. The arrow serves one button at a time: accentOn stores the request, and
 * showAccent carries it out at once or when the bar has arrived.
 */
#include "ui/hud/bottom/gui_bottom_panel_home.h"

#include "core/startup/game_context.h"
#include "core/startup/game_event_manager.h"
#include "core/startup/seasons_manager.h"
#include "core/startup/shortcuts.h"
#include "display/tools/user_action_base.h"
#include "display/world/world_3d.h"
#include "economy/gifts/gift_manager.h"
#include "economy/relics/windows/relics_common_window.h"
#include "platform/adverts/rewarded_video_manager.h"
#include "quests/help/task_help_controller.h"
#include "quests/locations/location_manager.h"
#include "ui/hud/hud_counter.h"
#include "ui/windows/ui_layout_helper.h"

namespace wrenholt {
namespace {

constexpr FriendsStripLayout HOME_STRIP{
    .folded = "friendsContracted",
    .expandButton = "expandFriendsButton",
    .unfolded = "friendsExpanded",
    .collapseButton = "contractFriendsButton",
    .neighboursButton = "neighboursButton1",
    .tabsAnchor = "anchorTabs",
    .listAnchor = "anchorFriends",
    .expandBadge = {"FriendsNotificationPanel", "FriendsNotificationText"},
    .neighboursBadge = {"IncomingFriendRequestsNotificationIcon", "IncomingFriendRequestsCountText"},
    .noFriends = {"noFriendsBlock", "txtConnect", "connectButton"},
    .noNeighbours = {"noNeighboursBlock", "textFindNeighbours", "findNeghboursButton"},
    .tabSize = {221, 77},
    .tabsCorrection = {-100, -4},
};

void onViewAdVideo() {
    RewardedVideoManager& videos = RewardedVideoManager::instance();
    // The button's visibility dates from the last update, so whether an advert can be viewed is
    // asked again at the tap.
    if (videos.canViewAd()) videos.viewAd("hud");
}

}  // namespace

void GuiBottomPanelHome::initPanel() {
    initHalves("NewMessageNotificationImage", -480);
    initLeftPanel();
    initRightPanel();
    initCancelBanner();
    // This picks up an accent that was requested while the bar was still away or moving.
    onShowHudCompleted.add(this, &GuiBottomPanelHome::showAccent);
    enter();
}

// The season may have turned meanwhile.
void GuiBottomPanelHome::updateGuiOnChangeLocation() {
    if (isInitialized()) showVideoIcon();
}

void GuiBottomPanelHome::showVideoIcon() const {
    ButtonHelper::setupButtonImage(videoButton_, SeasonsManager::instance().giveCorrectVideoIconPath(),
                                   VIDEO_ICON_IMAGE_SIZE);
}

void GuiBottomPanelHome::initLeftPanel() {
    videoButton_ = addButton("VideoButton", onViewAdVideo, "viewAdTooltipButtonNew");
    showVideoIcon();
    initPublisherButton(-650);
    mapButton_.emplace(getChild("MapButton"));

    menu_.emplace(*this);
    const auto opener = addButton(
        "dp_fp_menu_icon", [this] { openMenuGamePanel(); }, "uiTools");
    gameMenuBadge_ = opener->getChild("MenuNotificationPanel");
    addButton(
        "CloseGameMenuButton", [this] { foldAll(); }, "btnCancel");
    // Several texts on the left half share this name, so all of them are found and set. They carry
    // a mark, not a count.
    for (const Ref<IJXObject>& text : pnlLeft_->findAllChildsByName("MenuNotificationText"))
        text.as<TesselTextFieldJXObject>()->setText("!");

    offerPanelView_ = getChild("offer_panel");
    offers_.attach(offerPanelView_);
    refreshOffersPanel();

    addToSlide("MapButton", -500);
    addToSlide("dp_fp_menu_icon", -700);
    addToSlide("offer_panel", -700);
    addToSlide("VideoButton", -600);
}

void GuiBottomPanelHome::initRightPanel() {
    initShopButton("ShopButtonBack");
    hudSaleIcon_ = getChild("ShopSaleImage");
    initStorageButton();
    storageButtonTarget_ = getChild("StorageButtonTarget");
    ButtonHelper::setupButtonLabel(addButton("RelicsButton", RelicsCommonWindow::show),
                                   localized("uiRelicsCraftTitle"));

    // A tap in the middle of unfolding or folding is one too many.
    friends_.emplace(*this, HOME_STRIP);
    // Just the taps on these two buttons wait for the strip to come to rest. The menu's opener,
    // goBack and showAccent fold it without asking isMoving.
    const auto unfold = [this] {
        if (!friends_->isMoving()) openFriendsPanel();
    };
    const auto fold = [this] {
        if (!friends_->isMoving()) foldAll();
    };
    expandFriendsPanelButtonView =
        addButton(HOME_STRIP.expandButton, unfold, "UIFriendsWord", Align::UpperLeft);
    addButton(HOME_STRIP.collapseButton, fold, "btnCancel");

    addToSlide("ShopButtonBack", 520);
    addToSlide("RelicsButton", 520);
    addToSlide("StorageButtonBack", 720);
    addToSlide("StorageDropCollector", 900);
    addToSlide(HOME_STRIP.folded, 900);
}

void GuiBottomPanelHome::initCancelBanner() {
    userActionHelpContainer_ = getChild("web_user_action_cancel_help");
    getTextField("TextMessage")->setText(localized("userActionHelpText"));
    const auto button = addButton("web_user_action_cance_button",
                                  [] { GameContext::world3D->actionManager.setDefaultAction(); });
    ButtonHelper::setupButtonLabel(button, localized("btnCancel"), "button_action_cancel_text");
    GameContext::eventManager->onUserActionChanged.add(this, &GuiBottomPanelHome::updateCancelButton);
    // The event reports later changes, so a tool that is already in hand has to be read once here.
    updateCancelButton();
}

// The banner stands over what is unfolded.
void GuiBottomPanelHome::rearrangeGuiPanel() {
    if (!isInitialized()) return;
    BottomPanel::rearrangeGuiPanel();
    // The vertical offset is 320 while the menu or the strip is open and 12 otherwise. It depends
    // on isUnfolded, which is why onFoldingChanged lays the panel out again.
    UiLayoutHelper::alignElementPosition(userActionHelpContainer_, ElementHorizontalPosition::Center,
                                         ElementVerticalPosition::BottomCorner, 0, isUnfolded() ? 320 : 12,
                                         UiLayoutHelper::Paddings::fixed);
}

// ---- What it shows ----

void GuiBottomPanelHome::updateGuiPanelsOnAction() {
    if (!isInitialized()) return;
    friends_->updateButtons();
    getChild("RelicsButton")->setActive(RelicsCommonWindow::isAvailable());
    updateRewardedVideoState();
    resetPanelVisibilities();
    updateBadges();
    // Handing the stored news count back leaves it as it is and makes the badge read the number of
    // gifts afresh.
    updateGiftNewsCounter(newsCounter_, true);
    updateChatButton();
}

void GuiBottomPanelHome::updateBadges() {
    if (!isInitialized()) return;
    // Both badges follow the same question, whether a new location is available. The map button
    // asks it in its own update, where it also starts or stops the shaking.
    gameMenuBadge_->setActive(LocationManager::instance().isAvailableNewLocation());
    mapButton_->update();
}

// With 3 news and 2 gifts the badge shows 5. A call with count 9 and isNews false ignores the 9
// and adds the gifts the manager now has to the same 3. News that arrives before the menu is built
// is kept for a later update.
void GuiBottomPanelHome::updateGiftNewsCounter(int count, bool isNews) {
    if (isNews) newsCounter_ = count;
    if (menu_) menu_->showMailCount(GiftManager::instance().giftCount() + newsCounter_);
}

void GuiBottomPanelHome::updateRewardedVideoState() {
    if (videoButton_)
        videoButton_->setActive(RewardedVideoManager::instance().canViewAd() && isVideoEnable());
}

void GuiBottomPanelHome::updateCancelButton() {
    // Without a world there is no tool to put down, and the banner is hidden.
    const UserActionBase* tool =
        GameContext::world3D ? GameContext::world3D->actionManager.currentAction() : nullptr;
    userActionHelpContainer_->setActive(tool && tool->needShowCancelMovie());
}

void GuiBottomPanelHome::showShopDiscount() {
    // The flag is stored because updateGuiPanelsOnAction sets the sale icon from it again;
    // switching the icon alone would last until that next refresh.
    shopDiscountVisible_ = true;
    resetPanelVisibilities();
}

void GuiBottomPanelHome::hideShopDiscount() {
    shopDiscountVisible_ = false;
    resetPanelVisibilities();
}

void GuiBottomPanelHome::collectStorageDrop(const std::string& itemName, int64_t quantity) {
    BottomPanel::collectStorageDrop(itemName, quantity);
    // A quantity of zero or less still reaches the base class but does not make the button bounce.
    if (storageButton_ && quantity > 0) bounceTween(storageButton_);
}

// ---- What unfolds ----

void GuiBottomPanelHome::openMenuGamePanel() {
    // Folding the friends first keeps the rule that at most one of the two is open.
    // openFriendsPanel does the same the other way round.
    friends_->fold();
    menu_->setOpen(true);
    onFoldingChanged();
}

void GuiBottomPanelHome::openFriendsPanel() {
    menu_->setOpen(false);
    friends_->unfold();
    onFoldingChanged();
}

void GuiBottomPanelHome::foldAll() {
    helpPointArrow_.hide();
    // With nothing unfolded, the arrow is hidden but an accent still waiting for the bar survives.
    // When something does fold, onFoldingChanged drops that request as well.
    if (!isUnfolded()) return;
    menu_->setOpen(false);
    friends_->fold();
    onFoldingChanged();
}

bool GuiBottomPanelHome::goBack() {
    const bool wasUnfolded = isUnfolded();
    foldAll();
    return wasUnfolded;
}

// Call this after both the menu and the strip have their new state, since each step here reads
// isUnfolded or rests on it. The offers give up their place while either is open.
void GuiBottomPanelHome::onFoldingChanged() {
    cleanUpArrow();
    offerPanelView_->setActive(!isUnfolded());
    isUnfolded() ? TaskHelpController::onBottomPanelOpened() : TaskHelpController::onBottomPanelClosed();
    rearrangeGuiPanel();
}

// ---- The arrow ----

void GuiBottomPanelHome::accentOn(const Ref<IJXObject>& button) {
    // A new request replaces the old one even if it comes to nothing: a null or inactive button
    // clears the arrow and leaves none waiting.
    cleanUpArrow();
    if (!button || !button->active()) return;
    awaitedAccent_ = button;
    if (slide_.isAtRest()) showAccent();
}

void GuiBottomPanelHome::accentInMenu(std::string_view buttonName) {
    accentOn(isInitialized() ? getChild(buttonName) : nullptr);
}

void GuiBottomPanelHome::showAccent() {
    // The request is moved into a local first, because opening the menu leads through
    // onFoldingChanged to cleanUpArrow, which clears awaitedAccent_ and hides the arrow. For the
    // same reason the arrow is shown last. An accent on the gift button with the menu folded thus
    // opens the menu, then points.
    const Ref<IJXObject> button = std::exchange(awaitedAccent_, nullptr);
    if (!button) return;
    if (menu_->has(button) && !menu_->isOpen()) openMenuGamePanel();
    helpPointArrow_.showOnToDisplayElement(button, AlignPointArrow::Top, {.untilTap = true});
}

void GuiBottomPanelHome::cleanUpArrow() {
    awaitedAccent_ = nullptr;
    helpPointArrow_.hide();
}

}  // namespace wrenholt
