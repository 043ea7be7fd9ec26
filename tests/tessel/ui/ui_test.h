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

    // Each with its own input.
    void frame(float seconds = 1 / 60.0f) {
        pointer.update(seconds);
        scene.update(seconds);
        scene.lateUpdate(seconds);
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
    // The next tap is on its own.
    void rest() { frame(1); }
};

}  // namespace tessel
