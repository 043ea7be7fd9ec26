/*
 * Links, unlinks and walks node records, and hands out memory for attributes and texts. Nothing is
 * freed one by one: what is removed or replaced stays until the storage goes, so pointers to nodes
 * and views of kept texts remain valid.
 */
#include "core/data/xml_storage.h"

#include "tessel/base/log.h"

namespace wrenholt {

XmlAttributeData* XmlNodeData::findAttribute(std::string_view name) const {
    for (XmlAttributeData& attribute : attributes())
        if (attribute.name() == name) return &attribute;
    return nullptr;
}

void XmlNodeData::removeAttribute(XmlAttributeData* attribute) {
    std::copy(attribute + 1, attributes_ + attributeCount_, attribute);
    --attributeCount_;
}

XmlNodeData* XmlNodeData::following(const XmlNodeData* top) const {
    if (firstChild_) return firstChild_;
    const XmlNodeData* node = this;
    // Climbs until a node has a next one or `top` is reached, so this node must be `top` or lie
    // below it.
    while (node != top && !node->next_)
        node = node->parent_;
    return node == top ? nullptr : node->next_;
}

void XmlNodeData::remove(XmlNodeData* child) {
    XmlNodeData* previous = nullptr;
    for (XmlNodeData* node = firstChild_; node != child; node = node->next_)
        previous = node;
    (previous ? previous->next_ : firstChild_) = child->next_;
    if (lastChild_ == child) lastChild_ = previous;
    // The removed node keeps its own children, so a handle to it can still be read.
    child->parent_ = child->next_ = nullptr;
}

void XmlNodeData::clear() {
    while (firstChild_)
        remove(firstChild_);
}

void XmlStorage::setAttributes(XmlNodeData& node, std::span<const XmlAttributeData> attributes, size_t room) {
    void* place = memory_.allocate(room * sizeof(XmlAttributeData), alignof(XmlAttributeData));
    node.attributes_ = static_cast<XmlAttributeData*>(place);
    node.attributeCount_ = attributes.size();
    node.attributeRoom_ = room;
    std::uninitialized_copy(attributes.begin(), attributes.end(), node.attributes_);
}

void XmlStorage::addAttribute(XmlNodeData& node, const XmlAttributeData& attribute) {
    // From nothing, the room grows to 2, 6, 14 and so on, so that many additions cause few copies.
    if (node.attributeCount_ == node.attributeRoom_)
        setAttributes(node, node.attributes(), 2 * node.attributeRoom_ + 2);
    node.attributes_[node.attributeCount_++] = attribute;
}

std::string& XmlStorage::keep(std::string text) {
    // The records store sizes in 32 bits.
    if (text.size() > UINT32_MAX) {
        tessel::logError("XML can't hold a text of {} bytes", text.size());
        text.clear();
    }
    // A deque doesn't move its strings when it grows at the end; views of short ones may point
    // into the string object itself.
    return texts_.emplace_back(std::move(text));
}

}  // namespace wrenholt
