// Numbers, colours, filled places, scripts and codes: everything that turns a text into something else.

#include <gmock/gmock.h>

#include "tessel/base/errors.h"
#include "tessel/data/coding.h"
#include "tessel/data/digests.h"
#include "tessel/data/format.h"
#include "tessel/data/gzip.h"
#include "tessel/data/html_color.h"
#include "tessel/data/numbers.h"
#include "tessel/data/random.h"
#include "tessel/data/unicode.h"

using namespace tessel;

TEST(Numbers, areReadWhole) {
    // Blanks around the number and a plus sign are allowed. Commas between digits are skipped for
    // floating types only, so "1,5" is no int.
    EXPECT_EQ(readNumber<int>(" +42\t"), 42);
    EXPECT_EQ(readNumber<float>("1,234.5e1"), 12345);
    EXPECT_EQ(readNumber<double>("-.5"), -0.5);
    EXPECT_EQ(readHex("0xfF"), 255u);
    for (const char* text : {"", "4 2", "42a", "1.5", "1,5", "+-5", "99999999999"})
        EXPECT_EQ(readNumber<int>(text), std::nullopt) << text;
    for (const char* text : {"", "inf", "nan", "1.2.3", ",5", "1e999"})
        EXPECT_EQ(readNumber<double>(text), std::nullopt) << text;
    // Where readNumber gives nothing, parseNumber throws, and it tells what is no number from what
    // does not fit.
    EXPECT_THROW(parseNumber<int>("x"), FormatError);
    EXPECT_THROW(parseNumber<int>("99999999999"), OverflowError);
}

TEST(Numbers, areWrittenShort) {
    EXPECT_EQ(numberText(0.1f), "0.1");
    EXPECT_EQ(numberText(16777216.0f), "16777216");
    EXPECT_EQ(numberText(-0.0), "0");
    EXPECT_EQ(numberText(100000.0), "100000");
    EXPECT_EQ(numberText(0.1 + 0.2), "0.30000000000000004");
    // The second argument limits the significant digits, not the decimals: with 7 of them,
    // 12345678 becomes 12345680.
    EXPECT_EQ(numberText(0.1 + 0.2, 7), "0.3");
    EXPECT_EQ(numberText(12345678, 7), "12345680");
}

TEST(Numbers, areRoundedByName) {
    EXPECT_EQ(roundHalfToEven(2.5), 2);
    EXPECT_EQ(roundHalfToEven(-1.5), -2);
    // 0.125 is exact in binary and therefore a true half, which goes to the even 0.12.
    EXPECT_EQ(roundHalfToEven(0.125, 2), 0.12);
    // Goes outward for any fraction, not just from a half.
    EXPECT_EQ(roundAwayFromZero(-2.1), -3);
}

TEST(FormatText, fillsPlaces) {
    // Doubled braces stand for one, so the last part is a brace, the place {1} and another brace.
    EXPECT_EQ(formatText("{1} of {0}, {{{1}}}", 7, "three"), "three of 7, {three}");
    EXPECT_EQ(formatText("{0}:{1:D2}:{2:d2}", 1, 5, -5), "1:05:-05");
    EXPECT_EQ(formatText("{0:F1} {0:F0} {0:0.00} {0:0.}", 1.25), "1.3 1 1.25 1");
    EXPECT_EQ(formatText("{0:n1} {1:n0}", 1234567.25, -123456), "1,234,567.3 -123,456");
    // The double nearest to 1.005 lies just below it, so rounding its exact value would give 1.00.
    // Rounding has to start from the short decimal form.
    EXPECT_EQ(formatText("{0:F2} {1}", 1.005, 0.1f), "1.01 0.1");
    EXPECT_EQ(formatText("{0:HH':'mm} {1}", DateTime{2024, 1, 31, 9, 5}, true), "09:05 True");
}

// One broken place leaves the whole text as it is: "{0} {1}" keeps its {0} too, as only one
// argument is given.
TEST(FormatText, leavesBrokenTextsAlone) {
    for (const char* text :
         {"{", "}", "{0", "{0} {1}", "{x}", "{-1}", "{}", "{0:Q}", "{0:D999999999}", "a } {0}"})
        EXPECT_EQ(formatText(text, 5), text);
}

