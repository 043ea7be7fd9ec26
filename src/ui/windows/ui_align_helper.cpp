#include "ui/windows/ui_align_helper.h"

#include "core/startup/game_context.h"
#include "core/startup/resolution_provider.h"
#include "objects/model/object_base.h"
#include "tessel/platform/screen.h"
#include "tessel/scene/camera.h"

namespace wrenholt {

void UIAlignHelper::alignElementToObject(const Ref<IJXObject>& element, const ObjectBase* object, Side side,
                                         float offsetX, float offsetY) {
    element->setPosition(getObjectUIPos(object, side, offsetX, offsetY));
}

// TODO(objects/model): the object's own "tooltipAnchor" in place of its edges
Vec3 UIAlignHelper::getObjectUIPos(const ObjectBase* object, Side side, float offsetX, float offsetY) {
    if (!object || !object->view || !tessel::Camera::main()) return {-10000, -10000, 0};
    Vec3 point = object->view->getWorldPosition();
    const Vec3 low = object->view->boundsMinSize(), high = object->view->boundsMaxSize();
    if (side == Side::Top) point.y = high.y;
    if (side == Side::Bottom || side == Side::RightBottom) point.y = low.y;
    if (side == Side::Left) point.x = low.x;
    if (side == Side::Right || side == Side::RightBottom) point.x = high.x;

    const Vec2 pixel(tessel::Camera::main()->worldToScreen(point));
    const Vec2 place =
        (pixel - tessel::Screen::instance().size() * 0.5f) / GameContext::resolutionProvider->scaleFactor();
    return {place + Vec2(offsetX, offsetY), 0};
}

void UIAlignHelper::changeFontSize(const Ref<TesselTextFieldJXObject>& text, int fontSize) {
    TextFormat format = text->textFormat();
    format.size = fontSize;
    format.resizeTextMinSize = std::min(format.resizeTextMinSize, fontSize - 1);
    format.resizeTextMaxSize = std::max(format.resizeTextMaxSize, fontSize);
    text->setTextFormat(format);
}

}  // namespace wrenholt
