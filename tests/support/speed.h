// A benchmark in a disabled test, for the release build. The processor's time for this thread counts, or for
// another process, which other programs hardly change. tools/figures reads what it prints:
//
//     Speed speed;
//     for (...) speed.measure([&] { move->play(); });
//     speed.print();
#pragma once

#include <algorithm>
#include <ctime>
#include <vector>

namespace wrenholt {

class Speed {
public:
    Speed() = default;
    explicit Speed(int process) { clock_getcpuclockid(process, &clock_); }
    // The time on the wall, for somebody who waits.
    static Speed ofWaiting() {
        Speed speed;
        speed.clock_ = CLOCK_MONOTONIC;
        return speed;
    }

    template <class Call>
    void measure(Call call) {
        const double start = now();
        call();
        times_.push_back(now() - start);
    }
    void print() {
        std::ranges::sort(times_);
        fmt::print("usually {:.3f} ms, at most {:.3f} ms\n", times_.at(times_.size() / 2), times_.back());
    }

private:
    double now() const {
        timespec time;
        clock_gettime(clock_, &time);
        return static_cast<double>(time.tv_sec) * 1e3 + static_cast<double>(time.tv_nsec) / 1e6;
    }

    clockid_t clock_ = CLOCK_THREAD_CPUTIME_ID;
    std::vector<double> times_;
};

}  // namespace wrenholt
