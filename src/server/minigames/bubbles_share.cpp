// Deals the bubbles of a new game, and gives the lives of a new day. In "bubbles_game_settings":
//
//     "deal": {"bonuses": ["coins", "exp"],      one bubble has each of these in it
//              "flickering": 2}                  so many flicker
#include "core/commands/command.h"
#include "core/data/random_helper.h"
#include "core/startup/shortcuts.h"
#include "core/time/period.h"
#include "minigames/bubbles/bubbles_game_manager.h"
#include "minigames/bubbles/bubbles_mini_field_manager.h"
#include "objects/model/item_meta.h"
#include "server/state_writers.h"
#include "tessel/data/random.h"

namespace wrenholt {

using tessel::Json;

namespace {

using Field = BubblesMiniFieldManager;

int drawBubble() {
    // The upper end of randomInt is left out, so without the + 1 LAST_BUBBLE would never be drawn.
    return tessel::randomInt(Field::FIRST_BUBBLE, Field::LAST_BUBBLE + 1);
}

Json dealtBubbles() {
    std::vector<Json> bubbles;
    // Goes row by row: if SIZE were 8, cell 10 would lie at x 2, y 1.
    for (int cell = 0; cell < Field::SIZE * Field::SIZE; cell++)
        bubbles.push_back(
            Json::object({{"t", drawBubble()}, {"x", cell % Field::SIZE}, {"y", cell / Field::SIZE}}));

    // These point into bubbles, so what is set through them reaches the board. From here on
    // bubbles must not grow, or they would dangle.
    std::vector<Json*> special;
    for (Json& bubble : bubbles)
        special.push_back(&bubble);
    special = RandomHelper::Shuffled(special);
    const Json deal = BubblesGameManager::config()["deal"];
    // Each bonus takes its bubble off the shuffled list, so no bubble gets two. A name without an
    // item uses up none, and once the list is empty the other bonuses are dropped.
    for (const Json& name : deal["bonuses"])
        if (const ItemMeta* bonus = itemNamed(name.asText()); bonus && !special.empty()) {
            special.back()->set("b", bonus->id);
            special.pop_back();
        }
    // Bubbles with a bonus have left the list by now, so none of them flickers too.
    for (int count = deal["flickering"].asInt(); count > 0 && !special.empty(); count--) {
        special.back()->set("fb", drawBubble());
        special.pop_back();
    }

    Json board = Json::object();
    // The size before each insertion is the key: "0", "1" and so on, in the order of the cells.
    for (const Json& bubble : bubbles)
        board.set(std::to_string(board.size()), bubble);
    return board;
}

void runBubbles(GameAction&) {
    BubblesGameManager& game = BubblesGameManager::instance();
    if (!BubblesGameManager::enabled()) return;
    // A game that waits for its board gets just that from this command. The next line holds the
    // new day back while a game is played or its rewards wait.
    if (game.gameStatus() == BubblesGameStatus::WaitForFieldLoad) return game.deal(dealtBubbles());
    if (!game.isPlayState() && !game.isWaitTakeRewards()) game.beginDay(Period::runningNow(1).end);
}

}  // namespace

void addBubblesShare(StateWriters& writers) {
    const std::vector<std::string_view> commands = {
        Command::GET_USER_DATA,         Command::CHANGE_USER_FIELD,         Command::DEVELOPER_CHEAT_ACTION,
        Command::BUBBLES_START_GAME,    Command::BUBBLES_DAY_TICK,          Command::BUBBLES_USE_RESHUFFLE,
        Command::BUBBLES_USE_STEP_BACK, Command::BUBBLES_USE_UNIVERSAL_BALL};
    writers.push_back({"bubbles_game_data",
                       [](XmlElement& element) { BubblesGameManager::instance().saveData(element); },
                       commands, runBubbles});
    writers.push_back({"bubbles_game_field",
                       [](XmlElement& element) { BubblesGameManager::instance().saveField(element); },
                       commands});
}

}  // namespace wrenholt
