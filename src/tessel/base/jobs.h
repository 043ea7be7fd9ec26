// Work that ends later. Other threads hand results to the main thread through post(); heavy work runs on
// the pool through run(); routines go on frame by frame. Nothing here ever runs inside the call that asks
// for it, but for the first step of a routine.
#pragma once

#include <condition_variable>
#include <deque>
#include <functional>
#include <mutex>
#include <thread>
#include <vector>

#include "tessel/base/handle.h"
#include "tessel/base/log.h"
#include "tessel/base/routine.h"
#include "tessel/base/service.h"

namespace tessel {

class Jobs : public Service<Jobs> {
public:
    using Job = std::function<void()>;

    explicit Jobs(int threads = 3);
    ~Jobs();  // waits for the jobs that run now, drops the others

    // From any thread: runs on the main thread, in the order of posting. Equal jobs all run.
    void post(Job job);

    // Runs work() on the pool, then done(its result) on the main thread. Work that throws is logged and
    // hands on an empty result, so that whoever waits always hears of the end.
    template <class Work, class Done>
    void run(Work work, Done done) {
        enqueue([this, work = std::move(work), done = std::move(done)]() mutable {
            using Result = std::invoke_result_t<Work>;
            auto result = std::make_shared<Result>();
            try {
                *result = work();
            } catch (...) {
                logException("Work in the background failed");
            }
            // Nothing of the result stays here: what belongs to OpenGL must end on the main thread.
            post(
                [result = std::move(result), done = std::move(done)]() mutable { done(std::move(*result)); });
        });
    }

    void start(const Trackable& owner, Routine routine);

    // Called by the engine, once a frame each.
    void runPosted();
    void stepRoutines(float frameTime);

    // Whether the pool or the main thread still has something to do.
    bool busy();

private:
    struct Running {
        Watch owner;
        Routine routine;
    };

    void enqueue(Job job);
    void work();
    static bool step(Running& running, float frameTime);

    std::mutex lock_;
    std::condition_variable wake_;
    std::deque<Job> waiting_;
    std::vector<Job> posted_;
    std::vector<Job> running_;
    int working_ = 0;
    bool ending_ = false;
    std::vector<std::thread> threads_;

    std::vector<Running> routines_;
};

}  // namespace tessel
