/*
 * Drives a text field the way a user does, with typed characters, keys and pointer moves fed to
 * the input, and checks its text, caret, selection, scrolling and what it tells its listeners. The
 * fixture puts a Text and an InputField on one box of 200 x 40 in the middle of the canvas. Its
 * listeners write every event into one string, so the order of events is checked along with their
 * content. Helpers turn character places into pixels and the selection into readable brackets.
 */
#include "tessel/ui/input_field.h"

#include "support/offscreen_screen.h"
#include "support/test_fonts.h"
#include "tessel/base/clock.h"
#include "tessel/platform/device.h"
#include "tessel/platform/folders.h"
#include "tessel/storage/secrets.h"
#include "ui_test.h"

namespace tessel {
namespace {

struct InputFieldTest : UiTest {
    Clock clock;
    TestFonts fonts;
    Element& box = add("name", canvas.object(), Vec2(0), {200, 40});
    Text& label = box.object().add<Text>("", TextStyle{.size = 30, .markup = false});
    InputField& field = box.object().add<InputField>();
    std::string told;

    InputFieldTest() {
        clock.startFrame(1);
        field.changed.add([this](const std::string& text) { told += "changed " + text + "\n"; });
        field.confirmed.add([this](const std::string& text) { told += "confirmed " + text + "\n"; });
        field.typingStarted.add([this] { told += "started\n"; });
        field.typingEnded.add([this] { told += "ended\n"; });
    }

