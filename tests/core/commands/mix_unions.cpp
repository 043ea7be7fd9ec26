/*
 * Plays a union member's life at random: he joins or founds a union, invests points in its buffs,
 * refreshes them when they run out, and sometimes leaves. What a move does depends on the player's
 * state, so the steps spread over several moves. The notes hold his counters, his membership and
 * the points in the buffs.
 */
#include "core/commands/game_action_processor.h"
#include "core/startup/shortcuts.h"
#include "mix.h"
#include "social/unions/union_manager.h"

namespace wrenholt {
namespace {

void seeToUnion(std::mt19937& random) {
    UnionManager& unions = UnionManager::instance();
    ActionsQueue& queue = GameActionProcessor::actionsQueue();
    if (!player().hasUnion()) {
        if (random() % 2) return unions.sendConnect("107", "1", UnionManager::AsRequest::no);
        // The random number tells the unions' names apart. The description has quotes, an
        // ampersand and angle brackets, which must be escaped properly on their way.
        return queue.enqueueAction(Command::CREATE_UNION, {{"union_name", fmt::format("Union {}", random())},
                                                           {"union_description", "\"Quotes\" & <tags>"},
                                                           {"union_level", 8},
                                                           {"union_type", 0},
                                                           {"union_priority_language", 0},
                                                           {"union_frame", 0},
                                                           {"union_background", 0},
                                                           {"union_picture", 0}});
    }
    if (random() % 8 == 0) return queue.enqueueAction(Command::LEAVE_UNION);
    // A refresh ends the move; the points are invested by a later one.
    if (!UnionManager::hasUnionBuffPoints()) return unions.unionBuffPointsRefresh();
    auto& buffs = unions.unionBuffsData();
    // The remainder needs at least one buff in the list.
    unions.unionBuffInvest((buffs.begin() + random() % buffs.size())->second, random() % 2, {});
}

void noteUnion(std::map<std::string, int64_t>& has) {
    UnionManager& unions = UnionManager::instance();
    has["points spent"] = player().unionSpendImprovePoint;
    has["points bought back"] = player().improvementPointsUpdatePerDayCounter;
    has["union score"] = player().unionScore;
    // Its total is the server's to tell: where an answer was lost, it stands a point's reward too high until
    // the next one.
    if (unions.playerUnion()) has["member of " + unions.playerUnion()->unionName()] = 1;
    for (const auto& [name, buff] : unions.unionBuffsData())
        has[name] = buff.currentPoints;
}

const Mix unionsInMix(seeToUnion, noteUnion);

}  // namespace
}  // namespace wrenholt
