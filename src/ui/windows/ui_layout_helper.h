// Puts elements at the edges of the screen and fits them to its size, whatever that is. Their parents must be
// centred on the screen, as windows and panels are.
//
//     UiLayoutHelper::alignElementPosition(close, ElementHorizontalPosition::RightCorner,
//                                          ElementVerticalPosition::TopCorner, 20, 20);
//
// An element that isn't there is left out, and its paddings are 0.
#pragma once

#include "display/objects/ijx_object.h"

namespace wrenholt {

enum class ElementHorizontalPosition { LeftCorner, Center, RightCorner, NotChange };
enum class ElementVerticalPosition { TopCorner, Center, BottomCorner, NotChange };

struct UiLayoutHelper {
    // Paddings grow with the scale of the interface, unless they are fixed.
    enum class Paddings { scaled, fixed };
    static void alignElementPosition(const Ref<IJXObject>& element, ElementHorizontalPosition horPos,
                                     ElementVerticalPosition verPos, float xCornerPadding = 0,
                                     float yCornerPadding = 0, Paddings paddings = Paddings::scaled);

    // The same for the panels around the estate: their paddings are units, and they keep clear of a notch.
    static void alignInSafeArea(const Ref<IJXObject>& element, ElementHorizontalPosition horPos,
                                ElementVerticalPosition verPos, const Vec2& padding);

    // For a window without a frame: its close button goes to the corner, its list's arrows to the sides.
    static void alignAtScreenEdges(const Ref<IJXObject>& closeButton,
                                   const Ref<IJXObject>& leftArrow = nullptr,
                                   const Ref<IJXObject>& rightArrow = nullptr);

    // For a window with up to four cards side by side, and often fewer: its frame is only as wide as they and
    // the margins need, and its close button stays at the frame's corner.
    static void fitFrame(const Ref<IJXObject>& frame, const Ref<IJXObject>& closeButton, size_t cards,
                         float cardWidth, float margins);

    static void stretchElementToScreenSize(const Ref<IJXObject>& element);
    static void stretchElementHorizontallyToScreenSize(const Ref<IJXObject>& element);
    static void stretchElementVerticallyToScreenSize(const Ref<IJXObject>& element);
    // Scales it until it covers the screen, and keeps its shape.
    static void scaleToScreenSize(const Ref<IJXObject>& element);
    // Moves the inner edge to the parent's middle. The pivot must be the element's middle.
    static void stretchHorizontallyToParentCenter(const Ref<IJXObject>& element);

    // How far the element's edge stands from the parent's.
    static float calculateElementLeftPadding(const Ref<IJXObject>& element,
                                             const Ref<IJXObject>& elementParent);
    static float calculateElementRightPadding(const Ref<IJXObject>& element,
                                              const Ref<IJXObject>& elementParent);
    static float calculateElementTopPadding(const Ref<IJXObject>& element,
                                            const Ref<IJXObject>& elementParent);
    static float calculateElementBottomPadding(const Ref<IJXObject>& element,
                                               const Ref<IJXObject>& elementParent);

    // How far elements at the sides move inwards, where the screen has a notch.
    static int leftSafeScreenShift();
    static int rightSafeScreenShift();
};

}  // namespace wrenholt
