// How a text field looks, as layouts say it. Code takes the format of a field, changes what it wants and
// gives it back:
//
//     TextFormat format = title->textFormat();
//     format.align = Align::MiddleRight;
//     title->setTextFormat(format);
//
// Colours are texts such as "#865222", with or without an alpha.
#pragma once

#include <string>

#include "tessel/data/json.h"
#include "tessel/font/text_style.h"

namespace wrenholt {

using tessel::Align;
using tessel::FontStyle;

enum class HorWrapMode { Overflow, Wrap };
// All but the first leave out the lines for which there is no room.
enum class VerWrapMode { Overflow, Truncate, Ellipsis, Masking, ScrollRect, Page, Linked };

// From one colour to another: down the text, or from left to right.
struct TextGradientStyle {
    enum Type { Vertical, Horizontal };

    Type type = Vertical;
    float offset = 0;
    std::string startColor;
    std::string endColor;

    bool operator==(const TextGradientStyle&) const = default;
};

// An outline or a shadow: how far it goes beyond the letters.
struct EffectStyle {
    float x = 0;
    float y = 0;
    std::string color;

    bool operator==(const EffectStyle&) const = default;
};

struct TextFormat {
    TextFormat() = default;
    explicit TextFormat(const tessel::Json& json);
    TextFormat(int size, std::string font, Align align, std::string color,
               HorWrapMode horizontalWrapMode = HorWrapMode::Overflow,
               VerWrapMode verticalWrapMode = VerWrapMode::Overflow);

    int size = 0;
    std::string font;  // "/font/TAHOMA.ttf"
    std::string fontMaterialName;
    Align align = Align::UpperLeft;
    HorWrapMode horizontalWrapMode = HorWrapMode::Overflow;
    VerWrapMode verticalWrapMode = VerWrapMode::Overflow;
    FontStyle style = FontStyle::Normal;
    std::string color;
    TextGradientStyle gradient;
    EffectStyle outline;
    EffectStyle shadow;
    // Takes the largest size between the two at which the text fits its field.
    bool resizeTextForBestFit = false;
    int resizeTextMinSize = 0;
    int resizeTextMaxSize = 0;
    // Factors on what is usual.
    float characterSpacing = 1;
    float wordSpacing = 1;
    float lineSpacing = 1;
    float paragraphSpacing = 1;

    bool operator==(const TextFormat&) const = default;
};

}  // namespace wrenholt
