// The board of doubles and its rules: which pairs can be joined, what moves up when one is gone, and how the
// pieces are mixed when no pair is left. The server plays them too, with the same random numbers.
#pragma once

#include <optional>

#include "minigames/board/mini_field_manager.h"
#include "minigames/doubles/doubles_path.h"

namespace wrenholt {

class MiniGameDoublesObjectBase : public MiniObjectBase {
public:
    using MiniObjectBase::MiniObjectBase;

    float playMoveAnimation() override;
    void endMoveAnimation() override;
    float playRemoveAnimation() override;

private:
    bool isNew_ = true;  // on the screen
};

class DoublesMiniFieldManager : public MiniFieldManager {
public:
    DoublesMiniFieldManager(IMiniGameScene& scene, int cellsInRow, int cellsInColumn);

    // Empty if these two can't be joined.
    DoublesPath checkPath(const MiniObjectBase& start, const MiniObjectBase& end) const;

    struct Pair {
        tessel::Handle<MiniObjectBase> left, right;
        DoublesPath path;
    };
    // The first that can be joined, in the order of the pieces.
    std::optional<Pair> findPair() const;

    // Lets the pieces of each region close up to one side, one region after the other. A region counts its
    // cells from 1:
    //     {"start_point": {"x": 1, "y": 1}, "end_point": {"x": 8, "y": 6}, "gravity_settings": [0, 1]}
    void applyGravity(const tessel::Json& regions);
    // Puts the first piece and its next like side by side, so that they can be joined, and mixes those after
    // them.
    void reshuffle();

private:
    void closeUp(std::vector<Point> line, bool towardsEnd);
    static void exchangeObjectsPositions(MiniObjectBase& one, MiniObjectBase& other);
};

}  // namespace wrenholt
