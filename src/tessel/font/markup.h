// Marks inside a text that change how parts of it look: <size=30>, <color=#25b0eb>, <b>, each ended by
// </size>, </color>, </b>, one within the other. What is no such mark is text like any other.
#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "tessel/math/color.h"

namespace tessel {

// A stretch of text that looks alike, by its bytes.
struct MarkedPart {
    size_t begin = 0;
    size_t end = 0;
    std::optional<float> size;
    std::optional<Color> color;
    bool bold = false;
};

// The parts without the marks between them.
std::vector<MarkedPart> readMarkup(std::string_view text);

// The marks that make a text look so, and those that end it.
std::string startMarks(const MarkedPart& look);
std::string endMarks(const MarkedPart& look);

// The same text with marks that have no effect, for whatever players typed.
std::string escapeMarkup(std::string_view text);

}  // namespace tessel
