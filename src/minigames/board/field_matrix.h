// Which piece stands where: the ids of a board's cells, column by column.
#pragma once

#include <vector>

#include "core/data/geometry.h"

namespace wrenholt {

class FieldMatrix {
public:
    static constexpr int EMPTY = -1;

    FieldMatrix(int columns, int rows)
        : columns_(columns), rows_(rows), cells_(static_cast<size_t>(columns * rows), EMPTY) {}

    int columns() const { return columns_; }
    int rows() const { return rows_; }
    bool contains(int x, int y) const { return x >= 0 && y >= 0 && x < columns_ && y < rows_; }
    // Outside of the board everything is empty.
    int at(int x, int y) const { return contains(x, y) ? cells_[index(x, y)] : EMPTY; }
    bool isEmpty(int x, int y) const { return at(x, y) == EMPTY; }
    void set(int x, int y, int id) {
        if (contains(x, y)) cells_[index(x, y)] = id;
    }

    // Column by column, each from the top.
    std::vector<Point> emptyCells() const {
        std::vector<Point> cells;
        for (int x = 0; x < columns_; x++)
            for (int y = 0; y < rows_; y++)
                if (isEmpty(x, y)) cells.push_back({x, y});
        return cells;
    }

    bool operator==(const FieldMatrix&) const = default;

private:
    size_t index(int x, int y) const { return static_cast<size_t>(x * rows_ + y); }

    int columns_, rows_;
    std::vector<int> cells_;
};

}  // namespace wrenholt
