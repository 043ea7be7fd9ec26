// What XML handles point into. All nodes of a document lie in one memory that is given back as a whole, and
// their names and texts are views into the text that was read, so that an answer of some megabytes is parsed
// without a string of its own for each name. Only the XML classes include this.
#pragma once

#include <deque>
#include <memory_resource>
#include <string>
#include <string_view>
#include <type_traits>

#include "core/data/xml_element.h"

namespace wrenholt {

struct XmlAttributeData {
    std::string_view name;
    std::string_view value;  // without data if there is no "="
    XmlAttributeData* next = nullptr;
};

struct XmlNodeData {
    XmlNodeType type;
    std::string_view name;  // the tag; of comments and CDATA sections, how they start
    std::string_view content;
    XmlAttributeData* attributes = nullptr;
    XmlNodeData* parent = nullptr;
    XmlNodeData* previous = nullptr;
    XmlNodeData* next = nullptr;
    XmlNodeData* firstChild = nullptr;
    XmlNodeData* lastChild = nullptr;

    void append(XmlNodeData* child);
    void remove(XmlNodeData* child);
    void clear();
    // The next node in the order of the text, or null when `top` is done.
    XmlNodeData* following(const XmlNodeData* top);
    XmlAttributeData* findAttribute(std::string_view attributeName) const;
};

class XmlStorage {
public:
    template <class T>
    T* make(const T& value) {
        static_assert(std::is_trivially_destructible_v<T>);
        return new (memory_.allocate(sizeof(T), alignof(T))) T(value);
    }
    // A text that stays as long as the storage.
    std::string& keep(std::string text) { return texts_.emplace_back(std::move(text)); }

private:
    std::pmr::monotonic_buffer_resource memory_;
    std::deque<std::string> texts_;
};

}  // namespace wrenholt
