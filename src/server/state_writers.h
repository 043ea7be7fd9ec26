// How things stand, written for the client to read. For each element of an answer that a manager reads in its
// loadState() there is a function here that writes it from what the manager knows: read again, it changes
// nothing. The same text is what the server remembers of the player.
//
//     void writeEnergy(XmlElement& element) {                               // in a file of its feature here
//         element.setAttribute("value", Json::object({{"e", EnergyManager::instance().energy()}}).write());
//     }
//
// and a row in state_writers.cpp. Elements without a row stay as the player's first state had them.
//
// Where a feature leaves something to the server, as which orders come next, its row also names the commands
// that ask for it, and the function that decides:
//
//     {"order_data", writeOrders, {Command::ORDER_BOARD_TICK}, bringOrders},
#pragma once

#include <algorithm>
#include <span>
#include <string_view>
#include <vector>

namespace wrenholt {

class GameAction;
class XmlElement;

struct StateWriter {
    std::string_view element;
    // Finds the element as it was written last.
    void (*write)(XmlElement& element);
    // After these the client reads the element again. The first answer of a game has all of them, and each
    // has "game_data".
    std::vector<std::string_view> commands = {};
    // Runs after the command's own effect, and changes what the manager knows.
    void (*decide)(GameAction& action) = nullptr;

    bool answers(std::string_view command) const {
        return std::ranges::find(commands, command) != commands.end();
    }
};

std::span<const StateWriter> stateWriters();

}  // namespace wrenholt
