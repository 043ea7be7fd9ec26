// The other players whose estates the player may visit.
// TODO(social/neighbours): everything but what others ask
#pragma once

#include <vector>

#include "core/startup/singleton.h"
#include "platform/users/game_user.h"

namespace wrenholt {

enum class FriendsTypes { Friends, Neighbours };

class NeighborsManager : public Singleton<NeighborsManager> {
public:
    using Users = std::vector<GameUser*>;

    // Everybody whom the player has to do with; each one's neighbourStatus tells what.
    Users users;

    // Those who are people, and not figures of the game.
    Users realNeighbours() const { return {}; }
    Users gameNeighbours() const { return withStatus(NeighbourStatus::ACTIVE); }
    Users incomingRequests() const { return withStatus(NeighbourStatus::INCOMING_REQUEST); }

    // ---- For the friends strip. The foreman comes first, then the highest level ----
    static std::vector<FriendsTypes> getFriendsPanelTabs();
    Users sortedSocialFriendsAndVuzuvu() const;
    Users sortedNeighbours() const;

private:
    Users withStatus(NeighbourStatus status) const;
};

}  // namespace wrenholt
