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
    for (const XmlAttributeData* attribute = node.attributes; attribute; attribute = attribute->next) {
        (result += ' ') += attribute->name;
        if (!attribute->value.data()) continue;
        result += "=\"";
        for (char character : attribute->value)
            result.append(character == '"' ? 2 : 1, character);
        result += '"';
    }
}

void writeStart(const XmlNodeData& node, std::string& result) {
    if (node.type == XmlNodeType::XmlText) {
        result += node.content;
    } else if (node.type == XmlNodeType::XmlCDataNode) {
        (result += node.name) += node.content;
        result += node.name == "<!--" ? "-->" : "]]>";
    } else {
        (result += '<') += node.name;
        writeAttributes(node, result);
        bool isHeader = node.type == XmlNodeType::XmlHeader;
        result += isHeader ? " ?>" : node.firstChild ? ">" : " />";
    }
}

void writeEnd(const XmlNodeData& node, std::string& result) {
    if (node.firstChild) ((result += "</") += node.name) += '>';
}

// All that is below `top`; without recursion, as others decide how deep that is.
void writeContent(const XmlNodeData& top, std::string& result) {
    const XmlNodeData* node = top.firstChild;
    while (node) {
        writeStart(*node, result);
        if (node->firstChild) {
            node = node->firstChild;
            continue;
        }
        while (node != &top && !node->next) {
            node = node->parent;
            if (node != &top) writeEnd(*node, result);
        }
        node = node == &top ? nullptr : node->next;
    }
}

}  // namespace

XmlNode::XmlNode(std::shared_ptr<XmlStorage> storage, XmlNodeData* data)
    : storage_(std::move(storage)), data_(data) {}

XmlNodeType XmlNode::nodeType() const {
    return data_->type;
}

XmlElement XmlNode::parentNode() const {
    bool isTop = !data_ || !data_->parent || data_->parent->name.empty();
    return isTop ? XmlElement() : XmlElement(storage_, data_->parent);
}
XmlNode XmlNode::nextNode() const {
    return data_ ? sibling(data_->next) : XmlNode();
}
XmlNode XmlNode::prevNode() const {
    return data_ ? sibling(data_->previous) : XmlNode();
}

std::string XmlNode::html() const {
    if (!data_) return {};
    std::string result(data_->content);
    writeContent(*data_, result);
    return result;
}

std::string XmlNode::text() const {
    std::string result;
    for (XmlNodeData* node = data_; node; node = node->following(data_))
        if (node->type == XmlNodeType::XmlText) result += TagEscaper::decode(node->content);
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

void XmlNode::setHtml(std::string html) {
    if (!data_ || data_->type == XmlNodeType::XmlHeader) return;
    const std::string& kept = storage_->keep(std::move(html));
    if (data_->type == XmlNodeType::XmlElement)
        XmlParser(*storage_, kept).parseChildren(data_);
    else
        data_->content = kept;
}

void XmlNode::setText(std::string_view text) {
    if (!data_ || data_->type == XmlNodeType::XmlHeader || data_->type == XmlNodeType::XmlCDataNode) return;
    XmlNodeData* node = data_;
    if (node->type == XmlNodeType::XmlElement) {
        node->clear();
        if (text.empty()) return;
        node = storage_->make<XmlNodeData>({.type = XmlNodeType::XmlText});
        data_->append(node);
    }
    node->content = storage_->keep(TagEscaper::encode(text));
}

XmlElement::XmlElement(std::string_view tagName) : XmlNode(std::make_shared<XmlStorage>(), nullptr) {
    data_ = storage_->make<XmlNodeData>(
        {.type = XmlNodeType::XmlElement, .name = storage_->keep(std::string(tagName))});
}

XmlElement::XmlElement(const XmlNode& node) {
    if (node && node.nodeType() == XmlNodeType::XmlElement) XmlNode::operator=(node);
}

std::string XmlElement::name() const {
    return data_ ? std::string(data_->name) : std::string();
}

template <class T>
bool XmlElement::read(std::string_view attributeName, T& field) const {
    const XmlAttributeData* attribute = data_ ? data_->findAttribute(attributeName) : nullptr;
    return attribute && readValue(attribute->value, field);
}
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
    return data_ && data_->attributes;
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
    for (const XmlAttributeData* attribute = data_->attributes; attribute; attribute = attribute->next)
        result.push_back({std::string(attribute->name), std::string(attribute->value)});
    return result;
}

void XmlElement::setAttribute(std::string_view attributeName, const tessel::Json& value) {
    std::string_view text = storage_->keep(value.asText());
    XmlAttributeData** place = &data_->attributes;
    while (*place && (*place)->name != attributeName)
        place = &(*place)->next;
    if (*place)
        (*place)->value = text;
    else
        *place = storage_->make<XmlAttributeData>({storage_->keep(std::string(attributeName)), text});
}
void XmlElement::addAttribute(std::string_view attributeName, const tessel::Json& value) {
    if (hasAttribute(attributeName))
        throw tessel::ArgumentError(
            fmt::format("Tag '{}' has an attribute with name '{}' already.", name(), attributeName));
    setAttribute(attributeName, value);
}
void XmlElement::removeAttribute(std::string_view attributeName) {
    XmlAttributeData** place = &data_->attributes;
    while (*place && (*place)->name != attributeName)
        place = &(*place)->next;
    if (*place) *place = (*place)->next;
}

std::vector<XmlElement> XmlElement::childrens() const {
    return getChildsByName({});
}
std::vector<XmlElement> XmlElement::getChildsByName(std::string_view tagName) const {
    std::vector<XmlElement> result;
    for (XmlNodeData* child = data_ ? data_->firstChild : nullptr; child; child = child->next)
        if (child->type == XmlNodeType::XmlElement && (tagName.empty() || child->name == tagName))
            result.push_back(XmlElement(storage_, child));
    return result;
}
XmlElement XmlElement::getChildByName(std::string_view tagName) const {
    for (XmlNodeData* child = data_ ? data_->firstChild : nullptr; child; child = child->next)
        if (child->type == XmlNodeType::XmlElement && child->name == tagName) return {storage_, child};
    return {};
}

std::vector<XmlNode> XmlElement::children() const {
    std::vector<XmlNode> result;
    for (XmlNodeData* child = data_ ? data_->firstChild : nullptr; child; child = child->next)
        result.push_back(sibling(child));
    return result;
}
XmlElement XmlElement::addChild(std::string_view tagName) {
    XmlNodeData* child = storage_->make<XmlNodeData>(
        {.type = XmlNodeType::XmlElement, .name = storage_->keep(std::string(tagName))});
    data_->append(child);
    return {storage_, child};
}
void XmlElement::remove(const XmlNode& child) {
    if (!child || child.data_->parent != data_)
        throw tessel::OutOfRangeError("The node is no child of this element");
    data_->remove(child.data_);
}
void XmlElement::clear() {
    data_->clear();
}

}  // namespace wrenholt
