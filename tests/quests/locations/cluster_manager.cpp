/*
 * Checks which tiles a cluster keeps closed and when they open. arrive plays one arrival of the
 * player: it loads an empty field and hands one answer first to TaskManager, then to
 * ClusterManager. That order matters, because a cluster whose task is complete isn't set up again.
 * The tests then ask the cluster manager, or the fog on the world's map, about single tiles.
 */
#include "quests/locations/cluster_manager.h"

#include "core/commands/game_actions.h"
#include "display/world/world_test.h"
#include "quests/tasks/task_base.h"
#include "quests/tasks/task_manager.h"

namespace wrenholt {
namespace {

// Task 1 keeps the square from (4, 4) to (10, 10) closed. It waits for task 2, and that for task 3.
struct Clusters : WorldTest {
    Clusters() {
        DynamicConfig::instance().setClientConfig(ClientConfig(tessel::Json::parse(R"({
            "items_by_name": {"rock": {"id": 1, "itemName": "rock", "superClass": "object_base", "width": 2, "height": 2}},
            "optimized_task_tags": {},
            "tasks_by_id": {
                "1": {"id": 1, "superClass": "task_base", "require": [{"type": "task", "count": 2}], "isCluster": true,
                      "clusterData": {"spawn_fog_point": [6, 6], "region":
                          [{"x": 4, "y": 4}, {"x": 10, "y": 4}, {"x": 10, "y": 10}, {"x": 4, "y": 10}]}},
                "2": {"id": 2, "superClass": "task_base", "require": [{"type": "task", "count": 3}]},
                "3": {"id": 3, "superClass": "task_base"}},
            "game_settings": {"tilvane_locations_config":
                {"cluster_enabled": true, "location": {"0": {"cluster_enabled": true}}}}})")));
        arrive("<tasks need_full_refresh='true'/>");
    }

    void arrive(const std::string& tasks) {
        world->forceFieldUpdate = true;
        load("<field/>");
        const auto answer = GameActions::instance().getAction(Command::SAVE_GAME);
        answer->xml = XmlDocument::fromText("<answer>" + tasks + "</answer>");
        TaskManager::instance().loadState(*answer);
        clusters().loadState(*answer);
    }
    static ClusterManager& clusters() { return ClusterManager::instance(); }
    bool isOpen(int x, int y) const { return world->map.isActiveTileFog(x, y); }
};

// A side runs from 4 up to, but not including, 10, and a tile is open exactly when it isn't
// inside.
TEST_F(Clusters, ownTheirLowerBordersButNotTheUpperOnes) {
    for (const auto& [x, y, isInside] : {std::tuple(7, 7, true),
                                         {4, 7, true},
                                         {7, 4, true},
                                         {10, 7, false},
                                         {7, 10, false},
                                         {3, 7, false}}) {
        EXPECT_EQ(clusters().isClustersContainsPoint(x, y), isInside) << x << "," << y;
        EXPECT_EQ(isOpen(x, y), !isInside) << x << "," << y;
    }
    // The rock covers 2 by 2 tiles: from (3, 3) it reaches (4, 4) and touches the cluster, from
    // (2, 6) it ends at x = 3.
    EXPECT_TRUE(put("rock", 3, 3).isInClusters());
    EXPECT_FALSE(put("rock", 2, 6).isInClusters());
}

TEST_F(Clusters, openWithTheirTaskAndAreOpenAtTheNextArrival) {
    GameActions::instance().add("complete", {}, [](GameAction& action) {
        // Completes task 1 directly, although tasks 2 and 3 are still open. The call needs an
        // action to work with, hence the command made for it.
        TaskManager::instance().getTaskById(1)->processLocalTaskComplete(action);
    });
    ASSERT_TRUE(GameActions::instance().getAction("complete")->play());
    EXPECT_TRUE(isOpen(9, 9));

    XmlElement saved("tasks");
    TaskManager::instance().saveState(saved);
    arrive(saved.toString());
    EXPECT_TRUE(clusters().allCluster().empty());
    EXPECT_TRUE(isOpen(9, 9));
}

TEST_F(Clusters, stayBehindWhenThePlayerLeaves) {
    // Has ground at (7, 7) too, so a cluster that had been carried along would show there.
    Location other{7, "other", size, size, {ground({0, 0, size, size})}, {}, {0, 0}};
    LocationManager::instance().setCurrentLocation(other);
    arrive("");
    EXPECT_TRUE(isOpen(7, 7));
    LocationManager::instance().setCurrentLocation(location);
    arrive("");
    EXPECT_FALSE(isOpen(7, 7));
}

TEST_F(Clusters, leadToTheFirstTaskOnTheWay) {
    // Task 1 leads to 2 and 2 to 3, which requires nothing and so ends the walk.
    EXPECT_EQ(ClusterModel::findRequiredTask(*TaskManager::instance().getTaskById(1)).taskId(), 3);
}

}  // namespace
}  // namespace wrenholt
