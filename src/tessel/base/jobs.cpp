#include "tessel/base/jobs.h"

#include <malloc.h>

namespace tessel {

namespace {

// What a thread has freed stays in its arena, and only threads of the same arena can use it again. With an
// arena for each of them, the program would grow by many megabytes whenever it starts anew.
void shareFreedMemory() {
#ifdef __GLIBC__
    mallopt(M_ARENA_MAX, 4);
#endif
}

}  // namespace

Jobs::Jobs(int threads) {
    shareFreedMemory();
    for (int i = 0; i < threads; i++)
        threads_.emplace_back([this] { work(); });
}

Jobs::~Jobs() {
    {
        std::lock_guard lock(lock_);
        ending_ = true;
        waiting_.clear();
    }
    wake_.notify_all();
    for (std::thread& thread : threads_)
        thread.join();
}

void Jobs::post(Job job) {
    std::lock_guard lock(lock_);
    posted_.push_back(std::move(job));
}

void Jobs::enqueue(Job job) {
    {
        std::lock_guard lock(lock_);
        waiting_.push_back(std::move(job));
    }
    wake_.notify_one();
}

void Jobs::work() {
    std::unique_lock lock(lock_);
    while (true) {
        wake_.wait(lock, [this] { return ending_ || !waiting_.empty(); });
        if (ending_) return;
        Job job = std::move(waiting_.front());
        waiting_.pop_front();
        working_++;
        lock.unlock();
        job();
        job = nullptr;
        lock.lock();
        working_--;
    }
}

void Jobs::runPosted() {
    {
        std::lock_guard lock(lock_);
        running_.swap(posted_);
    }
    for (Job& job : running_) {
        try {
            job();
        } catch (...) {
            logException("A posted job failed");
        }
    }
    running_.clear();
}

void Jobs::start(const Trackable& owner, Routine routine) {
    Running running{Watch(&owner), std::move(routine)};
    if (step(running, 0)) routines_.push_back(std::move(running));
}

void Jobs::stepRoutines(float frameTime) {
    // By index: a step may start further routines, which go on in the next frame.
    size_t count = routines_.size();
    for (size_t i = 0; i < count; i++) {
        Running running = std::move(routines_[i]);
        if (step(running, frameTime)) routines_[i] = std::move(running);
    }
    std::erase_if(routines_, [](const Running& running) { return running.routine.ended(); });
}

bool Jobs::step(Running& running, float frameTime) {
    if (!running.owner.there()) return false;
    try {
        return running.routine.step(frameTime);
    } catch (...) {
        logException("A routine failed");
        return false;
    }
}

bool Jobs::busy() {
    std::lock_guard lock(lock_);
    return working_ > 0 || !waiting_.empty() || !posted_.empty();
}

}  // namespace tessel
