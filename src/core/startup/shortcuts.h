// What nearly every rule and window asks the services for, in a word. They may be used once the player has
// logged in.
#pragma once

#include <string>
#include <string_view>

namespace wrenholt {

class GameUser;
struct ItemMeta;

// Who plays, whoever's estate is on the screen.
GameUser& player();

// Null if there is no such definition.
ItemMeta* itemNamed(std::string_view name);
ItemMeta* itemWithId(int id);

// In the player's language; empty if there is no such text.
const std::string& localized(std::string_view key);
// With this mark after it, which French sets apart: "Time:", "Durée :".
std::string localized(std::string_view key, char mark);

}  // namespace wrenholt
