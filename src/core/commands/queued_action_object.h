// What a command can be meant for: an object of the estate, or a manager. It hears when such a command is
// queued, starts and ends, and may refuse it.
#pragma once

#include <optional>
#include <string_view>

#include "objects/characters/character_animations.h"

namespace wrenholt {

class ActionsQueue;
class GameAction;

class IQueuedActionObject {
public:
    virtual ~IQueuedActionObject() = default;

    // Whether a command of this name may be queued now.
    virtual bool objectActionStatus(const ActionsQueue& queue, std::string_view actionName) const = 0;
    virtual void onActionAdded(GameAction& action) {}
    virtual void onStartProcessAction(GameAction& action) {}
    virtual void onEndProcessAction(GameAction& action) {}

    // What the player's avatar does for the command before it starts. Without an animation it does nothing.
    virtual std::optional<CharacterAnimations> getAvatarAnimation(const GameAction& action) const {
        return {};
    }
    virtual std::string getAvatarSound(const GameAction& action) const { return {}; }
    virtual float getAvatarTimeForAction(const GameAction& action) const { return 0; }
};

}  // namespace wrenholt
