/*
 * Takes a saved game back by as much as the clock was ahead. followClock finds the lead from
 * savedAt, has the times in the state's text moved, and then does the same for the places and for
 * the rows that count days. The state is treated as plain text, word by word, without regard to
 * its structure.
 */
#include "server/clock_set_back.h"

#include "server/players.h"
#include "server/quests/places.h"
#include "tessel/base/log.h"
#include "tessel/data/numbers.h"

namespace wrenholt {

using namespace tessel;

namespace {

constexpr size_t digitsOfSeconds = 10;  // from 2001 to 2286
constexpr size_t digitsOfMilliseconds = 13;

// These signs join digits to their neighbours, so "task_1700000000" or a fraction is one word that
// isn't a number and stays as it is.
bool isPartOfWord(char letter) {
    return std::isalnum(static_cast<unsigned char>(letter)) || letter == '_' || letter == '.' ||
           letter == '-';
}

// With after = 1700000000 and seconds = 3600, "1700000900" becomes "1699997300", and
// "1700000900000" becomes "1699997300000". "1699999999" is already past and stays.
std::string earlier(std::string_view digits, int64_t after, int64_t seconds) {
    const int64_t unit = digits.size() == digitsOfSeconds        ? 1
                         : digits.size() == digitsOfMilliseconds ? 1000
                                                                 : 0;
    // Digits of another length get unit 0 and time 0, which is never later, so they come back
    // unchanged.
    const int64_t time = unit ? readNumber<int64_t>(digits).value_or(0) : 0;
    return time > after * unit ? numberText(time - seconds * unit) : std::string(digits);
}

}  // namespace

std::string withEarlierTimes(std::string_view state, int64_t after, int64_t seconds) {
    std::string result;
    result.reserve(state.size());
    // Each round takes a word, perhaps an empty one, and the one character behind it, so it always
    // moves on.
    for (size_t i = 0; i < state.size();) {
        const size_t start = i;
        while (i < state.size() && isPartOfWord(state[i]))
            i++;
        const std::string_view word = state.substr(start, i - start);
        const bool isNumber = !word.empty() && word.find_first_not_of("0123456789") == word.npos;
        result += isNumber ? earlier(word, after, seconds) : word;
        if (i < state.size()) result += state[i++];
    }
    return result;
}

void followClock(Players& players, Player& player, int64_t now) {
    const int64_t lead = player.savedAt - now;
    if (player.state.empty() || lead <= 0) return;
    logInfo("Player {}: the clock was set back by {} s", player.farmID, lead);
    player.state = withEarlierTimes(player.state, now, lead);
    // With this a second call finds no lead and moves nothing twice.
    player.savedAt = now;
    Places(players, player.farmID).followClock(now);
    // What he can do once a day, he has done on days that are still to come.
    const int64_t today = now / 86400;
    // Days are counted whole since 1970. Rows of later days become today's, as if the thing had
    // been done today.
    players.run("UPDATE visits SET day = ?2 WHERE farm_id = ?1 AND day > ?2", {player.farmID, today});
    players.run("UPDATE days_at_home SET day = ?2 WHERE farm_id = ?1 AND day > ?2", {player.farmID, today});
    players.run("UPDATE thanks SET day = ?2 WHERE farm_id = ?1 AND day > ?2", {player.farmID, today});
}

}  // namespace wrenholt
