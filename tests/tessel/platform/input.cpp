/*
 * Feeds Input by hand with buttons, fingers and wheel, and then through SDL's queue, from which
 * pumpEvents passes events on. pumpEvents isn't told which Input to fill, so one has to exist
 * before the call. Presses, releases and movement belong to a frame and last until startFrame,
 * whereas the pointer and what is held carry over.
 */
#include "tessel/platform/input.h"

#include <SDL2/SDL.h>
#include <gtest/gtest.h>

#include "support/offscreen_screen.h"
#include "tessel/platform/events.h"

namespace tessel {
namespace {

TEST(Input, showsAPressAndItsReleaseInOneFrame) {
    Input input;
    // Both come before the next frame. A program that looked only at held() would miss the click
    // entirely.
    input.feedButton(true);
    input.feedButton(false);
    EXPECT_TRUE(input.wentDown());
    EXPECT_TRUE(input.wentUp());
    EXPECT_FALSE(input.held());
    input.startFrame();
    EXPECT_FALSE(input.wentDown() || input.wentUp());
}

TEST(Input, takesOneFingerAsThePointerAndTheCentreOfSeveral) {
    Input input;
    input.feedTouch(7, TouchPhase::began, {10, 10});
    EXPECT_TRUE(input.wentDown());

    input.startFrame();
    input.feedTouch(8, TouchPhase::began, {30, 50});
    input.feedTouch(7, TouchPhase::moved, {20, 10});
    EXPECT_FALSE(input.wentDown()) << "the second finger is no new press";
    // The middle of (20, 10) and (30, 50). The movement of the first finger is counted from where
    // it stood when the frame began, so it went from x = 10 to 20.
    EXPECT_EQ(input.pointer(), Vec2(25, 30));
    EXPECT_EQ(input.touches()[0].movement, Vec2(10, 0));

    input.startFrame();
    EXPECT_EQ(input.touches()[0].phase, TouchPhase::stationary);
    input.feedTouch(7, TouchPhase::ended, {20, 10});
    // One finger is still down, so the press goes on; only the last to leave ends it.
    EXPECT_TRUE(input.held());

    input.startFrame();
    EXPECT_EQ(input.touches().size(), 1u);
    input.feedTouch(8, TouchPhase::ended, {31, 51});
    EXPECT_TRUE(input.wentUp());
    EXPECT_EQ(input.pointer(), Vec2(31, 51));
    input.startFrame();
    EXPECT_TRUE(input.touches().empty());
    // With no finger left, the pointer stays where the last one was lifted.
    EXPECT_EQ(input.pointer(), Vec2(31, 51));
}

TEST(Input, countsWholeStepsOfTheWheel) {
    struct Case {
        float turned;
        int steps;
    };
    // Parts of a step add up: 0.25, 0.75, then 1.25 gives one step. The remaining 0.25 must not
    // count against the way back, or the two halves down would come to -0.75 and give no step.
    const Case frames[] = {{1, 1},    {-3, -3},   {0.25f, 0},  {0.5f, 0},
                           {0.5f, 1}, {-0.5f, 0}, {-0.5f, -1}, {0.02f, 0}};
    Input input;
    for (const auto& [turned, steps] : frames) {
        input.feedWheel(turned);
        EXPECT_EQ(input.wheelSteps(), steps) << turned;
        EXPECT_EQ(input.wheel(), turned);
        input.startFrame();
    }
}

void push(SDL_Event event) {
    // SDL copies the event into its queue, so the address of a parameter will do.
    SDL_PushEvent(&event);
}

void pushKey(SDL_Keycode code, int modifiers = 0, int repeat = 0) {
    SDL_Event event{SDL_KEYDOWN};
    event.key.keysym.sym = code;
    event.key.keysym.mod = modifiers;
    event.key.repeat = repeat;
    push(event);
}

TEST(Events, reachInputInPixelsFromTheLowerLeft) {
    OffscreenScreen screen(200, 100);
    Input input;
    SDL_Event press{SDL_MOUSEBUTTONDOWN};
    press.button.button = SDL_BUTTON_LEFT;
    press.button.x = 30;
    press.button.y = 0;
    push(press);
    EXPECT_FALSE(pumpEvents());
    EXPECT_TRUE(input.held());
    // SDL counts whole pixels from the top, Input from the bottom and to a pixel's middle: x is 30
    // + 0.5, and y is 100 - 0 - 0.5 in a window 100 high.
    EXPECT_EQ(input.pointer(), Vec2(30.5f, 99.5f));

    SDL_Event leaving{SDL_WINDOWEVENT};
    leaving.window.event = SDL_WINDOWEVENT_FOCUS_LOST;
    push(leaving);
    // Losing the focus ends the press as cancelled, so that a button isn't set off by a release
    // that never happened.
    pumpEvents();
    EXPECT_FALSE(input.held());
    EXPECT_TRUE(input.cancelled()) << "nobody has let go";
    input.startFrame();
    EXPECT_FALSE(input.cancelled());

    leaving.window.event = SDL_WINDOWEVENT_LEAVE;
    push(leaving);
    pumpEvents();
    EXPECT_TRUE(input.pointerAway());
    // Leaving the window only marks the pointer as away and keeps its last position.
    EXPECT_EQ(input.pointer(), Vec2(30.5f, 99.5f));

    push({SDL_QUIT});
    EXPECT_TRUE(pumpEvents());
}

TEST(Events, keepTheOrderOfKeysAndText) {
    OffscreenScreen screen;
    Input input;
    SDL_Event text{SDL_TEXTINPUT};
    std::strcpy(text.text.text, "ж");
    push(text);
    pushKey(SDLK_c);
    pushKey(SDLK_c, KMOD_LCTRL);
    pushKey(SDLK_LEFT, KMOD_RSHIFT);
    pushKey(SDLK_ESCAPE, 0, 1);
    pumpEvents();

    // Five events make three entries. The plain c adds none, because a letter comes as text in an
    // event of its own, and Escape is reported by backPressed, which ignores repeats.
    ASSERT_EQ(input.typed().size(), 3u);
    EXPECT_EQ(input.typed()[0].text, "ж");
    EXPECT_TRUE(input.typed()[1].key == Key::c && input.typed()[1].control);
    EXPECT_TRUE(input.typed()[2].key == Key::left && input.typed()[2].shift);
    EXPECT_FALSE(input.backPressed()) << "a key that stays down";

    pushKey(SDLK_ESCAPE);
    pumpEvents();
    EXPECT_TRUE(input.backPressed());
}

TEST(Events, knowTheKeysOfEveryLayout) {
    struct Case {
        const char* layout;
        SDL_Keycode code;
        SDL_Scancode place;
        int modifiers;
        const char* text;  // what the system composes of it
        Key key;
        const char* typed;
    };
    // The right Alt key can arrive as Ctrl and Alt together. Such a press types its character and
    // must not be taken for a shortcut.
    constexpr int ctrl = KMOD_LCTRL, rightAlt = KMOD_LCTRL | KMOD_RALT;
    // Where the layout gives no Latin letter, the key's place decides: Ctrl with the Russian с at
    // C copies. Where it gives one, the letter decides: the French a at Q is a, and q at A isn't.
    // Text that comes along with a shortcut is dropped.
    const Case cases[] = {
        {"Russian", 0x441, SDL_SCANCODE_C, ctrl, "с", Key::c, ""},
        {"Russian", 0x43C, SDL_SCANCODE_V, ctrl, "м", Key::v, ""},
        {"Russian", 0x447, SDL_SCANCODE_X, ctrl, "ч", Key::x, ""},
        {"Russian", 0x444, SDL_SCANCODE_A, ctrl, "ф", Key::a, ""},
        {"Russian", 0x444, SDL_SCANCODE_A, 0, "ф", Key::none, "ф"},
        {"French", SDLK_a, SDL_SCANCODE_Q, ctrl, "", Key::a, ""},
        {"French", SDLK_q, SDL_SCANCODE_A, ctrl, "", Key::none, ""},
        {"German", SDLK_q, SDL_SCANCODE_Q, rightAlt, "@", Key::none, "@"},
        {"Latvian", SDLK_a, SDL_SCANCODE_A, rightAlt, "ā", Key::none, "ā"},
    };
    OffscreenScreen screen;
    for (const Case& test : cases) {
        // A new Input for each case, so nothing typed before is counted.
        Input input;
        SDL_Event key{SDL_KEYDOWN}, text{SDL_TEXTINPUT};
        key.key.keysym = {test.place, test.code, static_cast<Uint16>(test.modifiers), 0};
        push(key);
        std::strcpy(text.text.text, test.text);
        if (*test.text) push(text);
        pumpEvents();

        // Nothing typed at all is read as an empty entry, which is what the French q expects.
        const Typed typed = input.typed().empty() ? Typed() : input.typed()[0];
        EXPECT_LE(input.typed().size(), 1u) << test.layout << " " << test.text;
        EXPECT_EQ(typed.key, test.key) << test.layout << " " << test.text;
        EXPECT_EQ(typed.text, test.typed) << test.layout;
    }
}

}  // namespace
}  // namespace tessel
