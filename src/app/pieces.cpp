/*
 * Builds small scenes out of packaged models, textures, sprites and text. place and element make
 * objects, write puts a Text on an element, and lookAtSamples sets up the main camera, through
 * which groundAt turns a canvas point into a place on the ground. Both of the latter need a main
 * camera.
 */
#include "app/pieces.h"

#include "tessel/assets/resources.h"
#include "tessel/font/fonts.h"
#include "tessel/platform/screen.h"
#include "tessel/scene/camera.h"
#include "tessel/scene/clips.h"
#include "tessel/ui/canvas.h"

namespace wrenholt {

using namespace tessel;

Object& place(const std::string& model, const Vec3& position, float yaw) {
    const auto original =
        Resources::instance().find<Object>("tilvane/embeded_by_platform/gfx/3d_models/" + model);
    // A model that isn't found gives an empty object of that name, so the caller gets something to
    // work with either way.
    Object& object = original ? original->copy() : Object::make(model);
    object.transform().setPosition(position);
    object.transform().setRotation({0, yaw, 0});
    if (auto* player = object.get<ClipPlayer>()) player->play("idle");
    return object;
}

std::shared_ptr<Texture> textureOf(const std::string& name) {
    return Resources::instance().find<Texture>("tilvane/gfx/3d_models/textures_embed/" + name);
}

std::shared_ptr<Sprite> spriteOf(std::string_view name) {
    const std::string sheet = "tilvane/qz_gui_embed/qz_embed_pack/gui_qz_loader_embedpack";
    for (const Asset& asset : Resources::instance().loadNow(sheet)->all())
        if (auto* sprite = std::get_if<std::shared_ptr<Sprite>>(&asset))
            if ((*sprite)->name == name) return *sprite;
    return nullptr;
}

Object& element(Object& parent, const std::string& name, const Vec2& middle, const Vec2& size) {
    Object& object = Object::make(name);
    Element::of(object).setSize(size);
    object.transform().setPosition(Vec3(middle, 0));
    parent.addChild(object);
    return object;
}

Text& write(Object& parent, const std::string& text, const Vec2& middle, const Vec2& size, float letters,
            const std::string& font) {
    TextStyle style{.font = &Fonts::instance().find(font), .size = letters, .align = Align::MiddleCenter};
    Text& written = element(parent, "text", middle, size).add<Text>(text, style);
    written.setColor({0.29f, 0.17f, 0.1f, 1});
    return written;
}

void lookAtSamples() {
    Transform& eye = Camera::main()->object().transform();
    eye.setRotation({30, 45, 0});
    // The reverse of the view direction for a pitch of 30 and a yaw of 45, times 200, so the eye
    // looks straight at the origin. Change the rotation and these numbers together.
    eye.setPosition(Vec3(-0.6124f, 0.5f, -0.6124f) * 200.0f);
    Camera::main()->setFieldOfView(7);
}

Vec3 groundAt(const Vec2& point) {
    const Vec2 pixel = Screen::instance().size() * 0.5f + point * Canvas::main()->scaleFactor();
    const Ray ray = Camera::main()->rayThrough(pixel);
    // Follows the ray to height 0: from a height of 100 with direction.y at -0.5 the ratio is
    // -200, so it goes 200 along the ray. A level ray has no such point.
    return ray.origin - ray.direction * (ray.origin.y / ray.direction.y);
}

}  // namespace wrenholt
