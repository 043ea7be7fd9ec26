#include "minigames/doubles/doubles_path.h"

#include <array>
#include <utility>

#include "minigames/board/field_matrix.h"

namespace wrenholt {
namespace {

constexpr int TURNS = 2;

struct Step {
    int x, y;
};
constexpr std::array<Step, 4> steps = {Step{1, 0}, Step{-1, 0}, Step{0, 1}, Step{0, -1}};

// The board with a ring of empty cells around it. Lines spread from the start, first those without a turn,
// then those with one, then those with two. Of several that reach a cell with the same number of turns the
// last one counts.
class PathMap {
public:
    PathMap(const FieldMatrix& field, const Point& start, const Point& end)
        : width_(field.columns() + 2), height_(field.rows() + 2), cells_(width_ * height_) {
        for (int x = 0; x < field.columns(); x++)
            for (int y = 0; y < field.rows(); y++)
                if (!field.isEmpty(x, y)) at({x, y}).isFree = false;
        at(start) = {.isFree = false, .turns = START};
        at(end).isFree = true;
        end_ = &at(end);
    }

    // More turns change nothing of a way that is found.
    bool spread() {
        for (int turns = START; turns < TURNS && end_->turns == UNREACHED; turns++)
            for (int x = 0; x < width_; x++)
                for (int y = 0; y < height_; y++)
                    if (cells_[x * height_ + y].turns == turns)
                        for (const Step& step : steps)
                            castLine(x, y, step, turns + 1);
        return end_->turns != UNREACHED;
    }

    DoublesPath wayBackFrom(Point cell) const {
        DoublesPath path;
        int turns = START;
        for (Step step{0, 0}; at(cell).turns != START; cell = {cell.x - step.x, cell.y - step.y}) {
            path.push_back(cell);
            if (at(cell).turns != std::exchange(turns, at(cell).turns)) step = at(cell).step;
        }
        return path;
    }

private:
    static constexpr int START = -1, UNREACHED = -2;

    struct Cell {
        bool isFree = true;
        int turns = UNREACHED;
        Step step{0, 0};  // of the line that came here
    };

    void castLine(int x, int y, const Step& step, int turns) {
        while (true) {
            x += step.x;
            y += step.y;
            if (x < 0 || y < 0 || x >= width_ || y >= height_) return;
            Cell& cell = cells_[x * height_ + y];
            if (!cell.isFree || (cell.turns != UNREACHED && cell.turns != turns)) return;
            const bool wasReached = cell.turns != UNREACHED;
            cell.turns = turns;
            cell.step = step;
            if (&cell == end_ && !wasReached) return;
        }
    }

    Cell& at(const Point& cell) { return cells_[(cell.x + 1) * height_ + cell.y + 1]; }
    const Cell& at(const Point& cell) const { return const_cast<PathMap*>(this)->at(cell); }

    int width_, height_;
    std::vector<Cell> cells_;
    Cell* end_;
};

}  // namespace

DoublesPath findDoublesPath(const FieldMatrix& field, const Point& start, const Point& end) {
    if (start == end) return {};
    PathMap map(field, start, end);
    return map.spread() ? map.wayBackFrom(end) : DoublesPath{};
}

}  // namespace wrenholt
