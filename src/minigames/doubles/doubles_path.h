// The line by which two pieces are joined: at most three straight stretches through empty cells, which may
// run outside along the board's edges. Everybody who plays a move finds the same line for it, as its length
// counts.
#pragma once

#include <vector>

#include "core/data/geometry.h"

namespace wrenholt {

class FieldMatrix;

// From the second piece's cell back to the one beside the first. Empty if they can't be joined.
using DoublesPath = std::vector<Point>;
DoublesPath findDoublesPath(const FieldMatrix& field, const Point& start, const Point& end);

}  // namespace wrenholt
