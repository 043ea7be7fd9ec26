// A vector for the pixels and samples that a decoder writes at once: what is added to it without a value
// isn't cleared first, which for a large picture takes as long as to decode it.
#pragma once

#include <memory>
#include <vector>

namespace tessel {

template <class Number>
struct RawAllocator : std::allocator<Number> {
    template <class Other>
    struct rebind {
        using other = RawAllocator<Other>;
    };

    template <class Made, class... Values>
    void construct(Made* place, Values&&... values) {
        if constexpr (sizeof...(Values) == 0)
            ::new (static_cast<void*>(place)) Made;
        else
            ::new (static_cast<void*>(place)) Made(std::forward<Values>(values)...);
    }
};

template <class Number>
using RawVector = std::vector<Number, RawAllocator<Number>>;

}  // namespace tessel
