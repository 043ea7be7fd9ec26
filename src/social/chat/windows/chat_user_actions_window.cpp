/*
 * Offers what can be done about one chat user: visit, block or unblock, report, and two extra
 * actions for developers. The user is taken from the parameters before the window shows, and the
 * button handlers use that pointer without checking it. Refreshing decides which buttons are
 * active and whether the block button blocks or unblocks. Blocking, unblocking and reporting go to
 * ChatManager, but the tutor is answered with a dialog instead.
 */
#include "social/chat/windows/chat_user_actions_window.h"

#include "core/commands/done_at_home.h"
#include "core/startup/game_context.h"
#include "core/startup/shortcuts.h"
#include "guidance/cheats/cheat_manager.h"
#include "platform/login/api_manager.h"
#include "platform/users/game_user.h"
#include "quests/locations/location_manager.h"
#include "social/chat/chat_manager.h"
#include "tessel/data/format.h"
#include "tessel/font/markup.h"
#include "tessel/platform/device.h"
#include "ui/windows/message_box_util.h"
#include "ui/windows/ui_context.h"
#include "ui/windows/window_provider.h"

namespace wrenholt {

void ChatUserActionsWindow::initWindowResources() {
    using Window = ChatUserActionsWindow;
    setupButton("PermanentBanButton", &Window::blockPermanently, "Permanent Block");
    setupButton("CopyIdButton", &Window::copyId, localized("chat_user_action_copy_id"));
    setupButton("VisitFarmButton", &Window::visit, localized("chat_user_action_visit_farm"));
    setupButton("ReportButton", &Window::report, localized("chat_user_action_report"));
    setupButton("CloseButton", &Window::closeWindowHandler, localized("chat_user_action_cancel"));
}

void ChatUserActionsWindow::initBeforeShow() {
    user_ = parameters().get<GameUser*>("user", nullptr);
    // Without a user there is nothing to act on, so the window closes; the null check in
    // onRefreshWindow() covers a refresh in that state.
    if (!user_) return closeWindow();
    // Names are free text, so markup characters in them are escaped and show up as typed.
    getTextField("UserNameText")->setText(tessel::escapeMarkup(user_->fullName()));
}

void ChatUserActionsWindow::onRefreshWindow() {
    if (!user_) return;
    const bool isForDevelopers = player().isDeveloper && !user_->isTutor();
    getChild("PermanentBanButton")->setActive(isForDevelopers);
    getChild("CopyIdButton")->setActive(isForDevelopers);
    getChild("VisitFarmButton")->setActive(!user_->isSceneOwner());
    // One button has two roles. Its handler and its label are set together at each refresh, so
    // they can't disagree about the block.
    if (ChatManager::instance().isUserBlocked(user_->farmID()))
        setupButton("BlockInChatButton", &ChatUserActionsWindow::unblock,
                    localized("chat_user_action_unblock_in_chat"));
    else
        setupButton("BlockInChatButton", &ChatUserActionsWindow::block, blockText());
}

// Members always hear each other in their union's room.
std::string ChatUserActionsWindow::blockText() {
    if (ChatManager::instance().currentTab() == ChatManager::GENERAL_CHAT)
        return localized("chat_user_action_block_in_chat");
    return localized("chat_user_action_block_in_general");
}

void ChatUserActionsWindow::visit() {
    closeWindow();
    LocationManager::instance().viewFriendLocation(*user_);
}

// The foreman is nobody to be silenced, and says so.
void ChatUserActionsWindow::block() {
    // The tutor's dialog and a block that went through both end in closing the window; a command
    // held back by isOnlyDoneAtHome() returns early and leaves it open.
    if (user_->isTutor())
        WindowProvider::showVuzuvuDialogWindow(localized("chat_block_vuzuvu_text"));
    else if (isOnlyDoneAtHome(Command::BLOCK_USER_IN_CHAT))
        return;
    else
        ChatManager::instance().blockUser(user_->farmID());
    closeWindow();
}

void ChatUserActionsWindow::unblock() {
    if (isOnlyDoneAtHome(Command::UNBLOCK_USERS_IN_CHAT)) return;
    ChatManager::instance().unblockUsers(user_->farmID());
    closeWindow();
}

void ChatUserActionsWindow::report() {
    // The tutor is handled before the check for home, so his reply comes wherever the player is.
    if (user_->isTutor()) {
        closeWindow();
        return WindowProvider::showVuzuvuDialogWindow(localized("chat_report_vuzuvu_text"));
    }
    if (isOnlyDoneAtHome(Command::REPORT_CHAT_USER)) return;
    // The lambda keeps its own copy of the pointer: if the window gets another user before the
    // answer, the report still concerns the one named in the question.
    MessageBoxUtil::askAreYouSure(
        tessel::formatText(localized("chat_report_question"), tessel::escapeMarkup(user_->fullName())),
        whileAlive(this, [this, user = user_] { sendReport(*user); }));
}

void ChatUserActionsWindow::sendReport(const GameUser& user) {
    closeWindow();
    ChatManager::instance().reportUser(user);
    MessageBoxUtil::showMessage(localized("chat_report_sent"));
    // The support text carries the full name and the short id, while blocking works with the farm
    // id.
    GameContext::apiManager->platform->openSupportCenter(
        {}, tessel::formatText(localized("chat_report_message"), user.fullName(), user.shortID));
}

void ChatUserActionsWindow::copyId() {
    tessel::Device::instance().setClipboard(user_->shortID);
    closeWindow();
    UIContext::instance().showNotification(localized("copied"));
}

// Unlike the other actions, this one leaves the window open.
void ChatUserActionsWindow::blockPermanently() {
    CheatManager::instance().permanentBlockInChat(user_->farmID());
}

}  // namespace wrenholt
