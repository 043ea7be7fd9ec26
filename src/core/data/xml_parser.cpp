/*
 * Reads a text from front to back with one cursor and hangs what it finds below a given node.
 * parseChildren() looks at the signs under the cursor and picks the method for a text, closing
 * tag, raw section or tag, which leaves the cursor behind what it took. current_ is the innermost
 * open element and gets the new nodes. Names and texts are views into the text, which must
 * therefore stay unchanged in the storage; only pieces that have to be joined are copied.
 */
#include "core/data/xml_parser.h"

#include <array>
#include <cstring>
#include <unordered_set>

#include "core/data/xml_storage.h"
#include "tessel/base/enums.h"
#include "tessel/base/log.h"
#include "tessel/data/unicode.h"

namespace wrenholt {
namespace {

enum class Kind : uint8_t { other, name, whiteSpace, wide };

// What each byte can be; those of letters beyond ASCII have to be looked at together.
constexpr auto kinds = [] {
    // Entries start as Kind::other, which must stay the first enumerator: the zero behind the text
    // then stops each run of names or white space.
    std::array<Kind, 256> result{};
    for (int byte = 0x21; byte < 0x7F; ++byte)
        if (std::string_view("-<\"'>/=?").find(static_cast<char>(byte)) == std::string_view::npos)
            result[byte] = Kind::name;
    for (char byte : std::string_view(" \t\n\v\f\r"))
        result[byte] = Kind::whiteSpace;
    for (int byte = 0x80; byte < 0x100; ++byte)
        result[byte] = Kind::wide;
    return result;
}();

Kind kindOf(char byte) {
    // char may be signed, and a byte such as 0xE9 would then be a negative index.
    return kinds[static_cast<unsigned char>(byte)];
}

Kind kindOfWide(char32_t character) {
    if (tessel::isWhiteSpace(character)) return Kind::whiteSpace;
    bool isNone = (character >= 0xFDD0 && character <= 0xFDEF) || character == 0xFFFE || character == 0xFFFF;
    return isNone || tessel::isControl(character) ? Kind::other : Kind::name;
}

// The cursor may always be read: a zero follows the text, and belongs to no name.
class XmlParser {
public:
    XmlParser(XmlStorage& storage, const std::string& text)
        : storage_(storage), cursor_(text.data()), end_(text.data() + text.size()) {}

    // False if the text is refused.
    bool parseChildren(XmlNodeData* root);

private:
    void parseText();
    bool parseRawSection(std::string_view start, std::string_view end);
    void parseClosingTag(const XmlNodeData* root);
    bool parseTag();
    bool parseAttributes();
    std::string_view parseValue();
    std::string_view parseQuotedText();
    bool isRepeated(std::string_view name);

    std::string_view parseName() {
        const char* start = cursor_;
        skip(Kind::name);
        return {start, static_cast<size_t>(cursor_ - start)};
    }
    void skip(Kind kind) {
        while (kindOf(*cursor_) == kind)
            ++cursor_;
        // ASCII goes by the table alone; the first byte beyond it hands the rest of the run to the
        // slower skipWide().
        if (kindOf(*cursor_) == Kind::wide) skipWide(kind);
    }
    void skipWide(Kind kind);

    // To the end if there is none.
    void moveTo(char character) {
        const void* found = std::memchr(cursor_, character, end_ - cursor_);
        cursor_ = found ? static_cast<const char*>(found) : end_;
    }
    void movePast(char character) {
        moveTo(character);
        cursor_ += cursor_ != end_;
    }

    XmlStorage& storage_;
    const char* cursor_;
    const char* end_;
    XmlNodeData* current_ = nullptr;
    std::string* joinedText_ = nullptr;

