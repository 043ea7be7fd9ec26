/*
 * Turns texts into numbers and numbers into short texts for labels. The functions keep no state
 * and don't call each other; reading, rounding and grouping of digits is left to tessel. Units are
 * picked from small tables, by letter when reading a length of time and by repeated division when
 * writing a size.
 */
#include "core/data/number_helper.h"

#include "core/localization/localization_manager.h"
#include "tessel/base/errors.h"
#include "tessel/base/log.h"
#include "tessel/data/format.h"
#include "tessel/data/numbers.h"

namespace wrenholt {

int NumberHelper::IntParseWithPersianSymbols(std::string_view text) {
    return tessel::parseNumber<int>(LocalizationManager::PersianToEnglish(text));
}

int64_t NumberHelper::stageLengthToTime(std::string_view text) {
    constexpr int64_t hour = 3'600'000;
    constexpr std::pair<char, int64_t> units[] = {{'s', 1000}, {'m', 60'000}, {'h', hour}, {'d', 24 * hour}};
    int64_t unit = hour;
    std::string number(text);
    // The first letter in the order s, m, h, d that occurs sets the unit and is blanked out before
    // the number is read. Without one the unit stays an hour: "12" gives 43,200,000.
    for (auto [letter, length] : units) {
        if (text.find(letter) == text.npos) continue;
        std::ranges::replace(number, letter, ' ');
        unit = length;
        break;
    }
    std::optional<int> count = tessel::readNumber<int>(number);
    if (!count) tessel::logWarning("'{}' is no length of time", text);
    return count.value_or(0) * unit;
}

std::string NumberHelper::formatToShortForm(int64_t value) {
    if (value <= 999) return std::to_string(value);
    const bool isMillions = value >= 1'000'000;
    // Whole division cuts to tenths: 1,999 gives 19 and "1.9K", 1,050 gives 10 and "1K".
    const int64_t tenths = value / (isMillions ? 100'000 : 100);
    const std::string fraction = tenths % 10 ? fmt::format(".{}", tenths % 10) : "";
    return fmt::format("{}{}{}", tenths / 10, fraction, isMillions ? 'M' : 'K');
}

std::string NumberHelper::sizeSuffix(int64_t bytes, int decimalPlaces) {
    if (decimalPlaces < 0) throw tessel::OutOfRangeError("decimalPlaces");
    constexpr std::string_view SizeSuffixes[] = {"bytes", "KB", "MB", "GB", "TB", "PB", "EB", "ZB"};
    // The sign is put back in the format text below. As a double, even the lowest int64_t has a
    // magnitude.
    double size = std::abs(static_cast<double>(bytes));
    size_t unit = 0;
    // "1,000.0 KB" would be longer than "1.0 MB".
    while (size >= 1024 || (unit > 0 && tessel::roundHalfToEven(size, decimalPlaces) >= 1000)) {
        // 1,048,000 bytes are 1023.4 KB, which is past 1000, and so become "1.0 MB". The largest
        // int64_t ends at 8 EB, so the index stays within the table.
        size /= 1024;
        ++unit;
    }
    // Doubled braces survive the first formatting: this yields "{0:n1} KB", which formatText then
    // fills.
    const std::string form =
        fmt::format("{}{{0:n{}}} {}", bytes < 0 ? "-" : "", decimalPlaces, SizeSuffixes[unit]);
    return tessel::formatText(form, size);
}

double NumberHelper::ConvertRange(double origMin, double origMax, double newMin, double newMax,
                                  double origValue) {
    // Avoids dividing by zero. Values outside the old range are not clamped: 15 of 0 to 10 gives
    // 150 in 0 to 100.
    if (origMin == origMax) return newMin;
    return (newMax - newMin) / (origMax - origMin) * (origValue - origMin) + newMin;
}

}  // namespace wrenholt
