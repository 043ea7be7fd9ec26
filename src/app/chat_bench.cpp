/*
 * Takes a running game through a series of chat situations and prints a row of times and memory
 * for each. messageNumber derives a message from its number, eventWith packs it, and the events go
 * straight to ChatManager without passing through the server. The order of the steps matters: the
 * quiet minute gives the figures to compare with, and the later rows build on the messages and the
 * window of the earlier ones.
 */
#include "app/chat_bench.h"

#include <malloc.h>

#include "app/benched_game.h"
#include "app/frame_meter.h"
#include "core/startup/shortcuts.h"
#include "platform/users/game_user.h"
#include "social/chat/chat_manager.h"
#include "tessel/base/clock.h"
#include "tessel/data/coding.h"
#include "ui/windows/windows_manager.h"

namespace wrenholt {
namespace {

using tessel::Json;

constexpr int NEW_A_SECOND = 50, AUTHORS = 200;

// Long and short texts and stickers, by people who take turns.
Json messageNumber(int number) {
    static const std::string words =
        "My hens lay so well this week that I could give each of you an egg, if only the post took them. ";
    const bool isSticker = number % 5 == 4;
    // The beginning is 10 to 89 characters long, and the whole sentence follows: for number 3, 111
    // % 80 gives 31, so 41 characters come first.
    const std::string text = isSticker ? "71200" : words.substr(0, 10 + number * 37 % 80) + words;
    // Two messages in a row share an author: 0 and 1 come from 9000, 2 and 3 from 9001, and number
    // 400 is from 9000 again.
    return Json::object({{"messageId", number},
                         {"messageType", isSticker ? "SMILE" : "TEXT"},
                         {"date", tessel::Clock::instance().utc()},
                         {"userId", 9000 + number / 2 % AUTHORS},
                         {"userFirstName", tessel::toBase64("Neighbour")},
                         {"userLastName", tessel::toBase64(std::to_string(number / 2 % AUTHORS))},
                         {"userLevel", 1 + number % 30},
                         {"message", text},
                         {"lang", "en_US"}});
}

Json eventWith(const Json& content) {
    return Json::object(
        {{"room", ChatManager::instance().generalRoomId()}, {"data", tessel::toBase64(content.write())}});
}

void joinRoom(int messages) {
    Json archive = Json::array();
    for (int i = 0; i < messages; i++)
        archive.add(messageNumber(i));
    Json event = eventWith(archive);
    event.set("usersOnline", AUTHORS);
    ChatManager::instance().onMeJoinRoom(event);
}

void measureSeconds(BenchedGame& game, const char* what, int seconds, const std::function<void(int)>& play) {
    constexpr int FRAMES = 60;
    // A second here means 60 frames, however long they really take.
    const FrameTimes times = measureFrames(seconds * FRAMES, [&](int frame) {
        play(frame);
        game.frame();
    });
    // Read after the last frame, so it shows what the step leaves allocated and not its peak.
    fmt::print("{:<34}{:8.2f}{:10.2f}{:10.1f}\n", what, times.usual, times.slowest,
               static_cast<double>(mallinfo2().uordblks) / (1 << 20));
}

}  // namespace

int runChatBench(int messages, tessel::EngineSettings usual) {
    const BenchSettings settings(std::move(usual));
    BenchedGame game(settings);
    player().level = std::max(player().level, ChatManager::requiredLevel());
    game.startDrawing();
    measureFrames(180, [&](int) { game.frame(); });  // until the estate has settled

    // The archive takes the numbers below this, so no id comes twice.
    int next = messages;
    const auto hear = [&](int frame) {
        // Whole-number division spreads 50 messages over 60 frames: frame 0 gets none, frames 1 to
        // 5 one each, frame 6 none again. The sum over a second is exactly 50.
        for (int due = (frame + 1) * NEW_A_SECOND / 60 - frame * NEW_A_SECOND / 60; due > 0; due--)
            ChatManager::instance().onMessage(eventWith(messageNumber(next++)));
    };
    fmt::print("{} messages, ms outside OpenGL\n{:<34}{:>8}{:>10}{:>10}\n", messages, "", "usual", "slowest",
               "MB");
    measureSeconds(game, "no chat, to compare", 60, [](int) {});
    joinRoom(messages);
    measureSeconds(game, "comes into the room", 2, [](int) {});
    measureSeconds(game, "hears of 50 a second", 5, hear);
    ChatManager::openChatWindow(ChatManager::GENERAL_CHAT);
    measureSeconds(game, "opens the chat meanwhile", 2, hear);
    measureSeconds(game, "reads along", 5, hear);
    measureSeconds(game, "reads along, a minute later", 60, hear);
    // The burst falls on one frame in 60, so it shows in the slowest time while the usual one
    // comes from frames without messages.
    measureSeconds(game, "hears all of a second at once", 5, [&](int frame) {
        for (int i = 0; frame % 60 == 0 && i < NEW_A_SECOND; i++)
            ChatManager::instance().onMessage(eventWith(messageNumber(next++)));
    });
    WindowsManager::instance().closeAll();
    return 0;
}

}  // namespace wrenholt
