/*
 * Turns a game's name into the single instance of its manager; one lookup serves both public
 * methods, and its null becomes an exception in one and a log entry in the other.
 */
#include "minigames/board/mini_games_helper.h"

#include <fmt/format.h>

#include "core/data/log.h"
#include "minigames/bubbles/bubbles_game_manager.h"
#include "minigames/combinations/combinations_game_manager.h"
#include "minigames/doubles/doubles_game_manager.h"
#include "tessel/base/errors.h"

namespace wrenholt {
namespace {

IMiniGameManager* find(std::string_view miniGameName) {
    if (miniGameName == "combinations") return &CombinationsGameManager::instance();
    if (miniGameName == "doubles") return &DoublesGameManager::instance();
    if (miniGameName == "bubbles") return &BubblesGameManager::instance();
    return nullptr;
}

}  // namespace

IMiniGameManager& MiniGamesHelper::getManager(std::string_view miniGameName) {
    if (IMiniGameManager* manager = find(miniGameName)) return *manager;
    throw tessel::ArgumentError(fmt::format("MiniGame \"{}\" not found.", miniGameName));
}

void MiniGamesHelper::open(std::string_view gameAndType) {
    const std::string_view name = gameAndType.substr(0, gameAndType.find(':'));
    // "combinations:special" has a name of 12 characters, so the type starts at 13. For plain
    // "bubbles" the start would be 8, past the end at 7, where substr throws; the minimum makes
    // the type empty instead.
    const std::string_view type = gameAndType.substr(std::min(name.size() + 1, gameAndType.size()));
    if (IMiniGameManager* manager = find(name))
        manager->openCurrentStateWindow({{"type", type}});
    else
        Log::e(fmt::format("An item opens the mini-game \"{}\", which there isn't", gameAndType));
}

}  // namespace wrenholt
