/*
 * Checks the Json value from reading to writing. Reading is lenient: a value converts to whatever
 * type is asked for, and [] leads through missing members to a value that does not exist. Changes
 * go through set, add and child, of which child creates what is not there yet. Copies are
 * independent of each other, and members keep the order in which they were added.
 */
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
    // Numbers are cut toward zero, so -3.9 gives -3, and 9000000000 is held at the largest int.
    // Texts are read as numbers despite blanks around them, but asText keeps the blanks. As a
    // bool, 0 is true; what counts as false here is null, false, the empty text and the word
    // "false" in any case.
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
    // This is 2^53 + 1, which a double cannot hold, so whole numbers must not pass through one,
    // not even when they stand in a text.
    EXPECT_EQ(Json::parse("9007199254740993").asLong(), 9007199254740993);
    EXPECT_EQ(Json::parse("\"9007199254740993\"").asLong(), 9007199254740993);
    EXPECT_EQ(Json(1e300).asLong(), INT64_MAX);
}

TEST(Json, readsWhatIsMissingAsNothing) {
    const Json json = Json::parse(R"({"a": null, "list": [1]})");
    EXPECT_TRUE(json.has("a"));
    EXPECT_FALSE(json.has("b"));

    Json missing = json["b"]["c"][7];
    EXPECT_FALSE(missing.exists());
    EXPECT_EQ(missing.asInt(), 0);
    EXPECT_FALSE(missing.asBool());
    EXPECT_EQ(missing.asText(), "");
    EXPECT_EQ(missing.size(), 0u);
    EXPECT_EQ(missing.orElse(5).asInt(), 5);
    EXPECT_FALSE(json["list"][-1].exists());
    // On an object the number is looked up as the name "0"; by position it would find "a".
    EXPECT_EQ(Json::parse(R"({"7": "a", "0": "b"})")[0].asText(), "b");
    // Looking for "b" above must not have added it.
    EXPECT_EQ(json.write(), R"({"a":null,"list":[1]})");
}

TEST(Json, buildsAndChanges) {
    Json json =
        Json::object({{"id", 7}, {"tags", Json::array({"new", 2.5, true, nullptr})}, {"volume", 0.1f}});
    json.set("name", "line\n\"\x01\"");
    // Setting a name that is there keeps its place, so id stays in front.
    json.set("id", 8);
    json.child("place").set("x", 3);
    // The first add turns the new child into an array.
    json.child("place").child("floor").add(-1);
    json.remove("volume");
    EXPECT_EQ(json.write(), R"({"id":8,"tags":["new",2.5,true,null],"name":"line\n\"\u0001\"",)"
                            R"("place":{"x":3,"floor":[-1]}})");
    EXPECT_EQ(Json::parse(json.write()), json);
    EXPECT_EQ(Json::array(std::vector<std::string>{"a", "b"}).write(), R"(["a","b"])");
    // Written with the fewest digits that give the same float; widened to a double it would be
    // 0.10000000149011612.
    EXPECT_EQ(Json(0.1f).write(), "0.1");
}

TEST(Json, keepsCopiesApart) {
    Json settings = Json::parse(R"({"sound": {"volume": 1}})");
    Json sound = settings["sound"];
    settings.child("sound").set("volume", 2);
    sound.set("muted", true);
    EXPECT_EQ(settings.write(), R"({"sound":{"volume":2}})");
    EXPECT_EQ(sound.write(), R"({"volume":1,"muted":true})");

    // Stores a copy of the state before this call, so no circle arises and the inner one has no
    // "self".
    settings.set("self", settings);
    EXPECT_EQ(settings["self"]["self"].exists(), false);
}

TEST(Json, iterates) {
    Json json = Json::parse(R"({"z": 1, "a": 2, "m": 3, "z": 4})");
    std::string seen;
    // The loop walks over the members as they were at its start, or the names added in it would
    // turn up in seen. Of the two entries for z, the first gives the place and the last the value.
    for (const auto& [name, value] : json.members()) {
        seen += name + value.asText();
        json.set(name + name, 0);
    }
    EXPECT_EQ(seen, "z4a2m3");

    int sum = 0;
    // Before C++23 the parsed whole is destroyed before the loop begins, so the list must keep its
    // own contents alive.
    for (const Json& value : Json::parse(R"({"list": [1, 2, 3]})")["list"])
        sum += value.asInt();
    EXPECT_EQ(sum, 6);
    for (const char* text : {"[1]", "{}", "7"}) {
        auto none = Json::parse(text).members();
        EXPECT_EQ(none.begin(), none.end());
    }
}

TEST(Json, readsWhatIsWrittenInUnusualWays) {
    EXPECT_EQ(Json::parse("\xEF\xBB\xBF [ 1 , 2 ] \r\n").write(), "[1,2]");
    EXPECT_EQ(Json::parse(R"("\u00e9\ud83d\ude00\/\t")").asText(), "é😀/\t");
    EXPECT_EQ(Json::parse("\"two\nlines\"").asText(), "two\nlines");
    // Half of a surrogate pair has no character of its own, so each lone one becomes U+FFFD.
    EXPECT_EQ(Json::parse(R"("\ud83dx \ude00")").asText(), "\uFFFDx \uFFFD");
    // Too large for a double, and JSON has no way to write infinity, so it reads as 0.
    EXPECT_EQ(Json::parse("[1e999, 1]").write(), "[0,1]");
}
