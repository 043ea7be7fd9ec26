/*
 * Builds a list of chat messages from a fixed table. Times and the player's id are filled in at
 * each call, so the clock and the player must be there already.
 */
#include "app/steps/sample_talk.h"

#include "core/startup/shortcuts.h"
#include "platform/users/game_user.h"
#include "tessel/base/clock.h"
#include "tessel/data/coding.h"

namespace wrenholt {

using tessel::Json;

Json sampleTalk() {
    struct Line {
        int author;  // 0 is the player
        int hoursAgo;
        std::string_view type, locale, text;
    };
    // The rows stand from the oldest to the newest, and new ones must keep to that, as they are
    // added without sorting. What the text holds depends on the type: a SMILE has a number, and a
    // UNION has fields between commas, the last of which contains a comma itself.
    constexpr Line lines[] = {
        {101, 30, "TEXT", "en_US", "Good evening! Does anybody know where clay is found?"},
        {102, 30, "TEXT", "en_US", "By the river, behind the reeds."},
        {102, 29, "TEXT", "en_US",
         "Take the long way round if you still have the old boat: the current is strong there after rain, "
         "and more than one of us has come home without his hat, his lunch and half of his clay."},
        {101, 29, "SMILE", "en_US", "71203"},
        {0, 3, "TEXT", "en_US", "Morning, all"},
        {0, 3, "TEXT", "en_US",
         "Aaaaaaaaaaaaaaaaaaaaaaaaaaaaaaaaaaaaaaaaaaaaaaaaaaaaaaaaaaaaaaaaaaaaah, the sun!"},
        {103, 2, "TEXT", "de_DE", "Guten Morgen! Bei uns regnet es seit drei Tagen."},
        {104, 2, "TEXT", "ar_DZ",
         "سلام! امروز گندم‌ها را درو می‌کنم و فردا به بازار "
         "می‌روم، کسی با من می‌آید؟"},
        {103, 1, "SMILE", "de_DE", "71206"},
        {105, 1, "ID", "en_US", "105"},
        {106, 1, "UNION", "en_US", "106,1,The Early Risers, and friends"},
        {0, 1, "SMILE", "en_US", "71211"},
        {107, 0, "SMILE", "en_US", "1"},
        {107, 0, "TEXT", "ja_JP", "こんにちは、みなさん"},
        {0, 0, "TEXT", "en_US", "<b>Who</b> wants eggs? 2 < 3 & 4 > 3"},
    };
    // Ids come from the size before each message is added, so they run from 1 without gaps. An age
    // of 30 hours takes 108,000,000 milliseconds off the present time. Odd authors get a short
    // name and even ones a long name, the player with his 0 among the latter. Names go in as
    // Base64, the message as plain text.
    Json archive = Json::array();
    for (const Line& line : lines)
        archive.add(
            Json::object({{"messageId", archive.size() + 1},
                          {"messageType", line.type},
                          {"date", tessel::Clock::instance().utc() - line.hoursAgo * 3'600'000LL},
                          {"userId", line.author ? std::to_string(line.author) : player().farmID()},
                          {"userFirstName", tessel::toBase64(line.author % 2 ? "Robin" : "Wilhelmina")},
                          {"userLastName", tessel::toBase64(line.author % 2 ? "Ash" : "Featherstonehaugh")},
                          {"userLevel", 9},
                          {"message", line.text},
                          {"lang", line.locale}}));
    return archive;
}

}  // namespace wrenholt
