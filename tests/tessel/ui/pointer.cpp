/*
 * Checks which receiver the pointer picks and what it tells it, in which order, from fed mouse,
 * touch and cancel input. Recorders on the buttons write into one string of the fixture, and
 * heard() hands that over and empties it, so a test compares just what has come since the last
 * call. Input is fed first and takes effect in the next frame. The later tests are about time:
 * taps that follow one another quickly may be swallowed, depending on what was tapped before and
 * on SlowTaps or QuickTaps, so rest() is used wherever a tap has to count on its own.
 */
#include "tessel/ui/pointer.h"

#include <gmock/gmock.h>

#include "tessel/ui/mask.h"
#include "tessel/ui/scroll_view.h"
#include "ui_test.h"

namespace tessel {
namespace {

struct PointerTest : UiTest {
    // Writes down what it is told: "+" entered, "-" exited, "v" pressed, "^" released, "!" clicked.
    struct Recorder : PointerReceiver {
        explicit Recorder(std::string& told) : told(told) {}
        void pointerEntered(const Vec2&) override { tell("+"); }
        void pointerExited(const Vec2&) override { tell("-"); }
        void pointerPressed(const Vec2&) override {
            // Written before onPress runs, because that may destroy the object whose name is
            // needed here.
            tell("v");
            if (onPress) onPress();
        }
        void pointerReleased(const Vec2&) override { tell("^"); }
        void pointerClicked(const Vec2&) override { tell("!"); }
        void tell(const char* what) { told += what + object().name() + " "; }
        // A copy writes into the same string, but it does not take onPress along.
        std::shared_ptr<Component> copy() const override { return std::make_shared<Recorder>(told); }

        std::string& told;
        std::function<void()> onPress;
    };

    Element& addButton(std::string name, Object& parent, const Vec2& position = Vec2(0),
                       const Vec2& size = Vec2(100)) {
        // The picture gives the pointer something to hit, and the recorder on the same object is
        // what gets told.
        Element& button = addPicture(std::move(name), parent, position, size);
        button.object().add<Recorder>(told);
        return button;
    }
    std::string heard() { return std::exchange(told, {}); }

