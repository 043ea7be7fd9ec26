/*
 * Checks how display objects on the canvas take the pointer, hide, copy themselves and find their
 * place. An event goes to the topmost object under the pointer that takes it, and its handlers may
 * get the object and the place of the click. Hiding and disabling work through a Group on the
 * object, which stays active, so values written meanwhile are kept and appear later. The tests
 * write what they hear into one string, so the order of events is checked along with their number.
 */
#include "display/objects/tessel_ui_jx_object.h"

#include "display_test.h"
#include "support/near.h"

namespace wrenholt {
namespace {

using tessel::near;

TEST_F(DisplayTest, tellsWhereItWasClicked) {
    Ref<IJXObject> list = addPicture("list", root, {0, 0}, {400, 400});
    Ref<IJXObject> button = addPicture("button", list, {100, 50}, {80, 40});
    // With the pivot in its corner the button reaches from 600 to 680 and from 300 to 340, so its
    // centre is at 640, 320. The click at 610, 305 is reported from that centre as -30, -15,
    // whatever the pivot is.
    button->setPivot({0, 0});
    std::string heard;
    button->onMouseClick.add([&](IJXObject& clicked, float x, float y) {
        heard += fmt::format("{} {} {} ", clicked.name(), x, y);
    });
    button->onMouseDown.add([&] { heard += "down "; });
    // Heard after the button's own handler, as the expected text shows.
    GameContext::eventManager->onUiSceneDown.add([&] { heard += "(scene) "; });
    list->onMouseClick.add([&] { heard += "list "; });
    list->onScroll.add([&](float steps) { heard += fmt::format("wheel {} ", steps); });

    click({610, 305});
    EXPECT_EQ(heard, "down (scene) button -30 -15 ");
    heard.clear();
    input.feedWheel(1);
    frame();
    // The button has no handler for the wheel, so the list behind it gets the steps.
    EXPECT_EQ(heard, "wheel 1 ");

    heard.clear();
    // Without the mouse the button is silent but still covers the list, so nobody hears the click.
    // Disabled, further down, it lets the click through.
    button->setMouseEnabled(false);
    click({610, 305});
    EXPECT_EQ(heard, "");
    button->setEnable(false);
    click({610, 305});
    EXPECT_EQ(heard, "list ");
}

TEST_F(DisplayTest, isLeftByThePointerWhenItIsHidden) {
    Ref<IJXObject> panel = addPicture("panel", root, {0, 0}, {200, 200});
    Ref<IJXObject> icon = addPicture("icon", panel, {0, 0}, {50, 50});
    std::string heard;
    icon->onMouseOver.add([&] { heard += "over "; });
    icon->onMouseOut.add([&] { heard += "out "; });
    move({500, 250});
    // Hides the parent, not the icon: the icon must notice all the same that the pointer is no
    // longer on it.
    panel->setActive(false);
    frame();
    // One more frame shows that the event does not come twice.
    frame();
    EXPECT_EQ(heard, "over out ");
}

TEST_F(DisplayTest, keepsWhatIsWrittenWhileItIsHidden) {
    Ref<IJXObject> panel = addPicture("panel", root, {0, 0}, {200, 200});
    panel->setActive(false);
    panel->setAlpha(0.5f);
    panel->setEnable(false);
    const tessel::Group& group = *panel->object().get<tessel::Group>();
    // Hiding sets the group's alpha to 0 and stops it from blocking, while the object itself stays
    // active.
    EXPECT_TRUE(panel->object().activeInTree());
    EXPECT_EQ(group.alpha(), 0);
    EXPECT_FALSE(group.blocks());
    panel->setActive(true);
    EXPECT_EQ(group.alpha(), 0.5f);
    // Visible again but still disabled: the two states are kept apart, and the group blocks when
    // the panel is both shown and enabled.
    EXPECT_FALSE(group.blocks());
    panel->setEnable(true);
    EXPECT_TRUE(group.blocks());
}

TEST_F(DisplayTest, isClonedWithAllBelowButWithoutHandlers) {
    Ref<IJXObject> cell = addPicture("cell", root, {10, 20}, {200, 100});
    Ref<IJXObject> icon = addPicture("icon", cell, {0, 0}, {50, 50});
    icon->onMouseClick.add([] { FAIL(); });
    icon->setAlpha(0.5f);

    Ref<IJXObject> clone = cell->clone();
    EXPECT_FALSE(clone->parent());
    // The clone must own everything it shows, so the original goes before anything is checked on
    // it.
    cell->destroy();
    EXPECT_EQ(clone->width(), 200);
    EXPECT_EQ(clone->getPosition(), Vec3(10, 20, 0));
    Ref<IJXObject> clonedIcon = clone->getChild("icon");
    EXPECT_EQ(clonedIcon->alpha(), 0.5f);
    clonedIcon->setActive(false);
    clonedIcon->setActive(true);

    root->addChild(clone);
    // The middle of the clone: 500 + 10 and 250 + 20. This first click would fail the test if the
    // handler of the original icon had been copied.
    click({510, 270});
    int clicks = 0;
    clonedIcon->onMouseClick.add([&] { clicks++; });
    click({510, 270});
    EXPECT_EQ(clicks, 1);
}

TEST_F(DisplayTest, hangsAtTheCentreWithoutASize) {
    Ref<IJXObject> view = IJXObject::make<TesselUIJXObject>("view");
    root->addChild(view);
    EXPECT_EQ(view->width(), 0);
    EXPECT_TRUE(near(view->getWorldPosition(), {500, 250, 0}));
    view->setAnchor({0, 0}, {1, 1});
    // Anchored to opposite corners, the view takes the width of its parent, the whole 1000 of the
    // canvas.
    EXPECT_EQ(view->width(), 1000);
}

}  // namespace
}  // namespace wrenholt
