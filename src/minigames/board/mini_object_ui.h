// What is seen of a piece: its picture, and what lies over that while it is selected or frozen. All hang on
// one view, whose place is the piece's.
#pragma once

#include "ui/controls/image_item.h"

namespace wrenholt {

struct MiniObjectUI {
    explicit MiniObjectUI(std::string name) : view(IJXObject::make<TesselUIJXObject>(std::move(name))) {}
    ~MiniObjectUI() { view->destroy(); }

    const Ref<IJXObject> view;
    ImageItem image;
    ImageItem selector;
    ImageItem freeze;
};

}  // namespace wrenholt
