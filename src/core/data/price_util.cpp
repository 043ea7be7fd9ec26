/*
 * Writes a price with its whole part in plain digits and its hundredths in small Unicode digits
 * from one of two tables.
 */
#include "core/data/price_util.h"

#include "tessel/data/numbers.h"

namespace wrenholt {

std::string PriceUtil::processPrice(double price, PriceConvertType convertType) {
    constexpr std::string_view superscripts[] = {"⁰", "¹", "²", "³", "⁴", "⁵", "⁶", "⁷", "⁸", "⁹"};
    constexpr std::string_view subscripts[] = {"₀", "₁", "₂", "₃", "₄", "₅", "₆", "₇", "₈", "₉"};
    const auto& digits = convertType == PriceConvertType::SUPERSTRING_DECIMALS ? superscripts : subscripts;

    // Rounding before the split lets a carry reach the whole part: 4.999 gives 500 hundredths and
    // thus "5".
    const auto hundredths = static_cast<int64_t>(tessel::roundHalfToEven(price * 100));
    std::string result = std::to_string(hundredths / 100);
    // Both digits are written, so 4.5 ends in a small "50".
    if (const int64_t rest = hundredths % 100; rest > 0) (result += digits[rest / 10]) += digits[rest % 10];
    return result;
}

}  // namespace wrenholt
