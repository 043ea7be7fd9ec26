// The hold belongs to the player and to no location: a journey leaves it as it is.

#include "quests/locations/boat/boat_manager.h"
#include "server/state_writers.h"

namespace wrenholt {

void addBoatShare(StateWriters& writers) {
    writers.push_back({BoatManager::storageXMLName, savedBy<BoatManager>});
    writers.push_back(
        {"boat_manager_data", [](XmlElement& data) { BoatManager::instance().saveLevel(data); }});
}

}  // namespace wrenholt
