/*
 * Reads and writes numbers with from_chars and to_chars, which know no locale. readNumber and
 * parseNumber share readInto and differ in what they make of its error: nothing, or an exception.
 * Writing goes through shortestText; rounding to some digits and widening a float both work by
 * writing the number and reading that text back.
 */
#include "tessel/data/numbers.h"

#include <charconv>
#include <cmath>
#include <system_error>

#include "tessel/base/errors.h"
#include "tessel/data/unicode.h"

namespace tessel {

namespace {

// Takes a plus sign, which the library doesn't read; "+-5" stays wrong.
std::string_view withoutPlus(std::string_view text) {
    bool hasPlus = text.size() > 1 && text[0] == '+' && text[1] != '-';
    return hasPlus ? text.substr(1) : text;
}

std::string withoutCommas(std::string_view text) {
    std::string result;
    size_t point = text.find('.');
    // Commas go only after the first character and before the point: "1,234.5" becomes "1234.5",
    // while ",5" and "1.2,3" keep theirs and fail later. Without a point, npos is larger than
    // every i.
    for (size_t i = 0; i < text.size(); ++i)
        if (text[i] != ',' || i == 0 || i > point) result += text[i];
    return result;
}

template <class Number>
std::errc readInto(std::string_view text, Number& value) {
    text = withoutPlus(trimmed(text));
    // Stands outside the branch because text may point into it until from_chars is done.
    std::string plain;
    if constexpr (std::is_floating_point_v<Number>) {
        if (text.find(',') != text.npos) text = plain = withoutCommas(text);
        // Also the words "inf" and "nan" are no numbers here.
        if (text.find_first_of("iInN") != text.npos) return std::errc::invalid_argument;
    }
    auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), value);
    // The whole text must be used up: "12px" is invalid although 12 was already written to value.
    // This goes before overflow, so a number too large with letters behind it is invalid, not out
    // of range.
    return end == text.data() + text.size() ? error : std::errc::invalid_argument;
}

template <class Number>
std::string shortestText(Number value) {
    if (value == 0) return "0";  // also for -0
    Number size = std::abs(value);
    char text[64];
    // Plain digits from 0.00001 to below 10^15; beyond that to_chars takes the shorter form, such
    // as 1e+20. The bounds also keep the plain form within 64 characters.
    char* end = size >= Number(1e-5) && size < Number(1e15)
                    ? std::to_chars(text, text + sizeof text, value, std::chars_format::fixed).ptr
                    : std::to_chars(text, text + sizeof text, value).ptr;
    return std::string(text, end);
}

}  // namespace

template <class Number>
std::optional<Number> readNumber(std::string_view text) {
    Number value{};
    if (readInto(text, value) != std::errc()) return std::nullopt;
    return value;
}

template <class Number>
Number parseNumber(std::string_view text) {
    Number value{};
    std::errc error = readInto(text, value);
    if (error == std::errc::result_out_of_range) throw OverflowError("The number is out of range");
    if (error != std::errc()) throw FormatError("The text is not a number");
    return value;
}

// The bodies of the templates are in this file alone, so a type that isn't named here won't link.
template std::optional<int> readNumber(std::string_view);
template std::optional<uint32_t> readNumber(std::string_view);
template std::optional<int64_t> readNumber(std::string_view);
template std::optional<uint64_t> readNumber(std::string_view);
template std::optional<float> readNumber(std::string_view);
template std::optional<double> readNumber(std::string_view);
template int parseNumber(std::string_view);
template uint32_t parseNumber(std::string_view);
template int64_t parseNumber(std::string_view);
template uint64_t parseNumber(std::string_view);
template float parseNumber(std::string_view);
template double parseNumber(std::string_view);

std::optional<uint32_t> readHex(std::string_view text) {
    text = trimmed(text);
    if (text.starts_with("0x") || text.starts_with("0X")) text.remove_prefix(2);
    uint32_t value = 0;
    auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), value, 16);
    if (error != std::errc() || end != text.data() + text.size()) return std::nullopt;
    return value;
}

std::string numberText(float value) {
    return shortestText(value);
}
std::string numberText(double value) {
    return shortestText(value);
}

std::string numberText(double value, int digits) {
    char text[64];
    // One digit stands before the point, hence digits - 1: 1234.5678 with 6 becomes 1.23457e+03,
    // and zeros at the end vanish when it is read back. digits must be at least 1 and fit into
    // text.
    auto end = std::to_chars(text, text + sizeof text, value, std::chars_format::scientific, digits - 1).ptr;
    std::from_chars(text, end, value);
    return numberText(value);
}

double widened(float value) {
    double result = value;
    char text[64];
    auto end = std::to_chars(text, text + sizeof text, value).ptr;
    std::from_chars(text, end, result);
    return result;
}

double roundHalfToEven(double value, int decimals) {
    double scale = std::pow(10, decimals);
    // nearbyint follows the current rounding mode, by default to even: with one decimal, 0.25
    // becomes 2.5, then 2, then 0.2.
    return std::nearbyint(value * scale) / scale;
}
double roundAwayFromZero(double value) {
    // The size of the fraction doesn't matter: 2.1 gives 3 and -2.1 gives -3.
    return value < 0 ? std::floor(value) : std::ceil(value);
}

}  // namespace tessel
