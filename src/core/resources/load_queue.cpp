/*
 * Keeps waiting jobs sorted by priority and runs a limited number of them. Each update() first
 * collects the finished jobs, which makes room, then fills the free places and, if the queue has
 * been stuck too long, adds a place. Finished items are handed back to the caller, who has to tell
 * those waiting.
 */
#include "core/resources/load_queue.h"

#include "core/data/log.h"

namespace wrenholt {

void LoadQueue::queueJob(std::unique_ptr<LoadJob> job) {
    // Finds the place behind all jobs of the same or a higher priority, which keeps equal ones in
    // the order they came.
    const auto place = std::ranges::upper_bound(queuedJobs_, job->priority(), std::greater(),
                                                [](const auto& queued) { return queued->priority(); });
    queuedJobs_.insert(place, std::move(job));
}

void LoadQueue::removeJob(std::string_view url) {
    const auto isIt = [url](const std::unique_ptr<LoadJob>& job) {
        if (job->item()->url() != url) return false;
        // Marked before the job is destroyed, for nothing would change the item's state afterwards
        // and it would seem to be loading forever.
        job->item()->setExpired();
        return true;
    };
    std::erase_if(queuedJobs_, isIt);
    std::erase_if(runningJobs_, isIt);
}

std::vector<std::shared_ptr<LoadItem>> LoadQueue::update(float frameTime) {
    std::vector<std::shared_ptr<LoadItem>> ended;
    takeEnded(ended);
    checkQueue();
    expandIfBlocked(frameTime);
    takeEnded(ended);  // what is packaged with the program may be there at once
    return ended;
}

void LoadQueue::takeEnded(std::vector<std::shared_ptr<LoadItem>>& ended) {
    std::erase_if(runningJobs_, [&](const std::unique_ptr<LoadJob>& job) {
        if (!job->item()->isCompleted()) return false;
        ended.push_back(job->item());
        return true;
    });
}

void LoadQueue::checkQueue() {
    while (!queuedJobs_.empty() && runningJobs_.size() < threads_) {
        blockedFor_ = 0;
        // The front has the highest priority, so if it is too low to run beside others, the rest
        // are as well. The time blocked is still set back, since a place is free.
        if (!runningJobs_.empty() && queuedJobs_.front()->priority() < LoadPriority::NONE) return;
        runningJobs_.push_back(std::move(queuedJobs_.front()));
        queuedJobs_.erase(queuedJobs_.begin());
        // Started only when both lists are settled, as the job may be completed before start()
        // returns.
        runningJobs_.back()->start();
    }
}

void LoadQueue::expandIfBlocked(float frameTime) {
    if (!canExpandQueue_ || queuedJobs_.empty() || runningJobs_.size() < threads_) return;
    blockedFor_ += frameTime;
    if (blockedFor_ < timeToExpand) return;
    // The limit is never lowered again. checkQueue() then finds a free place and sets the time
    // back, so going from 4 to 5 takes two seconds and going on to 6 another two.
    threads_++;
    Log::i(fmt::format("expand load queue on {}", threads_));
    checkQueue();
}

std::string LoadQueue::generateDebugString() const {
    std::string text = "queuedJobs:\n";
    for (const auto& job : queuedJobs_)
        text += job->item()->url() + "\n";
    text += "runningJobs:\n";
    for (const auto& job : runningJobs_)
        text += job->item()->url() + "\n";
    return text;
}

}  // namespace wrenholt
