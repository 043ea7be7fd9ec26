// Deals the boards of doubles. Each day begins with the first level and with all lives; a level costs one of
// them only when its time runs out. The settings of a level are its "kinds" of pieces and, unless its board
// is full, its "shape": a text for each row, with a "#" where a piece stands.

#include "core/commands/command.h"
#include "core/commands/game_action.h"
#include "core/data/random_helper.h"
#include "core/startup/shortcuts.h"
#include "core/time/period.h"
#include "minigames/doubles/doubles_game_manager.h"
#include "objects/model/item_meta.h"
#include "platform/users/game_user.h"
#include "server/state_writers.h"
#include "tessel/base/clock.h"

namespace wrenholt {

using namespace tessel;

namespace {

using Doubles = DoublesGameManager;

std::vector<Point> cellsOf(const Json& settings) {
    std::vector<Point> cells;
    for (int y = 0; y < settings["field_height"].asInt(); y++)
        for (int x = 0; x < settings["field_width"].asInt(); x++)
            if (const std::string row = settings["shape"][y].asText();
                row.empty() || (x < std::ssize(row) && row[x] == '#'))
                cells.push_back({x, y});
    return cells;
}

// Of each kind as many pairs as of the others, or one more.
std::vector<int> drawPieces(const Json& settings, size_t count) {
    const Json names = Doubles::config()["pieces"];
    std::vector<Json> kinds = RandomHelper::Shuffled(std::vector<Json>(names.begin(), names.end()));
    kinds.resize(std::min<size_t>(kinds.size(), settings["kinds"].asInt()));
    std::vector<int> pieces;
    for (size_t pair = 0; pair < count / 2 && !kinds.empty(); pair++)
        pieces.insert(pieces.end(), 2, ItemMeta::orNone(itemNamed(kinds[pair % kinds.size()].asText())).id);
    return RandomHelper::Shuffled(pieces);
}

Json dealPieces(const Json& settings) {
    const std::vector<Point> cells = cellsOf(settings);
    const std::vector<int> pieces = drawPieces(settings, cells.size());
    Json board = Json::object();
    for (size_t place = 0; place < pieces.size(); place++)
        board.set(std::to_string(place + 1),
                  Json::object({{"t", pieces[place]}, {"x", cells[place].x}, {"y", cells[place].y}}));
    return board;
}

// Every board has a first move.
void dealLevel(Doubles& doubles) {
    const Json settings = Doubles::levelConfig(doubles.level())["settings"];
    do
        doubles.beginLevel(dealPieces(settings));
    while (doubles.spriteFieldManager() && !doubles.spriteFieldManager()->findPair());
}

void goOnWithDoubles(GameAction& action) {
    Doubles& doubles = Doubles::instance();
    if (action.name() == Command::DOUBLES_START_GAME) return dealLevel(doubles);
    const bool isBetweenLevels = !doubles.gameStatus() ||
                                 doubles.gameStatus() == DoublesGameStatus::LevelsMenu ||
                                 doubles.gameStatus() == DoublesGameStatus::DailyUpdate;
    if (player().level >= doubles.requiredLevel() && isBetweenLevels && doubles.day().isEllapsed())
        doubles.beginDay(Period::runningNow(1).end);
}

}  // namespace

void addDoublesShare(StateWriters& writers) {
    const std::vector<std::string_view> commands = {
        Command::GET_USER_DATA,          Command::CHANGE_USER_FIELD,  Command::LEVEL_UP,
        Command::DEVELOPER_CHEAT_ACTION, Command::DOUBLES_START_GAME, Command::DOUBLES_DAY_TICK};
    writers.push_back({"doubles_game_data", savedBy<Doubles>, commands, goOnWithDoubles});
    writers.push_back(
        {"doubles_game_field", [](XmlElement& field) { Doubles::instance().saveField(field); }, commands});
}

}  // namespace wrenholt
