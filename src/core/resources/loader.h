// Loads the resources of one group of types: finds out where each comes from and what is to become of it, and
// queues the job.
#pragma once

#include "core/resources/load_queue.h"

namespace wrenholt {

class Loader {
public:
    struct Settings {
        bool canExpandQueue = false;
        float lifeTimeExpired = 0;             // how long an unused resource is kept, in seconds; 0: for good
        bool needSelfClearOnComplete = false;  // it counts as unused once everybody was told
    };

    explicit Loader(const Settings& settings)
        : jobQueue(THREADS, settings.canExpandQueue), settings_(settings) {}

    std::shared_ptr<LoadItem> load(LoadRequest request);

    LoadQueue jobQueue;

private:
    static constexpr size_t THREADS = 5;

    Settings settings_;
};

}  // namespace wrenholt
