/*
 * Fills numbered places in a text with values written after their own small forms. formatList()
 * hands the text to fill(), which finds each place and asks its FormatValue to write itself; the
 * kind of value held decides which forms count. A failure anywhere travels up as an empty
 * optional, and formatList() then gives back the text untouched, never half filled.
 */
#include "tessel/data/format.h"

#include <cmath>
#include <fmt/format.h>

#include "tessel/data/numbers.h"

namespace tessel {

namespace {

// Halves go away from zero, also those that no double holds exactly, as 1.005.
std::string fixedText(double value, int decimals) {
    // Steps to the next double away from zero before rounding: 1.005 is stored slightly below
    // itself and would give "1.00", its neighbour gives "1.01". Doubling keeps the sign, and zero
    // stays zero.
    return fmt::format("{:.{}f}", std::nextafter(value, value * 2), decimals);
}

std::string withCommas(std::string_view text) {
    size_t point = std::min(text.find('.'), text.size());
    std::string result;
    for (size_t i = 0; i < text.size(); ++i) {
        // A comma goes where the digits left before the point are a multiple of three: in
        // "1234567.89" the point is at 7, so before positions 1 and 4. The test for the minus
        // keeps "-123" from becoming "-,123".
        bool isThousand = i > 0 && i < point && text[i - 1] != '-' && (point - i) % 3 == 0;
        if (isThousand) result += ',';
        result += text[i];
    }
    return result;
}

std::optional<std::string> writeNumber(double value, std::string_view form) {
    if (form.starts_with("0.") && form.find_first_not_of('0', 2) == form.npos)
        return fixedText(value, static_cast<int>(form.size()) - 2);
    // The form must not be empty here, as substr(1) would throw; write() sees to that. A letter
    // alone means two decimals, and a tail that is no number becomes -1 and is refused below.
    int decimals = readNumber<int>(form.substr(1)).value_or(form.size() == 1 ? 2 : -1);
    if (decimals < 0 || decimals > 99) return std::nullopt;
    switch (form[0]) {
        case 'F':
        case 'f':
            return fixedText(value, decimals);
        case 'N':
        case 'n':
            return withCommas(fixedText(value, decimals));
        default:
            return std::nullopt;
    }
}

std::optional<std::string> writeWhole(int64_t value, std::string_view form) {
    if (form[0] != 'D' && form[0] != 'd') return writeNumber(static_cast<double>(value), form);
    int digits = readNumber<int>(form.substr(1)).value_or(form.size() == 1 ? 1 : -1);
    if (digits < 0 || digits > 99) return std::nullopt;
    // The width counts the minus sign as well, so a negative number gets one more: -7 with "D2" is
    // "-07".
    return fmt::format("{:0{}}", value, digits + (value < 0 ? 1 : 0));
}

// The text with its places filled, or nothing if there is something wrong with it.
std::optional<std::string> fill(std::string_view text, std::span<const FormatValue> values) {
    std::string result;
    for (size_t at = 0; at < text.size();) {
        char letter = text[at++];
        if (letter != '{' && letter != '}') {
            result += letter;
        } else if (at < text.size() && text[at] == letter) {
            result += letter;
            ++at;
        } else {
            size_t end = text.find('}', at);
            if (letter == '}' || end == text.npos) return std::nullopt;
            std::string_view place = text.substr(at, end - at);
            // Only the first colon divides, so "0:HH:mm" is value 0 with the form "HH:mm". Without
            // a colon the form is empty, and the value is written in its default way.
            size_t colon = std::min(place.find(':'), place.size());
            auto index = readNumber<uint32_t>(place.substr(0, colon));
            if (!index || *index >= values.size()) return std::nullopt;
            auto written = values[*index].write(place.substr(std::min(colon + 1, place.size())));
            if (!written) return std::nullopt;
            result += *written;
            at = end + 1;
        }
    }
    return result;
}

}  // namespace

// A plain conversion to double would bring out the float's rounding error, showing 0.1f as
// 0.10000000149011612.
FormatValue::FormatValue(float value) : value_(widened(value)) {}

std::optional<std::string> FormatValue::write(std::string_view form) const {
    // A text ignores its form, whatever that says.
    if (auto* text = std::get_if<std::string>(&value_)) return *text;
    if (auto* date = std::get_if<DateTime>(&value_))
        return form.empty() ? dateText(*date) : dateText(*date, form);
    if (auto* whole = std::get_if<int64_t>(&value_))
        return form.empty() ? numberText(*whole) : writeWhole(*whole, form);
    double number = std::get<double>(value_);
    return form.empty() ? numberText(number) : writeNumber(number, form);
}

std::string formatList(std::string_view text, std::span<const FormatValue> values) {
    return fill(text, values).value_or(std::string(text));
}

}  // namespace tessel
