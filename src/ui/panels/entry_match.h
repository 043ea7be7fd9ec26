// How all lists recognise an entry: by something that it equals, or by a test that it passes.
#pragma once

#include <concepts>

namespace wrenholt {

template <class Data, class Wanted>
bool entryMatches(const Data& data, const Wanted& wanted) {
    if constexpr (std::predicate<const Wanted&, const Data&>)
        return wanted(data);
    else
        return data == wanted;
}

}  // namespace wrenholt
