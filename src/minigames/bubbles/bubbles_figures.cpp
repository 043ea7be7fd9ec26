/*
 * Reads the figures from the settings and finds the one that a group of bubbles forms. matrixOf()
 * cuts the group's cells down to their smallest box, and combinationIndex() compares that with the
 * unlocked figures, turned and mirrored. The comparison is exact, so a figure whose matrix has an
 * empty row or column at its edge is never matched.
 */
#include "minigames/bubbles/bubbles_figures.h"

#include <algorithm>

#include "core/data/log.h"
#include "core/startup/shortcuts.h"
#include "economy/rewards/unlock_manager.h"
#include "objects/model/item_meta.h"

namespace wrenholt {

using tessel::Json;

std::vector<BubblesFigure> BubblesFigure::readAll(const Json& combinations) {
    std::vector<BubblesFigure> figures;
    for (const auto& [key, entry] : combinations.members()) {
        const Json figure = entry[0];
        Matrix matrix;
        for (const Json& row : figure["matrix"])
            matrix.push_back(row.asText());
        const bool isForAll = !figure.has("unlock");
        const ItemMeta* unlockItem = isForAll ? nullptr : itemNamed(figure["unlock"].asText());
        // One whose unlock nobody defined can't be had, and neither can its bonus.
        if (matrix.empty() || (!isForAll && !unlockItem)) {
            Log::w(fmt::format("The figure {} has no shape, or its unlock is unknown", key));
            continue;
        }
        // A bonus below 1 is raised to 1, so a figure can't shrink what a group is worth.
        figures.push_back({.matrix = std::move(matrix),
                           .name = figure["name"].asText(),
                           .bonus = std::max(figure["bonus"].asInt(), 1),
                           .unlockItem = unlockItem});
    }
    return figures;
}

BubblesFigure::Matrix BubblesFigure::matrixOf(const std::vector<Point>& cells) {
    if (cells.empty()) return {};
    // minmax needs at least one cell, hence the return above. Cells (2,3), (3,3) and (3,4) have
    // left 2 and top 3, and give "11" over "01".
    const auto [left, right] = std::ranges::minmax(cells, {}, &Point::x);
    const auto [top, bottom] = std::ranges::minmax(cells, {}, &Point::y);
    Matrix matrix(static_cast<size_t>(bottom.y - top.y + 1),
                  std::string(static_cast<size_t>(right.x - left.x + 1), '0'));
    for (const Point& cell : cells)
        matrix[static_cast<size_t>(cell.y - top.y)][static_cast<size_t>(cell.x - left.x)] = '1';
    return matrix;
}

int BubblesFigure::combinationIndex(const std::vector<BubblesFigure>& figures, const Matrix& group) {
    // The first match in the list wins; locked figures are passed over but still count in the
    // index.
    const auto found = std::ranges::find_if(
        figures, [&](const BubblesFigure& figure) { return !figure.isLocked() && figure.isFormedBy(group); });
    return found == figures.end() ? -1 : static_cast<int>(found - figures.begin());
}

bool BubblesFigure::isLocked() const {
    return unlockItem && !UnlockManager::instance().hasUnlock(unlockItem->id);
}

// A quarter turn.
static BubblesFigure::Matrix turned(const BubblesFigure::Matrix& matrix) {
    // Counter-clockwise, the last column becoming the first row: "111" over "100" gives "10",
    // "10", "11".
    BubblesFigure::Matrix result(matrix[0].size());
    for (size_t column = 0; column < matrix[0].size(); column++)
        for (const std::string& row : matrix)
            result[matrix[0].size() - 1 - column] += row[column];
    return result;
}

bool BubblesFigure::isFormedBy(Matrix group) const {
    if (group.empty()) return false;
    for (int side = 0; side < 2; side++) {
        for (int turn = 0; turn < 4; turn++) {
            if (group == matrix) return true;
            group = turned(group);
        }
        // Four turns have brought the group back to where it began; reversing its rows mirrors it,
        // and four more turns cover the rest.
        std::ranges::reverse(group);
    }
    return false;
}

}  // namespace wrenholt
