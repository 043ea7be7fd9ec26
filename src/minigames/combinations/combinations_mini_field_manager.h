// The board of the combinations game, and what can be done to it. All pieces slide one way, and two equal
// ones that meet become one of the next kind.
#pragma once

#include "minigames/board/mini_field_manager.h"
#include "minigames/combinations/mini_game_combinations_object_base.h"

namespace wrenholt {

class CombinationsMiniFieldManager final : public MiniFieldManager {
public:
    using Piece = MiniGameCombinationsObjectBase;

    CombinationsMiniFieldManager(IMiniGameScene& scene, int fieldWidth, int fieldHeight);

    // The highest id that a piece ever had.
    int maxID = 0;

    // What was pushed together in a move, and what became of it.
    struct Merge {
        const ItemMeta* from;
        const ItemMeta* to;
    };
    struct Move {
        bool isChanged = false;
        std::vector<Merge> merges;
    };
    // "left", "right", "up" or "down"; anything else moves nothing. What a merge has brought merges no more
    // in the same move.
    Move moveObjects(std::string_view direction);
    // Whether some move would merge two pieces of a full board.
    bool tryToFindPossibleMove() const;

    // Null for an item that is no piece.
    Piece* createNewCombinationObject(const ItemMeta& meta, const Point& cell);
    // In the piece's place comes the next one of its chain, which there must be.
    Piece& levelUpObject(Piece& piece);
    static void exchange(Piece& first, Piece& second);
    // In a winding line from the upper left, those of the highest item first.
    void align();

    std::vector<Piece*> pieces() const;
    Piece* pieceAt(const Point& cell) const { return static_cast<Piece*>(getObjectAtPosition(cell)); }

protected:
    bool hasPlaceFor(const MiniObjectBase& object) const override {
        return dynamic_cast<const Piece*>(&object) && MiniFieldManager::hasPlaceFor(object);
    }

private:
    void shiftRow(const std::vector<Point>& line, const FieldMatrix& matrix, Move& move);
};

}  // namespace wrenholt
