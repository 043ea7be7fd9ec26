/*
 * Builds a tree from a text and searches it. fromText() makes an unnamed root in a storage of its
 * own, and the parser hangs the nodes below it. The searches walk from the root in the order of
 * the text, and the handles they give share its storage, so results outlive the document object. A
 * default document has no root node, and searches find nothing there.
 */
#include "core/data/xml_document.h"

#include "core/data/xml_parser.h"
#include "core/data/xml_storage.h"
#include "tessel/base/enums.h"
#include "tessel/base/errors.h"
#include "tessel/storage/files.h"

namespace wrenholt {

// Starts behind `node`, so neither that node nor `top` is a result; passing the last result back
// in continues the search.
static XmlNodeData* nextElement(XmlNodeData* node, const XmlNodeData* top, std::string_view tagName) {
    while (node && (node = node->following(top)))
        if (node->type() == XmlNodeType::XmlElement && tessel::equalIgnoringCase(node->text(), tagName))
            break;
    return node;
}

XmlDocument XmlDocument::fromText(std::string text) {
    XmlDocument document;
    document.root_ = XmlElement("");
    // Kept before parsing, because innerXml_ and the nodes are views into this string.
    const std::string& kept = document.root_.storage_->keep(std::move(text));
    document.innerXml_ = kept;
    parseXml(*document.root_.storage_, kept, document.root_.data_);
    return document;
}

XmlDocument XmlDocument::fromFile(const std::filesystem::path& path) {
    return fromText(tessel::readFile(path).value_or(""));
}

XmlElement XmlDocument::findElement(std::string_view tagName) const {
    XmlNodeData* found = nextElement(root_.data_, root_.data_, tagName);
    return found ? XmlElement(root_.storage_, found) : XmlElement();
}

XmlElement XmlDocument::getFirstElementWithTagName(std::string_view tagName) const {
    if (XmlElement element = findElement(tagName)) return element;
    throw tessel::ArgumentError(fmt::format("XML has no elements with such tag: '{}'.", tagName));
}

std::vector<XmlElement> XmlDocument::getAllElementsWithTagName(std::string_view tagName) const {
    std::vector<XmlElement> result;
    for (XmlNodeData* node = root_.data_; (node = nextElement(node, root_.data_, tagName));)
        result.push_back(XmlElement(root_.storage_, node));
    return result;
}

std::vector<XmlNode> XmlDocument::find(const std::function<bool(const XmlNode&)>& test) const {
    std::vector<XmlNode> result;
    for (XmlNodeData* data = root_.data_; data && (data = data->following(root_.data_));)
        if (XmlNode node = root_.sibling(data); test(node)) result.push_back(std::move(node));
    return result;
}

}  // namespace wrenholt
