// Starts loads in the order of their priority, a few at a time. Equal ones start as they came. Those of LOW
// priority wait until nothing else runs. When it can't start anything for two seconds, it may allow itself
// one load more at a time.
#pragma once

#include <memory>
#include <string>
#include <vector>

#include "core/resources/load_job.h"

namespace wrenholt {

class LoadQueue {
public:
    LoadQueue(size_t threads, bool canExpandQueue) : threads_(threads), canExpandQueue_(canExpandQueue) {}

    void queueJob(std::unique_ptr<LoadJob> job);
    // Stops loading it. Nobody who waits for it is told.
    void removeJob(std::string_view url);

    // Once a frame: starts what can start, and gives back what has ended.
    std::vector<std::shared_ptr<LoadItem>> update(float frameTime);

    bool empty() const { return queuedJobs_.empty() && runningJobs_.empty(); }
    std::string generateDebugString() const;

private:
    using Jobs = std::vector<std::unique_ptr<LoadJob>>;

    static constexpr float timeToExpand = 2;

    void takeEnded(std::vector<std::shared_ptr<LoadItem>>& ended);
    void checkQueue();
    void expandIfBlocked(float frameTime);

    Jobs queuedJobs_;  // the next one first
    Jobs runningJobs_;
    size_t threads_;
    bool canExpandQueue_;
    float blockedFor_ = 0;
};

}  // namespace wrenholt
