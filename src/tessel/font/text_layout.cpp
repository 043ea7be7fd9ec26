/*
 * Breaks a text into lines, places its glyphs in a box and finds caret positions in the result.
 * Reader turns the bytes into characters with font, advance and break flag; Breaker cuts these
 * into lines without changing them, so bestScale can try many sizes on the same characters. The
 * constructor of TextLayout runs them in this order, scales the outcome, drops lines that are too
 * low and places the rest last. caret and characterAt then work on the finished lines and glyphs
 * alone.
 */
#include "tessel/font/text_layout.h"

#include <unicode/uchar.h>

#include "tessel/data/unicode.h"
#include "tessel/font/fonts.h"
#include "tessel/font/markup.h"

namespace tessel {
namespace {

// Of the size of the letters. Capitals and digits then stand in the middle of their line.
constexpr float lineHeight = 1.2f;
constexpr float ascent = 0.95f;
constexpr int blanksOfTab = 4;
// A box that was given the measured width must hold the text, whatever it was computed through.
constexpr float tolerance = 0.01f;

// Only letters get a font. Blanks have just an advance, and line feeds and hidden characters keep
// an entry of no width, so that their place in the text isn't lost.
enum class Kind : uint8_t { letter, blank, lineFeed, hidden };

struct Character {
    TextGlyph glyph;
    Kind kind = Kind::letter;
    bool breakBefore = false;  // a new line may start here
};

Kind kindOf(char32_t character) {
    if (character == '\n') return Kind::lineFeed;
    if (character == ' ' || character == '\t' || character == 0x3000) return Kind::blank;
    // Line feed and tab are control characters as well, so they have to be picked out before this
    // test.
    if (isControl(character) || u_hasBinaryProperty(character, UCHAR_DEFAULT_IGNORABLE_CODE_POINT))
        return Kind::hidden;
    return Kind::letter;
}

// Japanese and Chinese have no blanks: lines break between their characters, but for marks that belong to
// the one before or after.
bool breaksBetween(char32_t before, char32_t after) {
    const auto classOf = [](char32_t character) {
        return u_getIntPropertyValue(character, UCHAR_LINE_BREAK);
    };
    const auto isEastern = [](int kind) {
        return kind == U_LB_IDEOGRAPHIC || kind == U_LB_CONDITIONAL_JAPANESE_STARTER;
    };
    const int first = classOf(before), second = classOf(after);
    // Eastern punctuation has line break classes of its own, so the one before is also judged by
    // its code. This lets a Latin letter start a line after an ideographic full stop, U+3002.
    const bool eastern = isEastern(first) || isEastern(second) || (before >= 0x3000 && before < 0x3100) ||
                         (before >= 0xFF00 && before < 0xFFF0);
    if (!eastern || first == U_LB_OPEN_PUNCTUATION) return false;
    // These may not start a line, so a closing bracket or a small kana stays with the character
    // before it.
    switch (second) {
        case U_LB_CLOSE_PUNCTUATION:
        case U_LB_CLOSE_PARENTHESIS:
        case U_LB_CONDITIONAL_JAPANESE_STARTER:
        case U_LB_NONSTARTER:
        case U_LB_EXCLAMATION:
        case U_LB_INSEPARABLE:
        case U_LB_INFIX_NUMERIC:
        case U_LB_COMBINING_MARK:
            return false;
        default:
            return true;
    }
}

// Keeps a reference to the style, and place_ and index_ only move forward, so a Reader serves for
// one read while the style is alive.
class Reader {
public:
    // What helps out for a bold font is to be bold too.
    Reader(std::string_view text, const TextStyle& style)
        : text_(text),
          style_(style),
          bold_(style.style == FontStyle::Bold || style.style == FontStyle::BoldAndItalic ||
                (style.font && style.font->bold())) {}

