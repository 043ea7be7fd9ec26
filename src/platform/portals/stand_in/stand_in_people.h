// Who is on the stand-in portals: the player, a friend who plays, and one who doesn't.
#pragma once

#include <string>
#include <string_view>

namespace wrenholt {

struct StandInPerson {
    static constexpr int PLAYING_FRIEND = 11, OTHER_FRIEND = 22;

    // Whoever is neither of the friends is the player.
    static StandInPerson withId(std::string_view id) {
        if (id == std::to_string(PLAYING_FRIEND)) return {"Alder", "Finch"};
        if (id == std::to_string(OTHER_FRIEND)) return {"Bram", "Heath"};
        return {"Robin", "Ashby"};
    }

    std::string firstName, lastName;
};

}  // namespace wrenholt
