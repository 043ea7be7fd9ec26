/*
 * Draws numbers from the MD5 digest of the player's id, a salt and the count roll, so the same
 * three give the same number. Each draw raises the count, and a failed action sets it back to
 * where it began.
 */
#include "core/time/random_manager.h"

#include "core/commands/game_action.h"
#include "platform/users/user_manager.h"
#include "tessel/base/errors.h"
#include "tessel/data/digests.h"
#include "tessel/data/numbers.h"

namespace wrenholt {
namespace {

// So that nobody foresees the draws by the player's id alone. The server's is the same.
constexpr std::string_view salt = "w7Lk!mire9#Qo2.tz";

}  // namespace

void RandomManager::loadState(const GameAction& action) {
    action.gameDataXml.read("pseudo_counter", roll);
}

void RandomManager::applyRollOnActionFallback(const GameAction& action) {
    roll = action.startRoll;
}

int RandomManager::getRandom(int min, int max) {
    if (max < min) throw tessel::ArgumentError(fmt::format("There is no number from {} to {}", min, max));
    const std::string& player = UserManager::instance().player()->farmID();
    const std::string digest = tessel::md5(fmt::format("{}{}{}", player, salt, roll++));
    uint32_t draw = 0;
    // Folds the 32 hex digits into 32 bits, eight at a time.
    for (size_t i = 0; i < digest.size(); i += 8)
        draw ^= *tessel::readHex(std::string_view(digest).substr(i, 8));
    // From 1 to 6, a draw of 10 gives 1 + 10 % 6 = 5. The span is reckoned in 64 bits, as it may
    // not fit an int.
    return min + static_cast<int>(draw % (static_cast<int64_t>(max) - min + 1));
}

}  // namespace wrenholt
