/*
 * Builds a TextFormat either from the JSON of a layout or from a few values given in code. The
 * JSON way reads each field by its key and passes numbers for enums through readEnum(), so an odd
 * number in a layout can't become a value outside the enum.
 */
#include "ui/windows/text_format.h"

namespace wrenholt {

using tessel::Json;

namespace {

// The first value for a number that none has.
template <class Enum>
Enum readEnum(const Json& number, Enum last) {
    // The range is checked before the cast. With Wrap (1) as the last, 1 gives Wrap, while 2 and
    // -1 give Overflow. This needs enums that count from 0 without gaps, and a value added at the
    // end must be named as the last in the constructor below.
    const int value = number.asInt();
    return value >= 0 && value <= static_cast<int>(last) ? static_cast<Enum>(value) : Enum();
}

EffectStyle readEffect(const Json& json) {
    return {json["x"].asFloat(), json["y"].asFloat(), json["color"].asText()};
}

}  // namespace

// The spacings are factors, so their fallback is 1: a 0 would take the space away. The braces of
// the gradient fill its members in the order of their declaration.
TextFormat::TextFormat(const Json& json)
    : size(json["size"].asInt()),
      font(json["font"].asText()),
      fontMaterialName(json["fontMaterialName"].asText()),
      align(readEnum(json["align"], Align::CenterGeoAligned)),
      horizontalWrapMode(readEnum(json["horizontalWrapMode"], HorWrapMode::Wrap)),
      verticalWrapMode(readEnum(json["verticalWrapMode"], VerWrapMode::Linked)),
      style(readEnum(json["style"], FontStyle::UpperCase)),
      color(json["color"].asText()),
      gradient{readEnum(json["gradient"]["type"], TextGradientStyle::Horizontal),
               json["gradient"]["offset"].asFloat(), json["gradient"]["startColor"].asText(),
               json["gradient"]["endColor"].asText()},
      outline(readEffect(json["outline"])),
      shadow(readEffect(json["shadow"])),
      resizeTextForBestFit(json["resizeTextForBestFit"].asBool()),
      resizeTextMinSize(json["resizeTextMinSize"].asInt()),
      resizeTextMaxSize(json["resizeTextMaxSize"].asInt()),
      characterSpacing(json["characterSpacing"].orElse(1).asFloat()),
      wordSpacing(json["wordSpacing"].orElse(1).asFloat()),
      lineSpacing(json["lineSpacing"].orElse(1).asFloat()),
      paragraphSpacing(json["paragraphSpacing"].orElse(1).asFloat()) {}

// What isn't passed, such as gradient, outline, shadow and spacings, keeps the defaults of the
// header.
TextFormat::TextFormat(int size, std::string font, Align align, std::string color,
                       HorWrapMode horizontalWrapMode, VerWrapMode verticalWrapMode)
    : size(size),
      font(std::move(font)),
      align(align),
      horizontalWrapMode(horizontalWrapMode),
      verticalWrapMode(verticalWrapMode),
      color(std::move(color)) {}

}  // namespace wrenholt
