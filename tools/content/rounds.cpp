/*
 * Sets up a linear program with a column for each trade and a row for each good, plus a row that
 * limits the sum of the trades to 1. findRound fills the table, Simplex goes from one mix to the
 * next until no exchange raises the win, and the amounts are read back as a Round. The Round
 * points into the caller's trades, which must outlive it.
 */
#include "rounds.h"

#include <algorithm>

namespace wrenholt {
namespace {

constexpr double least = 1e-9;

// Maximizes the last row's numbers, with a slack for each row. Column 0 holds what is left of each good.
class Simplex {
public:
    Simplex(size_t rows, size_t columns)
        : table_(rows + 1, std::vector<double>(columns + 1)), inBase_(rows), outside_(columns + 1) {
        for (size_t row = 0; row < rows; row++)
            inBase_[row] = columns + 1 + row;
        for (size_t column = 0; column <= columns; column++)
            outside_[column] = column;
    }

    double& at(size_t row, size_t column) { return table_[row][column]; }
    double& aim(size_t column) { return table_.back()[column]; }

    // How much there is of each column's variable in the end.
    std::vector<double> solve() {
        while (step()) {
        }
        std::vector<double> amounts(outside_.size());
        // Numbers below the size of `amounts` are trades, higher ones are slacks, which are left
        // out. What is outside the base stays 0.
        for (size_t row = 0; row < inBase_.size(); row++)
            if (inBase_[row] < amounts.size()) amounts[inBase_[row]] = table_[row][0];
        return amounts;
    }

private:
    // The lowest number first, so that it never goes round in circles.
    bool step() {
        size_t entering = 0;
        for (size_t column = 1; column < outside_.size(); column++)
            if (aim(column) > least && (entering == 0 || outside_[column] < outside_[entering]))
                entering = column;
        if (entering == 0) return false;
        size_t leaving = inBase_.size();
        double room = 0;
        for (size_t row = 0; row < inBase_.size(); row++) {
            // Such a row doesn't limit the entering variable. Of the others, the one with the
            // smallest ratio runs out first, and taking any other would make its column 0
            // negative.
            if (table_[row][entering] < least) continue;
            const double ratio = table_[row][0] / table_[row][entering];
            const bool isCloser = leaving == inBase_.size() || ratio < room - least ||
                                  (ratio < room + least && inBase_[row] < inBase_[leaving]);
            if (!isCloser) continue;
            leaving = row;
            room = ratio;
        }
        if (leaving == inBase_.size()) return false;
        exchange(leaving, entering);
        return true;
    }

    void exchange(size_t leaving, size_t entering) {
        std::vector<double>& pivot = table_[leaving];
        const double divisor = pivot[entering];
        // The column passes from the entering variable to the leaving one, so its new numbers are
        // made in place: a pivot row of 1 | 2 becomes 0.5 | 0.5, and a row of 0 | 3 then becomes
        // -1.5 | -1.5.
        pivot[entering] = 1;
        for (double& number : pivot)
            number /= divisor;
        for (std::vector<double>& row : table_) {
            if (&row == &pivot || row[entering] == 0) continue;
            const double factor = std::exchange(row[entering], 0);
            for (size_t column = 0; column < row.size(); column++)
                row[column] -= factor * pivot[column];
        }
        std::swap(inBase_[leaving], outside_[entering]);
    }

    std::vector<std::vector<double>> table_;
    std::vector<size_t> inBase_, outside_;
};

}  // namespace

std::optional<Round> findRound(const std::vector<Trade>& trades, const Goods& prizes) {
    Goods all;
    for (const Trade& trade : trades)
        for (const auto& [good, amount] : trade.goods)
            all.emplace(good, 0);
    Simplex mix(all.size() + 1, trades.size());
    for (size_t i = 0; i < trades.size(); i++) {
        size_t row = 0;
        for (const auto& [good, nothing] : all) {
            const auto found = trades[i].goods.find(good);
            const double amount = found == trades[i].goods.end() ? 0 : found->second;
            // What is spent counts as positive, and column 0 is 0, so a mix can't spend more of a
            // good than it brings in. If one trade turns 10 coins into 5 wheat and another 5 wheat
            // into 10 coins and a diamond, the mix is half of each: coins and wheat cancel out,
            // and half a diamond is left.
            mix.at(row++, i + 1) = -amount;
            if (const auto prize = prizes.find(good); prize != prizes.end())
                mix.aim(i + 1) += amount * prize->second;
        }
        // Without this row a winning mix could be repeated without end, and there would be no
        // largest win.
        mix.at(row, i + 1) = 1;
    }
    mix.at(all.size(), 0) = 1;  // all trades together are done once

    Round round;
    const std::vector<double> amounts = mix.solve();
    for (size_t i = 0; i < trades.size(); i++) {
        if (amounts[i + 1] < least) continue;
        round.trades.emplace_back(&trades[i], amounts[i + 1]);
        for (const auto& [good, amount] : trades[i].goods)
            round.gains[good] += amounts[i + 1] * amount;
    }
    double won = 0;
    for (const auto& [good, worth] : prizes)
        won += round.gains[good] * worth;
    if (won < 1e-6) return {};
    return round;
}

}  // namespace wrenholt
