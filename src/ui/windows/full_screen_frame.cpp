#include "ui/windows/full_screen_frame.h"

#include "ui/windows/ui_layout_helper.h"

namespace wrenholt {

void FullScreenFrame::attach(const Ref<IJXObject>& root, std::string_view headerName, std::string_view ending,
                             std::string_view closeName) {
    ending_ = ending;
    root_ = root;
    header_ = root->getChild(std::string(headerName) + ending_);
    closeButton_ = root->getChild(std::string(closeName) + ending_);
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
        const Ref<IJXObject> corner = root_->getChild(name + ending_);
        UiLayoutHelper::alignElementPosition(corner, x, y);
        UiLayoutHelper::stretchHorizontallyToParentCenter(corner);
    }
    UiLayoutHelper::alignElementPosition(header_, X::NotChange, Y::TopCorner);
    UiLayoutHelper::alignElementPosition(closeButton_, X::RightCorner, Y::TopCorner, closePadding_.x,
                                         closePadding_.y);
}

void FullScreenFrame::alignInSafeArea() const {
    align();
    closeButton_->setX(closeButton_->x() - static_cast<float>(UiLayoutHelper::rightSafeScreenShift()));
}

void EdgeArrows::attach(const Ref<IJXObject>& left, const Ref<IJXObject>& right, const Ref<IJXObject>& root) {
    left_ = left;
    right_ = right;
    leftPadding_ = UiLayoutHelper::calculateElementLeftPadding(left, root);
    rightPadding_ = UiLayoutHelper::calculateElementRightPadding(right, root);
}

void EdgeArrows::align() const {
    using X = ElementHorizontalPosition;
    constexpr auto sameHeight = ElementVerticalPosition::NotChange;
    UiLayoutHelper::alignElementPosition(left_, X::LeftCorner, sameHeight, leftPadding_);
    UiLayoutHelper::alignElementPosition(right_, X::RightCorner, sameHeight, rightPadding_);
}

}  // namespace wrenholt
