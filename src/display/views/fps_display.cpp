/*
 * Writes a block of measurements over the canvas and renews it on every update. The first update
 * makes the label; later ones only bring it to the front and replace its text. The text is put
 * together from the smoothed frame time, the screen, the pointer and, while there is a 3D world,
 * its camera and drag state.
 */
#include "display/views/fps_display.h"

#include "core/startup/game_context.h"
#include "core/startup/resolution_provider.h"
#include "display/models/object_base_model.h"
#include "display/objects/tessel_context.h"
#include "display/world/world_3d.h"
#include "tessel/platform/input.h"
#include "tessel/platform/screen.h"

namespace wrenholt {

void FPSDisplay::update(float frameTime) {
    // Moves a tenth of the way to the newest frame time, so single slow frames hardly show. It
    // starts at 0: with steady frames of 16 ms it reads 1.6 ms after the first and about 10.4 ms
    // after ten.
    deltaTime_ += (frameTime - deltaTime_) * 0.1f;
    if (!label_) showLabel();
    // Views added to the canvas since the last frame would otherwise come after the label and
    // could cover it.
    label_->object().moveToLast();
    label_->setText(text());
}

void FPSDisplay::showLabel() {
    // Scales the letters with the canvas: a height of 1080 gives 28.8, cut to 28.
    const auto size = static_cast<int>(TesselContext::canvasRoot()->height() * 2 / 75);
    label_ = IJXObject::make<TesselTextFieldJXObject>("FPSDisplay",
                                                      TextFormat(size, "", Align::UpperLeft, "#000000"));
    TesselContext::canvasRoot()->addChild(label_);
    label_->setAnchor({0, 0}, {1, 1});
}

namespace {

std::string worldText() {
    if (!GameContext::world3D) return {};
    const World3DController& controller = GameContext::world3D->controller;
    const Vec3 tile = controller.picking.picked().point, offset = controller.lastDragOffset(),
               speed = controller.dragSpeed();
    // Starts with a line break because the text before it ends without one. Without a world
    // nothing is added, not even an empty line.
    return fmt::format("\nTile Pos: {:.0f} {:.0f}\n", tile.x, tile.z) +
           fmt::format("Zoom: {}, Drag E/S/U/V: {}/{}/{}/{}\n",
                       GameContext::world3D->camera.currentZoomInfo().y, controller.isDragEnabled(),
                       controller.isDragStarted(), controller.isUserDragActive(),
                       controller.isVelocityDragActive()) +
           fmt::format("Drag: ({:.2f}, {:.2f}), Vel: ({:.2f}, {:.2f}), (Thr: {}, {})", offset.x, offset.z,
                       speed.x, speed.z, controller.tuning.minStartDragThreshold,
                       controller.tuning.minContinueDragThreshold);
}

}  // namespace

std::string FPSDisplay::text() const {
    const ResolutionProvider& resolution = *GameContext::resolutionProvider;
    const Vec2 screen = tessel::Screen::instance().size(), pointer = tessel::Input::instance().pointer();
    const Vec2 fromCenter = pointer - screen / 2.0f;
    // The lower limit keeps the division from failing at a frame time of 0, and caps the rate
    // shown at 10000.
    return fmt::format("{:.1f} ms ({:.0f} fps)\n", deltaTime_ * 1000, 1 / std::max(deltaTime_, 1e-4f)) +
           fmt::format("Render Screen: {}--{}\n", screen.x, screen.y) +
           fmt::format("Scale Screen: {}--{}\n", resolution.screenScaleWidth(),
                       resolution.screenScaleHeight()) +
           fmt::format("Scale factor: {}\n", resolution.scaleFactor()) +
           fmt::format("Mouse Pos: ({:.1f}, {:.1f}, 0.0)\n", pointer.x, pointer.y) +
           fmt::format("UI Pos: {} {}\n", fromCenter.x, fromCenter.y) +
           fmt::format("ObjectBaseModel3D stats: {}\n", ObjectBaseModel::toStringStats()) +
           fmt::format("DPI-M: {}\n", std::max(resolution.screenDpi() / 160, 1.0f)) +
           fmt::format("UI drag threshold: {}", tessel::Input::instance().dragThreshold()) + worldText();
}

}  // namespace wrenholt
