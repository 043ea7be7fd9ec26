/*
 * Checks hints that open under a resting pointer, popups that open on a click, and the box of a
 * world object. Pointer positions are fed to the input as screen pixels, while controls are placed
 * in interface units around the screen's centre. Tests then wait until the popup is displayed and
 * look its views up by name to compare corners or texts. The fixture owns one Hints object, so
 * within a test the hints of several controls share it.
 */
#include "display/views/tessel_image_jx_object.h"
#include "display/views/tessel_text_field_jx_object.h"
#include "support/interface_test.h"
#include "support/touch_screen.h"
#include "ui/popups/click_popups.h"
#include "ui/popups/hints.h"
#include "ui/popups/object_base_popup_text.h"
#include "ui/popups/popups_controller.h"

namespace wrenholt {
namespace {

// The screen has 480 x 270 pixels, of four units each.
struct PopupsTest : InterfaceTest {
    // A control at x 0 is centred on pixel 240, 135. Its 200 units are 50 pixels, so it reaches
    // from 215 to 265 across; x 400 puts the centre at pixel 340.
    Ref<IJXObject> control(float x, const Size& size = {200, 200}) {
        const auto made = IJXObject::make<TesselImageJXObject>("control");
        made->setWidth(size.width);
        made->setHeight(size.height);
        UIContext::instance().gui->addChild(made);
        made->setPosition(x, 0);
        return made;
    }
    void point(const Vec2& pixel) {
        // Feeds the pointer once, as the frame begins, so that this same frame already works with
        // the new position.
        engine.frameBegins.addOnce(this, [=] { tessel::Input::instance().feedPointer(pixel); });
        frames(1);
    }
    void restOn(const Ref<IJXObject>& over, const Vec2& pixel = {240, 135}) {
        point(pixel);
        runUntil([&] { return hints.isTooltipDisplayedForControl(over); });
    }
    static std::string text() { return find("TextField").as<TesselTextFieldJXObject>()->text(); }
    // Takes -1, 0 or 1 on each axis, counted from the box's centre with y upwards: {1, -1} is the
    // lower right corner, {0, -1} the middle of the lower edge. The result is in pixels, like the
    // pointer.
    static Vec2 corner(const Ref<IJXObject>& box, const Vec2& side) {
        return Vec2(box->localToGlobal(Vec3(side * Vec2(box->width(), box->height()) / 2.0f, 0)));
    }

