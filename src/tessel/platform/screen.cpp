#include "tessel/platform/screen.h"

#include <SDL2/SDL.h>
#include <cstdlib>
#include <dlfcn.h>
#include <epoxy/gl.h>

#include "tessel/base/errors.h"

namespace tessel {
namespace {

[[noreturn]] void fail(std::string_view what) {
    throw ApplicationError(fmt::format("{}: {}", what, SDL_GetError()));
}

// By itself, it also draws offscreen where there is no display: nobody would see the game that he has
// started.
void startVideo(bool offscreen) {
    if (offscreen) SDL_SetHintWithPriority(SDL_HINT_VIDEODRIVER, "offscreen", SDL_HINT_OVERRIDE);
    bool started = SDL_InitSubSystem(SDL_INIT_VIDEO) == 0;
    if (offscreen) SDL_ResetHint(SDL_HINT_VIDEODRIVER);
    if (!started) fail("Can't open a screen");
    if (!offscreen && std::string_view(SDL_GetCurrentVideoDriver()) == "offscreen")
        throw ApplicationError("There is no display to open a window on");
}

void askForSmoothEdges(int samples) {
    SDL_GL_SetAttribute(SDL_GL_MULTISAMPLEBUFFERS, samples > 0);
    SDL_GL_SetAttribute(SDL_GL_MULTISAMPLESAMPLES, samples);
}

void askForOpenGl() {
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_PROFILE_MASK, SDL_GL_CONTEXT_PROFILE_ES);
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_MAJOR_VERSION, 3);
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_MINOR_VERSION, 0);
    SDL_GL_SetAttribute(SDL_GL_ALPHA_SIZE, 0);
    SDL_GL_SetAttribute(SDL_GL_DEPTH_SIZE, 24);
    SDL_GL_SetAttribute(SDL_GL_STENCIL_SIZE, 8);
}

// Only a context tells, and the edges of a window can't be changed any more once it has one. A small window
// costs nearly nothing; where the processor paints, a large one would be paid for twice.
bool processorPaints() {
    SDL_Window* window = SDL_CreateWindow("", 0, 0, 1, 1, SDL_WINDOW_OPENGL | SDL_WINDOW_HIDDEN);
    SDL_GLContext context = window ? SDL_GL_CreateContext(window) : nullptr;
    const std::string_view renderer =
        context ? reinterpret_cast<const char*>(glGetString(GL_RENDERER)) : "unknown";
    const bool isProcessor = renderer.starts_with("llvmpipe") || renderer.starts_with("softpipe");
    if (context) SDL_GL_DeleteContext(context);
    if (window) SDL_DestroyWindow(window);
    return isProcessor;
}

// For each function of OpenGL it is asked whether this library is loaded. If it isn't, its file is looked for
// every time, some 200 times until the estate is seen.
void keepDesktopOpenGl() {
    [[maybe_unused]] static void* const library = dlopen("libGL.so.1", RTLD_LAZY);
}

bool fitsTheDisplay(int width, int height) {
    SDL_Rect usable;
    return SDL_GetDisplayUsableBounds(0, &usable) != 0 || (width < usable.w && height < usable.h);
}

SDL_Window* makeWindow(const char* title, int width, int height, Uint32 flags) {
    const auto make = [&] {
        return SDL_CreateWindow(title, SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED, width, height,
                                SDL_WINDOW_OPENGL | flags);
    };
    SDL_Window* window = make();
    if (!window) {
        // Not every display has smooth edges to give.
        askForSmoothEdges(0);
        window = make();
    }
    if (!window) fail("Can't open a window");
    return window;
}

// Message boxes have the letters of the locale that the environment names: none but English ones where that
// isn't installed. This one always is, and has them all.
class AllLetters {
public:
    AllLetters() { setenv("LC_ALL", "C.UTF-8", 1); }
    ~AllLetters() { before_ ? setenv("LC_ALL", before_->c_str(), 1) : unsetenv("LC_ALL"); }
    AllLetters(const AllLetters&) = delete;

private:
    static std::optional<std::string> now() {
        const char* locale = std::getenv("LC_ALL");
        return locale ? std::optional<std::string>(locale) : std::nullopt;
    }

    const std::optional<std::string> before_ = now();
};

}  // namespace

struct Screen::Window {
    ~Window() {
        if (context) SDL_GL_DeleteContext(context);
        if (window) SDL_DestroyWindow(window);
        SDL_QuitSubSystem(SDL_INIT_VIDEO);
    }
    bool has(Uint32 anyFlag) const { return SDL_GetWindowFlags(window) & anyFlag; }

    SDL_Window* window = nullptr;
    SDL_GLContext context = nullptr;
};

bool showMessageBox(const std::string& title, const std::string& text) {
    const AllLetters letters;
    return SDL_ShowSimpleMessageBox(SDL_MESSAGEBOX_ERROR, title.c_str(), text.c_str(), nullptr) == 0;
}

bool askInMessageBox(const std::string& title, const std::string& text, const std::string& yes,
                     const std::string& no) {
    const AllLetters letters;
    constexpr Uint32 anyKey =
        SDL_MESSAGEBOX_BUTTON_ESCAPEKEY_DEFAULT | SDL_MESSAGEBOX_BUTTON_RETURNKEY_DEFAULT;
    const SDL_MessageBoxButtonData buttons[] = {{anyKey, 0, no.c_str()}, {0, 1, yes.c_str()}};
    const SDL_MessageBoxData box{.flags = SDL_MESSAGEBOX_WARNING,
                                 .title = title.c_str(),
                                 .message = text.c_str(),
                                 .numbuttons = std::size(buttons),
                                 .buttons = buttons};
    int answer = 0;
    return SDL_ShowMessageBox(&box, &answer) == 0 && answer == 1;
}

