// Where the player talks, whom he doesn't want to hear, and whether he may be heard himself. What is said
// passes through the ChatServer.

#include "core/commands/command.h"
#include "core/commands/game_action.h"
#include "core/startup/shortcuts.h"
#include "core/time/time_manager.h"
#include "platform/users/game_user.h"
#include "server/state_writers.h"
#include "server/turn.h"
#include "social/chat/chat_manager.h"

namespace wrenholt {

using namespace tessel;

namespace {

constexpr size_t LONGEST_REPORT = 20'000, LONGEST_KEY = 100;
constexpr int MOST_REPORTS = 100;  // by the same player

// A moderator may have silenced him, or let him speak again, since he was last here.
void bringSilence(GameAction&) {
    Turn& turn = Turn::current();
    const auto silences = turn.players.run(
        "SELECT ends_at FROM chat_silences WHERE farm_id = ? AND (ends_at IS NULL OR ends_at > ?)",
        {turn.farmID(), TimeManager::instance().gameTime()});
    player().chatBlocked = !silences.empty() && !silences[0]["ends_at"].isNumber();
    player().endOfChatTimeoutTick.createTickFromServerTime(
        silences.empty() ? 0 : silences[0]["ends_at"].asLong());
}

void writeSilence(XmlElement& gameData) {
    const EntityTick& end = player().endOfChatTimeoutTick;
    gameData.setAttribute("chat_blocked", player().chatBlocked ? "true" : "false");
    gameData.removeAttribute("chat_timeout_end_date");
    if (!end.isUndefined() && !end.isEllapsed())
        gameData.setAttribute("chat_timeout_end_date",
                              TimeManager::instance().gameTime() + end.evalSecondsToFinish());
}

void keepReport(GameAction& action) {
    Turn& turn = Turn::current();
    const URLVariables& told = action.urlVars;
    turn.players.run(
        R"(INSERT INTO chat_reports (farm_id, sender_id, sent_at, room, type, messages)
           SELECT farm_id, ?, ?, ?, ?, ? FROM players WHERE farm_id = ?)",
        {turn.farmID(), TimeManager::instance().gameTime(), textToKeep(told["roomId"], LONGEST_KEY),
         textToKeep(told["reportType"], LONGEST_KEY), textToKeep(told["messages"], LONGEST_REPORT),
         told["userId"]});
    turn.players.run(R"(DELETE FROM chat_reports WHERE id IN (
        SELECT id FROM chat_reports WHERE sender_id = ? ORDER BY id DESC LIMIT -1 OFFSET ?))",
                     {turn.farmID(), MOST_REPORTS});
}

}  // namespace

void addChatShare(StateWriters& writers) {
    // The level may open the chat.
    writers.push_back({"chat_manager_data", savedBy<ChatManager>, {Command::LEVEL_UP}});
    writers.push_back({"game_data",
                       writeSilence,
                       {Command::GET_USER_DATA, Command::CHANGE_USER_FIELD, Command::SAVE_GAME},
                       bringSilence});
    writers.push_back({"chat_manager_data", [](XmlElement&) {}, {Command::REPORT_CHAT_USER}, keepReport});
}

}  // namespace wrenholt
