// Every ease as a curve: time goes to the right, the way upwards. A ball follows it.
#include "app/gallery/gallery.h"
#include "app/pieces.h"
#include "display/objects/tessel_ui_jx_object.h"
#include "display/tweens/jx_tween.h"

namespace wrenholt {

using namespace tessel;

namespace {

// Draws a panel for each ease, with its curve in dots and a ball that runs along it without end.
// The names have to keep the order of EaseType, as showEase turns the index of a name into the
// type. Both the dots and the ball get their places from pointOf, so the ball stays on the curve.
constexpr const char* names[] = {
    "linear",       "yoyo",          "easeOutBack",  "easeInOutBack", "easeInBack",  "easeOutQuad",
    "easeInQuad",   "easeInOutQuad", "easeInSine",   "easeInExpo",    "easeOutExpo", "easeInQuart",
    "easeOutQuart", "easeOutBounce", "easeInBounce", "easeInOutSine", "pingPong",
};
constexpr int columns = 6;
constexpr Vec2 cell{310, 340}, curve{210, 140};

// Maps a share from 0 to 1 onto the curve's box: linear at 0.25 gives x -52.5 and y -35. Only yoyo
// gets the smaller factor.
Vec3 pointOf(EaseType type, float share) {
    constexpr float tremble = 0.15f;
    const float mult = type == EaseType::yoyo ? tremble : 1;
    return {(share - 0.5f) * curve.x, ease(-0.5f, 0.5f, share, type, mult) * curve.y, 0};
}

Object& dot(Object& parent, const Vec3& place, float size, const Color& color) {
    Object& dot = element(parent, "dot", Vec2(place), Vec2(size));
    dot.add<Image>().setColor(color);
    return dot;
}

void follow(const Ref<IJXObject>& ball, EaseType type) {
    // The tween supplies just the share of time; the ease is applied in pointOf.
    JXTween::to(ball, 2)
        .onUpdate([=](const JXTween& tween) { ball->setPosition(pointOf(type, tween.getTweenValue(0, 1))); })
        .onComplete([=] { follow(ball, type); });
}

void showEase(Object& page, int number) {
    const auto type = static_cast<EaseType>(number);
    // Number 16 is in column 4 of the third row, at x 465 and y -340.
    const Vec2 middle((number % columns - (columns - 1) / 2.0f) * cell.x, (1 - number / columns) * cell.y);
    Object& panel = element(page, names[number], middle, cell - Vec2(20));
    panel.add<Image>().setColor({1, 0.97f, 0.88f, 1});
    write(panel, names[number], {0, 130}, {280, 40}, 28);
    // The dots are 2.1 apart in x and 4 wide, so a flat stretch looks like a line.
    for (int i = 0; i <= 100; i++)
        dot(panel, pointOf(type, 0.01f * i), 4, {0.45f, 0.3f, 0.2f, 1});
    follow(dot(panel, pointOf(type, 0), 16, {0.9f, 0.3f, 0.2f, 1}).add<TesselUIJXObject>(), type);
}

}  // namespace

void showEases() {
    for (int number = 0; number < static_cast<int>(std::size(names)); number++)
        showEase(Canvas::main()->object(), number);
}

}  // namespace wrenholt
