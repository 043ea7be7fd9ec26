/*
 * Turns texts into typed values, with one template for the number types and a specialization of
 * its own for bool, string and Json.
 */
#include "core/data/value_text.h"

#include "core/data/number_helper.h"
#include "tessel/base/log.h"
#include "tessel/data/json.h"
#include "tessel/data/numbers.h"

namespace wrenholt {

// The text itself may be secret, so it isn't logged.
template <class T>
bool readValue(std::string_view text, T& field) {
    std::optional<T> number = tessel::readNumber<T>(text);
    if (number)
        field = *number;
    else
        tessel::logWarning("A value of {} letters is not the number that it should be", text.size());
    return number.has_value();
}
// The template's body is visible only here, so a further number type needs its own line in this
// list, or its callers don't link.
template bool readValue(std::string_view, int&);
template bool readValue(std::string_view, uint32_t&);
template bool readValue(std::string_view, int64_t&);
template bool readValue(std::string_view, uint64_t&);
template bool readValue(std::string_view, float&);
template bool readValue(std::string_view, double&);

template <>
bool readValue(std::string_view text, bool& field) {
    field = NumberHelper::BoolParse(text);
    return true;
}
template <>
bool readValue(std::string_view text, std::string& field) {
    field = text;
    return true;
}
template <>
bool readValue(std::string_view text, tessel::Json& field) {
    // Parsed into a local first, so that a text without a value leaves the field alone.
    tessel::Json value = tessel::Json::parse(text);
    if (!value.exists()) return false;
    field = std::move(value);
    return true;
}

}  // namespace wrenholt
