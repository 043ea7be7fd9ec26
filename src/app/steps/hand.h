// What a player's hand does, through the same input that the window feeds.
#pragma once

#include <span>

#include "tessel/math/vector.h"
#include "tessel/platform/input.h"

namespace wrenholt {

class Place;
class PlaySession;

class Hand {
public:
    explicit Hand(PlaySession& session) : session_(session) {}

    // Waits until a tap would reach the place and it has come to rest. To an object the camera goes if it
    // must.
    tessel::Vec2 reach(Place place);
    // The same for what is only pointed at, and may be covered.
    tessel::Vec2 find(const Place& place);

    void point(const tessel::Vec2& pixel);
    void press();
    void release();
    // Whoever is hasty taps three times, unless he holds or it is made for quick taps.
    void tap(const tessel::Vec2& pixel, double seconds = 0);
    // In a straight line from where it is, at the pace of a finger.
    void glideTo(const tessel::Vec2& pixel);
    // Presses at the first pixel and lets go at the last one, at rest, so that nothing is flung.
    void drag(std::span<const tessel::Vec2> pixels);
    void wheel(float steps);
    void type(tessel::Typed typed);

private:
    PlaySession& session_;
};

}  // namespace wrenholt
