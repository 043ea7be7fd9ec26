// The board of the bubbles game, and the rules by which its bubbles go together, fall and come. All of it is
// plain data and over at once; startMoveAnimation() then shows what happened.
//
// The row that comes next waits below the board, in the row `WAITING_ROW`. It can be seen, faintly, over the
// topmost one.
#pragma once

#include "minigames/board/mini_field_manager.h"
#include "minigames/bubbles/mini_game_bubbles_object_base.h"

namespace wrenholt {

class BubblesMiniFieldManager : public MiniFieldManager {
public:
    using Bubble = MiniGameBubblesObjectBase;
    using Bubbles = std::vector<Bubble*>;

    static constexpr int SIZE = 10;  // rows and columns
    static constexpr int WAITING_ROW = SIZE + 1;
    // The colours, as ids of items: both ends and all between.
    static constexpr int FIRST_BUBBLE = 200101, LAST_BUBBLE = 200105;

    explicit BubblesMiniFieldManager(IMiniGameScene& scene);

    // ---- What is there ----
    Bubble* bubble(int id) const;
    Bubble* bubbleAt(const Point& cell) const;
    // Those that burst with this one, itself among them. Empty if it stands alone.
    Bubbles searchObjects(const Bubble& first) const;
    // The first group on the board. Empty if nothing is left to do.
    Bubbles foundComb() const;
    bool canFinish() const { return foundComb().empty(); }
    int countBubblesOnField() const;
    bool haveTwoEmptyRows() const;
    Bubbles waitingRow() const;

    // ---- What becomes of it ----
    // Each of these regions pulls its bubbles to one side, or to the bottom.
    void applyGravity(const tessel::Json& regions);
    // Empty columns close towards the middle.
    void columnsShift();
    void changeFlickeringBalls(const ItemMeta& colour);
    // One bubble of a random colour for each column, with the ids from this one on.
    void createWaitingRow(int firstId);
    void letWaitingRowIn();
    // Exchanges them, so that there is still a group afterwards.
    void reshuffle();
    // As it was when `saveState()` told this. The bubbles move back to where they were.
    void goBackTo(const tessel::Json& earlier);

    // ---- What is seen. None of this does anything without a screen ----
    // All fly out of the middle to their cells.
    void animationToStartGame();
    void animationFinishGame();
    // At once, in its place over the others.
    void showWaitingRow();

protected:
    bool hasPlaceFor(const MiniObjectBase& object) const override;

private:
    // Who stands where, but for those that wait.
    class Grid;

    void shuffleOnce();
};

}  // namespace wrenholt
