#include "app/frame_meter.h"

#include <chrono>
#include <ctime>
#include <epoxy/gl.h>

namespace wrenholt {
namespace {

// Every OpenGL function is called through a pointer, and those of the slow ones are led through a stopwatch.
// All others count as our own code, so the figures can only be too high.

double insideOpenGl = 0;

template <auto& function>
struct Timed;
template <class Result, class... Args, Result (*&function)(Args...)>
struct Timed<function> {
    inline static Result (*real)(Args...) = nullptr;

    static void start() { real = std::exchange(function, call); }
    static void stop() { function = real; }

    // Meanwhile the pointer is the function's own: at its first call it changes it.
    struct Stopwatch {
        double started = threadMilliseconds();
        Stopwatch() { stop(); }
        ~Stopwatch() {
            start();
            insideOpenGl += threadMilliseconds() - started;
        }
    };
    static Result call(Args... args) {
        const Stopwatch watch;
        return real(args...);
    }
};

template <auto&... functions>
struct TimedFunctions {
    TimedFunctions() { (Timed<functions>::start(), ...); }
    ~TimedFunctions() { (Timed<functions>::stop(), ...); }
};
using OpenGl = TimedFunctions<epoxy_glBufferData, epoxy_glCompileShader, epoxy_glDeleteBuffers,
                              epoxy_glGenerateMipmap, epoxy_glLinkProgram, epoxy_glMapBufferRange,
                              epoxy_glTexImage2D, epoxy_glTexSubImage2D, epoxy_glUnmapBuffer>;

// Without a graphics card, painting takes a hundred times as long as all the rest, and empties the caches.
class NoPainting {
public:
    ~NoPainting() {
        epoxy_glBlitFramebuffer = blit_;
        epoxy_glClear = clear_;
        epoxy_glDrawElements = draw_;
    }

private:
    PFNGLBLITFRAMEBUFFERPROC blit_ =
        std::exchange(epoxy_glBlitFramebuffer,
                      [](GLint, GLint, GLint, GLint, GLint, GLint, GLint, GLint, GLbitfield, GLenum) {});
    PFNGLCLEARPROC clear_ = std::exchange(epoxy_glClear, [](GLbitfield) {});
    PFNGLDRAWELEMENTSPROC draw_ =
        std::exchange(epoxy_glDrawElements, [](GLenum, GLsizei, GLenum, const void*) {});
};

}  // namespace

struct OwnTime::Changes {
    OpenGl timed;
    NoPainting unpainted;
};

OwnTime::OwnTime() : changes_(std::make_unique<Changes>()) {}
OwnTime::~OwnTime() = default;

double OwnTime::milliseconds() const {
    return threadMilliseconds() - insideOpenGl;
}

FrameTimes measureFrames(int count, const std::function<void(int)>& frame) {
    const OwnTime time;
    std::vector<double> times;
    for (int i = 0; i < count; i++) {
        const double start = time.milliseconds();
        frame(i);
        times.push_back(time.milliseconds() - start);
    }
    std::ranges::sort(times);
    return {times[times.size() / 2], times.back()};
}

double measureWholeFrame(const std::function<void(int)>& frame) {
    std::array<double, 15> times;
    for (size_t i = 0; i < times.size(); i++) {
        const auto start = std::chrono::steady_clock::now();
        frame(static_cast<int>(i));
        glFinish();
        times[i] =
            std::chrono::duration<double, std::milli>(std::chrono::steady_clock::now() - start).count();
    }
    std::ranges::sort(times);
    return times[times.size() / 2];
}

double threadMilliseconds() {
    timespec time;
    clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
    return static_cast<double>(time.tv_sec) * 1e3 + static_cast<double>(time.tv_nsec) / 1e6;
}

}  // namespace wrenholt
