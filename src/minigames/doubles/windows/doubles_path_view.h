// Draws the line by which two pieces are joined, for so many seconds. Pieces that touch need none. Gives what
// is seen, which is null where there is no screen.
#pragma once

#include "display/objects/ref.h"
#include "minigames/doubles/doubles_path.h"

namespace wrenholt {

class IJXObject;
class MiniFieldManager;
class MiniObjectBase;

Ref<IJXObject> showDoublesPath(const MiniFieldManager& field, const MiniObjectBase& start,
                               const DoublesPath& path, float seconds);

}  // namespace wrenholt
