// How things stand, written for the client to read. For each element of an answer that a manager reads in its
// loadState() there is a function here that writes it from what the manager knows: read again, it changes
// nothing. The same text is what the server remembers of the player.
//
//     void writeEnergy(XmlElement& element) {                               // in a file of its feature here
//         element.setAttribute("value", Json::object({{"e", EnergyManager::instance().energy()}}).write());
//     }
//
// and a row in state_writers.cpp. Elements without a row stay as the player's first state had them.
#pragma once

#include <span>
#include <string_view>
#include <vector>

namespace wrenholt {

class XmlElement;

struct StateWriter {
    std::string_view element;
    // Finds the element as it was written last.
    void (*write)(XmlElement& element);
    // The commands after which the client must read it: where the server has decided something. The first
    // answer of a game has all elements, and each has "game_data".
    std::vector<std::string_view> commands = {};
};

std::span<const StateWriter> stateWriters();

}  // namespace wrenholt
