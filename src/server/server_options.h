// What an estate server may be told when it starts.
#pragma once

namespace wrenholt {

struct ServerOptions {
    // Its players are developers. Nothing that a client sends, and nothing that is stored, makes one.
    bool developer = false;
};

}  // namespace wrenholt
