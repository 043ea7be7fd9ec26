// What an answer tells the player of unions: his own, its people, his requests and invitations, his prizes.
#pragma once

#include "server/social/union_contests.h"
#include "server/social/unions.h"

namespace wrenholt {

// After these he is told.
extern const std::vector<std::string_view> unionCommands;

// Both for the player whose turn it is, at this moment.
Unions playersUnions();
UnionContests unionContests();

// As UnionManager reads it. `own` is what Unions::own() gives.
tessel::Json describeUnion(const tessel::Json& own);

}  // namespace wrenholt
