/*
 * Keeps the bubbles on a board of ten by ten cells and works out groups, falling, new rows and
 * boosts. The positions in the objects are the truth; most rules first build a Grid from them, a
 * snapshot that finds neighbours by cell and writes each move back to the bubble. Bubbles of the
 * waiting row are objects of the same field but stand outside the Grid, so they neither burst,
 * fall nor count until letWaitingRowIn() gives them row 0. The rules change the data at once, and
 * the animations at the end only act where there is a view.
 */
#include "minigames/bubbles/bubbles_mini_field_manager.h"

#include <array>
#include <bitset>
#include <ranges>

#include "core/resources/resource_paths.h"
#include "core/startup/shortcuts.h"
#include "core/time/random_manager.h"
#include "tessel/data/numbers.h"

namespace wrenholt {

using tessel::Json;

static MiniFieldLook bubblesLook() {
    return {.cell = {58, 58},
            .icon = {66, 66},
            .cellBackground = {58, 58},
            .downSpriteBackUrl = ResourcePaths::getGuiUrl("gui_bubbles_pack1/bp_gameframe_cell.png"),
            .upSpriteBackUrl = {},
            .fieldBackgroundUrl = ResourcePaths::getGuiUrl("gui_bubbles_pack1/bp_field_back.png"),
            .backgroundOffset = {-2, 5}};
}

BubblesMiniFieldManager::BubblesMiniFieldManager(IMiniGameScene& scene)
    : MiniFieldManager(scene, SIZE, SIZE, bubblesLook()) {}

bool BubblesMiniFieldManager::hasPlaceFor(const MiniObjectBase& object) const {
    // Letting in nothing but bubbles is what allows the static_cast in Grid and in bubble().
    if (!dynamic_cast<const Bubble*>(&object)) return false;
    // The field was made with rows 0 to 9, and the waiting row is 11, so it has to be allowed here
    // by itself.
    return MiniFieldManager::hasPlaceFor(object) ||
           (object.y() == WAITING_ROW && object.x() >= 0 && object.x() < SIZE);
}

// Valid as long as bubbles are moved through move() and none is added or removed. After any other
// change a new one must be built.
class BubblesMiniFieldManager::Grid {
public:
    explicit Grid(const BubblesMiniFieldManager& field) {
        for (const auto& [id, object] : field.worldObjects())
            if (contains({object->x(), object->y()}))
                cells_[indexOf({object->x(), object->y()})] = static_cast<Bubble*>(object.get());
    }

    static bool contains(const Point& cell) {
        return cell.x >= 0 && cell.y >= 0 && cell.x < SIZE && cell.y < SIZE;
    }
    // Cells of one column lie next to each other: x 3, y 4 is index 34. The order of bubbles()
    // rests on this.
    static size_t indexOf(const Point& cell) { return static_cast<size_t>(cell.x * SIZE + cell.y); }

    // Null beyond the edge too, so the search for neighbours needs no checks of its own.
    Bubble* at(const Point& cell) const { return contains(cell) ? cells_[indexOf(cell)] : nullptr; }
    void move(const Point& from, const Point& to) {
        // The old cell is emptied before the new one is filled, so a move onto the same cell keeps
        // the bubble. The target should be free, as whatever the grid had there is forgotten.
        Bubble* bubble = std::exchange(cells_[indexOf(from)], nullptr);
        cells_[indexOf(to)] = bubble;
        if (bubble) bubble->setPosition(to.x, to.y);
    }

