/*
 * Numbers the Trackables from 1 through an atomic counter and marks each one's shared Life gone at
 * its end.
 */
#include "tessel/base/handle.h"

#include <atomic>

namespace tessel {

Trackable::Trackable() {
    static std::atomic<uint64_t> lastId = 0;
    life_ = std::make_shared<Life>(Life{++lastId});
}

Trackable::~Trackable() {
    markGone();
}

}  // namespace tessel
