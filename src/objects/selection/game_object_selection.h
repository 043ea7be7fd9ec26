// A coloured frame on the ground around an object. It pops up when it is made, and goes wherever the object
// goes.
#pragma once

#include "display/objects/ijx_object.h"

namespace wrenholt {

class ObjectBase;

class GameObjectSelection {
public:
    GameObjectSelection(const ObjectBase& target, uint32_t color);
    ~GameObjectSelection() { view_->destroy(); }
    GameObjectSelection(const GameObjectSelection&) = delete;
    GameObjectSelection& operator=(const GameObjectSelection&) = delete;

    uint32_t color() const { return color_; }

private:
    void updatePosition();

    const ObjectBase& target_;
    uint32_t color_;
    Ref<IJXObject> view_;
};

}  // namespace wrenholt
