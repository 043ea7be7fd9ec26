#include "tessel/platform/events.h"

#include <SDL2/SDL.h>

#include "tessel/platform/input.h"
#include "tessel/platform/screen.h"

namespace tessel {
namespace {

// The system counts in points from the upper left and names the corner of a point; the pointer is in its
// middle, so it never lies outside the window.
void movePointer(int x, int y) {
    const Screen& screen = Screen::instance();
    Vec2 fromTop = (Vec2(x, y) + 0.5f) * screen.pixelsPerPoint();
    Input::instance().feedPointer({fromTop.x, screen.height() - fromTop.y});
}

Key keyFrom(SDL_Keycode code) {
    switch (code) {
        case SDLK_ESCAPE:
        case SDLK_AC_BACK:
            return Key::escape;
        case SDLK_RETURN:
        case SDLK_KP_ENTER:
            return Key::enter;
        case SDLK_TAB:
            return Key::tab;
        case SDLK_BACKSPACE:
            return Key::backspace;
        case SDLK_DELETE:
            return Key::remove;
        case SDLK_LEFT:
            return Key::left;
        case SDLK_RIGHT:
            return Key::right;
        case SDLK_UP:
            return Key::up;
        case SDLK_DOWN:
            return Key::down;
        case SDLK_HOME:
            return Key::home;
        case SDLK_END:
            return Key::end;
        default:
            return Key::none;
    }
}

// Letters are keys only together with control; else they come as text. A keyboard without Latin letters has
// them where an English one does.
Key letterFrom(const SDL_Keysym& pressed) {
    struct Letter {
        SDL_Keycode code;
        SDL_Scancode place;
        Key key;
    };
    constexpr Letter letters[] = {{SDLK_a, SDL_SCANCODE_A, Key::a},
                                  {SDLK_c, SDL_SCANCODE_C, Key::c},
                                  {SDLK_v, SDL_SCANCODE_V, Key::v},
                                  {SDLK_x, SDL_SCANCODE_X, Key::x}};
    constexpr SDL_Keycode firstBeyondLatin = 0x250;
    const bool isLatin = pressed.sym < firstBeyondLatin;
    for (const Letter& letter : letters)
        if (isLatin ? pressed.sym == letter.code : pressed.scancode == letter.place) return letter.key;
    return Key::none;
}

// Together with Alt, control only chooses the third letter of a key.
bool isControl(int modifiers) {
    return (modifiers & KMOD_CTRL) && !(modifiers & (KMOD_ALT | KMOD_MODE));
}

void pressKey(const SDL_KeyboardEvent& event) {
    bool control = isControl(event.keysym.mod);
    bool shift = event.keysym.mod & KMOD_SHIFT;
    Key key = keyFrom(event.keysym.sym);
    if (key == Key::none && control) key = letterFrom(event.keysym);
    // Whoever keeps escape pressed means to go back once.
    if (key == Key::none || (key == Key::escape && event.repeat)) return;
    Input::instance().feedTyped({key, "", control, shift});
}

void handle(const SDL_Event& event) {
    Input& input = Input::instance();
    switch (event.type) {
        case SDL_MOUSEMOTION:
            return movePointer(event.motion.x, event.motion.y);
        case SDL_MOUSEBUTTONDOWN:
        case SDL_MOUSEBUTTONUP:
            if (event.button.button != SDL_BUTTON_LEFT) return;
            movePointer(event.button.x, event.button.y);
            return input.feedButton(event.type == SDL_MOUSEBUTTONDOWN);
        case SDL_MOUSEWHEEL:
            return input.feedWheel(event.wheel.preciseY);
        case SDL_WINDOWEVENT:
            // A button that is let go over another window is never heard of.
            if (event.window.event == SDL_WINDOWEVENT_FOCUS_LOST) input.feedCancel();
            if (event.window.event == SDL_WINDOWEVENT_LEAVE) input.feedPointerAway();
            return;
        case SDL_KEYDOWN:
            return pressKey(event.key);
        case SDL_TEXTINPUT:
            return input.feedTyped({Key::none, event.text.text});
    }
}

}  // namespace

bool pumpEvents() {
    bool quit = false;
    bool commands = false;
    SDL_Event event;
    while (SDL_PollEvent(&event)) {
        if (event.type == SDL_QUIT) quit = true;
        if (event.type == SDL_KEYDOWN) commands = isControl(event.key.keysym.mod);
        // Some layouts give the letter of a key that was pressed together with control.
        if (event.type != SDL_TEXTINPUT || !commands) handle(event);
    }
    Screen::instance().followWindow();
    return quit;
}

}  // namespace tessel