TEST(Unicode, countsAndConverts) {
    // The emoji lies beyond U+FFFF and takes two units, the other three characters one each.
    EXPECT_EQ(utf16Length("aé漢😀"), 5u);
    EXPECT_EQ(toUtf8(toUtf16("aé漢😀")), "aé漢😀");
    EXPECT_EQ(toUtf8(toUtf16("😀").substr(1)), "\uFFFD");
    // The stray byte gives one replacement, and the character cut off after two bytes gives one,
    // not two.
    EXPECT_EQ(toUtf8(toUtf16("a\xFF\xE6\xBC")), "a\uFFFD\uFFFD");
}

TEST(Unicode, knowsAllScripts) {
    // Letters change one for one, so ß stays instead of becoming SS.
    EXPECT_EQ(upperCase("straße дом éa"), "STRAßE ДОМ ÉA");
    EXPECT_EQ(lowerCase("ΔΟΜ ДОМ I"), "δομ дом i");
    EXPECT_EQ(trimmed("\u00A0\u3000 a b \n"), "a b");
    EXPECT_EQ(trimmed(" \t"), "");
    EXPECT_TRUE(isPunctuation(U'。') && !isPunctuation(U'a') && isControl(U'\x07'));
}

TEST(HtmlColor, isReadAndWritten) {
    struct Case {
        const char* text;
        const char* written;
    };
    // Short forms double each digit, so #F808 becomes #FF880088, and without an alpha the colour
    // is opaque.
    for (auto [text, written] : {Case{"#f80", "#FF8800FF"},
                                 {"#F808", "#FF880088"},
                                 {"#12aBcd", "#12ABCDFF"},
                                 {"#12345678", "#12345678"},
                                 {"Red", "#FF0000FF"}})
        EXPECT_EQ(htmlText(readHtmlColor(text).value_or(Color{0, 0, 0, 0})), written);
    for (const char* text : {"", "#", "123456", "#12345", "#0x1234", "#ggg", "reddish"})
        EXPECT_FALSE(readHtmlColor(text)) << text;
}

TEST(Coding, goesBothWays) {
    std::string bytes;
    for (int i = 0; i < 256; ++i)
        bytes += static_cast<char>(i);
    // The sizes 1 to 3 cover every remainder of Base64's groups of three bytes, and 256 covers
    // every byte value.
    for (size_t size : {0, 1, 2, 3, 256}) {
        std::string part = bytes.substr(0, size);
        EXPECT_EQ(fromBase64(toBase64(part)), part);
        EXPECT_EQ(percentDecoded(percentEncoded(part)), part);
        EXPECT_EQ(gunzip(gzip(part)), part);
    }
    EXPECT_EQ(toBase64("any carnal"), "YW55IGNhcm5hbA==");
    EXPECT_EQ(percentEncoded("a b&é~"), "a%20b%26%C3%A9~");
    // A percent sign without two hex digits behind it stays as it is.
    EXPECT_EQ(percentDecoded("100%, %4, %41%"), "100%, %4, A%");
    for (const char* text : {"YQ", "YQ=", "Y===", "Y=Q=", "Y-Q=", "{\"a\":1}="})
        EXPECT_FALSE(fromBase64(text)) << text;
    EXPECT_THAT(makeGuid(), testing::MatchesRegex("[0-9a-f]{8}(-[0-9a-f]{4}){3}-[0-9a-f]{12}"));
}

TEST(Random, reachesAllNumbersAndNoOther) {
    int drawn[3] = {};
    for (int i = 0; i < 1000; ++i)
        ++drawn[randomInt(-1, 2) + 1];
    EXPECT_TRUE(drawn[0] && drawn[1] && drawn[2]);
    EXPECT_EQ(randomInt(5, 5), 5);
}

TEST(Gzip, unpacksJoinedPieces) {
    EXPECT_EQ(gunzip(gzip("one ") + gzip("two")), "one two");
}

TEST(Digests, matchKnownOnes) {
    EXPECT_EQ(crc32("123456789"), 0xCBF43926u);
    // The second argument carries on from an earlier checksum, so a text can be summed in pieces.
    EXPECT_EQ(crc32("6789", crc32("12345")), 0xCBF43926u);
    EXPECT_EQ(md5("abc"), "900150983cd24fb0d6963f7d28e17f72");
    EXPECT_EQ(sha256("abc"), "ba7816bf8f01cfea414140de5dae2223b00361a396177a9cb410ff61f20015ad");
}
