// Numbers as definitions, players and labels write them, where that differs from tessel/data/numbers.h.
#pragma once

#include <cstdint>
#include <string>
#include <string_view>

#include "tessel/base/enums.h"

namespace wrenholt {

class NumberHelper {
public:
    // True for "true" in any case of letters, and for nothing else.
    static bool BoolParse(std::string_view text) { return tessel::equalIgnoringCase(text, "true"); }
    // Like parseNumber<int>, with Persian digits too.
    static int IntParseWithPersianSymbols(std::string_view text);

    // How long a stage takes, in milliseconds: "30s", "5m", "8h", "2d", or "12" for hours. Any other text is
    // logged and gives 0.
    static int64_t stageLengthToTime(std::string_view text);

    // "999", "1.5K", "2M": cut, never rounded up.
    static std::string formatToShortForm(int64_t value);
    // "512.0 bytes", "1.5 KB".
    static std::string sizeSuffix(int64_t bytes, int decimalPlaces = 1);

    // Where a value of one range lies in another one. An empty range gives `newMin`.
    static double ConvertRange(double origMin, double origMax, double newMin, double newMax,
                               double origValue);
};

}  // namespace wrenholt