    bool isColumnEmpty(int x) const {
        return std::ranges::none_of(std::views::iota(0, SIZE), [&](int y) { return at({x, y}); });
    }
    // Column by column, each from the top.
    Bubbles bubbles() const {
        Bubbles found;
        std::ranges::copy_if(cells_, std::back_inserter(found), [](const Bubble* bubble) { return bubble; });
        return found;
    }
    Bubbles groupOf(const Bubble& first) const;

private:
    std::array<Bubble*, SIZE * SIZE> cells_{};
};

// ---- What is there ----

// The first one joins as a neighbour of its neighbours.
BubblesMiniFieldManager::Bubbles BubblesMiniFieldManager::Grid::groupOf(const Bubble& first) const {
    // A cell is marked when it becomes a candidate, fitting or not, so no bubble is tested twice.
    // The first one is left unmarked on purpose: with two alike side by side, the neighbour is
    // found first and then brings the first one in, which makes 2. Alone, it is not found and the
    // group stays empty.
    std::bitset<SIZE * SIZE> seen;
    Bubbles candidates, group;
    const auto addNeighbours = [&](const Bubble& of) {
        for (const Point& cell : {Point{of.x() + 1, of.y()}, Point{of.x() - 1, of.y()},
                                  Point{of.x(), of.y() + 1}, Point{of.x(), of.y() - 1}})
            if (Bubble* bubble = at(cell); bubble && !seen[indexOf(cell)]) {
                seen.set(indexOf(cell));
                candidates.push_back(bubble);
            }
    };
    addNeighbours(first);
    // Goes by index because addNeighbours() makes the list longer during the loop, which could
    // invalidate iterators.
    for (size_t i = 0; i < candidates.size(); i++) {
        if (!candidates[i]->goesWith(first.colour())) continue;
        group.push_back(candidates[i]);
        addNeighbours(*candidates[i]);
    }
    return group;
}

BubblesMiniFieldManager::Bubble* BubblesMiniFieldManager::bubble(int id) const {
    return static_cast<Bubble*>(getObject(id));
}

BubblesMiniFieldManager::Bubble* BubblesMiniFieldManager::bubbleAt(const Point& cell) const {
    // Builds a whole Grid for one cell. Where many cells are asked for, keep one Grid instead.
    return Grid(*this).at(cell);
}

BubblesMiniFieldManager::Bubbles BubblesMiniFieldManager::searchObjects(const Bubble& first) const {
    return Grid(*this).groupOf(first);
}

BubblesMiniFieldManager::Bubbles BubblesMiniFieldManager::foundComb() const {
    const Grid grid(*this);
    for (const Bubble* bubble : grid.bubbles()) {
        // Two universal balls side by side are therefore no group. One beside a coloured bubble is
        // found from the coloured one.
        if (bubble->miniObjectState.universalBall) continue;  // it bursts only with others
        if (Bubbles group = grid.groupOf(*bubble); !group.empty()) return group;
    }
    return {};
}

int BubblesMiniFieldManager::countBubblesOnField() const {
    return static_cast<int>(Grid(*this).bubbles().size());
}

bool BubblesMiniFieldManager::haveTwoEmptyRows() const {
    // Rows 0 and 1 are the topmost. The waiting row needs no exception, since its y is far
    // greater.
    return std::ranges::none_of(worldObjects(), [](const auto& entry) { return entry.second->y() < 2; });
}

BubblesMiniFieldManager::Bubbles BubblesMiniFieldManager::waitingRow() const {
    Bubbles row;
    for (const auto& [id, object] : worldObjects())
        if (object->y() == WAITING_ROW) row.push_back(bubble(id));
    return row;
}

// ---- How they fall ----

void BubblesMiniFieldManager::applyGravity(const Json& regions) {
    Grid grid(*this);
    // The line's bubbles close up towards its first cell.
    const auto pull = [&](const std::vector<Point>& line) {
        // The free place moves on only when a bubble takes it, so it is never ahead of the cell
        // looked at. From the bottom, with bubbles in rows 8 and 6, the first goes to 9 and the
        // second to 8; their order stays.
        auto free = line.begin();
        for (const Point& cell : line)
            if (grid.at(cell)) grid.move(cell, *free++);
    };
    const auto cellsFrom = [](int first, int last, int direction) {
        std::vector<int> places;
        // Cut to the board, so a region may reach beyond it. One that lies wholly outside gives no
        // places.
        for (int place = std::max(first, 0); place <= std::min(last, SIZE - 1); place++)
            places.push_back(place);
        // The side that pulls has to come first, as pull() fills from there. For a positive
        // direction that is the highest index: the right, or the bottom.
        if (direction > 0) std::ranges::reverse(places);
        return places;
    };
    // Regions work one after another on the same grid, so a later one finds what the earlier ones
    // have moved.
    for (const Json& region : regions) {
        const Json start = region["start_point"], end = region["end_point"], way = region["gravity_settings"];
        // The settings count cells from 1 with both ends included: 1 to 10 becomes 0 to 9.
        const int left = start["x"].asInt() - 1, right = end["x"].asInt() - 1;
        const int top = start["y"].asInt() - 1, bottom = end["y"].asInt() - 1;
        const auto pullAll = [&](const std::vector<int>& lines, const std::vector<int>& places, auto cellOf) {
            for (const int line : lines) {
                std::vector<Point> cells;
                for (const int place : places)
                    cells.push_back(cellOf(line, place));
                pull(cells);
            }
        };
        // Zero means no pull this way. With both directions set, the bubbles go sideways first and
        // then up or down.
        if (const int x = way[0].asInt())
            pullAll(cellsFrom(top, bottom, 0), cellsFrom(left, right, x), [](int line, int place) {
                return Point{place, line};
            });
        if (const int y = way[1].asInt())
            pullAll(cellsFrom(left, right, 0), cellsFrom(top, bottom, y), [](int line, int place) {
                return Point{line, place};
            });
    }
}

void BubblesMiniFieldManager::columnsShift() {
    Grid grid(*this);
    const auto close = [&](int column, int end, int step) {
        // The free column moves on only when it is filled, so all between it and the current one
        // are empty.
        for (int free = column; column != end; column += step) {
            if (grid.isColumnEmpty(column)) continue;
            // A column that is already in place is left alone. Rows are kept, so the shape of a
            // column does not change.
            for (int y = 0; column != free && y < SIZE; y++)
                grid.move({column, y}, {free, y});
            free += step;
        }
    };
    // The halves close separately, columns 4 to 0 and 5 to 9, and none crosses the middle. If
    // column 5 is empty and 6 is not, 6 moves to 5.
    close(SIZE / 2 - 1, -1, -1);
    close(SIZE / 2, SIZE, 1);
}

void BubblesMiniFieldManager::changeFlickeringBalls(const ItemMeta& colour) {
    for (Bubble* bubble : Grid(*this).bubbles()) {
        // The pointer is both the flag and the present colour: null means an ordinary ball. The
        // address of the colour is kept, so the item must outlive the ball.
        if (!bubble->miniObjectState.flickeringBall) continue;
        bubble->miniObjectState.flickeringBall = &colour;
        if (bubble->ui()) bubble->loadImage();
    }
}

// ---- New ones ----

void BubblesMiniFieldManager::createWaitingRow(int firstId) {
    for (int x = 0; x < SIZE; x++) {
        const int type = RandomManager::instance().getRandom(FIRST_BUBBLE, LAST_BUBBLE);
        // Ids follow the column, from firstId to firstId + 9, so the caller must keep ten free. A
        // type without an item leaves a gap in its column.
        if (const ItemMeta* meta = itemWithId(type)) createObject(*meta, firstId + x, {x, WAITING_ROW});
    }
    showWaitingRow();
}

void BubblesMiniFieldManager::letWaitingRowIn() {
    // waitingRow() returns its own list, so changing y does not disturb the loop. Row 0 has to be
    // free beforehand, or two bubbles would share a cell and a Grid would know just one.
    for (Bubble* bubble : waitingRow())
        bubble->setPosition(bubble->x(), 0);
}

// ---- Boosts ----

static void exchangePlaces(MiniObjectBase& one, MiniObjectBase& other) {
    const Point cell{one.x(), one.y()};
    one.setPosition(other.x(), other.y());
    other.setPosition(cell.x, cell.y);
}

void BubblesMiniFieldManager::reshuffle() {
    // Where few are left, luck alone may part them all. Then they stay as they are.
    const Json earlier = saveState();
    for (int attempt = 0; attempt < 20; attempt++) {
        shuffleOnce();
        // Neighbours in the walk need not touch: the top of one column is followed by the bottom
        // of the next. So each attempt is checked, and the next goes on from where this one left
        // the bubbles.
        if (!canFinish()) return;
    }
    for (const auto& [id, object] : worldObjects())
        object->loadObjectInfo(earlier[std::to_string(id)]);
}

// Two of one colour come next to each other, and those after them change places at random.
void BubblesMiniFieldManager::shuffleOnce() {
    Bubbles walk;  // column by column, each from the bottom
    const Grid grid(*this);
    for (int x = 0; x < SIZE; x++)
        for (int y = SIZE - 1; y >= 0; y--)
            if (Bubble* bubble = grid.at({x, y})) walk.push_back(bubble);
    const auto twinOf = [&](auto bubble) {
        return std::find_if(bubble + 1, walk.end(),
                            [&](const Bubble* other) { return &other->meta() == &(*bubble)->meta(); });
    };
    auto first = walk.begin();
    while (first != walk.end() && twinOf(first) == walk.end())
        first++;
    // No two share an item, so there is no pair to bring together and nothing moves.
    if (first == walk.end()) return;

    Bubbles shuffled;
    const auto twin = twinOf(first);
    // For red, green, blue, red, yellow, green the second red changes places with the first green.
    // That green now stands after the pair and may be shuffled; blue, between them, stays.
    if (twin != first + 1) {
        exchangePlaces(**(first + 1), **twin);
        shuffled.push_back(*(first + 1));
    }
    for (auto next = twin + 1; next != walk.end(); next++) {
        shuffled.push_back(*next);
        const int count = static_cast<int>(shuffled.size());
        // The partner comes from those before it in the list, up to count - 2, so a bubble is not
        // exchanged with itself. The pair is not in the list and stays together.
        if (count >= 3) exchangePlaces(**next, *shuffled[RandomManager::instance().getRandom(0, count - 2)]);
    }
}

void BubblesMiniFieldManager::goBackTo(const Json& earlier) {
    // Collected first and removed afterwards, because removing during the walk would change the
    // very map it goes through.
    Bubbles later;
    for (const auto& [id, object] : worldObjects())
        if (!earlier.has(std::to_string(id))) later.push_back(bubble(id));
    for (Bubble* bubble : later)
        removeObject(*bubble);
    for (const auto& [name, data] : earlier.members()) {
        const int id = tessel::parseNumber<int>(name);
        MiniObjectBase* object = getObject(id);
        const ItemMeta* meta = itemWithId(data["t"].asInt());
        // A bubble that has burst since is made again under its old id, so that it matches the
        // saved board. Those still there are kept and get their saved data below.
        if (!object && meta) object = createObject(*meta, id, {data["x"].asInt(), data["y"].asInt()});
        if (!object) continue;
        object->loadObjectInfo(data);
        if (object->ui()) object->loadImage();
    }
}

// ---- What is seen ----

void BubblesMiniFieldManager::animationToStartGame() {
    if (!view()) return;
    // Bubbles of the waiting row are not in the Grid and do not fly. The movement starts after the
    // loop, once all have been prepared.
    for (Bubble* bubble : Grid(*this).bubbles())
        bubble->flyOutOfMiddle();
    startMoveAnimation();
}

void BubblesMiniFieldManager::showWaitingRow() {
    if (!view()) return;
    for (Bubble* bubble : waitingRow())
        bubble->endMoveAnimation();
}

void BubblesMiniFieldManager::animationFinishGame() {
    for (Bubble* bubble : Grid(*this).bubbles())
        if (view()) bubble->animationToFinishGame();
}

}  // namespace wrenholt
