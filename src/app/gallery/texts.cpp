// Texts in all languages of the game and in all looks, and fields to type in.
#include "app/gallery/gallery.h"
#include "app/pieces.h"
#include "core/startup/game_context.h"
#include "display/objects/tessel_context.h"
#include "display/views/tessel_image_jx_object.h"
#include "display/views/tessel_rich_text_builder.h"
#include "display/views/tessel_text_field_jx_object.h"

namespace wrenholt {
namespace {

// The starting point for the other formats, which are copies with some fields changed.
const TextFormat plain(32, "/font/TAHOMA.ttf", Align::MiddleLeft, "#4F2D17", HorWrapMode::Wrap);

// Hangs a new field under the parent, the canvas root unless told otherwise, and returns it so
// that the caller can set the text or turn on input.
Ref<TesselTextFieldJXObject> add(const std::string& name, const TextFormat& format, const Vec2& middle,
                                 const Vec2& size,
                                 const Ref<IJXObject>& parent = TesselContext::canvasRoot()) {
    auto field = GameContext::gameObjectProvider->createUITextField(name, format);
    parent->addChild(field);
    field->setPosition(middle.x, middle.y);
    field->setWidth(size.x);
    field->setHeight(size.y);
    return field;
}

// Panel and texts are siblings under the canvas root, so callers add the panel before the texts
// that are to lie on it.
Ref<IJXObject> addPanel(const char* sprite, const Vec2& middle, const Vec2& size) {
    auto panel = IJXObject::make<TesselImageJXObject>("panel");
    panel->SetSprite(spriteOf(sprite));
    TesselContext::canvasRoot()->addChild(panel);
    panel->setPosition(middle.x, middle.y);
    panel->setWidth(size.x);
    panel->setHeight(size.y);
    return panel;
}

void addLanguages() {
    addPanel("window_wood_bg_01_wren_embed", {-480, 0}, {920, 1040});
    const char* texts[] = {
        "The garden needs 3 buckets of water before evening.",
        "Саду нужны 3 ведра воды до вечера.",
        "Der Garten braucht 3 Eimer Wasser, bevor es Abend wird.",
        "Le jardin a besoin de 3 seaux d'eau avant le soir.",
        "Dārzam līdz vakaram vajag 3 spaiņus ūdens.",
        "Il giardino ha bisogno di 3 secchi d'acqua prima di sera.",
        "El jardín necesita 3 cubos de agua antes del anochecer.",
        "夕方までに、庭にはバケツ3杯の水が必要です。（急いでください！）",
        "باغ تا پیش از غروب به ۳ سطل آب نیاز دارد (عجله کنید!)",
    };
    // Nine texts run from 400 down to -400. Each is 90 high in steps of 100, so a text may wrap
    // without touching the next one. A tenth would be centred at -500, and the panel ends at -520.
    float y = 400;
    for (const char* text : texts) {
        add("text", plain, {-480, y}, {720, 90})->setText(text);
        y -= 100;
    }
}

void addLooks() {
    addPanel("window_wood_bg_01_wren_embed", {480, 230}, {920, 580});
    // One format is changed step by step, so whatever is not reset carries over to the next look.
    TextFormat format = plain;
    format.align = Align::MiddleCenter;
    format.font = "/font/Tahoma-Bold-Ex.otf";
    format.size = 46;
    format.gradient = {TextGradientStyle::Vertical, 0, "#FFE978", "#D98F1D"};
    format.outline = {3, 3, "#6E4222"};
    add("gold", format, {480, 430}, {760, 60})->setText("Harvest festival");

    // Font, size and alignment stay as they were for the gold text.
    format.gradient = {TextGradientStyle::Horizontal, 0, "#A8DB55", "#2670A6"};
    // Without this reset the brown outline of the gold text would remain here too.
    format.outline = {};
    format.shadow = {0, -4, "#4F2D1760"};
    add("shadow", format, {480, 360}, {760, 60})->setText("From the meadow to the sea");

    // Starting again from the plain format drops the gradient, the shadow and the bold font
    // together.
    format = plain;
    format.align = Align::MiddleCenter;
    // The parts without a size of their own follow the format at 32; the bold number asks for 50,
    // which the height of 70 leaves room for.
    TesselRichTextBuilder("You still need ")
        .appendBoldedAndColored("12", "#ff4a20", 50)
        .appendPlain(" nails and ")
        .appendColored("3 planks", "#25b0eb")
        .setTo(add("rich", format, {480, 280}, {760, 70}));

    // Both fields have the same box and the same limits of 10 and 60, so only the length of the
    // text makes their letters differ.
    format.resizeTextForBestFit = true;
    format.resizeTextMinSize = 10;
    format.resizeTextMaxSize = 60;
    add("fit", format, {300, 140}, {300, 150})->setText("As large as it fits");
    add("fit", format, {660, 140}, {300, 150})
        ->setText("This one says a good deal more, so its letters have to stay small");
}

void addFields() {
    const char* texts[] = {"Rose Garden", "باغ گل سرخ (۱۲)", ""};
    for (int i = 0; i < 3; i++) {
        // The middles are at -150, -280 and -410. Panels 96 high leave gaps of 34 and begin below
        // the panel of looks, which ends at -60.
        const Vec2 middle(480, -150 - 130.0f * static_cast<float>(i));
        addPanel("bg_load_bar_back", middle, {800, 96});
        TextFormat format = plain;
        format.color = "#FFFBEF";
        // The second text is Persian and runs from right to left, so it begins at the right edge.
        format.align = i == 1 ? Align::MiddleRight : Align::MiddleLeft;
        // A typed line is to stay one line, where the plain format would wrap it.
        format.horizontalWrapMode = HorWrapMode::Overflow;
        auto field = add(fmt::format("field {}", i + 1), format, middle, {700, 50});
        field->setText(texts[i]);
        field->setInput(true);
    }
}

}  // namespace

void showTexts() {
    addLanguages();
    addLooks();
    addFields();
}

}  // namespace wrenholt