    std::vector<Character> read() {
        if (style_.markup && text_.find('<') != text_.npos)
            for (const MarkedPart& part : readMarkup(text_))
                readPart(part);
        else
            readPart({0, text_.size()});
        return std::move(characters_);
    }

private:
    void readPart(const MarkedPart& part) {
        // What lies between two parts is marks. They get no glyph but are counted, so an index
        // always refers to the whole text: in a text of "a", a three-byte mark and "c", the c has
        // index 4.
        index_ += utf16Length(text_.substr(place_, part.begin - place_));
        for (place_ = part.begin; place_ < part.end;) {
            const char32_t character = nextCharacter(text_, place_);
            // Characters above 0xFFFF take a surrogate pair in UTF-16.
            const uint32_t units = character > 0xFFFF ? 2 : 1;
            add(character, part);
            // add appends an entry for hidden characters too, so the last one is always the
            // character just read.
            characters_.back().glyph.index = index_;
            characters_.back().glyph.units = units;
            index_ += units;
        }
    }

    void add(char32_t character, const MarkedPart& part) {
        Character next = {.kind = kindOf(character)};
        TextGlyph& glyph = next.glyph;
        glyph.size = part.size.value_or(style_.size);
        glyph.bold = part.bold || bold_;
        glyph.italic = style_.style == FontStyle::Italic || style_.style == FontStyle::BoldAndItalic;
        glyph.color = part.color;

        if (next.kind == Kind::letter || next.kind == Kind::blank) {
            const bool tab = character == '\t';
            // A tab is measured as a blank, then widened below.
            const auto found = Fonts::instance().glyphFor(tab ? ' ' : character, style_.font, glyph.bold);
            if (found.font) {
                glyph.advance = found.font->advance(found.glyph) * glyph.size * style_.characterSpacing;
                if (next.kind == Kind::letter) glyph.font = found.font;
                glyph.glyph = found.glyph;
            }
            if (next.kind == Kind::blank) glyph.advance *= style_.wordSpacing * (tab ? blanksOfTab : 1);
        }
        if (next.kind == Kind::letter && !characters_.empty()) {
            // Blanks never get the flag themselves, so they stay at the end of the line that they
            // close.
            Character& last = characters_.back();
            next.breakBefore = lastKind_ == Kind::blank ||
                               (lastKind_ == Kind::letter && breaksBetween(lastCharacter_, character));
            // Kerning moves the second letter of a pair, so it goes into the advance of the first.
            // Blanks and hidden characters have no font and therefore no kerning.
            if (last.glyph.font == glyph.font && last.glyph.size == glyph.size && glyph.font)
                last.glyph.advance += glyph.font->kerning(last.glyph.glyph, glyph.glyph) * glyph.size;
        }
        // Hidden characters are passed over here, so one between a blank and a letter doesn't take
        // the break away.
        if (next.kind != Kind::hidden) {
            lastCharacter_ = character;
            lastKind_ = next.kind;
        }
        characters_.push_back(next);
    }

    std::string_view text_;
    const TextStyle& style_;
    const bool bold_;
    std::vector<Character> characters_;
    char32_t lastCharacter_ = 0;  // the last that isn't hidden
    Kind lastKind_ = Kind::hidden;
    size_t place_ = 0;
    uint32_t index_ = 0;
};

struct Broken {
    std::vector<TextLine> lines;
    Vec2 size = Vec2(0);
    bool wordsWhole = true;
};

// Breaks lines and measures them, all at the upper left.
class Breaker {
public:
    // Both are kept by reference and must outlive the Breaker.
    Breaker(const std::vector<Character>& characters, const TextStyle& style)
        : characters_(characters), style_(style) {}

