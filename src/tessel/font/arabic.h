// Arabic letters for a renderer that draws every character as it stands, from left to right: each letter gets
// the form that joins it to its neighbours, and each line the order in which it is seen. Numbers and foreign
// words keep their own order, brackets turn round, and marks stay around what they mark. Vowel signs go.
//
// Lines without Arabic letters keep their order, and so do lines that have been shaped already.
#pragma once

#include <string>
#include <string_view>

namespace tessel {

enum class Digits { asWritten, hindu };  // hindu: 0 to 9 are written as U+0660 to U+0669

std::string shapeArabic(std::string_view text, Digits digits);

}  // namespace tessel