    std::string told;
    Object& root = canvas.object();
    // In pixels: elements at position 0 below the root are centred on the first, and the second is
    // clear of them.
    const Vec2 middle = Vec2(500, 250), outside = Vec2(10);
};

TEST_F(PointerTest, aTapIsToldInOrderToTheNearestReceiver) {
    Element& panel = addButton("panel", root, {}, Vec2(300));
    Element& button = addButton("button", panel.object());
    addPicture("icon", button.object(), {}, Vec2(20));

    // Press and release come before a single frame, which has to tell both. The icon has no
    // receiver, so the tap goes to the button above it and stops there. Entering and leaving reach
    // the panel as well, from the outside in and from the inside out.
    input.feedPointer(middle);
    input.feedButton(true);
    input.feedButton(false);
    frame();
    EXPECT_EQ(heard(), "+panel +button vbutton ^button !button ");
    move(outside);
    EXPECT_EQ(heard(), "-button -panel ");
}

TEST_F(PointerTest, hitsWhatIsSeenOnTop) {
    Element& below = addButton("below", root);
    Element& above = addButton("above", root);
    Object& top = above.object();
    Group& group = top.add<Group>();
    struct Case {
        const char* what;
        std::function<void()> change;
        const Element& expected;
    };
    // The cases build on one another, so their order matters: from "faded, but blocking" on, the
    // alpha stays 0, and later hits on the upper one happen in spite of it.
    const Case cases[] = {
        {"the later sibling", [] {}, above},
        {"moved behind", [&] { top.setPlace(0); }, below},
        {"moved to the front", [&] { top.moveToLast(); }, above},
        {"faded, but blocking", [&] { group.setAlpha(0); }, above},
        {"faded and open", [&] { group.setBlocks(false); }, below},
        {"blocking again", [&] { group.setBlocks(true); }, above},
        {"no target", [&] { above.graphic()->setPointerTarget(false); }, below},
        {"a target again", [&] { above.graphic()->setPointerTarget(true); }, above},
        {"inactive", [&] { top.setActive(false); }, below},
        {"active again", [&] { top.setActive(true); }, above},
        {"scaled to nothing", [&] { top.transform().setScale(Vec3(0)); }, below},
        {"mirrored, flat",
         [&] {
             top.transform().setScale({-1, 1, 0});
         },
         above},
        {"far off", [&] { top.transform().setPosition(Vec3(-10000, -10000, 0)); }, below},
        {"back", [&] { top.transform().setPosition(Vec3(0)); }, above},
        {"too small", [&] { above.setSize(Vec2(10)); }, below},
    };
    // 30 off the centre is inside a size of 100, which reaches 50, but outside a size of 10, which
    // reaches 5. That decides the last case.
    input.feedPointer(middle + Vec2(30));
    for (const Case& one : cases) {
        one.change();
        // The pointer is updated before the scene within a frame, so a change has to count without
        // a scene update in between.
        frame();
        EXPECT_EQ(pointer.hovered(), &one.expected.object()) << one.what;
    }
}

TEST_F(PointerTest, masksLetNoHitsThroughOutside) {
    Element& list = add("list", root, {}, Vec2(100));
    Mask& mask = list.object().add<Mask>(Mask::Shape::rectangle);
    Element& row = addPicture("row", list.object(), {}, Vec2(100, 400));
    // The mask reaches 50 up from the middle and the row 200, so 40 is inside both and 60 only
    // inside the row.
    move(middle + Vec2(0, 40));
    EXPECT_EQ(pointer.hovered(), &row.object());
    move(middle + Vec2(0, 60));
    EXPECT_EQ(pointer.hovered(), nullptr);
    mask.setEffectEnabled(false);
    frame();
    EXPECT_EQ(pointer.hovered(), &row.object());
}

TEST_F(PointerTest, aClickNeedsTheReleaseOverTheSameReceiver) {
    addButton("button", root);
    move(middle);
    press();
    heard();
    // Leaving with the button held does not end the press; coming back before the release still
    // makes a click.
    move(outside);
    move(middle);
    release();
    EXPECT_EQ(heard(), "-button +button ^button !button ");
    // Without a second in between, the next tap could be taken for a quick repetition of this one.
    rest();
    press();
    move(outside);
    // The release is told to the one that was pressed although the pointer is elsewhere, but there
    // is no click.
    release();
    EXPECT_EQ(heard(), "vbutton -button ^button ");
}

TEST_F(PointerTest, aPressThatNobodyEndsIsNoClick) {
    addButton("button", root);
    move(middle);
    press();
    // Cancelling takes the pointer off the button, so it hears the exit before the release. The
    // pointer itself has not moved, which is why the next frame enters the button again.
    input.feedCancel();
    frame();
    EXPECT_EQ(heard(), "+button vbutton -button ^button ");
    frame();
    EXPECT_EQ(heard(), "+button ");
    input.feedPointerAway();
    frame();
    EXPECT_EQ(heard(), "-button ");
}

TEST_F(PointerTest, whatVanishesUnderThePointerIsLeft) {
    Element& button = addButton("button", root);
    Group& group = button.object().add<Group>();
    move(middle);
    press();
    heard();
    // No longer being hit ends the press at once, with a release but no click.
    group.setBlocks(false);
    frame();
    EXPECT_EQ(heard(), "-button ^button ");
    group.setBlocks(true);
    // The press has ended already, so this real release adds nothing to what is heard.
    release();
    rest();
    EXPECT_EQ(heard(), "+button ");

    // A destroyed one hears nothing more, and nobody else gets its click.
    button.object().get<Recorder>()->onPress = [&] { button.object().destroy(); };
    // Added last it would lie in front, so it is moved to place 0 to be uncovered only when the
    // button goes.
    addButton("behind", root).object().setPlace(0);
    // Both are fed before one frame, so the button is destroyed between its press and its release.
    // What lies behind is not entered until the frame after.
    input.feedButton(true);
    input.feedButton(false);
    frame();
    EXPECT_EQ(heard(), "vbutton ");
    frame();
    EXPECT_EQ(heard(), "+behind ");
}

TEST_F(PointerTest, fingersPointOnlyWhileTheyTouch) {
    addButton("button", root);
    input.feedTouch(1, TouchPhase::began, middle);
    frame();
    // The finger lifts over the button, so it is a click; the exit follows one frame later, as a
    // lifted finger no longer points anywhere.
    input.feedTouch(1, TouchPhase::ended, middle);
    frame();
    EXPECT_EQ(heard(), "+button vbutton ^button !button ");
    rest();
    EXPECT_EQ(heard(), "-button ");

    input.feedTouch(2, TouchPhase::began, middle);
    frame();
    input.feedTouch(2, TouchPhase::cancelled, middle);
    frame();
    EXPECT_EQ(heard(), "+button vbutton -button ^button ");
}

TEST_F(PointerTest, aScrollViewTakesOverTheDrag) {
    Element& list = addButton("list", root, {}, Vec2(200));
    Element& content = add("content", list.object(), {}, {200, 1000});
    // The pause matters further down: the tap right after the drag is heard only if a drag does
    // not count as a tap.
    addButton("row", content.object()).object().add<SlowTaps>().needsPause = true;
    auto& view = list.object().add<ScrollView>();
    view.setContent(&content);

    rest();
    move(middle);
    press();
    EXPECT_EQ(heard(), "+list +row vrow ");
    // 8 pixels are still too few for a drag, so the row keeps its press. At 20 the view takes
    // over, and the row is left and released without a click.
    move(middle + Vec2(0, 8));
    EXPECT_EQ(heard(), "");
    move(middle + Vec2(0, 20));
    EXPECT_EQ(heard(), "-row ^row ");
    release();
    // Ends the glide that the release has started, so that the content stays where the next line
    // puts it.
    view.stop();
    content.object().transform().setPosition(Vec3(0));
    frame();
    EXPECT_EQ(heard(), "+row ");
    // He has tapped nothing yet.
    press();
    release();
    EXPECT_EQ(heard(), "vrow ^row !row ");

    // Who stands on the view itself keeps the press, for contents that are dragged by hand.
    move(middle + Vec2(80, 0));
    press();
    move(middle + Vec2(80, 30));
    EXPECT_EQ(heard(), "-row vlist ");
    release();
    EXPECT_EQ(heard(), "^list ");
    view.stop();
    content.object().transform().setPosition(Vec3(0));
    move(middle);
    rest();
    heard();

    // Switched off, it leaves everything to its rows.
    view.setScrollEnabled(false);
    press();
    // 30 is enough for a drag, as seen above, but the pointer is still over the row, so this ends
    // in a click.
    move(middle + Vec2(0, 30));
    release();
    EXPECT_EQ(heard(), "vrow ^row !row ");
}

// Whoever taps quickly means what he saw at first.
TEST_F(PointerTest, aTapIsHeardAfterAPauseOrOnceTheyHaveGoneOnForLong) {
    Object& page = addButton("page", root).object();
    Object& next = addButton("next", root).object();
    Object& plus = addButton("plus", root).object();
    plus.add<QuickTaps>();
    Object& yes = addButton("yes", root).object();
    yes.add<SlowTaps>().patience = 3;
    Object& price = addButton("price", root).object();
    price.add<SlowTaps>();
    Object& cover = addPicture("cover", root, {}, Vec2(100)).object();
    Object* const all[] = {&page, &next, &plus, &yes, &price, &cover};
    // One line of the table: the first tap goes to one object, the others to what has taken its
    // place. They all lie in the same spot, and just one of them, or none, is active at a time.
    struct Case {
        const char* what;
        Object* first;  // what he taps; null is the world
        Object* then;   // what comes over it
        float gap;      // of seconds between two taps
        int taps;
        const char* heard;  // by the second one, at which taps
    };
    // Read with the gap: a page tapped every 0.25 s is heard at the 5th tap, after 1.25 s, and
    // again at the 10th. With a patience of 3 it takes until the 12th, which is 3 s. A tap on the
    // world counts as one before, while one on the cover, which has no receiver, does not.
    const Case cases[] = {
        {"he reads page after page", &page, &page, 0.6f, 4, "1 2 3"},
        {"he wants to be through", &page, &page, 0.25f, 11, "5 10"},
        {"another page", &page, &next, 0.6f, 6, "3 4 5"},
        {"he has looked at it", &page, &next, 1.1f, 2, "1"},
        {"a plus", &plus, &plus, 0.1f, 4, "1 2 3"},
        {"a plus has come", &page, &plus, 0.3f, 7, "5 6"},
        {"a question", &page, &yes, 0.25f, 14, "12"},
        {"a question about a price", &price, &yes, 0.8f, 20, ""},
        {"a price has come", &page, &price, 0.8f, 20, ""},
        {"a price twice", &price, &price, 0.25f, 20, ""},
        {"a window that the world has opened", nullptr, &page, 0.25f, 7, "5"},
        {"a price that it shows", nullptr, &price, 0.8f, 20, ""},
        {"he was too early", &cover, &price, 0.1f, 2, "1"},
        {"frames of a second", &page, &yes, 0, 20, ""},
    };
    for (const Case& one : cases) {
        rest();
        std::string heardAt;
        for (int tap = 0; tap < one.taps; tap++) {
            const Object* there = tap == 0 ? one.first : one.then;
            for (Object* object : all)
                object->setActive(object == there);
            // The new object is shown for the whole gap before it is tapped; what is heard
            // meanwhile, such as its entering, is dropped.
            frame(one.gap);
            heard();
            input.feedPointer(middle);
            input.feedButton(true);
            input.feedButton(false);
            // The tap's own frame takes no time, so that the gap alone separates two taps. With a
            // gap of 0 it lasts a second instead: 20 such frames do not use up a patience of 3.
            frame(one.gap > 0 ? 0 : 1);
            // The first tap only sets the scene. A later one is noted by its number if it brought
            // a click.
            if (tap > 0 && heard().find('!') != std::string::npos)
                heardAt += (heardAt.empty() ? "" : " ") + std::to_string(tap);
        }
        EXPECT_EQ(heardAt, one.heard) << one.what;
    }
}

TEST_F(PointerTest, sixTapsASecondAreHeardFromTheSecondSecondOn) {
    addButton("next", root);
    input.feedPointer(middle);
    // Two frame lengths, so that the result does not hang on the frame rate.
    for (const float length : {1 / 60.0f, 0.05f}) {
        rest();
        heard();
        float seconds = 0;
        // Nothing is taken out of the string here, so the clicks add up; the bound of 5 s ends the
        // loop if the second one never comes.
        for (; std::ranges::count(told, '!') < 2 && seconds < 5; seconds += length) {
            // Down for 0.09 s of every sixth of a second and up for about 0.077 s. Both are longer
            // than a frame of 0.05 s, so no tap falls between two frames.
            input.feedButton(std::fmod(seconds, 1 / 6.0f) < 0.09f);
            frame(length);
        }
        EXPECT_GT(seconds, 1);
        EXPECT_LT(seconds, 2);
    }
}

// As the tap before may have brought it there, or changed what it takes.
TEST_F(PointerTest, whatNeedsAPauseHearsNoTapRightAfterOneElsewhere) {
    addButton("bed", root, {-100, 0});
    addButton("diamonds", root, {100, 0}).object().add<SlowTaps>().needsPause = true;
    move(middle - Vec2(100, 0));
    press();
    release();
    move(middle + Vec2(100, 0));
    // The pause runs from the tap before, whether that was heard or not.
    for (const float pause : {0.2f, 0.4f, 0.6f}) {
        frame(pause);
        heard();
        press();
        release();
        // A refused tap is not told at all, not even its press.
        EXPECT_EQ(heard().empty(), pause < Pointer::tapPause) << pause;
    }
}

TEST_F(PointerTest, whatLiesBesideItIsHeardAtOnce) {
    addButton("one", root, {-50, 0});
    addButton("price", root, {50, 0}).object().add<SlowTaps>();
    // The two buttons meet at the middle, so 10 to either side hits one or the other. Taps follow
    // within a few frames, yet they count, since nothing new has come to the place that was
    // tapped.
    for (const float x : {-10, 10, -10}) {
        move(middle + Vec2(x, 0));
        heard();
        press();
        release();
        EXPECT_NE(heard().find('!'), std::string::npos);
    }
}

TEST_F(PointerTest, aButtonMayShrinkFromThePointer) {
    Element& button = addButton("button", root);
    button.object().get<Recorder>()->onPress = [&] { button.setSize(Vec2(90)); };
    // 48 is inside the half width of 50 but outside the 45 that remain after the press. The click
    // has to come all the same.
    move(middle + Vec2(48, 0));
    press();
    frame();
    release();
    EXPECT_THAT(heard(), testing::EndsWith("!button "));
}

TEST_F(PointerTest, oneIsSelectedUntilAPressElsewhere) {
    struct Field : Selectable {
        // Pressing does not select by itself; the receiver asks for it.
        void pointerPressed(const Vec2&) override { Pointer::instance().select(this); }
        void selected() override { is = true; }
        void deselected() override { is = false; }
        std::shared_ptr<Component> copy() const override { return std::make_shared<Field>(); }
        bool is = false;
    };
    auto& one = addPicture("one", root, {-100, 0}, Vec2(50)).object().add<Field>();
    auto& other = addPicture("other", root, {100, 0}, Vec2(50)).object().add<Field>();
    auto tap = [this](const Vec2& pixel) {
        input.feedPointer(pixel);
        input.feedButton(true);
        input.feedButton(false);
        frame();
    };
    tap(middle - Vec2(100, 0));
    EXPECT_TRUE(one.is && !other.is);
    tap(middle + Vec2(100, 0));
    EXPECT_TRUE(!one.is && other.is);
    // Nothing is hit here, and that alone takes the selection away.
    tap(outside);
    EXPECT_TRUE(!one.is && !other.is);
    EXPECT_EQ(pointer.selected(), nullptr);
}

}  // namespace
}  // namespace tessel
