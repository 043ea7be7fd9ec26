// Texts as the game shapes them. Case of letters, trimming and characters are in tessel/data/unicode.h,
// filled places in tessel/data/format.h.
#pragma once

#include <cstdint>
#include <span>
#include <string>
#include <string_view>
#include <vector>

namespace wrenholt {

enum class FirstLetter { asItIs, upperCase };

class StringHelper {
public:
    // What a timer shows that has no time to show.
    static constexpr std::string_view STOPPED_TIME = "--:--";

    // "garden_bed" gives "gardenBed", or "GardenBed".
    static std::string toCamelCase(std::string_view text, FirstLetter firstLetter = FirstLetter::asItIs);
    // Up to, and without, `endIndex`; to the end of the text if that lies before the start or behind the
    // text.
    static std::string substringInRange(std::string_view text, size_t startIndex, size_t endIndex);
    // "512B", "1.50KB", "2.00MB".
    static std::string bytesToString(int64_t bytes);
    // The pieces between the commas, without blanks around them. None for an empty text.
    static std::vector<std::string> splitList(std::string_view list);
    static std::string replaceAll(std::string_view text, std::string_view from, std::string_view to);
    // Fills {0}, {1} and so on, but only in a text that has a place for every value.
    static std::string TryFormat(std::string_view formatText, std::span<const std::string> values);
    // Whole words, a line ending with the first one that brings it to `lineLength` letters.
    static std::string createMultiLineString(std::string_view text, size_t lineLength);
    // Without emoji and the like, which the chat's servers don't take.
    static std::string deleteSurrogateSymbol(std::string_view text);
    // None at its ends, and one where there are several.
    static std::string withSingleBlanks(std::string_view text);
};

}  // namespace wrenholt