    Hints hints;
};

TEST_F(PopupsTest, aHintStandsOnItsSideOfThePointerAndInsideTheScreen) {
    const struct {
        Align align;
        Vec2 pointer, side, expected;
    } cases[] = {
        {Align::UpperLeft, {240, 135}, {1, -1}, {240, 135}},
        {Align::LowerRight, {240, 135}, {-1, 1}, {240, 135}},
        {Align::Top, {240, 135}, {0, -1}, {240, 145}},
        {Align::Bottom, {240, 135}, {0, 1}, {240, 125}},
        {Align::UpperRight, {478, 268}, {1, 1}, {479.25f, 269.25f}},
        {Align::LowerLeft, {2, 2}, {-1, -1}, {0.75f, 0.75f}},
        {Align::MiddleCenter, {240, 135}, {1, -1}, {240, 135}},  // which no hint has
    };
    const auto everywhere = control(0, {1920, 1080});
    for (const auto& [align, pointer, side, expected] : cases) {
        hints.setTooltip(everywhere, "Coins", {align});
        restOn(everywhere, pointer);
        frames(1);
        EXPECT_LT(glm::distance(corner(find("back"), side), expected), 0.1f) << static_cast<int>(align);
    }
}

TEST_F(PopupsTest, aHintLeavesItsButtonFree) {
    const auto button = control(0);  // from 215, 110 to 265, 160
    const struct {
        Align align;
        Vec2 side, expected;
    } cases[] = {
        {Align::UpperRight, {-1, -1}, {240, 160}},
        {Align::LowerLeft, {1, 1}, {240, 110}},
        {Align::Right, {-1, 0}, {265, 135}},
    };
    for (const auto& [align, side, expected] : cases) {
        hints.setTooltip(button, "Coins", {align});
        restOn(button);
        frames(1);
        EXPECT_LT(glm::distance(corner(find("back"), side), expected), 0.1f) << static_cast<int>(align);
    }
}

TEST_F(PopupsTest, whatComesUnderARestingMouseIsExplained) {
    // The pointer is placed before the button exists and doesn't move afterwards, so the hint
    // can't depend on a movement.
    point({240, 135});
    const auto button = control(0);
    hints.setTooltip(button, "Sell");
    runUntil([&] { return hints.isTooltipDisplayedForControl(button); });
}

TEST_F(PopupsTest, aHintOutlastsARefreshAndLetsThePointerThrough) {
    const auto button = control(0);
    int clicks = 0;
    button->onMouseClick.add(this, [&] { clicks++; });
    hints.setTooltip(button, "Sell", {Align::Center});
    restOn(button);
    // A second tooltip for the same control replaces the text of the open hint without closing it.
    // Destroying the control is what takes the hint away.
    hints.setTooltip(button, "Sell all", {Align::Center});
    click(button);
    EXPECT_EQ(clicks, 1);
    EXPECT_TRUE(hints.isTooltipDisplayedForControl(button));
    EXPECT_EQ(text(), "Sell all");
    button->destroy();
    frames(2);
    EXPECT_FALSE(find("back"));
}

TEST_F(PopupsTest, aViewIsUsedAgainAndGrowsWithItsText) {
    const auto first = control(0), second = control(400);
    hints.setTooltip(first, "Hi");
    hints.setTooltip(second, "آسیاب گندم را آرد می‌کند و سه دسته گندم");
    restOn(first);
    const Ref<IJXObject> back = find("back");
    const float oneLine = back->height();
    restOn(second, {340, 135});
    EXPECT_EQ(find("back").get(), back.get());
    // The second text is much longer, yet the height may grow by less than a third, so it has to
    // stay on one line.
    EXPECT_LT(back->height(), oneLine * 1.3f);
}

TEST_F(PopupsTest, aTextIsAskedForAgainOnlyIfItShallBe) {
    const auto timer = control(0);
    for (const bool autoUpdate : {false, true}) {
        std::string left = "3s";
        // The text comes from a function. Without autoUpdate the open hint keeps the answer it got
        // first; with it, the change shows within 70 frames.
        hints.setTooltip(timer, [&] { return left; }, {.autoUpdate = autoUpdate});
        restOn(timer);
        left = "2s";
        frames(70);
        EXPECT_EQ(text(), autoUpdate ? "2s" : "3s");
        // Leaves the timer, so that the next round opens a new hint instead of finding the old
        // one.
        point({0, 0});
    }
}

TEST_F(PopupsTest, aFingerWaitsLongerAndItsTapIsNoClick) {
    const auto cell = control(0);
    hints.setTooltip(cell, "Wheat");
    restOn(cell);
    EXPECT_FALSE(hints.isClickWasSuppressedFor(cell));
    // Ends the hover of the mouse before touch mode is switched on, so the finger's wait is
    // counted from its own onMouseOver. It ends somewhere between 40 and 55 frames.
    cell->onMouseOut.raise(*cell);
    setTouchScreen(true);
    cell->onMouseOver.raise(*cell);
    frames(40);
    EXPECT_FALSE(hints.isClickWasSuppressedFor(cell));
    frames(15);
    EXPECT_TRUE(hints.isClickWasSuppressedFor(cell));
}

TEST_F(PopupsTest, theNextClickClosesAClickPopupWhereverItGoes) {
    const auto coins = control(-400), other = control(400), list = control(0);
    UIPopupText hint(coins, "", "Coins");
    other->onMouseClick.add(this, [] {});
    // The popup closes on a click on its own control as well as on another one.
    for (const Ref<IJXObject>& next : {coins, other}) {
        click(coins);
        runUntil([&] { return hint.isDisplayed(); });
        click(next);
        frames(20);
        EXPECT_FALSE(hint.isDisplayed());
    }

    // Nor does it stay behind when its control is hidden.
    click(coins);
    runUntil([&] { return hint.isDisplayed(); });
    coins->setActive(false);
    frames(1);
    EXPECT_FALSE(hint.isDisplayed());

    int answers = 0;
    PopupButtons buttons(list, [&] {
        return std::vector<TesselChatPopupButtonItemData>{{"answer", [&] { answers++; }}};
    });
    click(list);
    // Waits for the button too, not just for the popup, because the click that follows needs
    // something to land on.
    runUntil([&] { return buttons.isDisplayed() && find("ButtonsListAnchor")->children().size() == 1; });
    click(find("ButtonsListAnchor"));
    EXPECT_EQ(answers, 1);
    EXPECT_FALSE(buttons.isDisplayed());
}

TEST_F(PopupsTest, anObjectsBoxIsSwitchedFromOutsideAndKeepsOffTheEdges) {
    ObjectBasePopupText box(
        [] {
            return ObjectBasePopupDescriptor{"Linden", "Fell it"};
        },
        {Align::LowerLeft});
    // While unsubscribed, the box ignores the pointer, and at the end even show() has no effect.
    // Subscribing again is enough to open it at the pointer's present place.
    box.unSubscribe();
    point({10, 2});
    box.subscribe();
    runUntil([&] { return box.isDisplayed(); });
    const Ref<IJXObject> frame = find("hud_tooltip_bg");
    // The pointer is only 2 pixels above the lower edge, so the box is moved to keep 3 pixels from
    // both edges.
    EXPECT_LT(glm::distance(corner(frame, {-1, -1}), Vec2(3)), 0.1f);
    box.unSubscribe();
    box.show();
    EXPECT_FALSE(find("hud_tooltip_bg"));
}

}  // namespace
}  // namespace wrenholt
