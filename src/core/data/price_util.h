// Prices with small digits behind the whole ones, in place of a point.
#pragma once

#include <string>

namespace wrenholt {

enum class PriceConvertType { SUPERSTRING_DECIMALS, SUBSTRING_DECIMALS };

class PriceUtil {
public:
    // 4.99 gives "4" and a raised or lowered "99"; 4 gives "4".
    static std::string processPrice(double price, PriceConvertType convertType);
};

}  // namespace wrenholt
