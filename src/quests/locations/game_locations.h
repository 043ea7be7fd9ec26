// All locations of the game. The home estate and a placeholder, where nobody can be, are always there; the
// LocationManager adds those of the configuration.
#pragma once

#include <deque>

#include "core/startup/singleton.h"
#include "quests/locations/location.h"

namespace wrenholt {

class GameLocations : public Singleton<GameLocations> {
public:
    // In the order in which they were added; none ever goes.
    std::deque<Location> LOCATIONS;
    Location& UNDEFINED;  // the player's location until the server has named one
    Location& HOME;

    // Null for an unknown id, and for one below 0, which stands for none.
    Location* getLocationById(int id);

private:
    friend class Singleton<GameLocations>;
    GameLocations();

    static Location makeHome();
};

}  // namespace wrenholt
