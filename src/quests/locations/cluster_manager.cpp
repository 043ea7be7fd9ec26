/*
 * Manages areas of the field that stay closed until their task is completed. Recreating collects a
 * ClusterModel for each open cluster task of the current location, and gives the fog a spawn point
 * for each completed one, from which open land spreads. Lookups test a point or an object's tiles
 * against the clusters' polygons. A click inside a cluster leads to a dialog and then to the
 * window of a task that can be worked on now.
 */
#include "quests/locations/cluster_manager.h"

#include <set>

#include "core/config/dynamic_config.h"
#include "core/data/log.h"
#include "core/startup/game_context.h"
#include "core/startup/shortcuts.h"
#include "core/time/frame_sheduler.h"
#include "display/world/world.h"
#include "guidance/cheats/cheat_manager.h"
#include "objects/model/object_base.h"
#include "platform/users/user_manager.h"
#include "quests/locations/location_manager.h"
#include "quests/tasks/task_base.h"
#include "quests/tasks/task_manager.h"
#include "ui/windows/window_provider.h"

namespace wrenholt {
namespace {

// Its first letter is a Cyrillic one, as in the servers' texts.
constexpr std::string_view clusterUnavailableKey = "сlusterUnavailable";

bool isClusterHere(const TaskBase& task) {
    return task.taskData().isCluster && task.isAvailableForCurrentLocation();
}

void openLandOf(const ClusterModel& cluster) {
    if (const auto point = cluster.spawnFogPoint()) GameContext::world->map.fog.addFogSpawnPoint(*point);
}

void openLandOfCompletedTasks() {
    for (const auto& [id, task] : TaskManager::instance().allTasks())
        if (isClusterHere(*task) && task->isTaskCompleted()) openLandOf(ClusterModel(*task));
}

}  // namespace

// ---- One cluster ----

ClusterModel::ClusterModel(const TaskBase& task)
    : taskId_(task.taskId()), clusterMeta_(task.taskData().clusterData) {
    // The corners must be listed in order around the area, since isContainsPoint() joins each one
    // to the next.
    for (const tessel::Json& corner : clusterMeta_["region"])
        region_.emplace_back(corner["x"].asInt(), corner["y"].asInt());
}

std::optional<Point> ClusterModel::spawnFogPoint() const {
    const tessel::Json point = clusterMeta_["spawn_fog_point"];
    // A point needs both coordinates; with fewer the cluster opens no land of its own.
    if (point.size() < 2) return {};
    return Point{point[0].asInt(), point[1].asInt()};
}

// From inside, a ray crosses the border an odd number of times.
bool ClusterModel::isContainsPoint(float x, float y) const {
    // The empty check also protects back() below, which needs at least one corner. In map
    // generation mode no point counts as inside any cluster.
    if (region_.empty() || CheatManager::instance().mapGenerationMode()) return false;
    bool isInside = false;
    // Starting from the last corner includes the edge that closes the polygon.
    Vec2 previous = region_.back();
    for (const Vec2& corner : region_) {
        const Vec2 edge = previous - corner;
        // Counts edges to the right of the point. In a square from (0,0) to (4,4), the point (2,2)
        // passes only the edge at x = 4, one crossing, so it is inside. Comparing with <= on both
        // ends counts a corner at the same height once and leaves out level edges, so edge.y is
        // never 0 in the division. Points on the left and lower border belong to the square, those
        // on the right and upper border don't, so neighbouring squares don't overlap.
        if ((corner.y <= y) != (previous.y <= y) && x < edge.x * (y - corner.y) / edge.y + corner.x)
            isInside = !isInside;
        previous = corner;
    }
    return isInside;
}

void ClusterModel::openTaskWindow() const {
    TaskBase* own = TaskManager::instance().getTaskById(taskId_);
    if (!own) return;
    // A task that isn't active yet leads to the unfinished one that holds it up. If that isn't
    // active either, no window opens.
    TaskBase& task = own->isActiveTask() ? *own : findRequiredTask(*own);
    if (task.isActiveTask()) task.openTaskWindow();
}

// Definitions may go round in circles.
TaskBase& ClusterModel::findRequiredTask(TaskBase& task) {
    std::set<const TaskBase*> seen = {&task};
    TaskBase* reached = &task;
    while (TaskBase* parent = reached->firstNotCompletedParentTask()) {
        // Stops at the first task met before. If A waits for B and B for A, the search from A ends
        // at B.
        if (!seen.insert(parent).second) break;
        reached = parent;
    }
    return *reached;
}

// ---- All of them ----

void ClusterManager::loadState(const GameAction&) {
    // Without a world the flag stays set, so a later load makes up for it.
    if (needRecreateClusterData_ && GameContext::world) recreateClusterData();
}

void ClusterManager::recreateClusterData() {
    allCluster_.clear();
    // Cleared before the checks, so a location without clusters is not tried again at each load.
    needRecreateClusterData_ = false;
    if (!GameContext::dynamicConfig->LocationConfig()["cluster_enabled"].asBool() ||
        !LocationManager::instance().currentLocation().isClusterEnabled())
        return;

    Log::i("Recreating cluster data started...");
    // On a field owned by someone else no clusters are set up, but the fog is still updated.
    if (UserManager::instance().sceneOwner()->isPlayer()) {
        for (const auto& [id, task] : TaskManager::instance().allTasks())
            if (isClusterHere(*task) && !task->isTaskCompleted()) allCluster_.set(id, ClusterModel(*task));
        openLandOfCompletedTasks();
    }
    GameContext::world->updateFog();
    Log::i("Recreating cluster data finished...");
}

void ClusterManager::forgetField() {
    allCluster_.clear();
    setNeedRecreateClusterData();
}

// Open land all around leads into it, so the land spreads anew, as when the field is read.
void ClusterManager::removeCluster(int taskId) {
    const ClusterModel* cluster = allCluster_.find(taskId);
    if (!cluster) return;
    GameContext::world->map.fog.clear();
    // Has to come before remove(), which ends the life of the cluster this pointer refers to.
    openLandOf(*cluster);
    allCluster_.remove(taskId);
    openLandOfCompletedTasks();
    GameContext::world->updateFog();
}

// Where areas overlap, the first in the map's order wins. The result points into the map and
// doesn't outlast its next rebuild.
const ClusterModel* ClusterManager::findClusterContainsPoint(float x, float y) const {
    for (const auto& [taskId, cluster] : allCluster_)
        if (cluster.isContainsPoint(x, y)) return &cluster;
    return nullptr;
}

// Tests the tiles one by one, so an object that only partly reaches into a cluster is found too.
const ClusterModel* ClusterManager::findClusterContainObject(const ObjectBase& obj) const {
    for (int x = obj.x(); x < obj.x() + obj.fieldWidth(); x++)
        for (int y = obj.y(); y < obj.y() + obj.fieldHeight(); y++)
            if (const auto* cluster = findClusterContainsPoint(static_cast<float>(x), static_cast<float>(y)))
                return cluster;
    return nullptr;
}

bool ClusterManager::tryShowDialogAndTaskWindow(float x, float y) {
    const ClusterModel* found = findClusterContainsPoint(x, y);
    if (!found) return false;
    // The callback holds a copy, because the clusters may be rebuilt or removed while the dialog
    // is open.
    WindowProvider::showVuzuvuDialogWindow(localized(clusterUnavailableKey), [cluster = *found] {
        // Waits one frame before the task window opens, so it isn't opened from within the
        // dialog's own callback.
        FrameSheduler::instance().executeAfterFrames([cluster] { cluster.openTaskWindow(); }, 1);
    });
    return true;
}

}  // namespace wrenholt
