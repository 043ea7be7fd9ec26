// What an estate server may be told when it starts.
#pragma once

namespace wrenholt {

struct ServerOptions {
    // Its players are developers. Nothing that a client sends, and nothing that is stored, makes one.
    bool developer = false;
    // For tests of other things: nothing comes to its players unasked. They get no gift of the day, no chests
    // for time played and no offers of buffs.
    bool undisturbed = false;
};

}  // namespace wrenholt
