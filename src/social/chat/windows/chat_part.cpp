/*
 * Runs a page of the chat: it sends what the player writes, takes in what arrives and keeps the
 * message list in step with the room. News of messages and connections ends in display, which
 * starts the list anew or just lets it show what waits, and does so only while the page is seen.
 * Until then the news is kept in fields and in the queue of the list. The union's page shares this
 * code, but names another room and hides the button for invitations.
 */
#include "social/chat/windows/chat_part.h"

#include "core/data/string_helper.h"
#include "core/startup/shortcuts.h"
#include "core/time/timer_helper.h"
#include "platform/users/game_user.h"
#include "social/chat/chat_manager.h"
#include "tessel/base/clock.h"
#include "tessel/data/format.h"
#include "ui/controls/button_animation_strategy.h"
#include "ui/controls/popup_notifications.h"
#include "ui/windows/message_box_util.h"

namespace wrenholt {
namespace {

int64_t secondNow() {
    return tessel::Clock::instance().utc() / 1000;
}

}  // namespace

void ChatPart::initResources() {
    low_ = getChild("LowIconBlock");
    stickersContainer_ = getChild("StickersContainer");
    usersOnline_ = getTextField("UsersOnlineText");
    messages_.attach(getChild("ChatContent"), getChild("ChatMaskContainer"), getChild("ChatScrollbar"));

    getTextField("PlaceholderText")->setText(localized("chat_input_message"));
    input_.emplace(getTextField("InputText"), getChild("Placeholder"), nullptr,
                   MessageItemData::MOST_LETTERS);
    input_->onValueChanged.add(this, [this](const std::string& text) {
        const std::string sent = StringHelper::deleteSurrogateSymbol(text);
        if (sent != text) input_->setText(sent);
    });
    input_->onEnter.add(this, [this] {
        sendText();
        const auto typeOn = [this] { getTextField("InputText")->select(); };
        TimerHelper::setTimeout(whileAlive(this, typeOn), 0);  // the key has ended the typing by then
    });

    const ButtonSettings look{.sound = Sounds::none,
                              .animation = std::make_shared<Button2FramesAnimation>("chat_button_not_active",
                                                                                    "chat_button_active")};
    sendButton_ = setupButton("SendMessageButton", &ChatPart::sendText, {}, look);
    setupButton("StickersButton", &ChatPart::openCloseStickers, {}, look);
    const Ref<IJXObject> invite = setupButton("UnionButton", &ChatPart::sendUnion, {}, look);
    setTooltip(invite, localized("chat_invite_to_union_hint"), {.align = Align::UpperRight});
    stickers_.attachPanel(getChild("StickersListAnchor"));
    closeStickersPanel();

    ChatManager& chat = ChatManager::instance();
    const auto ifOurs = [this](const std::string& roomId) {
        if (roomId == room().id || room().id == FakeUnionRoomData::ID) onConnectionChanged();
    };
    chat.onDisconnect.add(this, ifOurs);
    chat.onConnect.add(this, ifOurs);
    chat.onUsersChanged.add(this, [this] { showUsersOnline(); });
    chat.onNewMessage.add(this, &ChatPart::onReceiveMessage);
    chat.onStickerSent.add(this, &ChatPart::closeStickersPanel);
}

RoomData& ChatPart::room() const {
    return ChatManager::instance().generalRoom();
}

void ChatPart::align(float height, float top) {
    movie()->setHeight(height);
    // Positions are counted from the middle. With a height of 1000, a top of 100 and a low block
    // of 80, the mask is 820 high and stands at -10. It so reaches from 400 down to -420, where
    // the block begins.
    const float low = low_->height(), seen = height - top - low;
    low_->setY((low - height) / 2);
    stickersContainer_->setY(low + (stickersContainer_->height() - height) / 2);
    const Ref<IJXObject> mask = getChild("ChatMaskContainer"), bar = getChild("ChatScrollbar");
    for (const Ref<IJXObject>& view : {mask, bar})
        view->setY((low - top) / 2);
    mask->setHeight(seen);
    constexpr float BAR_MARGINS = 24;
    bar->setHeight(seen - BAR_MARGINS);
    bar->getChild("Back")->setHeight(bar->height());
    messages_.showNewest();
}

// ---- When it is seen ----

void ChatPart::onAddToScene() {
    isSeen_ = true;
    display();
}

void ChatPart::onRemoveFromScene() {
    isSeen_ = false;
    messages_.pause();
}

void ChatPart::onRefresh() {
    if (!isSeen_) return;
    stickersContainer_->setActive(stickersContainerOpened_);
    if (stickersContainerOpened_) stickers_.show(ChatManager::instance().stickersConfigData());
    display();
}

void ChatPart::showUsersOnline() const {
    usersOnline_->setText(tessel::formatText(localized("users_online_text"), room().usersOnline()));
}

// ---- Messages ----

void ChatPart::display() {
    showUsersOnline();
    if (!isSeen_) return;
    ChatManager& chat = ChatManager::instance();
    // Stands after the check, so that a page which isn't seen doesn't mark its room as read.
    chat.markRead(room());
    // A change of the blocked users also concerns messages that are drawn already, so adding new
    // ones would not be enough.
    if (needFullHistory_ || shownRoom_ != room().id || shownBlocked_ != chat.blockedUsers()) startAnew();
    messages_.showWaiting();
}

void ChatPart::startAnew() {
    needFullHistory_ = false;
    shownRoom_ = room().id;
    shownBlocked_ = ChatManager::instance().blockedUsers();
    messages_.startAnew(room().getLastMessages(ChatMessageList::MAX_MESSAGE_COUNT));
}

void ChatPart::onConnectionChanged() {
    needFullHistory_ = true;
    closeStickersPanel();
    display();
}

void ChatPart::onReceiveMessage(const MessagePointer& message) {
    if (message->roomId != room().id) return;
    if (message->isMessageFromMe()) {
        lastOurMessageTime_ = secondNow();
        // The field is cleared only if it still holds what was sent: if the player has sent
        // "hello" and typed on to "hello you", that stays. A sticker or an invitation leaves
        // typed_ alone.
        if (message->messageType == ChatMessageTypes::TEXT && std::exchange(typed_, {}) == input_->text())
            input_->clear();
    }
    // What the room itself has forgotten is too old to be shown.
    messages_.add(message, room().historyMessageList().size());
    display();
}

// ---- Writing ----

bool ChatPart::mayWrite() {
    const auto reason = ChatManager::instance().whyNoMessages();
    if (reason) MessageBoxUtil::showMessage(*reason);
    return !reason;
}

void ChatPart::sendText() {
    // Where a letter was that can't be sent, two blanks are left.
    const std::string text =
        StringHelper::withSingleBlanks(StringHelper::deleteSurrogateSymbol(input_->text()));
    if (text.empty()) return input_->clear();
    if (!mayWrite()) return;
    // With the last message at second 100, a pause of 5 and the time now 102, 3 are left. If the
    // clock has been set back to 90 this gives 15, and the player is told 5.
    const int64_t wait = lastOurMessageTime_ + SECONDS_BETWEEN_MESSAGES - secondNow();
    if (wait > 0) {
        const auto seconds = std::min<int64_t>(wait, SECONDS_BETWEEN_MESSAGES);
        PopupNotifications::CreateAndShow(tessel::formatText(localized("chat_you_have_to_wait"), seconds),
                                          Vec2(0), sendButton_, 0, 0.7f);
        return;
    }
    if (!ChatManager::instance().sendMessage(text, ChatMessageTypes::TEXT)) return;
    // Kept as it stands in the field, not as it was sent, since onReceiveMessage compares it with
    // the field. If sending fails, neither this nor the time changes, and the player can try again
    // at once.
    typed_ = input_->text();
    lastOurMessageTime_ = secondNow();
    closeStickersPanel();
}

void ChatPart::sendUnion() {
    const GameUser& user = player();
    if (!user.hasUnion()) return MessageBoxUtil::showMessage(localized("youHaveNotUnionMsg"));
    if (!mayWrite()) return;
    MessageBoxUtil::askAreYouSure(localized("send_union_confirmation_text"), [&user] {
        // ChatMessageIcon splits this at the first two commas, so the name must stay last: it may
        // have commas itself.
        ChatManager::instance().sendMessage(
            fmt::format("{},{},{}", user.unionCreatorServerId, user.unionId, user.unionName),
            ChatMessageTypes::UNION);
    });
}

void ChatPart::openCloseStickers() {
    // Only opening asks whether the player may write; an open panel can be closed in any case.
    if (!stickersContainerOpened_ && !mayWrite()) return;
    stickersContainerOpened_ = !stickersContainerOpened_;
    onRefresh();
}

void ChatPart::closeStickersPanel() {
    stickersContainerOpened_ = false;
    stickersContainer_->setActive(false);
}

// ---- The union's ----

void UnionChatPart::initResources() {
    ChatPart::initResources();
    getChild("UnionButton")->setActive(false);
}

// The base class asks for its room here each time and keeps only the id of the one shown, so
// display notices when the union's room is another.
RoomData& UnionChatPart::room() const {
    return ChatManager::instance().unionRoom();
}

}  // namespace wrenholt
