// Deals the boards of the combinations games, and gives the player all his lives back each day. Who has
// played a while gets a larger board, once no other game is being played.

#include "core/commands/command.h"
#include "core/commands/game_action.h"
#include "core/data/random_helper.h"
#include "core/startup/shortcuts.h"
#include "core/time/period.h"
#include "minigames/combinations/combinations_game_manager.h"
#include "platform/users/game_user.h"
#include "server/state_writers.h"

namespace wrenholt {

using tessel::Json;

namespace {

CombinationsGame& combinations(MiniGameType type) {
    return CombinationsGameManager::instance().game(type);
}

// Sets the level that both games share, as the index of the last open one. If the levels open from
// start 0, 5 and 20 and numberStart is 7, two are open and the level is 1. This counts on
// from_start rising along the list.
void chooseBoardSize(const CombinationsGame& game) {
    CombinationsGameManager& manager = CombinationsGameManager::instance();
    // A field in either game means that it is still in use, and its level must not change under
    // it.
    if (combinations(MiniGameType::NORMAL).field || combinations(MiniGameType::SPECIAL).field) return;
    const Json levels = game.config()["levels"];
    const auto isOpen = [&](const Json& level) {
        return level["settings"]["from_start"].asInt() <= manager.numberStart;
    };
    // With no level open the count less one would be -1, so the first is taken.
    manager.level = std::max<int>(static_cast<int>(std::ranges::count_if(levels, isOpen)) - 1, 0);
}

void deal(CombinationsGame& game) {
    // Has to come before levelConfig() is read, or the board would be dealt by the settings of the
    // level before.
    chooseBoardSize(game);
    const Json settings = game.levelConfig()["settings"];
    game.makeField();
    std::vector<Point> cells = RandomHelper::Shuffled(game.field->getFieldMatrix().emptyCells());
    // At least one piece and at most one for each empty cell: 30 pieces on 25 cells become 25, and
    // 0 becomes 1. The inner max also keeps a negative number from turning into a huge size_t.
    cells.resize(std::min<size_t>(cells.size(), std::max(settings["pieces"].asInt(), 1)));
    for (const Point& cell : cells)
        game.field->createNewCombinationObject(*game.spawnObject(), cell);
    game.steps = settings["steps"].asInt();
    // Leaves WaitForFieldLoad, so the next command doesn't deal over this board.
    game.status = CombinationsGameStatus::Playing;
}

// Only between two games, as the client asks for it then.
void renewLives() {
    constexpr MiniGameType types[] = {MiniGameType::NORMAL, MiniGameType::SPECIAL};
    const Period day = Period::runningNow(1);
    // One game that is ready to start is enough, as the lives belong to both. Its dayTick must
    // still lie before the end of today.
    const bool isDue = std::ranges::any_of(types, [&](MiniGameType type) {
        const CombinationsGame& game = combinations(type);
        return game.status == CombinationsGameStatus::StartGame && game.isEnoughLevelToPlay() &&
               game.dayTick.serverTime() < day.end;
    });
    if (!isDue) return;
    // Both ticks move on, even if only one game was due. Otherwise the other could fill up the
    // same lives again today.
    for (const MiniGameType type : types)
        combinations(type).dayTick.await(day.end);
    int64_t& lives = player().miniGameCombinationsLives;
    // Fills up but never takes away: with a maximum of 5, 2 lives become 5 and 7 stay 7.
    lives = std::max<int64_t>(lives, CombinationsGameManager::instance().maxLives());
}

void decideCombinations(GameAction&) {
    for (const MiniGameType type : {MiniGameType::NORMAL, MiniGameType::SPECIAL}) {
        CombinationsGame& game = combinations(type);
        if (game.status == CombinationsGameStatus::WaitForFieldLoad) deal(game);
        // Has to happen before renewLives(), which looks only at games in StartGame. So a game can
        // leave DailyUpdate and bring new lives within one command.
        if (game.status == CombinationsGameStatus::DailyUpdate)
            game.status = CombinationsGameStatus::StartGame;
    }
    renewLives();
}

// A writer is handed nothing but the element, so the game it writes is fixed by the template
// argument.
template <MiniGameType type>
void writeGame(XmlElement& element) {
    element.setAttribute("value", combinations(type).saveState());
}

template <MiniGameType type>
void writePieces(XmlElement& element) {
    element.setAttribute("value", combinations(type).saveField());
}

}  // namespace

void addCombinationsShare(StateWriters& writers) {
    const std::vector<std::string_view> commands = {
        Command::GET_USER_DATA,          Command::CHANGE_USER_FIELD,       Command::LEVEL_UP,
        Command::DEVELOPER_CHEAT_ACTION, Command::COMBINATIONS_START_GAME, Command::COMBINATIONS_TAKE_REWARDS,
        Command::COMBINATIONS_DAY_TICK};
    // Only this entry decides; the four below just write what the games hold.
    writers.push_back(
        {"combinations_game_data", savedBy<CombinationsGameManager>, commands, decideCombinations});
    writers.push_back({"combinations_game_type1_data", writeGame<MiniGameType::NORMAL>, commands});
    writers.push_back({"combinations_game_type1_field", writePieces<MiniGameType::NORMAL>, commands});
    writers.push_back({"combinations_game_type2_data", writeGame<MiniGameType::SPECIAL>, commands});
    writers.push_back({"combinations_game_type2_field", writePieces<MiniGameType::SPECIAL>, commands});
}

}  // namespace wrenholt
