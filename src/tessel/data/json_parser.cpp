// Reads JSON in one pass. It is stricter than people and laxer than the standard where nothing can be
// misunderstood: texts may hold bare line ends, and half a surrogate pair becomes the replacement character.

#include <algorithm>
#include <charconv>

#include "tessel/base/errors.h"
#include "tessel/base/log.h"
#include "tessel/data/json.h"
#include "tessel/data/unicode.h"

namespace tessel {

namespace {

// Recursive descent with a single cursor: each method moves at_ past what it has read, so
// parseValue can choose the next method by one character. Errors leave as a FormatError with at_
// still near the trouble, which place() then turns into a line and column. The text is not copied
// and must outlive the parser.
class Parser {
public:
    explicit Parser(std::string_view text) : text_(text), at_(text.data()), end_(text.data() + text.size()) {
        // A byte order mark is stepped over, but text_ keeps it, so it counts as three columns in
        // place().
        if (text.starts_with("\xEF\xBB\xBF")) at_ += 3;
    }

    // Blanks may follow the value, a second value may not: "1 2" fails at the 2.
    Json parseDocument() {
        Json result = parseValue();
        skipBlanks();
        if (at_ != end_) fail("something follows the end");
        return result;
    }

    // Counts bytes, not characters, from 1. Without a line end before at_, rfind gives npos and
    // npos + 1 wraps to 0, so the whole stretch counts: after three bytes the column is 4.
    std::string place() const {
        std::string_view before = text_.substr(0, at_ - text_.data());
        size_t line = 1 + std::count(before.begin(), before.end(), '\n');
        return fmt::format("line {}, column {}", line, before.size() - (before.rfind('\n') + 1) + 1);
    }

private:
    // Deeper than any real document, shallow enough for the stack.
    static constexpr int deepest = 500;

    [[noreturn]] static void fail(const char* problem) { throw FormatError(problem); }

    void skipBlanks() {
        while (at_ != end_ && (*at_ == ' ' || *at_ == '\n' || *at_ == '\r' || *at_ == '\t'))
            ++at_;
    }
    // Looks without taking. The end shows as '\0', which no case in parseValue names, so its
    // default reports a missing value.
    char next() {
        skipBlanks();
        return at_ == end_ ? '\0' : *at_;
    }
    bool take(char wanted) {
        if (next() != wanted || at_ == end_) return false;
        ++at_;
        return true;
    }

    Json parseValue() {
        switch (next()) {
            case '{':
                return parseObject();
            case '[':
                return parseArray();
            case '"':
                return parseText();
            case 't':
                return parseWord("true", true);
            case 'f':
                return parseWord("false", false);
            case 'n':
                return parseWord("null", nullptr);
            default:
                return parseNumber();
        }
    }

    Json parseObject() {
        enter();
        Json result = Json::object();
        // The empty object is settled first because the loop insists on a name; that is also why a
        // comma before the closing brace fails.
        if (!take('}')) {
            do {
                if (next() != '"') fail("a name in quotes is missing");
                std::string name = parseText();
                if (!take(':')) fail("a colon is missing");
                result.set(name, parseValue());
            } while (take(','));
            if (!take('}')) fail("a comma or a closing brace is missing");
        }
        // Only the way out without an error lowers the depth: after a throw nothing more is
        // parsed.
        --depth_;
        return result;
    }

    Json parseArray() {
        enter();
        Json result = Json::array();
        if (!take(']')) {
            do {
                result.add(parseValue());
            } while (take(','));
            if (!take(']')) fail("a comma or a closing bracket is missing");
        }
        --depth_;
        return result;
    }

    // Each level costs stack through parseValue, so 500 open brackets pass and the 501st throws.
    // Also steps over the bracket itself.
    void enter() {
        if (++depth_ > deepest) fail("it is nested too deeply");
        ++at_;
    }

    Json parseWord(std::string_view word, Json value) {
        if (!std::string_view(at_, end_).starts_with(word)) fail("a value is missing");
        at_ += word.size();
        return value;
    }

    Json parseNumber() {
        const char* digits = at_ != end_ && *at_ == '-' ? at_ + 1 : at_;
        // from_chars would also take "inf" and "nan", so a digit is demanded first.
        if (digits == end_ || *digits < '0' || *digits > '9') fail("a value is missing");

        int64_t whole = 0;
        // Whole numbers are tried as int64_t, since a double loses digits beyond 2^53. For "12.5"
        // this stops at the point, and 9223372036854775808 is one too large: both are read again
        // as doubles.
        auto [wholeEnd, wholeError] = std::from_chars(at_, end_, whole);
        bool isWhole = wholeEnd == end_ || (*wholeEnd != '.' && *wholeEnd != 'e' && *wholeEnd != 'E');
        if (isWhole && wholeError == std::errc()) {
            at_ = wholeEnd;
            return whole;
        }
        double value = 0;  // also for what no double can hold: one absurd number must not cost the document
        // When the number is out of range, from_chars leaves value alone but still points past the
        // digits: 1e999 gives 0 and reading goes on behind it.
        at_ = std::from_chars(at_, end_, value).ptr;
        return value;
    }

    std::string parseText() {
        std::string result;
        ++at_;
        while (true) {
            const char* start = at_;
            while (at_ != end_ && *at_ != '"' && *at_ != '\\')
                ++at_;
            result.append(start, at_);
            if (at_ == end_) fail("a text has no end");
            // Either a quote or a backslash stands here, and both are stepped over; after a
            // backslash, parseEscape finds its letter at at_.
            if (*at_++ == '"') return result;
            parseEscape(result);
        }
    }

    void parseEscape(std::string& result) {
        constexpr std::string_view letters = "\"\\/bfnrt", meanings = "\"\\/\b\f\n\r\t";
        if (at_ == end_) fail("a text has no end");
        char letter = *at_++;
        if (letter == 'u') return appendUtf8(result, parseUnicode());
        // Both strings run side by side: 'n' is at place 5 in letters, and a line end at place 5
        // in meanings.
        size_t place = letters.find(letter);
        if (place == letters.npos) fail("a backslash stands before a wrong letter");
        result += meanings[place];
    }

    char32_t parseUnicode() {
        char32_t high = parseHex();
        if (high < 0xD800 || high > 0xDBFF || !std::string_view(at_, end_).starts_with("\\u")) return high;
        const char* afterHigh = at_;
        at_ += 2;
        char32_t low = parseHex();
        if (low >= 0xDC00 && low <= 0xDFFF) return 0x10000 + ((high - 0xD800) << 10) + (low - 0xDC00);
        // The second escape is no low half, so it is given back and read as a character of its
        // own; appendUtf8 replaces the lone high half.
        at_ = afterHigh;
        return high;
    }

    char32_t parseHex() {
        uint32_t code = 0;
        // The length is checked first, or from_chars would read past the end. It stops at the
        // first character that is no digit, and then ptr falls short of at_ + 4.
        if (end_ - at_ < 4 || std::from_chars(at_, at_ + 4, code, 16).ptr != at_ + 4)
            fail("four hexadecimal digits are missing");
        at_ += 4;
        return code;
    }

    std::string_view text_;
    const char* at_;
    const char* end_;
    int depth_ = 0;
};

}  // namespace

Json Json::parse(std::string_view text) {
    // Made outside the try, because the handler still asks it for the place.
    Parser parser(text);
    try {
        return parser.parseDocument();
    } catch (const FormatError& error) {
        logWarning("Can't read JSON, {}: {}", parser.place(), error.what());
        return {};
    }
}

}  // namespace tessel
