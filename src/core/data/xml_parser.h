// Reads XML as the game's servers write it, in one pass and without recursion. It never gives up on a broken
// structure: a closing tag that doesn't fit is dropped, what never closes ends with the text, and a "<" that
// starts no tag is text. The one thing it refuses is a tag with the same attribute twice.
#pragma once

#include <string_view>
#include <unordered_set>

#include "core/data/xml_storage.h"

namespace wrenholt {

class XmlParser {
public:
    // The text must stay as long as the storage, and a zero must follow it.
    XmlParser(XmlStorage& storage, const std::string& text);

    // Makes the text the content of this node. A text that is refused is logged and leaves it empty.
    void parseChildren(XmlNodeData* root);

private:
    void parseText();
    bool parseRawSection(std::string_view start, std::string_view end);
    void parseClosingTag(const XmlNodeData* root);
    bool parseTag();
    XmlAttributeData* parseAttributes();
    bool isRepeated(const XmlAttributeData* first, std::string_view name, size_t count);
    std::string_view parseQuotedText();

    std::string_view parseName();
    void skipWhiteSpace();
    // Behind the next occurrence, or to the end.
    void movePast(std::string_view text);
    std::string_view remaining() const { return {cursor_, static_cast<size_t>(end_ - cursor_)}; }

    XmlStorage& storage_;
    const char* cursor_;
    const char* end_;
    XmlNodeData* current_ = nullptr;
    std::string* joinedText_ = nullptr;
    std::unordered_set<std::string_view> names_;
    bool refused_ = false;
};

}  // namespace wrenholt
