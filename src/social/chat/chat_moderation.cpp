// The player's peace in the chat. Whom he blocks and where he talks the game's server remembers; reports go
// there too.

#include "core/commands/game_action_processor.h"
#include "core/commands/game_actions.h"
#include "core/data/string_helper.h"
#include "core/startup/shortcuts.h"
#include "platform/users/game_user.h"
#include "social/chat/chat_manager.h"
#include "social/chat/chat_report_base.h"
#include "tessel/data/dates.h"
#include "tessel/data/format.h"
#include "ui/windows/message_box_util.h"
#include "ui/windows/ui_context.h"
#include "ui/windows/windows_manager.h"

namespace wrenholt {

using tessel::Json;

// Both blockUser and processLocalBlock hold the list to this size: with 99 ids on it one more
// still fits, with 100 the next new one is turned away.
static constexpr int MOST_BLOCKED = 100;

// Ties each chat command to its variables and, where the client has something to change itself, to
// a processLocal method. The variable names are the keys that the methods below put into the queue
// and read back from urlVars, so a name has to change in all these places at once.
void addChatCommands(GameActions& commands) {
    commands.add(Command::CHANGE_DEFAULT_CHAT_SETTINGS, &ChatManager::processLocalChangeDefaultChatSettings,
                 {.takes = {Variable::text("language"), Variable::text("roomType")}});
    commands.add(Command::BLOCK_USER_IN_CHAT, &ChatManager::processLocalBlock,
                 {.takes = {Variable::text("uid")}});
    commands.add(Command::UNBLOCK_USERS_IN_CHAT, &ChatManager::processLocalUnblock,
                 {.takes = {Variable::list("ids")}});
    // This command and the report have no processLocal method, so processing them changes nothing
    // in the ChatManager.
    commands.add(Command::REMOVE_CHAT_TIMEOUT);
    commands.add(
        Command::REPORT_CHAT_USER,
        {.takes = {Variable::text("userId"), Variable::unheard("senderUserId"), Variable::text("roomId"),
                   Variable::text("reportType"), Variable::unheard("messages")}});
}

// ---- Blocked users ----

void ChatManager::blockUser(const std::string& farmID) {
    // Only queues the command; blockedUsers_ grows in processLocalBlock. An id that is already on
    // the list passes the limit and isn't queued again, but the player still gets the
    // notification. With 100 ids blocked, a new one ends at the message box, while one of the 100
    // goes on to the notification.
    const bool isBlocked = std::ranges::count(blockedUsers_, farmID) > 0;
    if (!isBlocked && std::ssize(blockedUsers_) >= MOST_BLOCKED)
        return MessageBoxUtil::showMessage(
            tessel::formatText(localized("chat_too_many_blocked"), MOST_BLOCKED));
    if (!isBlocked)
        GameActionProcessor::actionsQueue().enqueueAction(Command::BLOCK_USER_IN_CHAT, {{"uid", farmID}});
    // In his union's room nothing else would tell him.
    UIContext::instance().showNotification(localized("chat_blocked_in_general"));
}

// The checks of blockUser are made again because this is where the list changes. Two commands for
// the same farm could both be queued before the first is processed; the second is then skipped
// here, so an id stands in the list once at most.
void ChatManager::processLocalBlock(GameAction& action) {
    const std::string farmID = action.urlVars["uid"];
    if (farmID.empty() || std::ranges::count(blockedUsers_, farmID) > 0 ||
        std::ssize(blockedUsers_) >= MOST_BLOCKED)
        return action.skip();
    blockedUsers_.push_back(farmID);
}

// All the ids travel in one command, as one text, and the list stays as it is until
// processLocalUnblock has it.
void ChatManager::unblockUsers(const std::string& farmIDs) {
    GameActionProcessor::actionsQueue().enqueueAction(Command::UNBLOCK_USERS_IN_CHAT, {{"ids", farmIDs}});
}

// "12,34" is split and each id is forgotten by itself. An id that isn't blocked changes nothing
// and doesn't stop the others, and the action isn't skipped for it.
void ChatManager::processLocalUnblock(GameAction& action) {
    for (const std::string& farmID : StringHelper::splitList(action.urlVars["ids"]))
        forgetBlocked(farmID);
}

// ---- The room ----

void ChatManager::changeDefaultChatSettings(const std::string& language, const std::string& roomType) const {
    // Nothing is checked or stored here. Whether there is such a room is decided in
    // processLocalChangeDefaultChatSettings, and until then language_ and roomType_ keep their
    // values.
    GameActionProcessor::actionsQueue().enqueueAction(Command::CHANGE_DEFAULT_CHAT_SETTINGS,
                                                      {{"language", language}, {"roomType", roomType}});
}

// Both values have to be in the chat's configuration. If either is not, the action is skipped
// before anything is assigned, so the language and the room type change together or not at all.
void ChatManager::processLocalChangeDefaultChatSettings(GameAction& action) {
    const Json languages = Json::array(chatConfig()["languages"]), types = chatConfig()["room_types"];
    if (std::ranges::count(languages, Json(action.urlVars["language"])) == 0 ||
        std::ranges::count(types, Json(action.urlVars["roomType"])) == 0)
        return action.skip("there is no such room");
    language_ = action.urlVars["language"];
    roomType_ = action.urlVars["roomType"];
    // Without a socket the chat hasn't started and there is no room to move from; the new values
    // are just kept.
    if (socket_) followPlayer();
}

// ---- Reports and time-outs ----

void ChatReportBase::addMessage(std::string& messages, std::string_view author, int64_t date,
                                std::string_view text) {
    // The delimiter stands between messages and not after the last: two of them give "[7 - date]
    // hi", the delimiter, "[9 - date] hello". The dates are in UTC, so they don't depend on the
    // time zone of whoever reports.
    if (!messages.empty()) messages += DELIMITER;
    // With a delimiter of his own the author could go on as somebody else.
    messages += fmt::format("[{} - {}] {}", author, tessel::dateText(tessel::toUtcDate(date)),
                            StringHelper::replaceAll(text, DELIMITER, " "));
}

// Keeps the order of messagesData and writes the author's farm id, not his name. Every message
// needs its user here.
std::string ChatReportBase::messages() const {
    std::string text;
    for (const MessagePointer& message : messagesData)
        addMessage(text, message->user->farmID(), message->messageDate, message->messageText);
    return text;
}

// A report for which no type was chosen is dropped without a word to the player. The type is sent
// by its name, such as "Spam", so the names in enumNames are part of what is sent.
void ChatManager::reportUser(const ChatReportBase& report) const {
    if (report.isHasNoneReportType()) return;
    GameActionProcessor::actionsQueue().enqueueAction(Command::REPORT_CHAT_USER,
                                                      {{"userId", report.userId},
                                                       {"senderUserId", player().farmID()},
                                                       {"roomId", report.roomId},
                                                       {"reportType", tessel::enumText(report.reportType)},
                                                       {"messages", report.messages()}});
}

// Gathers the user's messages from the current room, cuts them to the newest ones and sends them
// as a Moderation report through the other reportUser. The report goes out even if he has no
// messages in the room.
void ChatManager::reportUser(const GameUser& user) {
    constexpr size_t USUAL_CONTEXT = 10;
    const int size = chatConfig()["report_context_size"].asInt();
    ChatReportBase report{
        .userId = user.farmID(), .roomId = currentRoom().id, .reportType = ChatReportType::Moderation};
    // Users are compared by address, so the caller has to pass the very object that the messages
    // point to, not a copy.
    for (const MessagePointer& message : currentRoom().historyMessageList())
        if (message->user == &user) report.messagesData.push_back(message);
    // A size of zero or less in the configuration means the usual ten. The list runs from old to
    // new, so the surplus is cut from its front: of 25 messages the first 15 go and the last 10
    // stay.
    const size_t most = size > 0 ? size : USUAL_CONTEXT;
    if (report.messagesData.size() > most)
        report.messagesData.erase(report.messagesData.begin(),
                                  report.messagesData.end() - static_cast<ptrdiff_t>(most));
    reportUser(report);
}

void ChatManager::onChatTimeoutTick() const {
    // Without a time-out on the player there is nothing to end, and before there is a
    // WindowsManager nothing to refresh; in both cases no command is queued either.
    if (!WindowsManager::exists() || player().endOfChatTimeoutTick.isUndefined()) return;
    WindowsManager::instance().refreshOpened();
    GameActionProcessor::actionsQueue().enqueueAction(Command::REMOVE_CHAT_TIMEOUT);
}

}  // namespace wrenholt
