// The six helps of the combinations game. Each is an item, of which the player has so many for both games.
#pragma once

#include <array>

#include "core/commands/command.h"
#include "core/startup/resource_names.h"
#include "minigames/combinations/combinations_game_manager.h"

namespace wrenholt {

struct CombinationsBuff {
    enum class Kind { remove, renew, upgrade, swap, align, rewind };

    Kind kind;
    // As in the actions and the events of its use: "use_remove", "combination_use_buff_remove".
    std::string_view name;
    std::string_view itemName;
    std::string_view command;
    std::string_view attribute;  // in what the server tells
    int64_t CombinationsGameManager::*quantity;
    int pieces = 0;                  // that the player has to choose
    std::string_view viewName = {};  // how its elements of a layout begin

    // Null for an item that is none.
    static const CombinationsBuff* find(std::string_view itemName);
    int64_t held() const { return CombinationsGameManager::instance().*quantity; }
};

inline constexpr std::array COMBINATIONS_BUFFS = [] {
    using enum CombinationsBuff::Kind;
    using Names = ResourceNames;
    using Manager = CombinationsGameManager;
    return std::to_array<CombinationsBuff>({
        {remove, "remove", Names::MINI_GAME_COMBINATION_BUFF_REMOVE, Command::COMBINATIONS_USE_BUFF_REMOVE,
         "brem", &Manager::miniGameCombinationBuffRemove, 1, "BuffRemove"},
        {renew, "renew", Names::MINI_GAME_COMBINATION_BUFF_RENEW, Command::COMBINATIONS_USE_BUFF_RENEW,
         "bren", &Manager::miniGameCombinationBuffRenew, 0, "BuffRenew"},
        {upgrade, "upgrade", Names::MINI_GAME_COMBINATION_BUFF_UPGRADE,
         Command::COMBINATIONS_USE_BUFF_UPGRADE, "bup", &Manager::miniGameCombinationBuffUpgrade, 1,
         "BuffUpgrade"},
        {swap, "swap", Names::MINI_GAME_COMBINATION_BUFF_SWAP, Command::COMBINATIONS_USE_BUFF_SWAP, "bsw",
         &Manager::miniGameCombinationBuffSwap, 2, "BuffSwap"},
        {align, "align", Names::MINI_GAME_COMBINATION_BUFF_ALIGN, Command::COMBINATIONS_USE_BUFF_ALIGN, "bal",
         &Manager::miniGameCombinationBuffAlign, 0, "BuffAlign"},
        {rewind, "rewind", Names::MINI_GAME_COMBINATION_BUFF_REWIND, Command::COMBINATIONS_USE_BUFF_REWIND,
         "brew", &Manager::miniGameCombinationBuffRewind, 0, "BuffRewind"},
    });
}();

inline const CombinationsBuff* CombinationsBuff::find(std::string_view itemName) {
    const auto buff = std::ranges::find(COMBINATIONS_BUFFS, itemName, &CombinationsBuff::itemName);
    return buff == COMBINATIONS_BUFFS.end() ? nullptr : &*buff;
}

}  // namespace wrenholt
