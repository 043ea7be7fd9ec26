#include "core/data/xml_parser.h"

#include <array>
#include <cstring>

#include "tessel/base/enums.h"
#include "tessel/base/log.h"
#include "tessel/data/unicode.h"

namespace wrenholt {
namespace {

enum class Kind : uint8_t { other, name, whiteSpace, wide };

// What each byte can be; those of letters beyond ASCII have to be looked at together.
constexpr auto kinds = [] {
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
    return kinds[static_cast<unsigned char>(byte)];
}

Kind kindOfWide(char32_t character) {
    if (tessel::isWhiteSpace(character)) return Kind::whiteSpace;
    bool isNone = (character >= 0xFDD0 && character <= 0xFDEF) || character == 0xFFFE || character == 0xFFFF;
    return isNone || tessel::isControl(character) ? Kind::other : Kind::name;
}

}  // namespace

XmlParser::XmlParser(XmlStorage& storage, const std::string& text)
    : storage_(storage), cursor_(text.data()), end_(text.data() + text.size()) {}

void XmlParser::parseChildren(XmlNodeData* root) {
    root->clear();
    current_ = root;
    while (cursor_ != end_ && !refused_) {
        if (*cursor_ != '<')
            parseText();
        else if (cursor_[1] == '/')
            parseClosingTag(root);
        else if (!parseRawSection("<!--", "-->") && !parseRawSection("<![CDATA[", "]]>") && !parseTag())
            parseText();
    }
    if (!refused_) return;
    root->clear();
    tessel::logWarning("XML can't be read: a tag has the same attribute twice");
}

// Texts with nothing but a dropped tag between them are one.
void XmlParser::parseText() {
    const char* start = cursor_;
    const void* next = std::memchr(start + 1, '<', end_ - start - 1);
    cursor_ = next ? static_cast<const char*>(next) : end_;
    std::string_view text(start, cursor_ - start);

    XmlNodeData* last = current_->lastChild;
    if (!last || last->type != XmlNodeType::XmlText) {
        current_->append(storage_.make<XmlNodeData>({.type = XmlNodeType::XmlText, .content = text}));
    } else if (last->content.data() + last->content.size() == text.data()) {
        last->content = {last->content.data(), last->content.size() + text.size()};
    } else {
        // The last one is always the one that grows, so long rows of pieces are copied once.
        if (!joinedText_ || last->content.data() != joinedText_->data())
            joinedText_ = &storage_.keep(std::string(last->content));
        last->content = joinedText_->append(text);
    }
}

bool XmlParser::parseRawSection(std::string_view start, std::string_view end) {
    if (cursor_[1] != '!' || !tessel::equalIgnoringCase(remaining().substr(0, start.size()), start))
        return false;
    const char* content = cursor_ + start.size();
    cursor_ = content;
    movePast(end);
    size_t size = cursor_ - content;
    // Without its end, a section takes all that is left.
    if (std::string_view(content, size).ends_with(end)) size -= end.size();
    current_->append(storage_.make<XmlNodeData>(
        {.type = XmlNodeType::XmlCDataNode, .name = start, .content = {content, size}}));
    return true;
}

void XmlParser::parseClosingTag(const XmlNodeData* root) {
    cursor_ += 2;
    std::string_view tag = parseName();
    if (current_ != root && tessel::equalIgnoringCase(tag, current_->name)) current_ = current_->parent;
    movePast(">");
}

bool XmlParser::parseTag() {
    const char* start = cursor_ + 1;
    const char* before = std::exchange(cursor_, start + (*start == '?' || *start == '!'));
    if (parseName().empty()) {
        cursor_ = before;
        return false;
    }
    XmlNodeData* node = storage_.make<XmlNodeData>(
        {.type = XmlNodeType::XmlElement, .name = {start, static_cast<size_t>(cursor_ - start)}});
    node->attributes = parseAttributes();
    current_->append(node);
    if (node->name == "?xml") {
        node->type = XmlNodeType::XmlHeader;
        movePast("?>");
        return true;
    }
    if (*cursor_ != '/') current_ = node;
    movePast(">");
    return true;
}

XmlAttributeData* XmlParser::parseAttributes() {
    XmlAttributeData* first = nullptr;
    XmlAttributeData** place = &first;
    for (size_t count = 0;; ++count) {
        skipWhiteSpace();
        std::string_view name = parseName();
        if (name.empty()) return first;
        if (isRepeated(first, name, count)) {
            refused_ = true;
            return first;
        }
        std::string_view value;
        skipWhiteSpace();
        if (*cursor_ == '=') {
            ++cursor_;
            skipWhiteSpace();
            value = *cursor_ == '"' || *cursor_ == '\'' ? parseQuotedText() : parseName();
        }
        *place = storage_.make<XmlAttributeData>({name, value});
        place = &(*place)->next;
    }
}

bool XmlParser::isRepeated(const XmlAttributeData* first, std::string_view name, size_t count) {
    constexpr size_t few = 16;
    if (count < few) {
        for (const XmlAttributeData* other = first; other; other = other->next)
            if (other->name == name) return true;
        return false;
    }
    if (count == few) {
        names_.clear();
        for (const XmlAttributeData* other = first; other; other = other->next)
            names_.insert(other->name);
    }
    return !names_.insert(name).second;
}

// A doubled quote stands for one in the text.
std::string_view XmlParser::parseQuotedText() {
    const char quote = *cursor_++;
    std::string_view text;
    std::string* joined = nullptr;
    while (true) {
        const char* start = cursor_;
        const void* found = std::memchr(start, quote, end_ - start);
        const char* end = found ? static_cast<const char*>(found) : end_;
        bool goesOn = found && end[1] == quote;
        text = {start, static_cast<size_t>(end - start) + goesOn};
        cursor_ = found ? end + 1 + goesOn : end_;
        if (goesOn && !joined) joined = &storage_.keep({});
        if (joined) text = joined->append(text);
        if (!goesOn) return text;
    }
}

std::string_view XmlParser::parseName() {
    const char* start = cursor_;
    while (true) {
        while (kindOf(*cursor_) == Kind::name)
            ++cursor_;
        if (kindOf(*cursor_) != Kind::wide) break;
        size_t size = 0;
        if (kindOfWide(tessel::nextCharacter(remaining(), size)) != Kind::name) break;
        cursor_ += size;
    }
    return {start, static_cast<size_t>(cursor_ - start)};
}

void XmlParser::skipWhiteSpace() {
    while (true) {
        while (kindOf(*cursor_) == Kind::whiteSpace)
            ++cursor_;
        if (kindOf(*cursor_) != Kind::wide) return;
        size_t size = 0;
        if (kindOfWide(tessel::nextCharacter(remaining(), size)) != Kind::whiteSpace) return;
        cursor_ += size;
    }
}

void XmlParser::movePast(std::string_view text) {
    size_t place = remaining().find(text);
    cursor_ = place == std::string_view::npos ? end_ : cursor_ + place + text.size();
}

}  // namespace wrenholt
