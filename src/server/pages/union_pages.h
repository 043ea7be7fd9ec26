// What the client reads of unions that aren't the player's: the answers to its look-ups, and the files of the
// tops, which are made whenever one is asked for.
#pragma once

#include <string>
#include <string_view>

namespace wrenholt {

class Players;
struct GameRequest;

// Empty for a question that isn't about unions.
std::string unionLookUp(Players& players, const GameRequest& request);

// By the name of the file between "top_" and "unions.xml". `host` is this server, as the client calls it.
std::string unionsTop(Players& players, std::string_view name, std::string_view host);

}  // namespace wrenholt