    // A limit that is not above 0 breaks at line feeds only.
    Broken breakAt(float limit) const {
        Broken result;
        float top = 0;
        // The start may equal the count: an empty text thus gives one empty line, and a line feed
        // at the end is followed by one. There is always at least one line, which place relies on.
        for (size_t start = 0; start <= characters_.size();) {
            const size_t end = endOfLine(start, limit, result.wordsWhole);
            const bool lastOfParagraph = end == characters_.size() || characters_[end].kind == Kind::lineFeed;
            TextLine line = measured(start, end, lastOfParagraph);
            const float height = line.rect.size.y;
            line.rect.position.y = top - height;
            result.size = {std::max(result.size.x, line.rect.size.x), height - top};
            top -= height * style_.lineSpacing * (lastOfParagraph ? style_.paragraphSpacing : 1);
            result.lines.push_back(line);
            // A line feed belongs to no line and is skipped; after any other break the next line
            // starts with the very character at end.
            start = lastOfParagraph ? end + 1 : end;
        }
        return result;
    }

private:
    // Returns the index behind the line. With advances of 10 and a limit of 35, "ab cd" exceeds it
    // at c and breaks there, at index 3; "abcdef" has no break to go back to, so it is cut before
    // d and wordsWhole becomes false.
    size_t endOfLine(size_t start, float limit, bool& wordsWhole) const {
        float width = 0;
        size_t lastBreak = start;
        bool hasLetter = false;
        for (size_t i = start; i < characters_.size(); i++) {
            const Character& next = characters_[i];
            if (next.kind == Kind::lineFeed) return i;
            // A break counts only after a letter, so blanks at the start can't make a line of
            // their own.
            if (next.breakBefore && hasLetter) lastBreak = i;
            width += next.glyph.advance;
            // Blanks add to the width but never end a line; they may stand out over the limit.
            if (next.kind != Kind::letter) continue;
            // Asking for an earlier letter leaves at least one on each line. Otherwise a limit
            // narrower than a letter would return start again, and breakAt would never finish.
            if (limit > 0 && hasLetter && width > limit + tolerance) {
                if (lastBreak > start) return lastBreak;
                wordsWhole = false;
                return i;
            }
            hasLetter = true;
        }
        return characters_.size();
    }

    TextLine measured(size_t start, size_t end, bool lastOfParagraph) const {
        TextLine line;
        line.endsParagraph = lastOfParagraph;
        line.firstGlyph = start;
        line.endGlyph = end;
        float size = 0, width = 0;
        size_t lastLetter = start;
        for (size_t i = start; i < end; i++) {
            const Character& character = characters_[i];
            width += character.glyph.advance;
            size = std::max(size, character.glyph.size);
            if (character.kind != Kind::letter) continue;
            line.rect.size.x = width;
            lastLetter = i + 1;
        }
        // Blanks where a line was broken take no room; others part a text from what is set beside it.
        if (lastOfParagraph) line.rect.size.x = width;
        // A line without characters takes the style's size, so empty lines keep their height.
        line.rect.size.y = (start == end ? style_.size : size) * lineHeight;
        // For an empty line behind the last character there is no glyph to ask; the constructor
        // fills in the length of the text.
        if (start < characters_.size()) line.begin = line.end = characters_[start].glyph.index;
        if (lastLetter > start) {
            const TextGlyph& last = characters_[lastLetter - 1].glyph;
            line.end = last.index + last.units;
        }
        return line;
    }