    // Of the tag that is being read.
    std::vector<XmlAttributeData> attributes_;
    std::unordered_set<std::string_view> manyNames_;
};

bool XmlParser::parseChildren(XmlNodeData* root) {
    current_ = root;
    // Each branch moves the cursor on, so the loop ends. Raw sections are tried before tags, as
    // parseTag() would take "![CDATA[" for a tag's name.
    while (cursor_ != end_) {
        if (*cursor_ != '<')
            parseText();
        else if (cursor_[1] == '/')
            parseClosingTag(root);
        else if (!parseRawSection("<!--", "-->") && !parseRawSection("<![CDATA[", "]]>") && !parseTag())
            return false;
    }
    return true;
}

// Texts with nothing but a dropped tag between them are one.
void XmlParser::parseText() {
    // The first letter is taken unseen: it may be a "<" that starts no tag, at which moveTo()
    // would stand still.
    const char* start = cursor_++;
    moveTo('<');
    std::string_view text(start, cursor_ - start);

    XmlNodeData* last = current_->lastChild();
    if (!last || last->type() != XmlNodeType::XmlText) {
        current_->append(storage_.makeNode(XmlNodeType::XmlText, text));
    } else if (last->text().data() + last->text().size() == start) {
        // Adjoining pieces only widen the view. In "a < b" the text "a " ends where "< b" starts,
        // so both become one without a copy.
        last->setText({last->text().data(), last->text().size() + text.size()});
    } else {
        // Only the last text ever grows, so a long row of pieces is copied once.
        if (!joinedText_ || last->text().data() != joinedText_->data())
            joinedText_ = &storage_.keep(std::string(last->text()));
        // Appending can move the letters, so the node's view is set anew.
        last->setText(joinedText_->append(text));
    }
}

bool XmlParser::parseRawSection(std::string_view start, std::string_view end) {
    std::string_view rest(cursor_, end_ - cursor_);
    if (cursor_[1] != '!' || !tessel::equalIgnoringCase(rest.substr(0, start.size()), start)) return false;

    rest.remove_prefix(start.size());
    std::string_view content = rest.substr(0, rest.find(end));
    XmlNodeData* node = storage_.makeNode(XmlNodeType::XmlCDataNode, content);
    if (start == "<!--") node->setComment();
    current_->append(node);
    // Without an end mark the content is the whole rest, and the cursor stops at the end of the
    // text.
    cursor_ = std::min(content.data() + content.size() + end.size(), end_);
    return true;
}

void XmlParser::parseClosingTag(const XmlNodeData* root) {
    cursor_ += 2;
    std::string_view tag = parseName();
    // Only the innermost open element can be closed. In <a><b></a> the closing tag doesn't fit b
    // and is dropped, so what follows still lands in b. The root is never closed, which keeps the
    // parser from climbing above the node it fills.
    if (current_ != root && (tag == current_->text() || tessel::equalIgnoringCase(tag, current_->text())))
        current_ = current_->parent();
    movePast('>');
}

// False if the tag makes the whole text unreadable.
bool XmlParser::parseTag() {
    const char* start = cursor_ + 1;
    // A leading "?" or "!" belongs to the tag, so a header's name is "?xml".
    cursor_ = start + (*start == '?' || *start == '!');
    if (parseName().empty()) {
        cursor_ = start - 1;
        parseText();
        return true;
    }
    std::string_view tag(start, cursor_ - start);
    if (!parseAttributes()) return false;

    XmlNodeData* node = storage_.makeNode(XmlNodeType::XmlElement, tag);
    if (!attributes_.empty()) storage_.setAttributes(*node, attributes_, attributes_.size());
    current_->append(node);
    // A header, or a tag whose attributes end at a "/", doesn't become current_ and so gets no
    // children.
    if (tag == "?xml")
        node->setType(XmlNodeType::XmlHeader);
    else if (*cursor_ != '/')
        current_ = node;
    movePast('>');
    return true;
}

bool XmlParser::parseAttributes() {
    attributes_.clear();
    while (true) {
        skip(Kind::whiteSpace);
        std::string_view name = parseName();
        if (name.empty()) return true;
        if (isRepeated(name)) return false;
        skip(Kind::whiteSpace);
        attributes_.emplace_back(name, *cursor_ == '=' ? parseValue() : std::string_view());
    }
}

// Up to 16 names are compared one by one; beyond that a set answers, so that very many attributes
// don't take quadratic time. The set is filled when the 17th name comes, and later names enter it
// by the insert below, so this must be called once for each attribute, before it joins
// attributes_.
bool XmlParser::isRepeated(std::string_view name) {
    constexpr size_t few = 16;
    if (attributes_.size() < few)
        return std::ranges::find(attributes_, name, &XmlAttributeData::name) != attributes_.end();

    if (attributes_.size() == few) {
        manyNames_.clear();
        for (const XmlAttributeData& attribute : attributes_)
            manyNames_.insert(attribute.name());
    }
    return !manyNames_.insert(name).second;
}

std::string_view XmlParser::parseValue() {
    ++cursor_;
    skip(Kind::whiteSpace);
    return *cursor_ == '"' || *cursor_ == '\'' ? parseQuotedText() : parseName();
}

// A doubled quote stands for one in the text.
std::string_view XmlParser::parseQuotedText() {
    const char quote = *cursor_++;
    const char* start = cursor_;
    moveTo(quote);
    std::string_view text(start, cursor_ - start);
    if (cursor_ == end_) return text;
    if (*++cursor_ != quote) return text;

    std::string& joined = storage_.keep(std::string(text));
    // For "a""b" the copy starts as a. Each round appends from the second quote of a pair up to
    // the next quote, here "b, which gives a"b.
    while (*cursor_ == quote) {
        start = cursor_++;
        moveTo(quote);
        joined.append(start, cursor_);
        cursor_ += cursor_ != end_;
    }
    return joined;
}

void XmlParser::skipWide(Kind kind) {
    while (cursor_ != end_) {
        size_t size = 0;
        char32_t character = tessel::nextCharacter({cursor_, static_cast<size_t>(end_ - cursor_)}, size);
        Kind found = kindOf(*cursor_) == Kind::wide ? kindOfWide(character) : kindOf(*cursor_);
        if (found != kind) return;
        cursor_ += size;
    }
}

}  // namespace

void parseXml(XmlStorage& storage, const std::string& text, XmlNodeData* root) {
    root->clear();
    if (XmlParser(storage, text).parseChildren(root)) return;
    // Nodes read before the repeated attribute hang there already.
    root->clear();
    tessel::logWarning("XML can't be read: a tag has the same attribute twice");
}

}  // namespace wrenholt
