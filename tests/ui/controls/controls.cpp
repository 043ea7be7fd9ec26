/*
 * Checks buttons, late-loading pictures, a text input with its hint and clear button, and the
 * lookup of cursor pictures. Plain pictures of 100 x 100 in the interface serve as buttons, hints
 * and parents, told apart by their x. Much of it is about what happens when things change midway:
 * a button set up twice or ended in its own click, a picture asked for while another loads, a
 * parent that is gone.
 */
#include "core/resources/resource_paths.h"
#include "core/startup/game_context.h"
#include "support/interface_test.h"
#include "tessel/ui/pointer.h"
#include "ui/controls/button_helper.h"
#include "ui/controls/image_item.h"
#include "ui/controls/predefined_action_cursors.h"
#include "ui/controls/text_input.h"

namespace wrenholt {
namespace {

struct ControlsTest : InterfaceTest {
    Ref<IJXObject> addPicture(float x) {
        const auto picture = IJXObject::make<TesselImageJXObject>("picture");
        picture->setWidth(100);
        picture->setHeight(100);
        picture->setX(x);
        UIContext::instance().gui->addChild(picture);
        return picture;
    }
};

TEST_F(ControlsTest, aButtonCallsWhatItWasSetUpWithLast) {
    const Ref<IJXObject> button = addPicture(0);
    int first = 0, second = 0;
    ButtonHelper::setupButton(button, this, [&] { first++; });
    click(button);
    // The second setup replaces the callback of the first, so the next click raises only the
    // second counter.
    ButtonHelper::setupButton(button, this, [&] { second++; });
    click(button);
    EXPECT_EQ(first, 1);
    EXPECT_EQ(second, 1);
    ButtonHelper::setButtonState(button, ButtonState::DOWN);
    EXPECT_FLOAT_EQ(button->scaleX(), 0.98f);
    ButtonHelper::setButtonState(button, ButtonState::NORMAL);
    EXPECT_FLOAT_EQ(button->scaleX(), 1);
}

TEST_F(ControlsTest, aButtonMayEndInItsOwnClick) {
    const Ref<IJXObject> destroyed = addPicture(0), cleaned = addPicture(200);
    // The callback destroys the very button that is calling it. The reference outside turns empty,
    // which is checked after the click.
    ButtonHelper::setupButton(destroyed, this, [&] { destroyed->destroy(); });
    int clicks = 0;
    ButtonHelper::setupButton(cleaned, this, [&] {
        clicks++;
        // Takes the callback away while it runs; the second click below then finds none, and the
        // count stays 1.
        ButtonHelper::cleanUpButton(cleaned);
    });
    click(destroyed);
    EXPECT_FALSE(destroyed);
    click(cleaned);
    click(cleaned);
    EXPECT_EQ(clicks, 1);
}

TEST_F(ControlsTest, anImageShowsThePictureThatWasAskedForLast) {
    const auto urlOf = [](const char* name) {
        return ResourcePaths::getGuiUrl(fmt::format("gui_loader_embedpack1/{}.png", name));
    };
    const Ref<IJXObject> parent = addPicture(0);
    ImageItem image, other;
    int loads = 0;
    image.onLoad.add(this, [&] { loads++; });
    // Three requests before the first can be finished: the last one stands, and asking for it
    // twice still tells of one load.
    image.show(urlOf("logo_progress"), parent);
    image.show(urlOf("logo_progress_active"), parent);
    image.show(urlOf("logo_progress_active"), parent);
    EXPECT_FALSE(image.isLoaded());
    runUntil([&] { return image.isLoaded(); });
    // Leaves time for the overtaken picture to arrive late, which must neither raise the count nor
    // replace the view.
    frames(10);
    EXPECT_EQ(loads, 1);
    // The view has taken on the width of its parent.
    EXPECT_EQ(image.view()->width(), 100);

    other.show(urlOf("logo_progress_active"), parent);
    // No frames run in between, so a picture that is loaded already has to show within the call.
    EXPECT_TRUE(other.isLoaded()) << "it was there already";

    parent->destroy();
    // The address is the same as before, but the view went with its parent. The image must notice
    // that and make a new one.
    image.show(urlOf("logo_progress_active"), addPicture(200));
    EXPECT_TRUE(image.isLoaded() && image.view()) << "its place was gone";
}

TEST_F(ControlsTest, aTextInputShowsItsHintAndItsButtonInTurns) {
    const auto field = GameContext::gameObjectProvider->createUITextField("field", TextFormat());
    const Ref<IJXObject> hint = addPicture(0), clear = addPicture(200);
    UIContext::instance().gui->addChild(field);
    field->setText("Anna");
    // Made after the text was set, so it has to look at the field at once to show the right one of
    // the two.
    TextInput input(field, hint, clear, 20);
    int cleared = 0;
    input.onClear.add(this, [&] { cleared++; });
    EXPECT_TRUE(clear->active() && !hint->active());
    click(clear);
    EXPECT_EQ(input.text(), "");
    EXPECT_EQ(cleared, 1);
    // Clearing leaves the field selected, and an empty field shows its hint only when nobody is
    // typing.
    EXPECT_TRUE(!clear->active() && !hint->active()) << "he types on there";
    tessel::Pointer::instance().select(nullptr);
    EXPECT_TRUE(!clear->active() && hint->active());
    // A disabled input shows neither, even though it is empty and not selected.
    input.setEnabled(false);
    EXPECT_TRUE(!clear->active() && !hint->active());
}

TEST(PredefinedActionCursors, takeANameWithOrWithoutItsEnding) {
    for (const char* name : {"sickle", "sickle.png"}) {
        EXPECT_EQ(PredefinedActionCursors::getPath(name), "cursor_icons_pack/cursor_sickle.png");
        EXPECT_TRUE(PredefinedActionCursors::hasCursor(name));
    }
    // Upper case is not accepted, and an empty name has no cursor.
    for (const char* name : {"SICKLE", "scythe", ""})
        EXPECT_FALSE(PredefinedActionCursors::hasCursor(name));
}

}  // namespace
}  // namespace wrenholt
