/*
 * Checks a hash map that walks through its entries in the order in which their keys were added. A
 * key type that counts its comparisons shows, without measuring time, that lookups stay short even
 * for keys chosen to collide.
 */
#include "tessel/data/ordered_map.h"

#include <gtest/gtest.h>

using namespace tessel;

namespace {

struct CountedKey {
    uint64_t number;

    bool operator==(const CountedKey& other) const {
        comparisons++;
        return number == other.number;
    }
    // Static, so that it counts for all copies of a key and can change within a const comparison.
    static inline int comparisons = 0;
};

}  // namespace

template <>
struct std::hash<CountedKey> {
    // Hands the number on unchanged, so all mixing is left to the map.
    size_t operator()(const CountedKey& key) const { return key.number; }
};

static std::string keysOf(const OrderedMap<std::string, int>& map) {
    std::string keys;
    for (const auto& [key, value] : map)
        keys += key;
    return keys;
}

TEST(OrderedMap, keepsTheOrderOfItsKeys) {
    OrderedMap<std::string, int> map{{"z", 1}, {"a", 2}, {"m", 3}};
    map.set("a", 5);
    map["b"] = 7;
    EXPECT_TRUE(map.remove("z"));
    EXPECT_FALSE(map.remove("z"));
    // A removed key comes back at the end, starting from 0, whereas setting "a" above left it in
    // place.
    map["z"]++;
    EXPECT_EQ(keysOf(map), "ambz");
    EXPECT_EQ(map.at("a"), 5);
    EXPECT_THROW(map.at("x"), MissingKeyError);
    EXPECT_THROW(map.add("a", 1), ArgumentError);
}

TEST(OrderedMap, findsEachOfManyKeys) {
    OrderedMap<int64_t, int> map;
    for (int i = 0; i < 10000; ++i)
        map.add(int64_t(i) << 32, i);
    map.removeIf([](const auto& entry) { return entry.second % 3 == 0; });
    for (int i = 0; i < 10000; ++i) {
        const int* value = map.find(int64_t(i) << 32);
        ASSERT_EQ(value ? *value : 0, i % 3 ? i : 0);
    }
}

// These would meet in one slot if their place followed from a factor that everybody knows, or from low bits.
TEST(OrderedMap, isNotSlowedDownByChosenKeys) {
    constexpr uint64_t undoesTheGoldenRatio = 0xF1DE83E19937733D;
    constexpr int count = 2000;
    for (const uint64_t step : {undoesTheGoldenRatio, uint64_t(1) << 40}) {
        OrderedMap<CountedKey, int> map;
        CountedKey::comparisons = 0;
        for (int i = 0; i < count; i++)
            map.add({i * step}, i);
        // If all keys met in one slot, adding them would take about 2000 * 1999 / 2 comparisons,
        // nearly two million; 40,000 are allowed.
        EXPECT_LT(CountedKey::comparisons, 20 * count);
    }
}
