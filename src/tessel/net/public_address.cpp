#include "tessel/net/public_address.h"

#include <algorithm>
#include <arpa/inet.h>
#include <array>
#include <cstdint>

namespace tessel {
namespace {

struct Range {
    uint32_t start;
    int bits;
};

// This machine, private networks, and what is no single machine at all.
constexpr Range closedRanges[] = {
    {0x00000000, 8},  {0x0A000000, 8},  {0x64400000, 10}, {0x7F000000, 8},  {0xA9FE0000, 16},
    {0xAC100000, 12}, {0xC0000000, 24}, {0xC0A80000, 16}, {0xC6120000, 15}, {0xE0000000, 3},
};

bool isPublic(uint32_t address) {
    return std::ranges::none_of(
        closedRanges, [=](const Range& range) { return (address ^ range.start) >> (32 - range.bits) == 0; });
}

}  // namespace

bool isPublicAddress(const std::string& address) {
    in_addr old;
    if (inet_pton(AF_INET, address.c_str(), &old) == 1) return isPublic(ntohl(old.s_addr));
    std::array<uint8_t, 16> bytes;
    if (inet_pton(AF_INET6, address.c_str(), bytes.data()) != 1) return false;

    // Three ways to write an address of the old kind, whose number stands at the end or behind the start.
    const auto startsWith = [&](std::initializer_list<uint8_t> start) {
        return std::ranges::equal(start, std::span(bytes).first(start.size()));
    };
    const auto oldAt = [&](size_t place) {
        return uint32_t(bytes[place]) << 24 | bytes[place + 1] << 16 | bytes[place + 2] << 8 |
               bytes[place + 3];
    };
    if (startsWith({0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0xFF, 0xFF}) ||
        startsWith({0, 0x64, 0xFF, 0x9B, 0, 0, 0, 0, 0, 0, 0, 0}))
        return isPublic(oldAt(12));
    if (startsWith({0x20, 0x02})) return isPublic(oldAt(2));
    return bytes[0] >> 5 == 1;
}

}  // namespace tessel
