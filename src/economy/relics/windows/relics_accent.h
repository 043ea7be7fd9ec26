// How the relics' windows help the tutorial: an arrow points at something, and only one element of the window
// takes input meanwhile.
#pragma once

#include <optional>

#include "guidance/tutorial/pick_tool.h"
#include "ui/controls/point_arrow.h"

namespace wrenholt {

class RelicsAccent {
public:
    explicit RelicsAccent(std::string arrowName) : arrowName_(std::move(arrowName)) {}

    // An arrow that is there stays as it is.
    void point(const Ref<IJXObject>& element, AlignPointArrow align, const PointArrowPlacement& placement) {
        if (pointArrow_) return;
        pointArrow_.emplace(arrowName_).showOnToDisplayElement(element, align, placement);
    }
    void lock(const Ref<IJXObject>& root, const Ref<IJXObject>& element) {
        pickTool_.activate(root, element);
    }
    void reset() {
        pointArrow_.reset();
        pickTool_.deactivate();
    }

private:
    std::string arrowName_;
    std::optional<PointArrow> pointArrow_;
    PickTool pickTool_;
};

}  // namespace wrenholt
