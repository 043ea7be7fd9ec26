// Finds the manager of a mini-game by the game's name: "combinations", "bubbles" or "doubles".
#pragma once

#include <string_view>

#include "minigames/board/mini_game.h"

namespace wrenholt {

class MiniGamesHelper {
public:
    // Throws an ArgumentError for any other name.
    static IMiniGameManager& getManager(std::string_view miniGameName);
    // What an item's `canOpenMiniGame` says: a game and its type, as "combinations:special". One that there
    // isn't is logged.
    static void open(std::string_view gameAndType);
};

}  // namespace wrenholt
