/*
 * Pins down the small data helpers at their edges: empty, missing, mistyped, overflowing and oddly
 * ordered input. The tests share two small types but no objects, so they can run in any order.
 * Inside a test the steps often build on what earlier ones left behind, as with the variables, the
 * board and the late value, and a new step in the middle can change what later lines expect.
 */
#include <gtest/gtest.h>

#include "core/data/array_helper.h"
#include "core/data/as3_array.h"
#include "core/data/distance_helper.h"
#include "core/data/json_extensions.h"
#include "core/data/late.h"
#include "core/data/math_helper.h"
#include "core/data/number_helper.h"
#include "core/data/parameters_collection.h"
#include "core/data/price_util.h"
#include "core/data/random_helper.h"
#include "core/data/safe_string.h"
#include "core/data/string_helper.h"
#include "core/data/tp_sheet_parser.h"
#include "core/data/url_helper.h"
#include "core/data/url_variables.h"
#include "tessel/base/errors.h"

using namespace wrenholt;
using tessel::Json;

TEST(URLVariables, keepOrderAndIgnoreNulls) {
    // Null is not a value here. The entry "none" is never stored, and setting id to null later
    // leaves the 8 in place instead of removing it.
    URLVariables variables{{"id", 7}, {"isNew", true}, {"none", nullptr}};
    variables.set("id", 8);
    variables.set("id", Json());
    // Written as a query, a blank becomes %20 and the accented letter its two UTF-8 bytes, %C3%A9.
    // The separators & and = are escaped too, or the value would fall apart when read back.
    variables.set("text", "a b&c=\u00E9");
    EXPECT_EQ(variables.toString(), "id=8&isNew=True&text=a%20b%26c%3D%C3%A9");
    EXPECT_EQ(variables["missing"], "");
    EXPECT_EQ(variables.size(), 3u);
    EXPECT_EQ(variables.get("id", 1), 8);
    // The stored text is no number, so the fallback 1 comes back.
    EXPECT_EQ(variables.get("text", 1), 1);
    EXPECT_EQ(variables.getItemOrDefault("none", "x"), "x");
    EXPECT_EQ(URLVariables(variables.toJson()), variables);
    // Reading a query is lenient. "c" has no sign of equality, "d=1=2" has two, and the piece
    // between the two & is empty, so all three are dropped. "e=" is kept as an empty text. The
    // second a replaces the first, and its broken escape %zz stays as written.
    EXPECT_EQ(URLVariables::fromQuery("a=1&b=x%20y&c&d=1=2&&e=&a=%zz").toJson().write(),
              R"({"a":"%zz","b":"x y","e":""})");
}

// Being trackable lets a parameter notice that its object is gone.
struct Building : tessel::Trackable {};
// A derived type, to tell a lookup by the base from a lookup by a type the object does not have.
struct Factory : Building {};

TEST(ParametersCollection, givesWhatIsOfTheRightType) {
    ParametersCollection parameters{{"quantity", 3u}, {"name", "rose"}, {"isNew", true}, {"share", 0.5f}};
    EXPECT_EQ(parameters.get("quantity", 1), 3);
    // A number is not turned into a bool: the 3 gives the fallback false, not true. Between kinds
    // of numbers it does convert, as the unsigned 3 read as an int shows.
    EXPECT_EQ(parameters.get("quantity", false), false);
    EXPECT_EQ(parameters.get("name"), "rose");
    EXPECT_EQ(parameters.get("name", 4), 4);
    EXPECT_EQ(parameters.get("share", 1.0), 0.5);
    EXPECT_TRUE(parameters.get<bool>("isNew"));
    EXPECT_EQ(parameters.get("other", "none"), "none");

    auto factory = std::make_unique<Factory>();
    Building building;
    parameters.set("target", factory.get());
    parameters.set("place", tessel::Handle<Building>(building));
    EXPECT_EQ(parameters.get<Building*>("target"), factory.get());
    // The place holds a plain Building, so asking for a Factory gives null rather than a pointer
    // of the wrong type.
    EXPECT_EQ(parameters.get<Factory*>("place"), nullptr);

    ParametersCollection same = parameters;
    EXPECT_EQ(parameters, same);
    // The copy has its own entries, so changing it leaves the first collection alone and the two
    // differ.
    same.set("target", &building);
    EXPECT_FALSE(parameters == same);

    // The collection does not own its targets. Once the factory is destroyed the entry reads as
    // null instead of leaving a dangling pointer.
    factory.reset();
    EXPECT_EQ(parameters.get<Building*>("target"), nullptr);
}

