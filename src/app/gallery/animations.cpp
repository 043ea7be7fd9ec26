// The named animations, each at its beginning, in its middle and just before its end. So the page looks two
// seconds after it was opened, and every four seconds from then on.
#include "app/gallery/gallery.h"
#include "app/pieces.h"
#include "core/startup/game_context.h"
#include "core/time/timer_helper.h"
#include "display/objects/tessel_ui_jx_object.h"
#include "display/tweens/effect_animations.h"
#include "display/tweens/wrenholt_animation_factory.h"
#include "guidance/dialogs/dialog_message_icon_orientation.h"
#include "tessel/ui/mask.h"

namespace wrenholt {

using namespace tessel;

namespace {

using Game = WrenholtAnimationFactory;

// Builds a page of eighteen samples, each with three frames that show the same animation at
// different shares of its length. showOnce goes through addWindow and addIcon, which hand
// addSample a function that fills one frame; that function ends in playTo, which delays the start.
// All animations therefore reach their shares at the same moment, two seconds after the page was
// built. After four seconds the page is destroyed and built anew.
constexpr float shownAt = 2, period = 4;
// A screen of 1920 by 1080, scaled by 200 / 1920, is 200 by 112.5 and so fills a frame almost
// exactly.
constexpr Vec2 small{200, 112};  // a screen, or a part of one

Ref<IJXObject> viewOf(Object& object) {
    return object.add<TesselUIJXObject>();
}

// Starts so early that this share of the animation is over when the page is looked at.
void playTo(float share, const Ref<IJXObject>& view, int type, float seconds,
            const ParametersCollection& with) {
    // The copies taken here keep the view and the parameters until the timer fires.
    const auto start = [=] { GameContext::animationFactory->getAnimation(type, with)->start(view); };
    // An animation of 0.6 seconds with a share of 0.5 starts at 2 - 0.3 = 1.7 seconds. The seconds
    // only serve this sum and are not passed on, so they have to agree with the real length of the
    // animation. The longest one here, 1.5 seconds at 0.8, still starts at 0.8; share times length
    // must stay below two seconds.
    TimerHelper::setTimeout(start, shownAt - share * seconds);
}

// Gives the place for three of them, which counts in units of its own.
template <class Show>
void addSample(Object& page, int number, const std::string& name, float scale, Show show) {
    // Three samples to a row: number 4 is in column 1 of the second row, at x 0 and y 440 - 172 =
    // 268. The last, number 17, is at y -420.
    const Vec2 middle(640.0f * static_cast<float>(number % 3) - 640,
                      440 - 172.0f * static_cast<float>(number / 3));
    write(page, name, middle + Vec2(0, 72), {600, 30}, 22);
    for (int i = 0; i < 3; i++) {
        Object& frame = element(page, name, middle + Vec2(206.0f * static_cast<float>(i) - 206, 0), small);
        frame.add<Image>().setColor({0.6f, 0.8f, 0.5f, 1});
        frame.add<Mask>(Mask::Shape::rectangle);
        // The size is divided by the scale that follows, so the inside covers the frame whatever
        // units its content counts in.
        Object& inside = element(frame, "inside", {0, 0}, small / scale);
        inside.transform().setScale({scale, scale, 1});
        constexpr float shares[] = {0.1f, 0.5f, 0.8f};
        show(inside, shares[i]);
    }
}

void addWindow(Object& page, int number, const std::string& name, int type, float seconds) {
    addSample(page, number, name, small.x / 1920, [=](Object& screen, float share) {
        Object& shadow = element(screen, "shadow", {0, 0}, {1920, 1080});
        shadow.add<Image>().setColor({0.1f, 0.05f, 0, 0.5f});
        Object& window = element(screen, "window", {0, 0}, {1000, 800});
        window.add<Image>(spriteOf("window_wood_bg_01_wren_embed")).setType(Image::Type::sliced);
        write(window, "Shop", {0, 0}, {900, 400}, 300, "Tahoma-Bold-Ex");
        const Ref<IJXObject> view = viewOf(window);
        // The window is passed twice, as the object to animate and as a parameter beside its
        // shadow.
        playTo(share, view, type, seconds, {{"loadedView", view}, {"shadow", viewOf(shadow)}});
    });
}

void addIcon(Object& page, int number, const std::string& name, int type, float seconds,
             const ParametersCollection& with = {}) {
    addSample(page, number, name, 1, [=](Object& place, float share) {
        Object& icon = element(place, "icon", {0, 0}, {80, 60});
        icon.add<Image>(spriteOf("normal_green_button_wren_embed"));
        write(icon, "7", {0, 2}, {40, 40}, 34, "Tahoma-Bold-Ex").setColor({1, 0.97f, 0.88f, 1});
        playTo(share, viewOf(icon), type, seconds, with);
    });
}

void showOnce() {
    // Kept between calls, so that each call can remove the page of the one before. On the first
    // call it is empty.
    static Handle<Object> shown;
    if (shown) shown->destroy();
    Object& page = element(Canvas::main()->object(), "page", {0, 0}, {1920, 1080});
    shown = page;
    // Counts the places in the grid. A nineteenth sample would be at y -592, below the edge of the
    // page at -540.
    int number = 0;
    addWindow(page, number++, "window comes", Game::TYPE_WINDOW_SHOW, 0.6f);
    addWindow(page, number++, "window goes", Game::TYPE_WINDOW_HIDE, 0.35f);
    addWindow(page, number++, "window drops in", Game::TYPE_WINDOW_TOP_DOWN_ANIMATION, 1);
    addWindow(page, number++, "chat comes", Game::TYPE_CHAT_WINDOW_SHOW, 0.35f);
    addWindow(page, number++, "chat goes", Game::TYPE_CHAT_WINDOW_HIDE, 0.5f);
    addIcon(page, number++, "tip", Game::TYPE_TIP_SHOW, 0.5f);
    addIcon(page, number++, "unfolds", Game::TYPE_UNFOLD_APPEAR_ANIMATION, 0.45f);
    addIcon(page, number++, "folds", Game::TYPE_UNFOLD_DISAPPEAR_ANIMATION, 0.45f);
    addIcon(page, number++, "bubble appears", Game::TYPE_BUBBLE_APPEAR_ANIMATION, 0.4f);
    addIcon(page, number++, "speaker comes up", Game::TYPE_BUBBLE_ICON_SHOW, 0.7f,
            {{"orientation", DialogMessageIconOrientation::RIGHT}});
    addIcon(page, number++, "tab icon pops up", Game::TYPE_WINDOW_ICON_SHOW_EFFECT, 0.2f, {{"delay", 0}});
    addIcon(page, number++, "tab icon hops", Game::TAB_JUMP_ANIMATION, 0.4f, {{"delay", 0}});
    addIcon(page, number++, "fades in", Game::TYPE_FADE_APPEAR_ANIMATION, 0.5f);
    addIcon(page, number++, "rises", Game::TYPE_RISE_ANIMATION, 0.45f);
    addIcon(page, number++, "idle jump", Game::TYPE_JUMP_SCALE_JUMP_ANIMATION, 1.2f, {{"delay", 0}});
    addIcon(page, number++, "bubble bursts", Game::TYPE_MINI_GAME_BUBBLES, 0.8f);
    addIcon(page, number++, "sun turns", Game::SUN_ROTATE_ANIMATION, 1,
            {{"speed", 5}, {"direction", RotateDirection::POSITIVE}});
    addIcon(page, number++, "moves", Game::TYPE_MOVE_ANIMATION, 1.5f, {{"shiftX", 50}, {"shiftY", 0}});
}

}  // namespace

void showAnimations() {
    showOnce();
    // The timer fires for the first time after a whole period, hence the direct call before it.
    TimerHelper::setTimeout(showOnce, period, 0);
}

}  // namespace wrenholt
