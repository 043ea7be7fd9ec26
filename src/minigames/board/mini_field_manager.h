// The board of a mini-game: a grid of cells with pieces in them. It knows no rules: the game's manager
// decides what a tap does and which piece may go where. Its pieces are plain data, alike here and on the
// server; only where the game has a screen do they have views, and the board takes the pointer.
//
// A command plays its whole move at once, and shows it afterwards:
//
//     board.endAnimations();                           // a move that is still being shown ends at once
//     board.removeObject(*popped);
//     fallen->setPosition(2, 5);
//     board.createObject(*seed, nextId, {2, 0});
//     board.startMoveAnimation([] { showResult(); });  // never called on the server: no rule may wait for it
//
// What the server tells has a member for each piece, with its id as the name:
// {"7": {"t": 200101, "x": 2, "y": 0}}.
#pragma once

#include <functional>
#include <map>

#include "minigames/board/field_matrix.h"
#include "minigames/board/mini_game.h"
#include "minigames/board/mini_object_base.h"

namespace wrenholt {

class MiniFieldView;

// In the interface's units. Pictures are whole addresses; an empty one shows nothing.
struct MiniFieldLook {
    Size cell;  // from one to the next
    Size icon;
    Size cellBackground;
    std::string downSpriteBackUrl;  // below each cell's piece
    std::string upSpriteBackUrl;    // above it
    std::string fieldBackgroundUrl;
    Size backgroundBorder{25, 25};  // how far that reaches beyond the cells
    Vec2 backgroundOffset{0};
};

class MiniFieldManager : public tessel::Trackable {
public:
    using Objects = std::map<int, std::shared_ptr<MiniObjectBase>>;

    MiniFieldManager(IMiniGameScene& scene, int cellsInRow, int cellsInColumn, const MiniFieldLook& look);
    ~MiniFieldManager() override;

    IMiniGameScene& miniGameScene() const { return scene_; }
    const MiniFieldLook& look() const { return look_; }
    int cellsInRow() const { return cellsInRow_; }
    int cellsInColumn() const { return cellsInColumn_; }

    // ---- Pieces, each by its id and in the order of these ----
    // Afterwards the board has these pieces and no others. It shows how they get there, as after a move. If
    // anything about them is wrong, that is logged and the board is empty.
    bool loadState(const tessel::Json& objectsData);
    tessel::Json saveState() const;

    const Objects& worldObjects() const { return worldObjects_; }
    MiniObjectBase* getObject(int id) const;
    MiniObjectBase* getObjectAtPosition(const Point& cell) const;
    FieldMatrix getFieldMatrix() const;

    // Null if there are no pieces of this item, or one has the id already.
    MiniObjectBase* createObject(const ItemMeta& meta, int id, const Point& cell);
    // It is gone at once. Whoever looks on may still see it go.
    void removeObject(MiniObjectBase& object);
    void clearField();

    // ---- What is seen of a move. None of this does anything without a screen ----
    // All pieces show how they get to their cells. `onComplete` comes once: when the last one is there, or
    // when something ends the move earlier.
    void startMoveAnimation(std::function<void()> onComplete = {});
    void endAnimations();
    // Null without a screen.
    MiniFieldView* view() const { return view_.get(); }
    // In the board's layers, whose origin is the middle of the first cell.
    Vec2 positionOf(const Point& cell) const;

    // ---- Whether it takes the pointer ----
    bool enableField() const { return enableField_; }
    void setEnableField(bool enable) { enableField_ = enable; }
    // Covers all pieces, and takes no pointer meanwhile.
    bool freezeField() const { return freezeField_; }
    void setFreezeField(bool freeze);

protected:
    // Whether it may stand where it does. A game refuses what is no piece of its own, or keeps some that wait
    // outside of the grid.
    virtual bool hasPlaceFor(const MiniObjectBase& object) const;

private:
    std::string faultOf(const tessel::Json& objectsData) const;
    void registerObject(std::shared_ptr<MiniObjectBase> object);

    IMiniGameScene& scene_;
    int cellsInRow_, cellsInColumn_;
    MiniFieldLook look_;
    Objects worldObjects_;
    bool enableField_ = true;
    bool freezeField_ = false;
    std::unique_ptr<MiniFieldView> view_;
};

}  // namespace wrenholt
