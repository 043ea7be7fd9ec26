/*
 * Sorts by a 64-bit key with one counting pass per byte, lowest byte first. Each pass keeps the
 * order of equal digits, so what the lower bytes decided survives the passes for the higher ones.
 */
#include "tessel/gfx/draw_order.h"

#include <array>

namespace tessel {

void sortByKey(std::vector<Ordered>& pieces, std::vector<Ordered>& scratch) {
    constexpr int bytes = sizeof(Ordered::key);
    std::array<std::array<uint32_t, 256>, bytes> places = {};
    for (const Ordered& one : pieces)
        for (int byte = 0; byte < bytes; byte++)
            places[byte][one.key >> (8 * byte) & 0xFF]++;

    scratch.resize(pieces.size());
    for (int byte = 0; byte < bytes; byte++) {
        const auto digit = [byte](const Ordered& one) { return one.key >> (8 * byte) & 0xFF; };
        std::array<uint32_t, 256>& place = places[byte];
        // Most bytes of most keys are the same for all.
        if (pieces.empty() || place[digit(pieces[0])] == pieces.size()) continue;
        // Counts become first places: 2, 0, 3 turn into 0, 2, 2, and next ends at 5.
        uint32_t next = 0;
        for (uint32_t& count : place)
            next += std::exchange(count, next);
        for (const Ordered& one : pieces)
            scratch[place[digit(one)]++] = one;
        pieces.swap(scratch);
    }
}

}  // namespace tessel
