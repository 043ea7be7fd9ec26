// What keeps many drops from flying as one clump: they take turns, and start a little apart.
#pragma once

#include <cstdint>
#include <map>
#include <vector>

#include "display/objects/ijx_object.h"

namespace wrenholt {

// A row of turns for each key.
class DropTurns {
public:
    // How many seconds the next one waits: until `delay` after the last turn, which then moves on by `step`.
    float take(uint64_t key, float delay, float step);
    float take(uint64_t key, float delay) { return take(key, delay, delay); }

private:
    std::map<uint64_t, double> lastTurns_;  // on the clock; they may still be to come
};

// Gives 0, 10, 20 and so on, and begins again where a picture would end.
class RunningOffset {
public:
    float next();

private:
    float offset_ = 0;
};

// What is told of them. A text that would cover another one begins a line above it.
class DropTexts {
public:
    void show(Vec3 point, const std::string& text);

private:
    std::vector<Ref<IJXObject>> shown_;
};

struct DropSeries {
    DropTurns leaps;     // out of an object, by the command
    DropTurns takeOffs;  // from the ground, all in one row
    DropTurns flights;   // over the screen, by the receiver
    DropTurns swings;    // the last part of a long flight, by the receiver
    RunningOffset xOffset, yOffset;
    DropTexts texts;
    unsigned streamed = 0;  // how many have flown in a stream
};

}  // namespace wrenholt
