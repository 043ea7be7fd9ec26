#include "tessel/net/full_house.h"

#include <algorithm>
#include <map>
#include <numeric>
#include <string_view>

namespace tessel {

std::vector<size_t> whoHasToLeave(const std::vector<Occupant>& all, size_t most) {
    std::map<std::string_view, size_t> places;
    for (const Occupant& one : all)
        places[one.name]++;
    const auto turn = [&](size_t number) {
        const Occupant& one = all[number];
        const size_t his = places[one.name];
        const size_t strangers = 4 * his > most ? all.size() : 0;  // they go before all others, or after them
        return std::pair(one.name.empty() ? strangers : his, -one.claim);
    };
    std::vector<size_t> staying(all.size()), leaving;
    std::iota(staying.begin(), staying.end(), 0);
    while (staying.size() > most) {
        const auto next = std::ranges::max_element(staying, {}, turn);
        places[all[*next].name]--;
        leaving.push_back(*next);
        staying.erase(next);
    }
    return leaving;
}

}  // namespace tessel
