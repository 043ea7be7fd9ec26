// What an estate server may be told when it starts.
#pragma once

#include <string>

namespace wrenholt {

struct ServerOptions {
    // Its players are developers. Nothing that a client sends, and nothing that is stored, makes one.
    bool developer = false;
    // For tests of other things: nothing comes to its players unasked. They get no gift of the day, no chests
    // for time played, no offers of buffs and no requests of residents.
    bool undisturbed = false;
    // Where people play. What a request says of the time is held to that of the server's machine: see
    // GameTime. So nobody gets tomorrow's gifts today, ends a contest for the others or makes his wheat grow
    // in the past.
    bool ownClock = false;
    // A client has started it for itself, so whoever asks it sits before the machine that it runs on.
    bool isClientsOwn = false;
    // Where it is found, unless another program is there. A client's own has one if it follows one that died.
    int port = 0;
    // The file with the state that new players begin with, if not with that of the content.
    std::string newPlayer = {};
    // The host by which clients call it, if something stands between, as the network of a test.
    std::string knownAs = {};

    bool operator==(const ServerOptions&) const = default;
};

}  // namespace wrenholt
