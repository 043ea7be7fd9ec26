// Lets only one element of a window take input, until it is deactivated. What took none before stays so.
#pragma once

#include <vector>

#include "display/objects/ijx_object.h"

namespace wrenholt {

class PickTool {
public:
    void activate(const Ref<IJXObject>& root, const Ref<IJXObject>& element);
    void deactivate();

private:
    void forAll(const Ref<IJXObject>& root, const Ref<IJXObject>& element);

    std::vector<Ref<IJXObject>> disabledObjects_;
};

}  // namespace wrenholt
