// Those who wait for something that happens once. They are added as to an Event; but one that throws is only
// logged, and keeps none of the others from hearing.
#pragma once

#include <vector>

#include "tessel/base/event.h"
#include "tessel/base/log.h"

namespace wrenholt {

template <class Argument>
class Subscribers {
public:
    template <class... Handler>
    void add(Handler... handler) {
        each_.emplace_back().add(std::move(handler)...);
    }
    bool empty() const { return each_.empty(); }

    void tell(Argument argument) {
        for (tessel::Event<Argument>& one : each_) {
            try {
                one.raise(argument);
            } catch (...) {
                tessel::logException("A loaded resource was not handled");
            }
        }
    }

private:
    std::vector<tessel::Event<Argument>> each_;
};

}  // namespace wrenholt
