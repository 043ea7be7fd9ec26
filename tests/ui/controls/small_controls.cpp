/*
 * Checks bars, a checkbox, a switch, a stepper and a scrollbar on a page that is loaded from its
 * layout file. The fixture waits until that page is found, after which tests look up parts by name
 * and put a control on them. Input goes through click() and point(), frames let animations and
 * repetitions run, and the results are read from the sizes and places of the parts themselves.
 */
#include "core/resources/resource_paths.h"
#include "support/interface_test.h"
#include "tessel/base/errors.h"
#include "ui/controls/checkbox.h"
#include "ui/controls/plus_minus_hold_control.h"
#include "ui/controls/progress_bar.h"
#include "ui/controls/progress_bar_base.h"
#include "ui/controls/scrollbar_control.h"
#include "ui/controls/switch_control.h"
#include "ui/controls/uv_progress_bar.h"
#include "ui/windows/gui_build_manager.h"

namespace wrenholt {
namespace {

// On the ready-made parts, as the gallery has them.
struct SmallControlsTest : InterfaceTest {
    SmallControlsTest() {
        GuiBuildManager::instance().loadGuiView(
            "page", ResourcePaths::getGuiUrl("windows/GalleryLists.json"),
            [](const Ref<IJXObject>& page) { UIContext::instance().gameUIScene->addChild(page); });
        runUntil([] { return find("page"); });
    }
};

TEST_F(SmallControlsTest, aBarGrowsFromItsLeftEdgeToWhatItWasToldLast) {
    const Ref<IJXObject> filler = find("green")->getChild("Filler");
    ProgressBarBase bar(find("green"));
    // Of a full width of 350: 50 / 250 gives 70, more than the maximum stays at 350, and less than
    // nothing gives 0. A maximum of 0 counts as empty.
    for (const auto [current, max, width] :
         {std::tuple{50, 250, 70}, {300, 250, 350}, {-1, 5, 0}, {3, 0, 0}}) {
        bar.init(current, max);
        EXPECT_FLOAT_EQ(filler->width(), width);
        // The left edge, half the width from x, stays in place whatever the width.
        EXPECT_FLOAT_EQ(filler->x() - filler->width() / 2, -175);
    }

    std::string told;
    bar.updateProgress(1, 2, [&] { told += "overtaken "; });
    frames(5);
    // A new target drops the callback of the one under way. The same target again changes nothing,
    // so its callback is not called either.
    bar.updateProgress(2, 2, [&] { told += "full"; });
    bar.updateProgress(2, 2, [&] { told += "again "; });
    frames(40);
    EXPECT_EQ(told, "full");
    EXPECT_FLOAT_EQ(filler->width(), 350);

    bar.updateProgress(0, 2);
    // Setting a value directly has to stop the running animation, or the bar would go on to 0.
    bar.init(1, 2);
    frames(40);
    EXPECT_FLOAT_EQ(filler->width(), 175);
}

TEST_F(SmallControlsTest, aRangeBarStaysAsFullInAnotherRange) {
    const Ref<IJXObject> filling = find("Range")->getChild("ProgressBar");
    ProgressBar bar(find("Range"));
    bar.setProgress(50);
    // The bar stays half full, at 175 of 350, in the new range.
    bar.setRange(0, 200);
    // A range without length is refused, as are borders that use up the whole width, 2 * 175 =
    // 350. Neither attempt may change the bar.
    EXPECT_THROW(bar.setRange(5, 5), tessel::ArgumentError);
    EXPECT_THROW(bar.setBorders(175), tessel::ArgumentError);
    EXPECT_EQ(filling->width(), 175);
    bar.setBorders(25);
    bar.setProgress(1000);
    // Borders of 25 leave 350 - 50 = 300 for a full bar, whose x is here its left edge: -175 + 25
    // = -150.
    EXPECT_EQ(filling->width(), 300);
    EXPECT_EQ(filling->x(), -150);
}

TEST_F(SmallControlsTest, anUncoveringBarCountsAlongAndEndsInItsLastPicture) {
    const auto filler = find("Uncovered")->getChild<TesselImageJXObject>("Filler");
    const auto number = find("Uncovered")->getChild<TesselTextFieldJXObject>("TextProgress");
    UVProgressBar bar(filler, number, find("gold"));
    // Nearly full is not full: the last picture replaces the filler only at 1.
    bar.init(0.99f, 10);
    EXPECT_TRUE(filler->active() && !find("gold")->active());
    bar.updateProgress(1, 20, 0.2f);
    frames(20);
    EXPECT_TRUE(!filler->active() && find("gold")->active());
    EXPECT_EQ(number->text(), "20");
}

TEST_F(SmallControlsTest, aBoxIsTickedByAPressThatStaysOnIt) {
    const Ref<IJXObject> view = find("Ticked");
    Checkbox box(view);
    int changes = 0;
    box.onValueChanged.add([&](bool value) {
        changes++;
        // The handler writes the value back, and that must not tell of a change again.
        box.setValue(value);
    });
    point(view, Button::down);
    // The pointer leaves with the button down and lets go outside, so nothing is ticked.
    point(view, Button::down, {0, 200});
    point(view, Button::up, {0, 200});
    EXPECT_FALSE(box.value());
    click(view);
    EXPECT_TRUE(box.value() && view->getChild("Mark")->active());
    EXPECT_EQ(changes, 1);
}

TEST_F(SmallControlsTest, aSwitchTellsOfChangesOnly) {
    SwitchControl music(find("On"), true);
    std::vector<bool> told;
    music.onStateChanged.add([&](bool state) { told.push_back(state); });
    // It is on already, so this is not told; the two clicks give off and on.
    music.setState(true);
    click(find("On"));
    click(find("On"));
    EXPECT_EQ(told, (std::vector{false, true}));
    EXPECT_THROW(SwitchControl(find("Range"), true), tessel::ArgumentError);
}

TEST_F(SmallControlsTest, aHeldStepperSpeedsUpUntilItMayNotOrIsGone) {
    PlusMinusHoldControl stepper(find("Stepper"));
    int count = 0;
    // The first two say whether a step up or down is allowed, and the third carries it out, so the
    // limits of 0 and 30 lie with the caller.
    stepper.setupCallbacks([&] { return count < 30; }, [&] { return count > 0; },
                           [&](int step) { count += step; });
    // At 0 a step down is not allowed, so the count stays.
    click(find("MinusButton"));
    point(find("PlusButton"), Button::down);
    // The steps come faster the longer the button is held: 4 in these 120 frames, 26 in the next
    // 200, where the limit ends them.
    frames(120);
    EXPECT_EQ(count, 4);
    frames(200);
    EXPECT_EQ(count, 30);
    EXPECT_FALSE(stepper.plusActive());
    point(find("PlusButton"), Button::up);

    // A press takes one off at once. Hiding the page ends the repetition, and so does destroying
    // it, so two presses bring 30 down to 28.
    point(find("MinusButton"), Button::down);
    find("page")->setActive(false);
    frames(60);
    find("page")->setActive(true);
    point(find("MinusButton"), Button::up);
    point(find("MinusButton"), Button::down);
    find("page")->destroy();
    frames(60);
    EXPECT_EQ(count, 28);
}

TEST_F(SmallControlsTest, thumbAndContentGoTogether) {
    const Ref<IJXObject> mask = find("Mask"), text = find("LongText"), thumb = find("Slider");
    ScrollbarControl scroll(text, mask, find("Scrollbar"));
    // Exactly as high as the mask: nothing to scroll, and nothing is spoilt by trying.
    scroll.onContentUpdated();
    point(mask, Button::up, {0, 0}, -1);
    EXPECT_FALSE(thumb->active());
    EXPECT_EQ(text->y(), 0);

    // Against a mask of 220 this leaves 660 to scroll, or 330 to either side of the centre. The
    // thumb gets a quarter of 220, which is 55, and 165 to move in.
    text->setHeight(880);
    scroll.onContentUpdated();
    EXPECT_TRUE(scroll.isContentReachedTop());
    EXPECT_EQ(thumb->height(), 55);
    point(mask, Button::up, {0, 0}, -1);
    // One step of the wheel moves the content by 32 and the thumb by a quarter of that, 8, the
    // other way.
    EXPECT_FLOAT_EQ(text->y(), -330 + 32);
    EXPECT_FLOAT_EQ(thumb->y(), 82.5f - 8);

    point(mask, Button::down, {0, -40});
    point(mask, Button::down, {0, 40});
    EXPECT_NEAR(text->y(), -298 + 80, 0.1);
    point(mask, Button::up, {0, 48});
    // Lets the content come to rest after the release, 48 beyond where the drag had it.
    frames(80);
    EXPECT_NEAR(text->y(), -218 + 48, 0.1);

    point(thumb, Button::down);
    // Dragging the thumb works the other way round: 20 down moves the content up by four times as
    // much, 80.
    point(thumb, Button::down, {0, -20});
    point(thumb, Button::up);
    EXPECT_NEAR(text->y(), -170 + 80, 0.1);

    scroll.setDefaultPosition(Align::LowerCenter);
    EXPECT_FLOAT_EQ(thumb->y(), -82.5f);
    // Now lower than the mask, so the content is only aligned: (220 - 100) / 2 = 60 puts it at the
    // top.
    text->setHeight(100);
    scroll.onContentUpdated();
    scroll.setDefaultPosition(Align::UpperCenter);
    EXPECT_EQ(text->y(), 60);
}

}  // namespace
}  // namespace wrenholt
