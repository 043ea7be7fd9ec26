/*
 * Matches a variable of a request against its declaration, the name with isNamed and the value
 * with allows.
 */
#include "core/commands/variable.h"

#include <algorithm>

#include "tessel/data/numbers.h"
#include "tessel/data/unicode.h"

namespace wrenholt {

using namespace tessel;

bool Variable::isNamed(std::string_view told) const {
    const size_t number = name.find('#');
    if (number == name.npos) return told == name;
    const std::string_view before = name.substr(0, number), after = name.substr(number + 1);
    // At least one character must be left for the "#": with "x#", "x12" leaves "12" for the digit
    // check, while "x" fails here. This also keeps the subtraction below from going under zero.
    if (told.size() <= before.size() + after.size() || !told.starts_with(before) || !told.ends_with(after))
        return false;
    return std::ranges::all_of(told.substr(number, told.size() - before.size() - after.size()),
                               [](char letter) { return letter >= '0' && letter <= '9'; });
}

bool Variable::allows(std::string_view value) const {
    const auto isWithin = [this](double number) { return number >= least && number <= most; };
    if (value.empty() || kind == Kind::unheard) return true;
    // Counted in UTF-16 units, so a letter outside the basic plane counts as two.
    if (kind == Kind::text) return isWithin(static_cast<double>(utf16Length(value)));
    if (kind == Kind::flag) {
        constexpr std::string_view flags[] = {"true", "false", "1", "0"};
        return std::ranges::count(flags, lowerCase(value)) > 0;
    }
    const std::optional<double> number = readNumber<double>(value);
    // A whole number must also read as an int64_t, besides lying within the limits.
    return number && isWithin(*number) && (kind == Kind::decimal || readNumber<int64_t>(value));
}

}  // namespace wrenholt
