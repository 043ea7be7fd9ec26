// Where the player talks, whom he doesn't want to hear, and whether he may be heard himself. What is said
// passes through the ChatServer.

#include "core/commands/command.h"
#include "core/commands/game_action.h"
#include "core/time/time_manager.h"
#include "server/state_writers.h"
#include "server/turn.h"
#include "social/chat/chat_manager.h"

namespace wrenholt {

using namespace tessel;

namespace {

constexpr size_t LONGEST_REPORT = 20'000;

void writeSilence(XmlElement& gameData) {
    Turn& turn = Turn::current();
    const auto silences = turn.players.run(
        "SELECT ends_at FROM chat_silences WHERE farm_id = ? AND (ends_at IS NULL OR ends_at > ?)",
        {turn.farmID(), TimeManager::instance().gameTime()});
    const Json end = silences.empty() ? 0 : silences[0]["ends_at"];
    gameData.setAttribute("chat_blocked", end.isNumber() ? "false" : "true");
    gameData.removeAttribute("chat_timeout_end_date");
    if (end.asLong() > 0) gameData.setAttribute("chat_timeout_end_date", end);
}

void keepReport(GameAction& action) {
    Turn& turn = Turn::current();
    const URLVariables& told = action.urlVars;
    turn.players.run(
        R"(INSERT INTO chat_reports (farm_id, sender_id, sent_at, room, type, messages)
           SELECT farm_id, ?, ?, ?, ?, ? FROM players WHERE farm_id = ?)",
        {turn.farmID(), TimeManager::instance().gameTime(), told["roomId"], told["reportType"],
         textToKeep(told["messages"], LONGEST_REPORT), told["userId"]});
}

}  // namespace

void addChatShare(StateWriters& writers) {
    // The level may open the chat.
    writers.push_back({"chat_manager_data", savedBy<ChatManager>, {Command::LEVEL_UP}});
    writers.push_back({"game_data", writeSilence, {Command::REPORT_CHAT_USER}, keepReport});
}

}  // namespace wrenholt
