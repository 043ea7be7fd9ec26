/*
 * Each change to the board goes through the pieces' own positions: a move cuts the board into
 * lines, and shiftRow packs each line towards its first cell and merges equal neighbours on the
 * way. A merge never changes a piece's kind. It takes both old pieces off and creates a new one of
 * the next kind, so pointers to them must not be used afterwards. The Move that comes back tells
 * whether anything happened and which kinds were merged.
 */
#include "minigames/combinations/combinations_mini_field_manager.h"

#include "core/resources/resource_paths.h"

namespace wrenholt {
namespace {

MiniFieldLook combinationsLook() {
    return {.cell = {181, 181},
            .icon = {153, 153},
            .cellBackground = {192, 192},
            .downSpriteBackUrl = ResourcePaths::getGuiUrl("combinations-wood_cell.png")};
}

// All rows or columns of the board, each from the side that the pieces move to.
std::vector<std::vector<Point>> linesTowards(std::string_view direction, int width, int height) {
    const bool isRow = direction == "left" || direction == "right";
    if (!isRow && direction != "up" && direction != "down") return {};
    // One line for each row when moving sideways, for each column otherwise. On a board 4 wide,
    // "right" gives the cells of a row as x = 3, 2, 1, 0, so the packing below need not know the
    // direction.
    std::vector<std::vector<Point>> lines(isRow ? height : width);
    for (int number = 0; std::vector<Point> & line : lines) {
        for (int place = 0; place < (isRow ? width : height); place++)
            line.push_back(isRow ? Point{place, number} : Point{number, place});
        if (direction == "right" || direction == "down") std::ranges::reverse(line);
        number++;
    }
    return lines;
}

}  // namespace

CombinationsMiniFieldManager::CombinationsMiniFieldManager(IMiniGameScene& scene, int fieldWidth,
                                                           int fieldHeight)
    : MiniFieldManager(scene, fieldWidth, fieldHeight, combinationsLook()) {}

std::vector<CombinationsMiniFieldManager::Piece*> CombinationsMiniFieldManager::pieces() const {
    std::vector<Piece*> pieces;
    for (const auto& [id, object] : worldObjects())
        pieces.push_back(static_cast<Piece*>(object.get()));
    return pieces;
}

// ---- A move ----

CombinationsMiniFieldManager::Move CombinationsMiniFieldManager::moveObjects(std::string_view direction) {
    Move move;
    const FieldMatrix matrix = getFieldMatrix();
    for (const std::vector<Point>& line : linesTowards(direction, cellsInRow(), cellsInColumn()))
        shiftRow(line, matrix, move);
    return move;
}

// Packs one line towards its first cell. With A, A, A the first stays, the second turns it into B,
// and the third moves to the second cell as A. Four of them give B, B and not one piece of a
// higher kind.
void CombinationsMiniFieldManager::shiftRow(const std::vector<Point>& line, const FieldMatrix& matrix,
                                            Move& move) {
    size_t occupied = 0;
    Piece* last = nullptr;  // the next one may merge with it
    for (const Point& cell : line) {
        auto* piece = static_cast<Piece*>(getObject(matrix.at(cell.x, cell.y)));
        // A gap does not reset last, so equal pieces with only empty cells between them still
        // merge.
        if (!piece) continue;
        if (last && &last->meta() == &piece->meta() && piece->levelUpMeta()) {
            move.merges.push_back({&piece->meta(), piece->levelUpMeta()});
            move.isChanged = true;
            // The piece that goes takes the position of the one it meets, because a merged piece
            // slides to its own position as it is removed.
            piece->setPosition(last->x(), last->y());
            piece->isMerged = last->isMerged = true;
            // This removes the piece behind last, so its position and flag have to be dealt with
            // before.
            levelUpObject(*last);
            removeObject(*piece);
            // Keeps the new piece out of further merges in this move. occupied stays as it is,
            // since the pair has used up just one place.
            last = nullptr;
            continue;
        }
        const Point& place = line[occupied++];
        move.isChanged |= place != cell;
        piece->setPosition(place.x, place.y);
        last = piece;
    }
}

bool CombinationsMiniFieldManager::tryToFindPossibleMove() const {
    const FieldMatrix matrix = getFieldMatrix();
    const auto typeAt = [&](int x, int y) {
        const MiniObjectBase* piece = getObject(matrix.at(x, y));
        return piece ? &piece->meta() : nullptr;
    };
    // Looking right and down is enough, as a pair to the left or above is found from its other
    // piece. Two equal pieces at the end of their chain do not count.
    return std::ranges::any_of(pieces(), [&](const Piece* piece) {
        return (typeAt(piece->x() + 1, piece->y()) == &piece->meta() ||
                typeAt(piece->x(), piece->y() + 1) == &piece->meta()) &&
               piece->levelUpMeta();
    });
}

// ---- Pieces ----

CombinationsMiniFieldManager::Piece* CombinationsMiniFieldManager::createNewCombinationObject(
    const ItemMeta& meta, const Point& cell) {
    return static_cast<Piece*>(createObject(meta, ++maxID, cell));
}

CombinationsMiniFieldManager::Piece& CombinationsMiniFieldManager::levelUpObject(Piece& piece) {
    // The next kind and the cell are read first, because the piece is gone after removeObject.
    const ItemMeta& next = *piece.levelUpMeta();
    const Point cell{piece.x(), piece.y()};
    removeObject(piece);
    return *createNewCombinationObject(next, cell);
}

void CombinationsMiniFieldManager::exchange(Piece& first, Piece& second) {
    const Point cell{first.x(), first.y()};
    first.setPosition(second.x(), second.y());
    second.setPosition(cell.x, cell.y);
}

void CombinationsMiniFieldManager::align() {
    std::vector<Piece*> sorted = pieces();
    std::ranges::stable_sort(sorted, std::greater(), &Piece::typeId);
    for (int place = 0; Piece * piece : sorted) {
        // Fills column after column, every second one upwards. With 4 cells in a column, place 4
        // gives x = 1 and y = 0, which is turned into y = 3, right beside place 3.
        const int x = place / cellsInColumn(), y = place % cellsInColumn();
        piece->setPosition(x, x % 2 ? cellsInColumn() - 1 - y : y);
        place++;
    }
}

}  // namespace wrenholt