TEST(NumberHelper, writesAndReadsAsTheGameDoes) {
    // Tenths are cut off, not rounded: 1999 gives 1.9K, and 999'999 gives 999.9K rather than
    // 1000K. A tenth of zero is left out, so 1050 is 1K. Negative numbers are not shortened.
    const std::pair<int64_t, const char*> shortForms[] = {
        {-5000, "-5000"}, {999, "999"},     {1000, "1K"},        {1050, "1K"},      {1999, "1.9K"},
        {4100, "4.1K"},   {12345, "12.3K"}, {999'999, "999.9K"}, {1'000'000, "1M"}, {2'550'000, "2.5M"},
    };
    for (auto [value, text] : shortForms)
        EXPECT_EQ(NumberHelper::formatToShortForm(value), text);

    // The results are milliseconds. A number without a unit counts as hours, so 12 gives 12 *
    // 3'600'000 = 43'200'000. Text with two parts is not understood and gives 0, as empty text
    // does.
    const std::pair<const char*, int64_t> lengths[] = {
        {"30s", 30'000}, {"5m", 300'000}, {"8h", 28'800'000}, {"30d", 2'592'000'000}, {" 12 ", 43'200'000},
        {"1h 5m", 0},    {"", 0},
    };
    for (auto [text, time] : lengths)
        EXPECT_EQ(NumberHelper::stageLengthToTime(text), time) << text;

    // Units step by 1024. 1'048'064 is 1023.5 KB and is already written as 1.0 MB, while 1023
    // stays in bytes. INT64_MIN has no positive counterpart in 64 bits, so simply negating it
    // would overflow.
    const std::pair<int64_t, const char*> sizes[] = {
        {0, "0.0 bytes"},      {512, "512.0 bytes"},    {1023, "1,023.0 bytes"}, {1536, "1.5 KB"},
        {1'048'064, "1.0 MB"}, {-1'500'000, "-1.4 MB"}, {INT64_MIN, "-8.0 EB"},
    };
    for (auto [value, text] : sizes)
        EXPECT_EQ(NumberHelper::sizeSuffix(value), text);

    // Persian and Latin digits may be mixed, and blanks around them are ignored.
    EXPECT_EQ(NumberHelper::IntParseWithPersianSymbols(" \u06F1\u06F22 "), 122);
    EXPECT_THROW(NumberHelper::IntParseWithPersianSymbols("x"), tessel::FormatError);
    // 2.5 lies a quarter of the way from 0 to 10, and a quarter of the way from 100 to 200 is 125.
    // A source range without width would divide by zero, so it gives the lower end of the target.
    EXPECT_EQ(NumberHelper::ConvertRange(0, 10, 100, 200, 2.5), 125);
    EXPECT_EQ(NumberHelper::ConvertRange(5, 5, 100, 200, 5), 100);
}

TEST(StringHelper, shapesTexts) {
    // Several underscores count as one, and one at the end adds nothing.
    EXPECT_EQ(StringHelper::toCamelCase("get__user_data_"), "getUserData");
    EXPECT_EQ(StringHelper::toCamelCase("garden_bed", FirstLetter::upperCase), "GardenBed");
    // The end is exclusive. With an end before the start the result runs from the start, "ef", and
    // the two are not swapped, which would give "cd". A start past the text gives an empty text.
    EXPECT_EQ(StringHelper::substringInRange("abcdef", 2, 4), "cd");
    EXPECT_EQ(StringHelper::substringInRange("abcdef", 4, 2), "ef");
    EXPECT_EQ(StringHelper::substringInRange("abcdef", 9, 10), "");
    EXPECT_EQ(StringHelper::bytesToString(1536), "1.50KB");
    // The width does not cap a line. "aaa " has 4 characters, under 5, so bbb still joins and
    // makes 8; only then does ccc go to a new line. Every word keeps a blank after it.
    EXPECT_EQ(StringHelper::createMultiLineString("aaa  bbb ccc", 5), "aaa bbb \nccc ");
    // The emoji needs a surrogate pair in UTF-16 and is removed; the accented letter does not and
    // stays.
    EXPECT_EQ(StringHelper::deleteSurrogateSymbol("a\U0001F600\u00E9"), "a\u00E9");
    EXPECT_EQ(StringHelper::withSingleBlanks("  a  b c   "), "a b c");
    const std::vector<std::string> values{"1", "{0}"};
    // The text put in for {1} is itself "{0}" and must not be filled in again. With two values and
    // only {0} in the text, the next line expects the text back unchanged.
    EXPECT_EQ(StringHelper::TryFormat("{1} of {0}", values), "{0} of 1");
    EXPECT_EQ(StringHelper::TryFormat("only {0}", values), "only {0}");

    EXPECT_TRUE(SafeString::isSafe("@abc_12="));
    // These fail in turn for a missing @, nothing after the @, a blank, a letter outside ASCII,
    // and no text at all.
    for (const char* text : {"abc", "@", "@a b", "@\u00E9", ""})
        EXPECT_FALSE(SafeString::isSafe(text));
    EXPECT_EQ(SafeString::sanitiseUserString("a&b?c=d"), "abcd");

    using enum PriceConvertType;
    // The decimals become small raised or lowered digits, and the zero of 1.05 is kept. 3.999
    // rounds to 4.00, and decimals that are all zero are left out.
    EXPECT_EQ(PriceUtil::processPrice(19.99, SUPERSTRING_DECIMALS), "19⁹⁹");
    EXPECT_EQ(PriceUtil::processPrice(1.05, SUBSTRING_DECIMALS), "1₀₅");
    EXPECT_EQ(PriceUtil::processPrice(3.999, SUPERSTRING_DECIMALS), "4");
}

TEST(UrlHelper, takesAddressesApartAndTogether) {
    // Both kinds of slash separate folders, and only the last dot of the name itself starts the
    // extension. The dot in the folder "a.b" therefore never counts: "a.b/c" has no extension, and
    // replacing it appends one.
    EXPECT_EQ(UrlHelper::getFileName("a/b\\c.d.png"), "c.d.png");
    EXPECT_EQ(UrlHelper::getFileNameWithoutExtension("a.b/c"), "c");
    EXPECT_EQ(UrlHelper::getFileExtension("a.b/c.d.png"), "png");
    EXPECT_EQ(UrlHelper::getFileExtension("a.b/c"), "");
    EXPECT_EQ(UrlHelper::replaceFileExtension("a.b/c.png", "jpg"), "a.b/c.jpg");
    EXPECT_EQ(UrlHelper::replaceFileExtension("a.b/c", "jpg"), "a.b/c.jpg");
    EXPECT_EQ(UrlHelper::replaceFileExtension("c.png", ""), "c");
    // Slashes where parts meet are reduced to one, while the slash at the very end is kept.
    EXPECT_EQ(UrlHelper::combineUrlParts({"https://a/", "/b/", "\\c/"}), "https://a/b/c/");
    EXPECT_EQ(UrlHelper::combineUrlParts({"a/"}), "a/");
    EXPECT_EQ(UrlHelper::combineUrlParts({}), "");
    EXPECT_EQ(UrlHelper::AddParamTooUrl("a?b=1", "c", "2"), "a?b=1&c=2");
    EXPECT_EQ(UrlHelper::AddParamTooUrl("a", "c", "2"), "a?c=2");
}

TEST(JsonExtensions, takeOnlyTheRightKind) {
    const Json json = Json::parse(R"({"text": "5", "number": 5, "null": null, "list": []})");
    // These getters do not convert: the text "5" is no number, so the fallback 7 is given.
    // toIntDictionary below does convert, so there "5" becomes 5, and what cannot be a number
    // becomes 0.
    EXPECT_EQ(getIntOrDefault(json, "text", 7), 7);
    EXPECT_EQ(getLongOrDefault(json, "number", 7), 5);
    EXPECT_EQ(getStringOrDefault(json, "null", "none"), "none");
    EXPECT_EQ(getStringOrDefault(json, "text"), "5");
    EXPECT_TRUE(getBoolOrDefault(json, "number", true));
    EXPECT_EQ(getObjectOrDefault(json, "list"), Json::object());
    EXPECT_EQ(toIntDictionary(json),
              (tessel::OrderedMap<std::string, int>{{"text", 5}, {"number", 5}, {"null", 0}, {"list", 0}}));
}

TEST(MathHelper, staysWithinItsRanges) {
    // Halves go to the even neighbour, so 2.5 gives 2 and -3.5 gives -4.
    EXPECT_EQ(MathHelper::RoundToInt(2.5f), 2);
    EXPECT_EQ(MathHelper::RoundToInt(-3.5f), -4);
    // Converting a float beyond the range of int, or a NaN, is undefined in C++. Such values are
    // therefore limited to INT_MAX or turned into 0 first.
    EXPECT_EQ(MathHelper::CeilToInt(1e20f), INT_MAX);
    EXPECT_EQ(MathHelper::FloorToInt(std::nanf("")), 0);
    EXPECT_TRUE(MathHelper::AlmostEqual(1, 1.0000005f) && MathHelper::AlmostEqual(0, 0));
    EXPECT_FALSE(MathHelper::AlmostEqual(1, 1.00001f));
    EXPECT_TRUE(isRoundEqual(-2, 2.000001f));
    // The share 7 is limited to 1, so the result never runs past the end of the range.
    EXPECT_EQ(MathHelper::Lerp(2, 4, 7), 4);
    EXPECT_EQ(MathHelper::InverseLerp(2, 2, 5), 0);
    EXPECT_EQ(MathHelper::InverseLerp(0, 10, 15), 1);
    // The share 0.25 is smoothed to 0.25² * (3 - 2 * 0.25) = 0.15625, and 8 times that is 1.25.
    EXPECT_EQ(MathHelper::SmoothStep(0, 8, 0.25f), 1.25f);
    EXPECT_EQ(MathHelper::MoveTowards(5, 1, 3), 2);
    EXPECT_EQ(MathHelper::Repeat(-1, 360), 359);
    // The value runs up to 2 and back again, so 3 is one step into the way back.
    EXPECT_EQ(MathHelper::PingPong(3, 2), 1);
    // Angles take the shorter way round: from 10 to 350 it is -20, not 340. The results below are
    // not wrapped, so 350 plus half of 20 is 360 and not 0.
    EXPECT_EQ(MathHelper::DeltaAngle(10, 350), -20);
    EXPECT_EQ(MathHelper::LerpAngle(350, 10, 0.5f), 360);
    EXPECT_EQ(MathHelper::MoveTowardsAngle(350, 20, 10), 360);
    // The size is bent and the sign put back: (2 / 8)² * 8 = 0.5, then -0.5.
    EXPECT_EQ(MathHelper::Gamma(-2, 8, 2), -0.5f);
}

TEST(Geometry, knowsItsEdges) {
    // The left and top edges belong to the field, the right and bottom ones do not, so x runs from
    // 0 up to but not including 10.
    const Rectangle field(0, 0, 10, 10);
    EXPECT_TRUE(field.contains(0, 9));
    EXPECT_FALSE(field.contains(10, 5));
    EXPECT_TRUE(field.containsWithTolerance(-2, 5, 2));
    EXPECT_FALSE(field.containsWithTolerance(11, 5, 2));
    EXPECT_TRUE(field.contains(Rectangle(0, 5, 10, 5)));
    EXPECT_FALSE(field.intersectsWith({10, 0, 5, 5}));
    // Rectangles that only touch do not intersect, yet their common part still tells where they
    // touch, with a width of 0.
    EXPECT_EQ(field.intersect({10, 0, 5, 5}), Rectangle(10, 0, 0, 5));
    EXPECT_TRUE(field.intersect({20, 20, 5, 5}).isEmpty());
    EXPECT_EQ(field.unite({15, -5, 1, 1}), Rectangle(0, -5, 16, 15));

    // Despite the name this is the plain distance, 5, and not its square, 25.
    EXPECT_EQ(DistanceHelper::getSquareDist(Point(0, 0), Point(3, 4)), 5);
    // The height is left out, so the 100 does not count.
    EXPECT_EQ(DistanceHelper::getSquareVectorDist({0, 100, 0}, {3, 0, 4}), 5);
    EXPECT_TRUE(DistanceHelper::closePositions({0, 0}, {0.9f, -0.9f}));
    // Two points are 2 away, and the first of them wins.
    EXPECT_EQ(DistanceHelper::getClosestPoint(Point(0, 0), {{5, 0}, {0, -2}, {2, 0}}), Point(0, -2));
    EXPECT_FALSE(DistanceHelper::getClosestPoint(Vec2(0), {}));
    // A part that is no number is skipped, so the 3 moves up to the second place and the missing
    // third becomes 0.
    EXPECT_EQ(ArrayHelper::vec3FromString("1.5,x,3"), Vec3(1.5f, 3, 0));
}

TEST(RandomHelper, repeatsAnOrderForTheSameSeed) {
    std::vector<int> servers{1, 2, 3, 4, 5, 6, 7, 8, 9}, others = servers;
    // Each call gets a fresh generator with the same seed, as a shared one would have moved on
    // after the first shuffle.
    RandomHelper::Shuffle(servers, std::mt19937(7));
    RandomHelper::Shuffle(others, std::mt19937(7));
    EXPECT_EQ(servers, others);
    // Stored orders and other machines rely on this very one.
    EXPECT_EQ(servers, (std::vector<int>{9, 2, 6, 8, 4, 3, 7, 5, 1}));
    // Sorting the shuffled copy shows that no value was lost or doubled.
    std::ranges::sort(others = RandomHelper::Shuffled(others));
    EXPECT_EQ(others, (std::vector<int>{1, 2, 3, 4, 5, 6, 7, 8, 9}));
}

TEST(AS3Array, keepsTheOrderOfItsRows) {
    AS3Array<int> board;
    EXPECT_EQ(board.get(3, 7), 0);
    // Rows are kept in the order in which their x is first set, not sorted, and negative x are
    // allowed.
    for (int64_t x : {2, -1, 0, 5})
        board.set(x, 7, static_cast<int>(x));
    // This adds a cell to the row -1 that already exists. The length counts rows, so it stays 4.
    board.set(-1, 1, 9);
    EXPECT_EQ(board.length(), 4u);

    auto order = [&] {
        std::string result;
        board.forEach(
            [&](int64_t x, int64_t y, int value) { result += fmt::format("{},{}={} ", x, y, value); });
        return result;
    };
    EXPECT_EQ(order(), "2,7=2 -1,7=-1 -1,1=9 0,7=0 5,7=5 ");
    // Row -1 has two cells and moves to the front. The others have one each and must keep their
    // order, so the sort has to be stable.
    board.sort([](const auto& row, const auto& other) { return row.size() > other.size(); });
    EXPECT_EQ(order(), "-1,7=-1 -1,1=9 2,7=2 0,7=0 5,7=5 ");
    // A start below zero or a count of zero removes nothing. Places count rows in their current
    // order, not x, so splice(1, 2) takes out the rows 2 and 0.
    board.splice(-1, 4);
    board.splice(1, 0);
    board.splice(1, 2);
    EXPECT_EQ(order(), "-1,7=-1 -1,1=9 5,7=5 ");
    // The count is cut to the rows that are left; adding it to the start would overflow.
    board.splice(1, INT64_MAX);
    EXPECT_EQ(board.length(), 1u);
}

TEST(Late, runsWaitingOnesOnce) {
    Late<int> value;
    Building owner;
    std::string calls;
    // Without a value yet, the call waits. The first value runs it once, before the listeners of
    // changed, and 0 counts as a value. A call made after that runs at once.
    value.executeAboveValue(&owner, [&](int got) { calls += fmt::format("wait{} ", got); });
    value.changed.add(&owner, [&](int got) { calls += fmt::format("change{} ", got); });
    value.setValue(0);
    value.setValue(5);
    value.executeAboveValue(&owner, [&](int got) { calls += fmt::format("now{} ", got); });
    EXPECT_EQ(calls, "wait0 change0 change5 now5 ");
}

TEST(TPSheetParser, readsSpritesAndRefusesTheRest) {
    // Comments, empty lines, Windows line ends and blanks around fields are accepted. The last
    // four numbers are borders left, right, top and bottom, so the inner area is 100 - 10 - 20 =
    // 70 wide and 50 - 5 - 15 = 30 high.
    const SpriteSheetInfo sheet = TPSheetParser::parse(
        "# a comment\r\n:format=40300\r\n:size=512x256\r\n\r\n rose; 1;2;100;50; 0.5;1; 10;20;5;15\r\n");
    EXPECT_EQ(sheet.textureSize, Size(512, 256));
    ASSERT_EQ(sheet.sprites.size(), 1u);
    EXPECT_EQ(sheet.sprites[0].name, "rose");
    EXPECT_EQ(sheet.sprites[0].rect, Rectangle(1, 2, 100, 50));
    EXPECT_EQ(sheet.sprites[0].pivotX, 0.5f);
    EXPECT_EQ(sheet.sprites[0].scale, Rectangle(10, 5, 70, 30));

    // A size of exactly two whole numbers is required, without blanks around the x. A sprite with
    // an empty or unreadable number is refused with the whole sheet, not skipped.
    for (const char* text :
         {"", ":size=512", ":size=x", ":size=1x2x3", ":size=512 x 256",
          ":size=1x1\nrose;;2;100;50;0.5;1;10;20;5;15", ":size=1x1\nrose;x;2;100;50;0.5;1;10;20;5;15"})
        EXPECT_THROW(TPSheetParser::parse(text), tessel::FormatError) << text;
}

TEST(UrlHelper, codesValuesOfFormsAndWholeAddresses) {
    // Form style: a blank becomes +, a real + is escaped, and the hex digits are small. For a
    // whole address, below, the characters that divide it stay, a blank is %20 and the hex digits
    // are capitals.
    EXPECT_EQ(UrlHelper::UrlEncode("a b+é_-.!"), "a+b%2b%c3%a9_-.!");
    EXPECT_EQ(UrlHelper::escapeUrlString("https://a/b c?d=é&e"), "https://a/b%20c?d=%C3%A9&e");
}
