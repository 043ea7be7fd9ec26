/*
 * Takes one random step with the neighbours and notes the limit, the invitation setting and the
 * neighbours' levels. Where no special step is drawn or possible, a resident from 101 to 104 is
 * removed if he is a neighbour and sent a request if not, so he can go in and out of the circle.
 */
#include "core/startup/shortcuts.h"
#include "mix.h"
#include "social/neighbours/neighbors_manager.h"

namespace wrenholt {
namespace {

void seeToNeighbours(std::mt19937& random) {
    NeighborsManager& circle = NeighborsManager::instance();
    const std::string resident = std::to_string(101 + random() % 4);
    const auto luck = random() % 8;
    // The prices are part of the conditions, so a step that can't be paid for falls through to the
    // resident and the call isn't wasted.
    if (luck == 0)
        circle.setInvitableStatus(!player().canBeInvited);
    else if (luck == 1 && player().premium >= circle.priceNeighborsSlot())
        circle.buyNeighborsSlot();
    else if (luck == 2 && player().premium >= circle.speedUpCost() && !circle.invitablePlayers().empty())
        circle.speedupInvitableRefresh();
    else if (GameUser::get(resident).isGameNeighbour())
        circle.removeNeighbour(resident);
    else
        circle.sendNeighbourhoodRequest(resident);
}

void noteNeighbours(std::map<std::string, int64_t>& has) {
    has["room for neighbours"] = NeighborsManager::instance().effectiveNeighbourLimit();
    has["may be suggested"] = player().canBeInvited;
    // A neighbour gained or lost changes the keys, while a new level changes just the value.
    for (const GameUser* neighbour : NeighborsManager::instance().gameNeighbours())
        has["neighbour " + neighbour->farmID()] = neighbour->level;
}

const Mix neighboursInMix(seeToNeighbours, noteNeighbours);

}  // namespace
}  // namespace wrenholt
