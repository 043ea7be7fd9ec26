// Stacks elements inside their common parent, from its top to its bottom. What stands beside others takes no
// height:
//
//     Column column;
//     column.beside(time_, 30);
//     column.add(name_, 30);
//     column.skip(6);
//     column.add(text_, text_->height());
//     background_->setHeight(column.place());
#pragma once

#include "display/objects/ijx_object.h"

namespace wrenholt {

class Column {
public:
    void skip(float height) { height_ += height; }
    void beside(const Ref<IJXObject>& element, float height) {
        places_.emplace_back(element, height_ + height / 2);
    }
    void add(const Ref<IJXObject>& element, float height) {
        beside(element, height);
        skip(height);
    }
    // Gives the height of all.
    float place() const {
        for (const auto& [element, middle] : places_)
            element->setY(height_ / 2 - middle);
        return height_;
    }

private:
    std::vector<std::pair<Ref<IJXObject>, float>> places_;
    float height_ = 0;
};

}  // namespace wrenholt
