// The icon of one thing in a list: its picture, its number, its buttons.
// TODO(ui/icons): everything but what lists ask for
#pragma once

#include "display/objects/ijx_object.h"

namespace wrenholt {

class GameItemIconBase : public tessel::Trackable {
public:
    Ref<IJXObject> view;

    // The room that it takes where icons of all sizes follow each other.
    virtual float realWidth() const { return view->width(); }
    virtual float realHeight() const { return view->height(); }
};

}  // namespace wrenholt
