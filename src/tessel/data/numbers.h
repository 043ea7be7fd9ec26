// Numbers to and from text, alike on every machine: a decimal point, never the user's locale. And the ways
// of rounding, by name.
#pragma once

#include <concepts>
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

namespace tessel {

// The number that a text holds: int, uint32_t, int64_t, uint64_t, float or double. White space around it does
// not matter; numbers with a fraction may have commas between their digits and an exponent. Nothing for any
// other text, and for a number that the type can't hold.
template <class Number>
std::optional<Number> readNumber(std::string_view text);

// The same for a text that must be a number: throws FormatError or OverflowError.
template <class Number>
Number parseNumber(std::string_view text);

// "ff", "0xFF".
std::optional<uint32_t> readHex(std::string_view text);

// The shortest text that reads back as the same number.
std::string numberText(float value);
std::string numberText(double value);
std::string numberText(std::integral auto value) {
    return std::to_string(value);
}
// With at most so many digits that count: 1234.5678 with 6 gives "1234.57".
std::string numberText(double value, int digits);

// The double that is written like the float: 0.1 for 0.1f, where a plain conversion gives 0.10000000149.
double widened(float value);

double roundHalfToEven(double value, int decimals = 0);
double roundAwayFromZero(double value);

}  // namespace tessel
