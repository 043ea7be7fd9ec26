// Reads XML as the game's servers write it, in one pass and without recursion. It never gives up on a broken
// structure: a closing tag that doesn't fit is dropped, what never closes ends with the text, and a "<" that
// starts no tag is text. The one thing it refuses is a tag with the same attribute twice.
#pragma once

#include <string>

namespace wrenholt {

class XmlNodeData;
class XmlStorage;

// Makes the text, which the storage keeps, the content of this node. A text that is refused is logged and
// leaves the node empty.
void parseXml(XmlStorage& storage, const std::string& text, XmlNodeData* root);

}  // namespace wrenholt
