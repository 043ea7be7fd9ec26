// Stands for an object that is still covered by fog, and keeps what the server told of it. When the land
// there is opened, it makes the real object.
#pragma once

#include <memory>

#include "core/data/xml_element.h"
#include "objects/model/item_meta.h"

namespace wrenholt {

class ObjectBase;

class PseudoFogItem : public std::enable_shared_from_this<PseudoFogItem> {
public:
    PseudoFogItem(int objectID, const ItemMeta& meta, const XmlElement& element);

    const int objectID;
    const int x, y;
    const ItemMeta& meta() const { return meta_; }

    // The tiles it covers, turned as the object will be.
    int fieldWidth() const { return std::max(isTurned() ? meta_.height : meta_.width, 1); }
    int fieldHeight() const { return std::max(isTurned() ? meta_.width : meta_.height, 1); }

    // What the server told, as it was.
    const std::string& toldAs() const { return xmlDataObject_; }

    // Whether the opened land has come here.
    bool canOpenFog() const;
    // From then on it belongs to the real object. If that can't be made, it stays under the fog.
    void openFog();

private:
    bool isTurned() const { return rotation_ % 180 != 0; }

    const ItemMeta& meta_;
    std::string xmlDataObject_;  // not the element itself, which would keep the whole answer
    int rotation_;
};

}  // namespace wrenholt
