#include "tessel/platform/input.h"

#include <SDL2/SDL.h>
#include <gtest/gtest.h>

#include "support/offscreen_screen.h"
#include "tessel/platform/events.h"

namespace tessel {
namespace {

TEST(Input, showsAPressAndItsReleaseInOneFrame) {
    Input input;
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
    EXPECT_EQ(input.pointer(), Vec2(25, 30));
    EXPECT_EQ(input.touches()[0].movement, Vec2(10, 0));

    input.startFrame();
    EXPECT_EQ(input.touches()[0].phase, TouchPhase::stationary);
    input.feedTouch(7, TouchPhase::ended, {20, 10});
    EXPECT_TRUE(input.held());

    input.startFrame();
    EXPECT_EQ(input.touches().size(), 1u);
    input.feedTouch(8, TouchPhase::ended, {31, 51});
    EXPECT_TRUE(input.wentUp());
    EXPECT_EQ(input.pointer(), Vec2(31, 51));
    input.startFrame();
    EXPECT_TRUE(input.touches().empty());
    EXPECT_EQ(input.pointer(), Vec2(31, 51));
}

void push(SDL_Event event) {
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
    EXPECT_EQ(input.pointer(), Vec2(30.5f, 99.5f));

    SDL_Event leaving{SDL_WINDOWEVENT};
    leaving.window.event = SDL_WINDOWEVENT_FOCUS_LOST;
    push(leaving);
    pumpEvents();
    EXPECT_FALSE(input.held());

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

    ASSERT_EQ(input.typed().size(), 3u);
    EXPECT_EQ(input.typed()[0].text, "ж");
    EXPECT_TRUE(input.typed()[1].key == Key::c && input.typed()[1].control);
    EXPECT_TRUE(input.typed()[2].key == Key::left && input.typed()[2].shift);
    EXPECT_FALSE(input.backPressed()) << "a key that stays down";

    pushKey(SDLK_ESCAPE);
    pumpEvents();
    EXPECT_TRUE(input.backPressed());
}

}  // namespace
}  // namespace tessel
