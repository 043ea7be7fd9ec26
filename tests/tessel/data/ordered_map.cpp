#include "tessel/data/ordered_map.h"

#include <gtest/gtest.h>

using namespace tessel;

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
