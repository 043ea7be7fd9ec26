// Nodes of an XML text. Each is a light handle: copies mean the same node, and a handle keeps alive all that
// the node belongs to, so keep no element longer than you need its answer. What isn't there is an empty
// handle; it tests false and reads as nothing, so reading never fails:
//
//     XmlElement user = answer.findElement("user");
//     int level = user.get("level", 1);        // read as the type of the 1, which stands in if it is missing
//     std::string name = user.get("name");
//     Json pets = user.get<Json>("pets");
//     user.read("coins", coins_);              // leaves the field as it is if there are no coins
//     for (const XmlElement& pet : user.childrens()) ...
//
//     XmlElement task("task");
//     task.setAttribute("id", 7);
//     task.addChild("goal").setAttribute("count", 3);
//
// To write to an element that isn't there is a mistake, and throws ArgumentError.
//
// Nothing is decoded: attributes and innerText() stay as they were written, only text() knows entities.
#pragma once

#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "tessel/data/json.h"

namespace wrenholt {

class XmlElement;
class XmlStorage;
class XmlNodeData;

enum class XmlNodeType : uint8_t { XmlHeader, XmlElement, XmlText, XmlCDataNode };

// An attribute without "=" has an empty value.
struct XmlAttribute {
    std::string name, value;

    bool operator==(const XmlAttribute&) const = default;
};

class XmlNode {
public:
    XmlNode() = default;

    explicit operator bool() const { return data_ != nullptr; }
    bool operator==(const XmlNode& other) const { return data_ == other.data_; }

    XmlNodeType nodeType() const;  // of a node that is there

    // Empty at the top of a document, and of a removed node.
    XmlElement parentNode() const;
    XmlNode nextNode() const;
    XmlNode prevNode() const;

    // What is written between the delimiters: all of an element's content, as it stands.
    std::string html() const;
    // What a reader should see: entities decoded, tags, comments and CDATA sections left out.
    std::string text() const;
    // The node as it is written, with its tag or delimiters.
    std::string toString() const;

    // An element gets the nodes of this text instead of its own. On a text that can't be read, it has none.
    void setHtml(std::string html);
    void setText(std::string_view text);

protected:
    friend class XmlElement;
    friend class XmlDocument;

    XmlNode(std::shared_ptr<XmlStorage> storage, XmlNodeData* data);
    XmlNodeData& writable() const;
    XmlNode sibling(XmlNodeData* data) const { return data ? XmlNode(storage_, data) : XmlNode(); }

    std::shared_ptr<XmlStorage> storage_;
    XmlNodeData* data_ = nullptr;
};

class XmlElement : public XmlNode {
public:
    XmlElement() = default;
    // An element of its own.
    explicit XmlElement(std::string_view tagName);
    // Empty if the node is no element.
    explicit XmlElement(const XmlNode& node);

    std::string name() const;
    std::string innerText() const { return html(); }

    // Names count letter by letter. A value is an int, uint32_t, int64_t, uint64_t, float, double, bool, text
    // or Json. One that doesn't fit the type is logged and counts as missing.
    template <class T>
    T get(std::string_view attributeName, T ifMissing = {}) const {
        read(attributeName, ifMissing);
        return ifMissing;
    }
    std::string get(std::string_view attributeName, const char* ifMissing = "") const {
        return get<std::string>(attributeName, ifMissing);
    }
    // Whether the attribute was there and fitted.
    template <class T>
    bool read(std::string_view attributeName, T& field) const;

    bool hasAttributes() const;
    bool hasAttribute(std::string_view attributeName) const;
    // For an attribute that must be there: throws ArgumentError if it isn't.
    XmlAttribute getAttribute(std::string_view attributeName) const;
    std::vector<XmlAttribute> attributes() const;

    // The value is written as its asText(): true gives "True".
    void setAttribute(std::string_view attributeName, const tessel::Json& value);
    // Throws ArgumentError if there is one of this name.
    void addAttribute(std::string_view attributeName, const tessel::Json& value);
    void removeAttribute(std::string_view attributeName);

    // The elements right below this one. Here the case of letters matters.
    std::vector<XmlElement> childrens() const;
    std::vector<XmlElement> getChildsByName(std::string_view tagName) const;
    XmlElement getChildByName(std::string_view tagName) const;
    bool hasChildWithName(std::string_view tagName) const { return !!getChildByName(tagName); }

    // All nodes right below this one, texts and comments too.
    std::vector<XmlNode> children() const;
    XmlElement addChild(std::string_view tagName);
    // Throws ArgumentError if the node isn't right below this element.
    void remove(const XmlNode& child);
    void clear();

private:
    friend class XmlNode;
    friend class XmlDocument;

    using XmlNode::XmlNode;
};

}  // namespace wrenholt
