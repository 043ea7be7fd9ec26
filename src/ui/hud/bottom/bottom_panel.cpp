/*
 * Builds the shared controls of a bar from its layout and hands those that must make way to the
 * slide, which takes them out for a window and brings them back afterwards. initHalves() has to
 * run first, since it fills in the chat button, the badge and the drop collector that other
 * methods use. enter() has to run last, since it places the halves and brings the bar into line
 * with the windows open by then. A storage drop, a reload or a chat popup that comes before
 * initHalves() finds its member empty and does nothing.
 */
#include "ui/hud/bottom/bottom_panel.h"

#include "core/commands/game_action_processor.h"
#include "core/startup/game_context.h"
#include "core/startup/scene.h"
#include "core/startup/shortcuts.h"
#include "platform/login/api_manager.h"
#include "platform/users/game_user.h"
#include "platform/wrappers/social_api_wrapper.h"
#include "social/chat/chat_manager.h"
#include "ui/controls/popup_notifications.h"
#include "ui/windows/ui_context.h"
#include "ui/windows/ui_layout_helper.h"
#include "ui/windows/window_provider.h"
#include "ui/windows/windows_manager.h"

namespace wrenholt {

void BottomPanel::initHalves(std::string_view chatBadgeName, float stopActionsWay) {
    pnlLeft_ = getChild("LeftPanel");
    pnlRight_ = getChild("RightPanel");

    // The chat would lie over what is unfolded.
    const auto openChat = [this] {
        foldAll();
        ChatManager::openChatWindow(ChatManager::GENERAL_CHAT);
    };
    chatButton_ = addButton("ChatButton", openChat, "uiChat");
    chatBadge_ = {chatButton_->getChild(chatBadgeName), "NewMessageCountText"};
    slide_.add(chatButton_, {-480, 0});
    ChatManager::instance().onNewMessage.add(this, [this](const MessagePointer& message) {
        // More than one bar may be subscribed, so only the current one reacts, and not while the
        // chat window already shows the message. Messages from blocked users are left out.
        const bool isInSight = UIContext::instance().currentBottomHUD == this &&
                               !WindowsManager::instance().hasOpenedWindow(Windows::ChatWindow);
        if (isInSight && !ChatManager::instance().isUserBlocked(message->user->farmID()))
            popupChatMessage(message->getMessageGuiPopupText());
    });

    stopActionsButton_ = addButton(
        "StopActionsButton", [] { GameActionProcessor::instance().stopGameActions(); }, "btnCancel");
    stopActionsButton_->setActive(false);
    slide_.add(stopActionsButton_, {stopActionsWay, 0});

    const auto dropList = getTextField("StorageDropCollector");
    dropList->setEnable(false);
    dropCollector_.emplace(dropList);
}

void BottomPanel::initPublisherButton(float way) {
    const auto button = addButton("PublisherButton",
                                  [] { GameContext::apiManager->social()->openPublisherDocument("legal"); });
    ButtonHelper::setupButtonLabel(button, localized("btnPublisher"));
    // The button is set up and joins the slide on every platform, but is visible on this one only.
    button->setActive(GameContext::apiManager->gamePlatform() == GamePlatform::_MB_);
    slide_.add(button, {way, 0});
}

void BottomPanel::initShopButton(std::string_view name) {
    shopButton_ = addButton(
        name, [] { WindowProvider::showWindow(Windows::GameShopWnd); }, "shop", Align::UpperLeft);
    ButtonHelper::setupButtonLabel(shopButton_, localized("shop"));
}

void BottomPanel::initStorageButton() {
    storageButton_ = addButton(
        "StorageButton", [] { WindowProvider::showWindow(Windows::StorageWindow); }, "uiInventory",
        Align::UpperLeft);
    ButtonHelper::setupButtonLabel(storageButton_, localized("uiInventory"));
}

Ref<IJXObject> BottomPanel::addButton(std::string_view name, std::function<void()> onClick,
                                      std::string_view hintKey, Align align) {
    const Ref<IJXObject> button = getChild(name);
    ButtonHelper::setupButton(button, this, std::move(onClick));
    // Without a key there is no tooltip at all, rather than one with an empty text.
    if (!hintKey.empty()) setTooltip(button, localized(hintKey), {align});
    return button;
}

// A window may have opened while the layout was on its way.
void BottomPanel::enter() {
    rearrangeGuiPanel();
    updateGuiPanelsOnAction();
    animateGuiOnWindowsChanges(Scene::hidesPanels());
}

void BottomPanel::rearrangeGuiPanel() {
    constexpr auto bottom = ElementVerticalPosition::BottomCorner;
    UiLayoutHelper::alignInSafeArea(pnlLeft_, ElementHorizontalPosition::LeftCorner, bottom, {4, 2});
    UiLayoutHelper::alignInSafeArea(pnlRight_, ElementHorizontalPosition::RightCorner, bottom, {6, 1});
}

void BottomPanel::animateGuiOnWindowsChanges(bool windowOpened) {
    // Folds whenever moveTo() returns true, in both directions, so nothing is still unfolded when
    // the bar comes back.
    if (slide_.moveTo(windowOpened ? HudSlide::Place::out : HudSlide::Place::in)) foldAll();
}

void BottomPanel::resetOnReload() {
    if (dropCollector_) dropCollector_->reset();
}

void BottomPanel::collectStorageDrop(const std::string& itemName, int64_t quantity) {
    // Only gains are listed: a quantity of 0 or below is ignored.
    if (dropCollector_ && quantity > 0) dropCollector_->collect(itemName, quantity);
}

void BottomPanel::updateChatButton() const {
    const ChatManager& chat = ChatManager::instance();
    // Needs initHalves() to have run, as the badge and the button are used here without a test.
    chatBadge_.show(chat.chatNewMessages());
    chatButton_->setActive(chat.isChatSupported());
}

void BottomPanel::popupChatMessage(const std::string& text) {
    // Messages that come while a popup is still there are dropped, not queued: of three in quick
    // succession only the first floats up.
    if (!chatButton_ || chatPopup_ || text.empty()) return;
    chatPopup_ = PopupNotifications::CreateAndShow(text, Vec2(0), chatButton_, 0, 0.7f);
}

}  // namespace wrenholt
