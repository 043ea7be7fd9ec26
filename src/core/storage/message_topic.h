// What the player lets the game send notifications about: a set of flags.
#pragma once

namespace wrenholt {

enum class MessageTopic : int { none = 0, NEWS = 1 };

}  // namespace wrenholt
