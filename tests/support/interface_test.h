// The game before it loads anything, on a screen without a window: with its packaged content, and whatever
// windows a test adds.
//
//     struct MessageWindowTest : InterfaceTest {};
//     TEST_F(MessageWindowTest, ...) {
//         MessageBoxUtil::showMessage("Hello");
//         runUntil([] { return WindowsManager::instance().hasOpenedWindow(Windows::MessageWindow); });
//         click(find("OkayButton"));
#pragma once

#include <gtest/gtest.h>

#include "core/startup/wrenholt_loader.h"
#include "support/patience.h"
#include "support/temporary_folder.h"
#include "ui/windows/ui_context.h"

namespace wrenholt {

struct InterfaceTest : testing::Test, tessel::Trackable {
    struct Loader : WrenholtLoader {
        void startGame() override {}
        void quit() override {}
    };

    InterfaceTest() { loader.start(); }

    // Files are read between two of them, however long that takes.
    void frames(int count) {
        for (int i = 0; i < count; i++) {
            tessel::awaitAnswers(engine);
            engine.frame(loader);
        }
    }
    template <class Test>
    void runUntil(Test test, const std::source_location& where = std::source_location::current()) {
        tessel::waitUntil(
            test, [this] { frames(1); }, where);
    }

    static Ref<IJXObject> find(std::string_view name) {
        return UIContext::instance().gameUIScene->findChildByName(name);
    }
    // One frame with the pointer at a point of the object.
    enum class Button { up, down };
    void point(const Ref<IJXObject>& object, Button button, const Vec2& at = Vec2(0), float wheel = 0) {
        const Vec3 place = object->localToGlobal(Vec3(at, 0));
        engine.frameBegins.addOnce(this, [&] {
            tessel::Input& input = tessel::Input::instance();
            input.feedPointer(Vec2(place));
            if (input.held() != (button == Button::down)) input.feedButton(button == Button::down);
            if (wheel != 0) input.feedWheel(wheel);
        });
        frames(1);
    }
    // A second one on the same object is no hasty one.
    void click(const Ref<IJXObject>& object) {
        while (tessel::Pointer::instance().isFurtherTapAt(Vec2(object->localToGlobal(Vec3(0)))))
            frames(1);
        tessel::Input& input = tessel::Input::instance();
        const Vec3 place = object->localToGlobal(Vec3(0));
        for (const bool down : {true, false}) {
            engine.frameBegins.addOnce(this, [&] {
                input.feedPointer(Vec2(place));
                input.feedButton(down);
            });
            frames(1);
        }
    }

    tessel::TemporaryFolder folder;
    tessel::Engine engine{{.screen = {"test", 480, 270, true},
                           .folders = {.program = "wrenholt", .data = folder.path()},
                           .fonts = "tilvane/font",
                           .shaders = "tilvane/shaders"}};
    Loader loader;
};

}  // namespace wrenholt
