// Check sums and digests of bytes.
#pragma once

#include <cstdint>
#include <string>
#include <string_view>

namespace tessel {

// Goes on from the sum of what came before: crc32("6789", crc32("12345")) is crc32("123456789").
uint32_t crc32(std::string_view data, uint32_t before = 0);

// 32 lower-case hexadecimal digits.
std::string md5(std::string_view data);

}  // namespace tessel
