/*
 * Sends a character from one waypoint to another by way of a pool shared with the other searchers.
 * gatherConditions offers the schedule the places in the pool; once one has been chosen,
 * postScheduleThink takes it out, and leaveWayPoint gives the former one back.
 */
#include "objects/characters/search_items_ai.h"

#include "core/data/distance_helper.h"
#include "core/startup/singleton.h"
#include "tessel/data/random.h"

namespace wrenholt {
namespace {

// Where nobody searches yet.
struct FreeWayPoints : Singleton<FreeWayPoints> {
    std::vector<Point> points{{34, 16}, {62, 50}, {55, 6}};
};

}  // namespace

void SearchItemsAi::gatherConditions(AiContext& context) {
    context.local.set("waypoints", FreeWayPoints::instance().points);
    if (currentWayPoint_) context.local.set("pivotPoint", *currentWayPoint_);
}

std::shared_ptr<AiSchedule> SearchItemsAi::selectNewSchedule(AiContext&) {
    using Mode = AiTaskGoToWayPoint::WayPointTraversalMode;
    constexpr int rounds = 5, radius = 3;
    // The distance is squared: one tile off both ways makes 2 and counts as home, two tiles off
    // makes 4 and doesn't.
    const bool isAtHome =
        DistanceHelper::getSquareDist(character_.getDefaultPosition2D(), character_.getPosition2D()) <= 3;
    auto schedule = std::make_shared<AiSchedule>();
    schedule->add<AiTaskGoToWayPoint>(character_, isAtHome ? Mode::Random : Mode::Nearest,
                                      AiCharacterTask::Pace::run);
    for (int i = 0; i < rounds; i++) {
        // About one stop in ten is for work.
        const bool works = tessel::randomShare() < 0.1f;
        schedule->add<AiCharacterPlayAnimation>(
            character_, works ? CharacterAnimations::WORK : CharacterAnimations::SEARCH, 0,
            works ? 1 : tessel::randomInt(1, 4));
        schedule->add<AiTaskWander>(character_, radius);
    }
    return schedule;
}

void SearchItemsAi::postScheduleThink(AiContext& context) {
    if (!context.global.contains("currentWayPoint")) return;
    const Point chosen = context.global.get<Point>("currentWayPoint");
    if (currentWayPoint_ == chosen) return;
    // The old place goes back first; once currentWayPoint_ is set, it would be the new one that is
    // returned.
    leaveWayPoint();
    currentWayPoint_ = chosen;
    std::erase(FreeWayPoints::instance().points, chosen);
}

void SearchItemsAi::leaveWayPoint() {
    // The member is emptied as it is read, so a second call can't put the place into the pool
    // twice.
    if (const auto last = std::exchange(currentWayPoint_, std::nullopt))
        FreeWayPoints::instance().points.push_back(*last);
}

void SearchItemsAi::cleanUp() {
    AiBase::cleanUp();
    leaveWayPoint();
}

}  // namespace wrenholt
