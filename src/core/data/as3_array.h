// The cells of a board: values by column and row, of which most need not be there. Any indexes will do. A
// cell that was never set reads as 0, null or empty.
//
//     AS3Array<int> board;
//     board.set(3, 7, piece);
//     board.forEach([](int64_t x, int64_t y, int piece) { ... });
//
// Rows are kept in the order in which they were first written to, and so are the cells of each.
#pragma once

#include <cstdint>
#include <vector>

#include "tessel/data/ordered_map.h"

namespace wrenholt {

template <class T>
class AS3Array {
public:
    using Row = tessel::OrderedMap<int64_t, T>;

    // How many rows were ever written to.
    size_t length() const { return rows_.size(); }

    T get(int64_t x, int64_t y) const {
        const Row* row = rows_.find(x);
        const T* value = row ? row->find(y) : nullptr;
        return value ? *value : T();
    }
    void set(int64_t x, int64_t y, T value) { rows_[x].set(y, std::move(value)); }

    // Calls action(x, y, value).
    template <class Action>
    void forEach(Action action) const {
        for (const auto& [x, row] : rows_)
            for (const auto& [y, value] : row)
                action(x, y, value);
    }

    // By isBefore(row, otherRow). Rows keep their indexes, and equal ones their order.
    template <class IsBefore>
    void sort(IsBefore isBefore) {
        std::vector<std::pair<int64_t, Row>> sorted(rows_.begin(), rows_.end());
        std::ranges::stable_sort(sorted, isBefore, &std::pair<int64_t, Row>::second);
        rows_.clear();
        for (auto& [x, row] : sorted)
            rows_.add(x, std::move(row));
    }

    // Removes rows by their place in the order, as far as there are any.
    void splice(int64_t startIndex, int64_t count) {
        int64_t place = 0;
        rows_.removeIf([&](const auto&) {
            const int64_t distance = place++ - startIndex;
            return startIndex >= 0 && distance >= 0 && distance < count;
        });
    }

private:
    tessel::OrderedMap<int64_t, Row> rows_;
};

}  // namespace wrenholt
