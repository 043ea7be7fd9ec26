/*
 * Plays the doubles minigame one step per call, going by the level, the game's state and what the
 * player has left of pauses, tips and lives. joinPairs makes the ordinary move, while playDoubles
 * decides when it is due. noteDoubles writes the state, the level, lives and points, and the
 * pieces if there is a field.
 */
#include "core/startup/shortcuts.h"
#include "guidance/cheats/cheat_manager.h"
#include "minigames/doubles/doubles_game_manager.h"
#include "mix.h"
#include "platform/users/game_user.h"

namespace wrenholt {
namespace {

void joinPairs() {
    DoublesGameManager& doubles = DoublesGameManager::instance();
    // Without a pair there is no move. Both halves are selected in the same call, so it doesn't
    // stop after one of them.
    if (const auto pair = doubles.spriteFieldManager()->findPair()) {
        doubles.onObjectSelected(*pair->left);
        doubles.onObjectSelected(*pair->right);
    }
}

void playDoubles(std::mt19937& random) {
    DoublesGameManager& doubles = DoublesGameManager::instance();
    const auto luck = random() % 20;
    // A paused game is switched back whatever the luck. Otherwise the switch needs a 0 and a pause
    // left; lacking that pause, a 0 falls through and joins a pair while the game is in play.
    if (player().level < doubles.requiredLevel())
        CheatManager::instance().performCustomCommand("setUserLevel", {"8"});
    else if (doubles.isWaitTakeRewards())
        doubles.takeRewards({});
    else if (doubles.isPauseState() || (luck == 0 && player().miniGameDoublesPauses > 0))
        doubles.switchPause();
    else if (doubles.isPlayState() && luck == 1 && player().miniGameDoublesTips > 0)
        doubles.useTip();
    else if (doubles.isPlayState())
        joinPairs();
    else if (player().miniGameDoublesLives > 0)
        doubles.startGame();
}

void noteDoubles(std::map<std::string, int64_t>& has) {
    const DoublesGameManager& doubles = DoublesGameManager::instance();
    // A game without a status is noted as being in the levels menu, so the two read the same.
    has["doubles"] = static_cast<int>(doubles.gameStatus().value_or(DoublesGameStatus::LevelsMenu));
    has["doubles level"] = doubles.level();
    has["doubles lives"] = player().miniGameDoublesLives;
    has["doubles points"] = player().miniGameDoublesPoints;
    // The value holds the place: x 3, y 7 gives 307, which is unambiguous while y is below 100.
    // The type is part of the key, so a changed type shows as another entry.
    if (const auto* field = doubles.spriteFieldManager())
        for (const auto& [id, piece] : field->worldObjects())
            has[fmt::format("piece {} of type {}", id, piece->typeId())] = 100 * piece->x() + piece->y();
}

const Mix doublesInMix(playDoubles, noteDoubles);

}  // namespace
}  // namespace wrenholt
