#include "core/data/xml_storage.h"

namespace wrenholt {

void XmlNodeData::append(XmlNodeData* child) {
    child->parent = this;
    child->previous = lastChild;
    child->next = nullptr;
    (lastChild ? lastChild->next : firstChild) = child;
    lastChild = child;
}

void XmlNodeData::remove(XmlNodeData* child) {
    (child->previous ? child->previous->next : firstChild) = child->next;
    (child->next ? child->next->previous : lastChild) = child->previous;
    child->parent = child->previous = child->next = nullptr;
}

void XmlNodeData::clear() {
    while (firstChild)
        remove(firstChild);
}

XmlNodeData* XmlNodeData::following(const XmlNodeData* top) {
    if (firstChild) return firstChild;
    XmlNodeData* node = this;
    while (node != top && !node->next)
        node = node->parent;
    return node == top ? nullptr : node->next;
}

XmlAttributeData* XmlNodeData::findAttribute(std::string_view attributeName) const {
    XmlAttributeData* attribute = attributes;
    while (attribute && attribute->name != attributeName)
        attribute = attribute->next;
    return attribute;
}

}  // namespace wrenholt
