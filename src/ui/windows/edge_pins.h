// Elements that stay as far from the edges of the screen as their layout has them from its own, whatever
// size the screen has:
//
//     pins_.pin(getChild("CloseButton"), loadedView(), ElementHorizontalPosition::RightCorner,
//               ElementVerticalPosition::TopCorner);   // in initWindowResources()
//     pins_.align();                                   // in alignWindowPosition()
#pragma once

#include "ui/windows/ui_layout_helper.h"

namespace wrenholt {

class EdgePins {
public:
    // The distances are those that it has now in the root.
    void pin(const Ref<IJXObject>& element, const Ref<IJXObject>& root, ElementHorizontalPosition horizontal,
             ElementVerticalPosition vertical);
    // Those of a list that runs across the window, to its sides.
    void pinArrows(const Ref<IJXObject>& left, const Ref<IJXObject>& right, const Ref<IJXObject>& root);

    void align(UiLayoutHelper::Paddings paddings = UiLayoutHelper::Paddings::scaled) const;
    void alignInSafeArea() const;

private:
    struct Pin {
        Ref<IJXObject> element;
        ElementHorizontalPosition horizontal;
        ElementVerticalPosition vertical;
        Vec2 padding;
    };
    std::vector<Pin> pins_;
};

}  // namespace wrenholt
