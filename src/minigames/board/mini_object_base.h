// A piece on the board of a mini-game: an item in a cell. Where it stands is plain data, which counts at once
// and is the same on the server. What is seen of it follows in a move's animation, and is only there on a
// screen:
//
//     piece.setPosition(2, 0);        // the rules go on with this
//     board.startMoveAnimation();     // the picture goes there
//
// Each game has a class of its own, which its items name, and which says how they look and move.
#pragma once

#include <memory>

#include "minigames/board/mini_object_ui.h"
#include "objects/model/object_type_base.h"

namespace wrenholt {

class MiniFieldManager;

// As the server tells it, under the short keys of a board's document.
struct MiniObjectState {
    int x = 0, y = 0;                          // the column and the row, from the upper left
    const ItemMeta* bonusItem = nullptr;       // it comes with this
    bool universalBall = false;                // it goes with every colour
    const ItemMeta* flickeringBall = nullptr;  // it looks like this one for now

    void loadState(const tessel::Json& data);
    void saveState(tessel::Json& data) const;  // writes only what is set
};

class MiniObjectBase : public ObjectTypeBase {
public:
    explicit MiniObjectBase(const ItemMeta& meta) : ObjectTypeBase(meta) {}

    // Once, by its board.
    void init(MiniFieldManager& fieldManager, int objectDBID);

    int objectDBID() const { return objectDBID_; }
    int x() const { return miniObjectState.x; }
    int y() const { return miniObjectState.y; }
    void setPosition(int x, int y) {
        miniObjectState.x = x;
        miniObjectState.y = y;
    }
    // False from the moment when it was taken off, even if it can still be seen.
    bool isInWorld() const { return isInWorld_; }

    void loadObjectInfo(const tessel::Json& data) { miniObjectState.loadState(data); }
    tessel::Json saveObjectInfo() const;

    // The player taps it.
    virtual void executeSmartAction();

    MiniObjectState miniObjectState;

    // ---- What is seen of it ----
    bool selected() const { return selected_; }
    virtual void setSelected(bool selected);
    bool freezed() const { return freezed_; }
    void setFreezed(bool freezed);

    // Null on the server. Nothing below is called there.
    MiniObjectUI* ui() const { return ui_.get(); }
    // Shows its picture as it is by now.
    virtual void loadImage();
    // While the pointer is over it.
    virtual void setHighlight(bool highlight);
    // Swells once, unless it moves.
    void showTip();

    // Shows how it gets to its cell, and tells how many seconds that takes.
    virtual float playMoveAnimation();
    // It stands in its cell, whatever was still being shown.
    virtual void endMoveAnimation();
    // Shows how it goes, and tells how many seconds it is still seen.
    virtual float playRemoveAnimation() { return 0; }

protected:
    MiniFieldManager& fieldManager() const { return *fieldManager_; }

private:
    friend MiniFieldManager;
    friend class MiniFieldView;

    MiniFieldManager* fieldManager_ = nullptr;
    int objectDBID_ = 0;
    bool isInWorld_ = false;
    bool selected_ = false;
    bool freezed_ = false;
    std::unique_ptr<MiniObjectUI> ui_;
};

}  // namespace wrenholt
