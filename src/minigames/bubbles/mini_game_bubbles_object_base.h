// A bubble. It may carry an item that the player wins with it, go with every colour, or flicker: then it has
// the colour of the group that burst last.
#pragma once

#include "minigames/board/mini_object_base.h"

namespace wrenholt {

class MiniGameBubblesObjectBase : public MiniObjectBase {
public:
    using MiniObjectBase::MiniObjectBase;

    // What counts as its colour, whichever item it is itself.
    const ItemMeta& colour() const {
        return miniObjectState.flickeringBall ? *miniObjectState.flickeringBall : meta();
    }
    bool goesWith(const ItemMeta& other) const {
        return &colour() == &other || miniObjectState.universalBall;
    }

    // What it carries is won with a figure: it bursts larger and longer than others.
    bool isComboPart = false;

    // ---- What is seen of it ----
    void loadImage() override;
    void setHighlight(bool highlight) override;
    // False once it has come to its cell.
    bool isMoving() const;
    // The move that is shown next begins there.
    void flyOutOfMiddle();
    float playMoveAnimation() override;
    void endMoveAnimation() override;
    float playRemoveAnimation() override;
    void animationToFinishGame();

private:
    bool isWaiting() const;
    Vec2 place() const;
    float visibility() const;
    void flicker();

    ImageItem bonusImage_;
};

}  // namespace wrenholt
