/*
 * Turns places on the estate into places on the interface, and adjusts letters and positions of
 * elements. alignElementToObject() sets what getObjectUIPos() finds: a point on the bounds of the
 * object's view, put through worldToUiPoint(). The position is set once and doesn't follow the
 * camera, so a caller has to repeat it after a move.
 */
#include "ui/windows/ui_align_helper.h"

#include "core/startup/game_context.h"
#include "core/startup/resolution_provider.h"
#include "display/models/object_base_model.h"
#include "objects/model/object_base.h"
#include "tessel/platform/screen.h"
#include "tessel/scene/camera.h"

namespace wrenholt {

void UIAlignHelper::alignElementToObject(const Ref<IJXObject>& element, const ObjectBase* object, Side side,
                                         float offsetX, float offsetY) {
    element->setPosition(getObjectUIPos(object, side, offsetX, offsetY));
}

Vec3 UIAlignHelper::getObjectUIPos(const ObjectBase* object, Side side, float offsetX, float offsetY) {
    if (!object || !object->model) return OFF_SCREEN;
    const Ref<WorldJXObject>& view = object->model->view();
    const Vec3 low = view->boundsMinSize(), high = view->boundsMaxSize();
    // An anchor counts from the opposite edge.
    const tessel::Json anchor = object->getTooltipAnchor();
    const float x = anchor["x"].asFloat(), y = anchor["y"].asFloat();

    Vec3 point = view->getWorldPosition();
    // The bounds count from the view's own position. With low.y = -2 and high.y = 6, an anchor of
    // 3 puts the top at -2 + 3 = 1, and an anchor of 0 leaves it at 6. RightBottom takes part in
    // both directions, Center in neither.
    if (side == Side::Top) point.y += y > 0 ? low.y + y : high.y;
    if (side == Side::Bottom || side == Side::RightBottom) point.y += y < 0 ? high.y + y : low.y;
    if (side == Side::Left) point.x += x < 0 ? high.x + x : low.x;
    if (side == Side::Right || side == Side::RightBottom) point.x += x > 0 ? low.x + x : high.x;
    return worldToUiPoint(point) + Vec3(offsetX, offsetY, 0);
}

Vec3 UIAlignHelper::worldToUiPoint(const Vec3& worldPosition) {
    if (!tessel::Camera::main()) return OFF_SCREEN;
    const Vec2 pixel(tessel::Camera::main()->worldToScreen(worldPosition));
    // Pixels count from a corner, the interface from the middle. On 1920 x 1080 with a scale
    // factor of 2, pixel (1160, 640) is (200, 100) from the centre and becomes (100, 50).
    const Vec2 fromCenter = pixel - tessel::Screen::instance().size() * 0.5f;
    return {fromCenter / GameContext::resolutionProvider->scaleFactor(), 0};
}

void UIAlignHelper::changeFontSize(const Ref<TesselTextFieldJXObject>& text, int fontSize, MinSize minSize) {
    TextFormat format = text->textFormat();
    format.size = fontSize;
    if (minSize == MinSize::forced) format.resizeTextMinSize = fontSize;
    // The least size stays below the new one and the largest not under it, so the range holds
    // fontSize. For 30, a least size of 10 stays 10 if kept and becomes 29 if forced; one of 40
    // becomes 29 either way.
    format.resizeTextMinSize = std::min(format.resizeTextMinSize, fontSize - 1);
    format.resizeTextMaxSize = std::max(format.resizeTextMaxSize, fontSize);
    text->setTextFormat(format);
}

void UIAlignHelper::swapObjectsPositions(const Ref<IJXObject>& first,
                                         const std::vector<Ref<IJXObject>>& others, const Vec2& offsetFirst,
                                         const Vec2& offsetSecond) {
    if (!first || others.empty() || !others.front()) return;
    // Read before the first one moves, or its old place would be lost. With the first at x = 10,
    // the others' front at 50 and offsetFirst.x = 5, the others go to 15 and the first to 50.
    const Vec3 place = first->getPosition() + Vec3(offsetFirst, 0);
    first->setPosition(others.front()->getPosition() + Vec3(offsetSecond, 0));
    for (const Ref<IJXObject>& other : others)
        other->setPosition(place);
}

}  // namespace wrenholt
