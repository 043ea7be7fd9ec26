#include "tessel/data/random.h"

#include <random>

namespace tessel {

static std::mt19937& generator() {
    thread_local std::mt19937 generator(std::random_device{}());
    return generator;
}

void seedRandom(unsigned seed) {
    generator().seed(seed);
}

float randomShare() {
    // As many bits as a float holds, so that nothing is rounded up to 1.
    return static_cast<float>(generator()() >> 8) / (1 << 24);
}

int randomInt(int first, int end) {
    return first < end ? std::uniform_int_distribution(first, end - 1)(generator()) : first;
}

}  // namespace tessel
