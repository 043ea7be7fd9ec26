#pragma once

namespace wrenholt {

class GameUser;

// The player himself, and whoever is in the union's chat.
bool isUnionMemberOnline(const GameUser& member);

}  // namespace wrenholt
