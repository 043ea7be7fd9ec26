// Measures what frames cost in our own code. It counts the processor's time for this thread, which other
// programs hardly change, and leaves out what OpenGL takes, which differs from card to card.
#pragma once

#include <functional>
#include <memory>

namespace wrenholt {

// A stopwatch for this thread that stands still inside OpenGL. While there is one, nothing is painted.
class OwnTime {
public:
    OwnTime();
    ~OwnTime();
    double milliseconds() const;

private:
    struct Changes;
    std::unique_ptr<Changes> changes_;
};

// In milliseconds
struct FrameTimes {
    double usual;
    double slowest;
};

// Calls frame(0), frame(1) and so on. Nothing gets onto the screen meanwhile.
FrameTimes measureFrames(int count, const std::function<void(int)>& frame);

// The usual one of some frames by the clock on the wall, until OpenGL has finished its picture.
double measureWholeFrame(const std::function<void(int)>& frame);

// How long the processor has worked for this thread.
double threadMilliseconds();

}  // namespace wrenholt
