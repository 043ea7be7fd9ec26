/*
 * Takes one step in the combinations minigame, normal or special, and notes points, lives, steps
 * and the pieces of both fields. playCombinations goes by the game's state, so level, start and
 * reward come before a move or a buff. A level or a buff that is lacking is asked for with a
 * cheat, and a later call goes on from there.
 */
#include "core/startup/shortcuts.h"
#include "guidance/cheats/cheat_manager.h"
#include "minigames/combinations/combinations_buffs.h"
#include "mix.h"
#include "platform/users/game_user.h"

namespace wrenholt {
namespace {

void playCombinations(std::mt19937& random) {
    CombinationsGame& game =
        CombinationsGameManager::instance().game(random() % 2 ? MiniGameType::NORMAL : MiniGameType::SPECIAL);
    // Drawn before the state is looked at, so a call uses up two random numbers here whichever
    // branch it takes.
    const CombinationsBuff& buff = COMBINATIONS_BUFFS[random() % COMBINATIONS_BUFFS.size()];
    const char* const directions[] = {"left", "up", "right", "down"};
    // Past the first three branches, three draws in four make a move. The rest fetch the drawn
    // buff if none is held, or use it if it takes no pieces and nothing speaks against it.
    if (!game.isEnoughLevelToPlay())
        CheatManager::instance().performCustomCommand("setUserLevel", {"7"});
    else if (game.status == CombinationsGameStatus::StartGame)
        game.startGame();
    else if (game.status == CombinationsGameStatus::TakeReward)
        game.takeRewards({});
    else if (random() % 4 > 0)
        game.moveGameObjects(directions[random() % 4]);
    else if (buff.held() == 0)
        CheatManager::instance().performCustomCommand("addItem", {std::string(buff.itemName), "2"});
    else if (buff.pieces == 0 && game.reasonAgainst(buff).empty())
        game.useBuff(buff);
}

void noteCombinations(std::map<std::string, int64_t>& has) {
    has["combination points"] = player().miniGameCombinationPoints;
    has["combination lives"] = player().miniGameCombinationsLives;
    for (const MiniGameType type : {MiniGameType::NORMAL, MiniGameType::SPECIAL}) {
        const CombinationsGame& game = CombinationsGameManager::instance().game(type);
        has[fmt::format("steps {}", static_cast<int>(type))] = game.steps;
        if (!game.field) continue;
        // Type and place are packed into one number: type 12 at x 3, y 4 gives 1200 + 30 + 4 =
        // 1234. This stays unambiguous as long as x and y are both below 10.
        for (const auto* piece : game.field->pieces())
            has[fmt::format("piece {}.{}", static_cast<int>(type), piece->objectDBID())] =
                piece->typeId() * 100 + piece->x() * 10 + piece->y();
    }
}

const Mix combinationsInMix(playCombinations, noteCombinations);

}  // namespace
}  // namespace wrenholt
