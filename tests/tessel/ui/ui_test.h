// A canvas of 1000 x 500 pixels and units, with everything that the pointer needs, and no window.
#pragma once

#include <gtest/gtest.h>

#include "tessel/platform/input.h"
#include "tessel/scene/scene.h"
#include "tessel/ui/canvas.h"
#include "tessel/ui/image.h"
#include "tessel/ui/pointer.h"

namespace tessel {

struct UiTest : testing::Test {
    Scene scene;
    Input input;
    Pointer pointer;
    Canvas& canvas = Object::make("canvas").add<Canvas>(Vec2(1000, 500), Vec2(1000, 500));

    // At a place from the parent's centre.
    Element& add(std::string name, Object& parent, const Vec2& position, const Vec2& size) {
        Element& element = Element::of(Object::make(std::move(name)));
        parent.addChild(element.object());
        element.object().transform().setPosition(Vec3(position, 0));
        element.setSize(size);
        return element;
    }
    Element& addPicture(std::string name, Object& parent, const Vec2& position, const Vec2& size) {
        Element& element = add(std::move(name), parent, position, size);
        element.object().add<Image>();
        return element;
    }

    // Frames of a sixtieth of a second, each with its own input.
    void frame() {
        pointer.update();
        scene.update(1 / 60.0f);
        scene.lateUpdate(1 / 60.0f);
        scene.freeDestroyed();
        input.startFrame();
    }
    void move(const Vec2& pixel) {
        input.feedPointer(pixel);
        frame();
    }
    void press() {
        input.feedButton(true);
        frame();
    }
    void release() {
        input.feedButton(false);
        frame();
    }
};

}  // namespace tessel
