// Who is whose neighbour, and who has asked whom, as one player sees it:
//
//     if (Ties(turn.players, turn.farmID()).with(receiver) != NeighbourStatus::ACTIVE) return;
//
// The table "ties" has a row for each end of a tie, with the status that this end's client is told.
#pragma once

#include <string>
#include <string_view>

#include "platform/users/game_user.h"

namespace wrenholt {

class Players;

class Ties {
public:
    Ties(Players& players, std::string farmID) : players_(players), farmID_(std::move(farmID)) {}

    NeighbourStatus with(std::string_view other) const;
    // At both ends. UNDEFINED ends it.
    void set(std::string_view other, NeighbourStatus status);
    // At this end only: whoever has asked waits until Company::answerRequests() tells him.
    void accept(std::string_view other);

private:
    Players& players_;
    std::string farmID_;
};

}  // namespace wrenholt
