/*
 * Places and sizes elements in units of the interface, which are screen pixels divided by the
 * scale factor. The sums take x and y from the parent's middle, y growing upwards, and an
 * element's position as its own middle. Screen size, safe area and scale are read anew on each
 * call and nothing is kept, so the calls have to be repeated when the screen changes. The safe
 * area's shifts stay in pixels until alignInSafeArea() turns them into units.
 */
#include "ui/windows/ui_layout_helper.h"

#include "core/data/log.h"
#include "core/data/math_helper.h"
#include "core/startup/game_context.h"
#include "core/startup/resolution_provider.h"
#include "tessel/platform/screen.h"

namespace wrenholt {
namespace {

float scaleFactor() {
    return GameContext::resolutionProvider->scaleFactor();
}

// The screen in UI units.
Vec2 screenSize() {
    // 1920 x 1080 pixels at a scale of 1.5 are 1280 x 720 units.
    return tessel::Screen::instance().size() / scaleFactor();
}

// Half the margin, in whole pixels.
int safeShift(float margin) {
    // The cast cuts the fraction off: a margin of 45 gives 22.
    return static_cast<int>(margin * 0.5f);
}

}  // namespace

void UiLayoutHelper::alignElementPosition(const Ref<IJXObject>& element, ElementHorizontalPosition horPos,
                                          ElementVerticalPosition verPos, float xCornerPadding,
                                          float yCornerPadding, Paddings paddings) {
    // On a screen of 1280 x 720 units at a scale of 1.5, an element of 80 x 80 with paddings of 20
    // gets a corner of (570, 290) when they are scaled, since 20 becomes 30, and of (580, 300)
    // when they are fixed. The left and lower edges are the same numbers negated.
    const Vec2 padding =
        Vec2(xCornerPadding, yCornerPadding) * (paddings == Paddings::scaled ? scaleFactor() : 1);
    // Where the element touches the right and the upper edge.
    const Vec2 corner = (screenSize() - Vec2(element->width(), element->height())) * 0.5f - padding;
    switch (horPos) {
        case ElementHorizontalPosition::LeftCorner:
            element->setX(-corner.x);
            break;
        case ElementHorizontalPosition::Center:
            element->setX(0);
            break;
        case ElementHorizontalPosition::RightCorner:
            element->setX(corner.x);
            break;
        case ElementHorizontalPosition::NotChange:
            break;
    }
    switch (verPos) {
        case ElementVerticalPosition::TopCorner:
            element->setY(corner.y);
            break;
        case ElementVerticalPosition::Center:
            element->setY(0);
            break;
        case ElementVerticalPosition::BottomCorner:
            element->setY(-corner.y);
            break;
        case ElementVerticalPosition::NotChange:
            break;
    }
}

void UiLayoutHelper::alignInSafeArea(const Ref<IJXObject>& element, ElementHorizontalPosition horPos,
                                     ElementVerticalPosition verPos, const Vec2& padding) {
    // alignAtScreenEdges() passes null for the arrows that its caller left out.
    if (!element) return;
    // Every position but LeftCorner takes the right shift. That does no harm to Center and
    // NotChange, which don't use the horizontal padding.
    const int shift =
        horPos == ElementHorizontalPosition::LeftCorner ? leftSafeScreenShift() : rightSafeScreenShift();
    // The shift is in pixels and the padding in units, hence the division: 90 unsafe pixels give a
    // shift of 45, which is 30 units at a scale of 1.5, and a padding of 16 becomes 46. The sum
    // must go on as fixed, or it would be multiplied by the scale once more.
    alignElementPosition(element, horPos, verPos, padding.x + static_cast<float>(shift) / scaleFactor(),
                         padding.y, Paddings::fixed);
}

void UiLayoutHelper::alignAtScreenEdges(const Ref<IJXObject>& closeButton, const Ref<IJXObject>& leftArrow,
                                        const Ref<IJXObject>& rightArrow) {
    using enum ElementHorizontalPosition;
    alignInSafeArea(closeButton, RightCorner, ElementVerticalPosition::TopCorner, {24, 20});
    // The arrows keep the height that the layout gave them.
    alignInSafeArea(leftArrow, LeftCorner, ElementVerticalPosition::NotChange, {16, 0});
    alignInSafeArea(rightArrow, RightCorner, ElementVerticalPosition::NotChange, {16, 0});
}

void UiLayoutHelper::fitFrame(const Ref<IJXObject>& frame, const Ref<IJXObject>& closeButton, size_t cards,
                              float cardWidth, float margins) {
    // Fewer than two cards, even none, still get a frame for two, and more than four get one for
    // four.
    const float width = margins + cardWidth * static_cast<float>(std::clamp<size_t>(cards, 2, 4));
    // Half of the change goes to each side of the frame, so the button moves by that half. This
    // must come before setWidth(), as it needs the old width: with margins of 100 and three cards
    // of 200, a frame of 900 shrinks to 700 and the button moves 100 to the left. A second call
    // with the same cards moves nothing.
    closeButton->setX(closeButton->x() + (width - frame->width()) / 2);
    frame->setWidth(width);
}

void UiLayoutHelper::stretchElementToScreenSize(const Ref<IJXObject>& element) {
    stretchElementHorizontallyToScreenSize(element);
    stretchElementVerticallyToScreenSize(element);
}
void UiLayoutHelper::stretchElementHorizontallyToScreenSize(const Ref<IJXObject>& element) {
    element->setWidth(screenSize().x);
}
void UiLayoutHelper::stretchElementVerticallyToScreenSize(const Ref<IJXObject>& element) {
    element->setHeight(screenSize().y);
}

void UiLayoutHelper::scaleToScreenSize(const Ref<IJXObject>& element) {
    const Vec2 size(element->width(), element->height());
    // An element without a size would cause a division by zero below.
    if (size.x <= 0 || size.y <= 0) return;
    const Vec2 scale = screenSize() / size;
    // The larger ratio covers both directions: 1000 x 600 on a screen of 1280 x 720 has the ratios
    // 1.28 and 1.2, takes 1.28 and stands out by 48 units in height.
    element->setScale(std::max(scale.x, scale.y), std::max(scale.x, scale.y), element->scaleZ());
}

void UiLayoutHelper::stretchHorizontallyToParentCenter(const Ref<IJXObject>& element) {
    if (!isRoundEqual(element->pivotX(), 0.5f) || !isRoundEqual(element->pivotY(), 0.5f))
        return Log::e(
            fmt::format("stretchHorizontallyToParentCenter: this method is working with pivot point "
                        "[0.5:0.5] only but found [{}:{}]. Stretching of '{}' was skipped.",
                        element->pivotX(), element->pivotY(), element->name()));
    // From the inner edge to the parent's middle; negative if the element reaches across it. The
    // outer edge stays where it is: x = -300 and a width of 200 give a gap of 200, so the width
    // becomes 400 and x becomes -200. With x = -50 the gap is -50, and the element shrinks to 150
    // at x = -75.
    const float gap = std::abs(element->x()) - element->width() * 0.5f;
    element->setWidth(element->width() + gap);
    element->setX(element->x() + (element->x() < 0 ? gap : -gap) * 0.5f);
}

float UiLayoutHelper::calculateElementLeftPadding(const Ref<IJXObject>& element,
                                                  const Ref<IJXObject>& elementParent) {
    if (!element || !elementParent) return 0;
    return std::abs(elementParent->width() * 0.5f + element->x() - element->width() * 0.5f -
                    elementParent->x());
}
// The result has no sign: in a parent 800 wide, an element 100 wide gives 50 at x = 300, where it
// stands inside, and also at x = 400, where it hangs out by as much.
float UiLayoutHelper::calculateElementRightPadding(const Ref<IJXObject>& element,
                                                   const Ref<IJXObject>& elementParent) {
    if (!element || !elementParent) return 0;
    return std::abs(elementParent->width() * 0.5f - element->x() - element->width() * 0.5f);
}
float UiLayoutHelper::calculateElementTopPadding(const Ref<IJXObject>& element,
                                                 const Ref<IJXObject>& elementParent) {
    if (!element || !elementParent) return 0;
    return std::abs(elementParent->height() * 0.5f - element->y() - element->height() * 0.5f);
}
float UiLayoutHelper::calculateElementBottomPadding(const Ref<IJXObject>& element,
                                                    const Ref<IJXObject>& elementParent) {
    if (!element || !elementParent) return 0;
    return std::abs(elementParent->height() * 0.5f + element->y() - element->height() * 0.5f -
                    elementParent->y());
}

int UiLayoutHelper::leftSafeScreenShift() {
    return safeShift(tessel::Screen::instance().safeArea().position.x);
}
// What the safe area leaves free on the right: of 2400 pixels, with a safe area 2220 wide that
// begins at 90, 90 are left and the shift is 45.
int UiLayoutHelper::rightSafeScreenShift() {
    const tessel::Screen& screen = tessel::Screen::instance();
    const tessel::Rect safe = screen.safeArea();
    return safeShift(screen.size().x - safe.position.x - safe.size.x);
}

}  // namespace wrenholt
