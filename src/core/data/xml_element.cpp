/*
 * Implements the handles through which nodes are read, changed and written out again. A handle
 * pairs a shared storage with a pointer to a node record, and a null pointer makes it empty.
 * Writing methods go through writable(), which throws on an empty handle before anything changes.
 * Records hold only views, so new names and texts go to storage_->keep() first, and replaced ones
 * stay there until the storage goes.
 */
#include "core/data/xml_element.h"

#include "core/data/tag_escaper.h"
#include "core/data/value_text.h"
#include "core/data/xml_parser.h"
#include "core/data/xml_storage.h"
#include "tessel/base/errors.h"

namespace wrenholt {
namespace {

// Quotes are doubled, as the parser reads them.
void writeAttributes(const XmlNodeData& node, std::string& result) {
    for (const XmlAttributeData& attribute : node.attributes()) {
        (result += ' ') += attribute.name();
        // An attribute read without "=" goes out as its name alone; one with an empty value keeps
        // its ="".
        if (!attribute.hasValue()) continue;
        result += "=\"";
        for (char character : attribute.value())
            result.append(character == '"' ? 2 : 1, character);
        result += '"';
    }
}

void writeStart(const XmlNodeData& node, std::string& result) {
    switch (node.type()) {
        case XmlNodeType::XmlText:
            result += node.text();
            return;
        case XmlNodeType::XmlCDataNode:
            (result += node.isComment() ? "<!--" : "<![CDATA[") += node.text();
            result += node.isComment() ? "-->" : "]]>";
            return;
        case XmlNodeType::XmlHeader:
        case XmlNodeType::XmlElement:
            (result += '<') += node.text();
            writeAttributes(node, result);
            bool isHeader = node.type() == XmlNodeType::XmlHeader;
            // The "?" at the start of a header is part of its stored name, but the one at the end
            // isn't, so it is added here. An element without children closes itself: <a></a> comes
            // out as <a />.
            result += isHeader ? " ?>" : node.firstChild() ? ">" : " />";
    }
}

void writeEnd(const XmlNodeData& node, std::string& result) {
    if (node.firstChild()) ((result += "</") += node.text()) += '>';
}

// All that is below `top`; without recursion, as others decide how deep that is.
void writeContent(const XmlNodeData& top, std::string& result) {
    const XmlNodeData* node = top.firstChild();
    while (node) {
        writeStart(*node, result);
        if (node->firstChild()) {
            node = node->firstChild();
            continue;
        }
        // Climbs out of each element whose last child is done and writes its end tag. For
        // <a><b>x</b></a> with a as `top`, x has no next node, so the loop moves to b and writes
        // </b>. b lies right below the top, so the climb stops, and its missing next node ends the
        // walk. The top's own tags are left to toString().
        while (!node->next() && node->parent() != &top) {
            node = node->parent();
            writeEnd(*node, result);
        }
        node = node->next();
    }
}

}  // namespace

XmlNode::XmlNode(std::shared_ptr<XmlStorage> storage, XmlNodeData* data)
    : storage_(std::move(storage)), data_(data) {}

XmlNodeData& XmlNode::writable() const {
    if (!data_) throw tessel::ArgumentError("There is no such XML element");
    return *data_;
}

XmlNodeType XmlNode::nodeType() const {
    return data_->type();
}

XmlElement XmlNode::parentNode() const {
    // The root of a document is an element with an empty name. Callers get an empty handle instead
    // of it.
    bool isTop = !data_ || !data_->parent() || data_->parent()->text().empty();
    return isTop ? XmlElement() : XmlElement(storage_, data_->parent());
}
XmlNode XmlNode::nextNode() const {
    return data_ ? sibling(data_->next()) : XmlNode();
}
XmlNode XmlNode::prevNode() const {
    if (!data_ || !data_->parent()) return {};
    XmlNodeData* previous = nullptr;
    // Nodes have no link backwards, so this walks up from the first child, and stepping back
    // through a long row takes time that grows with its square.
    for (XmlNodeData* node = data_->parent()->firstChild(); node != data_; node = node->next())
        previous = node;
    return sibling(previous);
}

std::string XmlNode::html() const {
    std::string result;
    if (!data_ || data_->type() == XmlNodeType::XmlHeader) return result;
    if (data_->type() != XmlNodeType::XmlElement) return std::string(data_->text());
    writeContent(*data_, result);
    return result;
}

std::string XmlNode::text() const {
    std::string result;
    // Starts with the node itself, so that a text node gives its own text; following() keeps the
    // walk from leaving the node.
    for (const XmlNodeData* node = data_; node; node = node->following(data_))
        if (node->type() == XmlNodeType::XmlText) result += TagEscaper::decode(node->text());
    return result;
}

std::string XmlNode::toString() const {
    std::string result;
    if (!data_) return result;
    writeStart(*data_, result);
    writeContent(*data_, result);
    writeEnd(*data_, result);
    return result;
}

// An element's content is parsed anew; for a text, comment or CDATA section the string is taken as
// it stands, without parsing or encoding. A header stays unchanged.
void XmlNode::setHtml(std::string html) {
    XmlNodeData& node = writable();
    if (node.type() == XmlNodeType::XmlHeader) return;
    const std::string& kept = storage_->keep(std::move(html));
    if (node.type() == XmlNodeType::XmlElement)
        parseXml(*storage_, kept, &node);
    else
        node.setText(kept);
}

void XmlNode::setText(std::string_view text) {
    XmlNodeData& node = writable();
    if (node.type() == XmlNodeType::XmlHeader || node.type() == XmlNodeType::XmlCDataNode) return;
    std::string_view encoded = storage_->keep(TagEscaper::encode(text));
    if (node.type() == XmlNodeType::XmlText) return node.setText(encoded);
    // One text node replaces the old children. An empty text adds none, so the element is then
    // written as <a />.
    node.clear();
    if (!text.empty()) node.append(storage_->makeNode(XmlNodeType::XmlText, encoded));
}

XmlElement::XmlElement(std::string_view tagName) : XmlNode(std::make_shared<XmlStorage>(), nullptr) {
    // Made only now, because storage_ must exist before it can make a node.
    data_ = storage_->makeNode(XmlNodeType::XmlElement, storage_->keep(std::string(tagName)));
}

XmlElement::XmlElement(const XmlNode& node) {
    if (node && node.nodeType() == XmlNodeType::XmlElement) XmlNode::operator=(node);
}

std::string XmlElement::name() const {
    return data_ ? std::string(data_->text()) : std::string();
}

template <class T>
bool XmlElement::read(std::string_view attributeName, T& field) const {
    const XmlAttributeData* attribute = data_ ? data_->findAttribute(attributeName) : nullptr;
    // A missing attribute gives false without a log entry. One without "=" is there with an empty
    // value, so a string field becomes empty.
    return attribute && readValue(attribute->value(), field);
}
// These are the types that readValue() has; a new one has to be added in both places, as neither
// body is visible to callers.
template bool XmlElement::read(std::string_view, int&) const;
template bool XmlElement::read(std::string_view, uint32_t&) const;
template bool XmlElement::read(std::string_view, int64_t&) const;
template bool XmlElement::read(std::string_view, uint64_t&) const;
template bool XmlElement::read(std::string_view, float&) const;
template bool XmlElement::read(std::string_view, double&) const;
template bool XmlElement::read(std::string_view, bool&) const;
template bool XmlElement::read(std::string_view, std::string&) const;
template bool XmlElement::read(std::string_view, tessel::Json&) const;

bool XmlElement::hasAttributes() const {
    return data_ && !data_->attributes().empty();
}
bool XmlElement::hasAttribute(std::string_view attributeName) const {
    return data_ && data_->findAttribute(attributeName);
}
XmlAttribute XmlElement::getAttribute(std::string_view attributeName) const {
    if (!hasAttribute(attributeName))
        throw tessel::ArgumentError(
            fmt::format("Tag '{}' has no attribute with name '{}'.", name(), attributeName));
    return {std::string(attributeName), get(attributeName)};
}
std::vector<XmlAttribute> XmlElement::attributes() const {
    std::vector<XmlAttribute> result;
    if (!data_) return result;
    for (const XmlAttributeData& attribute : data_->attributes())
        result.push_back({std::string(attribute.name()), std::string(attribute.value())});
    return result;
}

void XmlElement::setAttribute(std::string_view attributeName, const tessel::Json& value) {
    XmlNodeData& element = writable();
    std::string_view text = storage_->keep(value.asText());
    // A known attribute keeps its place and name and only gets a new value; a new one goes to the
    // end. So names stay unique within the tag.
    if (XmlAttributeData* known = element.findAttribute(attributeName))
        *known = {known->name(), text};
    else
        storage_->addAttribute(element, {storage_->keep(std::string(attributeName)), text});
}
void XmlElement::addAttribute(std::string_view attributeName, const tessel::Json& value) {
    if (hasAttribute(attributeName))
        throw tessel::ArgumentError(
            fmt::format("Tag '{}' has an attribute with name '{}' already.", name(), attributeName));
    setAttribute(attributeName, value);
}
void XmlElement::removeAttribute(std::string_view attributeName) {
    XmlNodeData& element = writable();
    if (XmlAttributeData* known = element.findAttribute(attributeName)) element.removeAttribute(known);
}

std::vector<XmlElement> XmlElement::childrens() const {
    return getChildsByName({});
}
// An empty name stands for any. The result is a list of handles, so a caller can remove children
// while looping over it.
std::vector<XmlElement> XmlElement::getChildsByName(std::string_view tagName) const {
    std::vector<XmlElement> result;
    for (XmlNodeData* child = data_ ? data_->firstChild() : nullptr; child; child = child->next())
        if (child->type() == XmlNodeType::XmlElement && (tagName.empty() || child->text() == tagName))
            result.push_back(XmlElement(storage_, child));
    return result;
}
// Unlike in getChildsByName(), an empty name is compared like any other.
XmlElement XmlElement::getChildByName(std::string_view tagName) const {
    for (XmlNodeData* child = data_ ? data_->firstChild() : nullptr; child; child = child->next())
        if (child->type() == XmlNodeType::XmlElement && child->text() == tagName) return {storage_, child};
    return {};
}

std::vector<XmlNode> XmlElement::children() const {
    std::vector<XmlNode> result;
    for (XmlNodeData* child = data_ ? data_->firstChild() : nullptr; child; child = child->next())
        result.push_back(sibling(child));
    return result;
}
XmlElement XmlElement::addChild(std::string_view tagName) {
    XmlNodeData& element = writable();
    XmlNodeData* child = storage_->makeNode(XmlNodeType::XmlElement, storage_->keep(std::string(tagName)));
    element.append(child);
    return {storage_, child};
}
void XmlElement::remove(const XmlNode& child) {
    XmlNodeData& element = writable();
    // XmlNodeData::remove() looks for the child along the list and would run past its end if it
    // weren't there, so the parent is checked first. A node that was removed before has no parent
    // and is refused as well.
    if (!child || child.data_->parent() != &element)
        throw tessel::OutOfRangeError("The node is no child of this element");
    element.remove(child.data_);
}
void XmlElement::clear() {
    // Name and attributes stay. Handles to the former children still work, as their memory belongs
    // to the storage.
    writable().clear();
}

}  // namespace wrenholt
