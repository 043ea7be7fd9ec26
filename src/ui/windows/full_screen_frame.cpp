/*
 * Keeps the four background corners, the header and the close button of a full-screen window at
 * its edges. attach() finds the header and the button and measures the button's distance; align()
 * looks up the corners by name each time and moves everything.
 */
#include "ui/windows/full_screen_frame.h"

#include "ui/windows/season_decorations.h"

namespace wrenholt {

void FullScreenFrame::attach(const Ref<IJXObject>& root, std::string_view headerName, std::string_view ending,
                             std::string_view closeButtonName) {
    ending_ = ending;
    root_ = root;
    // The ending is joined to each name: "HeaderContainer" with the ending "Wide" looks for
    // "HeaderContainerWide".
    header_ = root->getChild(std::string(headerName) + ending_);
    closeButton_ = root->getChild(std::string(closeButtonName) + ending_);
    closePin_.pin(closeButton_, root, ElementHorizontalPosition::RightCorner,
                  ElementVerticalPosition::TopCorner);
}

void FullScreenFrame::align() const {
    if (!root_) return;
    using X = ElementHorizontalPosition;
    using Y = ElementVerticalPosition;
    for (const auto& [name, x, y] : {std::tuple{"TopLeftBackground", X::LeftCorner, Y::TopCorner},
                                     {"TopRightBackground", X::RightCorner, Y::TopCorner},
                                     {"BottomLeftBackground", X::LeftCorner, Y::BottomCorner},
                                     {"BottomRightBackground", X::RightCorner, Y::BottomCorner}}) {
        const Ref<IJXObject> corner = root_->getChild(name + ending_);
        UiLayoutHelper::alignElementPosition(corner, x, y);
        UiLayoutHelper::stretchHorizontallyToParentCenter(corner);
    }
    UiLayoutHelper::alignElementPosition(header_, X::NotChange, Y::TopCorner);
    closePin_.align();
    alignSeasonDecorations(root_);
}

void FullScreenFrame::alignInSafeArea() const {
    align();
    // align() has just put the button back at its pinned distance, so the shift is taken off once
    // however often this runs: from 900 with a shift of 40 it is 860 each time.
    closeButton_->setX(closeButton_->x() - static_cast<float>(UiLayoutHelper::rightSafeScreenShift()));
}

}  // namespace wrenholt
