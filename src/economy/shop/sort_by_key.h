// Sorts entries whose place takes some work to find out: each is asked once. Equal ones keep their order.
#pragma once

#include <algorithm>
#include <vector>

namespace wrenholt {

template <class Entry, class KeyOf>
void sortByKey(std::vector<Entry*>& entries, KeyOf keyOf) {
    std::vector<std::pair<std::invoke_result_t<KeyOf, Entry&>, Entry*>> keyed;
    keyed.reserve(entries.size());
    for (Entry* entry : entries)
        keyed.emplace_back(keyOf(*entry), entry);
    std::stable_sort(keyed.begin(), keyed.end(),
                     [](const auto& a, const auto& b) { return a.first < b.first; });
    for (size_t i = 0; i < keyed.size(); i++)
        entries[i] = keyed[i].second;
}

}  // namespace wrenholt
