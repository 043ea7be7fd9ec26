/*
 * Picks the occupant with the highest turn, again and again, until `most` are left. Each pick
 * lowers the count that all of his name share, so it changes the next choice.
 */
#include "tessel/net/full_house.h"

#include <algorithm>
#include <map>
#include <numeric>
#include <string_view>

namespace tessel {

std::vector<size_t> whoHasToLeave(const std::vector<Occupant>& all, size_t most) {
    std::map<std::string_view, size_t> places;
    // A std::map doesn't move its values when it grows, so these pointers stay good.
    std::vector<size_t*> his;  // how many places whoever has this one has
    for (const Occupant& one : all)
        his.push_back(&places[one.name]), ++*his.back();
    const auto turn = [&](size_t number) {
        const size_t count = *his[number];
        // With 8 places, three nameless ones go first, as 12 > 8, but two go last.
        const size_t ofStranger = 4 * count > most ? all.size() : 0;  // before all others, or after them
        return std::pair(all[number].name.empty() ? ofStranger : count, -all[number].claim);
    };
    std::vector<size_t> staying(all.size()), leaving;
    std::iota(staying.begin(), staying.end(), 0);
    while (staying.size() > most) {
        const auto next = std::ranges::max_element(staying, {}, turn);
        --*his[*next];
        leaving.push_back(*next);
        staying.erase(next);
    }
    return leaving;
}

}  // namespace tessel
