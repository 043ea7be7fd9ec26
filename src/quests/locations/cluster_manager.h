// Parts of a location that stay closed until their task is completed.
// TODO(quests/locations): the clusters
#pragma once

#include "core/startup/singleton.h"

namespace wrenholt {

class ClusterManager : public Singleton<ClusterManager> {
public:
    bool isClustersContainsPoint(float x, float y) const { return false; }
    // Tells the player how the closed cluster at this place is opened. False if there is none.
    bool tryShowDialogAndTaskWindow(float x, float y) { return false; }
    // Whoever waits for them hears of it by World::updateFog().
    bool needRecreateClusterData() const { return false; }
};

}  // namespace wrenholt
