// Parts of a location that stay closed until their task is completed: nothing can be placed there, and the
// opened land ends at their border. A task says which part it keeps closed, and from where that opens:
//
//     "isCluster": true, "availableOnLocations": "1",
//     "clusterData": {"region": [{"x": 30, "y": 10}, {"x": 50, "y": 10}, {"x": 50, "y": 40}],
//                     "spawn_fog_point": [44, 20]}
//
// There are clusters only where "cluster_enabled" is true, both for all locations and for this one, and never
// on another player's estate.
#pragma once

#include <optional>
#include <vector>

#include "core/data/geometry.h"
#include "core/startup/singleton.h"
#include "tessel/data/json.h"
#include "tessel/data/ordered_map.h"

namespace wrenholt {

class GameAction;
class ObjectBase;
class TaskBase;

// It outlives its task, which any answer may replace.
class ClusterModel {
public:
    explicit ClusterModel(const TaskBase& task);

    const tessel::Json& clusterMeta() const { return clusterMeta_; }
    const std::vector<Vec2>& region() const { return region_; }
    std::optional<Point> spawnFogPoint() const;
    // Of its border, the sides towards lower x and y belong to it.
    bool isContainsPoint(float x, float y) const;

    // Of its own task, or of the one that the player has to do on the way there.
    void openTaskWindow() const;
    static TaskBase& findRequiredTask(TaskBase& task);

private:
    int taskId_;
    tessel::Json clusterMeta_;
    std::vector<Vec2> region_;
};

class ClusterManager : public Singleton<ClusterManager> {
public:
    // Follows the TaskManager's, for answers and for commands.
    void loadState(const GameAction& action);
    // Whoever waits for them hears of it by World::updateFog().
    bool needRecreateClusterData() const { return needRecreateClusterData_; }
    void setNeedRecreateClusterData() { needRecreateClusterData_ = true; }
    void recreateClusterData();
    // The field has gone. Its clusters must not hold up the land of the next one.
    void forgetField();

    // By the ids of their tasks.
    const tessel::OrderedMap<int, ClusterModel>& allCluster() const { return allCluster_; }
    void removeCluster(int taskId);

    // Null if there is none.
    const ClusterModel* findClusterContainsPoint(float x, float y) const;
    const ClusterModel* findClusterContainObject(const ObjectBase& obj) const;
    bool isClustersContainsPoint(float x, float y) const { return findClusterContainsPoint(x, y) != nullptr; }
    // Tells the player how the closed cluster at this place is opened. False if there is none.
    bool tryShowDialogAndTaskWindow(float x, float y);

private:
    tessel::OrderedMap<int, ClusterModel> allCluster_;
    bool needRecreateClusterData_ = true;
};

}  // namespace wrenholt
