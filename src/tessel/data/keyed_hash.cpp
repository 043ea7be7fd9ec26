/*
 * Turns texts and numbers into 64-bit hashes under a random key, drawn at the first call and kept
 * for the life of the process. The values differ from run to run, so they must not be stored or
 * compared across processes. Texts pass through SipState eight bytes at a time, numbers through
 * two multiplications.
 */
#include "tessel/data/keyed_hash.h"

#include <bit>
#include <cstring>
#include <random>

namespace tessel {
namespace {

struct HashKey {
    HashKey() {
        std::random_device source;
        for (uint64_t* part : {&first, &second, &factor})
            *part = uint64_t(source()) << 32 | source();
        // Multiplying by an odd factor can be undone modulo 2^64, so different numbers keep
        // different products; an even one would lose the highest bit.
        factor |= 1;
    }

    uint64_t first, second, factor;
};

const HashKey& hashKey() {
    static const HashKey key;
    return key;
}

struct SipState {
    void round() {
        a += b;
        b = std::rotl(b, 13) ^ a;
        a = std::rotl(a, 32);
        c += d;
        d = std::rotl(d, 16) ^ c;
        a += d;
        d = std::rotl(d, 21) ^ a;
        c += b;
        b = std::rotl(b, 17) ^ c;
        c = std::rotl(c, 32);
    }
    void add(uint64_t word) {
        d ^= word;
        round();
        a ^= word;
    }

    uint64_t a, b, c, d;
};

}  // namespace

uint64_t keyedHash(std::string_view text) {
    const HashKey& key = hashKey();
    SipState state{key.first ^ 0x736f6d6570736575, key.second ^ 0x646f72616e646f6d,
                   key.first ^ 0x6c7967656e657261, key.second ^ 0x7465646279746573};
    // The length fills the top byte and at most seven left-over bytes lie below it, so "a" and "a"
    // with a zero byte behind it differ.
    uint64_t last = uint64_t(text.size()) << 56;
    for (; text.size() >= 8; text.remove_prefix(8)) {
        uint64_t word;
        std::memcpy(&word, text.data(), 8);
        state.add(word);
    }
    for (size_t i = 0; i < text.size(); i++)
        last |= uint64_t(uint8_t(text[i])) << (8 * i);
    state.add(last);
    state.c ^= 0xff;
    for (int i = 0; i < 3; i++)
        state.round();
    return state.a ^ state.b ^ state.c ^ state.d;
}

// One product alone would keep even distances between numbers, and some factors make them very short.
uint64_t keyedHash(uint64_t number) {
    const HashKey& key = hashKey();
    const uint64_t product = (number ^ key.first) * key.factor;
    return (product ^ product >> 32) * key.factor;
}

}  // namespace tessel
