/*
 * Finds pairs that a line can join, closes gaps by gravity and mixes the pieces of the doubles
 * board. Searches work on a matrix taken from the board, and findDoublesPath supplies the line.
 * Gravity and mixing change nothing but positions, so a matrix taken before them is out of date
 * afterwards.
 */
#include "minigames/doubles/doubles_field.h"

#include "core/resources/resource_paths.h"
#include "core/time/random_manager.h"

namespace wrenholt {

using tessel::Json;

static MiniFieldLook doublesLook() {
    return {
        .cell = {85, 85},
        .icon = {70, 70},
        .cellBackground = {95, 95},
        .downSpriteBackUrl =
            ResourcePaths::getItemBundleSpecificUrl("mini_game/minigame_icons_bubble_01.png"),
        .upSpriteBackUrl = ResourcePaths::getItemBundleSpecificUrl("mini_game/minigame_icons_bubble_02.png"),
        .fieldBackgroundUrl = ResourcePaths::getGuiUrl("gui_items_pack4/d_paper_white_bg.png")};
}

DoublesMiniFieldManager::DoublesMiniFieldManager(IMiniGameScene& scene, int cellsInRow, int cellsInColumn)
    : MiniFieldManager(scene, cellsInRow, cellsInColumn, doublesLook()) {}

// ---- Pairs ----

static bool isPair(const MiniObjectBase& one, const MiniObjectBase& other) {
    // Pieces are alike if they share the same meta object, compared by address. A piece is no pair
    // with itself.
    return &one != &other && &one.meta() == &other.meta();
}

DoublesPath DoublesMiniFieldManager::checkPath(const MiniObjectBase& start, const MiniObjectBase& end) const {
    if (!isPair(start, end)) return {};
    return findDoublesPath(getFieldMatrix(), {start.x(), start.y()}, {end.x(), end.y()});
}

std::optional<DoublesMiniFieldManager::Pair> DoublesMiniFieldManager::findPair() const {
    const FieldMatrix field = getFieldMatrix();
    // The right piece starts behind the left one, so each couple is tried once: A, B, C give AB,
    // AC, BC. Unlike pieces are passed over before the costlier search for a line.
    for (auto left = worldObjects().begin(); left != worldObjects().end(); ++left)
        for (auto right = std::next(left); right != worldObjects().end(); ++right) {
            MiniObjectBase &one = *left->second, &other = *right->second;
            if (!isPair(one, other)) continue;
            DoublesPath path = findDoublesPath(field, {one.x(), one.y()}, {other.x(), other.y()});
            if (!path.empty()) return Pair{&one, &other, std::move(path)};
        }
    return {};
}

// ---- Gravity ----

void DoublesMiniFieldManager::applyGravity(const Json& regions) {
    for (const Json& region : regions) {
        const Json from = region["start_point"], to = region["end_point"], pull = region["gravity_settings"];
        // The board counts from 0 and both ends belong to the region: x from 1 to 8 becomes 0 to
        // 7, eight cells.
        const Point first{from["x"].asInt() - 1, from["y"].asInt() - 1};
        const Point last{to["x"].asInt() - 1, to["y"].asInt() - 1};
        const auto cells = [](int start, int end, auto cellAt) {
            std::vector<Point> line;
            for (int place = start; place <= end; place++)
                line.push_back(cellAt(place));
            return line;
        };
        // Only the sign of a pull matters. [0, 1] skips the rows and closes each column towards
        // greater y; with both set, rows go first.
        if (const int pullX = pull[0].asInt(); pullX != 0)
            for (int y = first.y; y <= last.y; y++)
                closeUp(cells(first.x, last.x, [y](int x) { return Point{x, y}; }), pullX > 0);
        if (const int pullY = pull[1].asInt(); pullY != 0)
            for (int x = first.x; x <= last.x; x++)
                closeUp(cells(first.y, last.y, [x](int y) { return Point{x, y}; }), pullY > 0);
    }
}

// The pieces keep their order.
void DoublesMiniFieldManager::closeUp(std::vector<Point> line, bool towardsEnd) {
    // The line is walked from the side the pieces move to, so the next free cell is never ahead of
    // the one being looked at. With pieces at 0 and 2 of cells 0 to 3 and towardsEnd, the walk is
    // 3, 2, 1, 0: the piece at 2 goes to 3, then the one at 0 goes to 2.
    if (towardsEnd) std::ranges::reverse(line);
    auto free = line.begin();
    for (const Point& cell : line)
        if (MiniObjectBase* piece = getObjectAtPosition(cell)) {
            piece->setPosition(free->x, free->y);
            ++free;
        }
}

// ---- Mixing ----

void DoublesMiniFieldManager::exchangeObjectsPositions(MiniObjectBase& one, MiniObjectBase& other) {
    // Saved first, because the next line overwrites it.
    const Point place{one.x(), one.y()};
    one.setPosition(other.x(), other.y());
    other.setPosition(place.x, place.y);
}

// The pieces go column by column, each from the top. The server draws the same numbers at the same pieces.
void DoublesMiniFieldManager::reshuffle() {
    const FieldMatrix field = getFieldMatrix();
    std::vector<MiniObjectBase*> pieces;
    for (int x = 0; x < field.columns(); x++)
        for (int y = 0; y < field.rows(); y++)
            if (!field.isEmpty(x, y)) pieces.push_back(getObject(field.at(x, y)));
    if (pieces.size() < 2) return;

    const auto like = std::find_if(pieces.begin() + 1, pieces.end(),
                                   [&](const MiniObjectBase* piece) { return isPair(*pieces[0], *piece); });
    // Without a like for the first piece nothing moves and no random number is drawn.
    if (like == pieces.end()) return;
    std::vector<MiniObjectBase*> mixed;
    // If the like is pieces[3], it swaps places with pieces[1] and so comes next after the first
    // piece. The displaced pieces[1] joins the mix, while pieces[2] stays where it is.
    if (like != pieces.begin() + 1) {
        exchangeObjectsPositions(*pieces[1], **like);
        mixed.push_back(pieces[1]);
    }
    for (auto piece = like + 1; piece != pieces.end(); ++piece) {
        mixed.push_back(*piece);
        const int count = static_cast<int>(mixed.size());
        // The piece itself is the last in mixed, so count - 2 is the index just before it. The
        // third piece in the mix draws from 0 to 1; the first two draw nothing.
        if (count > 2)
            exchangeObjectsPositions(**piece, *mixed[RandomManager::instance().getRandom(0, count - 2)]);
    }
}

}  // namespace wrenholt
