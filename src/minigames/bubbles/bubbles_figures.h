// The figures that multiply what a group is worth, if its bubbles form one of them exactly: turned or
// mirrored as they like. The settings list them:
//
//     "fence": [{"matrix": ["1111"], "name": "BubblesFigureFence", "bonus": 2, "unlock": "bubbles_fence"}]
//
// A figure with an "unlock" counts once the player owns that.
#pragma once

#include <string>
#include <vector>

#include "core/data/geometry.h"
#include "tessel/data/json.h"

namespace wrenholt {

struct ItemMeta;

struct BubblesFigure {
    // By rows: '1' for a cell of the figure, '0' for the others in its box.
    using Matrix = std::vector<std::string>;

    static std::vector<BubblesFigure> readAll(const tessel::Json& combinations);
    // Of the group that stands in these cells.
    static Matrix matrixOf(const std::vector<Point>& cells);
    // The place in the list of the first one that the group forms; -1 for none.
    static int combinationIndex(const std::vector<BubblesFigure>& figures, const Matrix& group);

    Matrix matrix;
    std::string name;  // the key of its text
    int bonus = 1;
    const ItemMeta* unlockItem = nullptr;  // null if everybody has it

    bool isLocked() const;
    bool isFormedBy(Matrix group) const;
};

}  // namespace wrenholt
