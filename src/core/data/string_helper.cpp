/*
 * Reshapes UTF-8 texts for display, chat and format strings. Each function works on its own, keeps
 * no state and returns new text. Those that deal with letters step through whole characters by
 * tessel's helpers, while the others search for ASCII signs, which never occur inside a longer
 * UTF-8 character.
 */
#include "core/data/string_helper.h"

#include <algorithm>
#include <ranges>

#include "tessel/data/format.h"
#include "tessel/data/unicode.h"

namespace wrenholt {

std::string StringHelper::toCamelCase(std::string_view text, FirstLetter firstLetter) {
    std::string result;
    bool isRaised = firstLetter == FirstLetter::upperCase;
    for (size_t place = 0; place < text.size();) {
        const size_t start = place;
        // nextCharacter moves `place` on, so `start` to `place` spans one whole character, however
        // many bytes it has. Several underscores act as one: "a__b" gives "aB".
        if (tessel::nextCharacter(text, place) == '_') {
            isRaised = true;
            continue;
        }
        const std::string_view letter = text.substr(start, place - start);
        result += isRaised ? tessel::upperCase(letter) : letter;
        isRaised = false;
    }
    return result;
}

std::string StringHelper::substringInRange(std::string_view text, size_t startIndex, size_t endIndex) {
    // substr would throw for a start behind the end.
    if (startIndex >= text.size()) return {};
    // "abcdef" from 2 to 4 gives "cd", from 2 to 1 "cdef".
    return std::string(text.substr(startIndex, endIndex < startIndex ? text.npos : endIndex - startIndex));
}

std::string StringHelper::bytesToString(int64_t bytes) {
    constexpr int64_t kilobyte = 1024, megabyte = 1024 * kilobyte;
    // The magnitude picks the unit and the signed value is printed: -1536 gives "-1.50KB".
    const int64_t size = std::abs(bytes);
    if (size < kilobyte) return fmt::format("{}B", bytes);
    if (size < megabyte) return tessel::formatText("{0:0.00}KB", static_cast<double>(bytes) / kilobyte);
    return tessel::formatText("{0:0.00}MB", static_cast<double>(bytes) / megabyte);
}

std::vector<std::string> StringHelper::splitList(std::string_view list) {
    std::vector<std::string> pieces;
    if (list.empty()) return pieces;
    // Empty pieces are kept: "a,,b" gives three, the middle one empty.
    for (const auto part : std::views::split(list, ','))
        pieces.emplace_back(tessel::trimmed(std::string_view(part.begin(), part.end())));
    return pieces;
}

std::string StringHelper::replaceAll(std::string_view text, std::string_view from, std::string_view to) {
    std::string result;
    // The text is cut behind each match, so what was put in is never searched again: replacing "a"
    // by "aa" ends. `from` must not be empty, since each turn advances by its length.
    for (size_t found; (found = text.find(from)) != text.npos; text.remove_prefix(found + from.size()))
        result.append(text.substr(0, found)).append(to);
    return result.append(text);
}

std::string StringHelper::TryFormat(std::string_view formatText, std::span<const std::string> values) {
    size_t places = 0;
    for (size_t i = 0; i < values.size(); ++i) {
        // Gives "{0}" for 0. Only this plain form counts as a place, not one with a format such as
        // "{0:n1}".
        const std::string place = fmt::format("{{{}}}", i);
        for (size_t at = 0; (at = formatText.find(place, at)) != formatText.npos; at += place.size())
            ++places;
    }
    if (values.empty() || places < values.size()) return std::string(formatText);
    return tessel::formatList(formatText, std::vector<tessel::FormatValue>(values.begin(), values.end()));
}

std::string StringHelper::createMultiLineString(std::string_view text, size_t lineLength) {
    std::string result;
    size_t length = 0;
    while (!text.empty()) {
        const std::string_view word = text.substr(0, text.find(' '));
        // The last word has no blank behind it, hence the limit to what is left.
        text.remove_prefix(std::min(word.size() + 1, text.size()));
        // Several blanks in a row yield empty words, which would otherwise add blanks to the line.
        if (word.empty()) continue;
        (result += word) += ' ';
        // Counted in UTF-16 units and with the blank. For a length of 7, "one two three" reaches 8
        // after "two" and breaks there; "three" makes 6 and gets no break.
        length += tessel::utf16Length(word) + 1;
        if (length < lineLength) continue;
        result += '\n';
        length = 0;
    }
    return result;
}

std::string StringHelper::deleteSurrogateSymbol(std::string_view text) {
    std::string result;
    // nextCharacter advances `place`. Characters from 0x10000 on are those that UTF-16 writes as
    // surrogate pairs.
    for (size_t place = 0; place < text.size();)
        if (char32_t character = tessel::nextCharacter(text, place); character < 0x10000)
            tessel::appendUtf8(result, character);
    return result;
}

std::string StringHelper::withSingleBlanks(std::string_view text) {
    std::string result(tessel::trimmed(text));
    const auto areBlanks = [](char one, char next) { return one == ' ' && next == ' '; };
    // Only pairs of blanks are merged; tabs and line breaks within the text stay.
    result.erase(std::ranges::unique(result, areBlanks).begin(), result.end());
    return result;
}

}  // namespace wrenholt
