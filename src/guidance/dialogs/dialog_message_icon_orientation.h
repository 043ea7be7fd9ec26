// The side from which a character speaks.
#pragma once

namespace wrenholt {

enum class DialogMessageIconOrientation { LEFT = 1, RIGHT = 2 };

}  // namespace wrenholt
