// Where the player talks, whom he doesn't want to hear, and whether he may be heard himself. What is said
// passes through the ChatServer.

#include "core/commands/command.h"
#include "core/commands/game_action.h"
#include "core/startup/shortcuts.h"
#include "core/time/time_manager.h"
#include "platform/users/game_user.h"
#include "server/limits.h"
#include "server/social/chat/chat_records.h"
#include "server/state_writers.h"
#include "server/turn.h"
#include "social/chat/chat_manager.h"

namespace wrenholt {

using namespace tessel;

namespace {

constexpr size_t LONGEST_KEY = 100;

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

// What he has said stands in the server's own records, and only what the player could read counts. Where too
// many report the same one, each has his first report before anybody his second, and older farms come before
// younger ones: nobody can found those afterwards.
void keepReport(GameAction& action) {
    Turn& turn = Turn::current();
    const std::string &about = action.urlVars["userId"], &room = action.urlVars["roomId"];
    const ChatRecords records(turn.players, ChatManager::chatConfig());
    const std::string words = turn.cards.has(about) && records.mayEnter(turn.farmID(), room)
                                  ? records.lastWordsOf(about, room)
                                  : "";
    if (words.empty()) return;
    turn.players.run(
        "INSERT INTO chat_reports (farm_id, sender_id, sent_at, room, type, messages) VALUES (?, ?, ?, ?, ?, "
        "?)",
        {about, turn.farmID(), TimeManager::instance().gameTime(), room,
         textToKeep(action.urlVars["reportType"], LONGEST_KEY), words});
    turn.players.run(R"(DELETE FROM chat_reports WHERE id IN (
        SELECT id FROM chat_reports WHERE sender_id = ? ORDER BY id DESC LIMIT -1 OFFSET ?))",
                     {turn.farmID(), limits::reportsBy});
    turn.players.run(R"(DELETE FROM chat_reports WHERE id IN (
        SELECT id FROM (SELECT id, sender_id, row_number() OVER (PARTITION BY sender_id ORDER BY id) AS number
                        FROM chat_reports WHERE farm_id = ?)
        ORDER BY number, sender_id IS NULL, sender_id LIMIT -1 OFFSET ?))",
                     {about, limits::reportsAbout});
}

// Of somebody who isn't there nobody has to be spared.
void keepOnlyPlayersBlocked(GameAction& action) {
    const std::string& farmID = action.urlVars["uid"];
    if (!Turn::current().cards.has(farmID)) ChatManager::instance().forgetBlocked(farmID);
}

}  // namespace

void addChatShare(StateWriters& writers) {
    // The level may open the chat.
    writers.push_back({"chat_manager_data", savedBy<ChatManager>, {Command::LEVEL_UP}});
    writers.push_back({"game_data",
                       writeSilence,
                       {Command::GET_USER_DATA, Command::CHANGE_USER_FIELD, Command::SAVE_GAME},
                       bringSilence});
    writers.push_back({"chat_manager_data", nullptr, {Command::REPORT_CHAT_USER}, keepReport});
    writers.push_back({"chat_manager_data", nullptr, {Command::BLOCK_USER_IN_CHAT}, keepOnlyPlayersBlocked});
}

}  // namespace wrenholt
