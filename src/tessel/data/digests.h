// Check sums and digests of bytes.
#pragma once

#include <cstdint>
#include <string>
#include <string_view>

namespace tessel {

// Goes on from the sum of what came before: crc32("6789", crc32("12345")) is crc32("123456789").
uint32_t crc32(std::string_view data, uint32_t before = 0);

// In lower-case hexadecimal digits: 32 and 64 of them. Secrets are recognized by their SHA-256.
std::string md5(std::string_view data);
std::string sha256(std::string_view data);

}  // namespace tessel