    const std::vector<Character>& characters_;
    const TextStyle& style_;
};

// The largest whole size at which everything fits, as a factor on the style's own size.
float bestScale(const Breaker& breaker, const TextStyle& style, const Vec2& box) {
    const auto fits = [&](int size) {
        // The box shrinks instead of the text growing: at a style size of 20, trying 40 in a box
        // 300 wide means breaking at 150. The style's size must be above 0 here.
        const Vec2 room = box * (style.size / size);
        const Broken broken = breaker.breakAt(style.wrap ? room.x : 0);
        return broken.wordsWhole && (box.x <= 0 || broken.size.x <= room.x + tolerance) &&
               (box.y <= 0 || broken.size.y <= room.y + tolerance);
    };
    int greatest = style.greatestSize > 0 ? style.greatestSize : static_cast<int>(style.size);
    // The greatest size wins over a larger least one, and the result is never below 1. The least
    // size itself isn't tried, so it is what comes out when nothing fits.
    int size = std::clamp(style.leastSize, 1, std::max(greatest, 1));
    while (size < greatest) {
        // Rounded up, as otherwise sizes 10 and 11 would give 10 again and again and the loop
        // wouldn't end.
        const int middle = (size + greatest + 1) / 2;
        if (fits(middle))
            size = middle;
        else
            greatest = middle - 1;
    }
    return static_cast<float>(size) / style.size;
}

}  // namespace

TextLayout::TextLayout(std::string_view text, const TextStyle& given, const Vec2& box) {
    TextStyle style = given;
    // This catches NaN too. Best fit divides by the size, so there it becomes at least 1.
    if (!(style.size > 0))
        style.size = static_cast<float>(style.bestFit ? std::max(style.greatestSize, 1) : 0);
    const std::vector<Character> characters = Reader(text, style).read();
    const Breaker breaker(characters, style);
    const float scale = style.bestFit ? bestScale(breaker, style, box) : 1;
    Broken broken = breaker.breakAt(style.wrap ? box.x / scale : 0);

    fontSize_ = style.size * scale;
    length_ = utf16Length(text);
    size_ = broken.size * scale;
    // Without wrapping, the lines were already broken at line feeds only.
    widthUnbroken_ = style.wrap ? breaker.breakAt(0).size.x * scale : size_.x;
    lines_ = std::move(broken.lines);
    glyphs_.reserve(characters.size());
    for (const Character& character : characters) {
        glyphs_.push_back(character.glyph);
        glyphs_.back().advance *= scale;
        glyphs_.back().size *= scale;
    }
    for (TextLine& line : lines_) {
        line.rect = {line.rect.position * scale, line.rect.size * scale};
        if (line.firstGlyph == characters.size()) line.begin = line.end = length_;
    }
    // size_ was taken before, so it still includes the lines dropped here. Their glyphs also
    // remain in glyphs_ but get no place: go by the glyph ranges of the lines.
    if (style.truncate && box.y > 0)
        while (lines_.size() > 1 && -lines_.back().rect.position.y > box.y + tolerance)
            lines_.pop_back();
    place(standing(style.align), box);
}

void TextLayout::place(const Vec2& standing, const Vec2& box) {
    const float height = -lines_.back().rect.position.y;
    // A box without height counts as 0, which centers the text on that edge: for a middle
    // alignment and a height of 24, down is -12 and the lines move up by 12.
    const float down = standing.y * (std::max(box.y, 0.0f) - height);
    for (TextLine& line : lines_) {
        line.rect.position += Vec2(standing.x * (std::max(box.x, 0.0f) - line.rect.size.x), -down);
        Vec2 pen = line.rect.position;
        pen.y += line.rect.size.y * (1 - ascent / lineHeight);
        for (size_t i = line.firstGlyph; i < line.endGlyph; i++) {
            glyphs_[i].place = pen;
            pen.x += glyphs_[i].advance;
        }
    }
}

Rect TextLayout::caret(size_t index) const {
    if (lines_.empty()) return {};
    // A place between two lines belongs to the later one.
    const auto after = std::ranges::find_if(lines_, [&](const TextLine& line) { return line.begin > index; });
    // An index before the first line's begin, as inside a mark at the very start, falls to the
    // first line.
    const TextLine& line = after == lines_.begin() ? *after : *std::prev(after);
    Rect caret = {line.rect.position, Vec2(0, line.rect.size.y)};
    // An index behind the line's glyphs leaves the caret after the last of them.
    for (size_t i = line.firstGlyph; i < line.endGlyph && glyphs_[i].index < index; i++)
        caret.position.x = glyphs_[i].place.x + glyphs_[i].advance;
    return caret;
}

size_t TextLayout::characterAt(const Vec2& point) const {
    if (lines_.empty()) return 0;
    // Lines run downwards, so the first whose lower edge is not above the point is the one. Points
    // above the text get the first line, those below it the last.
    const auto found =
        std::ranges::find_if(lines_, [&](const TextLine& line) { return point.y >= line.rect.position.y; });
    const TextLine& line = found == lines_.end() ? lines_.back() : *found;
    // The middle of a glyph decides: with an advance of 10 from x = 0, 4 gives this character and
    // 6 goes on to the next.
    for (size_t i = line.firstGlyph; i < line.endGlyph; i++)
        if (point.x < glyphs_[i].place.x + glyphs_[i].advance / 2) return glyphs_[i].index;
    if (line.firstGlyph == line.endGlyph) return line.begin;
    // The end of a broken line is the start of the next, so the caret stays in front of its last character.
    const TextGlyph& last = glyphs_[line.endGlyph - 1];
    return line.endsParagraph ? last.index + last.units : last.index;
}

bool knows(const Font& font, std::string_view text) {
    for (size_t place = 0; place < text.size();) {
        const char32_t character = nextCharacter(text, place);
        // Blanks, line feeds and hidden characters need no glyph, so an empty text or one of
        // blanks alone is known to every font.
        if (kindOf(character) == Kind::letter && !font.glyph(character)) return false;
    }
    return true;
}

}  // namespace tessel
