/*
 * Checks a text field by comparing what it was given with what its label draws. For Persian the
 * two differ: field->text() keeps the letters as written, while label().text() holds them joined,
 * in the order of drawing and already broken into lines. Typed input gets one frame for each
 * entry, and the field tells of it through onValueChanged and onSubmit.
 */
#include "display/views/tessel_text_field_jx_object.h"

#include "core/config/static_config.h"
#include "core/localization/localization_manager.h"
#include "display/objects/display_test.h"
#include "display/views/tessel_rich_text_builder.h"
#include "support/test_fonts.h"
#include "tessel/platform/folders.h"
#include "tessel/storage/files.h"
#include "tessel/ui/text.h"

namespace wrenholt {
namespace {

using tessel::Key;
using tessel::Text;

const TextFormat plain(30, "/font/TAHOMA.ttf", Align::UpperLeft, "#865222", HorWrapMode::Wrap);

struct TextFieldTest : DisplayTest {
    tessel::TemporaryFolder folder;
    tessel::TestFonts fonts;
    Ref<TesselTextFieldJXObject> field = addField(plain);
    std::string told;

    // speakPersian() sets this, and a later test would otherwise find it still set.
    ~TextFieldTest() override { GameContext::text = nullptr; }

    Ref<TesselTextFieldJXObject> addField(const TextFormat& format) {
        auto field = IJXObject::make<TesselTextFieldJXObject>("field", format);
        field->setWidth(300);
        field->setHeight(200);
        root->addChild(field);
        return field;
    }
    void speakPersian() {
        tessel::writeFile(folder.path() / "tilvane/settings.json", R"({"defaultClientLocale": "ar_DZ"})");
        const tessel::Folders folders({"test", folder.path(), folder.path()});
        // Asked for only so that it is made while folders exists, since that object ends with this
        // function. The locale written above is ar_DZ, and the tests get Persian digits with it.
        StaticConfig::instance();
        GameContext::text = &LocalizationManager::instance();
    }
    void type(std::string text) {
        input.feedTyped({Key::none, std::move(text)});
        frame();
    }
    void type(Key key, bool control = false) {
        input.feedTyped({key, "", control});
        frame();
    }
    const Text& label() const { return *field->object().get<Text>(); }
};

TEST_F(TextFieldTest, looksAsItsFormatSays) {
    field->setText("10");
    EXPECT_EQ(label().color(), tessel::colorFrom(0x865222));
    const size_t letters = label().mesh().vertices.size();

    TextFormat format = plain;
    format.gradient = {TextGradientStyle::Vertical, 0, "#FF0000", "#0000FF"};
    format.outline = {1, 0, "#00FF00"};
    field->setTextFormat(format);
    const auto& vertices = label().mesh().vertices;
    // The letters and four copies of them for the outline.
    EXPECT_EQ(vertices.size(), letters * 5);
    std::set<uint32_t> colors;
    for (const auto& vertex : vertices)
        colors.insert(vertex.color);
    // Red is in the lowest byte here, so #FF0000 reads 0xFF0000FF and #0000FF reads 0xFFFF0000.
    EXPECT_TRUE(colors.contains(0xFF0000FF) && colors.contains(0xFFFF0000) && colors.contains(0xFF00FF00));

    Ref<IJXObject> clone = field->clone();
    field->setTextFormat(plain);
    EXPECT_EQ(label().mesh().vertices.size(), letters);
    EXPECT_EQ(clone->object().get<Text>()->mesh().vertices.size(), letters * 5);
}

TEST_F(TextFieldTest, letsThePointerThroughUntilSomebodyMayWrite) {
    int clicks = 0;
    Ref<IJXObject> button = addPicture("button", root, {0, 0}, {300, 200});
    button->onMouseClick.add([&] { clicks++; });
    root->addChildAtTop(field);
    click({500, 250});
    EXPECT_EQ(clicks, 1);

    // A listener is enough to make the field writable, so the next click goes to it and no longer
    // to the button below.
    field->onSubmit.add([&](const std::string& text) { told += "submit " + text; });
    click({500, 250});
    EXPECT_EQ(clicks, 1);
    type("Tom <b>");
    EXPECT_EQ(field->text(), "Tom <b>");
    // The typed mark is shown letter by letter instead of making text bold: 4 + 3 = 7.
    EXPECT_EQ(label().layout().glyphs().size(), 7);

    Ref<TesselTextFieldJXObject> clone = field->clone().as<TesselTextFieldJXObject>();
    clone->setActive(false);
    clone->onValueChanged.add([&](const std::string& text) { told += "clone " + text; });
    type(Key::enter);
    // Nothing came from the clone, neither a change nor a second submit.
    EXPECT_EQ(told, "submit Tom <b>");
    field->setInput(false);
    EXPECT_EQ(field->text(), "Tom <b>");
    EXPECT_EQ(clone->text(), "Tom <b>");
}

TEST_F(TextFieldTest, showsPersianAsItIsRead) {
    speakPersian();
    const std::string hello = "سلام";
    // The four letters give three signs, as the second and third join into one.
    field->setText(hello + " 12");
    EXPECT_EQ(field->text(), hello + " 12");
    // The digits, then the letters joined and the last one first.
    EXPECT_EQ(label().text(), "۱۲ ﻡﻼﺳ");

    field->setText("Tom (5)");
    // The digit changes even without a Persian letter, but the order stays.
    EXPECT_EQ(label().text(), "Tom (۵)");
    field->setNotTranslate(true);
    EXPECT_EQ(label().text(), "Tom (5)");
}

TEST_F(TextFieldTest, breaksPersianLinesFromTheirBeginning) {
    speakPersian();
    const std::string first = "مزرعه", last = "خوش";
    field->setText(first + " به مزرعه زیبای ما خوش آمدید و <b>از دیدن " + last + "</b>");
    const auto beginsAndEnds = [&] {
        const std::string& shown = label().text();
        const size_t firstLine = shown.find('\n');
        // A field of its own gives the first word in its joined form. Persian reads from the
        // right, so the first line has to end with that word.
        TesselTextFieldJXObject& word = *addField(plain);
        word.setText(first);
        const std::string firstWord = word.object().get<Text>()->text();
        return firstLine != shown.npos && shown.substr(0, firstLine).ends_with(firstWord);
    };
    EXPECT_TRUE(beginsAndEnds());
    const size_t lines = label().layout().lines().size();
    // Every break is already in the text and the label adds none; if it wrapped the reversed text
    // itself, the end would come out on the first line.
    EXPECT_EQ(lines, 1 + std::ranges::count(label().text(), '\n'));

    field->setWidth(170);
    frame();
    frame();
    EXPECT_TRUE(beginsAndEnds());
    EXPECT_GT(label().layout().lines().size(), lines);
    EXPECT_EQ(label().layout().lines().size(), 1 + std::ranges::count(label().text(), '\n'));
}

TEST_F(TextFieldTest, takesPersianAsItIsTyped) {
    field->onValueChanged.add([&](const std::string& text) { told = text; });
    click({500, 250});
    type("س");
    type("ل");
    type("(");
    EXPECT_EQ(told, "سل(");
    // Reversed and joined, and the bracket is mirrored.
    EXPECT_EQ(label().text(), ")ﻞﺳ");
    // The next letter comes on the left.
    ASSERT_EQ(label().view()->bars.size(), 1);
    EXPECT_LT(label().view()->bars[0].place.position.x, 5);

    // The caret is already at the end of the text, which lies on the left, so this key does not
    // move it and backspace takes the bracket. In Tom the same key goes one letter back.
    type(Key::left);
    type(Key::backspace);
    EXPECT_EQ(told, "سل");
    type(Key::a, true);
    type("Tom");
    type(Key::left);
    type("i");
    EXPECT_EQ(told, "Toim");
    field->setCharacterLimit(4);
    // Toim already has 4 letters, so a fifth is refused.
    type("م");
    EXPECT_EQ(told, "Toim");
}

TEST_F(TextFieldTest, endsWithDotsWhatItHasNoRoomFor) {
    TextFormat format = plain;
    format.verticalWrapMode = VerWrapMode::Ellipsis;
    field->setTextFormat(format);
    // Room for one line at size 30.
    field->setHeight(40);
    const Text& label = *field->object().get<Text>();
    field->setText("Hay");
    EXPECT_EQ(label.text(), "Hay");
    field->setText("Сено для коров, овец и лошадей на всю долгую зиму");
    EXPECT_TRUE(label.text().starts_with("Сено") && label.text().ends_with("…")) << label.text();
    EXPECT_LE(label.preferredWidth(), 300);
}

TEST(TesselRichTextBuilder, nestsItsMarks) {
    // Where marks are combined, the size is outermost, then the colour, and bold is innermost.
    EXPECT_EQ(TesselRichTextBuilder("Left: ")
                  .appendPlain("a", 20)
                  .appendColored("b", "#865222")
                  .appendBoldedText("c")
                  .appendBoldedAndColored("d", "#ff4a20", 30)
                  .asString(),
              "Left: <size=20>a</size><color=#865222>b</color><b>c</b>"
              "<size=30><color=#ff4a20><b>d</b></color></size>");
}

}  // namespace
}  // namespace wrenholt