    // Empties the record as it returns it, so each check sees only what happened since the last
    // one.
    std::string heard() { return std::exchange(told, {}); }
    void type(std::string text) {
        input.feedTyped({Key::none, std::move(text)});
        frame();
    }
    // The modifiers are looked up by name in one string, so "control shift" holds both.
    void type(Key key, std::string_view with = "") {
        input.feedTyped({key, "", with.find("control") != with.npos, with.find("shift") != with.npos});
        frame();
    }
    // The pixel in front of a character.
    Vec2 at(size_t place) const {
        // (-100, 20) is the top left corner of the box seen from the middle of the canvas. The
        // view's shift is added because the text may have scrolled, so the pixel holds only for
        // the current scroll.
        const Vec2 shift = label.view()->shift + label.layout().caret(place).center();
        return canvas.scaleFactor() * (Vec2(-100, 20) + shift) + Vec2(500, 250);
    }
    void click(size_t place) {
        move(at(place));
        press();
        release();
    }
    // The text with the selection in brackets and "|" for the caret.
    std::string shown() const {
        std::string text = field.text();
        const size_t begin = std::min(field.caret(), field.selectionAnchor());
        const size_t end = std::max(field.caret(), field.selectionAnchor());
        if (begin == end) return text.insert(begin, "|");
        // The closing bracket goes in first: inserting at the beginning would move the end by one.
        return text.insert(end, "]").insert(begin, "[");
    }
};

TEST_F(InputFieldTest, tellsWhatTheUserDoesAndNothingElse) {
    // A text set by code is not reported, and letters typed while the field isn't selected go
    // nowhere.
    field.setText("written");
    type("lost");
    EXPECT_EQ(heard(), "");
    // Place 7 is behind the last letter of "written", so the "!" is appended. The tab after it
    // leaves no trace, and enter both confirms and ends the typing.
    click(7);
    type("!");
    type(Key::tab);
    type(Key::enter);
    type("lost");
    EXPECT_EQ(heard(), "started\nchanged written!\nconfirmed written!\nended\n");
    EXPECT_EQ(label.text(), "written!");

    // Whoever sends a text clears the field.
    field.confirmed.add([this](const std::string&) { field.setText(""); });
    click(0);
    type(Key::enter);
    EXPECT_EQ(heard(), "started\nconfirmed written!\nended\n");
    click(0);
    // A press outside the box ends the typing without confirming.
    move({10, 10});
    press();
    EXPECT_EQ(heard(), "started\nended\n");
}

TEST_F(InputFieldTest, movesAndErasesAsKeysAreKnownTo) {
    const struct {
        Key key;
        const char* with;
        const char* expected;
    } steps[] = {
        {Key::left, "", "new red bar|n"},
        {Key::left, "shift", "new red ba[r]n"},
        {Key::left, "shift", "new red b[ar]n"},
        {Key::right, "", "new red bar|n"},
        {Key::backspace, "", "new red ba|n"},
        {Key::remove, "", "new red ba|"},
        {Key::left, "control", "new red |ba"},
        {Key::left, "control shift", "new [red ]ba"},
        {Key::backspace, "", "new |ba"},
        {Key::home, "", "|new ba"},
        {Key::right, "control", "new |ba"},
        {Key::end, "shift", "new [ba]"},
        {Key::left, "", "new |ba"},
        {Key::backspace, "control", "|ba"},
        {Key::backspace, "", "|ba"},
        {Key::down, "", "ba|"},
        {Key::up, "", "|ba"},
        {Key::a, "control", "[ba]"},
        {Key::remove, "", "|"},
        {Key::remove, "control", "|"},
    };
    field.setText("new red barn");
    field.select();
    for (const auto& [key, with, expected] : steps) {
        type(key, with);
        EXPECT_EQ(shown(), expected) << "key " << static_cast<int>(key) << " " << with;
    }
    type("a😀");
    type(Key::left);
    EXPECT_EQ(field.caret(), 1u);  // a pair is one character
    // One key press must take away the whole emoji and not a part of it.
    type(Key::remove);
    EXPECT_EQ(field.text(), "a");
}

TEST_F(InputFieldTest, selectsWithThePointer) {
    field.setText("red barn, new");
    move(at(5));
    press();
    EXPECT_EQ(shown(), "red b|arn, new");
    move(at(10));
    EXPECT_EQ(shown(), "red b[arn, ]new");
    release();
    // After the release, moving the pointer must no longer change the selection.
    move(at(2));
    EXPECT_EQ(shown(), "red b[arn, ]new");
    type("!");
    EXPECT_EQ(shown(), "red b!|new");

    field.setText("red barn, new");
    // Lets time pass, so that the next click starts a new series and doesn't count as a repeat of
    // the press above. Within a series the second click selects the word and the third everything.
    clock.startFrame(1);
    click(5);
    click(5);
    EXPECT_EQ(shown(), "red [barn], new");
    click(5);
    EXPECT_EQ(shown(), "[red barn, new]");
    clock.startFrame(1);
    click(5);
    EXPECT_EQ(shown(), "red b|arn, new");
}

TEST_F(InputFieldTest, takesOnlyWhatItMay) {
    field.select();
    field.setCharacterLimit(5);
    // What the check returns is what gets inserted, and 0 refuses the character. So "barxn"
    // becomes "bArn", four long, which leaves room for one more but not for a pair.
    field.setCheck([](std::string_view text, size_t place, char32_t character) -> char32_t {
        EXPECT_LE(place, text.size());
        return character == 'x' ? 0 : character == 'a' ? 'A' : character;
    });
    type("barxn😀");  // the pair would be the fifth and sixth
    EXPECT_EQ(field.text(), "bArn");
    type("s!");
    EXPECT_EQ(field.text(), "bArns");
    type(Key::a, "control");
    // The field is full, but the typed letter replaces the selection, so it must still be
    // accepted.
    type("b");
    EXPECT_EQ(field.text(), "b");

    field.setReadOnly(true);
    type("c");
    type(Key::backspace);
    // A field that is read only refuses typing and erasing but still lets its text be selected.
    type(Key::a, "control");
    EXPECT_EQ(shown(), "[b]");
    field.setReadOnly(false);
    Group& group = canvas.object().add<Group>();
    // Blocking a group above the field takes its selection in the next frame and keeps clicks from
    // selecting it again.
    group.setInteractable(false);
    frame();
    EXPECT_FALSE(field.isSelected());
    click(0);
    EXPECT_FALSE(field.isSelected());
}

TEST_F(InputFieldTest, cutsCopiesAndPastes) {
    OffscreenScreen screen;
    TemporaryFolder folder;
    Folders folders{{"test", folder / "data"}};
    Secrets secrets(folder / "key");
    Device device("test");
    field.setText("red barn");
    field.select();
    type(Key::left, "control shift");
    type(Key::x, "control");
    EXPECT_EQ(shown(), "red |");
    EXPECT_EQ(device.clipboard(), "barn");
    device.setClipboard("a\x01\x7F\tb\n");
    // Throws away the change told by the cut, so that only the paste is heard below.
    heard();
    type(Key::v, "control");
    EXPECT_EQ(heard(), "changed red a b\n");  // once, and in one line
    type(Key::c, "control");
    EXPECT_EQ(device.clipboard(), "a\x01\x7F\tb\n");  // nothing is selected

    int looked = 0;
    // Refuses everything, so the text never grows and no length limit could end the paste early.
    // The field itself must stop after looking at a small part of the 1,048,576 characters.
    field.setCheck([&](std::string_view, size_t, char32_t) {
        looked++;
        return 0;
    });
    device.setClipboard(std::string(1 << 20, 'x'));
    type(Key::v, "control");
    EXPECT_LT(looked, 20'000) << "more would hold up the game";
}

TEST_F(InputFieldTest, keepsTheCaretInSight) {
    field.select();
    // The caret's distance from the left edge of the box after scrolling. It is in sight from 0 up
    // to the box's width of 200.
    auto caret = [&] { return label.layout().caret(field.caret()).position.x + label.view()->shift.x; };
    std::string text;
    for (int i = 0; i < 60; i++) {
        type("W");
        ASSERT_TRUE(caret() >= 0 && caret() < 200) << i;
    }
    const float shift = label.view()->shift.x;
    type(Key::left);
    // The caret is still inside the box after one step back, so the text must stand still.
    EXPECT_EQ(label.view()->shift.x, shift);  // moves no more than it must
    type(Key::home);
    EXPECT_EQ(label.view()->shift.x, 0);
    type(Key::end);
    field.deselect();
    EXPECT_EQ(label.view()->shift.x, 0);  // shows its beginning
}

TEST_F(InputFieldTest, isAPlainTextWhileItIsNotInteractable) {
    field.select();
    field.setInteractable(false);
    EXPECT_FALSE(field.isSelected());
    // Without a view the label is drawn as any other text, with no scroll or caret of the field's.
    EXPECT_FALSE(label.view());
    label.setText("from elsewhere");
    field.setInteractable(true);
    // The field takes over what the label shows by then and doesn't bring back its old text.
    EXPECT_EQ(field.text(), "from elsewhere");
}

TEST_F(InputFieldTest, copiesHaveNoListeners) {
    auto& copy = *box.object().copy().get<InputField>();
    copy.select();
    type("a");
    EXPECT_EQ(copy.text(), "a");
    // The fixture's listeners hang on the original alone, so typing into the copy leaves the
    // record empty.
    EXPECT_EQ(heard(), "");
}

// Types the other way round: what a field for right-to-left writing needs to replace.
struct BackwardField : InputField {
    // Sends every typed character to the front, through the insert below.
    void appendCharacter(char32_t character) override { insert(0, character); }
    void insert(size_t place, char32_t character) override {
        InputField::insert(place, character);
        // Both ends go to the front together. If the anchor stayed behind, the text between them
        // would be selected and the next letter would replace it.
        setCaret(0);
        setSelectionAnchor(0);
    }
};

TEST_F(InputFieldTest, letsASubclassTypeInAnotherWay) {
    auto& backward = add("backward", canvas.object(), Vec2(0), {200, 40}).object().add<BackwardField>();
    backward.select();
    type("a");
    type("b");
    // "b" lands in front of "a", which shows that typing goes through the overridden methods.
    EXPECT_EQ(backward.text(), "ba");
}

}  // namespace
}  // namespace tessel
