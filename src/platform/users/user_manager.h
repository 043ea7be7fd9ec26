// Who plays, and whose estate is on the screen: the player's own or that of a friend.
#pragma once

#include <string>

#include "core/startup/singleton.h"
#include "platform/users/game_user.h"

namespace wrenholt {

class GameAction;

class UserManager : public Singleton<UserManager> {
public:
    // Both are null before the login.
    GameUser* player() const { return player_; }
    GameUser* sceneOwner() const { return sceneOwner_; }

    // After the login
    void setupSocialUserPlayer(GameUser& user);
    // Throws ApplicationError for an unknown farm.
    void setupSceneOwnerInfo(const std::string& farmID);

    // Asks for the player's whole state; every answer then brings what has changed.
    void loadUserServerData() const;
    void loadState(const GameAction& action);
    // When a new day has begun.
    void refreshDayData() const;

    // Whether somebody else brought the player to the game.
    bool hasRealInviter() const;

    void setBirthYear(int year) const;
    void processLocalSetBirthYear(GameAction& action);

private:
    GameUser* player_ = nullptr;
    GameUser* sceneOwner_ = nullptr;
};

}  // namespace wrenholt
