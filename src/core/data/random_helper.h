// Lists in random order.
//
//     RandomHelper::Shuffle(servers, std::mt19937(seed));     // the same order for the same seed, everywhere
#pragma once

#include <random>
#include <utility>

#include "tessel/data/random.h"

namespace wrenholt {

// Shuffles lists in place or as a copy, with every public method ending in one private loop that
// takes its source of random indexes as a function.
class RandomHelper {
public:
    template <class List>
    static void Shuffle(List& list) {
        shuffle(list, [](size_t end) { return tessel::randomInt(0, static_cast<int>(end)); });
    }
    template <class List>
    static void Shuffle(List& list, std::mt19937 random) {
        // The standard fixes the numbers of mt19937 but not those of its distributions, so a plain
        // remainder keeps the order repeatable.
        shuffle(list, [&](size_t end) { return random() % end; });
    }
    template <class List>
    static List Shuffled(List list) {
        Shuffle(list);
        return list;
    }

private:
    template <class List, class Random>
    static void shuffle(List& list, Random below) {
        // Fills places from the back. `below(end)` must stay under `end`, and may pick the last
        // open place itself.
        for (size_t end = list.size(); end > 1; --end)
            std::swap(list[below(end)], list[end - 1]);
    }
};

}  // namespace wrenholt
