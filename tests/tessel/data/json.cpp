#include "tessel/data/json.h"

#include <gtest/gtest.h>

using tessel::Json;

TEST(Json, readsLeniently) {
    struct Case {
        const char* json;
        int asInt;
        double asDouble;
        bool asBool;
        const char* asText;
    };
    const Case cases[] = {
        {R"(12)", 12, 12, true, "12"},
        {R"(-3.9)", -3, -3.9, true, "-3.9"},
        {R"(0)", 0, 0, true, "0"},
        {R"(100000.0)", 100000, 100000, true, "100000"},
        {R"(9000000000)", 2147483647, 9e9, true, "9000000000"},
        {R"(" 12.5 ")", 12, 12.5, true, " 12.5 "},
        {R"("twelve")", 0, 0, true, "twelve"},
        {R"("")", 0, 0, false, ""},
        {R"(" False ")", 0, 0, false, " False "},
        {R"("TRUE")", 0, 0, true, "TRUE"},
        {R"(true)", 0, 0, true, "True"},
        {R"(false)", 0, 0, false, "False"},
        {R"(null)", 0, 0, false, "null"},
        {R"([1, "a"])", 0, 0, true, R"([1,"a"])"},
        {R"({"b": 1, "a": {}})", 0, 0, true, R"({"b":1,"a":{}})"},
    };
    for (const Case& expected : cases) {
        SCOPED_TRACE(expected.json);
        Json json = Json::parse(expected.json);
        EXPECT_TRUE(json.exists());
        EXPECT_EQ(json.asInt(), expected.asInt);
        EXPECT_EQ(json.asDouble(), expected.asDouble);
        EXPECT_EQ(json.asBool(), expected.asBool);
        EXPECT_EQ(json.asText(), expected.asText);
    }
    EXPECT_EQ(Json::parse("9007199254740993").asLong(), 9007199254740993);
    EXPECT_EQ(Json::parse("\"9007199254740993\"").asLong(), 9007199254740993);
    EXPECT_EQ(Json(1e300).asLong(), INT64_MAX);
}
