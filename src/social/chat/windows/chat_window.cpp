/*
 * Runs the chat window with its two tabs, each tied to a page of its own. Setup creates the pages,
 * then the tab row, whose change event leads to showTab(); that tells ChatManager about the tab
 * and activates the matching page. The unread counts live in ChatManager's rooms, and the tabs are
 * shown again whenever it announces a change while the window is open. Closing also closes the
 * windows opened from the chat and resets the counts.
 */
#include "social/chat/windows/chat_window.h"

#include "core/startup/game_context.h"
#include "core/startup/resolution_provider.h"
#include "core/startup/shortcuts.h"
#include "display/tweens/animation_factory.h"
#include "quests/tasks/task_manager.h"
#include "social/chat/chat_manager.h"
#include "ui/controls/button_animation_strategy.h"
#include "ui/windows/ui_layout_helper.h"
#include "ui/windows/window_provider.h"

namespace wrenholt {

// ---- A tab ----

void WinChatTabIcon::initResourcesIcon() {
    WrenholtWindowSimpleTabIcon::initResourcesIcon();
    redNotificationIcon_ = getChild("hud_red_badge");
    redNotificationText_ = getTextField("items_number_text");
}

void WinChatTabIcon::onRefresh() {
    WrenholtWindowSimpleTabIcon::onRefresh();
    redNotificationIcon_->setActive(data().needNotificationBadge());
    // The text is set only for a visible badge; a hidden one may keep its old number, which is
    // replaced before it shows again.
    if (data().needNotificationBadge()) redNotificationText_->setText(data().getNotificationMessage());
}

// ---- The window ----

ChatWindow::ChatWindow()
    : UIWindow({.resourcePath = "windows/QZChatWindowNew.json",
                .needPlaySoundClose = false,
                .hasShadow = false,
                .needDisableFieldOnShow = false,
                .needDisableGuiOnShow = false,
                .needHideGuiOnShow = false}) {}

void ChatWindow::initWindowResources() {
    setupButton("CloseButton", &ChatWindow::closeWindowHandler, {},
                {.sound = Sounds::none, .animation = std::make_shared<ButtonRightScaleAnimation>()});
    // Both pages must exist before the tab row can report a change, as showTab() dereferences both
    // optionals.
    chatPart_.emplace(*this, getChild("GeneralChatContainer")).init();
    unionChatPart_.emplace(*this, getChild("UnionChatContainer")).init();
    tabsPanel_.attachPanel(getChild("TabsPanelAnchor"));
    tabsPanel_.onTabChanged.add(this, &ChatWindow::showTab);
    tabsPanel_.show(tabs());
    ChatManager::instance().onNewMessageNotificationUpdate.add(this, [this] {
        // Changes that come while the window is closed are passed over here; onRefreshWindow()
        // builds the tabs anew from the current counts.
        if (isOpened()) tabsPanel_.show(tabs());
    });
}

std::vector<WindowTabData> ChatWindow::tabs() const {
    // A room with three new messages gives "3", one with none gives an empty text. The tabs hold
    // functions rather than finished texts, so the count is read when the badge asks for it.
    const auto countOf = [](RoomData& room) {
        return room.newMessages > 0 ? std::to_string(room.newMessages) : std::string();
    };
    return {{.tabText = localized("global_chat_tab"),
             .data = ChatManager::GENERAL_CHAT,
             .getNotificationMessage = [=] { return countOf(ChatManager::instance().generalRoom()); }},
            {.tabText = localized("unionChatTabName"),
             .data = ChatManager::UNION_CHAT,
             .getNotificationMessage = [=] { return countOf(ChatManager::instance().unionRoom()); }}};
}

void ChatWindow::initBeforeShow() {
    tabsPanel_.select(parameters().get("tab"));
}

void ChatWindow::onRefreshWindow() {
    tabsPanel_.show(tabs());
}

void ChatWindow::onWindowAddToScene() {
    TaskManager::instance().generateFakeEventAction("open_window", windowName());
}

// The manager is told first, as it decides where messages go.
void ChatWindow::showTab() {
    const std::string tab = tabsPanel_.selected();
    ChatManager::instance().onChangeChatTab(tab);
    // Both pages are set from the same tab value, so one goes off as the other comes on.
    chatPart_->setActive(tab == ChatManager::GENERAL_CHAT);
    unionChatPart_->setActive(tab == ChatManager::UNION_CHAT);
    tabsPanel_.refreshPageContent();
}

void ChatWindow::alignWindowPosition() {
    UIWindow::alignWindowPosition();
    const auto height = static_cast<float>(GameContext::resolutionProvider->screenScaleHeight());
    const Ref<IJXObject> topPart = getChild("BackgroundTopPart");
    constexpr float BACKGROUND_HEIGHT_BONUS = 94;  // its frame stands over the edges of the screen
    // A screen 1000 high gets a background of 1094, which reaches 47 beyond the upper and the
    // lower edge when centred.
    getChild("Background")->setHeight(height + BACKGROUND_HEIGHT_BONUS);
    // With a height of 1000 and a top part of 100, y is 450, so its upper edge meets the screen's
    // at 500. The pages then get the same height as their offset from the top.
    topPart->setY((height - topPart->height()) / 2);
    chatPart_->align(height, topPart->height());
    unionChatPart_->align(height, topPart->height());
    UiLayoutHelper::alignInSafeArea(loadedView(), ElementHorizontalPosition::LeftCorner,
                                    ElementVerticalPosition::Center, {});
}

void ChatWindow::executeShowAnimation() {
    // The end of the animation is what reports the window as shown, and whileAlive() ties that
    // callback to the window's life. Hiding works the same way.
    GameContext::animationFactory
        ->getAnimation(AnimationFactory::TYPE_CHAT_WINDOW_SHOW, showAnimationParameters())
        ->start(view(), whileAlive(this, [this] { onWindowShowComplete(); }));
}

void ChatWindow::executeHideAnimation() {
    GameContext::animationFactory
        ->getAnimation(AnimationFactory::TYPE_CHAT_WINDOW_HIDE, showAnimationParameters())
        ->start(view(), whileAlive(this, [this] { onWindowHideComplete(); }));
}

void ChatWindow::closeWindow(const Ref<IJXObject>& caller) {
    WindowProvider::closeWindow(Windows::BuyStickersWindow);
    WindowProvider::closeWindow(Windows::ChatUserActionsWindow);
    // The page is missing until initWindowResources() has run, and closing may be asked for
    // earlier.
    if (chatPart_) chatPart_->closeStickersPanel();
    // Asked before the base class closes the window: closing one that wasn't open must not wipe
    // counts the player hasn't seen.
    if (isOpened()) ChatManager::instance().resetNewMessages();
    UIWindow::closeWindow(caller);
}

}  // namespace wrenholt
