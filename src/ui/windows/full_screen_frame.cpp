#include "ui/windows/full_screen_frame.h"

#include "ui/windows/ui_layout_helper.h"

namespace wrenholt {

void FullScreenFrame::attach(const Ref<IJXObject>& root, std::string_view headerName) {
    root_ = root;
    header_ = root->getChild(headerName);
    closeButton_ = root->getChild("CloseButton");
    closePadding_ = {UiLayoutHelper::calculateElementRightPadding(closeButton_, root),
                     UiLayoutHelper::calculateElementTopPadding(closeButton_, root)};
}

void FullScreenFrame::align() const {
    if (!root_) return;
    using X = ElementHorizontalPosition;
    using Y = ElementVerticalPosition;
    for (const auto& [name, x, y] : {std::tuple{"TopLeftBackground", X::LeftCorner, Y::TopCorner},
                                     {"TopRightBackground", X::RightCorner, Y::TopCorner},
                                     {"BottomLeftBackground", X::LeftCorner, Y::BottomCorner},
                                     {"BottomRightBackground", X::RightCorner, Y::BottomCorner}}) {
        const Ref<IJXObject> corner = root_->getChild(name);
        UiLayoutHelper::alignElementPosition(corner, x, y);
        UiLayoutHelper::stretchHorizontallyToParentCenter(corner);
    }
    UiLayoutHelper::alignElementPosition(header_, X::NotChange, Y::TopCorner);
    UiLayoutHelper::alignElementPosition(closeButton_, X::RightCorner, Y::TopCorner, closePadding_.x,
                                         closePadding_.y);
}

}  // namespace wrenholt
