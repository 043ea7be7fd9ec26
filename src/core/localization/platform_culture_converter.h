// Numbers for people to read, as their device would write them: "2.5" or "2,5".
#pragma once

#include <string>

namespace wrenholt {

class PlatformCultureConverter {
public:
    static std::string toCurrentUiCultureString(double number);
};

}  // namespace wrenholt
