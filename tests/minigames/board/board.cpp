/*
 * Tests the board of the minigames on a field three cells wide and two high, from the server's
 * document to the picture and the pointer. The fixture is itself the scene that the field belongs
 * to: it says whether there is a screen and whether the game is active, and collects the selected
 * pieces and the last swipe. Tests make the field first, load pieces into it, and then move frames
 * or the pointer. The pieces have fixed animation times, so that a test can stop between two
 * events.
 */
#include <gmock/gmock.h>

#include "core/config/dynamic_config.h"
#include "core/startup/game_context.h"
#include "minigames/board/mini_field_manager.h"
#include "minigames/board/mini_field_view.h"
#include "minigames/board/mini_games_helper.h"
#include "objects/model/object_manager.h"
#include "support/interface_test.h"

namespace wrenholt {
namespace {

using tessel::Json;
using testing::ElementsAre, testing::HasSubstr;

// Takes a second to get anywhere, and half a second to go.
struct Snail : MiniObjectBase {
    using MiniObjectBase::MiniObjectBase;
    float playMoveAnimation() override { return 1; }
    float playRemoveAnimation() override { return 0.5f; }
    void setHighlight(bool highlight) override { isHighlighted = highlight; }
    bool isHighlighted = false;
};

struct BoardTest : InterfaceTest, IMiniGameScene {
    BoardTest() {
        // Items 1 and 2 become pieces through their superClass. Item 3 has none, and so a board
        // that lists it is damaged.
        GameContext::dynamicConfig->setClientConfig(ClientConfig(Json::parse(
            R"({"items_by_name": {"snail": {"id": 1, "superClass": "snail"}, "slug": {"id": 2, "superClass": "snail"},
                                  "rose": {"id": 3}}, "tasks_by_id": {}, "optimized_task_tags": {}})")));
        ObjectManager::instance().addPiece<Snail>("Snail");
    }
    // Null stands for a game without a screen, where the field must hold its pieces just the same.
    Ref<IJXObject> scene() override { return hasScreen ? UIContext::instance().gameUIScene : nullptr; }
    bool isGameFieldActive() const override { return isActive; }
    void onObjectSelected(MiniObjectBase& piece) override { selected.push_back(piece.objectDBID()); }
    void onSwipe(const Vec2& way) override { swipe = way; }

    MiniFieldManager& makeField() {
        return field.emplace(*this, 3, 2, MiniFieldLook{.cell = {40, 40}, .icon = {30, 30}});
    }
    bool load(const char* pieces) { return field->loadState(Json::parse(pieces)); }
    // One frame with the pointer at a cell, or so many cells away from it.
    void pointAt(float x, float y, Button button) {
        // Rows count downwards but the layer's y axis points upwards, hence the minus: cell (2, 1)
        // is at (80, -40).
        point(find("MiniFieldManager_fieldLayer"), button, {x * 40, -y * 40});
    }

