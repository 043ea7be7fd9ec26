// Fills the places of a text that translators and definitions write: formatText("{0} of {1:D2}", 3, 7) gives
// "3 of 07". A place may say how to write its value:
//
//     {0:D2}       a whole number with at least two digits
//     {0:F1}       one digit after the point         {0:n1}   the same, with commas between thousands
//     {0:0.00}     two digits after the point        {0:0.}   none
//     {0:HH:mm}    a date, see dateText()
//
// "{{" and "}}" stand for braces. A text with a broken brace, or a place without a value, stays as it is.
#pragma once

#include <array>
#include <concepts>
#include <cstdint>
#include <optional>
#include <span>
#include <string>
#include <string_view>
#include <variant>

#include "tessel/data/dates.h"

namespace tessel {

class FormatValue {
public:
    FormatValue(std::same_as<bool> auto value) : value_(std::string(value ? "True" : "False")) {}
    template <std::integral Integer>
    requires(!std::same_as<Integer, bool>) FormatValue(Integer value) : value_(static_cast<int64_t>(value)) {}
    FormatValue(float value);
    FormatValue(double value) : value_(value) {}
    FormatValue(const char* text) : value_(std::string(text)) {}
    FormatValue(std::string_view text) : value_(std::string(text)) {}
    FormatValue(std::string text) : value_(std::move(text)) {}
    FormatValue(const DateTime& date) : value_(date) {}

    // Nothing for a form that the value doesn't know.
    std::optional<std::string> write(std::string_view form) const;

private:
    std::variant<std::string, int64_t, double, DateTime> value_;
};

std::string formatList(std::string_view text, std::span<const FormatValue> values);

template <class... Values>
std::string formatText(std::string_view text, const Values&... values) {
    return formatList(text, std::array<FormatValue, sizeof...(values)>{FormatValue(values)...});
}

}  // namespace tessel