Screen::Screen(const ScreenSettings& settings) {
    if (settings.offscreen && settings.drawsLater) {
        startVideo(true);
        offscreen_ = true;
        window_ = std::make_unique<Window>();
        resize(settings.width, settings.height);
        return;
    }
    startVideo(settings.offscreen);
    offscreen_ = settings.offscreen;
    window_ = std::make_unique<Window>();
    askForOpenGl();
    const bool isLoaded = SDL_GL_LoadLibrary(nullptr) == 0;  // it stays for the second window
    savesPixels_ = !settings.drawsItsBest && processorPaints();
    openWindow(settings.title.c_str(), settings.width, settings.height);
    if (isLoaded) SDL_GL_UnloadLibrary();
    const bool fits = offscreen_ || fitsTheDisplay(settings.width, settings.height);
    // Not from the start: Wayland ends a program whose window is maximized and has another size.
    if (!fits) SDL_MaximizeWindow(window_->window);
    followWindow();
    if (fits && pixelsPerPoint() != 1) resize(settings.width, settings.height);
}

void Screen::openWindow(const char* title, int width, int height) {
    askForOpenGl();
    askForSmoothEdges(savesPixels_ ? 0 : 4);

    window_->window =
        makeWindow(title, width, height, offscreen_ ? 0 : SDL_WINDOW_RESIZABLE | SDL_WINDOW_ALLOW_HIGHDPI);
    openContext();
}

// Some drivers end a program whose context they lose, unless it has said that it can go on without. Not all
// know that wish.
void Screen::openContext() {
    keepDesktopOpenGl();
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_RESET_NOTIFICATION, SDL_GL_CONTEXT_RESET_LOSE_CONTEXT);
    window_->context = SDL_GL_CreateContext(window_->window);
    if (!window_->context) {
        SDL_GL_SetAttribute(SDL_GL_CONTEXT_RESET_NOTIFICATION, SDL_GL_CONTEXT_RESET_NO_NOTIFICATION);
        window_->context = SDL_GL_CreateContext(window_->window);
    }
    if (!window_->context) fail("Can't start OpenGL ES 3");
    // The engine keeps the pace itself; waiting for the display as well would drop frames.
    SDL_GL_SetSwapInterval(0);
}

Screen::~Screen() = default;

float Screen::dpi() const {
    float dpi = 0;
    if (!offscreen_) SDL_GetDisplayDPI(SDL_GetWindowDisplayIndex(window_->window), &dpi, nullptr, nullptr);
    return dpi;
}

bool Screen::hidden() const {
    return !offscreen_ && window_->has(SDL_WINDOW_HIDDEN | SDL_WINDOW_MINIMIZED);
}

bool Screen::focused() const {
    return offscreen_ || window_->has(SDL_WINDOW_INPUT_FOCUS);
}

bool Screen::fullScreen() const {
    return !offscreen_ && window_->has(SDL_WINDOW_FULLSCREEN);
}

void Screen::setFullScreen(bool fullScreen) {
    if (offscreen_) return;
    SDL_SetWindowFullscreen(window_->window, fullScreen ? SDL_WINDOW_FULLSCREEN_DESKTOP : 0);
    followWindow();
}

void Screen::hide() {
    if (!offscreen_) SDL_HideWindow(window_->window);
}

void Screen::resize(int width, int height) {
    width = std::max(width, 1);
    height = std::max(height, 1);
    if (!window_->window) return setSize(width, height);
    if (offscreen_) {
        // An offscreen window keeps its first size for ever, so the context moves to a new one.
        SDL_Window* old = std::exchange(window_->window, makeWindow("", width, height, 0));
        if (SDL_GL_MakeCurrent(window_->window, window_->context) != 0) fail("Can't resize the screen");
        SDL_DestroyWindow(old);
    } else {
        float scale = pixelsPerPoint();
        SDL_SetWindowSize(window_->window, std::lround(width / scale), std::lround(height / scale));
    }
    followWindow();
}

void Screen::followWindow() {
    if (!window_->window) return;
    int width, height;
    SDL_GL_GetDrawableSize(window_->window, &width, &height);
    setSize(width, height);
}

void Screen::setSize(int width, int height) {
    if (width == width_ && height == height_) return;
    width_ = width;
    height_ = height;
    resized.tell("A handler of the new size failed");
}

float Screen::pixelsPerPoint() const {
    if (offscreen_) return 1;
    int points, pixels;
    SDL_GetWindowSize(window_->window, &points, nullptr);
    SDL_GL_GetDrawableSize(window_->window, &pixels, nullptr);
    return points > 0 ? static_cast<float>(pixels) / points : 1;
}

void Screen::startDrawing() {
    if (!window_->window) return openWindow("", width_, height_);
    if (!window_->context) openContext();
}

void Screen::forgetContext() {
    if (window_->context) SDL_GL_DeleteContext(std::exchange(window_->context, nullptr));
}

void Screen::show() {
    SDL_GL_SwapWindow(window_->window);
}

Bitmap Screen::picture() {
    Bitmap picture{width_, height_, RawVector<uint32_t>(static_cast<size_t>(width_) * height_)};
    GLint framebuffer;
    glGetIntegerv(GL_READ_FRAMEBUFFER_BINDING, &framebuffer);
    glBindFramebuffer(GL_READ_FRAMEBUFFER, 0);
    glReadPixels(0, 0, width_, height_, GL_RGBA, GL_UNSIGNED_BYTE, picture.pixels.data());
    glBindFramebuffer(GL_READ_FRAMEBUFFER, framebuffer);
    for (uint32_t& pixel : picture.pixels)
        pixel |= 0xFF000000;  // the display shows no alpha either
    return picture;
}

}  // namespace tessel