    bool hasScreen = true;
    bool isActive = true;
    std::vector<int> selected;
    Vec2 swipe{0};
    std::optional<MiniFieldManager> field;
};

TEST_F(BoardTest, holdsWhatTheServerListsAndNothingElse) {
    for (const bool seen : {true, false}) {
        hasScreen = seen;
        makeField();
        // Numbers may come as text or with a fraction, so "2" is read as 2 and 1.7 as 1, and a
        // missing coordinate is 0. For "u" it is the presence of the key that counts: even 0 is
        // written back as true.
        ASSERT_TRUE(load(
            R"({"5": {"t": 1, "x": "2", "y": 1.7}, "7": {"t": 1}, "9": {"t": 2, "x": 1, "u": 0, "b": 3}})"));
        EXPECT_EQ(
            field->saveState().write(),
            R"({"5":{"t":1,"x":2,"y":1},"7":{"t":1,"x":0,"y":0},"9":{"t":2,"x":1,"y":0,"b":3,"u":true}})");
        EXPECT_EQ(field->getFieldMatrix().at(2, 1), 5);
        // Listed column by column, from the top down.
        EXPECT_THAT(field->getFieldMatrix().emptyCells(), ElementsAre(Point{0, 1}, Point{1, 1}, Point{2, 0}));

        const tessel::Handle<MiniObjectBase> stays = field->getObject(5), changes = field->getObject(9);
        // Piece 5 keeps its type, so the same object moves to (0, 0), while 9 changes from type 2
        // to 1 and is made anew, which empties the old handle. Piece 7 isn't listed and goes.
        ASSERT_TRUE(load(R"({"5": {"t": 1}, "9": {"t": 1, "x": 1}})"));
        EXPECT_EQ(field->getObjectAtPosition({0, 0}), stays.get());
        EXPECT_FALSE(changes);
        EXPECT_EQ(field->worldObjects().size(), 2u);
        EXPECT_EQ(field->getObject(9)->typeId(), 1);
    }
}

TEST_F(BoardTest, isEmptyAfterADamagedDocument) {
    makeField();
    // In turn: two pieces in one cell, a column beyond the last, a negative row, an item that is
    // no piece, no type, two ids that aren't valid numbers, and two documents that aren't objects.
    for (const char* damaged :
         {R"({"5": {"t": 1}, "6": {"t": 1}})", R"({"5": {"t": 1, "x": 3}})", R"({"5": {"t": 1, "y": -1}})",
          R"({"5": {"t": 3}})", R"({"5": {}})", R"({"five": {"t": 1}})", R"({"-1": {"t": 1}})", "[]", ""}) {
        // Begins with a good board, or the emptiness could be left over from the case before.
        ASSERT_TRUE(load(R"({"1": {"t": 1}})"));
        EXPECT_FALSE(load(damaged)) << damaged;
        EXPECT_TRUE(field->worldObjects().empty()) << damaged;
    }
}

TEST_F(BoardTest, showsAMoveThatIsOverLongAgo) {
    makeField();
    load(R"({"1": {"t": 1}, "2": {"t": 2, "x": 1}})");
    const tessel::Handle<MiniObjectBase> moved = field->getObject(1), gone = field->getObject(2);
    int completed = 0;
    const auto move = [&](int x) {
        moved->setPosition(x, 0);
        field->startMoveAnimation([&] { completed++; });
    };
    field->removeObject(*gone);
    move(1);
    // The model is ahead of the picture: the cell is taken at once, while the view is still at its
    // old place. The removed piece likewise lives on outside the world until its animation is
    // over.
    EXPECT_EQ(field->getObjectAtPosition({1, 0}), moved.get());
    EXPECT_TRUE(gone && !gone->isInWorld());
    EXPECT_FLOAT_EQ(moved->ui()->view->x(), 0);
    // Stops between the half second of the removal and the full second of the move.
    frames(45);
    EXPECT_FALSE(gone);
    EXPECT_EQ(completed, 0);
    frames(30);
    EXPECT_EQ(completed, 1);
    EXPECT_FLOAT_EQ(moved->ui()->view->x(), 40);

    move(2);
    frames(1);
    // Jumps to the end: the view is put in place and the callback runs now, not later.
    field->endAnimations();
    EXPECT_EQ(completed, 2);
    EXPECT_FLOAT_EQ(moved->ui()->view->x(), 80);
    move(0);
    // With the field gone, the callback of the unfinished move must never run.
    field.reset();
    frames(90);
    EXPECT_EQ(completed, 2);
}

TEST_F(BoardTest, bringsThePointerToThePieces) {
    makeField();
    load(R"({"1": {"t": 1}, "2": {"t": 1, "x": 2, "y": 1}})");
    const auto& first = dynamic_cast<const Snail&>(*field->getObject(1));
    const auto tap = [&](float x, float y) {
        // The first event brings the released pointer to the cell, so that the press begins there.
        // Taking the list out afterwards leaves the next tap an empty one.
        for (const Button button : {Button::up, Button::down, Button::up})
            pointAt(x, y, button);
        return std::exchange(selected, {});
    };
    EXPECT_THAT(tap(0, 0), ElementsAre(1));
    EXPECT_TRUE(first.isHighlighted);
    // The nearest cell counts: 2.4 and 1.4 come to (2, 1). Below, -0.8 comes to -1, outside the
    // board; cutting off the fraction would have hit the piece in column 0.
    EXPECT_THAT(tap(2.4f, 1.4f), ElementsAre(2));
    EXPECT_FALSE(first.isHighlighted);
    EXPECT_THAT(tap(1, 0), ElementsAre());
    EXPECT_THAT(tap(-0.8f, 0), ElementsAre());

    frames(40);  // a quick press so near to the last tap, beside the board, would belong to it
    // Pressed on one piece and released on another, this is a swipe and selects neither. It
    // reports the way in the layer's units: two cells right and one down.
    pointAt(0, 0, Button::down);
    pointAt(2, 1, Button::down);
    pointAt(2, 1, Button::up);
    EXPECT_THAT(selected, ElementsAre());
    EXPECT_EQ(swipe, Vec2(80, -40));

    isActive = false;
    EXPECT_THAT(tap(0, 0), ElementsAre());
    isActive = true;
    field->setFreezeField(true);
    EXPECT_TRUE(first.freezed());
    EXPECT_THAT(tap(0, 0), ElementsAre());
    field->setFreezeField(false);
    EXPECT_THAT(tap(0, 0), ElementsAre(1));
}

TEST(MiniGamesHelper, knowsTheGamesByTheirNames) {
    // EXPECT_THROW would check only the type, but the message must name the game that was asked
    // for.
    try {
        MiniGamesHelper::getManager("chess");
        FAIL();
    } catch (const tessel::ArgumentError& error) {
        EXPECT_STREQ(error.what(), "MiniGame \"chess\" not found.");
    }
}

}  // namespace
}  // namespace wrenholt
