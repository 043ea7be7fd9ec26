// What XML handles point into. All nodes of a document lie in one memory that is given back as a whole, and
// their names and texts are views into the text that was read, so that an answer of some megabytes is parsed
// without a string of its own for each name. What takes time is to touch memory, so the records are packed.
// Only the XML classes include this.
#pragma once

#include <deque>
#include <memory_resource>
#include <new>
#include <span>
#include <string>
#include <string_view>

#include "core/data/xml_element.h"

namespace wrenholt {

class XmlAttributeData {
public:
    XmlAttributeData() = default;
    XmlAttributeData(std::string_view name, std::string_view value)
        : name_(name.data()), value_(value.data()), nameSize_(name.size()), valueSize_(value.size()) {}

    std::string_view name() const { return {name_, nameSize_}; }
    std::string_view value() const { return {value_, valueSize_}; }
    // Without a "=" there is none, not even an empty one.
    bool hasValue() const { return value_ != nullptr; }

private:
    const char* name_;
    const char* value_;
    uint32_t nameSize_, valueSize_;
};

class XmlNodeData {
public:
    XmlNodeData(XmlNodeType type, std::string_view text)
        : text_(text.data()), textSize_(text.size()), type_(type) {}

    XmlNodeType type() const { return type_; }
    void setType(XmlNodeType type) { type_ = type; }
    // The tag of elements; of all others, what is written between the delimiters.
    std::string_view text() const { return {text_, textSize_}; }
    void setText(std::string_view text) {
        text_ = text.data();
        textSize_ = text.size();
    }
    bool isComment() const { return isComment_; }  // and no CDATA section, which has the same type
    void setComment() { isComment_ = true; }

    std::span<XmlAttributeData> attributes() const { return {attributes_, attributeCount_}; }
    XmlAttributeData* findAttribute(std::string_view name) const;
    void removeAttribute(XmlAttributeData* attribute);

    XmlNodeData* parent() const { return parent_; }
    XmlNodeData* next() const { return next_; }
    XmlNodeData* firstChild() const { return firstChild_; }
    XmlNodeData* lastChild() const { return lastChild_; }
    // The next node in the order of the text, or null when `top` is done.
    XmlNodeData* following(const XmlNodeData* top) const;

    void append(XmlNodeData* child) {
        child->parent_ = this;
        (lastChild_ ? lastChild_->next_ : firstChild_) = child;
        lastChild_ = child;
    }
    void remove(XmlNodeData* child);
    void clear();

private:
    friend class XmlStorage;

    const char* text_;
    XmlAttributeData* attributes_ = nullptr;
    XmlNodeData* parent_ = nullptr;
    XmlNodeData* next_ = nullptr;
    XmlNodeData* firstChild_ = nullptr;
    XmlNodeData* lastChild_ = nullptr;
    uint32_t textSize_;
    uint32_t attributeCount_ = 0;
    uint32_t attributeRoom_ = 0;
    XmlNodeType type_;
    bool isComment_ = false;
};

class XmlStorage {
public:
    XmlNodeData* makeNode(XmlNodeType type, std::string_view text) {
        return new (memory_.allocate(sizeof(XmlNodeData), alignof(XmlNodeData))) XmlNodeData(type, text);
    }
    // Instead of those that the node has.
    void setAttributes(XmlNodeData& node, std::span<const XmlAttributeData> attributes, size_t room);
    void addAttribute(XmlNodeData& node, const XmlAttributeData& attribute);
    // A text that stays as long as the storage.
    std::string& keep(std::string text);

private:
    std::pmr::monotonic_buffer_resource memory_;
    std::deque<std::string> texts_;
};

}  // namespace wrenholt
