// The window, its size and its OpenGL context. Offscreen the same code draws without a display.
// Everything counts in real pixels.
#pragma once

#include <memory>
#include <string>

#include "tessel/base/event.h"
#include "tessel/base/service.h"
#include "tessel/gfx/texture.h"
#include "tessel/math/box.h"

namespace tessel {

struct ScreenSettings {
    std::string title;
    int width = 1920;
    int height = 1080;
    bool offscreen = false;
    // Even without a graphics card, and however long it takes: for pictures that are kept.
    bool drawsItsBest = offscreen;
    // Offscreen: OpenGL, which is slow to start, waits for the first picture that somebody wants.
    bool drawsLater = false;
};

class Screen : public Service<Screen> {
public:
    explicit Screen(const ScreenSettings& settings);  // throws ApplicationError without OpenGL or a display
    ~Screen();

    int width() const { return width_; }
    int height() const { return height_; }
    Vec2 size() const { return Vec2(width_, height_); }
    Rect safeArea() const { return {Vec2(0), size()}; }
    float dpi() const;  // 0 if unknown

    bool offscreen() const { return offscreen_; }
    // Without a graphics card, speed comes before smooth edges and the world's sharpness.
    bool savesPixels() const { return savesPixels_; }
    bool hidden() const;   // minimised or covered by the system
    bool focused() const;  // keys go to this window
    bool fullScreen() const;
    void setFullScreen(bool fullScreen);
    void hide();
    void resize(int width, int height);

    // Raised once the size reads as the new one.
    Event<> resized;

    void startDrawing();  // before each frame: OpenGL may not run yet, or no more
    void show();          // ends the drawing of a frame
    Bitmap picture();     // what was drawn last; in a window, to be asked for before show()
    // Ends OpenGL, with everything that was made in it, until the next startDrawing().
    void forgetContext();

    // Takes over the size that the system gave the window. Called by pumpEvents().
    void followWindow();
    // How many pixels stand for one step of the system's own pointer.
    float pixelsPerPoint() const;

private:
    void openWindow(const char* title, int width, int height);
    void openContext();
    void setSize(int width, int height);

    struct Window;
    std::unique_ptr<Window> window_;
    bool offscreen_ = false;
    bool savesPixels_ = false;
    int width_ = 0;
    int height_ = 0;
};

// For what has to be said before there is a Screen, or instead of one. False where nobody could see it.
bool showMessageBox(const std::string& title, const std::string& text);
// The same with two buttons. True only for the first of them.
bool askInMessageBox(const std::string& title, const std::string& text, const std::string& yes,
                     const std::string& no);

}  // namespace tessel
