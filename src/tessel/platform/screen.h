// The window, its size and its OpenGL context. Without a display the same code draws offscreen.
// Everything counts in real pixels.
#pragma once

#include <string>

#include "tessel/base/event.h"
#include "tessel/base/service.h"
#include "tessel/gfx/texture.h"

namespace tessel {

enum class Orientation { unknown, portrait, portraitUpsideDown, landscape, landscapeRight, faceUp };

struct ScreenSettings {
    std::string title;
    int width = 1920;
    int height = 1080;
    bool offscreen = false;
};

class Screen : public Service<Screen> {
public:
    explicit Screen(const ScreenSettings& settings);  // throws ApplicationError when OpenGL can't be had
    ~Screen();

    int width() const;
    int height() const;
    Vec2 size() const { return Vec2(width(), height()); }
    Rect safeArea() const { return {Vec2(0), size()}; }
    float dpi() const;  // 0 if unknown
    Orientation orientation() const { return Orientation::landscape; }

    bool offscreen() const;
    bool hidden() const;  // minimised or covered by the system
    bool fullScreen() const;
    void setFullScreen(bool fullScreen);
    void resize(int width, int height);

    // Raised once the size reads as the new one.
    Event<> resized;

    void show();       // ends the drawing of a frame
    Bitmap picture();  // what was drawn last

private:
    struct Window;
    std::unique_ptr<Window> window_;
};

}  // namespace tessel
