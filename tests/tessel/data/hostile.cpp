// What comes from outside may be cut off, damaged or made to harm. None of it may crash, hang or be taken for
// good.

#include <ctime>
#include <gtest/gtest.h>

#include "tessel/data/dates.h"
#include "tessel/data/gzip.h"
#include "tessel/data/json.h"

using namespace tessel;

static std::string repeated(std::string_view text, int times) {
    std::string result;
    for (int i = 0; i < times; ++i)
        result += text;
    return result;
}

static bool readsJson(const std::string& text) {
    return Json::parse(text).exists();
}
static bool unpacks(const std::string& data) {
    // Allows at most 1 MiB of unpacked data, so a small input cannot fill the memory.
    return gunzip(data, 1 << 20).has_value();
}
static bool readsDate(const std::string& text) {
    return readDate(text).has_value();
}

TEST(HostileInput, isRefusedQuickly) {
    const std::string packed = gzip("some text that is long enough to be packed, packed, packed");
    auto damaged = [&](size_t place) {
        std::string data = packed;
        // Flips four bits of one byte and leaves the length as it is.
        data[place] ^= 0x55;
        return data;
    };
    struct Case {
        // A plain function pointer lets one table hold inputs for all three readers.
        bool (*accepts)(const std::string&);
        std::string input;
    };
    // A million open brackets would exhaust the stack of a reader that calls itself without a
    // limit. The text "1\0" needs its length, or it would end before the zero byte. Gzip data ends
    // with four bytes of checksum and four of length, so the last two damaged cases hit one each,
    // and the 50 million zeros pack small but exceed the limit. Month 257 would pass for January
    // if it were cut to one byte.
    const Case cases[] = {
        {readsJson, ""},
        {readsJson, repeated("[", 1'000'000)},
        {readsJson, repeated("{\"a\":", 1'000'000)},
        {readsJson, R"({"a": 1)"},
        {readsJson, R"({"a": 1} x)"},
        {readsJson, R"({"a" 1})"},
        {readsJson, R"({a: 1})"},
        {readsJson, R"([1, ])"},
        {readsJson, R"(["no end)"},
        {readsJson, R"("\)"},
        {readsJson, R"("\u12)"},
        {readsJson, R"("\ud83d\u1)"},
        {readsJson, R"("\x")"},
        {readsJson, "tru"},
        {readsJson, "-"},
        {readsJson, "nan"},
        {readsJson, std::string("1\0", 2)},
        {readsJson, "<html>"},
        {unpacks, ""},
        {unpacks, "plain text"},
        {unpacks, packed.substr(0, packed.size() / 2)},
        {unpacks, packed.substr(0, packed.size() - 1)},
        {unpacks, damaged(0)},
        {unpacks, damaged(20)},
        {unpacks, damaged(packed.size() - 8)},
        {unpacks, damaged(packed.size() - 4)},
        {unpacks, gzip(std::string(50'000'000, '\0'))},
        {readsDate, ""},
        {readsDate, "2024-02-30"},
        {readsDate, "2024-257-01"},
        {readsDate, "13/13/2024"},
        {readsDate, "2024-01-01 24:00"},
        {readsDate, "2024-01-01 13:00 PM"},
        {readsDate, "2024-01-01T10:00+99:00"},
        {readsDate, "99999999999999999999-01-01"},
        {readsDate, "2024-01-01T10:00+999999999"},
        {readsDate, "999999999-01-01"},
        {readsDate, "1 2 3 4"},
        {readsDate, "Jan Feb 2024"},
        {readsDate, "soon"},
        {readsDate, repeated("1:", 100'000)},
    };
    for (const Case& hostile : cases) {
        // Some inputs have millions of characters, so a failure shows only the first 60.
        SCOPED_TRACE(hostile.input.substr(0, 60));
        // Counts processor time instead of time on the wall, so that a busy machine does not fail
        // the test.
        const std::clock_t start = std::clock();
        EXPECT_FALSE(hostile.accepts(hostile.input));
        EXPECT_LT(std::clock() - start, 3 * CLOCKS_PER_SEC);
    }
}
