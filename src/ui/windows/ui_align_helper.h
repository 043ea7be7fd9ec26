// Places elements of the interface by objects on the estate, and letters in their fields.
//
// What a layout needs for one language alone stands where the layout is used:
//
//     if (GameContext::text->isJapaneseLanguage()) UIAlignHelper::changeFontSize(title_, 30);
#pragma once

#include "display/views/tessel_text_field_jx_object.h"

namespace wrenholt {

class ObjectBase;

struct UIAlignHelper {
    enum class Side { Top, Bottom, Left, Right, RightBottom, Center };
    static constexpr Vec3 OFF_SCREEN{-10000, -10000, 0};

    // The offsets are in units of the interface. The element's parent must be centred on the screen.
    static void alignElementToObject(const Ref<IJXObject>& element, const ObjectBase* object, Side side,
                                     float offsetX = 0, float offsetY = 0);
    // Far off the screen for an object that isn't seen.
    static Vec3 getObjectUIPos(const ObjectBase* object, Side side, float offsetX = 0, float offsetY = 0);
    // Where a point of the estate is seen, in units of the interface from the middle of the screen.
    static Vec3 worldToUiPoint(const Vec3& worldPosition);

    // A text that may shrink to fit its field still may, from this size on.
    // Forced, its least size is just below this one, however small it could get before.
    enum class MinSize { kept, forced };
    static void changeFontSize(const Ref<TesselTextFieldJXObject>& text, int fontSize,
                               MinSize minSize = MinSize::kept);

    // The first goes to the place of the others' first, and they all go to its place; each place is moved by
    // the offset of who left it.
    static void swapObjectsPositions(const Ref<IJXObject>& first, const std::vector<Ref<IJXObject>>& others,
                                     const Vec2& offsetFirst = Vec2(0), const Vec2& offsetSecond = Vec2(0));
};

}  // namespace wrenholt
